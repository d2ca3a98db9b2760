/*
 * Holds the view of a room inside its bounds while it follows a target, obeys a finger or glides
 * on. The state they share is unoffsettedPosition_, the middle of the view; the camera itself
 * moves only in UpdatePosition, so that has to be called after any of them. Following stays inside
 * originalConstrainRect_, while panning and gliding may go into the margin of
 * paddedConstrainRect_. Setup must come before all this, with the camera standing at its resting
 * place and depth.
 */
#include "modules/Greenvat/cameras/LabCamera.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/device/Preferences.h"
#include "modules/Greenvat/game/SceneController.h"
#include "toolkit/motion/SoftClamp.h"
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
  originalRotation_ = camera->Owner().Rotation();
  SetupConstrainRect();
  const Vector3 place = camera->Owner().Position();
  unoffsettedPosition_ = place + Vector3(offsetToMiddle_);
  originalUnoffsetedPosition_ = unoffsettedPosition_;
}

// Where the middle of what is seen can be, so that nothing beyond the room is.
void LabCamera::SetupConstrainRect() {
  // The corners of the view are measured where their rays meet the plane z = 0, so visible_ holds
  // for the camera's depth at this moment and does not follow later zooms.
  const Plane view({0, 0, 1}, Vector3());
  const Vector3 high = Toolkit::WhereRayMeets(camera->ViewportRay({1, 1}), view),
                low = Toolkit::WhereRayMeets(camera->ViewportRay({0, 0}), view),
                place = camera->Owner().Position();
  visible_ = {std::abs(high.x - low.x), std::abs(high.y - low.y)};
  // A tilted camera does not stand straight before the middle of what it sees; this is the
  // difference.
  offsetToMiddle_ = ((high + low) * 0.5f - place).XY();
  const Vector2 middle = sceneBounds.Center(), free(std::max(0.0f, sceneBounds.width - visible_.x),
                                                    std::max(0.0f, sceneBounds.height - visible_.y));
  originalConstrainRect_ = {middle.x - free.x / 2, middle.y - free.y / 2, free.x, free.y};
  const float soft = softClampThreshold;
  // With a threshold of 2, a free width of 10 becomes 14, which is 2 more on each side.
  paddedConstrainRect_ = {originalConstrainRect_.x - soft, originalConstrainRect_.y - soft, free.x + 2 * soft,
                          free.y + 2 * soft};
}

void LabCamera::SetPosition(Vector3 position) {
  const Vector2 inside = ClampedInto(position.XY(), originalConstrainRect_);
  unoffsettedPosition_ = {inside.x, inside.y, position.z};
}

// Below the ceiling it looks up a little.
void LabCamera::UpdatePosition() {
  UpdateCameraShake(Time::DeltaTime());
  // Undoes the offset that Setup added, so without a shake the camera starts where it was placed.
  const Vector3 place = unoffsettedPosition_ + shakeOffset_ - Vector3(offsetToMiddle_);
  SceneObject& eye = camera->Owner();
  if (std::isfinite(place.x + place.y + place.z)) eye.SetPosition(place);
  const float below = SmoothStep(0, 1, (paddedConstrainRect_.YMax() - unoffsettedPosition_.y) / kCeilWay);
  // A room no taller than the view leaves no height to travel, and the rotation is then not
  // touched.
  if (originalConstrainRect_.height > 0)
    eye.SetRotation(originalRotation_ * Quaternion::Euler(kCeilTilt * (1 - below), 0, 0));
}

// --- Following

void LabCamera::SetCameraFollow(const Place& place, Vector2 offset, float zOffset) {
  if (!place) return Log::Error("Trying to set null camera follow");
  followTransform_ = place;
  offset_ = offset;
  zOffset_ = zOffset;
}

// Needs a target that is not null. The result is clamped, so a target near a wall does not pull
// the view beyond the room.
Vector2 LabCamera::FollowTarget() const {
  return ClampedInto(followTransform_->Position().XY() + offset_ + speedOffset_, originalConstrainRect_);
}

void LabCamera::StartFollow(float maxDuration) {
  if (!followTransform_) return;
  const Vector2 far = unoffsettedPosition_.XY() - FollowTarget() * 0.01f;
  // Between 0.3 s and maxDuration, or just maxDuration when that is the shorter.
  startAnimationDuration_ = Clamp(far.SqrLength(), std::min(maxDuration, 0.3f), maxDuration);
  startPosition_ = unoffsettedPosition_;
  previousPosition_ = followTransform_->Position();
  followTime_ = 0;
  targetReached_ = false;
  // Takes the first step at once, so the view does not stand still for the frame in which the
  // follow starts.
  UpdateFollowing();
  UpdatePosition();
}

void LabCamera::UpdateFollowing() {
  const float seconds = Time::DeltaTime();
  // Without time there is no speed to measure, and the division below would be by zero.
  if (!followTransform_ || seconds <= 0) return;
  followTime_ += seconds;
  const Vector3 followed = followTransform_->Position();
  const Vector2 speed = (followed - previousPosition_).XY() / seconds;
  // Eased in by 2 * seconds, so a sudden start or stop of the target does not jerk the view.
  speedOffset_ = Lerp(speedOffset_, speed * -velocityToFollowOffsetMultiplier, Clamp01(2 * seconds));
  previousPosition_ = followed;
  const Vector2 target = FollowTarget(), now = unoffsettedPosition_.XY();
  Vector2 next;
  if (targetReached_) {
    const Vector2 lag = target - Lerp(now, target, Clamp01(seconds));
    // On each axis the view ends at most maxFollowOffset from the target: with 3, a gap of 8
    // closes to 3 at once, while one of 2 shrinks gently.
    next = target - Vector2(Clamp(lag.x, -maxFollowOffset, maxFollowOffset),
                            Clamp(lag.y, -maxFollowOffset, maxFollowOffset));
    next = ClampedInto(next, originalConstrainRect_);
  } else {
    // A duration of 0 counts as arrived. The flag set below takes effect from the next call, as
    // this one still ends the animation.
    const float share = startAnimationDuration_ > 0 ? Clamp01(followTime_ / startAnimationDuration_) : 1;
    targetReached_ = share >= 1;
    next = Lerp(startPosition_.XY(), target, StartCameraFollowAnimationCurve(share));
  }
  const float rest = originalUnoffsetedPosition_.z, from = startPosition_.z - rest;
  // The depth has its own duration, apart from the way across. A view that starts 2 nearer than
  // rest with a zOffset_ of 0 goes from 2 back to 0.
  zoomOffset_ = LerpUnclamped(from, zOffset_, StartCameraFollowAnimationCurve(followTime_ / zoomDuration));
  unoffsettedPosition_ = {next.x, next.y, rest + zoomOffset_};
}

bool LabCamera::HasReachedFollowTarget() const {
  // Measured against the target as it is now, so this can turn false again when the target runs
  // off.
  return followTransform_ && Distance(unoffsettedPosition_.XY(), FollowTarget()) < 0.1f;
}

// --- A finger's push

Vector3 LabCamera::SoftClamped(const Vector3& position) const {
  const Rect& room = paddedConstrainRect_;
  // The depth of the given position is ignored; it comes from the rest depth and the zoom.
  return {Toolkit::SoftClampPositional(position.x, {room.x, room.XMax()}, softClampThreshold),
          Toolkit::SoftClampPositional(position.y, {room.y, room.YMax()}, softClampThreshold),
          originalUnoffsetedPosition_.z + zoomOffset_};
}

void LabCamera::PanTowardsPosition(const Vector3& position) {
  // Never zero, since the speed below is divided by it.
  const float seconds = std::max(0.001f, Time::DeltaTime());
  zoomOffset_ -= zoomOffset_ * Clamp01(3 * seconds);
  const Vector3 before = unoffsettedPosition_;
  // Each call covers the share panSpeed of what is left: 0.5 leaves half, then a quarter.
  unoffsettedPosition_ = Lerp(before, SoftClamped(position), Clamp01(panSpeed));
  panVelocity_.z = 0;
  panVelocity_ = Lerp(panVelocity_, (unoffsettedPosition_ - before) / seconds, 0.8f);
}

void LabCamera::PanDovideTowards(const Vector3& position) {
  const float seconds = Time::DeltaTime();
  zoomOffset_ -= zoomOffset_ * Clamp01(3 * seconds);
  // Scaled by time, unlike the finger's pan, and panVelocity_ is left alone, so this adds no
  // glide.
  unoffsettedPosition_ = Lerp(unoffsettedPosition_, SoftClamped(position), Clamp01(10 * seconds));
}

void LabCamera::UpdateDeceleration() {
  float left = Time::DeltaTime();
  for (int step = 0; left > 0.001f && step < MAX_STEPS; ++step) {
    // Short steps keep the drag stable: 15 * 0.02 takes 0.3 of the speed, while a step above 1/15
    // s would turn it round.
    const float seconds = std::min(left, STEP_UPDATE_INTERVAL);
    StepUpdateMovement(seconds);
    left -= seconds;
  }
  if (left > 0.001f) Log::Warning("too low framerate, throwing away some time");
}

// The nearer to an edge, the harder it pushes back.
void LabCamera::StepUpdateMovement(float seconds) {
  const Vector2 before = unoffsettedPosition_.XY();
  auto push = [&](float place, float low, float high, float& speed) {
    const float toLow = std::min(low - place, -0.01f), toHigh = std::max(high - place, 0.01f);
    // The nearer edge counts: near is 0 from softClampThreshold inward and almost 1 at the edge.
    // The threshold divides here, so it must be above 0.
    const float edge = -toLow < toHigh ? toLow : toHigh,
                near = 1 - std::min(std::abs(edge), softClampThreshold) / softClampThreshold;
    // At 0.5 from the low edge with a threshold of 2, near is 0.75 and a full step adds 0.5625 *
    // 420 * 0.02 = 4.7, away from the edge.
    speed -= near * near * (edge < 0 ? -1.0f : 1.0f) * 420 * seconds;
    speed -= (near > 0.001f ? 15.0f : 3.0f) * speed * seconds;
  };
  const Rect& room = paddedConstrainRect_;
  push(before.x, room.x, room.XMax(), panVelocity_.x);
  push(before.y, room.y, room.YMax(), panVelocity_.y);
  const Vector2 next = ClampedInto(before + panVelocity_.XY() * seconds, room),
                way = (next - before) / seconds;
  unoffsettedPosition_ = {next.x, next.y, unoffsettedPosition_.z};
  // An axis stopped by the clamp gets the speed 0, so it does not keep pressing against the edge.
  panVelocity_ = {way.x, way.y, 0};
}

// --- Shaking

void LabCamera::StartCameraShake(float amount, Vector2 direction) {
  // Chosen by the amount before it is capped, so 6 sounds heavy although it shakes no more than 1
  // does.
  if (amount > 1) Sounds().PlayEffect(amount > 5 ? "labCameraShake_heavy" : "labCameraShake_light");
  // A direction too short to normalize becomes the diagonal, which shakes both axes alike.
  shakeDirection_ = (direction.SqrLength() < 0.001f ? Vector2(1, 1) : direction).Normalized();
  shakeAmount_ = std::min(amount, MAX_SHAKE_DURATION);
}

void LabCamera::UpdateCameraShake(float seconds) {
  // Looked up while a shake runs, so switching it off ends one already going.
  if (shakeAmount_ > 0 && !Preferences::GetInt("greenvat_camera_shake_enabled", 1)) shakeAmount_ = 0;
  if (shakeAmount_ <= 0) {
    shakeOffset_ = {};
    return;
  }
  shakeAmount_ = std::max(0.0f, shakeAmount_ - seconds);
  const float angle = Random::Value() * 2 * kPi, far = std::sqrt(Random::Value());
  // The direction scales each axis, so (1, 0) shakes only sideways. The reach is at most 0.5 and
  // shrinks as the time runs out.
  const Vector2 wanted = Vector2(std::cos(angle), std::sin(angle)) * far * shakeDirection_ *
                         (shakeAmount_ / MAX_SHAKE_DURATION * 0.5f);
  // Moves half of the way at 60 frames per second, which softens the jumps between random points.
  shakeOffset_ = Lerp(shakeOffset_, Vector3(wanted), Clamp01(30 * seconds));
}

}  // namespace Greenvat
