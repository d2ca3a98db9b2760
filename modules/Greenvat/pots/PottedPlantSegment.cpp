#include "modules/Greenvat/pots/PottedPlantSegment.h"

#include <algorithm>
#include <utility>

#include "engine/animation/Curve.h"
#include "engine/core/Time.h"
#include "engine/scene/World.h"

using namespace engine;

namespace Greenvat {

static constexpr float kMaxLookAtRotation = 20, kLookAtRotationSpeed = 3;

// A slow wave that runs up the stem. Each pot has its own time.
static float SwayAt(const Vector3& place) {
  static constexpr float kDegrees = 2.2f, kSpeed = 1.4f, kLatePerHeight = 0.3f;
  return kDegrees * std::sin(Time::Now() * kSpeed - place.y * kLatePerHeight + place.x);
}

PottedPlantSegment::PottedPlantSegment(Ref<SceneObject> object, float height, RandomSource& random)
    : object_(std::move(object)),
      height_(height),
      startTurn_(random.Range(-25.0f, 25.0f)),
      _uniqueRandRotSpeed(random.Range(0.8f, 1.2f)) {}

PottedPlantSegment::~PottedPlantSegment() { Destroy(object_); }

// --- Clips

void PottedPlantSegment::Play(Clip clip, float wait, float speed) {
  next_ = clip;
  wait_ = std::max(0.0f, wait);
  nextSpeed_ = speed;
}

void PottedPlantSegment::Grow() {
  clip_ = Clip::Grow;
  time_ = 0;
  speed_ = 1;
  _movementRef = 1;
}

void PottedPlantSegment::AnimatePoke(float speed, float delay) {
  if (!IsGrowing()) Play(Clip::Poke, delay, speed);
  _movementRef = 1;
}

float PottedPlantSegment::TakeMovement() { return _movementRef; }

void PottedPlantSegment::Pose(float& wide, float& high, float& tilt) const {
  static const Curve kGrow("0:0.01 0.3:1.15 0.5:0.92 0.7:1.04 0.9:1"),
      kReaction("0:0 0.1:-0.14 0.25:0.1 0.4:-0.04 0.55:0"),
      kPrepare("0:0 0.2:-0.1 0.4:-0.05 0.6:-0.1 0.8:-0.05 1:-0.1"),
      kPoke("0:0 0.1:9 0.28:-7 0.46:4 0.64:-2 0.8:0");
  const float t = time_ * speed_;
  if (clip_ == Clip::Grow) wide = high = kGrow(t);
  if (clip_ == Clip::GrowReaction) high = 1 + kReaction(t);
  if (clip_ == Clip::PrepareGrow) high = 1 + kPrepare(Repeat(t, 1));
  if (clip_ == Clip::GrowReaction || clip_ == Clip::PrepareGrow) wide = 2 - high;
  if (clip_ == Clip::Poke) tilt = kPoke(t);
}

// --- Each frame

void PottedPlantSegment::LookAtPos(const Vector3& position, float weight) {
  const Vector3 way = position - Center();
  const float most = 1 + Clamp01(weight) * (kMaxLookAtRotation - 1);
  wantedLean_ = Clamp(-std::atan2(way.x, std::abs(way.y) + 4) * kRadToDeg, -most, most);
}

void PottedPlantSegment::Tick(const Vector3& parentPivot, float seconds) {
  time_ += seconds;
  if (next_ != Clip::None && (wait_ -= seconds) <= 0) {
    clip_ = std::exchange(next_, Clip::None);
    speed_ = nextSpeed_;
    time_ = 0;
  }
  if (time_ * speed_ > 1 && clip_ != Clip::PrepareGrow) clip_ = Clip::None;
  _movementRef -= _movementRef * Clamp01(3 * seconds);
  lean_ = Lerp(lean_, wantedLean_, Clamp01(kLookAtRotationSpeed * seconds * _uniqueRandRotSpeed));
  wantedLean_ = 0;
  float wide = 1, high = 1, tilt = 0;
  Pose(wide, high, tilt);
  object_->SetPosition(parentPivot);
  object_->SetEulerAngles({0, startTurn_, lean_ + tilt + SwayAt(parentPivot)});
  object_->SetLocalScale(Vector3(wide, high, wide) * std::max(0.01f, silhouette_));
}

}  // namespace Greenvat
