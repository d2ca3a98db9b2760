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
  bool IsAnimating() const { return _animationTime >= 0; }
  float AnimationTime() const { return _animationTime; }

 private:
  void Animate();
  void FrightenPlants() const;
  engine::Ref<engine::SceneObject> flash;  // a sheet of light
  engine::Vector2 interval{10, 30};
  std::vector<engine::Curve> lightingAnimations;
  size_t _lightingIt = 0;
  float _animationTime = -1, _nextThunderTimer = 0, _thunderStrength = 0;
};

}  // namespace Greenvat
