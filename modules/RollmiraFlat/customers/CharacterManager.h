#pragma once
// Customers come one after the other, always in the same order: when one leaves, the next is at the door.
#include "modules/RollmiraFlat/customers/Character.h"
#include "modules/RollmiraFlat/stations/Station.h"

namespace RollmiraFlat {

class CharacterManager : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override { f("characters", characters); }
  void LateSetup() override;
  const engine::Ref<Character>& GetActiveCharacter() const { return characters[characterIndex_]; }
  bool IsAtServing() const;
  void ActivateNewCharacter();
  void LeaveRestaurant() { GetActiveCharacter()->LeaveRestaurant(); }
  void PlateEnterOnConveyorBelt() { GetActiveCharacter()->PlateEnterOnConveyorBelt(false); }
  void ReactToEmptyPlate() { GetActiveCharacter()->PlateEnterOnConveyorBelt(true); }

 private:
  std::vector<engine::Ref<Character>> characters;
  size_t characterIndex_ = 0;
};

// The customer looks over the edge of the table, when somebody works there.
class Peeker : public Touchable {
 public:
  void Fields(engine::FieldVisitor& f) override { f("face", face), f("station", station); }
  void Tick() override;
  engine::Ref<Touchable> TakeTouch(engine::Vector2 at) override;
  int TouchOrder() const override { return Order::kCounter - 5; }

 private:
  engine::Ref<Face> face;
  engine::Ref<Station> station;
  Jelly jelly_;
  float up_ = 0, untilChange_ = 1.5f;
  bool peeks_ = false;
};

}  // namespace RollmiraFlat
