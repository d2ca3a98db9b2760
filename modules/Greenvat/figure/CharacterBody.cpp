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
  _originalLocalPos = character->body->LocalPosition();
  _originalLocalRotation = character->body->LocalRotation();
  CacheScaleTransforms();
}

void CharacterBody::CacheScaleTransforms() {
  _scaleModifiers.clear();
  Ref<SceneObject> root = character->body->FindBelow("root_jnt_anim");
  if (!root) return;
  _scaleModifiers.push_back({character->body, character->body->LocalScale()});
  bool hasBubble = false;
  for (SceneObject* child : root->Children()) {
    if (!hasBubble && child->Name().find("bubble") != std::string::npos)
      hasBubble = true;
    else
      _scaleModifiers.push_back({Ref<SceneObject>(child), child->LocalScale()});
  }
}

void CharacterBody::SetScaleModifier(const Vector3& scale) {
  for (size_t i = 0; i < _scaleModifiers.size(); ++i) {
    const Vector3 factor = i == 0 ? scale : Vector3(1 / scale.x, 1 / scale.y, 1 / scale.z);
    _scaleModifiers[i].transform->SetLocalScale(Scale(_scaleModifiers[i].originalScale, factor));
  }
}

void CharacterBody::Reset() {
  character->body->SetLocalPosition(_originalLocalPos);
  character->body->SetLocalRotation(_originalLocalRotation);
}

// --- Each frame

void CharacterBody::Tick() {
  const CharacterMotion& motion = Motion();
  const float swims = motion.underWater;
  _verticalOffsetGroundedMovementWeight =
      MoveTowards(_verticalOffsetGroundedMovementWeight, motion.IsInAir() ? 0.0f : 1.0f,
                  motion.seconds * (motion.IsInAir() ? 20.0f : 10.0f));
  MoveClocks();
  Anticipate();
  LeanIntoVelocity();
  Fly();
  const float loop = Repeat(motion.now, 1), landed = motion.now - _landingTime;
  const Vector3 inAir =
      Curves().flyingBodyTranslationLoop.EvaluateNormalized(loop) * _flyingLoopWeight +
      Curves().landingBodyTranslation.Evaluate(landed, 0.5f * _landForceFactor) * legLength +
      _velocityOffset + _flyingBodyTranslationStart;
  character->body->SetLocalPosition(_originalLocalPos + _externalForce + GroundedOffset() +
                                    _jumpPrepareOffset * (1 - swims) + inAir * (1 - swims) +
                                    Curves().swimmingBodyTranslationLoop.EvaluateNormalized(loop) *
                                        (swims * (swims * 1.1f + 0.1f)));
  RecoverFromPushes();
  character->body->SetLocalRotation((_originalLocalRotation * Sway()).Normalized());
}

// Who stops finishes its last step first.
void CharacterBody::MoveClocks() {
  const float speed = Motion().Speed(), seconds = Motion().seconds,
              walk = std::max(0.01f, Curves().movingVerticalOffsetDuration),
              idle = std::max(0.01f, Curves().idleVerticalOffset.Duration());
  if (speed > 0.01f)
    _movingVerticalOffsetTime = Repeat(_movingVerticalOffsetTime + speed * 0.7f * seconds, walk);
  else if (_movingVerticalOffsetTime > 0)
    _movingVerticalOffsetTime = Repeat(MoveTowards(_movingVerticalOffsetTime, walk, seconds), walk);
  _idleOffsetTime = Repeat(_idleOffsetTime + (1 - Clamp01(speed)) * seconds, idle);
}

Vector3 CharacterBody::GroundedOffset() {
  const CharacterMotion& motion = Motion();
  const float walk = std::max(0.01f, Curves().movingVerticalOffsetDuration);
  const float touched = Curves().onTouchStartVerticalOffset(motion.now - _verticalOffsetAnimationStartTime),
              idle = motion.isResting ? 0 : Curves().idleVerticalOffset(_idleOffsetTime),
              moving = character->combiner->GetBodyMovingOffset(_movingVerticalOffsetTime / walk),
              moves = Clamp01(2 * motion.Speed() / motion.maxSpeed);
  return {0, (touched + Lerp(idle, moving, moves)) * _verticalOffsetGroundedMovementWeight, 0};
}

// It crouches as far as the finger has pulled, and straightens up as it leaves the ground.
void CharacterBody::Anticipate() {
  const CharacterMotion& motion = Motion();
  if (motion.state == CharacterMotion::State::Jumping) {
    if (!_doingJumpStart) return;
    const float time = motion.SinceAirStart();
    _jumpPrepareOffset = MoveTowardsZero(_jumpPrepareOffset, Curves().jumpStartAnticipationOffset(time));
    _doingJumpStart = time < Curves().jumpStartAnticipationOffset.Duration();
    return;
  }
  const Vector3 wanted(0, 0.2f * Curves().jumpPrepareOffset(_touchVerticalOffset), 0);
  _jumpPrepareOffset = Lerp(_jumpPrepareOffset, wanted, Clamp01(20 * motion.seconds));
}

void CharacterBody::LeanIntoVelocity() {
  const CharacterMotion& motion = Motion();
  const Vector2 most = bodyVelocityOffsetClamp;
  const Vector3 speed = character->root->Rotation().Inverse() * motion.smoothVelocity / motion.maxSpeed;
  const Vector3 wanted(Clamp(speed.x, -most.x, most.x), Clamp(speed.y, -most.y, most.y),
                       Clamp(speed.z, -most.x, most.x));
  const float quick = motion.state == CharacterMotion::State::Jumping ? 25.0f : 5.0f;
  _velocityOffset = Lerp(_velocityOffset, wanted, Clamp01(quick * motion.seconds * (1 - _flyingLoopWeight)));
}

void CharacterBody::Fly() {
  const CharacterMotion& motion = Motion();
  float loops = 0;
  if (motion.state == CharacterMotion::State::Flying) {
    const float time = motion.SinceAirStart(), share = time / 0.1f;
    _flyingBodyRotationStart =
        Slerp(_flyingBodyRotationStart, Curves().flyingBodyRotationStart.Evaluate(time, motion.airDirection),
              Clamp01(share));
    Vector3 start = Curves().flyingBodyTranslationStart.Evaluate(time, _flyingDirectionSign);
    start.y *= legLength;
    _flyingBodyTranslationStart = Lerp(_flyingBodyTranslationStart, start, Clamp01(share));
    loops = share > 1 && motion.underWater <= 0 ? 1.0f : 0.0f;
  } else {
    _flyingBodyRotationStart = Lerp(_flyingBodyRotationStart, Quaternion(), Clamp01(20 * motion.seconds));
    _flyingBodyTranslationStart = MoveTowardsZero(_flyingBodyTranslationStart, Clamp01(5 * motion.seconds));
  }
  _flyingLoopWeight = MoveTowards(_flyingLoopWeight, loops, 5 * motion.seconds);
}

// A push holds for a moment before it fades.
void CharacterBody::RecoverFromPushes() {
  const float seconds = Motion().seconds, far = _externalForce.Length();
  _externalForce -= Shortened(_externalForce * (damingPushForce * seconds), far);
  _externalForce += _externalPushForce * seconds;
  const float fades = Clamp01((Motion().now - _pushForceRecoverTime - 0.1f) / 0.15f);
  const float share = fades * pushForceLerpToZero * (7 * Clamp01(legLengthModifier) + 1) * seconds;
  _externalPushForce = MoveTowardsZero(_externalPushForce, Clamp01(share));
}

Quaternion CharacterBody::Sway() {
  const CharacterMotion& motion = Motion();
  const float grounded = _verticalOffsetGroundedMovementWeight;
  const float phase = _movingVerticalOffsetTime / std::max(0.01f, Curves().movingVerticalOffsetDuration);
  if (phase < _forwardRotationTime) _sidewaysWalkRotationSign = -_sidewaysWalkRotationSign;
  _forwardRotationTime = phase;
  const Quaternion walks = character->combiner->GetBodyMovingRotationOffset(
      (1 - _flyingLoopWeight) * phase * grounded, _sidewaysWalkRotationSign);

  const float leans = (character->body->LocalPosition().x - _originalLocalPos.x) /
                      ((1 - 0.5f * Clamp01(legLengthModifier)) * bodyVelocityOffsetClamp.x);
  const Vector3 forward = character->root->Forward();
  const Quaternion lean =
      Quaternion::Euler(Curves().bodyOffsetToRotation(leans * Clamp(2 * forward.x, -1.0f, 1.0f)), 0, 0);
  const Quaternion touched = Curves().onTouchStartRotationOffset.Evaluate(
      motion.now - _onTouchRotationAnimationStartTime, _onTouchRotationSign);

  const Vector3 way(Clamp(motion.smoothVelocity.x, -0.3f, 0.3f), Clamp(motion.smoothVelocity.y, -0.2f, 0.2f),
                    1);
  _flyingBodyRotation =
      Slerp(_flyingBodyRotation, Quaternion::LookRotation(way), Clamp01(10 * motion.seconds));
  _flyingBodyRotation = Lerp(Quaternion(), _flyingBodyRotation, _flyingLoopWeight);
  const Quaternion loop =
      Lerp(Quaternion(), Curves().flyingBodyRotationLoop.EvaluateNormalized(Repeat(motion.now, 1)),
           _flyingLoopWeight);
  return Lerp(Quaternion(), walks, Clamp01(motion.Speed())) *
         Curves().landingBodyRotation.Evaluate(motion.now - _landingTime, _landForceFactor) * loop *
         _flyingBodyRotation * _flyingBodyRotationStart * Lerp(Quaternion(), touched, grounded) * lean *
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
  if (now - _onTouchRotationAnimationStartTime >= Curves().onTouchStartRotationOffset.Duration()) {
    _onTouchRotationSign = -_onTouchRotationSign;
    _onTouchRotationAnimationStartTime = now;
  }
  if (now - _verticalOffsetAnimationStartTime >= Curves().onTouchStartVerticalOffset.Duration())
    _verticalOffsetAnimationStartTime = now;
  _touchVerticalOffset = 0;
}

void CharacterBody::OnJumpEnd() {
  _landingTime = Motion().now;
  _landForceFactor = Clamp01(std::abs(Motion().velocity.y) / Motion().flyingMaxSpeed);
}

void CharacterBody::ApplyPushForce(const Vector3& force) {
  _pushForceRecoverTime = Motion().now;
  const float legs = Clamp01(legLengthModifier);
  _externalPushForce = Shortened(_externalPushForce + force * (7 * legs + 1), maxPushForce * (9 * legs + 1));
}

}  // namespace Greenvat
