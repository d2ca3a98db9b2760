/*
 * Turns the speedometer's hand with the train's speed and answers touches on things in and on the
 * locomotive. Both a new speed and a tap stop a running shake before they move the hand, so that
 * two writers don't fight over its angle. The sounding things listen for touches only while their
 * own view is shown; a subclass gives just the view and the sound.
 */
#include "modules/Tracklet/cab/CabInstruments.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Random.h"
#include "engine/scene/World.h"
#include "modules/Tracklet/cameras/CameraController.h"
#include "modules/Tracklet/game/Messenger.h"
#include "modules/Tracklet/game/Utils.h"
#include "modules/Tracklet/train/TrainController.h"
#include "toolkit/motion/Tweens.h"

using namespace engine;
using namespace Toolkit;

namespace Tracklet {

static constexpr const char* kShake = "handShakeRotate";

void SpeedometerController::OnCreate() {
  trainCtrl_ = World::FindFirst<TrainController>(Inactive::kInclude);
  TouchManager::AddListener(TouchPriority::TrainControls, this);
  Messenger<float>::addListener(MessageType::StopAtTime, {this, &SpeedometerController::OnStopAtTime});
  SetHand(0);
}
void SpeedometerController::OnFrame() {
  // Only a change moves the hand; setting it each frame would stop a shake at once.
  if (trainCtrl_->TrainSpeed != lastSpeed_) SetHand(lastSpeed_ = trainCtrl_->TrainSpeed);
}
void SpeedometerController::SetHand(float speed) {
  Tweens::Of(*hand).Stop(kShake);
  Vector3 angles = hand->LocalEulerAngles();
  // Speed 0 gives -20 degrees, 0.5 gives 91.5 and 1 gives 203.
  hand->SetLocalEulerAngles({angles.x, minHandRot_ + (maxHandRot_ - minHandRot_) * speed, angles.z});
}
bool SpeedometerController::OnTap(Vector2 position) {
  if (*CameraController::currentCameraType != CameraType::FirstPerson ||
      !Utils::RaycastHits(Owner(), position))
    return false;
  Tweens& tweens = Tweens::Of(*hand);
  tweens.Stop(kShake);
  float rest = minHandRot_ + (maxHandRot_ - minHandRot_) * trainCtrl_->TrainSpeed;
  tweens.Run({kShake, 0.7f, 0, Easing::kLinear, EaseSide::kIn},
             {this, [this, rest](float share) {
                // Four swings about the resting angle that die away: at share 1/16 the hand is
                // about 14 degrees off, at 1 it is back at rest.
                hand->SetLocalEulerAngles({0, rest + 15 * std::sin(share * kPi * 8) * (1 - share), 0});
              }});
  Utils::Play("Sounds/tick1", 0.5f, 1.3f);
  return true;
}

// --- Things that sound

void SoundingThing::OnCreate() {
  Messenger<std::string>::addListener(MessageType::OnActiveCameraChanged,
                                      {this, &SoundingThing::OnActiveCameraChanged});
  // One that the view itself has woken.
  OnActiveCameraChanged(CameraController::currentCameraType);
}
// A fixed camera's type matches neither view in use here, so the switch on the roof doesn't answer
// while one is shown.
void SoundingThing::OnActiveCameraChanged(std::string type) {
  if (type == view_)
    TouchManager::AddListener(TouchPriority::GUIControls, this);
  else
    TouchManager::RemoveListener(this);
}
bool SoundingThing::IsUnder(Vector2 position) const { return Utils::PickObject(position) == &Owner(); }
bool SoundingThing::OnFingerDown(int, Vector2 position) {
  if (!IsUnder(position)) return false;
  Ref<AudioSource> source = Get<AudioSource>();
  // The finger is still taken, but Touched() isn't asked, so what it posts isn't repeated while
  // the sound plays.
  if (source->IsPlaying()) return true;
  source->SetClip(Utils::Sound(Touched()));
  source->Play();
  Tweens& tweens = Tweens::Of(Owner());
  if (!tweens.IsRunning("hop")) tweens.Punch({"hop", 0.6f}, {0, 0.08f, 0});
  return true;
}

TeaCupController::TeaCupController() : SoundingThing(CameraType::FirstPerson) {}
std::string TeaCupController::Touched() { return "Sounds/slurp" + std::to_string(Random::Range(1, 4)); }

TriggerController::TriggerController() : SoundingThing(CameraType::ThirdPerson) {}
std::string TriggerController::Touched() {
  Messenger<>::postMessage(MessageType::TriggerController);
  return "Sounds/btn_flip";
}

}  // namespace Tracklet
