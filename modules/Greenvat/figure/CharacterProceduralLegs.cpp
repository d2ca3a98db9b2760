/*
 * Decides which leg steps when, and passes ticks and events on to the legs. Each Tick first clears
 * finished steps, then starts new ones if the cooldown and the limit allow it, and then moves all
 * legs, so a new step already shows in the same frame. footSteppingLegs_ holds indices into legs_,
 * which is why legs belong in before Setup and keep their places. A leg is chosen by how far its
 * foot lies from its rest place, weighted by its stretch.
 */
#include "modules/Greenvat/figure/CharacterProceduralLegs.h"

#include <algorithm>

using namespace engine;

namespace Greenvat {

void CharacterProceduralLegs::AddLeg(Ref<SceneObject> hip) {
  // Each leg keeps a reference to this object, which therefore must not move in memory.
  legs_.push_back(std::make_unique<CharacterLeg>(*this, std::move(hip)));
}

bool CharacterProceduralLegs::IsWhole() const {
  // This is also true without any legs.
  return std::ranges::all_of(legs_, [](const auto& leg) { return leg->IsWhole(); });
}

void CharacterProceduralLegs::Setup() {
  for (const auto& leg : legs_) {
    // The leg reads its character during its own Setup, so this has to come first.
    leg->character = character;
    leg->Setup();
  }
  legLength = ComputeLegLength();
  // At most half of the legs step at once, rounded down: 5 legs give 2. A single leg gives 0, and
  // StartSteps then does nothing.
  maxFootstepingLegs_ = static_cast<int>(legs_.size()) / 2;
}

float CharacterProceduralLegs::ComputeLegLength() const {
  // Also the upper limit of the result, and what comes out without legs.
  float shortest = 10;
  for (const auto& leg : legs_) shortest = std::min(shortest, leg->Length());
  return shortest;
}

void CharacterProceduralLegs::Tick() {
  const bool rests = Motion().state == CharacterMotion::State::Idle;
  stoppedMovingTime_ = rests ? stoppedMovingTime_ + Motion().seconds : 0;
  if (!rests) footstepCountWhileStopped_ = 0;
  FinishSteps();
  // Who has stopped puts its feet in order, and then stands still.
  const bool settles =
      stoppedMovingTime_ < 1 &&
      (stoppedMovingTime_ <= 0 || footstepCountWhileStopped_ <= static_cast<int>(legs_.size()));
  if (!Motion().IsInAir() && settles) StartSteps();
  maxLegDeformation = 0;
  for (const auto& leg : legs_) leg->Tick();
  for (const auto& leg : legs_) maxLegDeformation = std::max(maxLegDeformation, leg->DeformationFactor());
}

void CharacterProceduralLegs::FinishSteps() {
  // Goes backwards, so that erasing an entry does not shift those still to be looked at. Steps cut
  // off by a jump or flight are cleared here too.
  for (size_t i = footSteppingLegs_.size(); i-- > 0;) {
    if (legs_[static_cast<size_t>(footSteppingLegs_[i])]->IsDoingFootstep()) continue;
    footSteppingLegs_.erase(footSteppingLegs_.begin() + static_cast<std::ptrdiff_t>(i));
    lastFootStepLeg_ = std::exchange(footSteppingLeg_, -1);
    lastFootStepTime_ = Motion().now;
  }
}

void CharacterProceduralLegs::StartSteps() {
  if (!maxFootstepingLegs_) return;
  const float speed = Motion().NormalizedSpeed(), most = static_cast<float>(maxFootstepingLegs_);
  // More legs and a higher boost shorten the pause: 0.2 s from the curve with boost 1 and two legs
  // at once becomes 0.1 s.
  if (Motion().now - lastFootStepTime_ <
      Curves().footStepCooldownBasedOnSpeed(speed) / (Motion().speedBoostModifier * most))
    return;
  // At least one start is allowed, even if the curve's product is cut down to 0.
  int left = std::max(1, static_cast<int>(Curves().speedToMaxFootstepStartPerFrame(speed) * most));
  // A started leg counts as stepping at once, so the next search finds another one.
  while (left-- > 0 && static_cast<int>(footSteppingLegs_.size()) < maxFootstepingLegs_) {
    footSteppingLeg_ = FindLegToStepToBalance();
    if (footSteppingLeg_ < 0) break;
    footSteppingLegs_.push_back(footSteppingLeg_);
    StartFootstepOnLeg(footSteppingLeg_);
  }
  // Applies to two or three legs, where one slow step would otherwise hold back a leg that is
  // stretched too far.
  if (maxFootstepingLegs_ == 1) RescueStretchedLeg();
}

void CharacterProceduralLegs::RescueStretchedLeg() {
  // The limit falls from 6 at length 0 to 4.2 at 0.75 and 2.4 from 1.5 on. The first leg above it
  // steps, even if another is still in the air.
  const float allowed = 2 * (3 - 1.8f * Clamp01(legLength / 1.5f)) * (character->isCoconut ? 0.8f : 1.0f);
  for (size_t i = 0; i < legs_.size(); ++i) {
    if (legs_[i]->IsDoingFootstep() || legs_[i]->DeformationFactor() <= allowed) continue;
    footSteppingLegs_.push_back(static_cast<int>(i));
    return StartFootstepOnLeg(static_cast<int>(i));
  }
}

void CharacterProceduralLegs::StartFootstepOnLeg(int leg) {
  legs_[static_cast<size_t>(leg)]->StartFootstep();
  // Feeds the limit in Tick on steps taken while standing still.
  if (stoppedMovingTime_ > 0) ++footstepCountWhileStopped_;
}

int CharacterProceduralLegs::FindLegToStepToBalance() const {
  // In leg lengths: 1.2 from the curve with two legs at once gives 0.3, which is 0.45 for a leg of
  // 1.5.
  const float trigger = 0.5f * Curves().distanceToTriggerFootStep(Motion().NormalizedSpeed()) /
                        static_cast<float>(maxFootstepingLegs_);
  // One leg beyond the trigger is enough to allow a step, but the one chosen below is that with
  // the highest score.
  const bool isNeeded = std::ranges::any_of(legs_, [&](const auto& leg) {
    return !leg->IsDoingFootstep() && leg->DistanceToIdlePosition() > leg->Length() * trigger;
  });
  if (!isNeeded) return -1;
  int best = -1;
  float most = 0;
  for (int i = 0; i < static_cast<int>(legs_.size()); ++i) {
    const CharacterLeg& leg = *legs_[static_cast<size_t>(i)];
    if (leg.IsDoingFootstep()) continue;
    // While moving, the leg that stepped last scores 0 and cannot win, so another one gets its
    // turn.
    const bool hasJustStepped = i == lastFootStepLeg_ && stoppedMovingTime_ < 0.01f;
    const float away = hasJustStepped ? 0 : leg.DistanceToIdlePosition(),
                score = away * std::max(1.0f, leg.DeformationFactor());
    if (score > most) {
      most = score;
      best = i;
    }
  }
  return best;
}

bool CharacterProceduralLegs::IsDominantLeg(const CharacterLeg& leg) const {
  // An air direction of 0 counts as positive. Comparing exactly is fine, as both sides are either
  // 1 or -1.
  return leg.DirectionSign() == (Motion().airDirection >= 0 ? 1.0f : -1.0f);
}

void CharacterProceduralLegs::ForceStep() {
  const int count = static_cast<int>(legs_.size());
  if (lastFootStepLeg_ >= 0 && lastFootStepLeg_ < count &&
      legs_[static_cast<size_t>(lastFootStepLeg_)]->IsDoingFootstep())
    return;
  for (int i = 1; i <= count; ++i) {
    // Takes turns from the leg after the last one: with four legs, 3 is followed by 0. Without an
    // earlier step, -1 makes it begin at 0.
    const int leg = (std::max(-1, lastFootStepLeg_) + i) % count;
    if (legs_[static_cast<size_t>(leg)]->IsDoingFootstep()) continue;
    StartFootstepOnLeg(leg);
    lastFootStepLeg_ = leg;
    return;
  }
}

void CharacterProceduralLegs::OnJumpStart() {
  for (const auto& leg : legs_) leg->OnJumpStart();
}
void CharacterProceduralLegs::OnJumpEnd() {
  for (const auto& leg : legs_) leg->OnJumpEnd();
}
void CharacterProceduralLegs::OnFlyStart() {
  for (const auto& leg : legs_) leg->OnFlyStart();
}
void CharacterProceduralLegs::OnFlyEnd() {
  for (const auto& leg : legs_) leg->OnFlyEnd();
}
void CharacterProceduralLegs::OnScaleChange() {
  for (const auto& leg : legs_) leg->RecomputeLegLength();
  // Only after the legs have measured themselves anew, since this takes the shortest of their
  // lengths.
  legLength = ComputeLegLength();
}

}  // namespace Greenvat
