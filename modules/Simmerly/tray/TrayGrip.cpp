/*
 * Ties one finger to one thing in the tray and tells a lift from a scroll. Update takes a fresh
 * touch near the thing, follows it until it ends, and asks Decide in each frame in between. A lift
 * lasts until Release; a scroll is handed to TrayController, which may refuse it.
 */
#include "modules/Simmerly/tray/TrayGrip.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "modules/Simmerly/food/FoodController.h"
#include "modules/Simmerly/tray/TrayController.h"

using namespace engine;
using namespace Toolkit;

namespace Simmerly {

bool TrayGrip::Update(const TouchList& touches, Vector2 place, Vector2 reach) {
  if (std::find(touches.begin(), touches.end(), touch_.Target()) == touches.end()) Release();
  for (STTouch* touch : touches) {
    Vector2 at = FoodController::FingerOf(*touch), away = at - place;
    if (!Holds() && FoodController::IsFresh(*touch) && std::abs(away.x) < reach.x &&
        std::abs(away.y) < reach.y) {
      touch->Used = true;
      touch_ = touch;
      start_ = at;
      startTime_ = Time::Now();
      lifted_ = scrolls_ = false;
    }
    if (touch_.Target() != touch) continue;
    finger_ = at;
    if (touch->Ended()) {
      wasTapped_ = Time::Now() - startTime_ < 0.5 && std::abs(at.x - start_.x) < 0.25f;
      // Leaves lifted_ set, so the caller must call Release after a true result.
      touch_ = nullptr;
      return true;
    }
    Decide();
  }
  return false;
}

void TrayGrip::Decide() {
  constexpr float kLittle = 0.2f;
  constexpr double kLongPress = 0.2;  // seconds
  if (lifted_) return;
  TrayController& tray = *TrayController::Instance();
  Vector2 way = finger_ - start_;
  if (!tray.IsOver(finger_)) {
    tray.LoseScrollTouch();
    lifted_ = true;
  } else if (!scrolls_ && std::abs(way.x) > std::max(kLittle, std::abs(way.y))) {
    // Sideways wins only when larger: (0.3, 0.25) asks for a scroll, (0.1, 0.25) lifts.
    scrolls_ = tray.TakeDrag(*touch_);
  } else if (!scrolls_) {
    lifted_ = way.y > kLittle || Time::Now() - startTime_ > kLongPress;
  }
}

}  // namespace Simmerly
