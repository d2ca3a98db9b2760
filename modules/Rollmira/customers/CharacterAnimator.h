#pragma once
// Plays the customer's states: what the code wants are parameters of its animator, what happens in a state
// are events of its clips. Also moves food from the plate to the mouth, and plates from the belt to the pile.
#include "engine/animation/Animator.h"
#include "modules/Rollmira/customers/CharacterSubComponent.h"
#include "modules/Rollmira/customers/Taste.h"
#include "modules/Rollmira/serving/Meal.h"

namespace Rollmira {

class CharacterFace;

class CharacterAnimator final : public CharacterSubComponent {
 public:
  using Vector3 = engine::Vector3;
  using Place = engine::Ref<engine::SceneObject>;
  using Plate = engine::Ref<PresentationPlate>;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void LateTick() override;
  void ResetAnimator();

  // --- What it does
  bool Is(std::string_view state) const { return animator->Current().IsName(state); }
  bool IsWalking() const { return Is("walk_loop"); }
  bool IsIdeling() const { return Is("Idle_default_loop") || Is("Idle_poke_a") || Is("idle_break"); }
  bool IsNormalIdeling() const;
  bool IsChewing() const { return Is("chewing_loop"); }
  bool IsReactingToPlateEnter() const { return Is("react_plate_enter"); }
  bool IsUsingDoor() const { return Is("enter_greet_stop_to_idle") || Is("exit_restaurant_a"); }

  // --- What it shall do
  void SetTrigger(std::string_view name);
  void SetBool(std::string_view name, bool value);
  void SetFloat(std::string_view name, float value);
  void SetInteger(std::string_view name, int value);
  void Walk(std::string_view trigger);  // and goes on walking
  void Stop(std::string_view trigger);
  void IdleBreaker();
  void IdlePoke();
  void PokeWhileChewing();
  void SetPlateReaction(CharacterPlateReaction reaction);
  void SetFoodReaction(const CharacterFoodReactions& reactions);
  void ChewCompleted() { SetTrigger("chewingFinnishedTrigger"); }
  // For films, also without any food.
  void TriggerAnimation(CharacterFoodNormalReaction normalReaction, bool isSpicy);
  void TriggerPlateAnimation(CharacterPlateReaction reaction);

  // --- Food and plates
  void PickUpFoodFromPlate(const Meal::Stack& foodStack);
  void BiteFood() { isBiting_ = true; }  // it shrinks into the mouth
  void PickedUpFoodEaten();
  void GrabPlate(const Plate& plate);
  void DropPlate();

  // --- What its clips show
  void StartEarSmoke();
  void StartSweating();
  void CameraFlash(float forward);  // 1: towards its face
  void RattleChopstickHolder();
  void PickingUpChopsticksFromPocket();
  void PutingDownChopstickInPocket();
  void OpenDoor();
  void CloseDoor();
  void CloseDoorIfOpen();

  engine::Ref<engine::Animator> animator;
  engine::Ref<CharacterFace> face;
  Place mouthPivot, foodPivot, platePivot, phoneFlashPivot;
  float puttingPlateOnPileGrabTime = 0.2f, puttingPlateOnPileDropTime = 0.4f;

 private:
  void MoveFoodPivot();
  void CarryFood();
  void CarryPlate();
  void PlayOnPlate(bool grabs) const;
  std::vector<engine::Ref<engine::Animator>> animators_;  // its own and its chair's
  std::vector<Place> ears_;
  Meal::Stack pickedUpFoodStack_;
  Vector3 pickupFoodStartLocation_, pickupFoodStartScale_, foodPivotHome_, plateInHand_;
  engine::Quaternion plateTurnInHand_;
  Plate pickedUpPlate_;
  float pickedUpFoodTime_ = 0;
  int nextIdleBreakSelection_ = 0;
  bool isDoorOpen_ = false, isBiting_ = false;
};

// Calls the customer at the moments in which it grabs and drops its plate.
class CharacterPutPlateOnPile final : public engine::StateBehaviour {
 public:
  void OnStateEnter(engine::Animator& animator, const engine::AnimatorStateInfo&, int) override;
  void OnStateUpdate(engine::Animator& animator, const engine::AnimatorStateInfo&, int) override;

 private:
  float time_ = 0;
};

}  // namespace Rollmira
