/*
 * Collects the engine's fingers afresh each frame and offers them to the registered delegates in
 * two rounds, tests before callbacks. Delegates, fingers and handler are static, so one living
 * component serves all callers, and the first AddDelegates makes it.
 */
#include "modules/Hushwick/touch/VirtualTouch.h"

#include <algorithm>
#include <limits>

#include "engine/scene/World.h"
#include "framework/play/navigation/SceneObjectUtil.h"

using namespace engine;

namespace Hushwick {

// Infinity lets any finite mark win the first comparison. The other two copy testDepth, so it must
// stay declared before them.
VTouch::VTouch()
    : testDepth(std::numeric_limits<float>::infinity()), testDistSqr(testDepth), testHeight(testDepth) {}

void VirtualTouch::AddDelegates(const Delegate<void(VTouch*)>& test,
                                const Delegate<void(VTouch*)>& callback) {
  if (!handler_) SceneObject::Create("VirtualTouchHandler")->Add<VirtualTouch>();
  tests_.Add(test);
  callbacks_.Add(callback);
}
void VirtualTouch::RemoveDelegates(const Delegate<void(VTouch*)>& test,
                                   const Delegate<void(VTouch*)>& callback) {
  tests_.Remove(test);
  callbacks_.Remove(callback);
}
void VirtualTouch::ClearDelegates() {
  tests_.Clear();
  callbacks_.Clear();
}

bool VirtualTouch::HasTouchIndex(int index) {
  return std::any_of(touches_.begin(), touches_.end(),
                     [&](const VTouch& touch) { return touch.touchIndex == index; });
}

void VirtualTouch::OnCreate() {
  // A second handler removes itself, otherwise each finger would be told twice a frame.
  if (handler_ && handler_ != this) return Destroy(&Owner());
  handler_ = this;
  World::KeepForever(Owner());
}

void VirtualTouch::Tell(const Input& who) {
  for (VTouch& touch : touches_)
    if (!inputBusy || touch.Ends()) who(&touch);
}

// The left mouse button is a finger already.
void VirtualTouch::OnFrame() {
  constexpr size_t kMostFingers = 11;
  touches_.clear();
  const std::vector<engine::Touch>& fingers = engine::Input::Touches();
  // With 12 fingers or more the list stays empty, so no delegate hears even of a lifted one.
  if (fingers.size() <= kMostFingers)
    for (const engine::Touch& finger : fingers) {
      VTouch touch;
      touch.position = Vector3(finger.position.x, finger.position.y, 0);
      touch.deltaPosition = finger.delta;
      touch.deltaTime = finger.deltaTime;
      touch.phase = finger.phase;
      touch.touchIndex = finger.finger;
      touches_.push_back(touch);
    }
  // Every test must have marked every finger before the first callback compares the marks.
  Tell(tests_);
  Tell(callbacks_);
}

}  // namespace Hushwick
