#include "modules/Greenvat/creatures/BugEyes.h"

#include <algorithm>

using namespace engine;

namespace Greenvat {

static constexpr float kLooks = 0.5f, kSurprised = 1.2f;

void BugEyes::Setup(Ref<Toolkit::LivingBody> body) {
  body_ = std::move(body);
  skin_ = body_->Get<SkinnedMeshRenderer>();
  const std::vector<BlendShape>& shapes = skin_->SharedMesh()->blendShapes;
  for (size_t i = 0; i < shapes.size(); ++i) {
    if (shapes[i].name == "EyeBlink") blink_ = static_cast<int>(i);
    if (shapes[i].name == "EyeReactSurprised") wide_ = static_cast<int>(i);
  }
}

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

void BugEyes::Tick(float seconds) {
  lastLookAtTime_ += seconds;
  surprise_ = std::max(0.0f, surprise_ - seconds);
  SetShape(wide_, Clamp01(surprise_ * 4));
  if (!isSleeping_ && lastLookAtTime_ < kLooks)
    body_->LookAt(lookAtPosition_);
  else
    body_->LookAt(std::nullopt);
  if (!isSleeping_ && shut_ <= 0) return;  // it blinks by itself
  shut_ = MoveTowards(shut_, isSleeping_ ? 1.0f : 0.0f, seconds * 9);
  SetShape(blink_, shut_);
}

}  // namespace Greenvat
