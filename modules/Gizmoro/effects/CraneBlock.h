#pragma once
// A block on its way into the world.
#include "engine/render/Renderer.h"
#include "modules/Gizmoro/map/VoxelChunks.h"

namespace Gizmoro {

class CraneBlock : public engine::Component {
 public:
  // Its lower side's middle lies at the place.
  static engine::Ref<CraneBlock> Make(const engine::Vector3& place, const Block& block,
                                      engine::SceneObject* parent = nullptr);
  const Block& GetBlock() const { return block_; }
  // Settles in its column with its bottom at that height, in the colour that is chosen by then.
  void Drop(int height) { StartRoutine(Fall(height)); }
  static engine::Ref<engine::SceneObject> MakeModel(int type, bool onGround, engine::SceneObject& parent);

 private:
  engine::Routine Fall(int height);
  Block block_;
};

}  // namespace Gizmoro
