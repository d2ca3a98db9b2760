#pragma once
// The pan, and pots of water or oil. All that lies in them is cooked.
#include "engine/particles/ParticleSystem.h"
#include "modules/Simmerly/kitchen/ToolRootController.h"

namespace Simmerly {

class FryingPanController : public ToolRootController {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;

 private:
  void Sputter(FoodGameObject& food);
  float CookingDuration = 5;  // seconds until food is done through and through
  ToolEffect CookingEffect = ToolEffect::FRYING;
  engine::Ref<engine::ParticleSystem> drops, steam;
  engine::Ref<Toolkit::SALoop> cooking;
  engine::Ref<Toolkit::SASource> sound_;
};

}  // namespace Simmerly
