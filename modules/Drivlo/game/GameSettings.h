#pragma once
// What the whole toy knows: the car that is driven, the music, and what the menu has chosen for the world.
#include <string>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/scene/Component.h"
#include "toolkit/visit/Visit.h"

namespace engine {
class AudioClip;
class AudioSource;
class Camera;
class MeshRenderer;
class Rigidbody3D;
}  // namespace engine

namespace Drivlo {

class CarTracks;
class MusicPlayer8bars;
class QVCarExternalInputTouch;
class QVFlightControl;

class QVGameSettings final : public engine::Component {
 public:
  using Clips = std::vector<engine::Ref<engine::AudioClip>>;
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void setCar(const engine::Ref<engine::SceneObject>& car);

  static const engine::Ref<engine::SceneObject>& ActiveCar() { return activeCar_; }
  static const engine::Ref<engine::MeshRenderer>& ActiveCarRenderer() { return activeCarRenderer_; }
  static engine::Ref<engine::Rigidbody3D> CarBody();
  static engine::Ref<QVCarExternalInputTouch> CarInputTouch();
  static engine::Ref<Drivlo::CarTracks> CarTracks();
  static engine::Ref<QVFlightControl> CarFlight();
  static bool CheckUpsideDown() { return carUpsideDown_; }
  static void SetUpsideDown(bool value) { carUpsideDown_ = value; }
  static engine::Ref<engine::Camera> ActiveCamera();

  // For sounds that are heard once; each one has a voice of its own.
  static const engine::Ref<engine::AudioSource>& audioSource() { return myAudioSource_; }
  static engine::Ref<engine::AudioClip> GetCollissionSound(bool isHard);
  // "Sounds/horn", once; silent when there is no such sound.
  static void Play(const std::string& sound, float volume = 1, float pitch = 1);
  static engine::Ref<engine::AudioClip> Sound(const std::string& name);
  // Once, from a place, as long as its object lives.
  static void PlayAt(const engine::Ref<engine::AudioClip>& clip, engine::SceneObject& parent,
                     const engine::Vector3& position, float volume, float pitch);

  static inline Toolkit::PerVisit<std::string>
      chosenPlayerObjectName;                              // "CarWithCharacter" or "CarWithCharacter2"
  static inline Toolkit::PerVisit<bool> introDone;         // the menu's start button was used
  static inline Toolkit::PerVisit<bool> bHasLoadedAssets;  // the menu has begun once
  static inline engine::Ref<MusicPlayer8bars> musicPlayer;
  static inline engine::Ref<QVGameSettings> currentGameSettings;

 private:
  static inline engine::Ref<engine::SceneObject> activeCar_;
  static inline engine::Ref<QVCarExternalInputTouch> carInputTouch_;
  static inline engine::Ref<engine::MeshRenderer> activeCarRenderer_;
  static inline engine::Ref<engine::AudioSource> myAudioSource_;
  static inline Toolkit::PerVisit<bool> carUpsideDown_;
  Clips collisionSoundsSoft, collisionSoundsHard;
};

// Makes one of each ahead of time, far above the world, so that the first one that a child takes is there at
// once.
class QVPreloadObjects final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_PreloadThese", PreloadThese); }
  void OnStart() override { StartRoutine(Preload()); }

 private:
  engine::Routine Preload();
  std::vector<std::string> PreloadThese;
};

}  // namespace Drivlo
