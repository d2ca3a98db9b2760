#pragma once
// Hot oil, and a basket that is lowered into it and lifted out again. While it is down the oil heats up, and
// hot oil fries.
#include "modules/Simmerly/tools/FryingPanController.h"
#include "modules/Simmerly/tools/WaterSurface.h"

namespace Simmerly {

class DeepFryerController : public FryingPanController {
 public:
  DeepFryerController() {
    CookingEffect = ToolEffect::DEEP_FRYING;
    CookingDuration = 0.5f;
    takesFingers_ = false;
  }
  static engine::Ref<DeepFryerController> Current() { return Instance().As<DeepFryerController>(); }
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnStep() override;
  void SwitchState(bool up);  // food is braked otherwise in the air than in oil
  float HeatShare() const { return (HeatPercent - MinimumHeat) / (1 - MinimumHeat); }
  engine::Color OilColor() const { return BaseColor; }
  float HeatPercent = 0.2f;  // MinimumHeat..1

 protected:
  void OnFoodCollision(FoodGameObject& food, engine::Vector2 speed) override;
  engine::Ref<AttachableComponent> AttachTo(FoodGameObject& food) override;
  void PushNewFood(FoodGameObject& food) override;
  void Cook() override;

 private:
  void ShowOil();
  struct Brakes {
    float air, rotation, airThreshold, rotationThreshold;
  } inOil_{}, inAir_{2, 1, 0.05f, 0.1f};
  engine::Ref<engine::SpriteRenderer> oil;
  engine::Ref<WaterSurface> waves;
  engine::Color BaseColor{0.97f, 0.66f, 0.16f};
  engine::Curve HeatCurve = engine::Curve::Ease(0, 1);
  float HeatUpTime = 0.5f, HeatDownRate = 0.5f, MinimumHeat = 0.2f, OnTimer = 0, phase_ = 0, untilSmoke_ = 0;
  KeptLoop hum_, oilLoop_, foodLoop_;
};

// A tap or a stroke lifts and lowers it. It comes nearer, and the camera goes back with it.
class DeepFryerBasket : public Toolkit::SingleBehaviour<DeepFryerBasket> {
 public:
  void Fields(engine::FieldVisitor& f) override { f("radius", radius), f("handle", handle); }
  void OnStart() override;
  void OnStep() override;
  void OnFrame() override;
  bool StateUp = true;
  float GroundOffset = -2;  // 0 in the oil, below that lifted

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  bool Hits(engine::Vector2 at) const;  // its rim, its handle, or a free place in it
  void Release(const Toolkit::STTouch& touch);
  void OnRelease(bool withSound);
  engine::Ref<Toolkit::STTouch> touch_;
  engine::Vector2 rest_, touchStart_, finger_;
  engine::Rect handle{3.6f, -1.9f, 2.6f, 2};  // from its middle
  double tapTime_ = 0, lastSoundTime_ = -100;
  float radius = 3.6f, grabbed_ = 0;
};

// The element below the basket: it glows and trembles.
class DeepFryerHeater : public engine::Component {
 public:
  void OnStart() override { initialPosition_ = Owner().LocalPosition(); }
  void OnFrame() override;

 private:
  engine::Vector3 initialPosition_;
  float timer_ = 0;
};

class DeepFryerMeter : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("from", from), f("meter", meter), f("onNarrowScreens", onNarrowScreens);
  }
  void OnStart() override;
  void OnFrame() override;

 private:
  engine::Ref<engine::SceneObject> meter;
  engine::Vector3 onNarrowScreens;  // its place, on the fryer
  float from = -90;                 // degrees, where it would be without any heat
};

}  // namespace Simmerly
