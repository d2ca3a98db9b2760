#pragma once
// A jelly that waits in the toolbar or in the inventory. It looks about, and when somebody has taken it into
// the world, a fresh one comes.
#include "modules/Jiggum/jellies/JellyGroup.h"

namespace Jiggum {

class JellySlot {
 public:
  explicit JellySlot(float comesFrom = 0) : comesFrom_(comesFrom) {}  // so far below its place
  ~JellySlot();
  JellySlot(const JellySlot&) = delete;

  void Draw(CompoundType type, engine::Vector2 middle, float size, float z);
  void Hide();
  void Take(CompoundType type, engine::Vector2 middle, const std::shared_ptr<PanGesture>& pan,
            engine::Vector2 moved = {});
  bool IsTaken() const { return !taken_.expired(); }

 private:
  std::weak_ptr<JellyGroupController> taken_;
  engine::Ref<JellyEye> eye_;
  float comesFrom_, below_ = 0;
};

}  // namespace Jiggum
