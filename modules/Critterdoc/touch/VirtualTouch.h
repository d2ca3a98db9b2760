#pragma once
// Offers every finger to everything that can be touched, in two passes. In the first all record in the touch
// how well it suits them; in the second the one that suits best takes the finger and keeps it until it lifts.
#include <limits>
#include <vector>

#include "engine/core/Event.h"
#include "engine/input/Input.h"
#include "engine/scene/Component.h"
#include "toolkit/visit/Visit.h"

namespace Critterdoc {

using Toolkit::PerVisit;

struct VTouch {
  VTouch() = default;
  explicit VTouch(const engine::Touch& touch);
  engine::Vector2 position;       // pixels from the bottom left
  engine::Vector2 deltaPosition;  // since the frame before
  float Way() const;              // its length on a screen of the usual size
  float deltaTime = 0;
  engine::TouchPhase phase = engine::TouchPhase::kCancelled;
  int touchIndex = -1;
  // The best of all that it was offered to.
  static constexpr float kNone = std::numeric_limits<float>::infinity();
  float testDepth = kNone, testDistSqr = kNone, testHeight = kNone;
  float otherDepth = kNone;  // of those that don't ask how far the finger is
};

class VirtualTouch : public engine::Component {
 public:
  static inline engine::Event<VTouch&> VTDepthTestCallback, VirtualTouchCallback;
  static inline std::vector<VTouch> VTouches;  // of this frame
  static inline engine::Ref<VirtualTouch> VTHandler;
  static inline PerVisit<bool> inputBusy;  // nothing reacts, neither to fingers nor to the back key
  static void ClearDelegates();

  void OnCreate() override;
  void OnFrame() override;
  void CleanUp();

 private:
  static constexpr int kMostFingers = 11;
};

}  // namespace Critterdoc
