/*
 * Drives a customer's animations and carries what it holds. Orders go to both the body's animator
 * and the serving chair's, so the two move together. Clip events and the state class
 * CharacterPutPlateOnPile set off grabbing, effects and the door, while LateTick keeps the food
 * and the plate at the hand. Setup has to run before anything else, since it finds the animators
 * and the pivots, and ResetAnimator readies them for each visit.
 */
#include "modules/Rollmira/customers/CharacterAnimator.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Rollmira/customers/CharacterFace.h"
#include "modules/Rollmira/customers/CharacterManager.h"
#include "modules/Rollmira/effects/ParticleEffectsManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Hubs.h"
#include "modules/Rollmira/game/Tracking.h"
#include "modules/Rollmira/plating/PlateSwitching.h"
#include "modules/Rollmira/plating/PlatingFood.h"
#include "modules/Rollmira/plating/PlatingTool.h"
#include "modules/Rollmira/serving/ChopstickHolder.h"
#include "modules/Rollmira/shaping/ShapeMachineHose.h"
#include "modules/Rollmira/sounds/AudioHub.h"
#include "toolkit/sound/AudioManager.h"

using namespace engine;

namespace Rollmira {

void CharacterAnimator::Fields(FieldVisitor& f) {
  f("face", face), f("phoneFlashPivot", phoneFlashPivot);
  // Both times are seconds since the state was entered. CharacterPutPlateOnPile compares them with
  // its own clock, so the grab belongs before the drop.
  f("puttingPlateOnPileGrabTime", puttingPlateOnPileGrabTime);
  f("puttingPlateOnPileDropTime", puttingPlateOnPileDropTime);
}

void CharacterAnimator::Setup() {
  const SceneObject& body = TheCharacter().Owner();
  animator = body.Get<Animator>();
  // The chair is asked for the animator that goes with this customer, so the character manager and
  // its chair must be there before Setup.
  animators_ = {animator, TheGame().characterManager->servingChair->GetAnimator(TheCharacter())};
  mouthPivot = body.FindBelow("mouthPivot");
  // Food and plate share one pivot: whatever CarryFood does to its position and scale also affects
  // a plate that is held.
  foodPivot = platePivot = body.FindBelow("foodPivot");
  // The rest place within the hand, to which the pivot returns each frame and after each bite.
  foodPivotHome_ = foodPivot->LocalPosition();
  // A body without ears by these names leaves the list empty, and smoke and sweat then simply
  // don't show.
  for (const char* name : {"LeftEar", "RightEar"})
    if (Place ear = body.FindBelow(name)) ears_.push_back(ear);
}

// Brings both animators back to the start of a visit. A new trigger, flag or selection that can
// outlast a visit needs adding to the lists here.
void CharacterAnimator::ResetAnimator() {
  // A trigger that was set but not yet used would otherwise still be waiting and could fire in the
  // next visit.
  for (const char* trigger :
       {"reactToEmptyPlate", "chewingFinnishedTrigger", "plateEnterTrigger", "plateEnterCancelTrigger",
        "idleBreakTrigger", "idlePokeTrigger", "enterGreetStopTrigger", "sitDownTrigger", "idleToWalkTrigger",
        "standUpTrigger", "exitTrigger", "pickUpFoodPieceSkippTrigger", "pokeWhileChewingTrigger",
        "forceWalkTrigger"})
    for (const Ref<Animator>& one : animators_) one->ResetTrigger(trigger);
  for (const char* flag : {"isSkippingReaction", "isFoodOnPlate", "isPlateAtStation", "isWalking",
                           "isLeaving", "isSkippingPuttingAwayPlate"})
    SetBool(flag, false);
  // -1 stands for no choice, as it does for food that isn't spicy in SetFoodReaction, because 0 is
  // already a real choice.
  for (const char* selection : {"plateReactionSelection", "normalReactionSelection",
                                "physicalReactionSelection", "superReactionSelection"})
    SetInteger(selection, -1);
  SetInteger("chopsticksInPocket", TheCharacter().characterRenderer.HasPocket() ? 1 : 0);
  SetFloat("plateHeightBlend", 0);
  SetFloat("chewingSpeedMultiplier", 1);
  // Given after the flags and selections are back at their start values, so that idling doesn't
  // begin with old ones.
  SetTrigger("resetToIdleTrigger");
  // Clears the note without moving the door. An open door has to be closed first, as
  // DeactivateCharacter does through CloseDoorIfOpen.
  isDoorOpen_ = false;
}

bool CharacterAnimator::IsNormalIdeling() const {
  // The coming state counts too: a change to a break or a poke may have begun while the idle loop
  // is still the current state.
  AnimatorStateInfo next = animator->Next();
  return Is("Idle_default_loop") && !next.IsName("idle_break") && !next.IsName("Idle_poke_a");
}

// --- Orders

void CharacterAnimator::SetTrigger(std::string_view name) {
  for (const Ref<Animator>& one : animators_) one->SetTrigger(name);
}
void CharacterAnimator::SetBool(std::string_view name, bool value) {
  for (const Ref<Animator>& one : animators_) one->SetBool(name, value);
}
void CharacterAnimator::SetFloat(std::string_view name, float value) {
  for (const Ref<Animator>& one : animators_) one->SetFloat(name, value);
}
void CharacterAnimator::SetInteger(std::string_view name, int value) {
  for (const Ref<Animator>& one : animators_) one->SetInteger(name, value);
}

// The trigger starts the change, while the flag stays on until Stop clears it.
void CharacterAnimator::Walk(std::string_view trigger) {
  SetTrigger(trigger);
  SetBool("isWalking", true);
}
void CharacterAnimator::Stop(std::string_view trigger) {
  SetTrigger(trigger);
  SetBool("isWalking", false);
}

void CharacterAnimator::IdleBreaker() {
  constexpr int kBreaks = 2;
  // The selection goes in before the trigger, so that the animator finds the new choice when it
  // reacts.
  SetInteger("IdleBreakSelection", nextIdleBreakSelection_);
  SetTrigger("idleBreakTrigger");
  // Takes the breaks in turn: 0, 1, then 0 again. A third one needs a higher kBreaks.
  nextIdleBreakSelection_ = (nextIdleBreakSelection_ + 1) % kBreaks;
}

void CharacterAnimator::IdlePoke() {
  SetTrigger("idlePokeTrigger");
  face->Poke();
  TheCharacter().characterAudio.PlayCharacterEffect("poke");
}

void CharacterAnimator::PokeWhileChewing() {
  SetTrigger("pokeWhileChewingTrigger");
  face->Poke();
  TheCharacter().characterAudio.PlayCharacterEffect("pokeEating");
}

void CharacterAnimator::SetPlateReaction(CharacterPlateReaction reaction) {
  // The animator gets the bare number of the enum value, so reordering the enum would change which
  // animation plays. The same holds for the food reactions below.
  SetInteger("plateReactionSelection", static_cast<int>(reaction));
  // Registered with each call, so a reaction shown through TriggerPlateAnimation is counted as
  // well.
  Tracking::RegisterPlateReaction(reaction);
}

void CharacterAnimator::SetFoodReaction(const CharacterFoodReactions& reactions) {
  SetInteger("normalReactionSelection", static_cast<int>(reactions.normalReaction));
  // Spicy food picks the physical reaction 0, and other food clears it with -1.
  SetInteger("physicalReactionSelection", reactions.isSpicy ? 0 : -1);
  SetInteger("superReactionSelection", static_cast<int>(reactions.superReaction));
  SetInteger("normalReactionSelectionVariation", Random::Range(0, 2));
}

void CharacterAnimator::TriggerAnimation(CharacterFoodNormalReaction normalReaction, bool isSpicy) {
  // The super reaction isn't named here, so it keeps the default of its struct.
  SetFoodReaction({.normalReaction = normalReaction, .isSpicy = isSpicy});
  SetTrigger("marketingFoodAnimation");
}

void CharacterAnimator::TriggerPlateAnimation(CharacterPlateReaction reaction) {
  SetPlateReaction(reaction);
  SetTrigger("marketingPlateAnimation");
}

// --- Food, from the plate into the mouth

void CharacterAnimator::PickUpFoodFromPlate(const Meal::Stack& foodStack) {
  // An empty stack changes nothing, which also protects the call to front() below.
  if (foodStack.empty()) return;
  pickedUpFoodStack_ = foodStack;
  // The front piece leads the stack: CarryFood sets the place and scale of that piece alone,
  // starting from the values stored here.
  const SceneObject& food = foodStack.front()->Owner();
  pickupFoodStartLocation_ = food.Position();
  pickupFoodStartScale_ = food.LocalScale();
  pickedUpFoodTime_ = 0;
  isBiting_ = false;
  // Biting shrinks the pivot, and CarryFood can stop early without setting it back, so each new
  // pick-up starts from full size.
  foodPivot->SetLocalScale(1);
  PlatingTool::JumpUp(foodStack);
}

// The chopsticks reach from the hand to the food; the last bit of its way is into the mouth.
void CharacterAnimator::MoveFoodPivot() {
  constexpr float kBeforeMouth = 0.1f;
  float share = (*Curves().character)["eatFoodMouthCurve"].x(pickedUpFoodTime_);
  // Until the bite the target lies 0.1 before the mouth along the mouth's own z axis, then in the
  // mouth itself.
  Vector3 mouth = mouthPivot->TransformPoint({0, 0, isBiting_ ? 0 : kBeforeMouth});
  // Back to the hand first. The blend below starts from the pivot's present position, so without
  // this the shifts of earlier frames would add up.
  foodPivot->SetLocalPosition(foodPivotHome_);
  foodPivot->SetPosition(Lerp(foodPivot->Position(), mouth, Clamp01(share)));
}

void CharacterAnimator::CarryFood() {
  constexpr float kBite = 5, kGone = 0.01f;
  if (pickedUpFoodStack_.empty()) return;
  // The piece may have been removed while it was carried. The pivot then goes home and the
  // carrying ends, without the call to HidePickedUpFood that follows a finished bite.
  if (!pickedUpFoodStack_.front()) {
    foodPivot->SetLocalPosition(foodPivotHome_);
    return pickedUpFoodStack_.clear();
  }
  SceneObject& food = pickedUpFoodStack_.front()->Owner();
  const Curve& way = (*Curves().character)["eatFoodPositionCurve"].x;
  float before = pickedUpFoodTime_;
  pickedUpFoodTime_ += Time::DeltaTime();
  // The pivot moves before the food, which is then placed by the pivot's position in this frame
  // and not the last.
  MoveFoodPivot();
  // The scale loses 5 a second, so a full bite takes 0.2 seconds. The lower limit keeps a long
  // frame from turning the scale negative.
  if (isBiting_)
    foodPivot->SetLocalScale(std::max(foodPivot->LocalScale().x - kBite * Time::DeltaTime(), 0.f));
  // Goes from the plate to the pivot as the curve rises from 0 to 1; from 1 on the food stays with
  // the pivot.
  food.SetPosition(Lerp(pickupFoodStartLocation_, foodPivot->Position(), Clamp01(way(pickedUpFoodTime_))));
  food.SetLocalScale(Scale(pickupFoodStartScale_, foodPivot->LocalScale()));
  TheCharacter().characterRenderer.PointChopsticks(food.Position());
  // True in the single frame that crosses the curve's end, say from 0.49 to 0.51 with a duration
  // of 0.5, so the bounce and the sound come once for each pick-up.
  if (before < way.Duration() && pickedUpFoodTime_ >= way.Duration()) {
    for (const Ref<PlatingFood>& piece : pickedUpFoodStack_) piece->BounceImpact(0.5f, 0.6f, false);
    Toolkit::AudioManager::PlayEffect(TheGame().foodAudioHub->foodActionsEffects.foodPickedUp,
                                      TheCharacter().characterAudio.GetAudioPan(),
                                      TheCharacter().characterAudio.GetAudioVolume());
  }
  // The length covers all three axes, so this is met when each is below about 0.006. Without a
  // bite the scale stays at 1 and the food is not counted as eaten.
  if (foodPivot->LocalScale().Length() < kGone) PickedUpFoodEaten();
}

void CharacterAnimator::PickedUpFoodEaten() {
  pickedUpFoodStack_.clear();
  foodPivot->SetLocalPosition(foodPivotHome_);
  foodPivot->SetLocalScale(1);
  isBiting_ = false;
  // Told last, when the stack, the pivot and the bite are reset, so that a new pick-up begun from
  // there isn't wiped.
  TheCharacter().characterBehavior.HidePickedUpFood();
}

// --- Plates

void CharacterAnimator::PlayOnPlate(bool grabs) const {
  const ServingSounds& sounds = TheGame().restaurantAudioHub->serving;
  // Needs a plate in the hand: GrabPlate stores it before this is called, and DropPlate lets go of
  // it afterwards. Any type other than wood sounds like porcelain.
  bool isWooden = pickedUpPlate_->plateType == PlateType::Wood;
  const CharacterAudio& audio = TheCharacter().characterAudio;
  Toolkit::AudioManager::PlayEffect(grabs ? (isWooden ? sounds.plateGrabWood : sounds.plateGrabPorcelain)
                                          : (isWooden ? sounds.plateImpactWood : sounds.plateImpactPorcelain),
                                    audio.GetAudioPan(), 0.8f * audio.GetAudioVolume());
}

void CharacterAnimator::GrabPlate(const Plate& plate) {
  pickedUpPlate_ = plate;
  // Keeps the plate's pose as seen from the hand, so it doesn't jump when it is grabbed. With the
  // hand at 30 degrees and the plate at 50 about the same axis, 20 is stored, and a hand at 90
  // later puts the plate at 110.
  plateInHand_ = platePivot->InverseTransformPoint(plate->Owner().Position());
  plateTurnInHand_ = platePivot->Rotation().Inverse() * plate->Owner().Rotation();
  PlayOnPlate(true);
}

void CharacterAnimator::DropPlate() {
  PlayOnPlate(false);
  pickedUpPlate_ = nullptr;
}

void CharacterAnimator::CarryPlate() {
  if (!pickedUpPlate_) return;
  pickedUpPlate_->Owner().SetPosition(platePivot->TransformPoint(plateInHand_));
  pickedUpPlate_->Owner().SetRotation(platePivot->Rotation() * plateTurnInHand_);
}

// Food goes first because it moves the pivot that the plate hangs on; the other way round, the
// plate would lag a frame behind.
void CharacterAnimator::LateTick() {
  CarryFood();
  CarryPlate();
}

// Gives null if there is no Character with the animator, and the state below then does nothing.
static Character* CharacterOf(const Animator& animator) { return animator.Get<Character>().Get(); }

// Starts the clock again on each entry, so every plate gets its own grab and drop.
void CharacterPutPlateOnPile::OnStateEnter(Animator&, const AnimatorStateInfo&, int) { time_ = 0; }

void CharacterPutPlateOnPile::OnStateUpdate(Animator& animator, const AnimatorStateInfo&, int) {
  Character* character = CharacterOf(animator);
  if (!character) return;
  float before = time_;
  time_ += Time::DeltaTime();
  // True only in the frame that passes the moment, as with 0.48 to 0.51 for 0.5. A moment of 0 is
  // not reported, since the clock starts there and before is not below it.
  auto passes = [&](float moment) { return before < moment && time_ >= moment; };
  // Asked before the drop, so that a long frame which passes both still grabs the plate first.
  if (passes(character->characterAnimator.puttingPlateOnPileGrabTime))
    character->characterBehavior.PlatePickUpGrab();
  if (passes(character->characterAnimator.puttingPlateOnPileDropTime))
    character->characterBehavior.PlatePickUpDrop();
}

// --- Effects

// It goes along with what it comes from.
static void PlayOn(EffectType effect, SceneObject& pivot, const Vector3& place = {},
                   const Quaternion& turn = {}) {
  const Ref<ParticleSystem>& system =
      TheGame().particleEffectsManager->GetParticleFx(effect).GetParticleSystem();
  SceneObject& object = system->Owner();
  object.SetParent(&pivot, KeepPose::kLocal);
  // Place and turn are set even when they are the defaults, because the system may still have
  // those of an earlier use, such as the turned phone flash.
  object.SetLocalPosition(place);
  object.SetLocalRotation(turn);
  system->Play();
}

void CharacterAnimator::StartEarSmoke() {
  for (const Place& ear : ears_) PlayOn(EffectType::CharacterEarSmoke, *ear);
}
void CharacterAnimator::StartSweating() {
  for (const Place& ear : ears_) PlayOn(EffectType::CharacterSweat, *ear);
}
void CharacterAnimator::CameraFlash(float forward) {
  if (!phoneFlashPivot) return;
  // Above 0 the flash sits 0.065 back along the pivot's z axis and faces the other way; otherwise
  // it takes the pivot's own pose. A customer without a flash pivot gets none.
  if (forward > 0)
    PlayOn(EffectType::PhoneFlash, *phoneFlashPivot, {0, 0, -0.065f}, Quaternion::AngleAxis(180, {0, 1, 0}));
  else
    PlayOn(EffectType::PhoneFlash, *phoneFlashPivot);
}

void CharacterAnimator::PickingUpChopsticksFromPocket() {
  TheCharacter().characterRenderer.SetChopSticksRenderer(true);
}
void CharacterAnimator::PutingDownChopstickInPocket() {
  TheCharacter().characterRenderer.SetChopSticksRenderer(false);
}

void CharacterAnimator::RattleChopstickHolder() {
  TheGame().GetBelow<ChopstickHolder>()->Rattle();
  // Shows the chopsticks just as taking them from the pocket does, for a customer who uses the
  // holder.
  TheCharacter().characterRenderer.SetChopSticksRenderer(true);
}

void CharacterAnimator::OpenDoor() {
  TheGame().characterManager->backgroundDoor->OpenCloseDoor(true, true);
  // Remembered so that a customer who is put away halfway through the door still gets it closed.
  isDoorOpen_ = true;
}
void CharacterAnimator::CloseDoor() {
  TheGame().characterManager->backgroundDoor->OpenCloseDoor(false, true);
  isDoorOpen_ = false;
}
void CharacterAnimator::CloseDoorIfOpen() {
  // Reads and clears the note in one step, so a second call does nothing, nor does a call after
  // the clip has closed the door itself.
  if (!std::exchange(isDoorOpen_, false)) return;
  TheGame().characterManager->backgroundDoor->OpenCloseDoor(false, false);
}

}  // namespace Rollmira
