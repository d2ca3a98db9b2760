/*
 * Turns touches into lamp levels by way of a lever that swings to the angle of the chosen level. A
 * touch sets a target through FollowFinger, Tick swings the lever there, and the lamp gets the new
 * level when the swing is over. A finger that changes its mind on the way therefore redirects the
 * swing, and the level in between never reaches the lamp.
 */
#include "modules/Greenvat/stations/growlight/LampPowerLever.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "modules/Greenvat/game/SceneController.h"

using namespace engine;

namespace Greenvat {

static constexpr float kLevelChangeDuration = 0.3f, kReach = 1.7f;

void LampPowerLever::Fields(FieldVisitor& f) {
  f("lamp", lamp), f("leverRoot", leverRoot), f("levelSettings", levelSettings),
      f("maxRotation", maxRotation), f("minRotation", minRotation);
  f("handleLength", handleLength), f("levelChangeCurve", levelChangeCurve);
}

void LampPowerLever::Setup() {
  angle_ = AngleOf(0);
  ChangeLevel(0);
}

float LampPowerLever::AngleOf(int level) const {
  // Levels are spread evenly between the two rotations. With 0 to 60 degrees and four levels,
  // level 1 stands at 20. There must be at least two levels, since their number less one is the
  // divisor.
  const float steps = static_cast<float>(levelSettings.size() - 1);
  return minRotation + (maxRotation - minRotation) * static_cast<float>(level) / steps;
}
Vector3 LampPowerLever::HandleAt(float degrees) const {
  return leverRoot->Position() + Quaternion::Euler(degrees, 0, 0) * Vector3(0, 0, -handleLength);
}

void LampPowerLever::ChangeLevel(int level) {
  currentLevel_ = level;
  lamp->SetIntensityLevel(level);
  lamp->FadeInLightWiggleSettings(levelSettings[static_cast<size_t>(level)], kLevelChangeDuration);
}

void LampPowerLever::StartTransitionToLevel(int level) {
  targetLevel_ = level;
  levelChangeTime_ = 0;
  // Starts from the present angle, so a swing that is redirected midway does not jump. The grab
  // sound plays just for the first swing, as the flag is already set for a redirected one.
  levelChangeStartAngle_ = angle_;
  if (!std::exchange(isTransitioning_, true)) Sounds().PlayEffect("lightLeverGrab", leverRoot->Position());
}

// --- The finger

bool LampPowerLever::ShouldReceiveTouch(const Toolkit::STTouch& touch) {
  return !panState_ && !isTransitioning_ &&
         Toolkit::DistanceToRay(leverRoot->Position(), touch.ToRay()) < kReach;
}

void LampPowerLever::ReceiveTouch(Toolkit::STTouch& touch) {
  touchHasChangedLevel_ = false;
  panState_.Take(touch, [this](const Toolkit::STTouch& t) {
    // The plane in which the handle lies at 0 degrees, so that the finger's height can be compared
    // with that of HandleAt.
    return t.ScreenPositionAtDepthOnPlane(leverRoot->Position().z - handleLength);
  });
}

int LampPowerLever::NearestLevel(const Vector3& finger) const {
  int nearest = 0;
  // Height alone decides, because a turn about x does not move the handle sideways. On a tie the
  // lower level stays.
  auto away = [&](int level) { return std::abs(HandleAt(AngleOf(level)).y - finger.y); };
  for (int level = 1; level < static_cast<int>(levelSettings.size()); ++level)
    if (away(level) < away(nearest)) nearest = level;
  return nearest;
}

void LampPowerLever::FollowFinger() {
  if (panState_->hasMovedOutsideTapThreshold) {
    const int level = NearestLevel(panState_->CurrentTransformedPosition);
    // Compared with the target, not with currentLevel_, which lags behind until the swing ends.
    if (level != targetLevel_) {
      touchHasChangedLevel_ = true;
      StartTransitionToLevel(level);
    }
  }
  if (!panState_->IsEnded()) return;
  // A tap, or a pull that never left its level, moves on by one and wraps round: of three levels,
  // 2 is followed by 0.
  if (!touchHasChangedLevel_)
    StartTransitionToLevel((currentLevel_ + 1) % static_cast<int>(levelSettings.size()));
  panState_.Release();
}

// --- Each frame

void LampPowerLever::Tick() {
  const float seconds = Time::DeltaTime();
  time_ += seconds;
  if (panState_) FollowFinger();
  const float scale = leverRoot->LocalScale().x;
  leverRoot->SetLocalScale(Lerp(scale, panState_ ? 1.1f : 1.0f, Clamp01(7 * seconds)));
  if (isTransitioning_) {
    levelChangeTime_ += seconds;
    const float share = Clamp01(levelChangeTime_ / kLevelChangeDuration);
    // Unclamped, so that a curve above 1 can carry the lever past its goal before it settles.
    angle_ = LerpUnclamped(levelChangeStartAngle_, AngleOf(targetLevel_), levelChangeCurve(share));
    if (share >= 1) {
      isTransitioning_ = false;
      ChangeLevel(targetLevel_);
    }
  }
  // It trembles with its lamp, the more the stronger that is.
  const float tremble =
      lamp->IsOn() ? 0.8f * static_cast<float>(currentLevel_ + 1) * std::sin(time_ * 40) : 0;
  // The tremble is added just here and never kept in angle_, or it would pile up and spoil the
  // start of the next swing. At level 2 it reaches 2.4 degrees either way.
  leverRoot->SetLocalEulerAngles({angle_ + tremble, 0, 0});
}

}  // namespace Greenvat
