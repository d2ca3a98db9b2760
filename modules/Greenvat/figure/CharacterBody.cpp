/*
 * Puts the plant's body in place each frame by adding many small offsets and turns to the pose
 * that Setup stored, so they don't pile up from frame to frame. The event methods mostly stamp a
 * time, a sign or a strength, and Tick turns these into curve times. Within Tick the clocks and
 * smoothed offsets move first, then the position is written, and Sway comes last because it reads
 * that position back. Setup has to run before the first Tick, with the body still at rest.
 */
#include "modules/Greenvat/figure/CharacterBody.h"

#include <algorithm>

using namespace engine;

namespace Greenvat {

static Vector3 MoveTowardsZero(const Vector3& value, float share) { return Lerp(value, Vector3(), share); }

static Vector3 Shortened(const Vector3& value, float most) {
  const float length = value.Length();
  return length > most ? value * (most / length) : value;
}

void CharacterBody::Setup() {
  originalLocalPos_ = character->body->LocalPosition();
  originalLocalRotation_ = character->body->LocalRotation();
  CacheScaleTransforms();
}

// Entry 0 is the body itself, the rest are children of its root joint. The first child with
// "bubble" in its name is left out, so it grows along with the body. Without the root joint the
// list stays empty and scaling does nothing.
void CharacterBody::CacheScaleTransforms() {
  scaleModifiers_.clear();
  Ref<SceneObject> root = character->body->FindBelow("root_jnt_anim");
  if (!root) return;
  scaleModifiers_.push_back({character->body, character->body->LocalScale()});
  bool hasBubble = false;
  for (SceneObject* child : root->Children()) {
    if (!hasBubble && child->Name().find("bubble") != std::string::npos)
      hasBubble = true;
    else
      scaleModifiers_.push_back({Ref<SceneObject>(child), child->LocalScale()});
  }
}

void CharacterBody::SetScaleModifier(const Vector3& scale) {
  for (size_t i = 0; i < scaleModifiers_.size(); ++i) {
    // The children get the inverse, which cancels the body's scale for them: 2 in x becomes 0.5.
    // Factors apply to the original scales, so repeated calls don't pile up. No component may be
    // 0.
    const Vector3 factor = i == 0 ? scale : Vector3(1 / scale.x, 1 / scale.y, 1 / scale.z);
    scaleModifiers_[i].transform->SetLocalScale(Scale(scaleModifiers_[i].originalScale, factor));
  }
}

void CharacterBody::WobbleScale(float strength, float speed) {
  for (size_t i = 0; i < scaleModifiers_.size(); ++i) {
    // The factor swings between 1 - strength and 1 + strength, so 0.9 to 1.1 for 0.1. Each entry
    // runs 0.4 seconds ahead of the one before it. Strength must stay below 1, because the
    // children divide by the factor.
    const float wave = PingPong((static_cast<float>(i) * 0.4f + Motion().now) * speed, 1),
                factor = 1 - strength + 2 * strength * SmoothStep(0, 1, wave);
    scaleModifiers_[i].transform->SetLocalScale(scaleModifiers_[i].originalScale *
                                                (i == 0 ? factor : 1 / factor));
  }
}

void CharacterBody::Reset() {
  character->body->SetLocalPosition(originalLocalPos_);
  character->body->SetLocalRotation(originalLocalRotation_);
}

// --- Each frame

void CharacterBody::Tick() {
  const CharacterMotion& motion = Motion();
  const float swims = motion.underWater;
  // Fades out within 0.05 seconds in the air and back in within 0.1 seconds on the ground.
  verticalOffsetGroundedMovementWeight_ =
      MoveTowards(verticalOffsetGroundedMovementWeight_, motion.IsInAir() ? 0.0f : 1.0f,
                  motion.seconds * (motion.IsInAir() ? 20.0f : 10.0f));
  MoveClocks();
  Anticipate();
  LeanIntoVelocity();
  Fly();
  const float loop = Repeat(motion.now, 1), landed = motion.now - landingTime_;
  // The velocity offset is in world units, so it is divided by the plant's size before it counts
  // in the root's space.
  const Vector3 inAir =
      Curves().flyingBodyTranslationLoop.EvaluateNormalized(loop) * flyingLoopWeight_ +
      Curves().landingBodyTranslation.Evaluate(landed, 0.5f * landForceFactor_) * legLength +
      velocityOffset_ / Size() + flyingBodyTranslationStart_;
  // Under water the crouch and the air offsets give way to the swimming loop, whose weight isn't
  // linear: 0.5 gives 0.325 and 1 gives 1.2.
  character->body->SetLocalPosition(originalLocalPos_ + externalForce_ + GroundedOffset() +
                                    jumpPrepareOffset_ * (1 - swims) + inAir * (1 - swims) +
                                    Curves().swimmingBodyTranslationLoop.EvaluateNormalized(loop) *
                                        (swims * (swims * 1.1f + 0.1f)));
  StayAbove(minBodyY);
  RecoverFromPushes();
  character->body->SetLocalRotation((originalLocalRotation_ * Sway()).Normalized());
}

void CharacterBody::StayAbove(float height) {
  Vector3 place = character->body->Position();
  if (place.y >= height) return;
  place.y = height;
  character->body->SetPosition(place);
}

// Who stops finishes its last step first.
void CharacterBody::MoveClocks() {
  const float speed = Motion().Speed(), seconds = Motion().seconds,
              walk = std::max(0.01f, Curves().movingVerticalOffsetDuration),
              idle = std::max(0.01f, Curves().idleVerticalOffset.Duration());
  // The walk clock follows the speed: at 2 it gains 1.4 seconds per second. After a stop it runs
  // on to the end of the cycle, where Repeat turns it into 0 and it rests.
  if (speed > 0.01f)
    movingVerticalOffsetTime_ = Repeat(movingVerticalOffsetTime_ + speed * 0.7f * seconds, walk);
  else if (movingVerticalOffsetTime_ > 0)
    movingVerticalOffsetTime_ = Repeat(MoveTowards(movingVerticalOffsetTime_, walk, seconds), walk);
  idleOffsetTime_ = Repeat(idleOffsetTime_ + (1 - Clamp01(speed)) * seconds, idle);
}

Vector3 CharacterBody::GroundedOffset() {
  const CharacterMotion& motion = Motion();
  const float walk = std::max(0.01f, Curves().movingVerticalOffsetDuration);
  const float touched = Curves().onTouchStartVerticalOffset(motion.now - verticalOffsetAnimationStartTime_),
              idle = motion.isResting ? 0 : Curves().idleVerticalOffset(idleOffsetTime_),
              moving = character->combiner->GetBodyMovingOffset(movingVerticalOffsetTime_ / walk),
              moves = Clamp01(2 * motion.Speed() / motion.maxSpeed);
  return {0, (touched + Lerp(idle, moving, moves)) * verticalOffsetGroundedMovementWeight_, 0};
}

// It crouches as far as the finger has pulled, and straightens up as it leaves the ground.
void CharacterBody::Anticipate() {
  const CharacterMotion& motion = Motion();
  if (motion.state == CharacterMotion::State::Jumping) {
    if (!doingJumpStart_) return;
    const float time = motion.SinceAirStart();
    // The curve value is the share of the crouch taken away in this frame. Once the curve's
    // duration is over, the flag keeps later frames of the jump from touching the offset.
    jumpPrepareOffset_ = MoveTowardsZero(jumpPrepareOffset_, Curves().jumpStartAnticipationOffset(time));
    doingJumpStart_ = time < Curves().jumpStartAnticipationOffset.Duration();
    return;
  }
  const Vector3 wanted(0, 0.2f * Curves().jumpPrepareOffset(touchVerticalOffset_), 0);
  jumpPrepareOffset_ = Lerp(jumpPrepareOffset_, wanted, Clamp01(20 * motion.seconds));
}

void CharacterBody::LeanIntoVelocity() {
  const CharacterMotion& motion = Motion();
  const Vector2 most = bodyVelocityOffsetClamp;
  const Vector3 speed = character->root->Rotation().Inverse() * motion.smoothVelocity / motion.maxSpeed;
  const Vector3 wanted(Clamp(speed.x, -most.x, most.x), Clamp(speed.y, -most.y, most.y),
                       Clamp(speed.z, -most.x, most.x));
  const float quick = motion.state == CharacterMotion::State::Jumping ? 25.0f : 5.0f;
  velocityOffset_ = Lerp(velocityOffset_, wanted, Clamp01(quick * motion.seconds * (1 - flyingLoopWeight_)));
}

void CharacterBody::Fly() {
  const CharacterMotion& motion = Motion();
  float loops = 0;
  if (motion.state == CharacterMotion::State::Flying) {
    // The share reaches 1 after 0.1 seconds. Until then the start curves are blended in; after
    // that the flying loop fades in over 0.2 seconds, unless the plant is under water.
    const float time = motion.SinceAirStart(), share = time / 0.1f;
    flyingBodyRotationStart_ =
        Slerp(flyingBodyRotationStart_, Curves().flyingBodyRotationStart.Evaluate(time, motion.airDirection),
              Clamp01(share));
    Vector3 start = Curves().flyingBodyTranslationStart.Evaluate(time, flyingDirectionSign_);
    start.y *= legLength;
    flyingBodyTranslationStart_ = Lerp(flyingBodyTranslationStart_, start, Clamp01(share));
    loops = share > 1 && motion.underWater <= 0 ? 1.0f : 0.0f;
  } else {
    flyingBodyRotationStart_ = Lerp(flyingBodyRotationStart_, Quaternion(), Clamp01(20 * motion.seconds));
    flyingBodyTranslationStart_ = MoveTowardsZero(flyingBodyTranslationStart_, Clamp01(5 * motion.seconds));
  }
  flyingLoopWeight_ = MoveTowards(flyingLoopWeight_, loops, 5 * motion.seconds);
}

// A push holds for a moment before it fades.
void CharacterBody::RecoverFromPushes() {
  const float seconds = Motion().seconds, far = externalForce_.Length();
  // externalForce_ is a displacement, and externalPushForce_ is the velocity that feeds it. The
  // loss is capped at the whole length, so a long frame brings it to 0 and not past it.
  externalForce_ -= Shortened(externalForce_ * (damingPushForce * seconds), far);
  externalForce_ += character->root->InverseTransformVector(externalPushForce_ * seconds);
  // 0 for the first 0.1 seconds after a push, 1 from 0.25 seconds on.
  const float fades = Clamp01((Motion().now - pushForceRecoverTime_ - 0.1f) / 0.15f);
  const float share = fades * pushForceLerpToZero * (7 * Clamp01(Motion().legLengthModifier) + 1) * seconds;
  externalPushForce_ = MoveTowardsZero(externalPushForce_, Clamp01(share));
}

Quaternion CharacterBody::Sway() {
  const CharacterMotion& motion = Motion();
  const float grounded = verticalOffsetGroundedMovementWeight_;
  const float phase = movingVerticalOffsetTime_ / std::max(0.01f, Curves().movingVerticalOffsetDuration);
  // The clock only runs forward, so a smaller phase means that a cycle has ended; the next one
  // sways to the other side.
  if (phase < forwardRotationTime_) sidewaysWalkRotationSign_ = -sidewaysWalkRotationSign_;
  forwardRotationTime_ = phase;
  const Quaternion walks = character->combiner->GetBodyMovingRotationOffset(
      (1 - flyingLoopWeight_) * phase * grounded, sidewaysWalkRotationSign_);

  // The share of the allowed sideways offset, pushes included. A local shift of 0.1 at size 1 with
  // the default limit gives 0.5, or 1 when legLengthModifier is 1.
  const float leans = Size() * (character->body->LocalPosition().x - originalLocalPos_.x) /
                      ((1 - 0.5f * Clamp01(Motion().legLengthModifier)) * bodyVelocityOffsetClamp.x);
  const Vector3 forward = character->root->Forward();
  const Quaternion lean =
      Quaternion::Euler(Curves().bodyOffsetToRotation(leans * Clamp(2 * forward.x, -1.0f, 1.0f)), 0, 0);
  const Quaternion touched = Curves().onTouchStartRotationOffset.Evaluate(
      motion.now - onTouchRotationAnimationStartTime_, onTouchRotationSign_);

  // With z at 1 the direction is never empty, and it turns at most about 17 degrees sideways.
  const Vector3 way(Clamp(motion.smoothVelocity.x, -0.3f, 0.3f), Clamp(motion.smoothVelocity.y, -0.2f, 0.2f),
                    1);
  flyingBodyRotation_ =
      Slerp(flyingBodyRotation_, Quaternion::LookRotation(way), Clamp01(10 * motion.seconds));
  flyingBodyRotation_ = Lerp(Quaternion(), flyingBodyRotation_, flyingLoopWeight_);
  const Quaternion loop =
      Lerp(Quaternion(), Curves().flyingBodyRotationLoop.EvaluateNormalized(Repeat(motion.now, 1)),
           flyingLoopWeight_);
  return Lerp(Quaternion(), walks, Clamp01(motion.Speed())) *
         Curves().landingBodyRotation.Evaluate(motion.now - landingTime_, landForceFactor_) * loop *
         flyingBodyRotation_ * flyingBodyRotationStart_ * Lerp(Quaternion(), touched, grounded) * lean *
         Swim();
}

Quaternion CharacterBody::Swim() {
  if (Motion().underWater <= 0) return {};
  return Lerp(Quaternion(), Curves().swimmingBodyRotationLoop.EvaluateNormalized(Repeat(Motion().now, 1)),
              Motion().underWater);
}

// --- What happens to it

void CharacterBody::OnTouchStart() {
  const float now = Motion().now;
  // A touch during a running animation doesn't restart it. Turn and bob are checked apart, since
  // their curves may differ in length.
  if (now - onTouchRotationAnimationStartTime_ >= Curves().onTouchStartRotationOffset.Duration()) {
    onTouchRotationSign_ = -onTouchRotationSign_;
    onTouchRotationAnimationStartTime_ = now;
  }
  if (now - verticalOffsetAnimationStartTime_ >= Curves().onTouchStartVerticalOffset.Duration())
    verticalOffsetAnimationStartTime_ = now;
  touchVerticalOffset_ = 0;
}

void CharacterBody::OnJumpEnd() {
  landingTime_ = Motion().now;
  // Coming down at 3 with a flying maximum of 6 gives 0.5, which scales the landing curves.
  landForceFactor_ = Clamp01(std::abs(Motion().velocity.y) / Motion().flyingMaxSpeed);
}

void CharacterBody::ApplyPushForce(const Vector3& force) {
  pushForceRecoverTime_ = Motion().now;
  const float legs = Clamp01(Motion().legLengthModifier);
  // Pushes add up to a limit. With short legs (0) a force counts once, within maxPushForce; with
  // long ones (1) it counts 8 times, within 10 times that limit.
  externalPushForce_ = Shortened(externalPushForce_ + force * (7 * legs + 1), maxPushForce * (9 * legs + 1));
}

}  // namespace Greenvat
