#pragma once
// Now and then lightning lights up the room, and plants start.
#include "engine/animation/Curve.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "toolkit/registry/SingleBehaviour.h"

namespace Greenvat {

class Storm : public Toolkit::SingleBehaviour<Storm, Toolkit::SinglePolicy::kHolderClears> {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  bool IsAnimating() const { return animationTime_ >= 0; }
  float AnimationTime() const { return animationTime_; }

 private:
  void Animate();
  void FrightenPlants() const;
  engine::Ref<engine::SceneObject> flash;  // a sheet of light
  engine::Vector2 interval{10, 30};
  std::vector<engine::Curve> lightingAnimations;
  size_t lightingIt_ = 0;
  float animationTime_ = -1, nextThunderTimer_ = 0, thunderStrength_ = 0;
};

}  // namespace Greenvat
