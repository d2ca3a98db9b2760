/*
 * Turns gaze, surprise and sleep into blend shape weights of one mesh. LookAt, Surprise and Sleep
 * merely note what is wanted; Tick carries it out and has to run each frame. Setup comes first,
 * since it fetches the mesh and looks up the shapes that Tick writes to.
 */
#include "modules/Greenvat/creatures/BugEyes.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "modules/Greenvat/accessories/Accessory.h"

using namespace engine;

namespace Greenvat {

static constexpr float kLooks = 0.5f, kSurprised = 1.2f;

void BugEyes::Setup(Ref<Toolkit::LivingBody> body) {
  body_ = std::move(body);
  skin_ = body_->Get<SkinnedMeshRenderer>();
  blink_ = ShapeNamed(skin_.Get(), "EyeBlink");
  wide_ = ShapeNamed(skin_.Get(), "EyeReactSurprised");
  aside_ = ShapeNamed(skin_.Get(), "EyeLookRight");
  up_ = ShapeNamed(skin_.Get(), "EyeLookUp");
  idle_ = IdleGaze(static_cast<uint32_t>(Random::Range(1, 1 << 30)), 2);
  static constexpr std::string_view kEyeLidConfigurations[] = {"", "LidsLow", "LidsHigh"};
  SetShape(ShapeNamed(skin_.Get(), kEyeLidConfigurations[Random::Range(0, 3) % 3]), 1);
}

// Weights come in as shares and go out as percent. A negative index is skipped.
void BugEyes::SetShape(int shape, float weight) const {
  if (shape >= 0) skin_->SetBlendShapeWeight(shape, weight * 100);
}

void BugEyes::LookAt(const Vector3& position) {
  lookAtPosition_ = position;
  lastLookAtTime_ = 0;
}

void BugEyes::Surprise() {
  isSleeping_ = false;
  surprise_ = kSurprised;
}

// They look along +z of their body.
void BugEyes::MovePupils(bool looks, float seconds) {
  static constexpr float kMostAside = 40, kMostUp = 30;
  const Vector3 way = body_->Owner().InverseTransformPoint(lookAtPosition_);
  // The distance over the ground, kept above zero for the angle upwards.
  const float ahead = std::max(0.001f, std::sqrt(way.x * way.x + way.z * way.z));
  const Vector2 idle = idle_.Tick(!looks, seconds),
                watched(std::atan2(way.x, way.z) * kRadToDeg, std::atan2(way.y, ahead) * kRadToDeg),
                wanted = looks ? watched : idle;
  // 20 degrees aside is a share of 0.5, and 60 degrees stops at 1, the rim.
  const Vector2 share(Clamp(wanted.x / kMostAside, -1.0f, 1.0f), Clamp(wanted.y / kMostUp, -1.0f, 1.0f));
  pupil_ = Lerp(pupil_, share, Clamp01(10 * seconds));
  SetShape(aside_, pupil_.x);
  SetShape(up_, pupil_.y);
}

void BugEyes::Tick(float seconds) {
  lastLookAtTime_ += seconds;
  surprise_ = std::max(0.0f, surprise_ - seconds);
  // Fully wide until a quarter of a second is left, then it fades: 0.1 seconds before the end the
  // weight is 0.4.
  SetShape(wide_, Clamp01(surprise_ * 4));
  // A gaze lapses after half a second, so who wants to be watched longer must call LookAt again.
  MovePupils(!isSleeping_ && lastLookAtTime_ < kLooks, seconds);
  if (!isSleeping_ && shut_ <= 0) return;  // it blinks by itself
  // Lids take a ninth of a second either way. The frame that reaches 0 still writes it, and after
  // that the shape is left alone.
  shut_ = MoveTowards(shut_, isSleeping_ ? 1.0f : 0.0f, seconds * 9);
  SetShape(blink_, shut_);
}

}  // namespace Greenvat
