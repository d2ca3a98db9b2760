/*
 * Makes an object glide after the finger and lets tilt, sound and size ease along with motion.
 * TryMove turns a touch into a target, and MoveLoop goes part of the way there in each physics
 * step, then reports the step to its listeners. That report, old place minus new, has the form
 * that TiltSmooth and MoveSound take. The easing parts share one pattern: one call stores a goal
 * and another approaches it, so a new goal shows only once the stepping call runs.
 */
#include "modules/Hushwick/movement/MoveSmooth.h"

#include <algorithm>
#include <cmath>

#include "engine/audio/AudioSource.h"
#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "engine/render/Camera.h"
#include "engine/scene/World.h"
#include "modules/Hushwick/touch/VirtualTouch.h"

using namespace engine;

namespace Hushwick {

MoveSmooth::MoveSmooth(SceneObject* transform, float moveSpeed, float closeEnough, float onHoldOffsetMax,
                       float onHoldOffsetMin, bool limitBounds)
    : LightComponentBase(transform),
      moveSpeed_(moveSpeed),
      moveSpeedDynamic_(moveSpeed),
      closeEnough_(closeEnough),
      offsetMax_(onHoldOffsetMax),
      offsetMin_(onHoldOffsetMin),
      limitBounds_(limitBounds),
      moveToPos_(transform->Position()) {
  // The corners of the picture at this moment become the bounds; a later camera move does not
  // change them. With no main camera a fixed box of 6 by 4 units serves instead.
  Ref<Camera> camera = Camera::Main();
  Vector3 low = camera ? camera->ViewportToWorld({0, 0, 0}) : Vector3(-3, -2, 0);
  Vector3 high = camera ? camera->ViewportToWorld({1, 1, 0}) : Vector3(3, 2, 0);
  minX = low.x;
  minY = screenBottom_ = low.y;
  maxX = high.x;
  maxY = screenTop_ = high.y;
  // A device that reports no density would otherwise make the offset above the finger zero.
  float dpi = Screen::Dpi() > 0 ? Screen::Dpi() : 160;
  dpiOffSet_ = dpi / static_cast<float>(Screen::Height());
}

float MoveSmooth::GetScreenAndHeightRelativeOffset() const {
  // 0 at the top of the picture, where offsetMax_ applies, and 1 at the bottom, where offsetMin_
  // does. Halfway between 2 and 1 gives 1.5; with dpiOffSet_ 0.1 and a camera size of 4 the result
  // is 0.1 * 1.5 * 4 * 0.5 = 0.3.
  float depth = Clamp01((screenTop_ - myTransform->Position().y) / (screenTop_ - screenBottom_));
  Ref<Camera> camera = Camera::Main();
  return dpiOffSet_ * (offsetMax_ + (offsetMin_ - offsetMax_) * depth) *
         (camera ? camera->orthographicSize : 2) * 0.5f;
}

void MoveSmooth::Aim(const Vector3& at) { moveToPos_ = {at.x, at.y, myTransform->Position().z}; }

bool MoveSmooth::TryMove(const VTouch& touch) {
  Ref<Camera> camera = Camera::Main();
  if (!movementAllowed || !camera) return false;
  moveSpeedDynamic_ = moveSpeed_;
  Vector3 target = camera->ScreenToWorld(touch.position);
  target.y += GetScreenAndHeightRelativeOffset();
  // The bounds are public and may cross; std::clamp needs its upper limit not to be below the
  // lower one.
  if (limitBounds_)
    target = {std::clamp(target.x, minX, std::max(minX, maxX)),
              std::clamp(target.y, minY, std::max(minY, maxY)), 0};
  Aim(target);
  HorizontalDirection direction = target.x > myTransform->Position().x   ? RIGHT
                                  : target.x < myTransform->Position().x ? LEFT
                                                                         : horizontalDirection_;
  // The new side is stored only while a delegate is bound, and reported only when it differs from
  // the stored one.
  if (ChangedHorizontalDirectionDelegate && std::exchange(horizontalDirection_, direction) != direction)
    ChangedHorizontalDirectionDelegate(direction);
  return true;
}

// Ignores movementAllowed and the bounds. The speed holds until the next accepted TryMove, which
// brings back the usual one.
void MoveSmooth::ForceMovePos(const Vector3& newPos, float newSpeed) {
  Aim(newPos);
  moveSpeedDynamic_ = newSpeed > 0 ? newSpeed : moveSpeed_;
}
void MoveSmooth::ForcePosition(const Vector3& newPos) {
  // The target moves along, or the next MoveLoop would pull the object back towards the old one.
  Aim(newPos);
  myTransform->SetPosition(moveToPos_);
}

void MoveSmooth::MoveLoop() {
  Vector3 before = myTransform->Position();
  // Covers a share of the remaining way: a step of 0.02 s at speed 5 is a tenth, so from 0 towards
  // 10 it reaches 1, then 1.9. The clamp keeps a long step from overshooting.
  Vector3 now = before + (moveToPos_ - before) * Clamp01(Time::FixedDeltaTime() * moveSpeedDynamic_);
  myTransform->SetPosition(now);
  OnMovedDelta(before - now);
  OnMovedToPos(now);
  if (OnDestinationKindOfReached && (moveToPos_ - now).XY().Length() < closeEnough_)
    OnDestinationKindOfReached();
}

void MoveToTransform::MoveToTransformOfName(const std::string& transformName) const {
  if (Ref<SceneObject> place = World::Find(transformName)) MoveToGivenTransform(*place);
}
void MoveToTransform::MoveIt(const Vector3& position) const {
  if (moveSmooth_)
    moveSmooth_->ForcePosition(position);
  else
    myTransform->SetPosition(position);
}

void TiltFromMove::TiltSmooth(Vector3 moveDiff) {
  // A forced angle wins over travel until StopForceTilt.
  if (!forced_) endAngle_ = std::clamp(moveDiff.x * multiplier_, -max_, max_);
}

Routine TiltFromMove::DoTheTilting() {
  for (;; co_await NextFrame()) {
    angle_ += (endAngle_ - angle_) * Clamp01(Time::DeltaTime() * speed_);
    myTransform->SetEulerAngles({0, 0, angle_});
  }
}

MovementSound::MovementSound(SceneObject* transform, float soundChangeSpeed, float volumeMultiplier,
                             Vector2 volumeRange, Vector2 pitchRange, float moveMultiplier,
                             AudioSource* moveAudioSource)
    : LightComponentBase(transform),
      changeSpeed_(soundChangeSpeed),
      volumeMultiplier_(volumeMultiplier),
      moveMultiplier_(moveMultiplier),
      volumeRange_(volumeRange),
      pitchRange_(pitchRange),
      source_(moveAudioSource) {
  if (!source_) return;
  source_->SetLoop(true);
  source_->Play();
}

void MovementSound::MoveSound(Vector3 moveDiff) {
  if (!source_) return;
  float speed = std::abs(moveDiff.x) * moveMultiplier_, step = changeSpeed_ * Time::DeltaTime();
  // Changes by at most one step and then stays in range: with a step of 0.1, pitch 1 and speed 3
  // give 1.1.
  source_->SetPitch(std::clamp(MoveTowards(source_->Pitch(), speed, step), pitchRange_.x, pitchRange_.y));
  source_->SetVolume(std::clamp(MoveTowards(source_->Volume(), speed * volumeMultiplier_, step),
                                volumeRange_.x, volumeRange_.y));
}

void ScaleOnTouch::ScaleLoop() {
  Vector3 scale = myTransform->LocalScale();
  myTransform->SetLocalScale(scale + (goalScale_ - scale) * Clamp01(Time::FixedDeltaTime() * scaleTime_));
}

}  // namespace Hushwick
