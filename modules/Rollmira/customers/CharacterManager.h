#pragma once
// Customers come one after the other, always in the same order: when one leaves, the next is at the door.
#include "modules/Rollmira/customers/Character.h"
#include "modules/Rollmira/room/BackgroundDoor.h"
#include "modules/Rollmira/serving/ServingChair.h"
#include "toolkit/touch/RoradeVoriz.h"

namespace Rollmira {

class CharacterManager final : public Toolkit::MasterBehaviour {
 public:
  using Guest = engine::Ref<Character>;
  void Fields(engine::FieldVisitor& f) override {
    f("characters", characters), f("backgroundDoor", backgroundDoor), f("servingChair", servingChair);
  }
  void Setup() override;
  void LateSetup() override;
  const std::vector<Guest>& GetCharacters() const { return characters; }
  const Guest& GetActiveCharacter() const { return activeCharacter_; }
  Guest GetLeavingCharacter() const;  // may be none
  bool IsAtServing() const;
  void ActivateNewCharacter(const Guest& previousCharacter);  // who is on the way out
  void DeactivatePreviusCharacter();
  void LeaveRestaurant() { GetActiveCharacter()->LeaveRestaurant(); }

  engine::Ref<BackgroundDoor> backgroundDoor;
  engine::Ref<ServingChair> servingChair;

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  void StartActiveCharacter();
  std::vector<Guest> characters;
  Guest activeCharacter_, previousCharacter_;
  size_t characterIndex_ = 0;
};

}  // namespace Rollmira
