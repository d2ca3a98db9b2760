/*
 * Moves the camera once a frame from a few wishes that other code sets: a target, a finger's
 * slide, a zoom and a shake. The setters only store values; LateTick eases and combines them.
 */
#include "modules/RollmiraFlat/game/CameraManager.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "modules/RollmiraFlat/game/Game.h"
#include "modules/RollmiraFlat/game/Jelly.h"
#include "modules/RollmiraFlat/tray/TrayManager.h"

using namespace engine;

namespace RollmiraFlat {

static constexpr float kSmallestHalfWidth = 7.7f;  // narrow screens see more above and below

void CameraManager::LookAt(Vector2 place, bool animate) {
  // A new target ends the finger's slide. Without animation the eased place jumps as well, so
  // nothing is left to ease.
  target_ = place;
  slide_ = 0;
  if (!animate) place_ = place;
}

// Above 1: nearer. The point stays where it is on the screen.
void CameraManager::Zoom(float zoom, Vector2 toward) {
  // LateTick divides the distance to this point by the zoom. With the point 4 to the right and a
  // zoom of 2, the camera moves 2 to the right and sees half as much, so the point keeps its spot.
  zoom_ = zoom;
  toward_ = toward;
}

float CameraManager::HalfHeight() const {
  // At an aspect of 1.1 this gives 7.7 / 1.1 = 7; from about 1.54 up the usual 5 wins.
  return std::max(kUsualHalfHeight, kSmallestHalfWidth / Get<Camera>()->Aspect());
}
float CameraManager::HalfWidth() const { return HalfHeight() * Get<Camera>()->Aspect(); }

void CameraManager::LateTick() {
  Vector2 target = target_ + Vector2(slide_, 0);
  // Under a finger it follows faster, at 20 instead of 6. Tray offset, zoom and shake go into a
  // copy below, so they never build up in place_.
  place_ = Lerp(place_, target, Share(slide_ != 0 ? 20 : 6));
  Vector2 place = place_ + Vector2(0, Game::Instance()->trayManager->CameraOffset());
  place = toward_ + (place - toward_) / zoom_;
  // A shake of 1 fades out in 1.25 seconds.
  shake_ = MoveTowards(shake_, 0, Time::DeltaTime() * 0.8f);
  place.y += shake_ * 0.3f * static_cast<float>(std::sin(Time::Now() * 55));
  Owner().SetPosition({place.x, place.y, -10});
  Get<Camera>()->orthographicSize = HalfHeight() / zoom_;
}

}  // namespace RollmiraFlat
