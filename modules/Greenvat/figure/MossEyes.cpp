/*
 * Lets eyes on stalks lag behind the figure. Setup stores each eye's rotation against the root and
 * puts the target ahead; Tick then pulls the target by a damped spring and turns the eyes towards
 * it, so Setup has to come first.
 */
#include "modules/Greenvat/figure/MossEyes.h"

#include <algorithm>

using namespace engine;

namespace Greenvat {

static constexpr float kMostLean = 14;  // degrees

MossEyes::MossEyes(const std::vector<Ref<SceneObject>>& pivots) {
  for (const Ref<SceneObject>& pivot : pivots) eyes_.push_back({pivot, {}});
}

// Divides by the number of eyes, so callers make sure that there are some.
Vector3 MossEyes::Anchor() const {
  Vector3 sum;
  for (const MossEye& eye : eyes_) sum += eye.pivotTransform->Position();
  return sum / static_cast<float>(eyes_.size());
}

void MossEyes::Setup() {
  if (eyes_.empty()) return;
  for (MossEye& eye : eyes_)
    eye.pivotRotationCorrector_ = character->root->Rotation().Inverse() * eye.pivotTransform->Rotation();
  lookAtTarget_ = Anchor() + character->root->Forward() * lookAtDistance;
}

void MossEyes::Tick() {
  const float seconds = Motion().seconds;
  if (eyes_.empty() || seconds <= 0) return;
  const Vector3 ahead = character->root->Forward(), &speed = Motion().smoothVelocity;
  const Vector3 aside(Clamp(0.3f * speed.x, -0.3f, 0.3f), Clamp(0.5f * speed.y, -0.5f, 0.5f), 0);
  const Vector3 wantedTarget = Anchor() + (ahead + aside) * lookAtDistance;
  if (Distance(wantedTarget, lookAtTarget_) > lookAtDistance)
    lookAtTarget_ = wantedTarget;  // it was put there
  const Vector3 way = wantedTarget - lookAtTarget_;
  Vector3& velocity = lookAtTargetVelocity_;
  velocity *= 1 - std::min(1.0f, seconds * lookAtDamp);
  // Within 2 units of its goal the target is slowed in proportion to what is left, which softens
  // the arrival.
  velocity = (velocity + way * (lookAtToTarget * seconds)) * std::min(0.5f * way.Length(), 1.0f);
  lookAtTarget_ += velocity * seconds;
  // They lean to where they look, as far as they don't sink into its head, and come back.
  const Quaternion turned = Quaternion::FromTo(ahead, (lookAtTarget_ - Anchor()).Normalized());
  const float angle = Angle({}, turned);
  // At 28 degrees it goes half the way, which is 14.
  const Quaternion leans = angle > kMostLean ? Slerp({}, turned, kMostLean / angle) : turned;
  for (const MossEye& eye : eyes_) {
    // Without a lean, the corrector gives back the rest pose, turned with the figure.
    const Quaternion wanted = leans * character->root->Rotation() * eye.pivotRotationCorrector_;
    eye.pivotTransform->SetRotation(
        Slerp(eye.pivotTransform->Rotation(), wanted, Clamp01(seconds * toTarget)).Normalized());
  }
}

}  // namespace Greenvat
