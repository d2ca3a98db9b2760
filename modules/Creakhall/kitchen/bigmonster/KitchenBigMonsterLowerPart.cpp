/*
 * Scales the lower part to the screen and hands its trunks back and forth between physics and
 * clips. LateSetup pairs the trunks with the kitchen's vacuums. LateTick decides from rest and use
 * whether a trunk is animated and blends its parts toward their twins, while FixedTick keeps the
 * physics body still for as long as the blend has weight. While all trunks are animated, Tick now
 * and then mixes in another clip.
 */
#include "modules/Creakhall/kitchen/bigmonster/KitchenBigMonsterLowerPart.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "modules/Creakhall/kitchen/Kitchen.h"

using namespace engine;

namespace Creakhall {

void KitchenBigMonsterLowerPart::Setup() { startScale_ = Owner().LocalScale(); }

void KitchenBigMonsterLowerPart::Tick() {
  const Vector2 screen(static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height()));
  // The rest runs on a change of size alone, so a positioner that is switched on or off later has
  // no effect until the next change.
  if (screen == previousScreen_) return;
  previousScreen_ = screen;
  const bool isFitted = positioner && positioner->Owner().IsActive();
  Owner().SetLocalScale(isFitted ? positioner->Owner().LocalScale() : startScale_);
}

// --- One trunk

void AnimatedVacuum::Fields(FieldVisitor& f) {
  f("vaccumType", vaccumType), f("animatedPivot", animatedPivot);
  f("proceduralTransforms", proceduralTransforms);
}

void AnimatedVacuum::SetVacuum(KitchenVacuum& itsVacuum) {
  vacuum_ = &itsVacuum;
  // Where the vacuum stands at this call is its idle place from then on, so call this before it is
  // moved. A second call would add the parts once more.
  vacuumIdlePosition_ = itsVacuum.Owner().Position().XY();
  for (const Ref<SceneObject>& part : proceduralTransforms) {
    const Ref<SceneObject> twin = animatedPivot->FindBelow(part->Name());
    // A part without a twin of its name follows the pivot itself.
    animatedTransforms_.push_back({twin ? twin : animatedPivot, part, {}, {}});
  }
}

// Run at both switches, so the blend starts or ends at the pose that the trunk has at that moment
// and not at one from an earlier switch.
void AnimatedVacuum::RecordPoses() {
  for (AnimatedTransform& part : animatedTransforms_) {
    part.startAnimationPos = part.proceduralTransform->Position();
    part.startAnimationRotation = part.proceduralTransform->Rotation();
  }
}

// A hit keeps the trunk wanted for one second, so physics can play it out.
bool AnimatedVacuum::IsWanted() const {
  return vacuum_->IsVacuumOn() || vacuum_->Toy().IsGrabbed() || Time::Now() - vacuum_->GetLastHitTime() < 1;
}

void AnimatedVacuum::FixedTick() {
  if (!vacuum_) return;
  Rigidbody2D& body = vacuum_->Toy().Body();
  // Latches once the body has been seen free. Until then it is left alone, since a weight of 0
  // would make it dynamic here before others have released it.
  isPhysicsInitialized_ = isPhysicsInitialized_ || !body.IsKinematic();
  if (!isPhysicsInitialized_) return;
  // Goes by the weight and not by isAnimating, so the body stays kinematic until the blend back
  // has ended.
  body.SetIsKinematic(animationWeight_ > 0);
  if (animationWeight_ <= 0) return;
  // Cleared in each step, so that no old speed breaks loose when physics takes over again.
  body.SetVelocity({});
  body.SetAngularVelocity(0);
}

void AnimatedVacuum::LateTick(float sinceTouch, const Curve& intoAnimation) {
  if (!vacuum_) return;
  const Rigidbody2D& body = vacuum_->Toy().Body();
  // At rest means less than 1 from the idle place, slower than 1, and no touch in the kitchen for
  // 10 s. One frame that fails this starts the 0.25 s over.
  const bool isResting =
      Distance(body.Position(), vacuumIdlePosition_) < 1 && sinceTouch > 10 && body.Velocity().Length() < 1;
  vacuumIdleTime_ = isResting ? vacuumIdleTime_ + Time::DeltaTime() : 0;
  if (!isAnimating && vacuumIdleTime_ > 0.25f) {
    isAnimating = true;
    RecordPoses();
  } else if (isAnimating && IsWanted()) {
    // A touch elsewhere does not end the animation; it takes a use of this vacuum.
    isAnimating = false;
    wasReleased_ = true;
    RecordPoses();
  }
  // Eases in over 2 s and out in 0.1 s, so a trunk that somebody wants is free almost at once.
  animationWeight_ =
      MoveTowards(animationWeight_, isAnimating ? 1 : 0, Time::DeltaTime() * (isAnimating ? 0.5f : 10));
  // At 0 the parts belong to physics and must not be written here.
  if (animationWeight_ <= 0) return;
  const float share = Clamp01(intoAnimation(animationWeight_));
  for (const AnimatedTransform& part : animatedTransforms_) {
    part.proceduralTransform->SetPosition(
        Lerp(part.startAnimationPos, part.animatedTransform->Position(), share));
    part.proceduralTransform->SetRotation(
        Slerp(part.startAnimationRotation, part.animatedTransform->Rotation(), share));
  }
}

// --- Both

void KitchenBigMonsterLowerPartAnimator::Fields(FieldVisitor& f) {
  f("vacuums", vacuums), f("animation", animation), f("intoAnimation", intoAnimation),
      f("idleClip", idleClip);
  f("breakerClips", breakerClips);
}

// Returns a pointer into the list, or null for a type that is not in it.
AnimatedVacuum* KitchenBigMonsterLowerPartAnimator::GetAnimatedVaccum(VacuumStates vacuumType) {
  const auto found = std::ranges::find(vacuums, vacuumType, &AnimatedVacuum::vaccumType);
  return found == vacuums.end() ? nullptr : &*found;
}

void KitchenBigMonsterLowerPartAnimator::LateSetup() {
  const Kitchen& kitchen = *Kitchen::Instance();
  // An entry that no vacuum matches stays without one, and its ticks then return at once.
  for (const Ref<KitchenVacuum>& vacuum : {kitchen.suctioningVacuum, kitchen.blowingVacuum})
    if (AnimatedVacuum* animated = GetAnimatedVaccum(vacuum->vacuumDirection)) animated->SetVacuum(*vacuum);
  // The clips are added first, since Play and the fades find them by name.
  animation->AddClip(idleClip);
  for (const Ref<AnimationClip>& clip : breakerClips) animation->AddClip(clip);
  animation->Play(idleClip->Name());
}

// An entry without a vacuum never starts to animate, so it alone keeps the breaker clips from
// playing.
bool KitchenBigMonsterLowerPartAnimator::isAllVacuumsAnimating() const {
  return std::ranges::all_of(vacuums, &AnimatedVacuum::isAnimating);
}

void KitchenBigMonsterLowerPartAnimator::FixedTick() {
  for (AnimatedVacuum& vacuum : vacuums) vacuum.FixedTick();
}

void KitchenBigMonsterLowerPartAnimator::Tick() {
  idleBreakerCheckTime_ += Time::DeltaTime();
  if (idleBreakerCheckTime_ <= IDLE_BREAK_TIME) return;
  // Reset before the checks, so a chance that is missed comes again after another 12 s and not in
  // the next frame.
  idleBreakerCheckTime_ = 0;
  if (!isAllVacuumsAnimating() || breakerClips.empty()) return;
  const auto index = static_cast<size_t>(Random::Range(0, static_cast<int>(breakerClips.size())));
  // Rewound so that a clip that ran before starts from its beginning; idle is queued behind it, so
  // the trunks return to it by themselves.
  animation->Rewind(breakerClips[index]->Name());
  animation->CrossFade(breakerClips[index]->Name(), 0.5f);
  animation->CrossFadeQueued(idleClip->Name(), 0.5f);
}

void KitchenBigMonsterLowerPartAnimator::LateTick() {
  const double lastTouch = Kitchen::Instance()->touchController->lastTouchTime;
  for (AnimatedVacuum& vacuum : vacuums) {
    vacuum.LateTick(static_cast<float>(Time::Now() - lastTouch), intoAnimation);
    // WasReleased clears its flag as it is read, so one release restarts the wait once and the
    // breaker clips stay away for the next 12 s.
    if (vacuum.WasReleased()) idleBreakerCheckTime_ = 0;
  }
}

}  // namespace Creakhall
