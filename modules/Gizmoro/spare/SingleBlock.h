#pragma once
// A block with a look out of a picture of two columns and four rows, that can sink by a level into the world.
#include "engine/core/Fields.h"
#include "engine/scene/Component.h"
#include "modules/Gizmoro/map/VoxelChunks.h"

namespace Gizmoro {

class SingleBlock : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("rendererObject", rendererObject); }
  const Block& GetBlock() const { return block_; }
  void SetBlock(const Block& block);
  void moveDownOne(int targetY) { StartRoutine(Sink(targetY)); }

 private:
  engine::Routine Sink(int level);
  engine::Ref<engine::SceneObject> rendererObject;
  Block block_;
};

class SingleBlockShatter : public SingleBlock {};

}  // namespace Gizmoro
