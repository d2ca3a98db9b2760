/*
 * Turns the train's speed into smoke, wind, puffs, brake noise and sparks. The speed comes in
 * through update, which sets smoke and wind at once and keeps the value for doPoof and OnFrame.
 * OnFrame finds braking by comparing it with the value of the frame before, and FeedBrake starts,
 * holds or ends noise and sparks together.
 */
#include "modules/Tracklet/train/TrainSoundController.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Fields.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/particles/ParticleSystem.h"
#include "modules/Tracklet/cameras/CameraController.h"
#include "modules/Tracklet/system/Utils.h"

using namespace engine;

namespace Tracklet {

static bool InCab() { return CameraController::currentCameraType == CameraType::FirstPerson; }

void TrainSoundController::Fields(FieldVisitor& f) {
  f.Operation("doPoof", this, &TrainSoundController::doPoof);
}

void TrainSoundController::OnCreate() {
  // Everything is found by its name in the scene and used at once, so these paths and children
  // have to exist.
  Ref<SceneObject> particles = Utils::Find("/Train/locomotive_joint/TrainParticleGrp"),
                   sounds = Utils::Find("/Train/locomotive_joint/TrainSounds");
  auto system = [&](const char* name) { return particles->FindChild(name)->Get<ParticleSystem>(); };
  auto source = [&](const char* name) { return sounds->FindChild(name)->Get<AudioSource>(); };
  sparksRight = system("Sparks Right");
  sparksLeft = system("Sparks Left");
  stopSmokeLeft = system("Stop Smoke Left");
  stopSmokeRight = system("Stop Smoke Right");
  constantSmoke = system("Constant Smoke");
  smokeBurst = system("Smoke Burst");
  railSS = source("RailSounds");
  breakSS = source("BreakSound");
  windSS = Utils::Find("/AtmosphereSounds/wind")->Get<AudioSource>();
}

void TrainSoundController::update(float trainSpeed) {
  trainSpeed_ = trainSpeed;
  trainStopped(trainSpeed);
  updateConstantSmoke(std::min(trainSpeed, 1.0f));
  updateWindVolume(std::min(trainSpeed, 1.0f));
}

void TrainSoundController::trainStopped(float speed) {
  if (speed > 0.09f) havePlayedStopSmoke = false;
  // exchange sets the flag and returns its old value, so the hiss comes once per fall below 0.09
  // and again only after the speed has been above it.
  if (speed >= 0.09f || std::exchange(havePlayedStopSmoke, true)) return;
  stopSmokeLeft->Play();
  stopSmokeRight->Play();
  Utils::Play("Sounds/train_stopped", railSS);
}

void TrainSoundController::updateConstantSmoke(float s) {
  constantSmoke->main.startSpeed = 2 + 18 * s;
  constantSmoke->main.startLifetime = 1.5f - 1.25f * s;
  constantSmoke->main.gravityModifier = 3.5f * s;
  constantSmoke->emission.rateOverTime = 3 + 12 * s;
}

void TrainSoundController::updateWindVolume(float s) {
  // Outside, the wind rises from a floor of 0.04 to 0.35; in the cab it reaches only 0.0875.
  windSS->SetVolume(std::max(0.04f, s * 0.35f * (InCab() ? 0.25f : 1)));
}

void TrainSoundController::doPoof() {
  float s = trainSpeed_, pitch = (0.87f + 0.19f * s) * (InCab() ? 0.9f : 1);
  Utils::Play("Sounds/train_poof", (0.4f + 0.2f * s) * (InCab() ? 0.55f : 1), pitch);
  // About one puff in eight brings a rail sound, and none cuts off a sound still playing on
  // railSS.
  if (!railSS->IsPlaying() && Random::Range(0.0f, 8.0f) < 1) {
    railSS->SetPitch(pitch);
    railSS->SetClip(Utils::Sound("Sounds/train_rail_" + std::to_string(Random::Range(1, 5))));
    railSS->Play();
  }
  smokeBurst->Play();
}

// --- The brakes are heard while the speed falls by more than half a percent a frame

void TrainSoundController::OnFrame() {
  float s = trainSpeed_;
  // A fall from 0.5 to 0.497 is 0.6 percent and counts. The test for s > 0 comes first because s
  // is the divisor. Noise outlasts the last such frame by 0.2 seconds, unless the train stands.
  if (s > 0 && s < updatedLastTrainSpeed && updatedLastTrainSpeed / s - 1 > 0.005f)
    FeedBrake(s * 0.3f);
  else if (s == 0 || Time::Now() - breakSoundStartTime >= 0.2)
    FeedBrake(0);
  updatedLastTrainSpeed = s;
}

void TrainSoundController::FeedBrake(float amount) {
  float volume = std::min(amount * 0.45f, 0.6f);
  if (volume < 1e-5f) volume = 0;
  // Already silent: OnFrame may ask for 0 on frame after frame.
  if (volume == 0 && !breakSS->IsPlaying()) return;
  breakSS->SetVolume(volume);
  if (volume == 0) {
    breakSS->Stop();
    sparksLeft->Stop();
    sparksRight->Stop();
    return;
  }
  breakSoundStartTime = Time::Now();
  if (!breakSS->IsPlaying()) {
    breakSS->Play();
    sparksLeft->Play();
    sparksRight->Play();
  }
}

}  // namespace Tracklet
