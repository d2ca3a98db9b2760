/*
 * Turns the wheel's speed into motion of the blob, splats on the wall and sound. The controller
 * reads SpinWheel's Percent each frame and passes it on to its helpers. Splats are a fixed set
 * that is reused: an inactive one is free, Setup gives it a new look, and it deactivates itself
 * when its life has run out.
 */
#include "modules/Periodo/stations/SpinnerController.h"

#include "engine/animation/Easing.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"

using namespace engine;

namespace Periodo {

// --- Splats

void SpinnerSplat::Setup(const Color& color, bool wet) {
  color_ = color;
  wet_ = wet;
  if (!SplatPictures.empty())
    Get<Renderer>()->OwnMaterial().SetMainTexture(
        SplatPictures[static_cast<size_t>(Random::Range(0, static_cast<int>(SplatPictures.size())))]);
  orgSize_ = Random::Range(0.5f, 2.0f) + 0.8f;
  size_ = 0.6f * orgSize_;
  life_ = lifeTime_ = Random::Range(0.8f, 3.0f);
  orgAlpha_ = Random::Range(0.4f, 0.8f);
  CoolDown = false;
  Show(1);
}
void SpinnerSplat::Show(float alpha) {
  Get<Renderer>()->OwnMaterial().SetMainColor(color_.WithAlpha(alpha * orgAlpha_));
  Owner().SetLocalScale({size_, size_, 1});
}
void SpinnerSplat::OnFrame() {
  // Life runs only while CoolDown is set, which ThrowSplats does whenever the wheel isn't spinning
  // fast enough; until then a splat stays.
  if (CoolDown) life_ -= Time::DeltaTime();
  if (life_ < 0) return Owner().SetActive(false);
  const float left = EaseOut(Easing::kExponential, life_ / lifeTime_);
  // A wet splat shrinks to half its size as it fades, while a dry one grows by a fifth of the gap
  // per frame: 0.6, 0.68, 0.744 of orgSize_.
  size_ = wet_ ? (0.5f + 0.5f * left) * orgSize_ : size_ + (orgSize_ - size_) * 0.2f;
  Show(left);
}

// --- The station

void SpinnerController::Fields(FieldVisitor& f) {
  f("spinSound", spinSound), f("breakSound", breakSound), f("SpinnerSplats", SpinnerSplats);
}
void SpinnerController::OnStart() {
  Station::OnStart();
  for (const Ref<SpinnerSplat>& splat : SpinnerSplats) splat->Owner().SetActive(false);
}

void SpinnerController::OnFrame() {
  const float speed = SpinWheel::Instance()->Percent;
  float& motion = bc->StatusData().Motion;
  // At rest the motion is left alone instead of being pulled to zero from here.
  if (speed != 0) motion = MoveTowards(motion, 100 * speed, 30 * Time::DeltaTime());
  if (!bc->IsGas()) ThrowSplats(speed);
  Sound(speed);
}

void SpinnerController::ThrowSplats(float speed) {
  // A sudden drop counts as not spinning, even above 0.4: from 0.9 to 0.6 within a frame fails,
  // since 0.6 isn't above 0.7.
  const bool spins = speed >= 0.4f && (speed >= 1 || speed > lastSpin_ - 0.2f);
  lastSpin_ = speed;
  std::vector<SpinnerSplat*> pool;
  for (const Ref<SpinnerSplat>& splat : SpinnerSplats) {
    splat->CoolDown = !spins;
    if (!splat->Owner().ActiveSelf()) pool.push_back(&*splat);
  }
  if (!spins) return;
  splatTime_ -= Time::DeltaTime() * speed;
  if (splatTime_ >= 0) return;
  Log::Info("[Periodo] Splats left: " + std::to_string(pool.size()));
  // Set before the pool is checked, so an empty pool also waits for its next turn.
  splatTime_ = Random::Range(0.2f, 0.8f);
  if (pool.empty()) return;
  SpinnerSplat& splat = *pool[static_cast<size_t>(Random::Range(0, static_cast<int>(pool.size())))];
  splat.Setup(bc->MainDescription->BlobColor, bc->MainDescription->Wet);
  splat.Owner().SetActive(true);
}

void SpinnerController::Sound(float speed) {
  if (speed <= 0.05f) {
    spinSound->Stop();
  } else {
    if (!spinSound->IsPlaying()) {
      spinSound->SetPitch(0.95f);
      spinSound->Play();
    }
    // Pitch climbs by at most 1 a second but drops at once with the speed; from 0.95 to the full 3
    // it needs about two seconds.
    spinSound->SetPitch(std::min(0.95f + 2.05f * speed, spinSound->Pitch() + Time::DeltaTime()));
    spinSound->SetVolume(1.1f * (speed - 0.05f));
  }
  if (!SpinWheel::Instance()->isBreaking) return breakSound->Stop();
  if (!breakSound->IsPlaying()) {
    breakSound->SetTime(std::min(Random::Value(), breakSound->Clip()->Length() * 0.9f));
    breakSound->Play();
  }
  breakSound->SetPitch(0.9f + 0.2f * speed);
  breakSound->SetVolume(0.5f * std::min(speed + 0.3f, 1.0f));
}

}  // namespace Periodo
