#pragma once
// Customers come one after the other, always in the same order: when one leaves, the next is at the door.
#include "modules/Rollmira/customers/Character.h"
#include "modules/Rollmira/room/Room.h"

namespace Rollmira {

class CharacterManager final : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("characters", characters), f("backgroundDoor", backgroundDoor);
  }
  void Setup() override;
  void LateSetup() override;
  const engine::Ref<Character>& GetActiveCharacter() const { return characters[characterIndex_]; }
  bool IsAtServing() const;
  void ActivateNewCharacter();
  void LeaveRestaurant() { GetActiveCharacter()->LeaveRestaurant(); }

  engine::Ref<BackgroundDoor> backgroundDoor;

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  std::vector<engine::Ref<Character>> characters;
  size_t characterIndex_ = 0;
};

}  // namespace Rollmira
