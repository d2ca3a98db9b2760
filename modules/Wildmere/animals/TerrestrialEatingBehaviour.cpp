/*
 * Takes an animal through one meal: a surprise, the way to the food, and a clip that shows whether
 * it likes it. AwakenUpdate picks the phase each frame from the surprise flag and from whether a
 * reaction clip has been named. The food is shared with the animal through context.foodTarget, and
 * its Eater says who holds the claim. When the meal is over or the food is lost, the animal is
 * switched to IDLE or on to a pending movement. End then gives back the claim if it is still this
 * animal's.
 */
#include "modules/Wildmere/animals/TerrestrialEatingBehaviour.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "modules/Wildmere/animals/AnimalController.h"
#include "modules/Wildmere/animals/Bones.h"
#include "modules/Wildmere/animals/TerrestrialBehaviour.h"
#include "modules/Wildmere/cameras/CameraController.h"
#include "modules/Wildmere/cameras/ZoomViewCameraController.h"
#include "modules/Wildmere/land/NatureController.h"
#include "modules/Wildmere/sounds/AudioHub.h"

using namespace engine;

namespace Wildmere {

bool TerrestrialEatingBehaviour::IsEatenByOtherAnimal(const FoodGameObject& food) const {
  return food.Eater && food.Eater != &terrestrial;
}

void TerrestrialEatingBehaviour::Start() {
  // The same object serves meal after meal, so leftovers are wiped. This comes before the base's
  // Start, so that a surprise begun from there keeps its flag.
  currentEatingAnimationName_.clear();
  lovingFood_ = shakedFood_ = doingSurpriseFlag_ = false;
  towardsFoodTime_ = Time::Now();
  BehaviourBase::Start();
  const Ref<FoodGameObject>& food = context.foodTarget;
  if (!food || !terrestrial.WasHungry || !food->IsDroped()) return;
  // What a child gives to one that dreamt of food is worth looking at.
  if (Animal().AnimateFx) {
    ZoomViewCameraController::Instance()->TargetAnimal(Animal());
    CameraController::Instance()->BlockInput();
  }
  // Hunger is stilled when the meal starts, not when it is eaten up.
  if (IsAmong(context.LovedFood, food->Category) && Animal().AnimalInstance)
    Animal().AnimalInstance->PopulationInstance->LastFavTime = Time::Now();
}

void TerrestrialEatingBehaviour::AwakenUpdate() {
  // A meal lets the animal recover, as 1 means rested.
  Mover().fatigueCoeficient = Lerp(Mover().fatigueCoeficient, 1, Time::DeltaTime());
  if (!context.foodTarget || IsEatenByOtherAnimal(*context.foodTarget)) {
    // Dropped before the step ends, so that End doesn't call FinishEating on food that another
    // animal has taken.
    context.foodTarget = nullptr;
    if (!context.PendingMovement()) Finish();
  } else if (doingSurpriseFlag_) {
    Surprise();
  } else if (IsEating()) {
    Chew();
  } else {
    Approach();
  }
}
// The switch calls End, which lets go of the food, so callers return straight afterwards.
void TerrestrialEatingBehaviour::Finish() { terrestrial.SwitchTerrestrialState(TerrestrialState::IDLE); }

// --- Surprise

void TerrestrialEatingBehaviour::DoSurprise() {
  // Walking to where it already stands cancels the old target.
  Mover().WalkTo(Mover().position);
  lookFoodSurpriseTime_ = 0.1f;
  context.PlayAnimation(kSurprise, 0.1f, true, 1.8f, true);
  doingSurpriseFlag_ = true;
}

void TerrestrialEatingBehaviour::ShowSurprise() const {
  const AnimalController& shared = *AnimalController::Instance();
  AudioHub::Play("AnimalSuprised", Mover().position);
  if (!Animal().Bones) return;
  const Ref<SceneObject>& head = Animal().Bones->ThinkBubbleBone;
  // Whatever hangs over the head, a dream of food included, gives way to the surprise. This
  // happens in any view, though the new picture appears only in the zoom view.
  const bool removed = PopupPool::Instance()->RemoveAll(head);
  if (NatureController::Instance()->ViewMode == NatureViewMode::ZoomView)
    PopupPool::Instance()->Pop(head, {}, shared.SurpriseTexture, removed ? 1 : 0, 1, 0.2f, 0.8f, nullptr);
}

void TerrestrialEatingBehaviour::Surprise() {
  const float before = lookFoodSurpriseTime_;
  lookFoodSurpriseTime_ -= Time::DeltaTime();
  // True only in the frame where the countdown crosses zero, so the sign is shown once. With
  // frames of 0.04 seconds, 0.1 crosses it in the third.
  if (before >= 0 && lookFoodSurpriseTime_ < 0) ShowSurprise();
  if (context.IsActive(kSurprise)) return Mover().Stand();
  doingSurpriseFlag_ = false;
  // The two seconds of patience in Approach count from the run, not from the surprise.
  towardsFoodTime_ = Time::Now();
  Mover().RunTo(context.foodTarget->EatingPosition());
}

// --- The way there

bool TerrestrialEatingBehaviour::Reaches(const Vector3& food) const {
  // Height is ignored. It is enough to face the food or to have the mouth within twice its radius;
  // without a mouth bone the body's position stands in.
  const Vector3 way(food.x - Mover().position.x, 0, food.z - Mover().position.z);
  const Ref<Bones>& bones = Animal().ActiveBones;
  const Vector3 mouth = bones && bones->MouthBone ? bones->MouthBone->Position() : Mover().position;
  return Angle(Vector3(Mover().forward.x, 0, Mover().forward.z), way) < 2 ||
         MapDistance(mouth, food) < 2 * context.foodTarget->Radius;
}

void TerrestrialEatingBehaviour::Approach() {
  // A better bite may replace the target on the way. As the state is already EAT, the step isn't
  // restarted and there is no second surprise.
  if (terrestrial.UpdateFoodTarget()) return;
  Movement& mover = Mover();
  const Vector3 food = context.foodTarget->EatingPosition();
  if (MapDistance(mover.position, food) < Animal().Radius + context.foodTarget->Radius) {
    mover.Stand();
    mover.LookAt(food, 20 * Time::DeltaTime());
    if (Reaches(food)) GetFoodReactionAnimation(*context.foodTarget);
  } else if (!context.stuck || Time::Now() - towardsFoodTime_ < 2) {
    mover.UpdateTarget(food);
    mover.LookAt(food, 10 * Time::DeltaTime());
  } else {
    Finish();
  }
}

void TerrestrialEatingBehaviour::GetFoodReactionAnimation(const FoodGameObject& food) {
  lovingFood_ = false;
  if (IsAmong(context.DislikedFood, food.Category)) {
    currentEatingAnimationName_ = terrestrial.EatSadAnimation;
    // Equal bounds are the mark of a refusal, which Chew and Taste test for. The ranges for liked
    // food must therefore have different ends.
    currentChewingPeriod_ = {terrestrial.EatSadReactionTime, terrestrial.EatSadReactionTime};
  } else if (IsAmong(context.LovedFood, food.Category)) {
    currentEatingAnimationName_ = terrestrial.EatVeryHappyAnimation;
    currentChewingPeriod_ = terrestrial.EatVeryHappyChewRange;
    lovingFood_ = true;
  } else {
    currentEatingAnimationName_ = terrestrial.EatHappyAnimation;
    currentChewingPeriod_ = terrestrial.EatHappyChewRange;
  }
  context.PlayAnimation(currentEatingAnimationName_, 0.2f, true);
  playedSound_ = false;
}

// --- The meal. What it doesn't like it shakes, and leaves.

void TerrestrialEatingBehaviour::Taste() {
  // Called in each frame of chewing, but sound, log entry and growth happen once per reaction.
  if (std::exchange(playedSound_, true)) return;
  const bool refuses = currentChewingPeriod_.x == currentChewingPeriod_.y;
  Log::Info("[Wildmere] " + NameOf(Animal().Category) +
            (refuses       ? " refuses "
             : lovingFood_ ? " loves and eats "
                           : " eats ") +
            NameOf(context.foodTarget->Category));
  const AnimalAudioHub& audio = *Animal().AnimalAudioHub;
  Animal().Play(refuses ? audio.EatSniff : lovingFood_ ? audio.EatIntense : audio.Eat);
  if (refuses) AudioHub::Play("FoodEatDislikeEffect", Mover().position);
  if (lovingFood_) Animal().Grow();
}

void TerrestrialEatingBehaviour::Chew() {
  FoodGameObject& food = *context.foodTarget;
  const auto [from, to] = std::pair(currentChewingPeriod_.x, currentChewingPeriod_.y);
  if (!context.IsActive(currentEatingAnimationName_)) {
    if (lovingFood_) ++context.numberTimesAteFavouriteFood;
    // Refused food is remembered, so that neither CheckForFood nor GoEat picks it again straight
    // away.
    if (from == to) context.lastEatenFood = &food;
    currentEatingAnimationName_.clear();
    return Finish();
  }
  Mover().Stand();
  const float t = context.ActiveTime();
  if (t <= from) return;
  // With equal bounds this branch can't be reached, so the division is never by zero. For a range
  // of 0.4 to 1.7, a time of 1.05 gives half-chewed food.
  if (t <= to) {
    Taste();
    food.AnimateChew(Clamp01((t - from) / (to - from)), lovingFood_);
    const Ref<Bones>& bones = Animal().ActiveBones;
    if (bones && bones->MouthBone && food.IsDroped())
      food.MoveTowards(bones->MouthBone->Position(), 10 * Time::DeltaTime());
  } else if (from == to && !std::exchange(shakedFood_, true)) {
    Taste();
    food.DoShake();
  }
}

bool TerrestrialEatingBehaviour::End() {
  terrestrial.eatTime = 0;
  if (context.foodTarget) {
    // Another animal may have taken the claim meanwhile, and it must keep it.
    if (context.foodTarget->Eater == &terrestrial) context.foodTarget->Eater = nullptr;
    context.foodTarget->FinishEating();
  }
  context.foodTarget = context.candidateFood = nullptr;
  currentEatingAnimationName_.clear();
  shakedFood_ = false;
  // False while the surprise clip may still be playing; EndUpdate then holds the animal still
  // until it is over.
  return !doingSurpriseFlag_;
}
bool TerrestrialEatingBehaviour::EndUpdate() {
  Mover().Stand();
  if (context.IsActive(kSurprise)) return false;
  doingSurpriseFlag_ = false;
  return true;
}

}  // namespace Wildmere
