#pragma once
// A pot of water. It heats up by itself; fingers and food stir it, and food swims along with the currents, at
// several depths.
#include "modules/Simmerly/tools/FryingPanController.h"
#include "modules/Simmerly/tools/WaterSurface.h"

namespace Simmerly {

// Which way the water flows, by rings and sectors.
class WaterCurrents {
 public:
  static constexpr int kSectors = 8, kRings = 3;
  WaterCurrents(engine::Vector2 centre, float radius) : centre_(centre), radius_(radius) {}
  engine::Vector2 GetForce(engine::Vector2 at) const { return forces_[PosToForceIndex(at)]; }
  void ApplyForceAt(engine::Vector2 force, engine::Vector2 at);
  void Calm(float seconds);
  float Strength() const;  // squared lengths, summed up
  size_t PosToForceIndex(engine::Vector2 at) const;

 private:
  engine::Vector2 centre_;
  float radius_;
  std::array<engine::Vector2, kSectors * kRings> forces_{};
};

// The water: how far it boils, and its colour, which is that of the food that came last.
class BoilWater : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  engine::Color Color() const { return color_; }

 private:
  void OnFoodSpawned(FoodGameObject* food) { TakeColorOf(food->Instance); }
  void OnFoodDestroyed(FoodInstance* food);
  bool TakeColorOf(const engine::Ref<FoodInstance>& food);  // false when it has none
  engine::Ref<engine::SpriteRenderer> water, surface;       // below the food, and over it
  engine::Ref<WaterSurface> waves;
  engine::Color BaseColor, color_, colorTarget_, lastColorTarget_;
  engine::Curve WarmUpCurve = engine::Curve::Ease(0, 1);
  engine::Ref<FoodInstance> coloring_;
  float WarmupTime = 5, SwitchColorDuration = 2, age_ = 0, sinceSwitch_ = 100, phase_ = 0;
};

class BoilerController : public FryingPanController {
 public:
  static constexpr float OverWaterZ = -2.5f;
  BoilerController() { CookingEffect = ToolEffect::BOILING; }
  static engine::Ref<BoilerController> Current() { return Instance().As<BoilerController>(); }
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;

  engine::Vector2 GetForce(engine::Vector2 at) const { return currents_.GetForce(at); }
  void ApplyForceAt(engine::Vector2 force, engine::Vector2 at) { currents_.ApplyForceAt(force, at); }
  // The depths between which food of that level bobs.
  engine::Vector2 GetWaterLevelLimits(int waterLevel) const;
  engine::Color Color() const { return boilWater->Color(); }
  float BoillingPercentage = 0;  // the water tells it
  int WaterLevels = 4;
  engine::Curve FloatingCurve = engine::Curve::Ease(0, 1);

 protected:
  void OnTouch(engine::Vector2 at) override;
  void OnFoodCollision(FoodGameObject& food, engine::Vector2 speed) override;
  engine::Ref<AttachableComponent> AttachTo(FoodGameObject& food) override;

 private:
  void Stir();
  void Bubble();
  void Sound();
  engine::Ref<BoilWater> boilWater;
  engine::Vector2 WaterLimits{0.1f, 0.9f};  // the band in which food floats
  engine::Curve BottomBubblesCrescendoCurve = engine::Curve::Linear(0, 1),
                TopBubblesCrescendoCurve = engine::Curve("0:0 0.4:0 1:1");
  WaterCurrents currents_{{}, 1};
  engine::Vector2 fingerBefore_;
  float waterMovementVolume_ = 0;
  KeptLoop boiling_, stirring_, flowing_;
};

// Bubbles that circle with the water.
class BoilingBubbleGroup : public engine::Component {
 public:
  void OnStart() override { orgCentre_ = Owner().Parent()->Position().XY(); }
  void OnFrame() override;

 private:
  engine::Vector2 orgCentre_;
  float angularVelocity_ = 0, untilNext_ = 0;
};

// Grows as the water warms up.
class AnimateHeatBoiler : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("ScaleCurve", ScaleCurve); }
  void OnStart() override { initialScale_ = Owner().LocalScale(); }
  void OnFrame() override;

 private:
  engine::Curve ScaleCurve = engine::Curve::Ease(0, 1);
  engine::Vector3 initialScale_;
  bool isDone_ = false;
};

}  // namespace Simmerly
