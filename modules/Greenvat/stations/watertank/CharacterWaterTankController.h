#pragma once
// In the tank: the plant gets wet from below, swells once it is soaked, and has an opinion about the hose and
// the open plug.
#include "engine/animation/Curve.h"
#include "modules/Greenvat/character/CharacterSceneController.h"
#include "modules/Greenvat/stations/watertank/UnderWaterMouthBubbles.h"

namespace Greenvat {

class CharacterWaterTankController final : public CharacterSceneController {
 public:
  using Vector3 = engine::Vector3;
  static constexpr float REQUIRED_TIME_GETTING_SOAKED = 10;
  void Tick(float seconds) override;
  float EvolutionProgress() const {
    return std::min(timeGettingSoaked_ / REQUIRED_TIME_GETTING_SOAKED, wetFactor);
  }
  float wetFactor = 0;  // 1 is soaked. Who dries for long gets below 0, and is wet the later

 private:
  void Setup() override;
  void UpdateWetness(float seconds);
  void Swell(float seconds);
  void UpdateWaterReaction(float seconds);
  void ReactToTouchedHose(const Vector3& target, float seconds);
  void Animate(bool like, const Vector3& position, float autoStopInXSeconds);
  bool WillEvolve() const { return Character().NurtureEffects().WillEvolve(NurtureEffectType::Wet); }

  const WaterTank* waterTank_ = nullptr;
  const WaterTankHose* hose_ = nullptr;
  UnderWaterMouthBubbles underWaterBubbles_;
  float tintLevel_ = 0, wetEffectStartTime_ = -1, wetLoopTime_ = 0, time_ = 0;
  bool sinkIsOpen_ = false;
  float lookAtHoseTime_ = 0, initialLookAtDelay_ = 0.2f, timeGettingSoaked_ = 0;
};

}  // namespace Greenvat
