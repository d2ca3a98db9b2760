#pragma once
// What a finger does on a canvas, and the interfaces of those who want to know.
#include <cstdint>

#include "engine/core/Math.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"

namespace engine {

class Raycaster;

// Something under a screen point.
struct RaycastResult {
  Ref<SceneObject> object;
  Ref<Raycaster> raycaster;
  Vector2 screenPosition;
  float distance = 0;  // from the camera
  int index = 0, depth = 0, sortingOrder = 0;
  Vector3 worldPosition, worldNormal;
  explicit operator bool() const { return static_cast<bool>(object); }
};

// One finger, or the mouse wheel. The same record goes to all handlers while the finger is down.
struct PointerEvent {
  int finger = 0;
  Vector2 position, delta;  // pixels of the screen from the bottom left
  Vector2 pressPosition;
  Vector2 scrollDelta;
  bool held = false;  // the finger is down
  bool dragging = false;
  bool eligibleForClick = false;
  bool useDragThreshold = true;  // a handler of the potential drag may switch it off
  int clickCount = 0;            // grows with clicks that follow each other quickly
  double clickTime = -1;
  RaycastResult current;  // under the finger now
  RaycastResult pressed;  // under it when it came down
  Ref<SceneObject> enteredObject, pressedObject, clickObject, draggedObject;

  Camera* PressCamera() const;  // null over an overlay canvas
};

// An event goes to the first object, from the one under the finger upwards, that has a component for it.
class IPointerDownHandler {
 public:
  virtual ~IPointerDownHandler() = default;
  virtual void OnPointerDown(PointerEvent& event) = 0;
};
class IPointerUpHandler {
 public:
  virtual ~IPointerUpHandler() = default;
  virtual void OnPointerUp(PointerEvent& event) = 0;  // to the object that was pressed
};
class IPointerClickHandler {
 public:
  virtual ~IPointerClickHandler() = default;
  virtual void OnPointerClick(PointerEvent& event) = 0;  // lifted over the object that was pressed
};
class IPointerEnterHandler {
 public:
  virtual ~IPointerEnterHandler() = default;
  virtual void OnPointerEnter(PointerEvent& event) = 0;  // to everything above the object, too
};
class IPointerExitHandler {
 public:
  virtual ~IPointerExitHandler() = default;
  virtual void OnPointerExit(PointerEvent& event) = 0;
};
class IInitializePotentialDragHandler {
 public:
  virtual ~IInitializePotentialDragHandler() = default;
  virtual void OnInitializePotentialDrag(PointerEvent& event) = 0;  // the finger came down where it can drag
};
class IBeginDragHandler {
 public:
  virtual ~IBeginDragHandler() = default;
  virtual void OnBeginDrag(PointerEvent& event) = 0;
};
class IDragHandler {
 public:
  virtual ~IDragHandler() = default;
  virtual void OnDrag(PointerEvent& event) = 0;  // an object without it gets no event of a drag
};
class IEndDragHandler {
 public:
  virtual ~IEndDragHandler() = default;
  virtual void OnEndDrag(PointerEvent& event) = 0;
};
class IDropHandler {
 public:
  virtual ~IDropHandler() = default;
  virtual void OnDrop(PointerEvent& event) = 0;  // something that was dragged was let go over it
};
class IScrollHandler {
 public:
  virtual ~IScrollHandler() = default;
  virtual void OnScroll(PointerEvent& event) = 0;
};
class ISelectHandler {
 public:
  virtual ~ISelectHandler() = default;
  virtual void OnSelect() = 0;
};
class IDeselectHandler {
 public:
  virtual ~IDeselectHandler() = default;
  virtual void OnDeselect() = 0;
};

}  // namespace engine
