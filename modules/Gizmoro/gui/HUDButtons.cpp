/*
 * Runs the push button and the two-state switch. The button passes presses on through Press; the
 * switch acts when the finger lifts, and OnFrame then turns its plate towards the new state.
 */
#include "modules/Gizmoro/gui/HUDButtons.h"

#include <cmath>
#include <numbers>

#include "engine/core/Fields.h"
#include "engine/core/Time.h"
#include "modules/Gizmoro/sounds/Sounds.h"

using namespace engine;

namespace Gizmoro {

void HUDButton::FingerDown(Vector2) {
  Press(true);
  AudioManager::Play("buttonPressed");
  timeOfUsage += 1.5f;
}

// The cap goes down under the finger.
void HUDButton::OnFrame() {
  Ref<SceneObject> cap = Owner().FindChild("Cap");
  if (cap)
    cap->SetLocalPosition(
        Lerp(cap->LocalPosition(), Vector3(0, IsHeld() ? -4.f : 8.f, 0), 25 * Time::DeltaTime()));
}

void HUDBlockSwitch::OnStart() {
  isActive_ = targetCharacter && targetCharacter->SwitchValue();
  Turn(Target());
}
void HUDBlockSwitch::OnDisable() {
  HUDButton::OnDisable();
  // Jumps to the end, so that a switch hidden in mid-turn doesn't come back half turned.
  Turn(Target());
}

void HUDBlockSwitch::Turn(float angle) {
  angle_ = angle;
  // At 90 degrees the plate's height is zero, so the change of sides isn't seen.
  on->SetActive(angle < 90);
  off->SetActive(angle >= 90);
  switchRotate->SetLocalScale({1, std::abs(std::cos(angle * std::numbers::pi_v<float> / 180)), 1});
}

void HUDBlockSwitch::OnFrame() {
  HUDButton::OnFrame();
  // A full turn of 180 degrees takes 0.3 seconds.
  if (angle_ != Target()) Turn(MoveTowards(angle_, Target(), 600 * Time::DeltaTime()));
}

void HUDBlockSwitch::FingerUp() {
  if (angle_ != Target() || isDisabled_) return;
  isActive_ = !isActive_;
  AudioManager::Play("switchToggle");
  targetCharacter->ToggleSwitch(isActive_);
}

}  // namespace Gizmoro
