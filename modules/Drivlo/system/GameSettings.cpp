/*
 * Holds the driven car in static state, so other code can reach its body, tracks and touch input
 * without a reference to it. OnCreate picks the car by the name chosen in the menu, and the
 * lookups give an empty reference while there is no car.
 */
#include "modules/Drivlo/system/GameSettings.h"

#include "engine/physics3d/Rigidbody3D.h"
#include "framework/mirelaudio/AudioManager.h"
#include "modules/Drivlo/car/CarInputTouch.h"
#include "modules/Drivlo/car/CarTracks.h"
#include "modules/Drivlo/editor/Editor.h"
#include "modules/Drivlo/music/MusicPlayer.h"
#include "modules/Drivlo/world/CollissionAudio.h"
#include "toolkit/visit/Visit.h"

using namespace engine;

namespace Drivlo {

void QVGameSettings::OnCreate() {
  for (const Ref<SceneObject>& car : m_Cars) {
    // With no name chosen the first car is taken. A name that fits none of them leaves them all
    // inactive.
    bool chosen = chosenPlayerObjectName.empty() ? car == m_Cars[0] : car->Name() == chosenPlayerObjectName;
    car->SetActive(chosen);
    if (chosen) setCar(car);
  }
}

Ref<Rigidbody3D> QVGameSettings::CarBody() {
  return activeCar ? activeCar->Get<Rigidbody3D>() : Ref<Rigidbody3D>();
}
// True once the car is tilted by more than 90 degrees.
bool QVGameSettings::CarUpsideDown() { return activeCar && activeCar->Up().y < 0; }
Ref<QVCarExternalInputTouch> QVGameSettings::CarInputTouch() {
  return activeCar ? activeCar->Get<QVCarExternalInputTouch>() : Ref<QVCarExternalInputTouch>();
}
Ref<Drivlo::CarTracks> QVGameSettings::CarTracks() {
  return activeCar ? activeCar->Get<Drivlo::CarTracks>() : Ref<Drivlo::CarTracks>();
}

Ref<AudioClip> QVGameSettings::Sound(const std::string& name) {
  return Toolkit::Visit::Load<AudioClip>(name + ".tune");
}

void QVGameSettings::Play(const std::string& sound, float volume, float pitch) {
  Ref<MirelAudio::AudioManager> manager = MirelAudio::AudioManager::Instance();
  Ref<MirelAudio::AudioPlayer> player =
      manager ? manager->Play(Sound(sound)) : Ref<MirelAudio::AudioPlayer>();
  if (player) {
    player->Source().SetVolume(volume);
    player->Source().SetPitch(pitch);
  }
}

void QVGameSettings::CleanStaticObjects() {
  activeCar = nullptr;
  // With the name cleared, the next visit starts with the first car again unless the menu chooses.
  chosenPlayerObjectName.clear();
  QVEditor::CleanStaticObjects();
  MusicPlayer8bars::CleanStaticObjects();
  CollissionAudio::CleanStaticObjects();
}

}  // namespace Drivlo
