/*
 * Keeps the driven car, the music player and the collision sounds within reach of everyone through
 * statics, plays sounds that are heard once, and makes templates ahead of use. OnCreate fills the
 * statics and calls setCar, which stores the car's renderer and touch input; its body, tracks and
 * flight are looked up anew on each call. Without a car those lookups give an empty reference, so
 * callers have to check.
 */
#include "modules/Drivlo/game/GameSettings.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Random.h"
#include "engine/physics3d/Rigidbody3D.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "framework/play/sounds/AudioManager.h"
#include "modules/Drivlo/car/CarInputTouch.h"
#include "modules/Drivlo/car/CarRig.h"
#include "modules/Drivlo/car/CarTracks.h"
#include "modules/Drivlo/car/FlightControl.h"
#include "modules/Drivlo/editor/Editor.h"
#include "modules/Drivlo/sounds/MusicPlayer.h"
#include "toolkit/visit/Visit.h"

using namespace engine;

namespace Drivlo {

void QVGameSettings::Fields(FieldVisitor& f) {
  f("m_CollisionSoundsSoft", collisionSoundsSoft), f("m_CollisionSoundsHard", collisionSoundsHard);
}

void QVGameSettings::OnCreate() {
  currentGameSettings = this;
  // The player is static and may already be there from an earlier scene. Then the scene's own
  // music object is not even looked for, and a new player is made when neither exists.
  if (!musicPlayer)
    if (Ref<SceneObject> music = World::Find("MusicEngine8Bars"))
      musicPlayer = music->Get<MusicPlayer8bars>();
  if (!musicPlayer) musicPlayer = MusicPlayer8bars::Make();
  setCar(World::FindWithTag("Player"));
  myAudioSource_ = Get<AudioSource>();
}

void QVGameSettings::setCar(const Ref<SceneObject>& car) {
  activeCar_ = car;
  if (!car) return;
  // Switched-off children are searched too, so the frame is found while it is hidden.
  Ref<CarFrame> frame = car->GetBelow<CarFrame>(Inactive::kInclude);
  activeCarRenderer_ = frame ? frame->Get<MeshRenderer>() : Ref<MeshRenderer>();
  carInputTouch_ = car->Get<QVCarExternalInputTouch>();
}

Ref<Rigidbody3D> QVGameSettings::CarBody() {
  return activeCar_ ? activeCar_->Get<Rigidbody3D>() : Ref<Rigidbody3D>();
}
Ref<QVCarExternalInputTouch> QVGameSettings::CarInputTouch() { return carInputTouch_; }
Ref<Drivlo::CarTracks> QVGameSettings::CarTracks() {
  return activeCar_ ? activeCar_->Get<Drivlo::CarTracks>() : Ref<Drivlo::CarTracks>();
}
Ref<QVFlightControl> QVGameSettings::CarFlight() {
  return activeCar_ ? activeCar_->Get<QVFlightControl>() : Ref<QVFlightControl>();
}
Ref<Camera> QVGameSettings::ActiveCamera() { return Camera::Main(); }

// --- Sounds

Ref<AudioClip> QVGameSettings::GetCollissionSound(bool isHard) {
  if (!currentGameSettings) return {};
  const Clips& clips =
      isHard ? currentGameSettings->collisionSoundsHard : currentGameSettings->collisionSoundsSoft;
  // An empty list gives no clip, and PlayAt accepts that silently.
  return clips.empty() ? Ref<AudioClip>()
                       : clips[static_cast<size_t>(Random::Range(0, static_cast<int>(clips.size())))];
}

Ref<AudioClip> QVGameSettings::Sound(const std::string& name) {
  return Toolkit::Visit::Load<AudioClip>(name + ".tune");
}

void QVGameSettings::Play(const std::string& sound, float volume, float pitch) {
  Ref<MirelAudio::AudioManager> manager = MirelAudio::AudioManager::Instance();
  Ref<MirelAudio::AudioPlayer> player =
      manager ? manager->Play(Sound(sound)) : Ref<MirelAudio::AudioPlayer>();
  // Volume and pitch are set on the player that comes back, after it was told to play. Without a
  // manager there is no player and nothing is heard.
  if (player) {
    player->Source().SetVolume(volume);
    player->Source().SetPitch(pitch);
  }
}

void QVGameSettings::PlayAt(const Ref<AudioClip>& clip, SceneObject& parent, const Vector3& position,
                            float volume, float pitch) {
  if (!clip) return;
  Ref<SceneObject> sound = SceneObject::Create("One shot audio", &parent);
  sound->SetPosition(position);
  Ref<AudioSource> source = sound->Add<AudioSource>();
  source->SetClip(clip);
  source->SetVolume(volume);
  source->SetPitch(pitch);
  source->Play();
  // The sound hangs below the parent and goes away with it; otherwise it is removed once the
  // clip's length has passed.
  DestroyAfter(&*sound, clip->Length());
}

// --- Ahead of time

Routine QVPreloadObjects::Preload() {
  constexpr float kEach = 0.05f;
  for (const std::string& name : PreloadThese) {
    // Each copy lives 0.05 s, as long as the wait that follows, so the templates are made one
    // after another and not in a single frame. A name without a template costs just the wait.
    if (Ref<SceneObject> prefab = Toolkit::Visit::Load<SceneObject>("things/" + name + ".template"))
      DestroyAfter(&*InstantiateAt(&*prefab, {0, 1000, 0}, {}), kEach);
    co_await Seconds(kEach);
  }
  // The editor runs this routine itself, so it does not depend on this object staying alive.
  if (QVEditor::activeEditor)
    QVEditor::activeEditor->StartRoutine(QVEditor::activeEditor->DeferredRefreshLists());
}

}  // namespace Drivlo
