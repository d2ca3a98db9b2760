#include "modules/Jiggum/characters/JCharacter.h"

namespace Jiggum {

std::span<const engine::EnumName> EnumNames(JCharacterId) {
  static constexpr engine::EnumName names[] = {
      {"Pembit", PEMBIT}, {"Quib", QUIB}, {"Swoopit", SWOOPIT}, {"None", NONE}};
  return names;
}

void JCharacter::Write(engine::ByteWriter& w) const {
  w.Raw(CharacterID);
  w.Raw(Position.x);
  w.Raw(Position.y);
  w.Raw(HorizontalDirection);
  w.Raw(CurrentRealm);
  w.Byte(IsOnMovingPlatform);
  if (IsOnMovingPlatform) {
    w.Raw(int32_t{MovingObjectPosition.x});
    w.Raw(int32_t{MovingObjectPosition.y});
  }
}

void JCharacter::Read(Toolkit::SavedData& saved, int32_t version) {
  if (version > 1) CharacterID = saved.Raw<int32_t>();
  Position.x = saved.Raw<float>();
  Position.y = saved.Raw<float>();
  HorizontalDirection = saved.Raw<float>();
  CurrentRealm = version > 1 ? saved.Raw<int32_t>() : 1;
  IsOnMovingPlatform = version > 4 && saved.Raw<uint8_t>() != 0;
  if (!IsOnMovingPlatform) return;
  MovingObjectPosition.x = saved.Raw<int32_t>();
  MovingObjectPosition.y = saved.Raw<int32_t>();
}

const JCharacterBlueprint& JCharacterBlueprint::Of(int32_t id) {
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
