#pragma once
// What a topmost canvas draws: its graphics in order, joined into as few meshes as their textures, materials
// and overlaps allow. Each frame looks at every graphic's place, but writes only the meshes in which
// something changed.
#include <cstdint>
#include <vector>

#include "engine/render/DrawList.h"
#include "engine/ui/UiMesh.h"

namespace engine {

class Camera;
class Canvas;
class CanvasGroup;
class Graphic;
class Mask;
class RectMask;
class SceneObject;

// A half of the space: the points whose x, y and z times this, plus its w, are above 0.
using HalfSpace = Vector4;

class CanvasTree {
 public:
  void MarkChanged() { changed_ = true; }
  bool Changed() const { return changed_; }
  void Update(Canvas& root);

  // The draws in the space of the topmost canvas, with order, material, texture and the state of masks.
  void AddDraws(std::vector<DrawItem>& items) const;

  // The graphics of one canvas under a screen point, the topmost first, with the place in the world that was
  // met.
  struct Hit {
    Graphic* graphic;
    int depth;  // grows toward the viewer
    Vector3 world;
  };
  std::vector<Hit> HitsAt(Vector2 screen, Canvas& canvas);

 private:
  enum class Kind : uint8_t { kPlain, kMaskBegin, kMaskEnd };
  struct Node {  // an object with graphics on it or below it
    SceneObject* object;
    int parent;
    const CanvasGroup* group;
    bool placed = false, moved = true;
    float alpha = 1;
    Vector3 position, scale;  // as the object had them when it was placed
    Quaternion rotation;
    Matrix4 place;  // to the topmost canvas's space
  };
  struct Clip {            // a rectangle that cuts what is below it
    int node, outer;       // -1: none
    uint64_t version = 0;  // of this one together with the outer ones
    HalfSpace sides[4];
  };
  struct Shape {  // a graphic that cuts what is below it
    Graphic* graphic;
    int outer;
    int level;  // how many lie around it
  };
  struct Element {
    Graphic* graphic;
    Canvas* canvas;
    int node, clip, shape;
    Kind kind;
    int batch = -1;  // the mesh that it is in
  };
  struct Written {  // where a mesh holds a graphic, and in which state
    const Graphic* graphic;
    uint64_t version;
    size_t vertex, vertices, index, indices;
    bool cut;  // by a rectangle: it has other corners than its own
  };
  struct Batch {
    Element first;  // all have its state
    Ref<Material> material;
    Ref<Texture> texture;
    std::vector<int> elements;
    std::vector<Written> written;
    Ref<Mesh> mesh;
    std::vector<Rect> areas;
    Rect area;
    uint32_t cells[32] = {};  // where something lies: a row of bits a row of the canvas
    size_t vertices = 0;
    bool changed = true;
  };

  void Collect(Canvas& root);
  void CollectBelow(SceneObject& object, int parent, Canvas* canvas, int clip, int shape);
  void UpdateNodes();
  void UpdateClip(Clip& clip);
  bool UpdateElement(const Element& element);
  void GiveRoom();
  void Stack();
  int ShapeLevel(const Element& element) const;
  bool Joins(const Batch& batch, const Element& element) const;
  bool Overlaps(const Batch& batch, const Rect& area) const;
  void Join(Batch& batch, int element);
  void CellsOf(const Rect& area, int& left, int& bottom, int& right, int& top) const;
  void Write(Batch& batch);
  bool WriteChanges(Batch& batch);
  std::vector<HalfSpace> Cuts(const Element& element) const;
  Written WriteGraphic(Mesh& mesh, const Element& element, bool pixelPerfect, size_t vertex,
                       size_t index) const;
  Vector3 ToWholePixels(const Element& element) const;
  void WriteCut(Mesh& mesh, std::vector<uint32_t> polygon, const std::vector<HalfSpace>& sides) const;
  bool Meets(const Element& element, Vector2 screen, const Camera* camera, Vector3& world) const;

  bool changed_ = true;
  std::vector<Node> nodes_;
  std::vector<Element> elements_;
  std::vector<Clip> clips_;
  std::vector<Shape> shapes_;
  std::vector<Batch> batches_;
  Rect area_;                                        // of the canvas
  std::vector<std::pair<Graphic*, Rect>> outgrown_;  // graphics that left their areas, and where they are now
};

}  // namespace engine
