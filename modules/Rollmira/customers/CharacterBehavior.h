#pragma once
// What a customer is about: it comes in, greets, waits at the fridge as long as the child is there, sits
// down, eats one stack after the other, and leaves when it is full or asked to.
#include "modules/Rollmira/customers/CharacterSubComponent.h"
#include "modules/Rollmira/customers/Taste.h"
#include "modules/Rollmira/serving/Meal.h"

namespace Rollmira {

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

class CharacterBehavior final : public CharacterSubComponent {
 public:
  void Fields(engine::FieldVisitor& f) override { f("idleBreakRange", idleBreakRange); }
  void Tick() override;

  void EnterRestaurant();
  void LeaveRestaurant();
  void ResetCharacter();
  void PokeAtServingStation();
  void PlateEnterOnConveyorBelt(bool isEmpty);
  void CancelReactToPlateEneter();

  bool IsInRestaurant() const { return state_ != CharacterSate::None && state_ != CharacterSate::Exited; }
  bool IsAtServing() const {
    return state_ == CharacterSate::WaitingForFood || state_ == CharacterSate::Eating;
  }
  bool IsLeavingRestaurant() const { return shouldLeave_ || state_ >= CharacterSate::Exiting; }
  bool HaveExited() const { return !IsInRestaurant() || isExitingThroughDoor_; }

  // --- Called by its clips
  void PickUpFoodStarted() { havePickedUpFood_ = true; }
  void PickUpFoodFromPlate();
  void SpawnFoodParticles();
  void PutChopstickDownDone();
  void IdleToWalkDone();
  void EnterGreetingStopDone();
  void CharacterSitDownStarted();
  void SitDownDone();
  void StandUpDone();
  void ExitDone();
  void PlatePickUpGrab();
  void PlatePickUpDrop();
  void HidePickedUpFood();  // it is in the mouth

 private:
  void SwitchToState(CharacterSate state);
  bool MayCatchUp() const;
  void CatchUp();
  void TickWaitingAtFridge();
  void TickWaitingForFood();
  void TickEating();
  void SitDownAtStation();
  void Eat(Meal& meal);
  void DoFoodReaction();
  void SkippEatingFoodPieceWithoutPoke();
  void DestroyPickUpFood();
  void StopEating();
  void StandUpAndLeave();
  engine::Vector2 idleBreakRange{20, 40};
  CharacterSate state_ = CharacterSate::None;
  engine::Ref<Meal> meal_;
  Meal::Stack pickedUpFoodStack_;
  Meal::Plate pickedUpPlate_;
  std::vector<engine::Ref<FoodInstance>> crumbs_;  // of what it chews
  CharacterFoodReactions foodReactions_;
  float waitingAtFridgeTime_ = -1, chewedTime_ = -1, idleBreakCountDown_ = 0;
  bool isPickingUpFood_ = false, havePickedUpFood_ = false, shouldLeave_ = false,
       isExitingThroughDoor_ = false;
};

}  // namespace Rollmira
