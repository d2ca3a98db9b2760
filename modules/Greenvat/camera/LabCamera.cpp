/*
 * Works out where a camera over a bounded room stands. Following, panning and gliding write
 * _unoffsettedPosition, the middle of the view, and UpdatePosition turns that into the camera's
 * real place by adding the shake and taking off offsetToMiddle_. Setup has to run first, because
 * it measures the view and builds the two rectangles that the movements are clamped to.
 * StartFollow needs a target from SetCameraFollow, and _panVelocity carries a finger's speed over
 * from PanTowardsPosition to UpdateDeceleration.
 */
#include "modules/Greenvat/camera/LabCamera.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/device/Preferences.h"
#include "modules/Greenvat/shell/SceneController.h"
#include "modules/Greenvat/utils/Utils.h"
#include "toolkit/touch/STTouch.h"

using namespace engine;

namespace Greenvat {

static constexpr float kCeilTilt = -2.5f, kCeilWay = 7;

static Vector2 ClampedInto(Vector2 place, const Rect& rect) {
  return {Clamp(place.x, rect.x, rect.XMax()), Clamp(place.y, rect.y, rect.YMax())};
}

void LabCamera::Fields(FieldVisitor& f) {
  f("camera", camera), f("sceneBounds", sceneBounds), f("softClampThreshold", softClampThreshold),
      f("maxFollowOffset", maxFollowOffset);
  f("velocityToFollowOffsetMultiplier", velocityToFollowOffsetMultiplier), f("panSpeed", panSpeed),
      f("zoomDuration", zoomDuration), f("StartCameraFollowAnimationCurve", StartCameraFollowAnimationCurve);
}

void LabCamera::Setup() {
  _originalRotation = camera->Owner().Rotation();
  // Has to come before the position is taken, which needs the offsetToMiddle_ measured here.
  SetupConstrainRect();
  const Vector3 place = camera->Owner().Position();
  _unoffsettedPosition = place + Vector3(offsetToMiddle_);
  _originalUnoffsetedPosition = _unoffsettedPosition;
}

// Where the middle of what is seen can be, so that nothing beyond the room is.
void LabCamera::SetupConstrainRect() {
  const Plane view({0, 0, 1}, Vector3());
  const Vector3 high = Toolkit::WhereRayMeets(camera->ViewportRay({1, 1}), view),
                low = Toolkit::WhereRayMeets(camera->ViewportRay({0, 0}), view),
                place = camera->Owner().Position();
  visible_ = {std::abs(high.x - low.x), std::abs(high.y - low.y)};
  offsetToMiddle_ = ((high + low) * 0.5f - place).XY();
  // The middle may travel by the room less the view: a room 30 wide with 20 in sight leaves 10, so
  // 5 to each side. A room smaller than the view leaves 0 and pins the middle to its centre.
  const Vector2 middle = sceneBounds.Center(), free(std::max(0.0f, sceneBounds.width - visible_.x),
                                                    std::max(0.0f, sceneBounds.height - visible_.y));
  _originalConstrainRect = {middle.x - free.x / 2, middle.y - free.y / 2, free.x, free.y};
  const float soft = softClampThreshold;
  _paddedConstrainRect = {_originalConstrainRect.x - soft, _originalConstrainRect.y - soft, free.x + 2 * soft,
                          free.y + 2 * soft};
}

void LabCamera::SetPosition(Vector3 position) {
  const Vector2 inside = ClampedInto(position.XY(), _originalConstrainRect);
  _unoffsettedPosition = {inside.x, inside.y, position.z};
}

// Below the ceiling it looks up a little.
void LabCamera::UpdatePosition() {
  UpdateCameraShake(Time::DeltaTime());
  const Vector3 place = _unoffsettedPosition + _shakeOffset - Vector3(offsetToMiddle_);
  SceneObject& eye = camera->Owner();
  // A NaN or infinity in one coordinate makes the sum not finite either, so the camera then keeps
  // its last place.
  if (std::isfinite(place.x + place.y + place.z)) eye.SetPosition(place);
  // Seven units or more below the padded top there is no tilt, at 3.5 it is half, -1.25, and at
  // the top it is the full -2.5.
  const float below = SmoothStep(0, 1, (_paddedConstrainRect.YMax() - _unoffsettedPosition.y) / kCeilWay);
  if (_originalConstrainRect.height > 0)
    eye.SetRotation(_originalRotation * Quaternion::Euler(kCeilTilt * (1 - below), 0, 0));
}

// --- Following

void LabCamera::SetCameraFollow(const Place& place, Vector2 offset, float zOffset) {
  // The former target and offsets stay when the new one is null.
  if (!place) return Log::Error("Trying to set null camera follow");
  followTransform = place;
  offset_ = offset;
  zOffset_ = zOffset;
}

// Dereferences followTransform, so each caller checks it first.
Vector2 LabCamera::FollowTarget() const {
  return ClampedInto(followTransform->Position().XY() + offset_ + _speedOffset, _originalConstrainRect);
}

void LabCamera::StartFollow(float maxDuration) {
  if (!followTransform) return;
  const Vector2 far = _unoffsettedPosition.XY() - FollowTarget() * 0.01f;
  // The lower bound shrinks with maxDuration, so that a maxDuration of 0.2 gives 0.2 and not
  // crossed bounds.
  _startAnimationDuration = Clamp(far.SqrLength(), std::min(maxDuration, 0.3f), maxDuration);
  _startPosition = _unoffsettedPosition;
  // Starting at the new target's own place keeps the jump from the former target from counting as
  // speed.
  _previousPosition = followTransform->Position();
  followTime_ = 0;
  _targetReached = false;
  UpdateFollowing();
  UpdatePosition();
}

void LabCamera::UpdateFollowing() {
  const float seconds = Time::DeltaTime();
  if (!followTransform || seconds <= 0) return;
  followTime_ += seconds;
  const Vector3 followed = followTransform->Position();
  const Vector2 speed = (followed - _previousPosition).XY() / seconds;
  // The view trails a moving target: 5 units per second to the right lead toward an offset of
  // -0.5.
  _speedOffset = Lerp(_speedOffset, speed * -velocityToFollowOffsetMultiplier, Clamp01(2 * seconds));
  _previousPosition = followed;
  const Vector2 target = FollowTarget(), now = _unoffsettedPosition.XY();
  Vector2 next;
  if (_targetReached) {
    // What is left of the way after this step, then cut to maxFollowOffset on each axis: 9.8 left
    // becomes 3, so a far target pulls the view along at once.
    const Vector2 lag = target - Lerp(now, target, Clamp01(seconds));
    next = target - Vector2(Clamp(lag.x, -maxFollowOffset, maxFollowOffset),
                            Clamp(lag.y, -maxFollowOffset, maxFollowOffset));
    next = ClampedInto(next, _originalConstrainRect);
  } else {
    const float share = _startAnimationDuration > 0 ? Clamp01(followTime_ / _startAnimationDuration) : 1;
    _targetReached = share >= 1;
    // The start is fixed but the target is read anew in each call, so the glide bends after one
    // that moves.
    next = Lerp(_startPosition.XY(), target, StartCameraFollowAnimationCurve(share));
  }
  const float rest = _originalUnoffsetedPosition.z, from = _startPosition.z - rest;
  _zoomOffset = LerpUnclamped(from, zOffset_, StartCameraFollowAnimationCurve(followTime_ / zoomDuration));
  _unoffsettedPosition = {next.x, next.y, rest + _zoomOffset};
}

bool LabCamera::HasReachedFollowTarget() const {
  return followTransform && Distance(_unoffsettedPosition.XY(), FollowTarget()) < 0.1f;
}

// --- A finger's push

Vector3 LabCamera::SoftClamped(const Vector3& position) const {
  const Rect& room = _paddedConstrainRect;
  return {Utils::SoftClampPositional(position.x, {room.x, room.XMax()}, softClampThreshold),
          Utils::SoftClampPositional(position.y, {room.y, room.YMax()}, softClampThreshold),
          _originalUnoffsetedPosition.z + _zoomOffset};
}

void LabCamera::PanTowardsPosition(const Vector3& position) {
  const float seconds = std::max(0.001f, Time::DeltaTime());
  // Panning lets the zoom of an earlier follow fade out.
  _zoomOffset -= _zoomOffset * Clamp01(3 * seconds);
  const Vector3 before = _unoffsettedPosition;
  // panSpeed is a share per call, not per second: at 0.5, a point 4 away is neared by 2, then by
  // 1.
  _unoffsettedPosition = Lerp(before, SoftClamped(position), Clamp01(panSpeed));
  _panVelocity.z = 0;
  // Mostly the newest speed, with a fifth of the older one to smooth it; UpdateDeceleration glides
  // on with it.
  _panVelocity = Lerp(_panVelocity, (_unoffsettedPosition - before) / seconds, 0.8f);
}

void LabCamera::PanDovideTowards(const Vector3& position) {
  const float seconds = Time::DeltaTime();
  _zoomOffset -= _zoomOffset * Clamp01(3 * seconds);
  _unoffsettedPosition = Lerp(_unoffsettedPosition, SoftClamped(position), Clamp01(10 * seconds));
}

void LabCamera::UpdateDeceleration() {
  float left = Time::DeltaTime();
  // A frame of 0.05 s runs as 0.02, 0.02 and 0.01. After 12 steps, 0.24 s in all, the rest is
  // dropped.
  for (int step = 0; left > 0.001f && step < MAX_STEPS; ++step) {
    const float seconds = std::min(left, STEP_UPDATE_INTERVAL);
    StepUpdateMovement(seconds);
    left -= seconds;
  }
}

// The nearer to an edge, the harder it pushes back.
void LabCamera::StepUpdateMovement(float seconds) {
  const Vector2 before = _unoffsettedPosition.XY();
  auto push = [&](float place, float low, float high, float& speed) {
    // Kept at least 0.01 away from zero, so the sign still tells which edge it is when the place
    // lies on one or past it.
    const float toLow = std::min(low - place, -0.01f), toHigh = std::max(high - place, 0.01f);
    const float edge = -toLow < toHigh ? toLow : toHigh,
                near = 1 - std::min(std::abs(edge), softClampThreshold) / softClampThreshold;
    // One unit from the high edge with a threshold of 2, near is 0.5 and the speed loses 0.25 *
    // 420 * 0.02 = 2.1 in a full step.
    speed -= near * near * (edge < 0 ? -1.0f : 1.0f) * 420 * seconds;
    speed -= (near > 0.001f ? 15.0f : 3.0f) * speed * seconds;
  };
  const Rect& room = _paddedConstrainRect;
  push(before.x, room.x, room.XMax(), _panVelocity.x);
  push(before.y, room.y, room.YMax(), _panVelocity.y);
  // The speed is then taken from the way really covered, so an edge that stops the view ends its
  // speed too.
  const Vector2 next = ClampedInto(before + _panVelocity.XY() * seconds, room),
                way = (next - before) / seconds;
  _unoffsettedPosition = {next.x, next.y, _unoffsettedPosition.z};
  _panVelocity = {way.x, way.y, 0};
}

// --- Shaking

void LabCamera::StartCameraShake(float amount, Vector2 direction) {
  if (amount > 1) Sounds().PlayEffect(amount > 5 ? "labCameraShake_heavy" : "labCameraShake_light");
  _shakeDirection = (direction.SqrLength() < 0.001f ? Vector2(1, 1) : direction).Normalized();
  // This is both the strength and the seconds left, so amounts above 1 differ only in their sound.
  _shakeAmount = std::min(amount, MAX_SHAKE_DURATION);
}

void LabCamera::UpdateCameraShake(float seconds) {
  if (_shakeAmount > 0 && !Preferences::GetInt("greenvat_camera_shake_enabled", 1)) _shakeAmount = 0;
  if (_shakeAmount <= 0) {
    _shakeOffset = {};
    return;
  }
  _shakeAmount = std::max(0.0f, _shakeAmount - seconds);
  // The square root spreads the random points evenly over a disc; without it they would crowd
  // around its middle.
  const float angle = Random::Value() * 2 * kPi, far = std::sqrt(Random::Value());
  const Vector2 wanted = Vector2(std::cos(angle), std::sin(angle)) * far * _shakeDirection *
                         (_shakeAmount / MAX_SHAKE_DURATION * 0.5f);
  _shakeOffset = Lerp(_shakeOffset, Vector3(wanted), Clamp01(30 * seconds));
}

}  // namespace Greenvat
