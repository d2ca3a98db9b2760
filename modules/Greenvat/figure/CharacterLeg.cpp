#include "modules/Greenvat/figure/CharacterLeg.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "modules/Greenvat/figure/CharacterProceduralLegs.h"

using namespace engine;

namespace Greenvat {

using State = CharacterMotion::State;
static constexpr float kMaxHipToKneeDeform = 2.5f, kMaxKneeToFootDeform = 3.5f;

static Vector3 Flat(const Vector3& way) { return {way.x, 0, way.z}; }
static Vector3 Shortened(const Vector3& value, float most) {
  const float length = value.Length();
  return length > most ? value * (most / length) : value;
}
static Vector3 PulledNear(const Vector3& value, const Vector3& to, float most) {
  return to + Shortened(value - to, most);
}

CharacterLeg::CharacterLeg(CharacterProceduralLegs& owner, Ref<SceneObject> hip)
    : legs(owner), transform(std::move(hip)), _uniqueLegSpeedRandom(Random::Range(0.8f, 1.0f)) {
  if (transform->ChildCount()) _kneeTransform = Ref<SceneObject>(&transform->Child(0));
  if (_kneeTransform && _kneeTransform->ChildCount())
    footTransform = Ref<SceneObject>(&_kneeTransform->Child(0));
}

void CharacterLeg::Setup() {
  const Vector3 hip = transform->Position(), knee = _kneeTransform->Position(),
                forward = character->root->Forward();
  footPosition = footTransform->Position();
  _originalFootLocalRotation = footTransform->LocalRotation();
  _originalFootLocalPosition = footTransform->LocalPosition();
  _hipOriginalLocalRotation = transform->LocalRotation();
  _hipOriginalLocalPosition = transform->LocalPosition();
  _kneeOriginalLocal = _kneeTransform->LocalPosition();
  _kneeOriginalLocalRot = _kneeTransform->LocalRotation();
  _hipLookRotationCorrector =
      Quaternion::LookRotation(footPosition - hip, forward).Inverse() * transform->Rotation();
  _kneeLookRotationCorrector =
      Quaternion::LookRotation(footPosition - knee, forward).Inverse() * _kneeTransform->Rotation();
  _footLocalToBody = character->body->InverseTransformPoint(footPosition);
  legDirectionSign = character->root->InverseTransformPoint(footPosition).x >= 0 ? 1.0f : -1.0f;
  legLength = _originalLegLength = Distance(footPosition, hip);
  legToBodyLength = Flat(footPosition - character->body->Position()).Length();
  _kneeRelativePos = (knee.y - footPosition.y) / std::max(0.01f, hip.y - footPosition.y);
  _hipToKneeLength = Distance(hip, knee);
  _kneeToFootLength = Distance(knee, footPosition);
  _footStepDuration = std::max(0.01f, Curves().footRaiseCurve.Duration());
  const Curve& bending = Curves().kneeBendingHorizontalAndVerticalOffset;
  if (!bending.Empty())
    _kneeBendingHorizontalVertical = {bending.Keys().front().value, bending.Keys().back().value};
}

void CharacterLeg::StartFootstep() {
  doingFootstep = true;
  _footStepStartPosition = footPosition;
  _footStepTime = 0;
}

float CharacterLeg::DistanceToIdlePosition() const { return Flat(footPosition - IdlePosition()).Length(); }
float CharacterLeg::DeformationFactor() const {
  return Distance(footPosition, transform->Position()) / std::max(0.01f, legLength);
}

// After the plant has grown or shrunk, its bones have as well.
void CharacterLeg::RecomputeLegLength() {
  const float before = std::max(0.01f, legLength), scale = character->body->LossyScale().y;
  legLength = scale * (_kneeOriginalLocal + _originalFootLocalPosition).Length();
  const float grown = legLength / before;
  _hipToKneeLength *= grown;
  _kneeToFootLength *= grown;
  _originalLegLength *= grown;
  legToBodyLength *= grown;
  footPosition = IdlePosition();
  footPosition.y = Motion().FloorAt(footPosition);
  doingFootstep = false;
}

void CharacterLeg::ResetTransforms() {
  transform->SetLocalRotation(_hipOriginalLocalRotation);
  footTransform->SetLocalRotation(_originalFootLocalRotation);
  footTransform->SetLocalPosition(_originalFootLocalPosition);
}

float CharacterLeg::SampleCurveWithStartMargin(const Curve& curve, float value, float margin,
                                               float startValue) {
  if (value >= margin) return curve(value / (1 - margin));
  return Lerp(startValue, curve(0), Clamp01((value - margin / 2) / (margin / 2)));
}

// --- Each frame

void CharacterLeg::Tick() {
  float share = 1;
  switch (Motion().state) {
    case State::Flying:
      _jumping = false;
      share = FlyStart();
      HangInFlight(share);
      _doingFlyStart = share < 1;
      break;
    case State::Jumping:
      Jump();
      break;
    default:
      _jumping = false;
      Stand();
  }
  if (Motion().state != State::Flying) {
    const float before = _flyingRotationTime;
    _flyingRotationTime = MoveTowards(_flyingRotationTime, 0, Motion().seconds);
    _flyingRotation = before > 0 ? Lerp(Quaternion(), _flyingRotation, _flyingRotationTime) : Quaternion();
  }
  SetLegConfig(KneeTarget(share), footPosition);
}

// The foot clings to the ground until the leg is stretched.
float CharacterLeg::FlyStart() {
  if (!_doingFlyStart) return 1;
  const CharacterMotion& motion = Motion();
  if (_flyingStartTime < 0 &&
      (motion.SinceAirStart() > 0.5f || Distance(transform->Position(), footPosition) > 1.1f * legLength))
    _flyingStartTime = motion.now;
  if (_flyingStartTime < 0) return 0;
  const Curve& way = Curves().flyingFootStartPosToFlyingPos;
  const float slow = motion.startedInMidAir ? 0.1f : 1;
  return way((motion.now - _flyingStartTime) * slow) / std::max(0.01f, way(way.Duration()));
}

// It dangles from the hip, and kicks the more, the faster it flies.
void CharacterLeg::HangInFlight(float share) {
  const CharacterMotion& motion = Motion();
  const float speed = motion.velocity.Length() / motion.flyingMaxSpeed,
              wild = 7 - 6 * Clamp01(legLength / 1.5f);
  _flyingRotation = Curves().flyingRotation.EvaluateNormalized(
      _flyingRotationTime, (Clamp01(speed) * wild + 1) * legDirectionSign);
  _flyingRotationTime =
      Repeat(_flyingRotationTime +
                 share * Curves().flyingNormalizedSpeedToRotationDeltaFactor(2 * speed) * motion.seconds * 2,
             1);
  const float phase = Repeat(motion.now + _uniqueLegSpeedRandom + (legDirectionSign < 0 ? 0.5f : 0), 1);
  _swimmingRotation =
      Lerp(Quaternion(), Curves().swimmingLegRotationCurve.EvaluateNormalized(phase, legDirectionSign),
           motion.underWater);
  const Quaternion hangs =
      transform->Parent()->Rotation() * _hipOriginalLocalRotation * _flyingRotation * _swimmingRotation;
  const float scale = character->body->LossyScale().y;
  const Vector3 foot =
      transform->Position() + hangs * ((_kneeOriginalLocal + _originalFootLocalPosition) * scale);
  _flyingStartPosition = PulledNear(_flyingStartPosition, foot, 1.1f * _kneeToFootLength);
  footPosition = Lerp(_flyingStartPosition, foot, Clamp01(share));
}

// Feet swing back first, then reach ahead. The one on the side of the jump reaches farthest.
void CharacterLeg::Jump() {
  const CharacterMotion& motion = Motion();
  if (!_jumping) {
    _jumping = true;
    _jumpStartPosition = footPosition;
    _dominantLeg = legs.IsDominantLeg(*this);
  }
  const float time = motion.SinceAirStart(), falls = motion.FallTime();
  float reach = -(_dominantLeg ? 0.35f : 0.75f) * (1 - Clamp01((time - 0.2f) / 0.1f));
  reach = Lerp(reach, _dominantLeg ? 1.8f : 0.35f, Clamp01(falls / 0.2f)) * _originalLegLength;
  const float speed = motion.smoothVelocity.Length(), aside = motion.smoothVelocity.x;
  const float way = speed > std::abs(reach) ? reach * aside / speed : aside;

  const float force =
      (_dominantLeg ? Curves().dominantLegVelocityFactor : Curves().nonDominantLegVelocityFactor)(time);
  const float quick = force * (_dominantLeg ? 4.0f : 1.0f);
  float raised = 0;
  if (motion.isFalling)
    raised = Curves().jumpFallingLowerLeg(falls * quick) * _legRaiseMaxVerticalOffset;
  else
    raised = _legRaiseMaxVerticalOffset = Curves().jumpRaisingRaiseLeg(time * quick);
  const Vector3 idle = IdlePosition(), forward = character->root->Forward();
  const Vector3 target(idle.x + std::abs(1.5f * forward.x) * way,
                       std::max(motion.floorY, idle.y + raised * legLength),
                       idle.z + std::abs(forward.z) * way);
  const float there = Curves().jumpFootStartPosToJumpPos(time * (motion.startedInMidAir ? 0.5f : 1.0f));
  footPosition = Lerp(_jumpStartPosition, target, Clamp01(there));
}

void CharacterLeg::Stand() {
  if (doingFootstep) return Step();
  const float share = _setFootPos ? Clamp01(Motion().seconds * 20) : 1;
  _setFootPos = true;
  footPosition.y = Lerp(footPosition.y, Motion().FloorAt(footPosition), share);
}

void CharacterLeg::Step() {
  const CharacterMotion& motion = Motion();
  const float speed = motion.NormalizedSpeed();
  float duration = Curves().speedFootRaiseDurationModifierCurve(speed);
  // Stretched legs hurry.
  const float allowed = 1.5f - 0.5f * Clamp01((legLength - 0.5f) / 1.5f);
  if (legs.maxLegDeformation > allowed)
    duration -= duration * 0.9f * Clamp01((legs.maxLegDeformation - allowed) * 2);
  _footStepTime += motion.speedBoostModifier * motion.seconds / std::max(0.05f, duration);
  const float phase = _footStepTime / _footStepDuration;

  const float sway = legLength * 0.5f * Curves().hipForwardOffsetCurve(phase) * std::min(2 * speed, 1.0f);
  transform->SetLocalPosition(_hipOriginalLocalPosition + Vector3(0, std::abs(sway * 0.5f), sway));

  const Vector3 way = Flat(motion.velocity).Normalized();
  float ahead = SampleCurveWithStartMargin(Curves().speedToFootHorizontalDisplacement, speed, 0.1f, 0);
  // Short steps before it arrives, long ones of who hurries.
  const float far = Clamp01((motion.targetDistance / (1.5f * legLength) - 0.5f) / 0.9f),
              forward = Curves().footForwardOffsetCurve(phase);
  ahead *= far * (1 + 1.5f * Clamp01(far * motion.speedBoostModifier / 3));
  ahead *= Clamp01(2 * forward) * legToBodyLength;
  const float share = forward > 1 ? 1 + far * (forward - 1) : forward;
  const Vector3 wanted = IdlePosition() + way * ahead,
                place = _footStepStartPosition + (wanted - _footStepStartPosition) * share;
  footPosition = {place.x, character->combiner->GetFootRaise(phase) * legLength + motion.FloorAt(place),
                  place.z};
  if (_footStepTime <= _footStepDuration) return;
  doingFootstep = false;
  legs.OnFootstep();
}

void CharacterLeg::OnJumpStart() {
  _jumping = false;
  _doingFlyStart = false;
  doingFootstep = false;
  _kneeBendingWeight = _prevKneeBendingWeight;
}

void CharacterLeg::OnFlyStart() {
  _flyingStartPosition = footPosition;
  _kneeBendingWeight = _prevKneeBendingWeight;
  _doingFlyStart = true;
  doingFootstep = false;
  _flyingStartTime = Motion().startedInMidAir ? Motion().now : -1;
}

// --- Hip and knee

float CharacterLeg::KneeBend(float share) {
  const CharacterMotion& motion = Motion();
  if (motion.state == State::Flying) {
    const float bend = share < 0.5f ? Clamp01(2 * share) * 0.5f : 0.5f - 0.5f * Clamp01((share - 0.5f) * 2);
    if (share < 0.4f) return Lerp(_kneeBendingWeight, bend, share / 0.4f);
    return _kneeBendingWeight = bend;
  }
  if (motion.state == State::Jumping) {
    const float time = motion.SinceAirStart() / 0.2f;
    float bend = Clamp01(time) * 0.5f;
    if (time < 0.5f) bend = Lerp(_kneeBendingWeight, bend, time * 2);
    if (time > 1 && motion.isFalling) bend *= 1 - Clamp01((motion.FallTime() - 0.1f) / 0.2f);
    return bend;
  }
  return _kneeBendingWeight = doingFootstep ? Clamp01(_footStepTime / _footStepDuration)
                                            : Clamp01((DeformationFactor() - 1) * 2) * 0.5f;
}

Vector3 CharacterLeg::KneeTarget(float share) {
  const Vector3 hip = transform->Position(), way = hip - footPosition, up = way.Normalized();
  _prevKneeBendingWeight = KneeBend(share);
  float squeezed = (legLength - way.Length()) / std::max(0.01f, legLength);
  const float falls = Motion().FallTime();
  if (Motion().state == State::Jumping && Motion().isFalling)
    squeezed = falls < 0.5f ? Lerp(squeezed, 0.5f, Clamp01(2 * falls))
                            : Lerp(0.5f, squeezed, Clamp01((falls - 0.5f) * 4));
  const float bend = Curves().kneeBendingBasedOnFootRaiseCurve(_prevKneeBendingWeight) * std::abs(squeezed) *
                     legLength * 0.5f;
  return footPosition + way * Clamp01(_kneeRelativePos) + up * (bend * _kneeBendingHorizontalVertical.y) +
         Cross(character->root->Right(), up) * (bend * _kneeBendingHorizontalVertical.x);
}

void CharacterLeg::SetLegConfig(const Vector3& kneePos, const Vector3& foot) {
  const Vector3 hip = transform->Position(), right = character->root->Right();
  Vector3 toKnee = kneePos - hip;
  if (toKnee.SqrLength() < 1e-8f) return;
  const float slack = character->isBamboo ? 0.2f : 0.6f - 0.3f * Clamp01((legLength - 0.5f) / 3);
  toKnee = Shortened(toKnee, std::min(_hipToKneeLength * kMaxHipToKneeDeform, _hipToKneeLength + slack));
  transform->SetRotation(Quaternion::LookRotation(toKnee, Cross(toKnee, right)) * _hipLookRotationCorrector);
  const Vector3 knee = hip + toKnee;
  _kneeTransform->SetPosition(knee);
  Vector3 toFoot =
      Shortened(foot - knee, std::min(_kneeToFootLength * kMaxKneeToFootDeform, _kneeToFootLength + slack));
  if (toFoot.SqrLength() > 1e-8f)
    _kneeTransform->SetRotation(Quaternion::LookRotation(toFoot, Cross(toFoot, right)) *
                                _kneeLookRotationCorrector);
  footTransform->SetPosition(knee + toFoot);
  // Feet stay flat while they stand.
  if (!Motion().IsInAir()) footTransform->SetRotation(character->root->Rotation());
}

}  // namespace Greenvat
