/*
 * Turns the engine's touches into calls on touchable things, once a frame. A finger that comes
 * down is offered around, and whoever takes it is noted in held_; from then on its moves and its
 * end go to those holders, wherever the finger wanders. A finger that nobody took at its beginning
 * is not offered again.
 */
#include "modules/Critterdoc/before/VirtualTouch.h"

#include <algorithm>

#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/scene/World.h"
#include "engine/ui/EventSystem.h"

using namespace engine;

namespace Before {

static VTouch InWorld(const Touch& touch, const Camera& camera) {
  // Both points are converted before they are subtracted, so the camera's own position cancels out
  // and a plain distance in world units is left.
  Vector2 now = camera.ScreenToWorld({touch.position.x, touch.position.y, 0}).XY();
  Vector2 before = touch.position - touch.delta;
  return {now, now - camera.ScreenToWorld({before.x, before.y, 0}).XY(), touch.finger};
}

bool VirtualTouch::IsHeld(const Touchable_Abstract& one) const {
  return std::any_of(held_.begin(), held_.end(), [&](const Held& held) { return held.by.Get() == &one; });
}

// Things that take every touch are noted at once, at any distance; the others compete and the
// nearest within its own sizeToPick wins. With 1.2 for both, things at 0.5 and 0.9 give the finger
// to the first, and at 1.3 neither gets it. What one finger holds is passed over for a second one.
void VirtualTouch::Offer(const VTouch& touch) {
  Ref<Touchable_Abstract> nearest;
  float least = 1e9f;
  for (const Ref<Touchable_Abstract>& one : World::FindAll<Touchable_Abstract>()) {
    if (!one->CanBeTouched() || IsHeld(*one)) continue;
    float distance = Distance(one->Owner().Position().XY(), touch.position);
    if (one->TakesEveryTouch())
      held_.push_back({touch.touchIndex, one});
    else if (distance <= one->sizeToPick && distance < least) {
      nearest = one;
      least = distance;
    }
  }
  if (nearest) held_.push_back({touch.touchIndex, nearest});
}

void VirtualTouch::OnFrame() {
  Ref<Camera> camera = Camera::Main();
  Ref<EventSystem> events = EventSystem::Current();
  // Holds are forgotten here without an OnTouchFinish, and a finger that is still down counts
  // again only after a new beginning.
  if (inputBusy || !camera) return held_.clear();
  for (const Touch& touch : Input::Touches()) {
    VTouch here = InWorld(touch, *camera);
    bool begins = touch.phase == TouchPhase::kBegan;
    bool ends = touch.phase == TouchPhase::kEnded || touch.phase == TouchPhase::kCancelled;
    // Offering comes before the loop below, so a new holder gets its OnTouchBegin in the same
    // frame. A finger that comes down on the interface is not offered.
    if (begins && !(events && events->IsPointerOverObject(touch.finger))) Offer(here);
    for (const Held& held : std::vector<Held>(held_)) {
      if (held.finger != touch.finger || !held.by) continue;
      if (begins)
        held.by->OnTouchBegin(here);
      else if (ends)
        held.by->OnTouchFinish(here);
      else
        held.by->OnTouchMove(here);
    }
    // Holds end after OnTouchFinish has gone out, since the loop above finds the holders by them.
    if (ends) std::erase_if(held_, [&](const Held& held) { return held.finger == touch.finger; });
  }
}

}  // namespace Before
