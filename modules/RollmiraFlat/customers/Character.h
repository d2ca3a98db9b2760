/*
 * Declares the customer, whose visit runs in coroutines while others steer it through a few calls.
 * EnterRestaurant() starts a visit, LeaveRestaurant() just asks for its end, and the state tells
 * the manager whether the customer can be served.
 */
#pragma once
// A customer: comes through the door, greets at the fridge, sits down, waits, eats, shows how it tastes, and
// leaves when it's full.
#include "modules/RollmiraFlat/customers/Face.h"
#include "modules/RollmiraFlat/game/Jelly.h"
#include "modules/RollmiraFlat/game/Touchable.h"

namespace RollmiraFlat {

class BackgroundDoor;
class Food;
class ServingStation;

enum class CharacterID { None, Character_A, Character_B, Character_C };
std::span<const engine::EnumName> EnumNames(CharacterID);
// The stages stand in the order of a visit. IsLeavingRestaurant() compares with >=, so a new stage
// has to go in at its right place.
enum class CharacterSate {
  None,
  Entering,
  WaitingAtFridge,
  MovingToServing,
  WaitingForFood,
  Eating,
  Exiting,
  Exited
};

class Character : public Touchable {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Tick() override;
  void EnterRestaurant();
  void LeaveRestaurant() { shouldLeave_ = true; }
  void PlateEnterOnConveyorBelt(bool isEmpty);
  bool IsAtServing() const {
    return state_ == CharacterSate::WaitingForFood || state_ == CharacterSate::Eating;
  }
  // True from the request on, even while the customer still sits at the table, until the next
  // EnterRestaurant() clears the flag.
  bool IsLeavingRestaurant() const { return shouldLeave_ || state_ >= CharacterSate::Exiting; }
  engine::Ref<Touchable> TakeTouch(engine::Vector2 at) override;
  int TouchOrder() const override { return Order::kCounter - 5; }

  CharacterID characterID = CharacterID::None;
  engine::Ref<Face> face;

 private:
  engine::Routine Visit();
  engine::Routine Greet();
  engine::Routine WaitForFood();
  engine::Routine IdleBreak();
  engine::Routine WalkTo(float x);
  engine::Routine Eat();
  engine::Routine EatStack(std::vector<engine::Ref<Food>> stack);
  engine::Routine Chew(float seconds);
  engine::Routine React(CharacterFoodNormalReaction reaction);
  engine::Routine BreatheFire();
  engine::Routine PutPlateAway();
  engine::Routine MoveHand(engine::Vector2 to, float seconds);
  engine::Routine Move(float seconds, float hop, float shake);
  void ShowPlateReaction(CharacterPlateReaction reaction);
  bool IsBelyFull() const;
  engine::Ref<ServingStation> servingStation;
  engine::Ref<BackgroundDoor> backgroundDoor;
  engine::Ref<engine::SceneObject> hand, phone;
  // Places along x, in the parent's space.
  float doorPosition = -3.4f, fridgePosition = 3, servingPosition = 52;
  int bellyLimit = 30;

  CharacterSate state_ = CharacterSate::None;
  Jelly jelly_;
  // Seconds of waiting until the next idle break.
  float untilBreak_ = 12;
  int itemsInBelly_ = 0;
  // Isn't reset between visits, so naps and photos go on taking turns.
  size_t idleBreak_ = 0;
  bool shouldLeave_ = false, hurries_ = false;
};

}  // namespace RollmiraFlat
