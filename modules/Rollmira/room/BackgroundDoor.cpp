/*
 * Turns a door leaf along one of two timed curves, while a bell swings on a spring of its own.
 * OpenCloseDoor notes the goal, the starting pose and the clock, and Tick carries the move out.
 */
#include "modules/Rollmira/room/BackgroundDoor.h"

#include "engine/core/Time.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/sounds/RestaurantAudioController.h"

using namespace engine;

namespace Rollmira {

void BackgroundDoor::Fields(FieldVisitor& f) {
  f("door", door), f("bell", bell), f("openAngle", openAngle);
  f("openCurve", open_.curve), f("openDuration", open_.duration);
  f("closeCurve", close_.curve), f("closeDuration", close_.duration);
}

void BackgroundDoor::OpenCloseDoor(bool open, bool animate) {
  doorOpen_ = open;
  doorInMotion_ = animate;
  if (!animate) {
    doorOpenAmount_ = open ? 1 : 0;
    return SetLeaf(1);
  }
  // The present pose, so a door that is turned back halfway does not jump.
  from_ = door->LocalRotation();
  time_ = 0;
  ring_.speed += 500;
  const RestaurantAudioController& sounds = *TheGame().restaurantAudioController;
  if (open)
    sounds.OpenDoor();
  else
    sounds.CloseDoor();
}

void BackgroundDoor::SetLeaf(float share) {
  door->SetLocalRotation(Slerp(from_, Quaternion::Euler(0, openAngle * doorOpenAmount_, 0), Clamp01(share)));
}

void BackgroundDoor::Tick() {
  bell->SetLocalEulerAngles({0, 0, ring_.Tick(0, Time::DeltaTime(), {.stiffness = 300, .damping = 2.5f})});
  if (!doorInMotion_) return;
  const Move& move = doorOpen_ ? open_ : close_;
  // Asked before the clock moves on, so the step that passes 1, say from 0.98 to 1.01, is still
  // shown.
  doorInMotion_ = time_ <= 1;
  if (!doorInMotion_) return;
  time_ += Time::DeltaTime() / move.duration;
  doorOpenAmount_ = move.curve(time_);
  // The old pose is blended out after a fifth of the duration; then the curve alone leads.
  SetLeaf(5 * time_);  // out of its old pose
}

}  // namespace Rollmira
