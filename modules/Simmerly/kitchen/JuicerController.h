#pragma once
// The mixer: a tap on its foot turns all that is in it into a drink.
#include "modules/Simmerly/kitchen/DrinkingGlass.h"
#include "modules/Simmerly/kitchen/ToolRootController.h"

namespace Simmerly {

class JuicerController : public ToolRootController {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void PutAway() override;  // stops it

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  engine::Routine Mix();
  engine::Routine Pour(std::vector<FoodInstance> drink, engine::Color color);
  engine::Ref<DrinkingGlass> glass;
  engine::Ref<engine::SpriteRenderer> liquid;
  engine::Ref<Toolkit::SALoop> motor;
  engine::Ref<Toolkit::SAEffect> pour;
  engine::Ref<Toolkit::SASource> sound_;
  bool mixing_ = false;
};

}  // namespace Simmerly
