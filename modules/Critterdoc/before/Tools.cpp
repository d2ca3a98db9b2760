/*
 * Carries the tools: each glides in from below, follows the finger, and glides home when let go
 * without success. Done is the one way to success; it sets busy_, which stops the following and
 * the wriggling, and calls CorrectCallback. FinishThis then takes the tool away, unless a derived
 * tool stays.
 */
#include "modules/Critterdoc/before/Tools.h"

#include <algorithm>
#include <cmath>

#include "engine/animation/Easing.h"
#include "engine/core/Time.h"
#include "modules/Critterdoc/before/Game_Controller.h"

using namespace engine;

namespace Before {

void Tool::Fields(FieldVisitor& f) {
  Touchable_Abstract::Fields(f);
  f("pickSound", pickSound), f("correctSound", correctSound), f("cancelSound", cancelSound);
}

void Tool::OnCreate() {
  home_ = Owner().Position();
  Owner().SetPosition({home_.x, kOffStage, home_.z});
  StartRoutine(Glide(home_, 0, 0.8f));
}

Routine Tool::Glide(Vector3 to, float angle, float seconds) {
  Vector3 from = Owner().Position();
  Quaternion turned = Owner().Rotation(), upright = Quaternion::Euler(0, 0, angle);
  for (float t = 0; t < 1;) {
    // Ends at exactly 1, so even a long frame lands on the goal.
    t = std::min(t + Time::DeltaTime() / seconds, 1.f);
    float share = EaseOut(Easing::kCubic, t);
    Owner().SetPosition(Lerp(from, to, share));
    Owner().SetRotation(Lerp(turned, upright, share));
    co_await NextFrame();
  }
}

// Follows the finger. One that nobody takes wriggles now and then.
void Tool::OnFrame() {
  if (busy_) return;
  rested_ = isPicked_ ? 0 : rested_ + Time::DeltaTime();
  if (isPicked_)
    Owner().SetPosition(Lerp(Owner().Position(), {finger_, home_.z - 1}, 14 * Time::DeltaTime()));
  float wriggle = std::fmod(rested_, 3.5f) - 2.8f;
  // Leaves the turn to Glide for the first second of rest. Later the last 0.7 of each 3.5 seconds
  // wriggle: at 3.0 the value is 0.2 and the turn about -7 degrees.
  if (rested_ > 1) Owner().SetLocalEulerAngles({0, 0, wriggle > 0 ? 9 * std::sin(wriggle * 27) : 0});
}

void Tool::OnTouchBegin(const VTouch& touch) {
  // A glide still running would pull against the finger.
  StopAllRoutines();
  isPicked_ = true;
  finger_ = touch.position;
  Owner().SetLocalEulerAngles({});
  Play(pickSound);
}
void Tool::OnTouchFinish(const VTouch&) {
  isPicked_ = false;
  if (busy_) return;
  Play(cancelSound);
  StartRoutine(Glide(home_, 0, 0.35f));
}

void Tool::Done() {
  // Whoever counts callbacks, as Heal_Game does, relies on one per tool.
  if (std::exchange(done_, true)) return;
  busy_ = true;
  isPicked_ = false;
  Play(correctSound);
  CorrectCallback();
}
void Tool::FinishThis() { StartRoutine(Glide({Owner().Position().x, kOffStage, home_.z}, 0, 0.7f)); }

// --- DragDropObject

void DragDropObject::Fields(FieldVisitor& f) {
  Tool::Fields(f);
  f("moveToTransform", moveToTransform), f("distToHitGoal", distToHitGoal), f("staysOn", staysOn);
}

void DragDropObject::OnTouchFinish(const VTouch& touch) {
  // Takes the finger's place, as the tool itself lags behind it.
  if (Distance(moveToTransform->Position().XY(), touch.position) > distToHitGoal)
    return Tool::OnTouchFinish(touch);
  busy_ = true;
  isPicked_ = false;
  StartRoutine(MoveToGoalPos());
}

Routine DragDropObject::MoveToGoalPos() {
  Vector3 goal = moveToTransform->Position();
  co_await Glide({goal.x, goal.y, goal.z - 0.1f}, moveToTransform->EulerAngles().z, 0.25f);
  // The goal's parent, not the goal, which is switched off next and would hide the tool with it.
  Owner().SetParent(moveToTransform->Parent());  // goes along with the animal
  moveToTransform->SetActive(false);
  Done();
}
void DragDropObject::FinishThis() {
  if (!staysOn) Tool::FinishThis();
}

}  // namespace Before
