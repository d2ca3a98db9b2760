/*
 * Leads one customer through its visit: in at the door, a stop at the fridge, to the chair at the
 * belt, through its plates and out again. Tick handles the current state, while methods such as
 * EnterGreetingStopDone, StandUpDone and PlatePickUpGrab answer moments in the animation; both
 * move the visit on. Many steps therefore have two halves: a trigger starts a clip, and the method
 * for its end starts the next walk. meal_ is held from Eat to StopEating, and shouldLeave_ keeps
 * the wish to leave until the customer can get up.
 */
#include "modules/Rollmira/customers/CharacterBehavior.h"

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "modules/Rollmira/customers/CharacterManager.h"
#include "modules/Rollmira/effects/ParticleEffectsManager.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/fridge/Fridge.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Tracking.h"
#include "modules/Rollmira/game/Utils.h"
#include "modules/Rollmira/plating/PlatingFood.h"
#include "modules/Rollmira/serving/PlateStack.h"
#include "modules/Rollmira/stations/StationKinds.h"
#include "modules/Rollmira/stations/StationManager.h"

using namespace engine;

namespace Rollmira {

static const PathManager& Paths() { return *TheGame().pathManager; }
// Looked up on each call, so the serving station has to exist before a customer eats or leaves.
static PlateStack& Pile() {
  return *TheGame().stationManager->GetStation<ServingStation>(StationType::Serving)->plateStack;
}
static Meal& Served() { return *TheGame().GetBelow<Meal>(); }

void CharacterBehavior::SwitchToState(CharacterSate state) { state_ = state; }

void CharacterBehavior::ResetCharacter() {
  SwitchToState(CharacterSate::None);
  shouldLeave_ = isExitingThroughDoor_ = isPickingUpFood_ = havePickedUpFood_ = false;
  idleBreakCountDown_ = 0;
  // -1 means that no time is being counted. For chewedTime_ a 0 would already let TickEating
  // count.
  waitingAtFridgeTime_ = chewedTime_ = -1;
}

// --- It comes

void CharacterBehavior::EnterRestaurant() {
  shouldLeave_ = isExitingThroughDoor_ = false;
  SwitchToState(CharacterSate::Entering);
  TheCharacter().characterAudio.Activte();
  TheCharacter().characterLocoMotion.StartWalking(Paths().enterPath, 0);
  TheCharacter().characterAudio.SetWalkLoop(true);
}

void CharacterBehavior::EnterGreetingStopDone() {
  // CatchUp may have sent it on to the belt during the greeting; without this check the end of the
  // clip would bring it back to the fridge.
  if (state_ != CharacterSate::Entering) return;
  SwitchToState(CharacterSate::WaitingAtFridge);
  waitingAtFridgeTime_ = 0;
}

// It stays as long as the child looks for food.
void CharacterBehavior::TickWaitingAtFridge() {
  constexpr float kWait = 1;
  // Starts over while the fridge is in view: after 0.6 seconds away, a look back sets it to 0, and
  // more than a whole second is needed again.
  waitingAtFridgeTime_ =
      TheGame().stationManager->IsAt(StationType::Fridge) ? 0 : waitingAtFridgeTime_ + Game::deltaTime;
  if (waitingAtFridgeTime_ <= kWait) return;
  waitingAtFridgeTime_ = -1;
  SwitchToState(CharacterSate::MovingToServing);
  // Just the clip starts here; IdleToWalkDone sets off along the path.
  TheCharacter().characterAnimator.Walk("idleToWalkTrigger");
  TheCharacter().characterAudio.MovingToServing();
}

void CharacterBehavior::IdleToWalkDone() {
  if (state_ != CharacterSate::MovingToServing) return;
  TheCharacter().characterLocoMotion.StartWalking(Paths().walkingToServingPath, 0);
  TheCharacter().characterAudio.SetWalkLoop(true);
  TheGame().characterManager->servingChair->SwitchChair(TheCharacter(), true);
}

// A child who goes to the belt early finds it on the last steps to its chair; never in the way of who leaves.
bool CharacterBehavior::MayCatchUp() const {
  constexpr float kNearlyThere = 0.7f, kWellAway = 0.3f;
  if (!TheGame().stationManager->IsAt(StationType::Serving)) return false;
  const CharacterLocoMotion& walk = TheCharacter().characterLocoMotion;
  // On the way to the belt it may jump ahead only before 0.7 of the path, otherwise only from the
  // entrance or the fridge. One that sits, eats or leaves stays as it is.
  if (state_ == CharacterSate::MovingToServing
          ? walk.GetWalkTime() >= kNearlyThere
          : state_ != CharacterSate::Entering && state_ != CharacterSate::WaitingAtFridge)
    return false;
  Ref<Character> leaving = TheGame().characterManager->GetLeavingCharacter();
  // Who is still standing up is Exiting already but hasn't begun its walk, so IsWalking is asked
  // before the time. At 0.2 of the exit path it still blocks the way, at 0.3 no longer.
  return !leaving || leaving->characterBehavior.HaveExited() ||
         (leaving->characterBehavior.state_ == CharacterSate::Exiting &&
          leaving->characterLocoMotion.IsWalking() &&
          leaving->characterLocoMotion.GetWalkTime() >= kWellAway);
}

void CharacterBehavior::CatchUp() {
  // Must not be below kNearlyThere in MayCatchUp: a walk begun at 0.7 fails that test, so the next
  // tick doesn't start it again.
  constexpr float kFrom = 0.7f;
  CharacterAnimator& animator = TheCharacter().characterAnimator;
  if (!animator.IsWalking()) animator.Walk("forceWalkTrigger");
  SwitchToState(CharacterSate::MovingToServing);
  TheCharacter().characterLocoMotion.StartWalking(Paths().walkingToServingPath, kFrom);
  TheCharacter().characterAudio.MovingToServing();
  TheCharacter().characterAudio.SetWalkLoop(true);
  animator.CloseDoorIfOpen();
  TheGame().characterManager->servingChair->SwitchChair(TheCharacter(), true);
}

void CharacterBehavior::SitDownAtStation() {
  // Set before it is seated: a plate that is already there is accepted on the next tick, whereas
  // breaks and leaving wait for an idle clip.
  SwitchToState(CharacterSate::WaitingForFood);
  TheCharacter().characterLocoMotion.StopWalking();
  TheCharacter().characterAudio.SetWalkLoop(false);
  TheCharacter().characterAnimator.Stop("sitDownTrigger");
  idleBreakCountDown_ = Utils::Range(idleBreakRange);
}

void CharacterBehavior::CharacterSitDownStarted() {
  TheCharacter().characterLocoMotion.SetPosition(Paths().servingPosition->GetPosistion(TheCharacter()));
}
void CharacterBehavior::SitDownDone() {
  if (state_ == CharacterSate::WaitingForFood) TheCharacter().characterAudio.SitDownCompleted();
}

// --- It waits

void CharacterBehavior::TickWaitingForFood() {
  CharacterAnimator& animator = TheCharacter().characterAnimator;
  TheCharacter().characterRenderer.SetChopSticksRenderer(false);
  // Comes before the look for a plate, so a customer who wants to leave doesn't begin another
  // meal. Until an idle clip plays, the tick ends here.
  if (shouldLeave_) {
    if (!animator.IsIdeling()) return;
    shouldLeave_ = false;
    return StandUpAndLeave();
  }
  if (Served().ServingHasPresentationPlate()) return Eat(Served());
  if (!animator.IsIdeling()) return;
  // Runs only in idle clips, so a reaction to a plate puts the next break off.
  idleBreakCountDown_ -= Game::deltaTime;
  if (idleBreakCountDown_ < 0) {
    animator.IdleBreaker();
    idleBreakCountDown_ = Utils::Range(idleBreakRange);
  }
  if (animator.IsNormalIdeling()) TheCharacter().characterAudio.PlayIdleLoop();
}

void CharacterBehavior::PlateEnterOnConveyorBelt(bool isEmpty) {
  CharacterAnimator& animator = TheCharacter().characterAnimator;
  if (!animator.IsIdeling()) return;
  animator.SetTrigger("plateEnterTrigger");
  if (isEmpty) animator.SetTrigger("reactToEmptyPlate");
}

void CharacterBehavior::CancelReactToPlateEneter() {
  CharacterAnimator& animator = TheCharacter().characterAnimator;
  if (animator.IsReactingToPlateEnter()) animator.SetTrigger("plateEnterCancelTrigger");
}

// Who chews hurries on to the next bite.
void CharacterBehavior::PokeAtServingStation() {
  CharacterAnimator& animator = TheCharacter().characterAnimator;
  // isPickingUpFood_ lets one poke through for each bite, until HidePickedUpFood clears it. With
  // an empty plate the flag stays false, as no bite would follow to clear it, and the reaction is
  // skipped instead.
  if (animator.IsChewing() && meal_ && !isPickingUpFood_) {
    if (meal_->GetFoodCount() == 0) animator.SetBool("isSkippingReaction", true);
    isPickingUpFood_ = meal_->GetFoodCount() > 0;
    animator.PokeWhileChewing();
  } else if (animator.IsIdeling()) {
    animator.IdlePoke();
  }
}

// --- It eats

void CharacterBehavior::Eat(Meal& meal) {
  CharacterAnimator& animator = TheCharacter().characterAnimator;
  animator.SetBool("isPlateAtStation", true);
  if (meal.GetFoodCount() < 1) {
    Log::Warning("Reacting to eating an empty plate! This should not happen!", nullptr);
    // StopEating sets this back to null and isPlateAtStation to false, so the customer goes on
    // waiting.
    meal_ = &meal;
    return StopEating();
  }
  meal_ = &meal;
  SwitchToState(CharacterSate::Eating);
  havePickedUpFood_ = false;
  // TickEating counts from 0 on but ends a meal in an idle clip only above 0, so idling before the
  // first bite doesn't end it.
  chewedTime_ = 0;
  animator.SetPlateReaction(TheCharacter().characterTasteReactions.GetPlateReaction(meal));
  animator.SetBool("isFoodOnPlate", true);
  animator.SetFloat("plateHeightBlend", Clamp01(Pile().GetCurrentNormalizedHeight()));
  animator.SetBool("isSkippingReaction", false);
}

void CharacterBehavior::PickUpFoodFromPlate() {
  CharacterAnimator& animator = TheCharacter().characterAnimator;
  // Has to come before the new stack is stored, or the food of the last bite could no longer be
  // found and destroyed.
  DestroyPickUpFood();
  isPickingUpFood_ = true;
  if (!meal_) return;
  pickedUpFoodStack_ = meal_->GetPlatingFoodStack();
  // The stack is off the plate by now, so this asks about later bites: with the last one taken it
  // is false.
  bool isFoodLeft = meal_->GetFoodCount() > 0;
  animator.SetBool("isFoodOnPlate", isFoodLeft && !pickedUpFoodStack_.empty());
  if (pickedUpFoodStack_.empty()) {
    chewedTime_ = -1;
    // Cleared before LeaveRestaurant, which would otherwise take it for a bite to break off.
    isPickingUpFood_ = false;
    meal_->ClearMeal();
    return LeaveRestaurant();
  }
  // Worked out now and kept, since DoFoodReaction uses it after the food is destroyed.
  foodReactions_ = TheCharacter().characterTasteReactions.GetFoodReactions(pickedUpFoodStack_);
  animator.PickUpFoodFromPlate(pickedUpFoodStack_);
  animator.SetFloat("chewingSpeedMultiplier", foodReactions_.chewingMultiplier);
  crumbs_.clear();
  for (const Ref<PlatingFood>& food : pickedUpFoodStack_) crumbs_.push_back(food->foodInstance);
  chewedTime_ = 0;
}

void CharacterBehavior::SpawnFoodParticles() {
  for (const Ref<FoodInstance>& crumb : crumbs_)
    TheGame().foodManager->SpawnFoodParticlesAt(*crumb, EffectType::CharacterEatingFood,
                                                TheCharacter().characterAnimator.mouthPivot->Position(), {},
                                                3);
}

void CharacterBehavior::HidePickedUpFood() {
  // Counts for the belly only now, so a bite broken off earlier doesn't. The pieces are just
  // hidden; DestroyPickUpFood removes them later.
  TheCharacter().characterTasteReactions.AddToBelly(pickedUpFoodStack_);
  for (const Ref<PlatingFood>& food : pickedUpFoodStack_)
    if (food) food->Owner().SetActive(false);
  SpawnFoodParticles();
  isPickingUpFood_ = false;
}

// May be called with nothing in hand or twice in a row: the list is emptied, so no piece is
// destroyed again.
void CharacterBehavior::DestroyPickUpFood() {
  for (size_t i = pickedUpFoodStack_.size(); i-- > 0;)
    if (const Ref<PlatingFood>& food = pickedUpFoodStack_[i])
      TheGame().foodManager->DestroyFoodInstance(food->foodInstance);
  pickedUpFoodStack_.clear();
}

void CharacterBehavior::DoFoodReaction() {
  TheCharacter().characterAnimator.SetTrigger("chewingFinnishedTrigger");
  DestroyPickUpFood();
  TheCharacter().characterAnimator.SetFoodReaction(foodReactions_);
  Tracking::RegisterFoodReaction(foodReactions_);
}

// Hurries a leaving customer from bite to bite. It is called on each tick of chewing, and
// isPickingUpFood_ keeps it to one trigger until that bite is in the mouth.
void CharacterBehavior::SkippEatingFoodPieceWithoutPoke() {
  if (!TheCharacter().characterAnimator.IsChewing() || !meal_ || meal_->GetFoodCount() == 0 ||
      isPickingUpFood_)
    return;
  TheCharacter().characterAnimator.SetTrigger("pickUpFoodPieceSkippTrigger");
  isPickingUpFood_ = true;
}

void CharacterBehavior::TickEating() {
  CharacterAnimator& animator = TheCharacter().characterAnimator;
  if (chewedTime_ >= 0 && animator.IsChewing()) {
    chewedTime_ += Game::deltaTime;
    TheCharacter().characterAudio.PlayChewingLoop();
    if (shouldLeave_) SkippEatingFoodPieceWithoutPoke();
    // With a chewingTime of 2 it chews on up to and including 2, and the first tick above that
    // brings the reaction.
    if (chewedTime_ <= foodReactions_.chewingTime) return;
    DoFoodReaction();
    chewedTime_ = -1;
  } else if (chewedTime_ > 0 && animator.IsIdeling()) {
    // It fell idle in the middle of chewing, so the meal is over. If it wants to leave, the state
    // stays Eating and chewedTime_ becomes -1, so the next idle tick takes the branch below.
    StopEating();
  } else if (animator.IsIdeling() && shouldLeave_) {
    StopEating();
    StandUpAndLeave();
  }
}

void CharacterBehavior::StopEating() {
  CharacterAnimator& animator = TheCharacter().characterAnimator;
  if (!pickedUpFoodStack_.empty()) {
    // The animator has its own list of the bite, so it is told before the food is destroyed.
    animator.PickedUpFoodEaten();
    DestroyPickUpFood();
  }
  meal_ = nullptr;
  chewedTime_ = -1;
  if (!shouldLeave_) SwitchToState(CharacterSate::WaitingForFood);
  animator.SetBool("isFoodOnPlate", false);
  animator.SetBool("isPlateAtStation", false);
}

void CharacterBehavior::PutChopstickDownDone() {
  TheCharacter().characterRenderer.SetChopSticksRenderer(false);
}

// --- It puts the plate away, with what it didn't want

void CharacterBehavior::PlatePickUpGrab() {
  if (pickedUpPlate_ || !meal_) return;
  pickedUpPlate_ = meal_->GetPresentationPlate();
  if (pickedUpPlate_) TheCharacter().characterAnimator.GrabPlate(pickedUpPlate_);
}

void CharacterBehavior::PlatePickUpDrop() {
  if (!pickedUpPlate_) return;
  TheCharacter().characterAnimator.DropPlate();
  // Each call takes a stack off the meal until none is left, and the leftovers go to the pile with
  // their plate. This has to happen before StopEating, which lets go of the meal.
  std::vector<Meal::Stack> left;
  while (meal_ && meal_->GetFoodCount() > 0) left.push_back(meal_->GetPlatingFoodStack());
  Pile().AddPlateToStack(pickedUpPlate_, left);
  pickedUpPlate_ = nullptr;
  havePickedUpFood_ = false;
  StopEating();
  // The plate is on the pile by now, so StandUpAndLeave clears it with the others. Otherwise the
  // customer waits for the next plate.
  if (TheCharacter().characterTasteReactions.IsBelyFull() || shouldLeave_) StandUpAndLeave();
}

// --- It goes

void CharacterBehavior::LeaveRestaurant() {
  // Just prepares the leaving: it breaks off a bite and sets shouldLeave_. Getting up follows from
  // a later tick in an idle clip or from PlatePickUpDrop.
  if (!IsAtServing()) return;
  CharacterAnimator& animator = TheCharacter().characterAnimator;
  animator.SetBool("isSkippingReaction", true);
  animator.SetBool("isLeaving", true);
  if (!havePickedUpFood_) animator.SetBool("isSkippingPuttingAwayPlate", true);
  if (animator.IsChewing() || isPickingUpFood_) {
    animator.SetTrigger("chewingFinnishedTrigger");
    DestroyPickUpFood();
  }
  shouldLeave_ = true;
  TheGame().characterManager->DeactivatePreviusCharacter();
}

void CharacterBehavior::StandUpAndLeave() {
  SwitchToState(CharacterSate::Exiting);
  TheCharacter().characterAnimator.Walk("standUpTrigger");
  TheCharacter().characterAudio.StandUp();
  // The next customer is called while this one is still getting up; MayCatchUp keeps it from
  // jumping ahead until the way is clear.
  TheGame().characterManager->ActivateNewCharacter(&TheCharacter());
  Pile().ClearStack();
}

void CharacterBehavior::StandUpDone() {
  if (state_ != CharacterSate::Exiting) return;
  TheCharacter().characterLocoMotion.StartWalking(Paths().exitPath, 0);
  TheCharacter().characterAudio.SetWalkLoop(true);
  TheGame().characterManager->servingChair->RemoveFromChair(TheCharacter());
  TheCharacter().characterAudio.StandUpCompleted();
}

// The walk loop was turned off at the door and stays off, so the steps on this last path aren't
// heard.
void CharacterBehavior::ExitDone() {
  SwitchToState(CharacterSate::Exited);
  TheCharacter().characterLocoMotion.StartWalking(Paths().exitedPath, 0);
  TheCharacter().characterAudio.ExetingComplete();
  isExitingThroughDoor_ = false;
}

void CharacterBehavior::Tick() {
  // Comes before the switch, so the state that it sets is handled in the same tick.
  if (MayCatchUp()) CatchUp();
  CharacterLocoMotion& walk = TheCharacter().characterLocoMotion;
  CharacterAnimator& animator = TheCharacter().characterAnimator;
  switch (state_) {
    case CharacterSate::Entering:
      if (!walk.IsWalkCompleted()) break;
      walk.SetPosition(Paths().fridgePosition->GetPosistion(TheCharacter()));
      TheCharacter().characterAudio.SetWalkLoop(false);
      // The state stays Entering until EnterGreetingStopDone moves it on.
      animator.Stop("enterGreetStopTrigger");
      break;
    case CharacterSate::WaitingAtFridge:
      TickWaitingAtFridge();
      break;
    case CharacterSate::MovingToServing:
      if (walk.IsWalkCompleted()) SitDownAtStation();
      break;
    case CharacterSate::WaitingForFood:
      TickWaitingForFood();
      break;
    case CharacterSate::Eating:
      TickEating();
      break;
    case CharacterSate::Exiting:
      if (!walk.IsWalkCompleted()) break;
      walk.SetPosition(Paths().exitPosition->GetPosistion(TheCharacter()));
      TheCharacter().characterAudio.SetWalkLoop(false);
      animator.SetTrigger("exitTrigger");
      // Holds until ExitDone, which also ends the state and starts the last path.
      isExitingThroughDoor_ = true;
      break;
    case CharacterSate::Exited:
      if (walk.IsWalkCompleted()) TheCharacter().DeactivateCharacter();
      break;
    case CharacterSate::None:
      break;
  }
}

}  // namespace Rollmira
