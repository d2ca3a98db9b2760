#pragma once
// The glass on the table, with its straw. Held to the guest, the straw reaches for the mouth and it is drunk.
#include "engine/render/LineRenderer.h"
#include "modules/Simmerly/food/FoodController.h"
#include "modules/Simmerly/tools/Liquid.h"

namespace Simmerly {

class DrinkingGlass : public Toolkit::SingleBehaviour<DrinkingGlass> {
 public:
  void Fields(engine::FieldVisitor& f) override { f("liquid", liquid), f("straw", straw); }
  void OnStart() override;
  void OnFrame() override;
  void OnDestroy() override;

  bool GotDrinkOnly() const { return !liquid->IsEmpty(); }
  bool GotDrink() const { return touch_ && GotDrinkOnly(); }  // and a finger holds it
  bool CanDrink() const { return getOutTimer_ <= 0; }
  static inline bool WasUpdated = false;  // something was poured in since it was seen last

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  void Follow();
  void Fall();
  void Sip();
  void BendStraw();
  engine::Ref<Liquid> liquid;
  engine::Ref<engine::LineRenderer> straw;
  engine::Ref<Toolkit::STTouch> touch_;
  engine::Vector2 orgPos, finger_, touchOffset, velocity, tip_;
  float sipTimer_ = 0, getOutTimer_ = 0;
  bool isDrinkingForReal = false;
};

}  // namespace Simmerly
