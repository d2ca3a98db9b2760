/*
 * Hangs effects on the blob and lets each run out by its own measure: smoke by the distance
 * travelled, snow and rain by seconds. All go through FollowBlob::OnCreate first, which makes the
 * blob their parent. Smoke and rain end by cutting off new particles rather than vanishing at
 * once, and rain also leaves splats from a pool of its own.
 */
#include "modules/Periodo/effects/BlobWeather.h"

#include "engine/core/Time.h"
#include "modules/Periodo/sounds/AudioManager.h"

using namespace engine;

namespace Periodo {

void FollowBlob::OnCreate() {
  if (Ref<BlobController> blob = BlobController::Instance())
    Owner().SetParent(&blob->Owner(), KeepPose::kLocal);
}

void BlobSmoke::OnCreate() {
  FollowBlob::OnCreate();
  life_ = DistanceLife;
  blobLastPos_ = BlobController::Instance()->Position();
}
void BlobSmoke::OnFrame() {
  Ref<BlobController> blob = BlobController::Instance();
  if (dead_ || !blob) return;
  life_ -= Distance(blob->Position(), blobLastPos_);
  blobLastPos_ = blob->Position();
  Ref<ParticleSystem> smoke = Get<ParticleSystem>();
  smoke->main.startColor = GasSmoke ? blob->MainDescription->GasColor.WithAlpha(0.6f) : blob->SmokeColor;
  if (life_ > 0) return;
  dead_ = true;
  smoke->emission.rateOverTime = 0;
  // Waits one particle lifetime after the rate went to 0, so that the last puffs can fade before
  // the object goes.
  CallAfter(smoke->main.startLifetime.Constant(), Action(this, [this] { Owner().SetActive(false); }));
}

void BlobSnow::OnCreate() {
  FollowBlob::OnCreate();
  life_ = LifeTime;
}
void BlobSnow::OnFrame() {
  if (life_ <= 0) return;
  BlobController::Instance()->Gas().SetSnowness(life_ / LifeTime);
  life_ -= Time::DeltaTime();
  if (life_ <= 0) Get<ParticleSystem>()->Stop();
}

void BlobRain::Fields(FieldVisitor& f) {
  f("LifeTime", LifeTime), f("SplatAmmo", SplatAmmo), f("Splat", Splat);
}
void BlobRain::OnCreate() {
  FollowBlob::OnCreate();
  const Color color = BlobController::Instance()->MainDescription->GasColor;
  for (const Ref<ParticleSystem>& particles : GetAllBelow<ParticleSystem>())
    particles->main.startColor = color;
  Get<ParticleSystem>()->hit.Add(this, &BlobRain::OnDrop);
  splatPool_.Fill(Splat, SplatAmmo);
  life_ = LifeTime;
}
void BlobRain::OnFrame() {
  if (life_ > 0) {
    life_ -= Time::DeltaTime();
    if (life_ <= 0) Get<ParticleSystem>()->emission.enabled = false;
    return;
  }
  Ref<AudioSource> sound = Get<AudioSource>();
  if (!sound || !sound->IsPlaying()) return;
  // Fades by 2 a second, so full volume takes half a second; this begins in the frame after
  // emission ended.
  sound->SetVolume(std::max(0.0f, sound->Volume() - 2 * Time::DeltaTime()));
  if (sound->Volume() <= 0) sound->Stop();
}

// Every second drop leaves a splat.
void BlobRain::OnDrop(const ParticleHit& hit) {
  // The count starts at 0, so drop 1 leaves a splat, drop 2 none and drop 3 the next.
  if (++rainCount_ % 2 == 0) return;
  Ref<BlobSplat> splat = splatPool_.Next();
  splat->LieOn(hit.point, {0, 1, 0});
  splat->Wet = true;
  splat->Size = 0.2f;
  splat->color = BlobController::Instance()->MainDescription->GasColor;
  splat->Owner().SetActive(true);
}

}  // namespace Periodo
