#pragma once
// What the clinic knows during one visit, and the ways between its rooms. Each scene has one.
#include <map>
#include <string>

#include "engine/audio/AudioClip.h"
#include "engine/core/Fields.h"
#include "engine/scene/Component.h"
#include "modules/Critterdoc/systems/Game_Controller.h"

namespace Before {

class Game_Controller : public engine::Component {
 public:
  static inline std::string& SelectedCharacter = Critterdoc::Game_Controller::SelectedCharacter;
  static inline std::map<std::string, bool>& HealedAnimal = Critterdoc::Game_Controller::HealedAnimal;
  static inline float WaitingRoomCameraSpot = 0;
  static inline bool newGameStarted = true;
  static void CleanUpGame();
  static void SwitchScene(const std::string& scene);  // no finger does anything until it is there

  void Fields(engine::FieldVisitor& f) override;
  void OnEnable() override;
  void OnStart() override;
  void GoHome();
  void Play();  // a new game
};

void Play(const engine::Ref<engine::AudioClip>& sound);

}  // namespace Before
