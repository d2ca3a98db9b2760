/*
 * Turns the train's speed into sounds and particles. update stores the speed and sets smoke and
 * wind from it, doPoof adds a puff at each call, and OnFrame compares the speed with that of the
 * frame before to work the brakes. Sitting in the cab makes wind and puffs quieter. OnCreate finds
 * the sources and particle systems by path, so those names in the scene must stay.
 */
#include "modules/Tracklet/sounds/TrainSoundController.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Fields.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/particles/ParticleSystem.h"
#include "modules/Tracklet/cameras/CameraController.h"
#include "modules/Tracklet/game/Utils.h"

using namespace engine;

namespace Tracklet {

static bool InCab() { return *CameraController::currentCameraType == CameraType::FirstPerson; }

void TrainSoundController::Fields(FieldVisitor& f) {
  f.Operation("doPoof", this, &TrainSoundController::doPoof);
}

void TrainSoundController::OnCreate() {
  Ref<SceneObject> particles = Utils::Find("/Train/locomotive_joint/TrainParticleGrp"),
                   sounds = Utils::Find("/Train/locomotive_joint/TrainSounds");
  auto system = [&](const char* name) { return particles->FindChild(name)->Get<ParticleSystem>(); };
  auto source = [&](const char* name) { return sounds->FindChild(name)->Get<AudioSource>(); };
  sparksRight_ = system("Sparks Right");
  sparksLeft_ = system("Sparks Left");
  stopSmokeLeft_ = system("Stop Smoke Left");
  stopSmokeRight_ = system("Stop Smoke Right");
  constantSmoke_ = system("Constant Smoke");
  smokeBurst_ = system("Smoke Burst");
  railSS_ = source("RailSounds");
  breakSS_ = source("BreakSound");
  windSS_ = Utils::Find("/AtmosphereSounds/wind")->Get<AudioSource>();
}

void TrainSoundController::update(float trainSpeed) {
  trainSpeed_ = trainSpeed;
  trainStopped(trainSpeed);
  // Cut off at 1, because the smoke formulas are made for a share: above 1.2 the lifetime would
  // fall below zero.
  updateConstantSmoke(std::min(trainSpeed, 1.0f));
  updateWindVolume(std::min(trainSpeed, 1.0f));
}

// Hisses once for each stop. Speed 0.5 clears the flag, 0.05 then plays and sets it, and further
// slow calls return early until the train has again gone faster than 0.09.
void TrainSoundController::trainStopped(float speed) {
  if (speed > 0.09f) havePlayedStopSmoke_ = false;
  if (speed >= 0.09f || std::exchange(havePlayedStopSmoke_, true)) return;
  stopSmokeLeft_->Play();
  stopSmokeRight_->Play();
  Utils::Play("Sounds/train_stopped", railSS_);
}

// Standing still gives 3 slow puffs a second that live 1.5 seconds; full speed gives 15 fast ones
// that live 0.25.
void TrainSoundController::updateConstantSmoke(float s) {
  constantSmoke_->main.startSpeed = 2 + 18 * s;
  constantSmoke_->main.startLifetime = 1.5f - 1.25f * s;
  constantSmoke_->main.gravityModifier = 3.5f * s;
  constantSmoke_->emission.rateOverTime = 3 + 12 * s;
}

void TrainSoundController::updateWindVolume(float s) {
  // At full speed 0.35 outside and 0.0875 in the cab; 0.04 remains even at rest.
  windSS_->SetVolume(std::max(0.04f, s * 0.35f * (InCab() ? 0.25f : 1)));
}

void TrainSoundController::doPoof() {
  float s = trainSpeed_, pitch = (0.87f + 0.19f * s) * (InCab() ? 0.9f : 1);
  Utils::Play("Sounds/train_poof", (0.4f + 0.2f * s) * (InCab() ? 0.55f : 1), pitch);
  // One puff in eight, on average, starts a rail sound, and only when the last has ended. It takes
  // the puff's pitch.
  if (!railSS_->IsPlaying() && Random::Range(0.0f, 8.0f) < 1) {
    railSS_->SetPitch(pitch);
    // The upper end is left out, so the clips are 1 to 4.
    railSS_->SetClip(Utils::Sound("Sounds/train_rail_" + std::to_string(Random::Range(1, 5))));
    railSS_->Play();
  }
  smokeBurst_->Play();
}

// --- The brakes are heard while the speed falls by more than half a percent a frame

void TrainSoundController::OnFrame() {
  float s = trainSpeed_;
  // From 0.50 to 0.49 is a fall of about 2%, so the brakes are fed. The test for s > 0 comes
  // first, as the speed is divided by.
  if (s > 0 && s < updatedLastTrainSpeed_ && updatedLastTrainSpeed_ / s - 1 > 0.005f)
    FeedBrake(s * 0.3f);
  else if (s == 0 || Time::Now() - breakSoundStartTime_ >= 0.2)
    FeedBrake(0);
  updatedLastTrainSpeed_ = s;
}

// Starts, adjusts or stops sound and sparks together. Only an audible amount renews the start
// time, which OnFrame measures the 0.2 seconds from.
void TrainSoundController::FeedBrake(float amount) {
  float volume = std::min(amount * 0.45f, 0.6f);
  if (volume < 1e-5f) volume = 0;
  if (volume == 0 && !breakSS_->IsPlaying()) return;
  breakSS_->SetVolume(volume);
  if (volume == 0) {
    breakSS_->Stop();
    sparksLeft_->Stop();
    sparksRight_->Stop();
    return;
  }
  breakSoundStartTime_ = Time::Now();
  if (!breakSS_->IsPlaying()) {
    breakSS_->Play();
    sparksLeft_->Play();
    sparksRight_->Play();
  }
}

}  // namespace Tracklet
