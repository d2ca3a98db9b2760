/*
 * Shakes its owner when the blob hits something hard. One component lifts the owner once and lets
 * it bounce back to its starting height; the other jolts it to and fro along the hit's direction
 * while a countdown runs. Both take their hits from the blob's heavy collision event and play them
 * out in OnFrame.
 */
#include "modules/Periodo/effects/BlobShake.h"

#include "engine/animation/Easing.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"

using namespace engine;

namespace Periodo {

static constexpr float kFar = 35;

void BlobShake::Fields(FieldVisitor& f) { f("ShakeLifeTime", ShakeLifeTime), f("ShakeScale", ShakeScale); }

void BlobShake::OnStart() {
  orgY_ = Owner().Position().y;
  if (Ref<BlobController> blob = BlobController::Instance())
    blob->OnBlobHeavyCollision.Add(this, &BlobShake::OnBlobHeavyCollision);
}

void BlobShake::OnBlobHeavyCollision(float strength, const Vector2& way, const Vector3& at) {
  if (canShake_) Shake(strength, way, at);
}

void BlobShake::Shake(float strength, const Vector2& way, const Vector3& at) {
  // At distance 7 this is 0.8 times a random 0.8 to 1.2; from 35 on there is no shake. A startY_
  // other than 0 means one is running, and new hits are dropped.
  const float near = (kFar - Distance(at, Owner().Position())) / kFar * Random::Range(0.8f, 1.2f);
  if (startY_ != 0 || near <= 0) return;
  shakeLife_ = duration_ = near * ShakeLifeTime * strength;
  startY_ = orgY_ + std::abs(way.y) * near * ShakeScale * strength;
}

void BlobShake::OnFrame() {
  if (shakeLife_ <= 0) return;
  // Stopping at exactly 0 makes the share 1, so the last step ends at orgY_ before startY_ is
  // freed for the next hit.
  shakeLife_ = std::max(0.0f, shakeLife_ - Time::DeltaTime());
  const float share = EaseOut(Easing::kBounce, (duration_ - shakeLife_) / duration_);
  const Vector3 at = Owner().Position();
  Owner().SetPosition({at.x, LerpUnclamped(startY_, orgY_, share), at.z});
  if (shakeLife_ == 0) startY_ = 0;
}

void BlobShake::DontShakeFor(float seconds) {
  // This holds off collisions; a shake that is already running goes on.
  canShake_ = false;
  CallAfter(seconds, Action(this, [this] { canShake_ = true; }));
}

void BlobCameraShake::Fields(FieldVisitor& f) {
  f("ShakeLifeTime", ShakeLifeTime), f("ShakeScale", ShakeScale);
}

void BlobCameraShake::OnStart() {
  if (Ref<BlobController> blob = BlobController::Instance())
    blob->OnBlobHeavyCollision.Add(this, &BlobCameraShake::OnBlobHeavyCollision);
}
void BlobCameraShake::OnBlobHeavyCollision(float strength, const Vector2& way, const Vector3&) {
  // Unlike in BlobShake, a new hit replaces the running one.
  shakeNormal_ = way;
  shakeStrength_ = strength;
  shakeLife_ = ShakeLifeTime * strength;
}
void BlobCameraShake::OnFrame() {
  if (shakeLife_ <= 0) return;
  shakeLife_ -= Time::DeltaTime();
  const float by = Random::Range(-1.0f, 1.0f) * shakeStrength_ * ShakeScale;
  Owner().SetPosition(Owner().Position() + Vector3(shakeNormal_ * by));
}

}  // namespace Periodo
