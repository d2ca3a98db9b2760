#pragma once
// The glass on the table, with its straw and its shadow. Held to the guest, the straw reaches for the mouth
// and it is drunk.
#include "engine/render/LineRenderer.h"
#include "modules/Simmerly/Toy.h"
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
  bool GotTouch() const { return static_cast<bool>(touch_); }
  bool GotDrink() const { return touch_ && GotDrinkOnly(); }  // and a finger holds it
  void EmptyLiquid() { liquid->EmptyContents(); }
  static inline PerVisit<bool> WasUpdated{false};  // something was poured in since it was seen last

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  static float HighestAt(float x);
  void Follow();
  void Fall();
  void Spill();
  void Move(engine::Vector2 place, float tilt);
  void ShowShadow();
  engine::Ref<Liquid> liquid;
  engine::Ref<engine::SpriteRenderer> shadow;
  engine::Ref<Toolkit::STTouch> touch_;
  engine::Vector2 orgPos_, finger_, touchOffset_, velocity_;  // a frame at sixty frames a second
  float gravity_ = 0, minX_ = 0, maxX_ = 0;
};

class DrinkingStraw : public Toolkit::SingleBehaviour<DrinkingStraw> {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("line", line), f("DrinkDelay", DrinkDelay), f("DrinkForRealDelay", DrinkForRealDelay);
  }
  void OnFrame() override;
  bool CanDrink() const { return !needsToGetOut_; }

 private:
  void Sip();
  void StopSip(bool mustGetOut);
  void Bend();
  engine::Vector2 Joint(float x, float y) const { return Owner().TransformPoint({x, y}).XY(); }
  engine::Ref<engine::LineRenderer> line;
  engine::Vector2 targetPos_, storedCP_;  // the latter: the mouth when the sip began
  float DrinkDelay = 0.25f, DrinkForRealDelay = 0.25f, drinkTime_ = 0, drinkTime2_ = 0, getOutTimer_ = 0,
        length_ = 0.8f;
  bool isDrinkingForReal_ = false, needsToGetOut_ = false;
};

}  // namespace Simmerly
