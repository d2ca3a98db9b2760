#include "modules/Greenvat/stations/watertank/CharacterWaterTankController.h"

#include <utility>

#include "modules/Greenvat/evolution/EvolutionManager.h"

using namespace engine;

namespace Greenvat {

static constexpr NurtureEffectType kWet = NurtureEffectType::Wet;

void CharacterWaterTankController::Setup() {
  const WaterTankController& station = WaterTankController::Station();
  _waterTank = &station.Tank();
  _hose = &station.Hose();
  _sinkIsOpen = _waterTank->sink.IsOpen();
}

void CharacterWaterTankController::Tick(float seconds) {
  _time += seconds;
  UpdateWetness(seconds);
  UpdateWaterReaction(seconds);
  _underWaterBubbles.Tick(Character(), seconds);
}

// --- Wetness

void CharacterWaterTankController::UpdateWetness(float seconds) {
  CharacterPlant& plant = Character();
  const bool isHit = _hose->IsImpactingPlant();
  const float top = isHit ? plant.GetBounds().Max().y : _waterTank->waterLevelPosition.y,
              height = top - plant.Movement().position.y;
  const bool isWetting = height > 0 && (isHit || _waterTank->waterLevel > _waterTank->startingWaterLevel);
  wetFactor = isWetting ? MoveTowards(wetFactor, 1, seconds) : wetFactor - 0.1f * seconds;
  const float rate = isWetting && height > _tintLevel ? 2.0f : 0.2f;
  _tintLevel = MoveTowards(_tintLevel, std::max(height, 0.0f) * 1.1f, rate * seconds);

  plant.tint = Game().Plants().NurtureEffects().Wet(wetFactor, _tintLevel);

  if (wetFactor >= 1 && _wetEffectStartTime < 0) {
    _wetEffectStartTime = _time;
    Game().savedNurtureEffect = kWet;
    plant.NurtureEffects().Add(kWet);
  }
  if (EvolutionProgress() >= 1) plant.NurtureEffects().CheckForEvolution(kWet);
  if (_wetEffectStartTime >= 0) Swell(seconds);
}

// It goes on pulsing under the shower.
void CharacterWaterTankController::Swell(float seconds) {
  const NurtureEffectsConfiguration& looks = Game().Plants().NurtureEffects();
  const Curve &change = looks.wetnessScaleAnimationChangeCurve, &loop = looks.wetnessScaleAnimationLoopCurve;
  const float time = _time - _wetEffectStartTime;
  Character().NurtureEffects().factor = change(time) + loop(_wetLoopTime);
  if (time > change.Duration() && _hose->IsImpactingPlant())
    _wetLoopTime = Repeat(_wetLoopTime + seconds, loop.Duration());
}

// --- What it thinks of it

void CharacterWaterTankController::Animate(bool like, const Vector3& position, float autoStopInXSeconds) {
  CharacterReactor& reactor = Character().Reactor();
  if (WillEvolve())
    return reactor.LookAtThenReact(position, ReactionEnum::EvolutionBuildup, 0.1f, 0, 0.4f,
                                   autoStopInXSeconds);
  reactor.LookAtThenReact(position, like ? ReactionEnum::StationLike : ReactionEnum::StationDislike, 0.5f,
                          0.5f, 0.4f, autoStopInXSeconds);
}

void CharacterWaterTankController::UpdateWaterReaction(float seconds) {
  const Vector3 hose = _hose->Nozzle(), target = hose + Vector3(0, 0, -5);
  const float away = std::abs(Character().Movement().position.x - hose.x);
  if (!_hose->IsMoving()) {
    _lookAtHoseTime = 0;
    _initialLookAtDelay = 0.2f;
  } else if (_hose->HasTouch()) {
    ReactToTouchedHose(target, seconds);
  } else {
    Character().Reactor().LookAt(target, _initialLookAtDelay, 0.6f - 0.4f * std::min(away, 1.0f), 3.5f);
  }
  const bool isOpen = _waterTank->sink.IsOpen();
  if (std::exchange(_sinkIsOpen, isOpen) == isOpen) return;
  if (isOpen && _waterTank->waterLevel > 0.1f) Animate(!Species().likesWater, _waterTank->sink.Position(), 8);
}

// Held low, the hose is watched at the surface; held high, in the air.
void CharacterWaterTankController::ReactToTouchedHose(const Vector3& target, float seconds) {
  const bool likes = Species().likesWater;
  if (WillEvolve()) {
    _timeGettingSoaked += seconds * (wetFactor + 1);
    Animate(likes, target, 1);
  }
  CharacterReactor& reactor = Character().Reactor();
  const float away = std::abs(Character().Movement().position.x - target.x);
  if (away >= 2) {
    const float high = Clamp01((target.y - 8) / 5), base = _waterTank->waterLevelPosition.y - 2.5f;
    _lookAtHoseTime = MoveTowards(_lookAtHoseTime, 1, seconds);
    return reactor.LookAt({target.x, base + high * (target.y - base), target.z}, _initialLookAtDelay,
                          0.6f - 0.4f * std::min(away, 1.0f), 20.5f);
  }
  _lookAtHoseTime = MoveTowards(_lookAtHoseTime, 0, seconds);
  if (_lookAtHoseTime > 0) return reactor.LookAt(target, _initialLookAtDelay, 0.5f, 20.5f);
  _initialLookAtDelay = 0;
  Animate(likes, target, 1);
}

}  // namespace Greenvat
