/*
 * Follows one finger at a time: a fresh touch within reach is marked as used and held until it
 * ends.
 */
#include "modules/Simmerly/kitchen/Grip.h"

#include <algorithm>
#include <cmath>

#include "modules/Simmerly/food/FoodController.h"

using namespace engine;
using namespace Toolkit;

namespace Simmerly {

void Grip::Update(const TouchList& touches, Vector2 place, Vector2 reach) {
  // A held touch that is no longer in the list is let go here, or the grip would stay taken.
  if (std::find(touches.begin(), touches.end(), touch_.Target()) == touches.end()) Release();
  for (STTouch* touch : touches) {
    Vector2 at = FoodController::FingerOf(*touch), away = at - place;
    if (!Holds() && FoodController::IsFresh(*touch) && std::abs(away.x) < reach.x &&
        std::abs(away.y) < reach.y) {
      touch->Used = true;
      touch_ = touch;
    }
    if (touch_.Target() != touch) continue;
    finger_ = at;
    if (touch->Ended()) Release();
  }
}

}  // namespace Simmerly
