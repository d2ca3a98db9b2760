#include "modules/Greenvat/evolution/Seed.h"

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

void Seed::Open() {
  if (openTime_ >= 0) return;
  openTime_ = 0;
  if (Random::Value() <= 0.5f) hesitates_ = kHesitation;
}

// The halves fall apart to both sides, together or one after the other.
void Seed::Tick() {
  const float seconds = kOpenSeconds + hesitates_;
  if (openTime_ < 0 || openTime_ >= seconds) return;
  openTime_ += Time::DeltaTime();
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
