#include "modules/Creakhall/topfloor/teamachine/MachineBody.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Creakhall/topfloor/TopFloorAudioHub.h"
#include "modules/Creakhall/topfloor/teamachine/TeaMachine.h"

using namespace engine;
using Fx = Creakhall::TopFloorTeaMachineSoundFx;

namespace Creakhall {

static Vector3 Flat(const Vector3& way) { return {way.x, 0, way.z}; }

// --- Walking

void TopFloorTeaMachineLocomotion::Fields(FieldVisitor& f) {
  f("toTargetFactor", toTargetFactor), f("speedDamp", speedDamp), f("maxSpeed", maxSpeed);
}

void TopFloorTeaMachineLocomotion::Setup() { _originalPosition = _target = trans->Position(); }

void TopFloorTeaMachineLocomotion::OnResetMagicObject() {
  _canWalk = false;
  speed = 0;
  velocity = {};
  _target = _originalPosition;
  trans->SetPosition(_originalPosition);
  trans->SetRotation({});
}

// Its face is on the side of -z. At home it looks at the child.
void TopFloorTeaMachineLocomotion::Face(const Vector3& way, float seconds) const {
  const Quaternion wanted = way.Length() > 0.1f ? Quaternion::LookRotation(-way) : Quaternion();
  trans->SetRotation(Slerp(trans->Rotation(), wanted, Clamp01(3 * seconds)));
}

void TopFloorTeaMachineLocomotion::Tick() {
  static constexpr float kLeash = 3, kLongestStep = 1 / 15.0f;
  if (!_canWalk) return;
  if (_stopWalkingTimer > 0) {
    _stopWalkingTimer -= Time::DeltaTime();
    return;
  }
  const float seconds = std::min(Time::DeltaTime(), kLongestStep);
  velocity = Flat(velocity * (1 - std::min(seconds * speedDamp, 1.0f)) +
                  (_target - trans->Position()) * (seconds * toTargetFactor));
  if (velocity.Length() > maxSpeed) velocity = velocity.Normalized() * maxSpeed;
  speed = velocity.Length();
  Vector3 away = trans->Position() + velocity * seconds - _originalPosition;
  if (away.Length() > kLeash) away = away.Normalized() * kLeash;
  trans->SetPosition(_originalPosition + away);
  Face(velocity, seconds);
}

// --- Legs

void TopFloorTeaMachineLegs::Fields(FieldVisitor& f) {
  f("floorPivot", floorPivot), f("legs", legs), f("unfoldScaleCurve", unfoldScaleCurve);
  f("unfoldRaiseOffsetCurve", unfoldRaiseOffsetCurve), f("legStepRaiseCurve", legStepRaiseCurve);
  f("legStepCurve", legStepCurve);
  f("legStepDurationBasedOnSpeedCurve", legStepDurationBasedOnSpeedCurve);
  f("legStepCooldownBasedOnSpeedCurve", legStepCooldownBasedOnSpeedCurve);
  f("bodyBobbingCurve", bodyBobbingCurve), f("bodyBobbingRotationCurve", bodyBobbingRotationCurve);
  f("bodyBobbingDurationBasedOnSpeedCurve", bodyBobbingDurationBasedOnSpeedCurve);
}

void TopFloorTeaMachineLegs::TopFloorTeaMachineLeg::Setup(const SceneObject& machine) {
  _legEnd = legTransform->Children().front();
  _legPosition = _legEnd->Position();
  _legDistance = Distance(_legPosition, legTransform->Position());
  _legOriginalLocalPosition = machine.InverseTransformPoint(_legPosition);
}

bool TopFloorTeaMachineLegs::TopFloorTeaMachineLeg::IsOverstretched() const {
  return Distance(_legPosition, legTransform->Position()) > 1.8f * _legDistance;
}

void TopFloorTeaMachineLegs::TopFloorTeaMachineLeg::StartStep() {
  _stepLeg = true;
  _stepTime = 0;
  _stepStartPosition = _legPosition;
}

bool TopFloorTeaMachineLegs::TopFloorTeaMachineLeg::Step(const TopFloorTeaMachineLegs& legs, float seconds) {
  static constexpr float kNearest = 0.6f, kAhead = 0.25f;
  const auto& machine = *legs.magicObject;
  const Vector3 home = Home(machine.Owner()), ahead = home + (home - _stepStartPosition) * kAhead,
                middle = machine.Owner().Position();
  _legPosition = Lerp(_stepStartPosition, ahead, legs.legStepCurve(std::min(_stepTime, 1.0f)));
  const Vector3 off = Flat(_legPosition - middle);
  if (off.Length() < kNearest && off.Length() > 0.00001f) _legPosition = middle + off.Normalized() * kNearest;
  _legPosition.y = home.y + legs.legStepRaiseCurve(_stepTime);
  _stepLeg = _stepTime <= 1;
  _stepTime += seconds / legs.legStepDurationBasedOnSpeedCurve(machine.locomotion.speed);
  return !_stepLeg;
}

void TopFloorTeaMachineLegs::TopFloorTeaMachineLeg::CastShadow(bool unfolded) {
  if (_shadow && !_shadow->IsOf(*_legEnd)) _shadow = nullptr;
  if (unfolded && !_shadow) {
    _shadow = Toolkit::ShadowManager::DoShadowFor(*_legEnd, {0.7f, 0.01f, 0.7f});
    if (_shadow) _shadow->LockShadowPlane(TopFloor::ShadowPlane());
  } else if (!unfolded && _shadow) {
    _shadow->DestroyWithAnimation();
    _shadow = nullptr;
  }
}

void TopFloorTeaMachineLegs::Setup() {
  _floorPivotOriginalLocalPosition = floorPivot->LocalPosition();
  for (TopFloorTeaMachineLeg& leg : legs) leg.Setup(*trans);
}

void TopFloorTeaMachineLegs::OnResetMagicObject() {
  areLegsUnfolded = false;
  unfoldLegsAnimationTime = 0;
  for (TopFloorTeaMachineLeg& leg : legs) {
    leg.PutDown(*trans);
    leg.CastShadow(false);
  }
}

void TopFloorTeaMachineLegs::MoveBody(float seconds) {
  const float speed = magicObject->locomotion.speed, before = std::fmod(_bobbingTime, 1.0f);
  movingWeight = std::min(speed / 0.1f, 1.0f);
  _bobbingTime += seconds / bodyBobbingDurationBasedOnSpeedCurve(speed);
  _isBodyLowPoint = std::fmod(_bobbingTime, 1.0f) < before;
  const float weight = unfoldedLegsWeight * movingWeight;
  floorPivot->SetLocalPosition(
      _floorPivotOriginalLocalPosition +
      Vector3(0, unfoldRaiseOffsetCurve(unfoldLegsAnimationTime) + bodyBobbingCurve(_bobbingTime) * weight,
              0));
  floorPivot->SetLocalRotation(
      Quaternion::AngleAxis(bodyBobbingRotationCurve(_bobbingTime) * weight, {0, 0, 1}));
}

// In turn; who is left behind doesn't wait for it.
void TopFloorTeaMachineLegs::TakeSteps(float seconds) {
  _sinceFootstep += seconds;
  for (size_t i = 0; i < legs.size(); ++i) {
    TopFloorTeaMachineLeg& leg = legs[i];
    if (leg._stepLeg) {
      if (leg.Step(*this, seconds) && areLegsUnfolded)
        AudioManager::PlayEffect(TeaMachineSound(&Fx::pouring_footstepEffect), leg._legPosition);
      continue;
    }
    const float speed = magicObject->locomotion.speed;
    const bool isItsTurn = i == lastFootstepLeg && movingWeight > 0.5f &&
                           _sinceFootstep > legStepCooldownBasedOnSpeedCurve(speed);
    if (!magicObject->locomotion.CanWalk() || (!isItsTurn && !leg.IsOverstretched())) continue;
    leg.StartStep();
    _sinceFootstep = 0;
    lastFootstepLeg = (lastFootstepLeg + 1) % legs.size();
  }
}

void TopFloorTeaMachineLegs::Tick() {
  const float seconds = Time::DeltaTime(), duration = unfoldScaleCurve.Duration();
  unfoldLegsAnimationTime = MoveTowards(unfoldLegsAnimationTime, areLegsUnfolded ? duration : 0, seconds);
  unfoldedLegsWeight = unfoldLegsAnimationTime / duration;
  MoveBody(seconds);
  TakeSteps(seconds);
  for (TopFloorTeaMachineLeg& leg : legs) leg.CastShadow(areLegsUnfolded);
}

// The feet stay where they stand, while the body moves.
void TopFloorTeaMachineLegs::LateTick() {
  const float size = std::max(0.01f, unfoldScaleCurve(unfoldLegsAnimationTime));
  for (const TopFloorTeaMachineLeg& leg : legs) {
    leg.legTransform->SetLocalScale(size);
    leg._legEnd->SetPosition(Lerp(leg.legTransform->Position(), leg._legPosition, unfoldedLegsWeight));
  }
}

// --- The head

void TopFloorTeaMachineHead::Fields(FieldVisitor& f) {
  f("headBasePivot", headBasePivot), f("eyeGroupPivot", eyeGroupPivot), f("peakTransform", peakTransform);
  f("hatTransform", hatTransform), f("emitStreamTransform", emitStreamTransform);
  f("onTableWaterTrail", onTableWaterTrail), f("headAppearOffsetCurve", headAppearOffsetCurve);
  f("headAppearPeakScaleCurve", headAppearPeakScaleCurve);
  f("headLookAtTargetCurve", headLookAtTargetCurve), f("pouringTeaRotationCurve", pouringTeaRotationCurve);
  f("headCelebrationOffsetCurve", headCelebrationOffsetCurve);
  f("headCelebrationEyeGroupRotationCurve", headCelebrationEyeGroupRotationCurve);
  f("headVibrationLoopCurve", headVibrationLoopCurve);
  f("headOffsetDueToPressureCurve", headOffsetDueToPressureCurve);
}

void TopFloorTeaMachineHead::Setup() {
  _headBasePivotOriginalLocalPosition = headBasePivot->LocalPosition();
  _eyeGroupOriginalLocalRotation = eyeGroupPivot->LocalRotation();
  _eyeGroupOriginalWorldRotation = eyeGroupPivot->Rotation();
  Reset();
}

void TopFloorTeaMachineHead::Reset() {
  _isHeadOut = _isCelebrating = false;
  _headAppearAnimationTime = _celebrationAnimationTime = pressureWeight = pouringWeight = 0;
  _headRotationAnimationTime = _lookAtGlassAnimationTime = -1;
  _lookAtGlassWeight = 1;
  StopPouring();
  _stopRotationTimer = 0;
}

void TopFloorTeaMachineHead::SetOut(bool out) {
  _isHeadOut = out;
  if (!out) StopPouring();
}

void TopFloorTeaMachineHead::StartPouring() {
  if (std::exchange(_isPouring, true)) return;
  TopFloor::Here().particlesHub->teaMachineParticles.waterStreamParticles->Play();
  _startPouringFadeIn = _headRotationAnimationTime = 0;
}

// It holds still for a moment.
void TopFloorTeaMachineHead::StopPouring() {
  _isPouring = false;
  TopFloor::Here().particlesHub->teaMachineParticles.waterStreamParticles->Stop();
  _stopRotationTimer = 0.25f;
}

void TopFloorTeaMachineHead::StartCelebration() {
  if (std::exchange(_isCelebrating, true)) return;
  _celebrationAnimationTime = 0;
  StopPouring();
}

Vector3 TopFloorTeaMachineHead::StreamPlace() const {
  static constexpr float kReach = 2.6f;
  const Vector3 way = Flat(eyeGroupPivot->Rotation() * Vector3(0, 0, 1)).Normalized(),
                from = emitStreamTransform->Position();
  return {from.x + way.x * kReach, TopFloor::Table().Position().y, from.z + way.z * kReach};
}

void TopFloorTeaMachineHead::AdvanceClocks(float seconds) {
  _headAppearAnimationTime =
      MoveTowards(_headAppearAnimationTime, _isHeadOut ? headAppearOffsetCurve.Duration() : 0, seconds);
  _celebrationAnimationTime = MoveTowards(_celebrationAnimationTime, _isCelebrating ? 1000 : 0, 4 * seconds);
  if (_stopRotationTimer > 0) return;
  const bool isOver = magicObject->pouringTeaSequence.IsCompleted();
  _lookAtGlassWeight = MoveTowards(_lookAtGlassWeight, isOver ? 0 : 1, 2 * seconds);
  pouringWeight = MoveTowards(pouringWeight, _isPouring ? 1 : 0, 10 * seconds);
}

void TopFloorTeaMachineHead::Rise() {
  const float out = AppearWeight(), celebrates = std::min(_celebrationAnimationTime / 0.1f, 1.0f) * out,
              pressed = headOffsetDueToCompressionCurve(magicObject->open.normalizedCompression),
              pressure = pressed * headOffsetDueToPressureCurve(pressureWeight) +
                         (0.5f + 0.5f * Clamp01(pressed)) * headVibrationLoopCurve(_pressureLoopTime);
  const float rise = headAppearOffsetCurve(_headAppearAnimationTime) +
                     pressure * magicObject->pumpingSequence.pumpingWeight +
                     headCelebrationOffsetCurve(_celebrationAnimationTime) * celebrates;
  headBasePivot->SetLocalPosition(_headBasePivotOriginalLocalPosition + Vector3(0, rise, 0));
  // Unless it pours, it looks where it always did, however the machine turns under it.
  const Quaternion still = eyeGroupPivot->Parent()->Rotation().Inverse() * _eyeGroupOriginalWorldRotation,
                   turned = _eyeGroupOriginalLocalRotation *
                            Quaternion::AngleAxis(headAppearEyeGroupRotationCurve(_headAppearAnimationTime),
                                                  {1, 0, 0});
  const float nod = headCelebrationEyeGroupRotationCurve(_celebrationAnimationTime) * celebrates;
  eyeGroupPivot->SetLocalRotation(Slerp(still, turned, pouringWeight * out) *
                                  Quaternion::AngleAxis(nod, {1, 0, 0}));
  peakTransform->SetLocalScale(
      Vector3(1, 1, std::max(0.01f, headAppearPeakScaleCurve(_headAppearAnimationTime))));
}

void TopFloorTeaMachineHead::Tick() {
  AdvanceClocks(Time::DeltaTime());
  Rise();
}

// First at a glass, and then slowly all around.
void TopFloorTeaMachineHead::Aim(float seconds) {
  if (_headRotationAnimationTime >= 0) {
    _startPouringFadeIn += seconds;
    if (_stopRotationTimer <= 0)
      _headRotationAnimationTime += seconds * pouringWeight * startPouringTeaFactorCurve(_startPouringFadeIn);
  }
  _stopRotationTimer -= seconds;
  const float turning = _headRotationAnimationTime - startRotationFromPouringTeaDelay;
  const float around = pouringTeaRotationCurve(std::max(0.0f, turning));
  Quaternion pose = eyeGroupPivot->Rotation() *
                    Slerp(Quaternion(), Quaternion::AngleAxis(std::remainder(around, 360.0f), {0, 1, 0}),
                          _lookAtGlassWeight);
  if (_lookAtGlassAnimationTime >= 0) {
    _lookAtGlassAnimationTime += seconds;
    if (turning < 0) {
      Vector3 way = TopFloor::Here().glassManager->GetGlassPosition() - eyeGroupPivot->Position();
      way.y *= 0.5f;
      _lookAtRot = Slerp(Quaternion(), Quaternion::LookRotation(pose.Inverse() * way),
                         headLookAtTargetCurve(_lookAtGlassAnimationTime));
    }
    const Quaternion flat = Quaternion::LookRotation(Flat(_lookAtRot * Vector3(0, 0, 1)));
    const Quaternion look =
        turning < 0 ? _lookAtRot : Slerp(flat, _lookAtRot, headStopLookAtTargetCurve(turning));
    pose = pose * Slerp(Quaternion(), look, _lookAtGlassWeight);
  }
  eyeGroupPivot->SetRotation(pose);
}

void TopFloorTeaMachineHead::Steam(float seconds) {
  _pressureLoopTime += seconds * headVibrationDueToPressureCurve(pressureWeight);
  const TopFloorParticlesHub::Particles& steam =
      TopFloor::Here().particlesHub->teaMachineParticles.pumpingPressureParticles;
  steam->Owner().SetPosition(hatTransform->Position());
  steam->emission.rateOverTime = _pressureParticlesMaxFactor * pressureParticlesCurve(pressureWeight) *
                                 (0.5f + 0.5f * Clamp01(magicObject->open.normalizedCompression));
  if (pressureWeight > 0 && pressureWeight < 1)
    steam->Play();
  else if (steam->IsEmitting())
    steam->Stop();
}

void TopFloorTeaMachineHead::Pour() const {
  const TopFloorParticlesHub::Particles& stream =
      TopFloor::Here().particlesHub->teaMachineParticles.waterStreamParticles;
  stream->Owner().SetPosition(emitStreamTransform->Position());
  stream->Owner().SetRotation(eyeGroupPivot->Rotation());
  if (_isPouring)
    TopFloorParticlesHub::PlayAt(onTableWaterTrail, StreamPlace() + Vector3(0, 0.14f, 0));
  else if (onTableWaterTrail->IsEmitting())
    onTableWaterTrail->Stop();
}

void TopFloorTeaMachineHead::LateTick() {
  Aim(Time::DeltaTime());
  Steam(Time::DeltaTime());
  Pour();
}

// --- The ball

void TopFloorTeaMachineBouncryBall::Fields(FieldVisitor& f) {
  f("bouncyBallPivot", bouncyBallPivot), f("bouncyBallOriginPivot", bouncyBallOriginPivot);
  f("shapeSkinnedMesh", shapeSkinnedMesh), f("shapes", shapes), f("MoveCurve", MoveCurve);
  f("spinningRotationSpeed", spinningRotationSpeed), f("spinningHeight", spinningHeight);
  f("UpwardsDrop", UpwardsDrop), f("bounceAnimation", bounceAnimation);
  f("hideAnimationCurve", hideAnimationCurve), f("grabScaleAnimation", grabScaleAnimation);
  f("shapeTransitionCurve", shapeTransitionCurve), f("grabScaleTime", grabScaleTime);
  f("movementRadius", movementRadius);
}

void TopFloorTeaMachineBouncryBall::Setup() {
  _baseHeightFromFloorPivot =
      magicObject->legs.FloorPivot()
          .InverseTransformPoint(bouncyBallOriginPivot->TransformPoint({0, movementRadius, 0}))
          .y;
  OnResetMagicObject();
}

void TopFloorTeaMachineBouncryBall::OnResetMagicObject() {
  _touches.clear();
  _currentLocalPos = {};
  _isStiff = false;
  _stiffWeight = 0;
}

void TopFloorTeaMachineBouncryBall::OnShowMagicObject() {
  _hideAnimationTime = -1;
  SetShapeType(ShapeType::Sphere);
}

void TopFloorTeaMachineBouncryBall::HideBall() {
  _hideAnimationTime = 0;
  _touches.clear();
  SetShapeType(ShapeType::Sphere);
}

void TopFloorTeaMachineBouncryBall::SetShapeType(ShapeType shape) {
  _currentShape = shape;
  _shapeTransitionAnimationTime = 0;
}

// A handle is larger than a ball.
bool TopFloorTeaMachineBouncryBall::IsInterestedInTouch(const STTouch& touch) const {
  static constexpr float kBallRadius = 0.6f;
  if (_hideAnimationTime >= 0) return false;
  const Vector3 ball = bouncyBallPivot->Position();
  Vector3 way = TouchAtZ(touch, ball.z) - ball;
  if (_isStiff) way = {way.x / 4, way.y / 2, 0};
  return way.Length() < kBallRadius;
}

void TopFloorTeaMachineBouncryBall::AddTouch(STTouch& touch) {
  if (_hideAnimationTime >= 0) return;
  if (_touches.empty())
    grabbedAt_ = TouchAtZ(touch, bouncyBallOriginPivot->Position().z) - bouncyBallOriginPivot->Position() -
                 _currentLocalPos;
  _touches.push_back(&touch);
}

void TopFloorTeaMachineBouncryBall::RemoveTouch(STTouch& touch) {
  if (std::erase(_touches, Ref<STTouch>(&touch)) == 0) return;
  _releasePos = _currentLocalPos;
  _sinceRelease = 0;
  _stretchedAmmount = std::max(0.0f, 4 * (_releasePos.Length() / (0.6f * movementRadius) - 1));
  _radians = std::atan2(_releasePos.z, _releasePos.x);
  _spinningDir = Random::Value() < 0.5f ? -1.0f : 1.0f;
}

void TopFloorTeaMachineBouncryBall::Bounce(float magnitude) {
  if (_bounceTime < bounceAnimation.Duration()) return;
  _bounceTime = 0;
  _bounceMagniture = magnitude;
}

// Harder to pull, the farther it is; downwards it hardly gives way.
Vector3 TopFloorTeaMachineBouncryBall::LimitPosition(const Vector3& pull) const {
  const float radius = movementRadius * (1 - 0.9f * _stiffWeight) *
                       (1 - 0.6f * Clamp01(magicObject->open.GetOpenAmmount())),
              length = pull.Length();
  if (length < 0.00001f) return {};
  const float beyond = std::max(0.0f, length / radius - 1);
  Vector3 limited =
      pull * (radius / length * (MoveCurve(Clamp01(length / radius)) + 0.25f * beyond / (1 + beyond)));
  if (limited.y < 0) limited.y *= 0.25f;
  return limited;
}

bool TopFloorTeaMachineBouncryBall::IsPouring() const { return magicObject->pouringTeaSequence.HasBegun(); }

// Pulled far, it swings round the crown before it comes to rest. Once the head is out, it keeps behind that.
Vector3 TopFloorTeaMachineBouncryBall::Target(float seconds) {
  if (!_touches.empty())
    return LimitPosition(TouchAtZ(*_touches[0], bouncyBallOriginPivot->Position().z) -
                         bouncyBallOriginPivot->Position() - grabbedAt_);
  _sinceRelease += seconds;
  if (_stretchedAmmount > 0 && _sinceRelease < spinningRotationSpeed.Duration()) {
    _radians += seconds * (4 + 6 * _stretchedAmmount) * _spinningDir * spinningRotationSpeed(_sinceRelease);
    const float ring = Flat(_releasePos).Length() * spinningHeight(_sinceRelease);
    return {std::cos(_radians) * ring, _releasePos.y * spinningHeight(_sinceRelease),
            std::sin(_radians) * ring};
  }
  _bounceTime += seconds;
  const Vector3 behind = Flat(magicObject->head.EyeGroup().Rotation() * Vector3(0, 0, -1)).Normalized() *
                         (IsPouring() ? 0.78f * movementRadius : 0);
  const Vector3 drop =
      behind + (_stretchedAmmount > 0 ? Vector3() : _releasePos * UpwardsDrop(_sinceRelease));
  return drop + Vector3(0, bounceAnimation(_bounceTime) * _bounceMagniture, 0);
}

void TopFloorTeaMachineBouncryBall::ShapeAnimationTick(float seconds) {
  _shapeTransitionAnimationTime += seconds;
  const float share = shapeTransitionCurve(_shapeTransitionAnimationTime);
  for (const ShapeInfo& shape : shapes) {
    if (shape.blendShapeIndex < 0) continue;
    const float now = shapeSkinnedMesh->BlendShapeWeight(shape.blendShapeIndex);
    shapeSkinnedMesh->SetBlendShapeWeight(shape.blendShapeIndex, shape.shapeType == _currentShape
                                                                     ? 100 * share
                                                                     : Lerp(now, 0, Clamp01(12 * seconds)));
  }
  const Vector3 stream = Flat(magicObject->head.StreamPlace() - bouncyBallPivot->Position());
  bouncyBallPivot->SetRotation(_currentShape == ShapeType::Arrow && stream.Length() > 0.01f
                                   ? Quaternion::LookRotation(stream)
                                   : Quaternion());
}

void TopFloorTeaMachineBouncryBall::Tick() {
  const float seconds = Time::DeltaTime();
  if (magicObject->legs.IsAtLowPoint()) Bounce(0.2f);
  _stiffWeight = MoveTowards(_stiffWeight, _isStiff ? 1 : 0, 10 * seconds);
  const float speed = IsPouring() ? 100 : _touches.empty() ? 16 : 12;
  _currentLocalPos = Lerp(_currentLocalPos, Target(seconds), speed * seconds);
  Vector3 offset = _currentLocalPos;
  float hidden = 0;
  if (_hideAnimationTime >= 0) {
    hidden = Clamp01(hideAnimationCurve(_hideAnimationTime += seconds));
    offset = Lerp(offset, Vector3(0, -0.6f, 0), hidden);
  }
  bouncyBallPivot->SetPosition(bouncyBallOriginPivot->Position() + offset);
  _grabTime = Clamp01(_grabTime + (_touches.empty() ? -seconds : seconds) / grabScaleTime);
  bouncyBallPivot->SetLocalScale(grabScaleAnimation(_grabTime) * std::max(0.01f, 1 - hidden));
  ShapeAnimationTick(seconds);
}

}  // namespace Creakhall
