#pragma once
// In the tank: the plant gets wet from below, swells once it is soaked, and has an opinion about the hose and
// the open plug.
#include "engine/animation/Curve.h"
#include "modules/Greenvat/flat/character/CharacterSceneController.h"

namespace Greenvat::Flat {

struct TankInfo {
  float waterLevel = 0, startingWaterLevel = 0, surfaceY = -100;
  bool sinkOpened = false;
  engine::Vector2 sink, hose;
  bool isHoseTouched = false, isHoseMoving = false, isImpactingPlant = false;
};

class CharacterWaterTankController final : public CharacterSceneController {
 public:
  static constexpr float REQUIRED_TIME_GETTING_SOAKED = 10;
  void Tick(float seconds) override;
  void SetTank(const TankInfo& tank) { _tank = tank; }
  float EvolutionProgress() const {
    return std::min(_timeGettingSoaked / REQUIRED_TIME_GETTING_SOAKED, wetFactor);
  }
  float wetFactor = 0;  // 1 is soaked. Who dries for long gets below 0, and is wet the later

 private:
  void UpdateWetness(float seconds);
  void Swell(float seconds);
  void UpdateWaterReaction(float seconds);
  void ReactToTouchedHose(float away, float seconds);
  void Animate(bool like, engine::Vector2 position, float autoStopInXSeconds);

  TankInfo _tank;
  float _tintLevel = 0, _wetEffectStartTime = -1, _wetLoopTime = 0, _time = 0;
  bool _sinkIsOpen = false;
  float _lookAtHoseTime = 0, _initialLookAtDelay = 0.2f, _timeGettingSoaked = 0;
  engine::Curve _wetEffectScaleChange{"0:0 0.25:0.26 0.5:0.12 0.8:0.18"},
      _wetEffectScaleLoop{"0:0 0.4:0.05 0.8:0"};
};

}  // namespace Greenvat::Flat
