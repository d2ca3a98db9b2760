/*
 * Mixes the street, the kitchen and the door according to the station in use and the camera.
 * LateTick picks target values, eases outdoor_ and door_ towards them and renews the ambience
 * loops. OpenDoor and CloseDoor only read the eased door_, which has volume 0 until LateTick has
 * run.
 */
#include "modules/Rollmira/sounds/RestaurantAudioController.h"

#include "engine/core/Time.h"
#include "modules/Rollmira/cameras/CameraManager.h"
#include "modules/Rollmira/customers/CharacterManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/room/BackgroundDoor.h"
#include "modules/Rollmira/sounds/AudioHub.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "toolkit/sound/AudioManager.h"

using namespace engine;
using Toolkit::AudioManager;

namespace Rollmira {

void RestaurantAudioController::Fields(FieldVisitor& f) {
  f("audioMixer", audioMixer), f("outdoorAmbienceVolumeCurve", outdoorAmbienceVolumeCurve);
  f("outdoorAmbiencePanCurve", outdoorAmbiencePanCurve), f("doorVolumeCurve", doorVolumeCurve);
  f("doorPanCurve", doorPanCurve);
}

void RestaurantAudioController::OpenDoor() const {
  const RestaurantGeneral& sounds = TheGame().restaurantAudioHub->general;
  AudioManager::PlayEffect(sounds.doorOpen, door_.pan, door_.volume);
  AudioManager::PlayEffect(sounds.doorBellOpen, door_.pan, door_.volume);
}

void RestaurantAudioController::CloseDoor() const {
  const RestaurantGeneral& sounds = TheGame().restaurantAudioHub->general;
  AudioManager::PlayEffect(sounds.doorClose, door_.pan, door_.volume);
  AudioManager::PlayEffect(sounds.doorBellClose, door_.pan, door_.volume);
}

void RestaurantAudioController::LateTick() {
  constexpr float kShut = 351, kOpen = 16000;  // Hz that come in from the street
  float open = TheGame().characterManager->backgroundDoor->GetDoorOpenAmount();
  // The blend is linear in Hz, so a half-open door lets through about 8176. The name must match
  // the mixer's parameter.
  audioMixer->SetFloat("OutdoorAmbienceLowpassCutoffFreq", Lerp(kShut, kOpen, open));

  const StationManager& stations = *TheGame().stationManager;
  // These fixed values stay in force without a station or at a substation, where the camera
  // position is not consulted.
  Heard outdoor{0.2f, -0.3f}, door{0.4f, -0.3f};  // from over a cutting board
  if (stations.station && stations.station->setupType != StationSetupType::SubStation) {
    // The sign is flipped for the curves: a camera at x = -3 reads them at 3.
    float away = -TheGame().cameraManager->mainCamera->Owner().Position().x;
    outdoor = {outdoorAmbienceVolumeCurve(away), outdoorAmbiencePanCurve(away)};
    door = {doorVolumeCurve(away), doorPanCurve(away)};
  }
  if (stations.IsExitingRestaurant()) door.volume = 0;
  // Each frame covers a share of the remaining way, about 0.13 at 60 frames a second. The pairs
  // hold pointers, so the members themselves change.
  float share = 8 * Time::DeltaTime();
  for (auto [now, target] : {std::pair(&outdoor_, outdoor), std::pair(&door_, door)})
    *now = {Lerp(now->volume, target.volume, share), Lerp(now->pan, target.pan, share)};

  // This comes after the easing so that the door still fades out while the player leaves.
  if (stations.IsExitingRestaurant()) return;
  const RestaurantGeneral& sounds = TheGame().restaurantAudioHub->general;
  indoorSource_ = AudioManager::PlayLoop(sounds.indoorAmbience, indoorSource_);
  outdoorSource_ =
      AudioManager::PlayLoop(sounds.outdoorAmbience, outdoorSource_, outdoor_.pan, outdoor_.volume);
}

}  // namespace Rollmira
