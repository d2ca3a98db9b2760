/*
 * Declares components that turn pointer events and calls into small effects or actions, and an
 * interface for being told of a new scale. Shake and ButtonLongPress keep their state in a flag
 * that their routines read, while ScrollRectObserver only passes the start and end of a drag on.
 */
#pragma once
// Small helpers that screens put on their objects.
#include <vector>

#include "engine/core/Fields.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"

namespace engine {
class Button;
}

namespace MirelStore {

class FormInputNavigation;

// To and fro.
class Shake : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  // A shake cut off by disabling doesn't reach its own reset, and a flag left true would block
  // later shakes.
  void OnDisable() override { IsShaking = false; }
  void DoShake() { StartRoutine(ShakeAsync()); }
  bool IsShaking = false;

 private:
  engine::Routine ShakeAsync();
  // Swings per second, the greatest way to either side, and seconds: 6 a second for 0.5 seconds
  // makes three full swings.
  float m_Frequency = 6, m_Amplitude = 0.05f, m_Duration = 0.5f;
};

// What a container that scales its pages tells them.
class IScaleResizer {
 public:
  virtual ~IScaleResizer() = default;
  virtual void OnResizeTransform(float scaleValue) = 0;
};

class ScrollRectObserver : public engine::Component,
                           public engine::IBeginDragHandler,
                           public engine::IEndDragHandler {
 public:
  engine::Action BeginDragAction, EndDragAction;
  engine::Ref<engine::ScrollRect> ScrollRect() const { return Get<engine::ScrollRect>(); }
  void OnBeginDrag(engine::PointerEvent&) override { BeginDragAction(); }
  void OnEndDrag(engine::PointerEvent&) override { EndDragAction(); }
};

// Tells when something has been held down for a while.
class ButtonLongPress : public engine::Component,
                        public engine::IPointerDownHandler,
                        public engine::IPointerUpHandler {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_LongPressDuration", m_LongPressDuration); }
  void OnDestroy() override { LongPressAction = {}; }
  engine::Action LongPressAction;
  void OnPointerDown(engine::PointerEvent& event) override;
  void OnPointerUp(engine::PointerEvent& event) override;

 private:
  engine::Routine Hold();
  float m_LongPressDuration = 3;
  // Cleared on release; the routine sees that at its next frame and ends without the action.
  bool m_IsPressing = false;
  engine::Routine m_LongPressRoutine;
};

}  // namespace MirelStore
