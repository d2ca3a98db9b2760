#pragma once
// What a camera draws, as plain records: filled by renderers, one-frame draws and camera hooks alike.
#include <cstdint>
#include <limits>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Math.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"

namespace engine {

struct DrawItem {
  static constexpr int kFromMaterial = -1;
  static constexpr float kFromPlace = std::numeric_limits<float>::infinity();

  // What is drawn first: by order, then by the render queue, then along the camera's axis (solid things from
  // the front, others from the back), then as they were added.
  int order = 0;
  int queue = kFromMaterial;
  float depth = kFromPlace;
  uint32_t sequence = 0;
  Ref<Mesh> mesh;
  int submesh = 0;
  Matrix4 matrix;
  Ref<Material> material;
  int pass = -1;  // -1: all
  std::shared_ptr<const PropertyBlock> block;
  // For pictures that share a material. Neighbours in the list that differ in nothing but place, mesh and
  // colour are drawn in one go.
  Ref<Texture> texture;     // in place of the material's main texture
  Color color{1, 1, 1, 1};  // times the mesh's colours
  Rect clip;                // pixels of the target; all zero: none
  // For what may be left out where it can't be seen: meshes in their own plane, with bounds. Solid ones have
  // no holes but those of their texture, which lies straight on them.
  enum class Picture : uint8_t { kNone, kFlat, kSolid } picture = Picture::kNone;
  const Object* source = nullptr;  // what the list's text calls it; not used otherwise
  bool keepsShader = false;        // also where the camera replaces it
};

class DrawList {
 public:
  // Queue from the material and depth from the place, unless they are set already. What has no mesh, material
  // or shader is left out.
  void Add(DrawItem item);
  void Sort();  // stable
  const std::vector<DrawItem>& Items() const { return items_; }
  void Clear() { items_.clear(); }
  std::string ToText() const;  // a line an item, for tests and dumps

  Matrix4 view;
  bool keepShaders = false;  // of what is added from now on
  bool inPixels = false;     // an overlay: items keep the order in which they were added

 private:
  std::vector<DrawItem> items_, sorted_;
};

}  // namespace engine
