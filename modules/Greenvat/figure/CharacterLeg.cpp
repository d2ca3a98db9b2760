/*
 * Poses one leg of hip, knee and foot each frame around a single world-space foot position. Tick
 * first lets the standing, jumping or flying code move footPosition_, then derives a knee target
 * from it, and last turns and places the bones to meet both. Setup must run first, as it measures
 * the rest lengths, rotations and offsets that the rest builds on. The owner starts a step with
 * StartFootstep; the leg ends it by itself and reports it. OnJumpStart and OnFlyStart belong
 * before the first Tick of their state, since they save the pose to blend from.
 */
#include "modules/Greenvat/figure/CharacterLeg.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "modules/Greenvat/figure/CharacterProceduralLegs.h"

using namespace engine;

namespace Greenvat {

using State = CharacterMotion::State;
// Upper bounds for a stretched bone, as multiples of its rest length.
static constexpr float kMaxHipToKneeDeform = 2.5f, kMaxKneeToFootDeform = 3.5f;

static Vector3 Flat(const Vector3& way) { return {way.x, 0, way.z}; }
// A zero vector is not longer than a limit of 0 or more, so it comes back as it is and nothing is
// divided by zero.
static Vector3 Shortened(const Vector3& value, float most) {
  const float length = value.Length();
  return length > most ? value * (most / length) : value;
}
static Vector3 PulledNear(const Vector3& value, const Vector3& to, float most) {
  return to + Shortened(value - to, most);
}

// The first child of the hip becomes the knee, and the first child of the knee the foot. If one is
// missing, its reference stays empty and IsWhole() is false; Setup uses both unchecked, so ask
// first.
CharacterLeg::CharacterLeg(CharacterProceduralLegs& owner, Ref<SceneObject> hip)
    : legs(owner), transform_(std::move(hip)), uniqueLegSpeedRandom_(Random::Range(0.8f, 1.0f)) {
  if (transform_->ChildCount()) kneeTransform_ = Ref<SceneObject>(&transform_->Child(0));
  if (kneeTransform_ && kneeTransform_->ChildCount())
    footTransform_ = Ref<SceneObject>(&kneeTransform_->Child(0));
}

void CharacterLeg::Setup() {
  const Vector3 hip = transform_->Position(), knee = kneeTransform_->Position(),
                forward = character->root->Forward();
  footPosition_ = footTransform_->Position();
  originalFootLocalRotation_ = footTransform_->LocalRotation();
  originalFootLocalPosition_ = footTransform_->LocalPosition();
  hipOriginalLocalRotation_ = transform_->LocalRotation();
  hipOriginalLocalPosition_ = transform_->LocalPosition();
  kneeOriginalLocal_ = kneeTransform_->LocalPosition();
  kneeOriginalLocalRot_ = kneeTransform_->LocalRotation();
  // The turn from a look rotation towards the foot to the bone's rest rotation. SetLegConfig
  // multiplies it onto a fresh look rotation, so that an aimed bone keeps its modelled twist.
  hipLookRotationCorrector_ =
      Quaternion::LookRotation(footPosition_ - hip, forward).Inverse() * transform_->Rotation();
  kneeLookRotationCorrector_ =
      Quaternion::LookRotation(footPosition_ - knee, forward).Inverse() * kneeTransform_->Rotation();
  // Kept in the body's space, so that IdlePosition() moves, turns and scales with the body.
  footLocalToBody_ = character->body->InverseTransformPoint(footPosition_);
  legDirectionSign_ = character->root->InverseTransformPoint(footPosition_).x >= 0 ? 1.0f : -1.0f;
  legLength_ = originalLegLength_ = Distance(footPosition_, hip);
  legToBodyLength_ = Flat(footPosition_ - character->body->Position()).Length();
  // The knee's height as a share of the hip's: a hip 1.0 and a knee 0.4 above the foot give 0.4.
  // The lower bound keeps the divisor positive for a hip level with the foot.
  kneeRelativePos_ = (knee.y - footPosition_.y) / std::max(0.01f, hip.y - footPosition_.y);
  hipToKneeLength_ = Distance(hip, knee);
  kneeToFootLength_ = Distance(knee, footPosition_);
  footStepDuration_ = std::max(0.01f, Curves().footRaiseCurve.Duration());
  const Curve& bending = Curves().kneeBendingHorizontalAndVerticalOffset;
  // Just the end keys count: the first value scales how far a bent knee goes forward, the last how
  // far it goes along the leg.
  if (!bending.Empty())
    kneeBendingHorizontalVertical_ = {bending.Keys().front().value, bending.Keys().back().value};
}

void CharacterLeg::StartFootstep() {
  doingFootstep_ = true;
  footStepStartPosition_ = footPosition_;
  footStepTime_ = 0;
}

float CharacterLeg::DistanceToIdlePosition() const { return Flat(footPosition_ - IdlePosition()).Length(); }
float CharacterLeg::DeformationFactor() const {
  return Distance(footPosition_, transform_->Position()) / std::max(0.01f, legLength_);
}

// After the plant has grown or shrunk, its bones have as well.
void CharacterLeg::RecomputeLegLength() {
  // The new length comes from the unscaled rest offsets, and the other lengths grow by the same
  // ratio: from 1.0 to 1.5 a thigh of 0.5 becomes 0.75. The foot is then put down at its rest
  // place, which drops a step under way.
  const float before = std::max(0.01f, legLength_), scale = character->body->LossyScale().y;
  legLength_ = scale * (kneeOriginalLocal_ + originalFootLocalPosition_).Length();
  const float grown = legLength_ / before;
  hipToKneeLength_ *= grown;
  kneeToFootLength_ *= grown;
  originalLegLength_ *= grown;
  legToBodyLength_ *= grown;
  footPosition_ = IdlePosition();
  footPosition_.y = Motion().FloorAt(footPosition_);
  doingFootstep_ = false;
}

void CharacterLeg::ResetTransforms() {
  transform_->SetLocalRotation(hipOriginalLocalRotation_);
  footTransform_->SetLocalRotation(originalFootLocalRotation_);
  footTransform_->SetLocalPosition(originalFootLocalPosition_);
}

// Eases in from startValue below the margin. With a margin of 0.1, values up to 0.05 give
// startValue and 0.075 lies halfway to curve(0).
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
      // Cleared outside of jumps, so that the next one captures its start position anew.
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
    // Unwinds the kick phase within a second at most, as it lies between 0 and 1. A flight that
    // begins sooner goes on from what is left.
    const float before = flyingRotationTime_;
    flyingRotationTime_ = MoveTowards(flyingRotationTime_, 0, Motion().seconds);
    flyingRotation_ = before > 0 ? Lerp(Quaternion(), flyingRotation_, flyingRotationTime_) : Quaternion();
  }
  // Has to come last: the knee target is computed from the foot and hip positions that the state's
  // code has just set.
  SetLegConfig(KneeTarget(share), footPosition_);
}

// The foot clings to the ground until the leg is stretched.
float CharacterLeg::FlyStart() {
  if (!doingFlyStart_) return 1;
  const CharacterMotion& motion = Motion();
  // A negative start time means the foot still clings. It lets go after half a second in the air,
  // or once the hip is more than 1.1 leg lengths away.
  if (flyingStartTime_ < 0 &&
      (motion.SinceAirStart() > 0.5f || Distance(transform_->Position(), footPosition_) > 1.1f * legLength_))
    flyingStartTime_ = motion.now;
  if (flyingStartTime_ < 0) return 0;
  const Curve& way = Curves().flyingFootStartPosToFlyingPos;
  // Dividing by the curve's end value makes the share reach 1 at its end, whatever that value is.
  // A start in mid-air runs through the curve at a tenth of the pace.
  const float slow = motion.startedInMidAir ? 0.1f : 1;
  return way((motion.now - flyingStartTime_) * slow) / std::max(0.01f, way(way.Duration()));
}

// It dangles from the hip, and kicks the more, the faster it flies.
void CharacterLeg::HangInFlight(float share) {
  const CharacterMotion& motion = Motion();
  // Short legs kick more: wild falls from 7 at length 0 to 4 at 0.75 and to 1 from 1.5 on.
  const float speed = motion.velocity.Length() / motion.flyingMaxSpeed,
              wild = 7 - 6 * Clamp01(legLength_ / 1.5f);
  flyingRotation_ = Curves().flyingRotation.EvaluateNormalized(
      flyingRotationTime_, (Clamp01(speed) * wild + 1) * legDirectionSign_);
  flyingRotationTime_ =
      Repeat(flyingRotationTime_ +
                 share * Curves().flyingNormalizedSpeedToRotationDeltaFactor(2 * speed) * motion.seconds * 2,
             1);
  // One cycle a second. The legs of one side are half a cycle off, so that the sides alternate,
  // and the random offset spreads legs of the same side by up to a fifth.
  const float phase = Repeat(motion.now + uniqueLegSpeedRandom_ + (legDirectionSign_ < 0 ? 0.5f : 0), 1);
  swimmingRotation_ =
      Lerp(Quaternion(), Curves().swimmingLegRotationCurve.EvaluateNormalized(phase, legDirectionSign_),
           motion.underWater);
  const Quaternion hangs =
      transform_->Parent()->Rotation() * hipOriginalLocalRotation_ * flyingRotation_ * swimmingRotation_;
  const float scale = character->body->LossyScale().y;
  const Vector3 foot =
      transform_->Position() + hangs * ((kneeOriginalLocal_ + originalFootLocalPosition_) * scale);
  // Drags the starting point along behind the moving body, so that a foot with a small share is
  // not left far away.
  flyingStartPosition_ = PulledNear(flyingStartPosition_, foot, 1.1f * kneeToFootLength_);
  footPosition_ = Lerp(flyingStartPosition_, foot, Clamp01(share));
}

// Feet swing back first, then reach ahead. The one on the side of the jump reaches farthest.
void CharacterLeg::Jump() {
  const CharacterMotion& motion = Motion();
  // Taken once per jump, so that the blend has a fixed start and a leg keeps its role even if the
  // air direction changes.
  if (!jumping_) {
    jumping_ = true;
    jumpStartPosition_ = footPosition_;
    dominantLeg_ = legs.IsDominantLeg(*this);
  }
  const float time = motion.SinceAirStart(), falls = motion.FallTime();
  // In leg lengths. A non-dominant foot is 0.75 behind until 0.2 s, 0.375 at 0.25 s and 0 from 0.3
  // s on; falling then blends to the forward reach within 0.2 s.
  float reach = -(dominantLeg_ ? 0.35f : 0.75f) * (1 - Clamp01((time - 0.2f) / 0.1f));
  reach = Lerp(reach, dominantLeg_ ? 1.8f : 0.35f, Clamp01(falls / 0.2f)) * originalLegLength_;
  const float speed = motion.smoothVelocity.Length(), aside = motion.smoothVelocity.x;
  // The sideways offset is never longer than the reach: reach 0.9 with a sideways speed of 3 out
  // of 5 gives 0.54. A speed of 0 takes the other branch and is not divided by.
  const float way = speed > std::abs(reach) ? reach * aside / speed : aside;

  const float force =
      (dominantLeg_ ? Curves().dominantLegVelocityFactor : Curves().nonDominantLegVelocityFactor)(time);
  const float quick = force * (dominantLeg_ ? 4.0f : 1.0f);
  float raised = 0;
  // While rising, the latest raise is remembered; falling scales that value down from there, so
  // the foot does not jump at the turning point.
  if (motion.isFalling)
    raised = Curves().jumpFallingLowerLeg(falls * quick) * legRaiseMaxVerticalOffset_;
  else
    raised = legRaiseMaxVerticalOffset_ = Curves().jumpRaisingRaiseLeg(time * quick);
  const Vector3 idle = IdlePosition(), forward = character->root->Forward();
  const Vector3 target(idle.x + std::abs(1.5f * forward.x) * way,
                       std::max(motion.floorY, idle.y + raised * legLength_),
                       idle.z + std::abs(forward.z) * way);
  const float there = Curves().jumpFootStartPosToJumpPos(time * (motion.startedInMidAir ? 0.5f : 1.0f));
  footPosition_ = Lerp(jumpStartPosition_, target, Clamp01(there));
}

void CharacterLeg::Stand() {
  if (doingFootstep_) return Step();
  // The first call snaps the foot to the floor, later ones ease it there, by a third at 60 frames
  // a second. Only the height changes, so the body moves away from the foot until a step is due.
  const float share = setFootPos_ ? Clamp01(Motion().seconds * 20) : 1;
  setFootPos_ = true;
  footPosition_.y = Lerp(footPosition_.y, Motion().FloorAt(footPosition_), share);
}

void CharacterLeg::Step() {
  const CharacterMotion& motion = Motion();
  const float speed = motion.NormalizedSpeed();
  float duration = Curves().speedFootRaiseDurationModifierCurve(speed);
  // Stretched legs hurry.
  const float allowed = 1.5f - 0.5f * Clamp01((legLength_ - 0.5f) / 1.5f);
  if (legs.maxLegDeformation > allowed)
    duration -= duration * 0.9f * Clamp01((legs.maxLegDeformation - allowed) * 2);
  // The duration works as a divisor of the step's clock: 0.5 runs it twice as fast. Its lower
  // bound limits that to 20 times.
  footStepTime_ += motion.speedBoostModifier * motion.seconds / std::max(0.05f, duration);
  const float phase = footStepTime_ / footStepDuration_;

  // Set from the rest position each time, so the sway does not add up. It is at full size from
  // half the normalized speed on.
  const float sway = legLength_ * 0.5f * Curves().hipForwardOffsetCurve(phase) * std::min(2 * speed, 1.0f);
  transform_->SetLocalPosition(hipOriginalLocalPosition_ + Vector3(0, std::abs(sway * 0.5f), sway));

  const Vector3 way = Flat(motion.velocity).Normalized();
  float ahead = SampleCurveWithStartMargin(Curves().speedToFootHorizontalDisplacement, speed, 0.1f, 0);
  // Short steps before it arrives, long ones of who hurries.
  const float far = Clamp01((motion.targetDistance / (1.5f * legLength_) - 0.5f) / 0.9f),
              forward = Curves().footForwardOffsetCurve(phase);
  ahead *= far * (1 + 1.5f * Clamp01(far * motion.speedBoostModifier / 3));
  ahead *= Clamp01(2 * forward) * legToBodyLength_;
  // The curve may swing the foot beyond its goal; near the target that part shrinks. With forward
  // 1.2 and far 0.5 the share is 1.1.
  const float share = forward > 1 ? 1 + far * (forward - 1) : forward;
  // The start is fixed but the goal is recomputed each frame, so the foot comes down where the
  // body has got to by then.
  const Vector3 wanted = IdlePosition() + way * ahead,
                place = footStepStartPosition_ + (wanted - footStepStartPosition_) * share;
  footPosition_ = {place.x, character->combiner->GetFootRaise(phase) * legLength_ + motion.FloorAt(place),
                   place.z};
  // The owner hears of completed steps only; one cut off by a jump or flight just loses its flag.
  if (footStepTime_ <= footStepDuration_) return;
  doingFootstep_ = false;
  legs.OnFootstep();
}

void CharacterLeg::OnJumpStart() {
  jumping_ = false;
  doingFlyStart_ = false;
  doingFootstep_ = false;
  // KneeBend does not store its weight during a jump, so the last one shown is saved here as the
  // start of the next blend.
  kneeBendingWeight_ = prevKneeBendingWeight_;
}

void CharacterLeg::OnFlyStart() {
  flyingStartPosition_ = footPosition_;
  kneeBendingWeight_ = prevKneeBendingWeight_;
  doingFlyStart_ = true;
  doingFootstep_ = false;
  // In mid-air there is no ground to cling to, so the release counts from now; otherwise -1 makes
  // FlyStart wait.
  flyingStartTime_ = Motion().startedInMidAir ? Motion().now : -1;
}

// --- Hip and knee

float CharacterLeg::KneeBend(float share) {
  const CharacterMotion& motion = Motion();
  if (motion.state == State::Flying) {
    // Bends up to 0.5 at half the way and straightens again towards the end. Below a share of 0.4
    // it blends from the saved weight without overwriting it: saved 0.6 and share 0.2 give 0.4.
    const float bend = share < 0.5f ? Clamp01(2 * share) * 0.5f : 0.5f - 0.5f * Clamp01((share - 0.5f) * 2);
    if (share < 0.4f) return Lerp(kneeBendingWeight_, bend, share / 0.4f);
    return kneeBendingWeight_ = bend;
  }
  if (motion.state == State::Jumping) {
    // Half bent after 0.2 s, blended from the saved weight during the first 0.1 s. Falling
    // straightens the knee between 0.1 and 0.3 s.
    const float time = motion.SinceAirStart() / 0.2f;
    float bend = Clamp01(time) * 0.5f;
    if (time < 0.5f) bend = Lerp(kneeBendingWeight_, bend, time * 2);
    if (time > 1 && motion.isFalling) bend *= 1 - Clamp01((motion.FallTime() - 0.1f) / 0.2f);
    return bend;
  }
  // A step runs through the whole range, while a standing leg gets at most 0.5, reached at a
  // deformation of 1.5.
  return kneeBendingWeight_ = doingFootstep_ ? Clamp01(footStepTime_ / footStepDuration_)
                                             : Clamp01((DeformationFactor() - 1) * 2) * 0.5f;
}

Vector3 CharacterLeg::KneeTarget(float share) {
  const Vector3 hip = transform_->Position(), way = hip - footPosition_, up = way.Normalized();
  prevKneeBendingWeight_ = KneeBend(share);
  // The share by which the leg is shorter than at rest: length 1 at a distance of 0.8 gives 0.2. A
  // falling jump eases it to 0.5 over half a second and back over the next quarter.
  float squeezed = (legLength_ - way.Length()) / std::max(0.01f, legLength_);
  const float falls = Motion().FallTime();
  if (Motion().state == State::Jumping && Motion().isFalling)
    squeezed = falls < 0.5f ? Lerp(squeezed, 0.5f, Clamp01(2 * falls))
                            : Lerp(0.5f, squeezed, Clamp01((falls - 0.5f) * 4));
  const float bend = Curves().kneeBendingBasedOnFootRaiseCurve(prevKneeBendingWeight_) * std::abs(squeezed) *
                     legLength_ * 0.5f;
  // Starts from the knee's rest share on the line from foot to hip, then moves it along the leg
  // and forward, at right angles to it.
  return footPosition_ + way * Clamp01(kneeRelativePos_) + up * (bend * kneeBendingHorizontalVertical_.y) +
         Cross(character->root->Right(), up) * (bend * kneeBendingHorizontalVertical_.x);
}

void CharacterLeg::SetLegConfig(const Vector3& kneePos, const Vector3& foot) {
  const Vector3 hip = transform_->Position(), right = character->root->Right();
  Vector3 toKnee = kneePos - hip;
  if (toKnee.SqrLength() < 1e-8f) return;
  const float slack = character->isBamboo ? 0.2f : 0.6f - 0.3f * Clamp01((legLength_ - 0.5f) / 3);
  // The smaller bound wins: a thigh of 0.3 on a leg of 0.5 has a slack of 0.6, but stops at 0.75
  // instead of 0.9.
  toKnee = Shortened(toKnee, std::min(hipToKneeLength_ * kMaxHipToKneeDeform, hipToKneeLength_ + slack));
  transform_->SetRotation(Quaternion::LookRotation(toKnee, Cross(toKnee, right)) * hipLookRotationCorrector_);
  const Vector3 knee = hip + toKnee;
  // Bones are set from the hip down, because moving or turning a parent carries its children
  // along.
  kneeTransform_->SetPosition(knee);
  Vector3 toFoot =
      Shortened(foot - knee, std::min(kneeToFootLength_ * kMaxKneeToFootDeform, kneeToFootLength_ + slack));
  // With the foot on the knee there is no direction to look in, so the knee keeps its rotation.
  if (toFoot.SqrLength() > 1e-8f)
    kneeTransform_->SetRotation(Quaternion::LookRotation(toFoot, Cross(toFoot, right)) *
                                kneeLookRotationCorrector_);
  footTransform_->SetPosition(knee + toFoot);
  // Feet stay flat while they stand.
  if (!Motion().IsInAir()) footTransform_->SetRotation(character->root->Rotation());
}

}  // namespace Greenvat
