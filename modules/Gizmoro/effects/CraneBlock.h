#pragma once
// A block on its way into the world: carried, or settling in its column.
#include "engine/animation/Animation.h"
#include "engine/render/Renderer.h"
#include "modules/Gizmoro/map/VoxelChunks.h"

namespace Gizmoro {

class CraneBlock : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("blockRenderer", blockRenderer), f("blockParent", blockParent);
  }
  // From the pool. Its lower side's middle lies at the place; it lands at that level.
  static engine::Ref<CraneBlock> Take(const engine::Vector3& place, int type, int height,
                                      engine::SceneObject* parent = nullptr);
  void GiveBack();

  const Block& GetBlock() const { return block_; }
  void SetBlock(const Block& block);
  void MatchTextureToBlockType();
  // Falls into its column, and gets the colour that is chosen by then.
  void Drop() { StartRoutine(Fall()); }
  // The same for one that is laid on the ground: down at once, then into the middle of its cell.
  void lerpIntoPlace() { StartRoutine(Slide()); }
  int height = 0;

 private:
  engine::Vector3 Appear();  // gives where it belongs
  engine::Routine Fall();
  engine::Routine Slide();
  engine::Routine Land();
  engine::Ref<engine::MeshRenderer> blockRenderer;
  engine::Ref<engine::Animation> blockParent;
  Block block_;
};

}  // namespace Gizmoro
