/*
 * Turns touches on the monster's head into a lid that lifts off and a brain that can be twisted
 * and spun. The lid's late update leads: a pull beyond a set distance takes it off, and from then
 * on it decides whether the brain may be touched, when the strings of goo let go and when it falls
 * shut. The brain adds its eased twists to a spin and passes one of them to its track as a value.
 * Each stitch and string has a release clock of its own, which the lid starts, turns back and
 * advances at the end of its update.
 */
#include "modules/Creakhall/basement/Brain.h"

#include "engine/core/Random.h"
#include "engine/device/Screen.h"
#include "modules/Creakhall/basement/Basement.h"
#include "modules/Creakhall/basement/BasementAudioHub.h"
#include "modules/Creakhall/game/Tracking.h"

using namespace engine;

namespace Creakhall {

// --- Twisting

void InteractionInstrumentSpin::RotationBehaviour::Fields(FieldVisitor& f) {
  f("touchAxis", touchAxis), f("rotationAxis", rotationAxis), f("speed", speed), f("smoothing", smoothing);
  f("clamp", clamp), f("clampCurve", clampCurve), f("maxRotation", maxRotation);
  f("alwaysReturnToInitialPosition", alwaysReturnToInitialPosition), f("returnOnTap", returnOnTap);
  f("returnSpeed", returnSpeed), f("setsInstrumentValue", setsInstrumentValue);
}

// The farther it is twisted, the harder it gets.
Quaternion InteractionInstrumentSpin::RotationBehaviour::TouchRotation(Vector2 touchDelta, float seconds) {
  float way = speed * (touchAxis == TouchAxis::Horizontal ? touchDelta.x : touchDelta.y);
  // Only a twist away from the middle is held back; turning back is free. With the default curve,
  // a target of 35 and a way of 7 read the curve at 42, which gives 0.4, so only 2.8 degrees are
  // added.
  if (clamp && way * angleTarget_ > 0) way *= clampCurve(angleTarget_ + way);
  angleTarget_ += way;
  MoveOn(angle_, angleTarget_, smoothing, seconds);
  return Quaternion::AngleAxis(angle_, rotationAxis);
}

Quaternion InteractionInstrumentSpin::RotationBehaviour::IdleRotation(bool forceReturnByTap, float seconds) {
  if (alwaysReturnToInitialPosition || (returnOnTap && forceReturnByTap)) {
    MoveOn(angle_, 0.0f, returnSpeed, seconds);
    // The target goes back along with the angle, so the next touch starts from what is seen and
    // not from the old target.
    angleTarget_ = angle_;
  }
  return Quaternion::AngleAxis(angleTarget_, rotationAxis);
}

// --- The brain

void InteractionInstrumentSpin::Fields(FieldVisitor& f) {
  InteractionInstrument::Fields(f);
  f("rotationBehaviours", rotationBehaviours), f("spinCurve", spinCurve);
  f("spinSwipeThreshold", spinSwipeThreshold), f("spinRotationThreshold", spinRotationThreshold);
  f("spinTimeLength", spinTimeLength), f("touchSwipeAxis", touchSwipeAxis), f("swipeAxis", swipeAxis);
}

void InteractionInstrumentSpin::Initialize(BasementMonster& monster) {
  InteractionInstrument::Initialize(monster);
  initLocalRotation_ = transformRef->LocalRotation();
  isAvailableForTouches = false;  // until the lid is off
}

void InteractionInstrumentSpin::OnTouchStart() {
  InteractionInstrument::OnTouchStart();
  // While nobody holds it the last place is stored as zero; without this the first frame would
  // take the finger's whole place as its way.
  prevTouchPosition_ = TouchPoint();
  returnOnTapOrSpin_ = didSwipe_ = hasPulled_ = false;
}

float InteractionInstrumentSpin::Swipe(TouchAxis axis) const {
  const Vector2 way = touch->Position - touch->PrevPosition;
  return TouchDistance * (axis == TouchAxis::Horizontal ? way.x / static_cast<float>(Screen::Width())
                                                        : way.y / static_cast<float>(Screen::Height()));
}

void InteractionInstrumentSpin::Spin(int direction) {
  // canSpin is cleared below and nothing in this class sets it again, so it has to be given back
  // from outside before another spin.
  if (!canSpin || isSpinning_) return;
  spinAxis_ = swipeAxis * static_cast<float>(direction);
  spinDir_ = direction;
  currentSpinTime_ = 0;
  isSpinning_ = true;
  canSpin = false;
}

void InteractionInstrumentSpin::OnTouchEnd() {
  // A swipe goes before a twist, and only the first behaviour counts for the twist. With the
  // defaults 0.8 of 45 is 36 degrees: at -40 it spins forward, at 30 it doesn't spin.
  const float swipe = Swipe(touchSwipeAxis),
              turned = rotationBehaviours.empty() ? 0 : rotationBehaviours[0].GetNormalizedRotationValue();
  didSwipe_ = std::abs(swipe) > spinSwipeThreshold;
  if (didSwipe_)
    Spin(swipe < 0 ? 1 : -1);
  else if (std::abs(turned) > spinRotationThreshold)
    Spin(turned < 0 ? 1 : -1);
  InteractionInstrument::OnTouchEnd();
}

void InteractionInstrumentSpin::OnTap() {
  InteractionInstrument::OnTap();
  returnOnTapOrSpin_ = true;
  if (!didSwipe_) Spin(1);
}

Quaternion InteractionInstrumentSpin::SpinRotation(float seconds) {
  if (!isSpinning_) return {};
  currentSpinTime_ += seconds / spinTimeLength;
  returnOnTapOrSpin_ = true;
  // This last frame still shows the end of the curve, and the next one shows no spin at all. That
  // doesn't jump because the default 1080 degrees are three whole turns; another curve has to end
  // on whole turns too.
  if (currentSpinTime_ > 1) {
    spinDir_ = 0;
    isSpinning_ = false;
  }
  return Quaternion::AngleAxis(spinCurve(currentSpinTime_), spinAxis_);
}

void InteractionInstrumentSpin::FrameLateUpdate(float seconds) {
  InteractionInstrument::FrameLateUpdate(seconds);
  // The order matters: the spin comes right after the resting turn, and each twist goes about axes
  // already turned by what stands before it.
  Quaternion turn = initLocalRotation_ * SpinRotation(seconds);
  const Vector3 finger = IsHeld() ? TouchPoint() : Vector3();
  float value = 0;
  for (RotationBehaviour& one : rotationBehaviours) {
    // Last place minus present one, so a finger whose x grows by 0.5 at a speed of 10 asks for -5
    // degrees.
    turn = turn * (IsHeld() ? one.TouchRotation((prevTouchPosition_ - finger).XY(), seconds)
                            : one.IdleRotation(returnOnTapOrSpin_, seconds));
    if (one.setsInstrumentValue) value = one.GetNormalizedRotationValue();
  }
  prevTouchPosition_ = finger;
  transformRef->SetLocalRotation(turn);
  Play(track, value);
  // Reported at most once for a touch, as hasPulled_ is cleared when one starts; a curve value of
  // 1.03 is still too near to 1.
  if (IsHeld() && !hasPulled_ && std::abs(track.curveValue(value) - 1) > 0.05f) {
    hasPulled_ = true;
    Tracking::CatchTouches("Brain Music Speed");
  }
}

// --- Stitches

void StitchJoints::Fields(FieldVisitor& f) {
  f("stitchRootName", stitchRootName), f("stitchEndName", stitchEndName), f("isAlwaysSeen", isAlwaysSeen);
}

void StitchJoints::Initialize(const BasementMonsterBoneHookup& bones, SceneObject& stitchTargetParent,
                              float releaseSpeed, float extraReleaseTime, Ref<ParticleSystem> particles) {
  root_ = bones.GetBone(stitchRootName);
  end_ = bones.GetBone(stitchEndName);
  // The pin is a child of the part that moves, placed where the end rests now, so it goes along
  // when that part is lifted and the stitch stretches between it and the root.
  target_ = SceneObject::Create("Stitch", &stitchTargetParent);
  target_->SetPosition(end_->Position());
  releaseParticles_ = std::move(particles);
  releaseSpeed_ = releaseSpeed;
  extraReleaseTime_ = extraReleaseTime;
  SetRendererEnabled(isAlwaysSeen);
}

void StitchJoints::StitchRelease(bool unparent) {
  stitchReleased_ = true;
  unparent_ = unparent;
}

// The clock runs between -extraReleaseTime_ and extraReleaseTime_ + 1, but only the stretch from 0
// to 1 moves the end. With an extra of 0.5 and a speed of 10, a release from the very start waits
// 0.05 s, and the slide to the root takes another 0.1 s. Called back, it runs the same way in
// reverse.
void StitchJoints::StitchLateUpdate(float seconds) {
  if (stitchReleased_) {
    const float end = extraReleaseTime_ + 1;
    if (unparent_ && !hangsLoose_ && stitchReleaseTime_ > extraReleaseTime_) {
      hangsLoose_ = true;
      if (releaseParticles_) {
        releaseParticles_->Owner().SetPosition(target_->Position());
        releaseParticles_->Play();
      }
    }
    // The limit makes the clock land exactly on end, which the comparison below depends on.
    stitchReleaseTime_ = std::min(end, stitchReleaseTime_ + seconds * releaseSpeed_);
    if (stitchReleaseTime_ == end && !isAlwaysSeen) SetRendererEnabled(false);
  } else {
    stitchReleaseTime_ = std::max(-extraReleaseTime_, stitchReleaseTime_ - seconds * releaseSpeed_);
    hangsLoose_ = false;
  }
  end_->SetPosition(Lerp(root_->Position(), target_->Position(), Clamp01(1 - stitchReleaseTime_)));
}

// --- The lid

void InteractionInstrumentTopHead::MoveBone::Fields(FieldVisitor& f) {
  f("boneController", boneController), f("repositionCurve", repositionCurve);
  f("dislocationWobble", dislocationWobble), f("dislocationDuration", dislocationDuration);
}

void InteractionInstrumentTopHead::MoveBone::Wobble(float seconds) {
  dislocationT += seconds / dislocationDuration;
  currentDislocationWobble = dislocationWobble(dislocationT);
}

void InteractionInstrumentTopHead::MoveBone::Follow(const Vector3& way, float rate, float seconds) const {
  MoveOn(boneController->targetPosition, boneController->initialPosition + boneController->ToBone(way), rate,
         seconds);
}

void InteractionInstrumentTopHead::Fields(FieldVisitor& f) {
  InteractionInstrument::Fields(f);
  f("repositionAmount", repositionAmount), f("horizontalMoveMultiplier", horizontalMoveMultiplier);
  f("repositionClamp", repositionClamp), f("distanceToDislocate", distanceToDislocate);
  f("brainOverallScaleOnY", brainOverallScaleOnY), f("knotBase", knotBase), f("forehead", forehead);
  f("scalp", scalp), f("brain", brain), f("brainInstrument", brainInstrument);
  f("foreheadStretchSquash", foreheadStretchSquash), f("tapMoveDirection", tapMoveDirection);
  f("tapCurve", tapCurve), f("stitchesReleaseSpeed", stitchesReleaseSpeed);
  f("brainStringsReleaseSpeed", brainStringsReleaseSpeed), f("staysOpen", staysOpen);
  f("stitches", stitches), f("brainStrings", brainStrings), f("snapBackAnimation", snapBackAnimation);
}

void InteractionInstrumentTopHead::Initialize(BasementMonster& monster) {
  InteractionInstrument::Initialize(monster);
  const BasementMonsterBoneHookup& bones = monster.monsterBoneHookup;
  // Each stitch draws its own delay, so they let go at different moments. The main bones must have
  // been found by now, as the pins are hung below them.
  for (StitchJoints& stitch : stitches)
    stitch.Initialize(bones, *scalp.boneController->mainBone, stitchesReleaseSpeed, Random::Range(0.2f, 0.8f),
                      nullptr);
  for (size_t i = 0; i < brainStrings.size(); ++i)
    brainStrings[i].Initialize(bones, *brain.boneController->mainBone, brainStringsReleaseSpeed,
                               static_cast<float>(i) / static_cast<float>(brainStrings.size()),
                               Game::RoomAs<Basement>()->brainMukusParticles);
  brainInstrument->boneController->jiggle = false;
}

void InteractionInstrumentTopHead::OnTouchStart() {
  InteractionInstrument::OnTouchStart();
  previousTouchWorldPos_ = TouchPoint();
  // A lid caught more than 0.1 from its rest keeps the pull it had and goes on from there.
  if (dislocated_ || std::abs(boneController->Moved().y) > 0.1f) return;
  touchRepositioningWorld_ = {};
  SetStrings(false);
}

void InteractionInstrumentTopHead::OnTouchEnd() {
  InteractionInstrument::OnTouchEnd();
  openFor_ = staysOpen;
  if (dislocated_ && brainInstrument->IsHeld()) EndDislocation();
}

void InteractionInstrumentTopHead::OnTap() {
  InteractionInstrument::OnTap();
  moveOnTapTime_ = 1;
  brainInstrument->boneController->jiggle = true;
}

void InteractionInstrumentTopHead::SetStrings(bool released) {
  const auto count = static_cast<float>(brainStrings.size());
  for (size_t i = 0; i < brainStrings.size(); ++i) {
    if (released) brainStrings[i].SetExtraReleaseTime(static_cast<float>(i) / count);
    released ? brainStrings[i].StitchRelease(true) : brainStrings[i].StitchBack();
  }
  brainStringsAreReleased_ = released;
}

void InteractionInstrumentTopHead::StartDislocation() {
  dislocated_ = true;
  for (MoveBone* bone : {&scalp, &forehead, &brain}) bone->dislocationT = 0;
  monster_->monsterAnimation.Poke();
  AudioManager::PlayEffect(Sound(&BasementAudioHub::openTopHead), Place());
  for (const StitchJoints& goo : brainStrings) goo.SetRendererEnabled(true);
  for (StitchJoints& stitch : stitches) stitch.StitchRelease(false);
}

// It falls shut on the hand that holds the brain.
void InteractionInstrumentTopHead::EndDislocation() {
  dislocated_ = false;
  AudioManager::PlayEffect(Sound(&BasementAudioHub::closeTopHead), Place());
  if (brainInstrument->IsHeld()) {
    // The brain reads its touch to measure the swipe, so this has to come before the touch is
    // taken away. It may still start a spin.
    brainInstrument->OnTouchEnd();
    brainInstrument->touch = nullptr;
  }
  for (StitchJoints& stitch : stitches) stitch.StitchBack();
  SetStrings(false);
  for (const StitchJoints& goo : brainStrings) goo.SetRendererEnabled(false);
  monster_->monsterAnimation.PlayAnimation(snapBackAnimation, false);
}

// Once it is off, it ignores the sides, and follows at a quarter.
void InteractionInstrumentTopHead::Pull(float seconds) {
  const Vector3 finger = TouchPoint();
  Vector3 way = finger - std::exchange(previousTouchWorldPos_, finger);
  if (dislocated_) way = {0, way.y * 0.25f, 0};
  touchRepositioningWorld_ = LimitedTo(touchRepositioningWorld_ + way * repositionAmount, repositionClamp);
  // A lid that still bounces from a tap can't come off. By default a pull of 0.6 isn't enough and
  // 0.61 is.
  if (!dislocated_ && moveOnTapTime_ == 0 && touchRepositioningWorld_.y > distanceToDislocate)
    StartDislocation();
}

void InteractionInstrumentTopHead::LiftBones(float progress, float seconds) {
  for (MoveBone* bone : {&scalp, &forehead, &brain}) bone->Wobble(seconds);
  // Pushed back below the point where it came off, the lift fades out: at -0.5 half of the curve
  // is left, at -1 nothing.
  const float lifted = scalp.repositionCurve(progress) * (progress < 0 ? 1 - std::min(-progress, 1.0f) : 1);
  scalp.Follow({0, lifted + scalp.currentDislocationWobble, 0}, 12, seconds);
  MoveOn(scalp.boneController->jiggleAmount, boneController->jiggleAmount * 0.5f, 8, seconds);
  brain.Follow({0, brain.repositionCurve(progress) + brain.currentDislocationWobble, 0}, 12, seconds);
  brain.boneController->jiggleMultiplier = Clamp01(lifted);
}

void InteractionInstrumentTopHead::StretchForehead(float lifted) const {
  // Set at once and not eased. At a lift equal to distanceToDislocate the default curve gives 0.2
  // up; the same way down gives only -0.06.
  const float stretch = foreheadStretchSquash(std::abs(lifted / distanceToDislocate));
  BoneControllerObject& bone = *forehead.boneController;
  bone.targetPosition = bone.initialPosition + bone.ToBone({0, lifted < 0 ? -0.3f * stretch : stretch, 0});
}

void InteractionInstrumentTopHead::Fall(const Vector3& tapOffset, float seconds) {
  brain.Follow({}, 16, seconds);
  forehead.Follow({}, 16, seconds);
  scalp.Follow(tapOffset, 16, seconds);
  // Wobble no longer runs here, and FollowLid reads this value even before the lid comes off
  // again, so what is left has to fade.
  MoveOn(scalp.currentDislocationWobble, 0.0f, 10, seconds);
  MoveOn(scalp.boneController->jiggleAmount, Vector3(), 8, seconds);
  knotBase.Follow(tapOffset, 8, seconds);
  MoveOn(boneController->targetPosition, boneController->initialPosition + tapOffset, 8, seconds);
}

void InteractionInstrumentTopHead::FollowLid(float seconds) {
  const float lifted = touchRepositioningWorld_.y, wobble = scalp.currentDislocationWobble,
              shake = wobble * 0.5f - forehead.currentDislocationWobble;
  const Vector3 way(touchRepositioningWorld_.x * horizontalMoveMultiplier, lifted - shake, 0);
  MoveOn(boneController->targetPosition, boneController->initialPosition + boneController->ToBone(way), 12,
         seconds);
  knotBase.Follow({0, knotBase.repositionCurve(Clamp01(lifted)) + wobble, 0}, 12, seconds);
  if (!dislocated_) return StretchForehead(lifted);
  // 0 is where the lid came off and 1 where the pull ends: with 0.6 and 1, a pull of 0.8 gives 0.5
  // and one of 0.4 gives -0.5. The two distances must differ.
  LiftBones((lifted - distanceToDislocate) / (repositionClamp - distanceToDislocate), seconds);
  forehead.Follow({0, forehead.currentDislocationWobble, 0}, 6, seconds);
}

// Open, it stays so for a while after it was let go of: one hand must do.
void InteractionInstrumentTopHead::FrameLateUpdate(float seconds) {
  InteractionInstrument::FrameLateUpdate(seconds);
  const Vector3 tapOffset = tapMoveDirection * tapCurve(TapBounce(seconds));
  if (IsHeld()) Pull(seconds);
  // A hand on either part, or a spin, starts the wait afresh; by default the lid shuts 2 seconds
  // after the last of them.
  if (IsHeld() || brainInstrument->IsHeld() || brainInstrument->IsSpinning())
    openFor_ = staysOpen;
  else if (dislocated_ && (openFor_ -= seconds) < 0)
    EndDislocation();
  IsHeld() || dislocated_ ? FollowLid(seconds) : Fall(tapOffset, seconds);
  brainInstrument->isAvailableForTouches = brainInstrument->boneController->jiggle = dislocated_;
  brain.boneController->overallScale = brainOverallScaleOnY(scalp.boneController->Moved().y);
  if (brainInstrument->IsSpinning() && !brainStringsAreReleased_) SetStrings(true);
  for (std::vector<StitchJoints>* all : {&stitches, &brainStrings})
    for (StitchJoints& one : *all) one.StitchLateUpdate(seconds);
}

}  // namespace Creakhall
