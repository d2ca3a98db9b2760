#pragma once
// The pan on the stove. All that lies in it fries.
#include "engine/particles/ParticleSystem.h"
#include "modules/Simmerly/food/FoodController.h"

namespace Simmerly {

class FryingPanController : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;

 private:
  bool IsInPan(const FoodGameObject& food) const;
  void Sputter(FoodGameObject& food);
  float PanRadius = 1.8f, CookingDuration = 5;  // seconds until food is fried through
  engine::Ref<engine::ParticleSystem> fat, steam;
  engine::Ref<Toolkit::SALoop> sizzling;
  engine::Ref<Toolkit::SASource> sound_;
};

}  // namespace Simmerly
