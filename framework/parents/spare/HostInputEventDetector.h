/*
 * Declares the events that listeners can add themselves to, the pointer handlers that raise them,
 * and the lists of those who get the same pointer events afterwards. A handler calls its own
 * counterpart on the listed detectors, so one touch can reach several that lie over each other.
 */
#pragma once
// Feels taps, drags and swipes over a rectangle, and lets buttons and other detectors below feel them, too.
#include <vector>

#include "engine/core/Fields.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/UiComponent.h"

namespace engine {
class Button;
}

namespace MirelStore {

class HostInputEventDetector : public engine::UiComponent,
                               public engine::IPointerClickHandler,
                               public engine::IInitializePotentialDragHandler,
                               public engine::IBeginDragHandler,
                               public engine::IDragHandler,
                               public engine::IEndDragHandler {
 public:
  enum class SwipeDirection { None, Up, Down, Left, Right };
  void Fields(engine::FieldVisitor& f) override;
  // Raised at the end of a drag, after EndDrag, if the drag was long enough; never with None.
  engine::Event<SwipeDirection> SwipeEvent;
  engine::Event<engine::PointerEvent&> InitializePotentialDrag, BeginDrag, Drag, EndDrag;
  engine::Event<> TapEvent;

  void OnPointerClick(engine::PointerEvent& event) override;
  void OnInitializePotentialDrag(engine::PointerEvent& event) override;
  void OnBeginDrag(engine::PointerEvent& event) override;
  void OnDrag(engine::PointerEvent& event) override;
  void OnEndDrag(engine::PointerEvent& event) override;
  // None when the way is too short.
  static SwipeDirection DetectSwipe(engine::Vector2 way, float minimumDistance);

 private:
  using Handler = void (HostInputEventDetector::*)(engine::PointerEvent&);
  // Each handler asks this first, so what lies outside the rectangle is neither raised nor passed
  // on.
  bool Contains(const engine::PointerEvent& event) const;
  void PassOn(engine::PointerEvent& event, Handler handler);

  int m_MinimumSwipeDistance = 50;  // pixels
  // Empty references are skipped; the detectors named here must not lead back to this one.
  std::vector<engine::Ref<HostInputEventDetector>> m_PassThroughEventInterfaceDetectors;
  // These get clicks only, and only those inside their own rectangle.
  std::vector<engine::Ref<engine::Button>> m_OnPointerClickPassThroughButtons;
  // Set by OnBeginDrag and read by OnEndDrag to measure the swipe.
  engine::Vector2 m_StartPosition;
};

}  // namespace MirelStore
