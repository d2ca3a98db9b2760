/*
 * Adds a hit on its own owner for a pointer that lies on the overlay while its finger is among the
 * current touches; without an overlay it adds nothing.
 */
#include "framework/debug/overlay/DevUIRaycaster.h"

#include <algorithm>

#include "engine/input/Input.h"
#include "framework/debug/overlay/DevUI.h"

using namespace engine;

namespace MirelDebug {

// A touch that has ended or been cancelled no longer counts, even while it is still listed.
static bool IsHeld(int finger) {
  const std::vector<Touch>& touches = Input::Touches();
  return std::any_of(touches.begin(), touches.end(), [&](const Touch& touch) {
    return touch.finger == finger && touch.phase != TouchPhase::kEnded &&
           touch.phase != TouchPhase::kCancelled;
  });
}

void DevUIRaycaster::Raycast(const PointerEvent& event, std::vector<RaycastResult>& results) {
  Ref<DevUI> devUI = DevUI::Current();
  if (!devUI || !IsHeld(event.finger) || !devUI->HitTest(event.position)) return;
  RaycastResult& result = results.emplace_back();
  result.object = &Owner();
  result.raycaster = this;
  result.screenPosition = event.position;
}

}  // namespace MirelDebug
