/*
 * Supplies the characters' names and their fixed abilities and speeds, where only what differs
 * from the struct's defaults is set.
 */
#include "modules/Jiggum/characters/JCharacter.h"

namespace Jiggum {

std::span<const engine::EnumName> EnumNames(JCharacterId) {
  static constexpr engine::EnumName names[] = {
      {"Pembit", PEMBIT}, {"Quib", QUIB}, {"Swoopit", SWOOPIT}, {"None", NONE}};
  return names;
}

const JCharacterBlueprint& JCharacterBlueprint::Of(int32_t id) {
  // Built once, on the first call, then shared; at() throws for NONE, which is 3, and for negative
  // ids.
  static const std::array<JCharacterBlueprint, 3> blueprints = [] {
    std::array<JCharacterBlueprint, 3> all;
    all[PEMBIT].Ability = CharacterAbility::Punch;
    all[QUIB].Ability = CharacterAbility::Climb;
    all[QUIB].DefaultMovementSpeed = 50;
    all[QUIB].SkipLandMovementSpeed = 26;
    all[SWOOPIT].Ability = CharacterAbility::Fly;
    all[SWOOPIT].JumpForce = {45, 205};
    return all;
  }();
  return blueprints.at(static_cast<size_t>(id));
}

}  // namespace Jiggum
