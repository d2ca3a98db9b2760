/*
 * Lets a container be picked up, shaken out upside down and put back on its shelf. Tick picks one
 * of three modes: Drag while a finger holds it, Return after it was let go, and Rest, which plays
 * the opening wobble once. Drag gathers a shake value from the up and down movement and drops a
 * piece when it passes the threshold. Pieces come from a pool that grows when none is free; the
 * container just launches them and leaves their movement to others. At the end of Return it
 * reports a shake to its listeners.
 */
#include "modules/Greenvat/stations/nutrition/ShakeableContainer.h"

#include <algorithm>
#include <array>

#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "modules/Greenvat/game/SceneController.h"

using namespace engine;

namespace Greenvat {

// Indexed with audioIndex - 1, like the two below, so audioIndex runs from 1 to 3; at() throws for
// others.
static constexpr std::array kGrab{"nutritionGrabCan_01", "nutritionGrabCan_02", "nutritionGrabCan_03"};
static constexpr std::array kPutDown{"nutritionPutDownCan_01", "nutritionPutDownCan_02",
                                     "nutritionPutDownCan_03"};
static constexpr std::array kSprinkle{"nutritionSprinkle_01", "nutritionSprinkle_02", "nutritionLiquidShake"};
static const Vector3 kShakeLookDirection(0.08f, -0.93f, 0);

void ShakeableContainer::Fields(FieldVisitor& f) {
  f("nutrientType", nutrientType), f("nutrientPrefab", nutrientPrefab), f("lid", lid),
      f("particleColors", particleColors), f("audioIndex", audioIndex), f("height", height),
      f("touchRadius", touchRadius);
  f("shakeThreshold", shakeThreshold), f("dragSpeed", dragSpeed), f("flipSpeed", flipSpeed),
      f("returnSpeed", returnSpeed);
  f("dragSize", dragSize), f("shelfShakeWhenReturn", shelfShakeWhenReturn), f("xReturnCurve", xReturnCurve),
      f("yReturnCurve", yReturnCurve);
  f("introWobbleDelay", introWobbleDelay), f("xIntroMove", xIntroMove), f("yIntroMove", yIntroMove);
}

void ShakeableContainer::Setup() {
  originalPosition_ = Owner().Position();
  // Starts below zero by the delay in units of the wobble time, so that Rest reaches 0 just when
  // the delay is over.
  introAnimTimer_ = -introWobbleDelay / introWobbleTime_;
}

bool ShakeableContainer::ShouldReceiveTouch(const Toolkit::STTouch& touch) {
  const Vector3 middle = Owner().TransformPoint({0, height / 2, 0});
  return !panState_ && Toolkit::DistanceToRay(middle, touch.ToRay()) < touchRadius;
}

void ShakeableContainer::ReceiveTouch(Toolkit::STTouch& touch) {
  // For the first quarter of a second the movement isn't counted, or the lift from the shelf would
  // already shake something out.
  shakeCooldown_ = 0.25f;
  shakeValue_ = 0;
  panState_.Take(
      touch, [](const Toolkit::STTouch& t) { return t.ScreenPositionAtDepthOnPlane(0); },
      [this](const Vector3& finger) { return Owner().Position() - finger; });
  Sounds().PlayEffect(kGrab.at(static_cast<size_t>(audioIndex - 1)), Owner().Position());
}

void ShakeableContainer::PointUp(const Vector3& up) {
  // An up of (0, 1) gives 0 degrees, and (-1, 0) gives 90.
  Owner().SetRotation(Quaternion::Euler(0, 0, std::atan2(-up.x, up.y) * kRadToDeg));
}

void ShakeableContainer::Tick() {
  const float seconds = Time::DeltaTime();
  // Drag divides by the frame time.
  if (seconds <= 0) return;
  sinceShakeAudio_ += seconds;
  OpenLid(seconds);
  // Comes before the choice below, so the way back begins in the frame in which the finger leaves.
  if (panState_ && panState_->IsEnded()) LetGo();
  if (panState_)
    Drag(seconds);
  else if (returnTimer_ <= 1)
    Return(seconds);
  else
    Rest(seconds);
}

// Nothing comes out of a closed one.
void ShakeableContainer::OpenLid(float seconds) {
  static constexpr float kDegrees = 150;
  if (!lid) return;
  lidOpen_ = Lerp(lidOpen_, panState_ ? 1 : 0, Clamp01(12 * seconds));
  lid->SetLocalEulerAngles({0, 0, -kDegrees * lidOpen_});
}

void ShakeableContainer::LetGo() {
  panState_.Release();
  shakeValue_ = returnTimer_ = 0;
  // Anything above 1 ends the opening wobble, which would otherwise pull the container about after
  // its return.
  introAnimTimer_ = 1.1f;
  releasePosition_ = Owner().Position();
  // Longer ways take longer, but within 0.3 to 0.5 s.
  returnTime_ = Clamp((releasePosition_ - originalPosition_).XY().Length() / returnSpeed, 0.3f, 0.5f);
}

// It turns over about the finger, and gives something each time when it is shaken hard enough.
void ShakeableContainer::Drag(float seconds) {
  const Vector3 place = Owner().Position(), finger = panState_->CurrentTransformedPosition,
                wanted = finger - panState_->StartOffset;
  const float share = Clamp01(dragSpeed * seconds);
  const Vector3 next = Lerp(place, {wanted.x, wanted.y, DRAGGING_Z_POSITION}, share), way = next - place;
  Owner().SetPosition(next);
  // Leans into the sideways movement: 5 units a second give 0.05, and from 7 on it stays at 0.07.
  const float lean = Clamp(0.01f * way.x / seconds, -0.07f, 0.07f);
  PointUp(Slerp(Owner().Up(), kShakeLookDirection + Vector3(lean, 0, 0), Clamp01(flipSpeed * seconds)));
  Owner().SetLocalScale(Lerp(Owner().LocalScale().x, dragSize, Clamp01(scaleUpWhenDraggingSpeed_ * seconds)));

  // A smoothed vertical speed; sideways movement adds nothing here.
  if (shakeCooldown_ <= 0) shakeValue_ += (std::abs(way.y) / seconds - shakeValue_) * Clamp01(2 * seconds);
  // A turn of more than 120 degrees against the last step doubles the value, so quick strokes to
  // and fro get past the threshold sooner than one long pull.
  if (Dot(way.Normalized(), prevFrameShakeVector_.Normalized()) < -0.5f) shakeValue_ *= 2;
  if (shakeValue_ > shakeThreshold) SpawnPiece();
  prevFrameShakeVector_ = way;
  shakeCooldown_ -= seconds;
}

NutrientPiece& ShakeableContainer::FreePiece() {
  const auto free = std::ranges::find_if(nutrientPool_, [](const auto& piece) { return piece->IsFree(); });
  if (free != nutrientPool_.end()) return **free;
  // The pool holds pointers, so pieces keep their address when it grows.
  nutrientPool_.push_back(std::make_unique<NutrientPiece>(
      Instantiate(&*nutrientPrefab, &SceneController::Instance()->Root()), nutrientType, particleColors));
  return *nutrientPool_.back();
}

void ShakeableContainer::SpawnPiece() {
  // Limits the sound, not the pieces, to one in 0.06 s.
  if (sinceShakeAudio_ > 0.06f) {
    sinceShakeAudio_ = 0;
    Sounds().PlayEffect(kSprinkle.at(static_cast<size_t>(audioIndex - 1)), Opening());
  }
  // Up points out of the opening, thus downwards while it is held over. A value of 5 throws at 10,
  // and from 8 on it stays at 16.
  const Vector3 speed = Owner().Up() * (2 * std::min(8.0f, std::max(shakeValue_, shakeThreshold)));
  FreePiece().Enable(Opening(), speed);
  // The next piece needs a fresh shake.
  shakeValue_ = 0;
}

void ShakeableContainer::Return(float seconds) {
  returnTimer_ += seconds / returnTime_;
  const float t = Clamp01(returnTimer_);
  // The way up and the way down to the shelf have their own curves.
  const Curve& up = releasePosition_.y > originalPosition_.y ? yReturnCurveWhenAboveTarget_ : yReturnCurve;
  Owner().SetPosition({LerpUnclamped(releasePosition_.x, originalPosition_.x, xReturnCurve(t)),
                       LerpUnclamped(releasePosition_.y, originalPosition_.y, up(t)),
                       Lerp(releasePosition_.z, originalPosition_.z, t)});
  // Stays upside down for the first half of the way and turns upright in the second; at t = 0.75
  // it is halfway.
  PointUp(Slerp(kShakeLookDirection, {0, 1, 0}, Clamp01(2 * t - 1)));
  Owner().SetLocalScale(Lerp(Owner().LocalScale().x, 1, Clamp01(2 * t)));
  if (returnTimer_ < 1) return;
  // Must be above 1: Tick still takes exactly 1 for a return, and would put the container down a
  // second time.
  returnTimer_ = 1.1f;
  OnShake(shelfShakeWhenReturn);
  Sounds().PlayEffect(kPutDown.at(static_cast<size_t>(audioIndex - 1)), Owner().Position());
}

void ShakeableContainer::Rest(float seconds) {
  if (introAnimTimer_ > 1) return;
  introAnimTimer_ += seconds / introWobbleTime_;
  const float t = Clamp01(introAnimTimer_);
  // During the delay t stays 0 and the container waits at the start of both curves. The sideways
  // offset vanishes as its curve nears 1.
  Owner().SetPosition(originalPosition_ +
                      Vector3(positionOffsetForIntro_ * (1 - Clamp01(xIntroMove(t))), yIntroMove(t), 0));
}

}  // namespace Greenvat
