/*
 * In its phase of the frame, Run fits the canvases and lets the first enabled system turn touches
 * and scroll steps into calls on scene objects. A beginning touch gets a PointerEvent, which is
 * kept under its finger's number until the touch ends. Aim finds what lies under the finger, and
 * then Press, Move or Release sends the matching calls. Handlers may switch the system off or
 * destroy objects meanwhile, so events are shared and objects are held by references.
 */
#include "engine/ui/EventSystem.h"

#include <algorithm>

#include "engine/core/Fields.h"
#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/scene/Frame.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Raycaster.h"

namespace engine {

static std::vector<EventSystem*> systems;

Camera* PointerEvent::PressCamera() const {
  // Null when the press met nothing.
  return pressed.raycaster ? pressed.raycaster->EventCamera() : nullptr;
}

Ref<EventSystem> EventSystem::Current() { return systems.empty() ? nullptr : systems.front(); }

void EventSystem::Fields(FieldVisitor& f) { f("m_DragThreshold", m_DragThreshold); }

void EventSystem::OnEnable() { systems.push_back(this); }

// The system leaves the list last, so if it was the current one, it still is for handlers called
// by the lifting and deselecting.
void EventSystem::OnDisable() {
  LiftAll();
  SetSelectedObject(nullptr);
  std::erase(systems, this);
}

// One that is just being lifted is left to finish.
void EventSystem::LiftAll() {
  // The map is emptied first, so handlers can't change what this loop walks through. Cancelling
  // sends the up and end-of-drag calls, but no click or drop.
  for (auto& [finger, event] : std::exchange(pointers_, {}))
    if (event && event->held) Release(*event, true);
}

// --- What is selected

void EventSystem::SetSelectedObject(SceneObject* object) {
  // While the two calls below run, a handler's attempt to select something else is ignored.
  // SelectedObject already gives the new object when OnDeselect arrives.
  if (selecting_ || selected_ == object) return;
  selecting_ = true;
  Ref<SceneObject> before = std::exchange(selected_, object);
  SendTo(before.Get(), &IDeselectHandler::OnDeselect);
  SendTo(selected_.Get(), &ISelectHandler::OnSelect);
  selecting_ = false;
}

// --- What is under a finger

static bool IsAbove(const RaycastResult& a, const RaycastResult& b) {
  // Hits of different raycasters are compared by camera depth, then by the two priorities; the
  // camera counts only when both have one. Ties, and hits of one raycaster, go on to the values of
  // the hits themselves. There the higher order and depth win, but the smaller distance and index.
  if (a.raycaster != b.raycaster && a.raycaster && b.raycaster) {
    const Camera *cameraA = a.raycaster->EventCamera(), *cameraB = b.raycaster->EventCamera();
    if (cameraA && cameraB && cameraA->depth != cameraB->depth) return cameraA->depth > cameraB->depth;
    int orderA = a.raycaster->SortOrderPriority(), orderB = b.raycaster->SortOrderPriority();
    if (orderA != orderB) return orderA > orderB;
    int renderA = a.raycaster->RenderOrderPriority(), renderB = b.raycaster->RenderOrderPriority();
    if (renderA != renderB) return renderA > renderB;
  }
  if (a.sortingOrder != b.sortingOrder) return a.sortingOrder > b.sortingOrder;
  if (a.depth != b.depth) return a.depth > b.depth;
  if (a.distance != b.distance) return a.distance < b.distance;
  return a.index < b.index;
}

std::vector<RaycastResult> EventSystem::RaycastAll(const PointerEvent& event) const {
  std::vector<RaycastResult> results;
  std::vector<Raycaster*> all = Raycaster::All();
  for (Raycaster* raycaster : all) {
    // A raycaster that throws is reported, and the others still add their hits.
    try {
      raycaster->Raycast(event, results);
    } catch (...) {
      ReportException(raycaster);
    }
  }
  std::stable_sort(results.begin(), results.end(), IsAbove);
  return results;
}

void EventSystem::Aim(PointerEvent& event, Vector2 position) {
  // The delta needs the old position, and the raycasters need the new one, so the order of these
  // steps matters.
  event.delta = position - event.position;
  event.position = position;
  std::vector<RaycastResult> results = RaycastAll(event);
  event.current = results.empty() ? RaycastResult() : results.front();
}

bool EventSystem::IsPointerOverObject(int finger) const {
  auto found = pointers_.find(finger);
  return found != pointers_.end() && found->second && found->second->current;
}

bool EventSystem::IsPointerOverObject() const {
  return std::any_of(pointers_.begin(), pointers_.end(),
                     [](const auto& p) { return p.second && p.second->current; });
}

// --- A finger's way

// Leaves everything that doesn't lie above the new object, and enters what does, from the bottom up.
void EventSystem::EnterObject(PointerEvent& event, SceneObject* object) {
  SceneObject* before = event.enteredObject.Get();
  if (before == object) return;
  event.enteredObject = object;
  // Both ways are collected before any handler runs, since handlers may move objects in the tree.
  // If B and D lie below A, and C below B, going from C to D leaves C and B and enters D; A hears
  // nothing.
  std::vector<Ref<SceneObject>> left, entered;
  for (SceneObject* at = before; at && !(object && object->IsBelow(*at)); at = at->Parent())
    left.emplace_back(at);
  for (SceneObject* at = object; at && !(before && before->IsBelow(*at)); at = at->Parent())
    entered.emplace_back(at);
  for (const Ref<SceneObject>& at : left) SendTo(at.Get(), &IPointerExitHandler::OnPointerExit, event);
  for (const Ref<SceneObject>& at : entered) SendTo(at.Get(), &IPointerEnterHandler::OnPointerEnter, event);
}

void EventSystem::Press(PointerEvent& event) {
  SceneObject* over = event.current.object.Get();
  event.held = event.eligibleForClick = event.useDragThreshold = true;
  event.delta = {};
  event.pressPosition = event.position;
  event.pressed = event.current;
  // Pressing a child of the selected object keeps the selection, as the search climbs to that
  // object. This comes before OnPointerDown, so a handler there can select anew.
  if (selected_ && FindReceiver<ISelectHandler>(over) != selected_.Get()) SetSelectedObject(nullptr);
  EnterObject(event, over);

  double now = Time::UnscaledNow();
  // Each press is timed from the one before. Presses on one object at 1.0, 1.2 and 1.4 seconds
  // count 1, 2 and 3; the next at 1.8 counts 1 again. A press on nothing counts 1.
  bool again = over && lastPress_.object == over && now - lastPress_.time < 0.3;
  lastPress_ = {over, now, again ? lastPress_.count + 1 : 1};
  event.clickCount = lastPress_.count;
  event.clickTime = now;

  // Each search climbs from the touched object by itself, so click, drag and press may go to three
  // different objects. Without a receiver for the press, the click object stands in and gets the
  // up call.
  event.clickObject = FindReceiver<IPointerClickHandler>(over);
  event.draggedObject = FindReceiver<IDragHandler>(over);
  event.pressedObject = FindReceiver<IPointerDownHandler>(over);
  if (event.pressedObject)
    SendTo(event.pressedObject.Get(), &IPointerDownHandler::OnPointerDown, event);
  else
    event.pressedObject = event.clickObject;
  // The event is passed by reference with useDragThreshold set, so a handler can clear it here and
  // let Move begin the drag at the first movement.
  SendTo(event.draggedObject.Get(), &IInitializePotentialDragHandler::OnInitializePotentialDrag, event);
}

void EventSystem::Move(PointerEvent& event) {
  EnterObject(event, event.current.object.Get());
  if (!event.draggedObject || event.delta.SqrLength() == 0) return;
  float threshold = event.useDragThreshold ? static_cast<float>(m_DragThreshold) : 0;
  // Squares are compared, which saves the root. With a threshold of 10, a way of 6 across and 8 up
  // gives 100 and begins the drag.
  if (!event.dragging && (event.position - event.pressPosition).SqrLength() >= threshold * threshold) {
    event.dragging = true;
    SendTo(event.draggedObject.Get(), &IBeginDragHandler::OnBeginDrag, event);
  }
  if (!event.dragging) return;
  // What is dragged is no longer pressed, unless it is the same object.
  if (event.pressedObject != event.draggedObject) {
    SendTo(event.pressedObject.Get(), &IPointerUpHandler::OnPointerUp, event);
    event.pressedObject = nullptr;
    // A button inside a dragged scrolling area thus gets its up call but no click.
    event.eligibleForClick = false;
  }
  SendTo(event.draggedObject.Get(), &IDragHandler::OnDrag, event);
}

// A finger that has stayed where it came down means what it pressed, also when that has moved away below it.
bool EventSystem::Clicks(const PointerEvent& event) const {
  if (!event.eligibleForClick || !event.clickObject) return false;
  auto threshold = static_cast<float>(m_DragThreshold);
  // With a threshold of 10, a finger that went 30 clicks only if the search from what is now under
  // it ends at the same click object.
  return (event.position - event.pressPosition).SqrLength() < threshold * threshold ||
         event.clickObject == FindReceiver<IPointerClickHandler>(event.current.object.Get());
}

void EventSystem::Release(PointerEvent& event, bool cancelled) {
  // Cleared before any handler runs, so that LiftAll, called from one, doesn't release this event
  // a second time.
  event.held = false;
  SceneObject* over = event.current.object.Get();
  SendTo(event.pressedObject.Get(), &IPointerUpHandler::OnPointerUp, event);
  // A release clicks or drops, not both, and a click goes first. The end of the drag follows the
  // drop, so a drop handler still finds draggedObject set.
  if (!cancelled && Clicks(event))
    SendTo(event.clickObject.Get(), &IPointerClickHandler::OnPointerClick, event);
  else if (event.dragging && !cancelled)
    SendTo(FindReceiver<IDropHandler>(over), &IDropHandler::OnDrop, event);
  event.eligibleForClick = false;
  if (event.dragging) SendTo(event.draggedObject.Get(), &IEndDragHandler::OnEndDrag, event);
  event.dragging = false;
  event.pressedObject = event.draggedObject = event.clickObject = nullptr;
  EnterObject(event, nullptr);
}

void EventSystem::Scroll(Vector2 steps) {
  PointerEvent event;
  event.finger = -1;
  event.scrollDelta = steps;
  Aim(event, Input::MousePosition());
  SendTo(FindReceiver<IScrollHandler>(event.current.object.Get()), &IScrollHandler::OnScroll, event);
}

void EventSystem::Process() {
  std::vector<Touch> touches = Input::Touches();
  for (const Touch& touch : touches) {
    if (Current() != this) return;  // a handler switched it off
    std::shared_ptr<PointerEvent>& slot = pointers_[touch.finger];
    if (touch.phase == TouchPhase::kBegan) {
      // A finger that begins again before its last touch ended has that touch cancelled first.
      if (slot) Release(*slot, true);
      // This local pointer keeps the event alive when a handler empties the map during Press.
      auto event = std::make_shared<PointerEvent>();
      slot = event;
      event->finger = touch.finger;
      // Set before aiming, so that the first delta is zero.
      event->position = touch.position;
      event->held = true;
      Aim(*event, touch.position);
      Press(*event);
    } else if (std::shared_ptr<PointerEvent> event = slot) {  // none: it came down while this system was off
      Aim(*event, touch.position);
      // A touch that ends is moved first too, so its last step still reaches the drag before the
      // release.
      Move(*event);
      if (touch.phase != TouchPhase::kEnded && touch.phase != TouchPhase::kCancelled) continue;
      Release(*event, touch.phase == TouchPhase::kCancelled);
      // Erased by number, as a handler may already have emptied the map; then this does nothing.
      pointers_.erase(touch.finger);
    }
  }
  if (Vector2 steps = Input::ScrollDelta(); steps.SqrLength() > 0) Scroll(steps);
}

void EventSystem::Run() {
  // Canvases are fitted even when no system is enabled.
  Canvas::FitAll();
  if (!systems.empty()) systems.front()->Process();
}

// The comma expression adds Run to the frame while statics are initialised; the constant exists
// only for that.
[[maybe_unused]] static const bool registered = (Frame::Add(Phase::kCanvasEvents, &EventSystem::Run), true);

}  // namespace engine
