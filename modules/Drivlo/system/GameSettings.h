#pragma once
// What the whole toy knows: the car that is driven, and what the menu has chosen for the world.
#include <string>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/scene/Component.h"

namespace engine {
class AudioClip;
class Rigidbody3D;
}  // namespace engine

namespace Drivlo {

class CarTracks;
class QVCarExternalInputTouch;

class QVGameSettings final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_Cars", m_Cars); }
  void OnCreate() override;  // of the cars in the scene only the chosen one stays
  void setCar(const engine::Ref<engine::SceneObject>& car) { activeCar = car; }

  static const engine::Ref<engine::SceneObject>& ActiveCar() { return activeCar; }
  static engine::Ref<engine::Rigidbody3D> CarBody();
  static bool CarUpsideDown();
  static engine::Ref<QVCarExternalInputTouch> CarInputTouch();
  static engine::Ref<Drivlo::CarTracks> CarTracks();
  // "Sounds/horn", once; silent when there is no such sound.
  static void Play(const std::string& sound, float volume = 1, float pitch = 1);
  static engine::Ref<engine::AudioClip> Sound(const std::string& name);
  static void CleanStaticObjects();

  static inline std::string chosenPlayerObjectName;  // "CarWithCharacter" or "CarWithCharacter2"

 private:
  static inline engine::Ref<engine::SceneObject> activeCar;
  std::vector<engine::Ref<engine::SceneObject>> m_Cars;
};

}  // namespace Drivlo
