/*
 * Turns the state of the tank and the hose into wetness, tint, swelling and reactions of the
 * plant. Each tick first updates wetness, which the reactions then read through wetFactor, and
 * lastly lets the mouth bubble. Tank and hose are only read here, through pointers that Setup must
 * have filled before the first tick. Evolution needs both a soaked plant and enough time spent
 * with a touched hose.
 */
#include "modules/Greenvat/stations/watertank/CharacterWaterTankController.h"

#include <utility>

#include "modules/Greenvat/evolution/EvolutionManager.h"

using namespace engine;

namespace Greenvat {

static constexpr NurtureEffectType kWet = NurtureEffectType::Wet;

void CharacterWaterTankController::Setup() {
  const WaterTankController& station = WaterTankController::Station();
  waterTank_ = &station.Tank();
  hose_ = &station.Hose();
  // Starting from the real state of the plug keeps the first tick from reacting to one that was
  // already open.
  sinkIsOpen_ = waterTank_->sink.IsOpen();
}

void CharacterWaterTankController::Tick(float seconds) {
  time_ += seconds;
  UpdateWetness(seconds);
  UpdateWaterReaction(seconds);
  underWaterBubbles_.Tick(Character(), seconds);
}

// --- Wetness

void CharacterWaterTankController::UpdateWetness(float seconds) {
  CharacterPlant& plant = Character();
  const bool isHit = hose_->IsImpactingPlant();
  // Under the hose the whole plant counts as wet, up to its top; otherwise the water reaches as
  // high as the surface. A height below 0 means that the surface is under the plant's position.
  const float top = isHit ? plant.GetBounds().Max().y : waterTank_->waterLevelPosition.y,
              height = top - plant.Movement().position.y;
  const bool isWetting = height > 0 && (isHit || waterTank_->waterLevel > waterTank_->startingWaterLevel);
  // Soaking from 0 takes one second and drying from 1 takes ten.
  wetFactor = isWetting ? MoveTowards(wetFactor, 1, seconds) : wetFactor - 0.1f * seconds;
  const float rate = isWetting && height > tintLevel_ ? 2.0f : 0.2f;
  tintLevel_ = MoveTowards(tintLevel_, std::max(height, 0.0f) * 1.1f, rate * seconds);

  plant.tint = Game().Plants().NurtureEffects().Wet(wetFactor, tintLevel_);

  // The start time doubles as a mark: below 0 the plant has not been soaked yet. Nothing here sets
  // it back, so a plant that dries and is soaked again doesn't get the effect twice.
  if (wetFactor >= 1 && wetEffectStartTime_ < 0) {
    wetEffectStartTime_ = time_;
    Game().savedNurtureEffect = kWet;
    plant.NurtureEffects().Add(kWet);
  }
  if (EvolutionProgress() >= 1) plant.NurtureEffects().CheckForEvolution(kWet);
  if (wetEffectStartTime_ >= 0) Swell(seconds);
}

// It goes on pulsing under the shower.
void CharacterWaterTankController::Swell(float seconds) {
  const NurtureEffectsConfiguration& looks = Game().Plants().NurtureEffects();
  const Curve &change = looks.wetnessScaleAnimationChangeCurve, &loop = looks.wetnessScaleAnimationLoopCurve;
  const float time = time_ - wetEffectStartTime_;
  Character().NurtureEffects().factor = change(time) + loop(wetLoopTime_);
  // The loop waits until the first swelling is over. Without the shower its time stands still, so
  // the plant keeps the size it has just then instead of jumping back.
  if (time > change.Duration() && hose_->IsImpactingPlant())
    wetLoopTime_ = Repeat(wetLoopTime_ + seconds, loop.Duration());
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
  const Vector3 hose = hose_->Nozzle(), target = hose + Vector3(0, 0, -5);
  const float away = std::abs(Character().Movement().position.x - hose.x);
  if (!hose_->IsMoving()) {
    lookAtHoseTime_ = 0;
    initialLookAtDelay_ = 0.2f;
  } else if (hose_->HasTouch()) {
    ReactToTouchedHose(target, seconds);
  } else {
    Character().Reactor().LookAt(target, initialLookAtDelay_, 0.6f - 0.4f * std::min(away, 1.0f), 3.5f);
  }
  const bool isOpen = waterTank_->sink.IsOpen();
  // The exchange stores the new state while it compares the old one, so an opened plug gets one
  // reaction and not one in each frame.
  if (std::exchange(sinkIsOpen_, isOpen) == isOpen) return;
  // A plant that likes water dislikes losing it, hence the negation.
  if (isOpen && waterTank_->waterLevel > 0.1f) Animate(!Species().likesWater, waterTank_->sink.Position(), 8);
}

// Held low, the hose is watched at the surface; held high, in the air.
void CharacterWaterTankController::ReactToTouchedHose(const Vector3& target, float seconds) {
  const bool likes = Species().likesWater;
  if (WillEvolve()) {
    // The wetter the plant, the faster this counts: at wetFactor 0 the required 10 take ten
    // seconds, at 1 they take five.
    timeGettingSoaked_ += seconds * (wetFactor + 1);
    Animate(likes, target, 1);
  }
  CharacterReactor& reactor = Character().Reactor();
  const float away = std::abs(Character().Movement().position.x - target.x);
  if (away >= 2) {
    // At a height of 8 or less the plant looks at the base, 2.5 below the surface, and from 13 up
    // at the target itself. At 10.5 it looks halfway between them.
    const float high = Clamp01((target.y - 8) / 5), base = waterTank_->waterLevelPosition.y - 2.5f;
    lookAtHoseTime_ = MoveTowards(lookAtHoseTime_, 1, seconds);
    return reactor.LookAt({target.x, base + high * (target.y - base), target.z}, initialLookAtDelay_,
                          0.6f - 0.4f * std::min(away, 1.0f), 20.5f);
  }
  // The time gathered while the hose was far off, at most 1, must run out before the plant reacts,
  // so it looks for up to a second first. Then the delay goes to 0 until the hose stops moving.
  lookAtHoseTime_ = MoveTowards(lookAtHoseTime_, 0, seconds);
  if (lookAtHoseTime_ > 0) return reactor.LookAt(target, initialLookAtDelay_, 0.5f, 20.5f);
  initialLookAtDelay_ = 0;
  Animate(likes, target, 1);
}

}  // namespace Greenvat
