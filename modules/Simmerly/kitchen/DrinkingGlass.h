#pragma once
// The glass for what was mixed. Held to the guest, it is drunk; empty, it is gone.
#include "modules/Simmerly/food/FoodInstance.h"
#include "modules/Simmerly/kitchen/Grip.h"

namespace engine {
class SpriteRenderer;
}

namespace Simmerly {

class DrinkingGlass : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("liquid", liquid); }
  void OnStart() override;
  void OnFrame() override;
  void Fill(const std::vector<FoodInstance>& drink, const engine::Color& color);
  bool GotDrink() const { return level_ > 0; }

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  engine::Ref<engine::SpriteRenderer> liquid;
  std::vector<FoodInstance> drink_;
  Grip grip_;
  engine::Vector2 home_;
  float level_ = 0, scale_ = 0;
  bool drinking_ = false;
};

}  // namespace Simmerly
