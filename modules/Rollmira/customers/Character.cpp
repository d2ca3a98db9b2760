/*
 * Joins the parts of one customer and works out how it takes its food. Fields lists the parts and
 * the operations that clips call by name, and Init prepares each part. EnterRestaurant and
 * DeactivateCharacter open and close a visit. The taste methods turn plated foods into plain food
 * instances and leave the verdict to the taste preference.
 */
#include "modules/Rollmira/customers/Character.h"

#include "engine/core/Log.h"
#include "engine/physics3d/Physics3D.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/plating/PlatingFood.h"
#include "modules/Rollmira/plating/PlatingStation.h"
#include "modules/Rollmira/serving/PlateStack.h"
#include "modules/Rollmira/stations/StationKinds.h"
#include "modules/Rollmira/stations/StationManager.h"

using namespace engine;

namespace Rollmira {

// The cast isn't checked at run time: master must be set by now and must be a Character.
Character& CharacterSubComponent::TheCharacter() const { return static_cast<Character&>(*master); }

void Character::Fields(FieldVisitor& f) {
  f("characterID", characterID), f("characterTasteReactions", characterTasteReactions);
  f("characterAnimator", characterAnimator), f("characterLocoMotion", characterLocoMotion);
  f("characterBehavior", characterBehavior), f("characterAudio", characterAudio);
  f("characterRenderer", characterRenderer), f("touchCollider", touchCollider);
  ListAnimationEvents(f);
}

// What its clips call.
void Character::ListAnimationEvents(FieldVisitor& f) {
  // This points at a member, as do the targets below, so the operations hold only while this
  // Character stays at its place in memory.
  CharacterAnimator* animator = &characterAnimator;
  f.Operation("PhysicalReactionSmokeStart", animator, &CharacterAnimator::StartEarSmoke);
  f.Operation("PhysicalReactionSweatStart", animator, &CharacterAnimator::StartSweating);
  f.Operation("RattleChopstickHolder", animator, &CharacterAnimator::RattleChopstickHolder);
  f.Operation("PickingUpChopsticksFromPocket", animator, &CharacterAnimator::PickingUpChopsticksFromPocket);
  f.Operation("PutingDownChopstickInPocket", animator, &CharacterAnimator::PutingDownChopstickInPocket);
  f.Operation("OpenDoor", animator, &CharacterAnimator::OpenDoor);
  f.Operation("CloseDoor", animator, &CharacterAnimator::CloseDoor);
  f.Operation("CameraFlash", animator, &CharacterAnimator::CameraFlash);
  f.Operation("BiteFood", animator, &CharacterAnimator::BiteFood);
  CharacterBehavior* behavior = &characterBehavior;
  f.Operation("PickUpFoodStarted", behavior, &CharacterBehavior::PickUpFoodStarted);
  f.Operation("PickUpFoodFromPlate", behavior, &CharacterBehavior::PickUpFoodFromPlate);
  f.Operation("PutChopstickDownDone", behavior, &CharacterBehavior::PutChopstickDownDone);
  f.Operation("IdleToWalkDone", behavior, &CharacterBehavior::IdleToWalkDone);
  f.Operation("EnterGreetingStopDone", behavior, &CharacterBehavior::EnterGreetingStopDone);
  // The event's name differs from the method's here, as it does for "Chewing". Clips go by the
  // string, so renaming a method must leave the string as it is, odd spellings included.
  f.Operation("CharacterSitDown", behavior, &CharacterBehavior::CharacterSitDownStarted);
  f.Operation("SitDownDone", behavior, &CharacterBehavior::SitDownDone);
  f.Operation("StandUpDone", behavior, &CharacterBehavior::StandUpDone);
  f.Operation("ExitDone", behavior, &CharacterBehavior::ExitDone);
  f.Operation("Chewing", behavior, &CharacterBehavior::SpawnFoodParticles);
  f.Operation("Say", &characterAudio, &CharacterAudio::Say);
  f.Operation("CameraSound", &characterAudio, &CharacterAudio::PlayPhonePhotoFX);
  f.Operation("ShowPhone", &characterRenderer, &CharacterRenderer::ShowPhone);
  f.Operation("Glow", &characterRenderer, &CharacterRenderer::Glow);
}

// The parts are plain members of the customer, so each is initialised by hand. A new part needs a
// line here as well as one in Fields.
void Character::Init() {
  InitSubComponent(characterTasteReactions);
  InitSubComponent(characterAnimator);
  InitSubComponent(characterLocoMotion);
  InitSubComponent(characterBehavior);
  InitSubComponent(characterAudio);
  InitSubComponent(characterRenderer);
}

// After the base class has set itself up the customer is put away, so it stays switched off until
// EnterRestaurant.
void Character::_Setup() {
  MasterBehaviour::_Setup();
  DeactivateCharacter();
}

void Character::EnterRestaurant() {
  Owner().SetActive(true);
  characterAudio.SetWalkLoop(false);
  characterAnimator.ResetAnimator();
  characterTasteReactions.ResetBelly();
  // Comes last, when the animator's flags and the belly are back at their start, so that
  // ResetAnimator can't wipe out an order the behaviour gives on entering.
  characterBehavior.EnterRestaurant();
}

// Also runs at setup, before any visit, so its steps have to cope with having nothing to undo;
// CloseDoorIfOpen, for one, does nothing unless this customer opened the door. The object is
// switched off at the very end, after its sounds and state are dealt with.
void Character::DeactivateCharacter() {
  characterAudio.StopAllAudio();
  characterAudio.OnCharacterDeactivate();
  characterAnimator.CloseDoorIfOpen();
  characterBehavior.ResetCharacter();
  Owner().SetActive(false);
}

bool Character::IsTouched(const Toolkit::STTouch& touch) const {
  RaycastHit3D hit;
  // A customer who is switched off can't be touched, and the collider isn't asked then. The ray
  // reaches 100 units; what it hit is not used, just whether it did.
  return Owner().IsActive() && touchCollider->Raycast(touch.ToRay(), 100, hit);
}

// --- Taste

static constexpr const char* WARNING_MESSAGE =
    "No character taste present! please add charachter taste object to character!";

CharacterPlateReaction CharacterTasteReactions::GetPlateReaction(const Meal& meal) const {
  // Without a taste preference the customer has no opinion: a warning goes to the log and the
  // caller gets None.
  if (!characterTastePreference) {
    Log::Warning(WARNING_MESSAGE, &TheCharacter());
    return CharacterPlateReaction::None;
  }
  FoodInstance::List foods;
  // Only the visible foods of the meal count for the look of the plate.
  for (const Ref<PlatingFood>& food : meal.GetVisibleFoods()) foods.push_back(food->foodInstance);
  return characterTastePreference->GetPlateReaction(foods);
}

// Judges the pieces of one stack, where GetPlateReaction judges a whole meal. Without a preference
// it gives default reactions and the same warning.
CharacterFoodReactions CharacterTasteReactions::GetFoodReactions(const Stack& foodStack) const {
  if (!characterTastePreference) {
    Log::Warning(WARNING_MESSAGE, &TheCharacter());
    return {};
  }
  FoodInstance::List foods;
  for (const Ref<PlatingFood>& food : foodStack) foods.push_back(food->foodInstance);
  return characterTastePreference->GetReactions(foods);
}

bool CharacterTasteReactions::IsBelyFull() const {
  // Two limits count: the customer's own and the room on the stack of plates. With a bellyLimit of
  // 5, four items are still too many once the stack is full. The station is looked up only if the
  // belly has room.
  return itemsInBelly_ >= bellyLimit || TheGame()
                                            .stationManager->GetStation<ServingStation>(StationType::Serving)
                                            ->plateStack->IsStackFull();
}

}  // namespace Rollmira
