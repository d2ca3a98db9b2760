#pragma once
// What a camera draws, as plain records: filled by renderers, one-frame draws and camera hooks alike.
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Math.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"

namespace engine {

class Camera;

struct DrawItem {
  int order = 0;                 // sorting layer and order, first of all
  int queue = 0;                 // then the render queue
  float depth = 0;               // then along the camera's axis: solid things from the front, transparent from the back
  uint32_t sequence = 0;         // then as they were added
  Ref<Mesh> mesh;
  int submesh = 0;
  Matrix4 matrix;
  Ref<Material> material;
  int pass = -1;                 // -1: all
  std::shared_ptr<const PropertyBlock> block;
  // For pictures that share a material. Neighbours in the list that differ in nothing but place, mesh and colour are
  // drawn in one go.
  Ref<Texture> texture;          // in place of the material's main texture
  Color color{1, 1, 1, 1};       // times the mesh's colours
  const std::vector<Matrix4>* bones = nullptr;
  Rect clip;                     // pixels of the target; empty: none
  std::string source;            // what the list's text calls it
};

class DrawList {
 public:
  // Queue from the material and depth from the camera, unless they are set already.
  void Add(DrawItem item);
  void Sort();                   // stable
  const std::vector<DrawItem>& Items() const { return items_; }
  void Clear() { items_.clear(); }
  std::string ToText() const;    // a line an item, for tests and dumps
  Matrix4 view;

 private:
  std::vector<DrawItem> items_;
};

}  // namespace engine
