/*
 * Turns the tank's state into how wet a plant is, how it is tinted and swollen, and how it reacts
 * to hose and plug. Tick works on the copy that SetTank left, so a new state has to be set before
 * it. Wetness is worked out first, because the reactions to the hose use it to speed up evolution.
 */
#include "modules/Greenvat/flat/character/CharacterWaterTankController.h"

#include <utility>

using namespace engine;

namespace Greenvat::Flat {

static constexpr NurtureEffectType kWet = NurtureEffectType::Wet;

void CharacterWaterTankController::Tick(float seconds) {
  _time += seconds;
  UpdateWetness(seconds);
  UpdateWaterReaction(seconds);
}

// --- Wetness

void CharacterWaterTankController::UpdateWetness(float seconds) {
  CharacterPlant& plant = Character();
  // Under the shower the whole plant counts as reached, otherwise just what is below the surface.
  const float top = _tank.isImpactingPlant ? plant.position.y + plant.view.Height() : _tank.surfaceY,
              height = top - plant.position.y;
  const bool isWetting =
      height > 0 && (_tank.isImpactingPlant || _tank.waterLevel > _tank.startingWaterLevel);
  // From 0 it takes one second to get soaked, and from there ten to dry.
  wetFactor = isWetting ? MoveTowards(wetFactor, 1, seconds) : wetFactor - 0.1f * seconds;
  const float rate = isWetting && height > _tintLevel ? 2.0f : 0.2f;
  _tintLevel = MoveTowards(_tintLevel, std::max(height, 0.0f) * 1.1f, rate * seconds);

  // The higher it was reached, the more of it is wet.
  static constexpr Color kDamp{0.62f, 0.86f, 1, 0.18f}, kSoaked{0.3f, 0.62f, 1, 0.36f};
  const Color wet = Lerp(kDamp, kSoaked, Clamp01(wetFactor));
  plant.view.tint = wet.WithAlpha(wet.a * Clamp01(wetFactor) * Clamp01(_tintLevel / plant.view.Height()));

  // A start time below 0 means not soaked yet. It isn't set back, so the effect is granted once.
  if (wetFactor >= 1 && _wetEffectStartTime < 0) {
    _wetEffectStartTime = _time;
    Station().Grant(kWet);
  }
  if (EvolutionProgress() >= 1) Station().CheckForEvolution(kWet);
  if (_wetEffectStartTime >= 0) Swell(seconds);
}

// It goes on pulsing under the shower.
void CharacterWaterTankController::Swell(float seconds) {
  const float time = _time - _wetEffectStartTime;
  Character().swollen = _wetEffectScaleChange(time) + _wetEffectScaleLoop(_wetLoopTime);
  // The pulse waits for the first swelling to end. When the shower stops, its time stands still
  // and the plant keeps the size it has.
  if (time > _wetEffectScaleChange.Duration() && _tank.isImpactingPlant)
    _wetLoopTime = Repeat(_wetLoopTime + seconds, _wetEffectScaleLoop.Duration());
}

// --- What it thinks of it

void CharacterWaterTankController::Animate(bool like, Vector2 position, float autoStopInXSeconds) {
  CharacterReactor& reactor = Character().reactor;
  if (Station().WillEvolve(kWet))
    return reactor.LookAtThenReact(position, ReactionEnum::EvolutionBuildup, 0.1f, 0, 0.4f,
                                   autoStopInXSeconds);
  reactor.LookAtThenReact(position, like ? ReactionEnum::StationLike : ReactionEnum::StationDislike, 0.5f,
                          0.5f, 0.4f, autoStopInXSeconds);
}

void CharacterWaterTankController::UpdateWaterReaction(float seconds) {
  const float away = std::abs(Character().position.x - _tank.hose.x);
  if (!_tank.isHoseMoving) {
    _lookAtHoseTime = 0;
    _initialLookAtDelay = 0.2f;
  } else if (_tank.isHoseTouched) {
    ReactToTouchedHose(away, seconds);
  } else {
    Character().reactor.LookAt(_tank.hose, _initialLookAtDelay, 0.6f - 0.4f * std::min(away, 1.0f), 3.5f);
  }
  // Acts when the plug changes, not while it stays open. Who likes water dislikes seeing it go.
  if (_tank.sinkOpened == _sinkIsOpen) return;
  _sinkIsOpen = _tank.sinkOpened;
  if (_sinkIsOpen && _tank.waterLevel > 0.1f) Animate(!Species().likesWater, _tank.sink, 8);
}

// Held low, the hose is watched at the surface; held high, in the air.
void CharacterWaterTankController::ReactToTouchedHose(float away, float seconds) {
  static constexpr float kLow = 1.3f, kHigh = 4;
  const bool likes = Species().likesWater;
  if (Station().WillEvolve(kWet)) {
    // Soaked plants gather time twice as fast: at a wetFactor of 1 the required 10 are reached in
    // 5 seconds.
    _timeGettingSoaked += seconds * (wetFactor + 1);
    Animate(likes, _tank.hose, 1);
  }
  CharacterReactor& reactor = Character().reactor;
  if (away >= 2) {
    // At a height of 2.65 high is 0.5, so with the surface at 1 the gaze goes to 1.325, halfway up
    // from base 0.
    const float high = Clamp01((_tank.hose.y - kLow) / (kHigh - kLow)), base = _tank.surfaceY - 1;
    _lookAtHoseTime = MoveTowards(_lookAtHoseTime, 1, seconds);
    return reactor.LookAt({_tank.hose.x, base + high * (_tank.hose.y - base)}, _initialLookAtDelay,
                          0.6f - 0.4f * std::min(away, 1.0f), 20.5f);
  }
  // Time spent watching from afar, at most 1 second, has to run down before the plant shows its
  // opinion.
  _lookAtHoseTime = MoveTowards(_lookAtHoseTime, 0, seconds);
  if (_lookAtHoseTime > 0) return reactor.LookAt(_tank.hose, _initialLookAtDelay, 0.5f, 20.5f);
  _initialLookAtDelay = 0;
  Animate(likes, _tank.hose, 1);
}

}  // namespace Greenvat::Flat
