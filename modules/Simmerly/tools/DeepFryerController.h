#pragma once
// Hot oil, and a basket that is lowered into it and lifted out again.
#include "modules/Simmerly/tools/FryingPanController.h"

namespace Simmerly {

class DeepFryerController : public FryingPanController {
 public:
  DeepFryerController() {
    CookingEffect = ToolEffect::DEEP_FRYING;
    CookingDuration = 3;
  }
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void OnStep() override {}
  bool IsFrying() const { return !StateUp && HeatPercent > 0.8f; }

 protected:
  void OnTouch(engine::Vector2) override {}
  void OnFoodLanded(FoodGameObject* food) override;
  void Cook(FoodGameObject& food) override;
  void Sound() override;

 private:
  void OnBasketTouch(const Toolkit::TouchList& touches);
  bool IsOnBasket(engine::Vector2 at) const;  // its rim or its handle
  void ReleaseBasket(const Toolkit::STTouch& touch);
  void SetUp(bool up);
  void MoveBasket();
  void Heat();
  void ShowHeat();
  engine::Ref<engine::SceneObject> basket, coil, needle;
  engine::Ref<engine::SpriteRenderer> oil;
  engine::Ref<Toolkit::STTouch> hold_;
  engine::Vector2 grabbed_, at_;
  double tapTime = 0;
  float HeatUpTime = 1.6f, HeatDownRate = 0.5f, MinimumHeat = 0.2f, OnTimer = 0, HeatPercent = 0.2f, up_ = 1,
        phase_ = 0;
  bool StateUp = true;
  KeptLoop hum_, oilLoop_, foodLoop_;
};

}  // namespace Simmerly
