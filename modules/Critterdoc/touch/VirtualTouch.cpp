/*
 * Collects the fingers of each frame and sends them through two callbacks. The whole first round
 * must end before the second begins, as the second compares against the best values the first has
 * left in each touch.
 */
#include "modules/Critterdoc/touch/VirtualTouch.h"

#include "engine/device/Screen.h"
#include "engine/scene/World.h"
#include "modules/Critterdoc/gui/GUI_Buttons.h"

using namespace engine;

namespace Critterdoc {

VTouch::VTouch(const Touch& touch)
    : position(touch.position),
      deltaPosition(touch.delta),
      deltaTime(touch.deltaTime),
      phase(touch.phase),
      touchIndex(touch.finger) {}

float VTouch::Way() const {
  constexpr float kUsualHeight = 1136;
  // A stroke of 10 pixels on a screen 2272 high counts as 5, so the same gesture has the same
  // effect on every resolution.
  return deltaPosition.Length() * kUsualHeight / static_cast<float>(Screen::Height());
}

void VirtualTouch::OnCreate() {
  // The first one stays across scenes; a later one removes its own object.
  if (VTHandler) return Destroy(&Owner());
  VTHandler = this;
  World::KeepForever(Owner());
}

void VirtualTouch::ClearDelegates() {
  VTDepthTestCallback.Clear();
  VirtualTouchCallback.Clear();
}

void VirtualTouch::CleanUp() {
  VTouches.clear();
  ClearDelegates();
}

void VirtualTouch::OnFrame() {
  if (inputBusy) return;
  VTouches.clear();
  if (Input::TouchCount() <= kMostFingers)
    for (const Touch& touch : Input::Touches()) VTouches.emplace_back(touch);
  // Who is touched may drop the list, or switch all input off.
  std::vector<VTouch> touches = VTouches;
  for (VTouch& touch : touches) VTDepthTestCallback(touch);
  for (VTouch& touch : touches) VirtualTouchCallback(touch);
  // Asked again because a callback may have set it during this frame.
  if (Input::KeyWentUp(Key::kEscape) && !inputBusy) GUI_Buttons::BackKey();
}

}  // namespace Critterdoc
