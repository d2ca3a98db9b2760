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
    return std::min(_timeGettingSoaked / REQUIRED_TIME_GETTING_SOAKED, wetFactor);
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

  const WaterTank* _waterTank = nullptr;
  const WaterTankHose* _hose = nullptr;
  UnderWaterMouthBubbles _underWaterBubbles;
  float _tintLevel = 0, _wetEffectStartTime = -1, _wetLoopTime = 0, _time = 0;
  bool _sinkIsOpen = false;
  float _lookAtHoseTime = 0, _initialLookAtDelay = 0.2f, _timeGettingSoaked = 0;
};

}  // namespace Greenvat
