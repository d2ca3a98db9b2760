/*
 * Turns finger events into calls on the target character and shows the result. A press goes
 * through the virtual Press, so a subclass changes what is sent while the sound and the usage time
 * stay the same.
 */
#include "modules/Gizmoro/hud/HUDButtons.h"

#include "engine/core/Fields.h"
#include "engine/core/Time.h"
#include "modules/Gizmoro/map/Sounds.h"

using namespace engine;

namespace Gizmoro {

void HUDButton::FingerDown(Vector2) {
  Press(true);
  Sounds::Play("buttonPressed");
  timeOfUsage += 1.5f;
}

// The cap goes down under the finger.
void HUDButton::OnFrame() {
  // Covers a share of the remaining way each frame, about 0.42 at 60 frames a second, so the cap
  // slows down as it nears -4 or 8.
  Ref<SceneObject> cap = Owner().FindChild("Cap");
  if (cap)
    cap->SetLocalPosition(
        Lerp(cap->LocalPosition(), Vector3(0, IsHeld() ? -4.f : 8.f, 0), 25 * Time::DeltaTime()));
}

void HUDBlockSwitch::ShowState() {
  if (!targetCharacter) return;
  bool active = targetCharacter->SwitchValue();
  on->SetActive(active);
  off->SetActive(!active);
}
void HUDBlockSwitch::FingerUp() {
  // The character holds the state; the pictures are read back from it afterwards, so they show
  // what it accepted.
  targetCharacter->ToggleSwitch(!targetCharacter->SwitchValue());
  Sounds::Play("switchToggle");
  ShowState();
}

}  // namespace Gizmoro
