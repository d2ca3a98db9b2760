#include "modules/Creakhall/basement/Brain.h"

#include "engine/core/Random.h"
#include "engine/device/Screen.h"
#include "modules/Creakhall/basement/Basement.h"
#include "modules/Creakhall/basement/BasementAudioHub.h"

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
  if (clamp && way * _angleTarget > 0) way *= clampCurve(_angleTarget + way);
  _angleTarget += way;
  MoveOn(_angle, _angleTarget, smoothing, seconds);
  return Quaternion::AngleAxis(_angle, rotationAxis);
}

Quaternion InteractionInstrumentSpin::RotationBehaviour::IdleRotation(bool forceReturnByTap, float seconds) {
  if (alwaysReturnToInitialPosition || (returnOnTap && forceReturnByTap)) {
    MoveOn(_angle, 0.0f, returnSpeed, seconds);
    _angleTarget = _angle;
  }
  return Quaternion::AngleAxis(_angleTarget, rotationAxis);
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
  _initLocalRotation = transformRef->LocalRotation();
  isAvailableForTouches = false;  // until the lid is off
}

void InteractionInstrumentSpin::OnTouchStart() {
  InteractionInstrument::OnTouchStart();
  _prevTouchPosition = TouchPoint();
  _returnOnTapOrSpin = _didSwipe = false;
}

float InteractionInstrumentSpin::Swipe(TouchAxis axis) const {
  const Vector2 way = touch->Position - touch->PrevPosition;
  return TouchDistance * (axis == TouchAxis::Horizontal ? way.x / static_cast<float>(Screen::Width())
                                                        : way.y / static_cast<float>(Screen::Height()));
}

void InteractionInstrumentSpin::Spin(int direction) {
  if (!canSpin || _isSpinning) return;
  _spinAxis = swipeAxis * static_cast<float>(direction);
  _spinDir = direction;
  _currentSpinTime = 0;
  _isSpinning = true;
  canSpin = false;
}

void InteractionInstrumentSpin::OnTouchEnd() {
  const float swipe = Swipe(touchSwipeAxis),
              turned = rotationBehaviours.empty() ? 0 : rotationBehaviours[0].GetNormalizedRotationValue();
  _didSwipe = std::abs(swipe) > spinSwipeThreshold;
  if (_didSwipe)
    Spin(swipe < 0 ? 1 : -1);
  else if (std::abs(turned) > spinRotationThreshold)
    Spin(turned < 0 ? 1 : -1);
  InteractionInstrument::OnTouchEnd();
}

void InteractionInstrumentSpin::OnTap() {
  InteractionInstrument::OnTap();
  _returnOnTapOrSpin = true;
  if (!_didSwipe) Spin(1);
}

Quaternion InteractionInstrumentSpin::SpinRotation(float seconds) {
  if (!_isSpinning) return {};
  _currentSpinTime += seconds / spinTimeLength;
  _returnOnTapOrSpin = true;
  if (_currentSpinTime > 1) {
    _spinDir = 0;
    _isSpinning = false;
  }
  return Quaternion::AngleAxis(spinCurve(_currentSpinTime), _spinAxis);
}

void InteractionInstrumentSpin::FrameLateUpdate(float seconds) {
  InteractionInstrument::FrameLateUpdate(seconds);
  Quaternion turn = _initLocalRotation * SpinRotation(seconds);
  const Vector3 finger = IsHeld() ? TouchPoint() : Vector3();
  float value = 0;
  for (RotationBehaviour& one : rotationBehaviours) {
    turn = turn * (IsHeld() ? one.TouchRotation((_prevTouchPosition - finger).XY(), seconds)
                            : one.IdleRotation(_returnOnTapOrSpin, seconds));
    if (one.setsInstrumentValue) value = one.GetNormalizedRotationValue();
  }
  _prevTouchPosition = finger;
  transformRef->SetLocalRotation(turn);
  Play(track, value);
}

// --- Stitches

void StitchJoints::Fields(FieldVisitor& f) {
  f("stitchRootName", stitchRootName), f("stitchEndName", stitchEndName), f("isAlwaysSeen", isAlwaysSeen);
}

void StitchJoints::Initialize(const BasementMonsterBoneHookup& bones, SceneObject& stitchTargetParent,
                              float releaseSpeed, float extraReleaseTime, Ref<ParticleSystem> particles) {
  _root = bones.GetBone(stitchRootName);
  _end = bones.GetBone(stitchEndName);
  _target = SceneObject::Create("Stitch", &stitchTargetParent);
  _target->SetPosition(_end->Position());
  _releaseParticles = std::move(particles);
  _releaseSpeed = releaseSpeed;
  _extraReleaseTime = extraReleaseTime;
  SetRendererEnabled(isAlwaysSeen);
}

void StitchJoints::StitchRelease(bool unparent) {
  _stitchReleased = true;
  _unparent = unparent;
}

void StitchJoints::StitchLateUpdate(float seconds) {
  if (_stitchReleased) {
    const float end = _extraReleaseTime + 1;
    if (_unparent && !_hangsLoose && _stitchReleaseTime > _extraReleaseTime) {
      _hangsLoose = true;
      if (_releaseParticles) {
        _releaseParticles->Owner().SetPosition(_target->Position());
        _releaseParticles->Play();
      }
    }
    _stitchReleaseTime = std::min(end, _stitchReleaseTime + seconds * _releaseSpeed);
    if (_stitchReleaseTime == end && !isAlwaysSeen) SetRendererEnabled(false);
  } else {
    _stitchReleaseTime = std::max(-_extraReleaseTime, _stitchReleaseTime - seconds * _releaseSpeed);
    _hangsLoose = false;
  }
  _end->SetPosition(Lerp(_root->Position(), _target->Position(), Clamp01(1 - _stitchReleaseTime)));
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
  _previousTouchWorldPos = TouchPoint();
  if (_dislocated || std::abs(boneController->Moved().y) > 0.1f) return;
  _touchRepositioningWorld = {};
  SetStrings(false);
}

void InteractionInstrumentTopHead::OnTouchEnd() {
  InteractionInstrument::OnTouchEnd();
  openFor_ = staysOpen;
  if (_dislocated && brainInstrument->IsHeld()) EndDislocation();
}

void InteractionInstrumentTopHead::OnTap() {
  InteractionInstrument::OnTap();
  _moveOnTapTime = 1;
  brainInstrument->boneController->jiggle = true;
}

void InteractionInstrumentTopHead::SetStrings(bool released) {
  const auto count = static_cast<float>(brainStrings.size());
  for (size_t i = 0; i < brainStrings.size(); ++i) {
    if (released) brainStrings[i].SetExtraReleaseTime(static_cast<float>(i) / count);
    released ? brainStrings[i].StitchRelease(true) : brainStrings[i].StitchBack();
  }
  _brainStringsAreReleased = released;
}

void InteractionInstrumentTopHead::StartDislocation() {
  _dislocated = true;
  for (MoveBone* bone : {&scalp, &forehead, &brain}) bone->dislocationT = 0;
  monster_->monsterAnimation.Poke();
  AudioManager::PlayEffect(Sound(&BasementAudioHub::openTopHead), Place());
  for (const StitchJoints& goo : brainStrings) goo.SetRendererEnabled(true);
  for (StitchJoints& stitch : stitches) stitch.StitchRelease(false);
}

// It falls shut on the hand that holds the brain.
void InteractionInstrumentTopHead::EndDislocation() {
  _dislocated = false;
  AudioManager::PlayEffect(Sound(&BasementAudioHub::closeTopHead), Place());
  if (brainInstrument->IsHeld()) {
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
  Vector3 way = finger - std::exchange(_previousTouchWorldPos, finger);
  if (_dislocated) way = {0, way.y * 0.25f, 0};
  _touchRepositioningWorld = LimitedTo(_touchRepositioningWorld + way * repositionAmount, repositionClamp);
  if (!_dislocated && _moveOnTapTime == 0 && _touchRepositioningWorld.y > distanceToDislocate)
    StartDislocation();
}

void InteractionInstrumentTopHead::LiftBones(float progress, float seconds) {
  for (MoveBone* bone : {&scalp, &forehead, &brain}) bone->Wobble(seconds);
  const float lifted = scalp.repositionCurve(progress) * (progress < 0 ? 1 - std::min(-progress, 1.0f) : 1);
  scalp.Follow({0, lifted + scalp.currentDislocationWobble, 0}, 12, seconds);
  MoveOn(scalp.boneController->jiggleAmount, boneController->jiggleAmount * 0.5f, 8, seconds);
  brain.Follow({0, brain.repositionCurve(progress) + brain.currentDislocationWobble, 0}, 12, seconds);
  brain.boneController->jiggleMultiplier = Clamp01(lifted);
}

void InteractionInstrumentTopHead::StretchForehead(float lifted) const {
  const float stretch = foreheadStretchSquash(std::abs(lifted / distanceToDislocate));
  BoneControllerObject& bone = *forehead.boneController;
  bone.targetPosition = bone.initialPosition + bone.ToBone({0, lifted < 0 ? -0.3f * stretch : stretch, 0});
}

void InteractionInstrumentTopHead::Fall(const Vector3& tapOffset, float seconds) {
  brain.Follow({}, 16, seconds);
  forehead.Follow({}, 16, seconds);
  scalp.Follow(tapOffset, 16, seconds);
  MoveOn(scalp.currentDislocationWobble, 0.0f, 10, seconds);
  MoveOn(scalp.boneController->jiggleAmount, Vector3(), 8, seconds);
  knotBase.Follow(tapOffset, 8, seconds);
  MoveOn(boneController->targetPosition, boneController->initialPosition + tapOffset, 8, seconds);
}

void InteractionInstrumentTopHead::FollowLid(float seconds) {
  const float lifted = _touchRepositioningWorld.y, wobble = scalp.currentDislocationWobble,
              shake = wobble * 0.5f - forehead.currentDislocationWobble;
  const Vector3 way(_touchRepositioningWorld.x * horizontalMoveMultiplier, lifted - shake, 0);
  MoveOn(boneController->targetPosition, boneController->initialPosition + boneController->ToBone(way), 12,
         seconds);
  knotBase.Follow({0, knotBase.repositionCurve(Clamp01(lifted)) + wobble, 0}, 12, seconds);
  if (!_dislocated) return StretchForehead(lifted);
  LiftBones((lifted - distanceToDislocate) / (repositionClamp - distanceToDislocate), seconds);
  forehead.Follow({0, forehead.currentDislocationWobble, 0}, 6, seconds);
}

// Open, it stays so for a while after it was let go of: one hand must do.
void InteractionInstrumentTopHead::FrameLateUpdate(float seconds) {
  InteractionInstrument::FrameLateUpdate(seconds);
  const Vector3 tapOffset = tapMoveDirection * tapCurve(TapBounce(seconds));
  if (IsHeld()) Pull(seconds);
  if (IsHeld() || brainInstrument->IsHeld() || brainInstrument->IsSpinning())
    openFor_ = staysOpen;
  else if (_dislocated && (openFor_ -= seconds) < 0)
    EndDislocation();
  IsHeld() || _dislocated ? FollowLid(seconds) : Fall(tapOffset, seconds);
  brainInstrument->isAvailableForTouches = brainInstrument->boneController->jiggle = _dislocated;
  brain.boneController->overallScale = brainOverallScaleOnY(scalp.boneController->Moved().y);
  if (brainInstrument->IsSpinning() && !_brainStringsAreReleased) SetStrings(true);
  for (std::vector<StitchJoints>* all : {&stitches, &brainStrings})
    for (StitchJoints& one : *all) one.StitchLateUpdate(seconds);
}

}  // namespace Creakhall
