/*
 * Writes the state of the room into the animator's parameters each frame, then reads back which
 * state it plays. The flags that come from this, isDoingReaction_ and isReactingToBallon_, decide
 * what later calls may trigger, and they are as old as the last Tick. For a balloon,
 * SetAnimationModification picks the clips and the mood, and triggers the hit at once or, during a
 * reaction, leaves it to Tick after a delay.
 */
#include "modules/Creakhall/laboratory/LabMonsterAnimator.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Creakhall/game/Utils.h"
#include "modules/Creakhall/laboratory/Laboratory.h"

using namespace engine;

namespace Creakhall {

void LabMonsterAnimator::Fields(FieldVisitor& f) {
  f("rootTransform", rootTransform), f("hitAnimations", hitAnimations);
  f("reactionAnimations", reactionAnimations), f("tableReactionAnimations", tableReactionAnimations);
  f("transformDisablers", transformDisablers);
}

// --- Each frame

void LabMonsterAnimator::Tick() {
  static constexpr float kGround = 1.5f;
  const Laboratory& lab = Laboratory::Here();
  const CameraController& camera = *lab.cameraController;
  using Where = AppearLocations::AppearLocationEnum;
  const bool isAtTable = monster->monsterMover.IsInLocation(Where::Table);
  animator_->SetBool("IsInAir", rootTransform->Position().y > kGround);
  animator_->SetBool("IsCameraInTable", camera.GetCameraCurrentID() == 0 && camera.GetCameraTargetID() == 0);
  animator_->SetBool("IsMonsterInTable", isAtTable);
  animator_->SetBool("IsMonsterAtBalloons", monster->monsterMover.IsInLocation(Where::Throwing));
  animator_->SetBool("IsLookingAt", monster->monsterLookAt.IsLookingAt());
  animator_->SetInteger("PendingTransformationsCount",
                        static_cast<int>(lab.mixingController->GetPendingTransformations()));
  CountPokes(isAtTable);
  ReadStates();
  BreakIdle();
  // The timer runs only while a hit is pending, and the hit is triggered in the first frame that
  // takes it below 0.
  if (!ballHitIsPending_ || (ballPendingTimer_ -= Time::DeltaTime()) >= 0) return;
  animator_->SetTrigger("DoHitAnimation");
  ballHitIsPending_ = false;
}

// Quick ones belong together. After twenty it has enough.
void LabMonsterAnimator::CountPokes(bool isAtTable) {
  static constexpr int kEnough = 21;
  const double touched = monster->monsterToucher.GetLastTouchTime();
  const bool isPoking = !isAtTable && Time::Now() - touched < Toolkit::STTouch::timeForTap;
  // At the table this clears the count before each touch, so it never gets past 1 there and Poke
  // isn't triggered.
  if (!isPoking) {
    if (pokeCount_ > 0) animator_->ResetTrigger("Poke");
    pokeCount_ = 0;
  }
  if (std::exchange(lastPokeTime_, touched) != touched) {
    if (++pokeCount_ > 1) {
      animator_->SetTrigger("Poke");
    } else {
      // The first poke of a series only flips the offset, so series start in turn with 0 and 1.
      pokeOffset_ = 1 - pokeOffset_;
      animator_->ResetTrigger("Poke");
    }
  }
  animator_->SetBool("IsPoking", isPoking);
  // Alternates between 0 and 1 with each poke: the first series gives 0, 1, 0 and so on, the next
  // 1, 0, 1. From the 21st poke on it is 2.
  animator_->SetInteger("PokeCount", pokeCount_ < kEnough ? (pokeOffset_ + pokeCount_) % 2 : 2);
}

void LabMonsterAnimator::ReadStates() {
  const AnimatorStateInfo current = animator_->Current(), next = animator_->Next();
  const auto isThrowing = [](const AnimatorStateInfo& state) {
    return state.IsName("Throwing Wait Loop") || state.IsName("Throw Balloon");
  };
  isReactingToBallon_ = isThrowing(current) || isThrowing(next);
  const bool isIdle = current.IsName("Standing Idle") || current.IsName("Standing Idle With Balls") ||
                      current.IsName("Standing Idle Breaker");
  // Whatever isn't named or tagged here counts as a reaction, so a new idle state in the
  // controller has to be added. Only the current state is asked, so a reaction lasts until the
  // blend out of it is over.
  isDoingReaction_ =
      !isIdle && !isReactingToBallon_ && !current.IsTag("In Table") && !current.IsTag("Poking");
  animator_->SetBool("IsTransforming", isDoingReaction_);
}

bool LabMonsterAnimator::Breaker::IsDue(bool isIdling) {
  // Leaving the state sets the clock back, but keeps the pause already drawn. The first pause is 3
  // seconds, and if it idles from the very first frame, it is due at once, as time starts at 5.
  time = isIdling ? time + Time::DeltaTime() : 0;
  if (time <= timer) return false;
  time = 0;
  timer = Utils::Range(pause);
  return true;
}

// Balloons that lie there make it impatient. Otherwise it waves now and then, if it isn't angry.
void LabMonsterAnimator::BreakIdle() {
  const AnimatorStateInfo current = animator_->Current();
  if (waitingForBalloons_.IsDue(current.IsName("Standing Idle With Balls")))
    animator_->SetTrigger("StandingIdleBreaker");
  // IsDue comes first, so its clock also runs while the monster is angry.
  if (standing_.IsDue(current.IsName("Standing Idle")) && currentState_ != State::Angry)
    animator_->SetTrigger("Wave");
}

void LabMonsterAnimator::LateTick() {
  for (TransformDisabler& one : transformDisablers) {
    const bool enabled = one.referenceTransform->LocalPosition().z >= one.disableZ;
    // Calls SetActive only on a change. As isEnabled starts as true, the target should be active
    // at the start.
    if (std::exchange(one.isEnabled, enabled) != enabled) one.targetTransform->SetActive(enabled);
  }
}

// --- What happens to it

// The clip for this kind; without one, any.
template <class Infos, class Kind>
static int ChooseClip(const Infos& infos, Kind kind, RandomSource& rand) {
  // The fallback needs at least one entry, and takes one more number from rand than a match does.
  auto found = std::ranges::find(infos, kind, [](const auto& info) { return info.reactionType; });
  if (found == infos.end()) found = infos.begin() + rand.Range(0, static_cast<int>(infos.size()));
  return static_cast<int>(std::nearbyint(found->value.value(rand)));
}

void LabMonsterAnimator::SetAnimationModification(const LabMixAnimationModification& animationModification,
                                                  RandomSource& rand) {
  static constexpr float kFlight = 0.6f;  // nearly
  const bool inReaction = animator_->GetBool("IsInReaction");
  // Triggers left from an earlier balloon would otherwise mix with this one.
  for (const char* trigger : {"ThrowBalloon", "DoHitAnimation", "StandingIdleBreaker"})
    animator_->ResetTrigger(trigger);
  if (!inReaction)
    animator_->SetInteger("HitAnimation",
                          ChooseClip(hitAnimations, animationModification.hitAnimation, rand));
  const int reaction = ChooseClip(reactionAnimations, animationModification.reactionAnimation, rand);
  SetMood(reaction);
  animator_->SetInteger("ReactionAnimation", reaction);
  if (!inReaction && !isDoingReaction_) animator_->SetTrigger("ThrowBalloon");
  // Also drops an earlier pending hit if the monster is free by now, since the hit is then
  // triggered below.
  ballHitIsPending_ = isDoingReaction_;
  ballPendingTimer_ = kFlight;
  if (!isDoingReaction_) animator_->SetTrigger("DoHitAnimation");
}

void LabMonsterAnimator::SetMood(int reaction) {
  const auto number = static_cast<float>(reaction);
  // Goes by the clip's number, not by the kind asked for, because ChooseClip may have taken
  // another kind. A range from 3 to 5 covers 4, and the first that fits wins.
  const auto found = std::ranges::find_if(reactionAnimations, [number](const auto& info) {
    return info.value.Evaluate(0, 0) <= number && number <= info.value.Evaluate(0, 1);
  });
  if (found == reactionAnimations.end()) return;
  if (found->reactionType == Reaction::Happy) currentState_ = State::Happy;
  if (found->reactionType == Reaction::Angry) currentState_ = State::Angry;
  // The mood's value is its layer: 1 for Happy, 2 for Angry. Normal is 0, so it leaves all layers
  // above the base off.
  for (int layer = 1; layer < animator_->LayerCount(); ++layer)
    animator_->SetLayerWeight(layer, layer == static_cast<int>(currentState_) ? 1 : 0);
}

void LabMonsterAnimator::DoTableReaction(float chanceOfTriggering) {
  // With a chance of 0.5, a draw of 0.3 plays a reaction and 0.7 doesn't.
  if (chanceOfTriggering < Random::Value()) return;
  const auto which = static_cast<size_t>(Random::Range(0, static_cast<int>(tableReactionAnimations.size())));
  animator_->SetInteger("InTableReactionAnimation",
                        static_cast<int>(tableReactionAnimations[which].value.value()));
  animator_->SetTrigger("DoTableReaction");
}

void LabMonsterAnimator::Wave() {
  if (!isDoingReaction_) animator_->SetTrigger("Wave");
}

}  // namespace Creakhall
