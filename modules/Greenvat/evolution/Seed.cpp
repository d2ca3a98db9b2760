/*
 * Shows a seed as two halves, takes taps on it, and lets it tremble and fall open. Open only
 * starts a clock; Tick moves the halves by it and raises opened once. SetGraphics has to find a
 * matching look before that, because Tick uses both halves unchecked.
 */
#include "modules/Greenvat/evolution/Seed.h"

#include <algorithm>
#include <cmath>

#include "engine/animation/Curve.h"
#include "engine/animation/Easing.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/World.h"

using namespace engine;

namespace Greenvat {

static constexpr float kOpenSeconds = 0.45f, kOpenDegrees = 62, kHesitation = 0.22f;

void Seed::SetGraphics(SeedType type) {
  for (const SeedGraphicsContainer& look : graphics) {
    if (look.type != type) continue;
    left_ = Instantiate(&*look.left, &Owner());
    right_ = Instantiate(&*look.right, &Owner());
  }
}

bool Seed::ShouldReceiveTouch(const Toolkit::STTouch& touch) {
  return Toolkit::DistanceToRay(Owner().Position(), touch.ToRay()) < touchRadius;
}

void Seed::Tremble(float share) {
  static constexpr float kDegrees = 8, kQuick = 44;
  // Squared, so the shaking stays weak for long: a share of 0.5 gives 0.25, a swing of 2 degrees
  // and a light 0.225 wide and 0.65 high.
  const float hard = share * share;
  trembles_ += Time::DeltaTime();
  Owner().SetRotation(Quaternion::Euler(0, 0, kDegrees * hard * std::sin(kQuick * trembles_)));
  light->SetActive(true);
  light->SetLocalScale({0.1f + 0.5f * hard, 0.3f + 0.7f * share, 1});
}

void Seed::Open() {
  // A negative openTime_ means closed. EvolutionManager calls again each frame until opened comes,
  // and a restart would keep the seed from ever finishing.
  if (openTime_ >= 0) return;
  openTime_ = 0;
  if (Random::Value() <= 0.5f) hesitates_ = kHesitation;
}

// The halves fall apart to both sides, together or one after the other.
void Seed::Tick() {
  static const Curve kFlash("0:0.6 0.25:2.6 0.9:1.8 1.5:0");
  const float seconds = kOpenSeconds + hesitates_;
  if (openTime_ < 0) return;
  // Taken before the clock moves on, so the frame that crosses the end still places the halves
  // fully and raises opened. Later frames only play out the flash.
  const bool isOpen = openTime_ >= seconds;
  openTime_ += Time::DeltaTime();
  const float flash = std::max(0.01f, kFlash(openTime_));
  light->SetLocalScale({1.5f * flash, 0.8f * flash, 1});
  if (isOpen) return;
  const auto fall = [](SceneObject& half, float time, float side) {
    const float share = EaseOut(Easing::kBack, Clamp01(time / kOpenSeconds));
    half.SetLocalEulerAngles({0, 0, -side * kOpenDegrees * share});
    half.SetLocalPosition({side * 1.6f * share, 0, 0});
  };
  fall(*left_, openTime_, -1);
  fall(*right_, openTime_ - hesitates_, 1);
  if (openTime_ >= seconds) opened();
}

}  // namespace Greenvat
