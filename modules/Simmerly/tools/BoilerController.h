#pragma once
// A pot of water. It heats up by itself; fingers and food stir it, and food swims along with the currents.
#include "modules/Simmerly/tools/FryingPanController.h"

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

class BoilerController : public FryingPanController {
 public:
  BoilerController() { CookingEffect = ToolEffect::BOILING; }
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void OnStep() override;
  void OnDestroy() override;

 protected:
  void OnTouch(engine::Vector2 at) override;
  void OnFoodLanded(FoodGameObject* food) override;
  void Cook(FoodGameObject& food) override;
  void Sound() override;

 private:
  void OnFoodSpawned(FoodGameObject* food);
  void ShowWater();
  void Bubble();
  engine::Ref<engine::SpriteRenderer> water, surface;  // below the food, and over it
  engine::Color BaseColor, color_, colorTarget;
  WaterCurrents currents_{{}, 1};
  float WarmupTime = 5, BoillingPercentage = 0, waterMovementVolume = 0, phase_ = 0;
  KeptLoop boiling_, stirring_, flowing_;
};

}  // namespace Simmerly
