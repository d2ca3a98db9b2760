// How an animal finds its food.
#include "engine/core/Time.h"
#include "modules/Wildmere/animals/TerrestrialBehaviour.h"
#include "modules/Wildmere/animals/TerrestrialEatingBehaviour.h"
#include "modules/Wildmere/plants/SubFoilageController.h"

using namespace engine;

namespace Wildmere {

// The cast is unchecked, so pass only the eating step.
static const TerrestrialEatingBehaviour& Meal(const AnimalBehaviour::Step& step) {
  return static_cast<const TerrestrialEatingBehaviour&>(*step);
}
bool TerrestrialBehaviour::eating() const {
  return eatingBehaviour_ && terrestrialBehaviour == eatingBehaviour_.get() &&
         Meal(eatingBehaviour_).IsEating();
}

// Searching and taking are separate: every 0.2 seconds a candidate is noted, but it is taken only
// once eatPeriod_ has passed. Each call adds a frame's time, so call it once a frame.
bool TerrestrialBehaviour::UpdateFoodTarget() {
  constexpr float checkForFoodPeriod = 0.2f;
  if ((checkForFoodTime_ += Time::DeltaTime()) > checkForFoodPeriod) {
    CheckForFood();
    checkForFoodTime_ = 0;
  }
  eatTime += Time::DeltaTime();
  return eatTime > eatPeriod_ && GoEat();
}

bool TerrestrialBehaviour::lookingForFood() const {
  // An animal that eats, or is on its way to dropped food it has claimed, isn't distracted.
  if (foodTarget && terrestrialBehaviour == eatingBehaviour_.get() && (eating() || foodTarget->IsDroped()) &&
      foodTarget->Eater == this)
    return false;
  return State() == AnimationState::SLEEP || !stuck;
}

float TerrestrialBehaviour::Score(const FoodGameObject& food) const {
  const float away = MapDistance(food.Owner().Position(), Mover().position);
  // The lowest score wins. The shift of 100 outweighs distance within the search radius of 10:
  // loved food 9 away scores -91, plain food 1 away scores 1.
  if (IsAmong(LovedFood, food.Category)) return away - 100;
  return IsAmong(DislikedFood, food.Category) ? away + 100 : away;
}

void TerrestrialBehaviour::CheckForFood() {
  if (!lookingForFood()) return;
  // Nothing that grows helps one that dreams of food, or one that sleeps.
  const bool dreams = Hungry && lastPopup_,
             onlyDroped = dreams || State() == AnimationState::SLEEP || foodTarget;
  const Vector3 here = Mover().position;
  float best = 9999;
  for (FoodGameObject* food : SubFoilageController::Instance()->GetFoodInRadius(OnMap(here), 10)) {
    if ((onlyDroped && !food->IsDroped()) || !food->Feedable() || lastEatenFood == food) continue;
    const Vector3 at = food->Owner().Position();
    // Claimed food can be taken over, but only by an animal that is strictly nearer.
    if (food->Eater && MapDistance(food->Eater->Mover().position, at) <= MapDistance(here, at)) continue;
    const float score = Score(*food);
    if (score >= best) continue;
    best = score;
    candidateFood = food;
    WasHungry = dreams;
  }
}

bool TerrestrialBehaviour::GoEat() {
  // Checked again, because the candidate may have been found some time ago.
  const bool usable = candidateFood && candidateFood->Feedable() && candidateFood != lastEatenFood;
  // Without a new candidate, an existing target is still enough to begin a meal, but not to begin
  // it twice.
  if (!usable && (!foodTarget || terrestrialState_ == TerrestrialState::EAT)) return false;
  if (usable) {
    if (foodTarget) foodTarget->Eater = nullptr;
    foodTarget = candidateFood;
    foodTarget->Eater = this;
  }
  candidateFood = nullptr;
  SwitchTerrestrialState(TerrestrialState::EAT);
  return true;
}

}  // namespace Wildmere
