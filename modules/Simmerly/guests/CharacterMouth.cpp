/*
 * Watches the touches that carry food and keeps those near the mouth in the order in which they
 * came. Each touch update first drops the touches that are gone, then takes in new ones within the
 * inner distance, and last lets go of those that ended or went beyond the outer one. A kept touch
 * that is released with eatable food feeds the guest.
 */
#include "modules/Simmerly/guests/CharacterMouth.h"

#include <algorithm>

#include "modules/Simmerly/cameras/GameCamera.h"
#include "modules/Simmerly/food/FoodController.h"
#include "modules/Simmerly/guests/CharacterController.h"

using namespace engine;
using namespace Toolkit;

namespace Simmerly {

void CharacterMouth::OnStart() {
  RoradeVoriz::Instance()->AddTouchDelegate({this, &CharacterMouth::OnTouch}, TouchPriority::LAST);
}

float CharacterMouth::DistanceTo(const STTouch& touch) const {
  return Distance(FoodController::FingerOf(touch), Get<CharacterController>()->MouthCenter() + middle);
}

Ref<FoodGameObject> CharacterMouth::GotFood() const {
  return foodTouches_.empty() ? nullptr : foodTouches_[0]->UserData.As<FoodGameObject>();
}

void CharacterMouth::OnTouch(const TouchList& touches) {
  // A touch that is no longer reported goes without feeding.
  std::erase_if(foodTouches_, [&](const Ref<STTouch>& touch) {
    return std::ranges::find(touches, touch.Target()) == touches.end();
  });
  for (STTouch* touch : touches) {
    Ref<FoodGameObject> food = touch->UserData.As<FoodGameObject>();
    bool isKnown = std::ranges::find(foodTouches_, Ref<STTouch>(touch)) != foodTouches_.end();
    // Only a finger that holds its food counts, and food that floats doesn't.
    if (!isKnown && food && !food->IsFloating() && touch->State == STTouchState::Hold &&
        DistanceTo(*touch) < inner)
      foodTouches_.emplace_back(touch);
  }
  // Goes over a copy, because the loop erases from the list itself.
  for (const Ref<STTouch>& touch : std::vector<Ref<STTouch>>(foodTouches_)) {
    // At a distance of 1.8, with the default rings, a kept touch stays, though a new one wouldn't
    // be taken.
    if (!touch->Ended() && DistanceTo(*touch) < outer) continue;
    std::erase(foodTouches_, touch);
    Ref<FoodGameObject> food = touch->UserData.As<FoodGameObject>();
    // Food that is merely carried away again is in another state than Release, and so isn't eaten.
    if (touch->State == STTouchState::Release && food && food->Eatable())
      Get<CharacterController>()->Eat(*food);
  }
}

}  // namespace Simmerly
