#pragma once
// Holds the records of the three characters, and moves those that are in the realm that is seen.
#include <memory>

#include "modules/Jiggum/characters/JCharacterController.h"
#include "modules/Jiggum/world/Realm.h"

namespace Jiggum {

class JCharacterManager {
 public:
  static constexpr size_t CHARACTER_COUNT = 3;
  JCharacterManager();
  std::array<JCharacter, CHARACTER_COUNT> Characters;

  void UpdateLoadedCharactersForRealm(Realm& realm);
  JCharacterController* GetCharacterController(int32_t id) const {
    return CharacterControllers_.at(static_cast<size_t>(id)).get();
  }
  // Those that are here, in their order.
  template <class Visit>
  void VisitLoaded(Visit&& visit) const {
    for (const auto& controller : CharacterControllers_)
      if (controller) visit(*controller);
  }
  bool IsAnybodyIn(const engine::Rect& area) const;
  // Lifts those who would stand in something, so that nothing has to break for them.
  void FindRoom(Realm& realm);

 private:
  std::array<std::unique_ptr<JCharacterController>, CHARACTER_COUNT> CharacterControllers_;
};

}  // namespace Jiggum
