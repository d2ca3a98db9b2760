#include "modules/Greenvat/evolution/Seed.h"

#include "engine/animation/Easing.h"
#include "engine/core/Time.h"
#include "engine/scene/World.h"

using namespace engine;

namespace Greenvat {

static constexpr float kOpenSeconds = 0.45f, kOpenDegrees = 62;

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
  if (openTime_ < 0) openTime_ = 0;
}

// The halves fall apart to both sides.
void Seed::Tick() {
  if (openTime_ < 0 || openTime_ >= kOpenSeconds) return;
  openTime_ += Time::DeltaTime();
  const float share = EaseOut(Easing::kBack, Clamp01(openTime_ / kOpenSeconds));
  left_->SetLocalEulerAngles({0, 0, kOpenDegrees * share});
  right_->SetLocalEulerAngles({0, 0, -kOpenDegrees * share});
  left_->SetLocalPosition({-1.6f * share, 0, 0});
  right_->SetLocalPosition({1.6f * share, 0, 0});
  if (openTime_ >= kOpenSeconds) opened();
}

}  // namespace Greenvat
