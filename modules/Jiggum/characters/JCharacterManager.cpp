/*
 * Sets up the records, builds a controller for each one whose CurrentRealm is the given realm, and
 * finds out who stands where. FindRoom works on the records alone, so it needs no controllers.
 */
#include "modules/Jiggum/characters/JCharacterManager.h"

using namespace engine;

namespace Jiggum {

JCharacterManager::JCharacterManager() {
  for (int32_t i = 0; i < static_cast<int32_t>(CHARACTER_COUNT); ++i) {
    JCharacter& character = Characters[static_cast<size_t>(i)];
    character.CharacterID = i;
    // Side by side, two apart: x is -2, 0 and 2.
    character.Position = {static_cast<float>(i - 1) * 2, 0};
  }
}

void JCharacterManager::UpdateLoadedCharactersForRealm(Realm& realm) {
  for (size_t i = 0; i < CHARACTER_COUNT; ++i) {
    // Destroys the old controller even if the character stays here. Pointers to it, such as the
    // one a view holds, are dead afterwards and have to be set again.
    CharacterControllers_[i].reset();
    if (Characters[i].CurrentRealm != realm.Id) continue;
    CharacterControllers_[i] = std::make_unique<JCharacterController>(Characters[i], realm);
  }
}

bool JCharacterManager::IsAnybodyIn(const Rect& area) const {
  bool found = false;
  // Those hidden in a pipe don't count, as they take up no room outside.
  VisitLoaded([&](const JCharacterController& character) {
    found |= !character.IsHidden() && character.Bounds().Overlaps(area);
  });
  return found;
}

void JCharacterManager::FindRoom(Realm& realm) {
  // Goes up to the next whole height until nothing is hit: 2.4 becomes 3, then 4. The test is made
  // 0.001 higher, so the ground it just touches doesn't lift it. Less than 3 below the top of the
  // world it gives up, even if it is still inside something.
  for (JCharacter& character : Characters)
    while (character.CurrentRealm == realm.Id &&
           character.Position.y + 3 < CollisionSystem::kWorldBounds.YMax() &&
           realm.collisions.HitTest(
               Moved(JCharacterController::kFullBounds, character.Position + Vector2(0, 0.001f))))
      character.Position.y = std::floor(character.Position.y) + 1;
}

}  // namespace Jiggum
