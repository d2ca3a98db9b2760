#pragma once
// Under the lamp: who likes the light walks into it, the others shy away. Whoever is in it gets warm.
#include "modules/Greenvat/character/CharacterSceneController.h"
#include "modules/Greenvat/stations/growlight/GrowLightController.h"

namespace Greenvat {

class CharacterGrowLightController final : public CharacterSceneController {
 public:
  using Vector3 = engine::Vector3;
  static constexpr float REQUIRED_TIME_IN_LIGHT_FOR_EVOLVE = 4.5f, REQUIRED_TIME_IN_LIGHT = 5.5f,
                         LIGHT_PUSH_RANGE = 1.8f, MOVEMENT_RANGE = 3, LIGHT_COOK_RANGE = 2;
  void Tick(float seconds) override;
  bool ShouldEvolve() const { return inLightTotal_ > REQUIRED_TIME_IN_LIGHT_FOR_EVOLVE; }
  float CookedProgress() const { return engine::Clamp01(inLightTotal_ / REQUIRED_TIME_IN_LIGHT); }
  float PointDistanceToLightRay(const Vector3& point) const;

 private:
  void Setup() override;
  bool TickInLight(float seconds);  // true when it gets warm
  void UpdateCookingProgress(float distanceToLight, float seconds);
  void Speak();
  float MostRight() const;  // before the lever's box
  void MoveToLight(float seconds);
  void AvoidLight(const Vector3& spot, float seconds);
  void UpdateLookAt(const Vector3& lightToCharacter);
  void UpdateAnimations();
  bool WillEvolve() const { return Character().NurtureEffects().WillEvolve(NurtureEffectType::Warm); }

  const GrowLightController* controller_ = nullptr;
  LampInfo lampInfo_;
  bool hasReachedThreshold_ = false;
  float inLightTotal_ = 0, wantsToMoveDuration_ = 0, lightOnDuration_ = 0;
};

}  // namespace Greenvat
