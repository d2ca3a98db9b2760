#pragma once
// The glass on the table, with its straw and its shadow. Held to the guest, the straw reaches for the mouth
// and it is drunk.
#include "engine/render/LineRenderer.h"
#include "modules/Simmerly/food/FoodController.h"
#include "modules/Simmerly/tools/Liquid.h"

namespace Simmerly {

class DrinkingGlass : public Toolkit::SingleBehaviour<DrinkingGlass> {
 public:
  void Fields(engine::FieldVisitor& f) override { f("liquid", liquid), f("shadow", shadow); }
  void OnStart() override;
  void OnFrame() override;
  void OnDestroy() override;

  bool GotDrinkOnly() const { return !liquid->IsEmpty(); }
  bool GotTouch() const { return static_cast<bool>(touch); }
  bool GotDrink() const { return touch && GotDrinkOnly(); }  // and a finger holds it
  void EmptyLiquid() { liquid->EmptyContents(); }
  static inline bool WasUpdated = false;  // something was poured in since it was seen last

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  void Follow();
  void Fall();
  void Spill();
  void Move(engine::Vector2 place, float tilt);
  void ShowShadow();
  engine::Ref<Liquid> liquid;
  engine::Ref<engine::SpriteRenderer> shadow;
  engine::Ref<Toolkit::STTouch> touch;
  engine::Vector2 orgPos, finger_, touchOffset, velocity;  // a frame at sixty frames a second
  float gravity = 0, minX = 0, maxX = 0;
};

class DrinkingStraw : public Toolkit::SingleBehaviour<DrinkingStraw> {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("line", line), f("DrinkDelay", DrinkDelay), f("DrinkForRealDelay", DrinkForRealDelay);
  }
  void OnFrame() override;
  bool CanDrink() const { return !needsToGetOut; }

 private:
  void Sip();
  void StopSip(bool mustGetOut);
  void Bend();
  engine::Vector2 Joint(float x, float y) const { return Owner().TransformPoint({x, y}).XY(); }
  engine::Ref<engine::LineRenderer> line;
  engine::Vector2 targetPos, storedCP;  // the latter: the mouth when the sip began
  float DrinkDelay = 0.25f, DrinkForRealDelay = 0.25f, drinkTime = 0, drinkTime2 = 0, getOutTimer = 0,
        length_ = 0.8f;
  bool isDrinkingForReal = false, needsToGetOut = false;
};

}  // namespace Simmerly
