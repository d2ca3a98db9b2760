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
    : legs(owner), transform(std::move(hip)), uniqueLegSpeedRandom_(Random::Range(0.8f, 1.0f)) {
  if (transform->ChildCount()) kneeTransform_ = Ref<SceneObject>(&transform->Child(0));
  if (kneeTransform_ && kneeTransform_->ChildCount())
    footTransform = Ref<SceneObject>(&kneeTransform_->Child(0));
}

void CharacterLeg::Setup() {
  const Vector3 hip = transform->Position(), knee = kneeTransform_->Position(),
                forward = character->root->Forward();
  footPosition = footTransform->Position();
  originalFootLocalRotation_ = footTransform->LocalRotation();
  originalFootLocalPosition_ = footTransform->LocalPosition();
  hipOriginalLocalRotation_ = transform->LocalRotation();
  hipOriginalLocalPosition_ = transform->LocalPosition();
  kneeOriginalLocal_ = kneeTransform_->LocalPosition();
  kneeOriginalLocalRot_ = kneeTransform_->LocalRotation();
  hipLookRotationCorrector_ =
      Quaternion::LookRotation(footPosition - hip, forward).Inverse() * transform->Rotation();
  kneeLookRotationCorrector_ =
      Quaternion::LookRotation(footPosition - knee, forward).Inverse() * kneeTransform_->Rotation();
  footLocalToBody_ = character->body->InverseTransformPoint(footPosition);
  legDirectionSign = character->root->InverseTransformPoint(footPosition).x >= 0 ? 1.0f : -1.0f;
  legLength = originalLegLength_ = Distance(footPosition, hip);
  legToBodyLength = Flat(footPosition - character->body->Position()).Length();
  kneeRelativePos_ = (knee.y - footPosition.y) / std::max(0.01f, hip.y - footPosition.y);
  hipToKneeLength_ = Distance(hip, knee);
  kneeToFootLength_ = Distance(knee, footPosition);
  footStepDuration_ = std::max(0.01f, Curves().footRaiseCurve.Duration());
  const Curve& bending = Curves().kneeBendingHorizontalAndVerticalOffset;
  if (!bending.Empty())
    kneeBendingHorizontalVertical_ = {bending.Keys().front().value, bending.Keys().back().value};
}

void CharacterLeg::StartFootstep() {
  doingFootstep = true;
  footStepStartPosition_ = footPosition;
  footStepTime_ = 0;
}

float CharacterLeg::DistanceToIdlePosition() const { return Flat(footPosition - IdlePosition()).Length(); }
float CharacterLeg::DeformationFactor() const {
  return Distance(footPosition, transform->Position()) / std::max(0.01f, legLength);
}

// After the plant has grown or shrunk, its bones have as well.
void CharacterLeg::RecomputeLegLength() {
  const float before = std::max(0.01f, legLength), scale = character->body->LossyScale().y;
  legLength = scale * (kneeOriginalLocal_ + originalFootLocalPosition_).Length();
  const float grown = legLength / before;
  hipToKneeLength_ *= grown;
  kneeToFootLength_ *= grown;
  originalLegLength_ *= grown;
  legToBodyLength *= grown;
  footPosition = IdlePosition();
  footPosition.y = Motion().FloorAt(footPosition);
  doingFootstep = false;
}

void CharacterLeg::ResetTransforms() {
  transform->SetLocalRotation(hipOriginalLocalRotation_);
  footTransform->SetLocalRotation(originalFootLocalRotation_);
  footTransform->SetLocalPosition(originalFootLocalPosition_);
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
      jumping_ = false;
      share = FlyStart();
      HangInFlight(share);
      doingFlyStart_ = share < 1;
      break;
    case State::Jumping:
      Jump();
      break;
    default:
      jumping_ = false;
      Stand();
  }
  if (Motion().state != State::Flying) {
    const float before = flyingRotationTime_;
    flyingRotationTime_ = MoveTowards(flyingRotationTime_, 0, Motion().seconds);
    flyingRotation_ = before > 0 ? Lerp(Quaternion(), flyingRotation_, flyingRotationTime_) : Quaternion();
  }
  SetLegConfig(KneeTarget(share), footPosition);
}

// The foot clings to the ground until the leg is stretched.
float CharacterLeg::FlyStart() {
  if (!doingFlyStart_) return 1;
  const CharacterMotion& motion = Motion();
  if (flyingStartTime_ < 0 &&
      (motion.SinceAirStart() > 0.5f || Distance(transform->Position(), footPosition) > 1.1f * legLength))
    flyingStartTime_ = motion.now;
  if (flyingStartTime_ < 0) return 0;
  const Curve& way = Curves().flyingFootStartPosToFlyingPos;
  const float slow = motion.startedInMidAir ? 0.1f : 1;
  return way((motion.now - flyingStartTime_) * slow) / std::max(0.01f, way(way.Duration()));
}

// It dangles from the hip, and kicks the more, the faster it flies.
void CharacterLeg::HangInFlight(float share) {
  const CharacterMotion& motion = Motion();
  const float speed = motion.velocity.Length() / motion.flyingMaxSpeed,
              wild = 7 - 6 * Clamp01(legLength / 1.5f);
  flyingRotation_ = Curves().flyingRotation.EvaluateNormalized(
      flyingRotationTime_, (Clamp01(speed) * wild + 1) * legDirectionSign);
  flyingRotationTime_ =
      Repeat(flyingRotationTime_ +
                 share * Curves().flyingNormalizedSpeedToRotationDeltaFactor(2 * speed) * motion.seconds * 2,
             1);
  const float phase = Repeat(motion.now + uniqueLegSpeedRandom_ + (legDirectionSign < 0 ? 0.5f : 0), 1);
  swimmingRotation_ =
      Lerp(Quaternion(), Curves().swimmingLegRotationCurve.EvaluateNormalized(phase, legDirectionSign),
           motion.underWater);
  const Quaternion hangs =
      transform->Parent()->Rotation() * hipOriginalLocalRotation_ * flyingRotation_ * swimmingRotation_;
  const float scale = character->body->LossyScale().y;
  const Vector3 foot =
      transform->Position() + hangs * ((kneeOriginalLocal_ + originalFootLocalPosition_) * scale);
  flyingStartPosition_ = PulledNear(flyingStartPosition_, foot, 1.1f * kneeToFootLength_);
  footPosition = Lerp(flyingStartPosition_, foot, Clamp01(share));
}

// Feet swing back first, then reach ahead. The one on the side of the jump reaches farthest.
void CharacterLeg::Jump() {
  const CharacterMotion& motion = Motion();
  if (!jumping_) {
    jumping_ = true;
    jumpStartPosition_ = footPosition;
    dominantLeg_ = legs.IsDominantLeg(*this);
  }
  const float time = motion.SinceAirStart(), falls = motion.FallTime();
  float reach = -(dominantLeg_ ? 0.35f : 0.75f) * (1 - Clamp01((time - 0.2f) / 0.1f));
  reach = Lerp(reach, dominantLeg_ ? 1.8f : 0.35f, Clamp01(falls / 0.2f)) * originalLegLength_;
  const float speed = motion.smoothVelocity.Length(), aside = motion.smoothVelocity.x;
  const float way = speed > std::abs(reach) ? reach * aside / speed : aside;

  const float force =
      (dominantLeg_ ? Curves().dominantLegVelocityFactor : Curves().nonDominantLegVelocityFactor)(time);
  const float quick = force * (dominantLeg_ ? 4.0f : 1.0f);
  float raised = 0;
  if (motion.isFalling)
    raised = Curves().jumpFallingLowerLeg(falls * quick) * legRaiseMaxVerticalOffset_;
  else
    raised = legRaiseMaxVerticalOffset_ = Curves().jumpRaisingRaiseLeg(time * quick);
  const Vector3 idle = IdlePosition(), forward = character->root->Forward();
  const Vector3 target(idle.x + std::abs(1.5f * forward.x) * way,
                       std::max(motion.floorY, idle.y + raised * legLength),
                       idle.z + std::abs(forward.z) * way);
  const float there = Curves().jumpFootStartPosToJumpPos(time * (motion.startedInMidAir ? 0.5f : 1.0f));
  footPosition = Lerp(jumpStartPosition_, target, Clamp01(there));
}

void CharacterLeg::Stand() {
  if (doingFootstep) return Step();
  const float share = setFootPos_ ? Clamp01(Motion().seconds * 20) : 1;
  setFootPos_ = true;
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
  footStepTime_ += motion.speedBoostModifier * motion.seconds / std::max(0.05f, duration);
  const float phase = footStepTime_ / footStepDuration_;

  const float sway = legLength * 0.5f * Curves().hipForwardOffsetCurve(phase) * std::min(2 * speed, 1.0f);
  transform->SetLocalPosition(hipOriginalLocalPosition_ + Vector3(0, std::abs(sway * 0.5f), sway));

  const Vector3 way = Flat(motion.velocity).Normalized();
  float ahead = SampleCurveWithStartMargin(Curves().speedToFootHorizontalDisplacement, speed, 0.1f, 0);
  // Short steps before it arrives, long ones of who hurries.
  const float far = Clamp01((motion.targetDistance / (1.5f * legLength) - 0.5f) / 0.9f),
              forward = Curves().footForwardOffsetCurve(phase);
  ahead *= far * (1 + 1.5f * Clamp01(far * motion.speedBoostModifier / 3));
  ahead *= Clamp01(2 * forward) * legToBodyLength;
  const float share = forward > 1 ? 1 + far * (forward - 1) : forward;
  const Vector3 wanted = IdlePosition() + way * ahead,
                place = footStepStartPosition_ + (wanted - footStepStartPosition_) * share;
  footPosition = {place.x, character->combiner->GetFootRaise(phase) * legLength + motion.FloorAt(place),
                  place.z};
  if (footStepTime_ <= footStepDuration_) return;
  doingFootstep = false;
  legs.OnFootstep();
}

void CharacterLeg::OnJumpStart() {
  jumping_ = false;
  doingFlyStart_ = false;
  doingFootstep = false;
  kneeBendingWeight_ = prevKneeBendingWeight_;
}

void CharacterLeg::OnFlyStart() {
  flyingStartPosition_ = footPosition;
  kneeBendingWeight_ = prevKneeBendingWeight_;
  doingFlyStart_ = true;
  doingFootstep = false;
  flyingStartTime_ = Motion().startedInMidAir ? Motion().now : -1;
}

// --- Hip and knee

float CharacterLeg::KneeBend(float share) {
  const CharacterMotion& motion = Motion();
  if (motion.state == State::Flying) {
    const float bend = share < 0.5f ? Clamp01(2 * share) * 0.5f : 0.5f - 0.5f * Clamp01((share - 0.5f) * 2);
    if (share < 0.4f) return Lerp(kneeBendingWeight_, bend, share / 0.4f);
    return kneeBendingWeight_ = bend;
  }
  if (motion.state == State::Jumping) {
    const float time = motion.SinceAirStart() / 0.2f;
    float bend = Clamp01(time) * 0.5f;
    if (time < 0.5f) bend = Lerp(kneeBendingWeight_, bend, time * 2);
    if (time > 1 && motion.isFalling) bend *= 1 - Clamp01((motion.FallTime() - 0.1f) / 0.2f);
    return bend;
  }
  return kneeBendingWeight_ = doingFootstep ? Clamp01(footStepTime_ / footStepDuration_)
                                            : Clamp01((DeformationFactor() - 1) * 2) * 0.5f;
}

Vector3 CharacterLeg::KneeTarget(float share) {
  const Vector3 hip = transform->Position(), way = hip - footPosition, up = way.Normalized();
  prevKneeBendingWeight_ = KneeBend(share);
  float squeezed = (legLength - way.Length()) / std::max(0.01f, legLength);
  const float falls = Motion().FallTime();
  if (Motion().state == State::Jumping && Motion().isFalling)
    squeezed = falls < 0.5f ? Lerp(squeezed, 0.5f, Clamp01(2 * falls))
                            : Lerp(0.5f, squeezed, Clamp01((falls - 0.5f) * 4));
  const float bend = Curves().kneeBendingBasedOnFootRaiseCurve(prevKneeBendingWeight_) * std::abs(squeezed) *
                     legLength * 0.5f;
  return footPosition + way * Clamp01(kneeRelativePos_) + up * (bend * kneeBendingHorizontalVertical_.y) +
         Cross(character->root->Right(), up) * (bend * kneeBendingHorizontalVertical_.x);
}

void CharacterLeg::SetLegConfig(const Vector3& kneePos, const Vector3& foot) {
  const Vector3 hip = transform->Position(), right = character->root->Right();
  Vector3 toKnee = kneePos - hip;
  if (toKnee.SqrLength() < 1e-8f) return;
  const float slack = character->isBamboo ? 0.2f : 0.6f - 0.3f * Clamp01((legLength - 0.5f) / 3);
  toKnee = Shortened(toKnee, std::min(hipToKneeLength_ * kMaxHipToKneeDeform, hipToKneeLength_ + slack));
  transform->SetRotation(Quaternion::LookRotation(toKnee, Cross(toKnee, right)) * hipLookRotationCorrector_);
  const Vector3 knee = hip + toKnee;
  kneeTransform_->SetPosition(knee);
  Vector3 toFoot =
      Shortened(foot - knee, std::min(kneeToFootLength_ * kMaxKneeToFootDeform, kneeToFootLength_ + slack));
  if (toFoot.SqrLength() > 1e-8f)
    kneeTransform_->SetRotation(Quaternion::LookRotation(toFoot, Cross(toFoot, right)) *
                                kneeLookRotationCorrector_);
  footTransform->SetPosition(knee + toFoot);
  // Feet stay flat while they stand.
  if (!Motion().IsInAir()) footTransform->SetRotation(character->root->Rotation());
}

}  // namespace Greenvat
