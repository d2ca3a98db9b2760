#pragma once
// A bottle or a shaker of the tray. Each shake of the finger pours on what lies below; held still, it shakes
// itself now and then.
#include "modules/RollmiraFlat/food/FoodBlueprint.h"
#include "modules/RollmiraFlat/game/Jelly.h"
#include "modules/RollmiraFlat/game/Touchable.h"

namespace RollmiraFlat {

enum class CondimentType {
  None,
  Salt,
  Pepper,
  SoySauce,
  Wasabi,
  Ketchup,
  Sprinkles,
  Mayo,
  SesamSeeds,
  Lemon,
  Roe,
  ChoclateSause,
  HotSauce,
  DressingSauce
};
std::span<const engine::EnumName> EnumNames(CondimentType);

class Condiment : public Touchable {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;
  void SetHome(engine::Vector2 home) { home_ = home; }  // in the tray
  engine::Ref<Touchable> TakeTouch(engine::Vector2 at) override;
  void MoveTouch(engine::Vector2 from, engine::Vector2 to) override;
  void EndTouch(engine::Vector2 at) override;
  int TouchOrder() const override { return Order::kTrayFood; }

  CondimentType type = CondimentType::None;
  std::vector<engine::Color> colors;            // of its drops, one after the other
  engine::Ref<engine::Sprite> splat;            // what a drop leaves on food
  std::vector<FoodAffectance> foodAffectances;  // of each drop

 private:
  void Shake();
  void Pour();
  void Land(engine::Vector2 at, const engine::Color& color);
  int emitCount = 3;
  float emitRadius = 0.15f;
  engine::Vector2 home_, target_;
  Jelly jelly_;
  float tilt_ = 0, heldTime_ = 0, shakeTime_ = -1, stillTime_ = 0, lastMove_ = 0;
  bool held_ = false;
};

}  // namespace RollmiraFlat
