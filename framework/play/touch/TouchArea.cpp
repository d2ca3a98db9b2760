/*
 * Enters the component with the dispatcher while it is enabled, claims touches by a hit test and
 * tells the observers on its object about them. The region comes from the renderers or from the
 * area's own rectangle, and is laid flat at the object's depth so that a screen point can be
 * compared with it there. Once claimed, a touch is followed to its end, inside the region or not.
 */
#include "framework/play/touch/TouchArea.h"

#include <algorithm>
#include <limits>

#include "engine/core/Fields.h"
#include "framework/base/objects/SceneExtensions.h"
#include "framework/play/touch/TouchDispatcher.h"

using namespace engine;

namespace MirelTouch {

void TouchArea::Fields(FieldVisitor& f) {
  f("Camera", Camera);
  f("m_Priority", m_Priority);
  f("UseUnboundTouches", UseUnboundTouches);
  f("m_PassTouchesThrough", m_PassTouchesThrough);
  f("DetectTouchExit", DetectTouchExit);
  f("TouchAnywhere", TouchAnywhere);
  f("UseRendererBounds", UseRendererBounds);
  f("RendererSearchRoot", RendererSearchRoot);
  f("Center", Center);
  f("Extents", Extents);
}

void TouchArea::Register() {
  Ref<TouchDispatcher> dispatcher = TouchDispatcher::Instance();
  // Adding again updates the binding, so this serves enabling and changed settings alike. A setter
  // on a disabled area registers nothing; OnEnable takes up the new values later.
  if (dispatcher && IsActiveAndEnabled()) dispatcher->Add(this, m_Priority, !m_PassTouchesThrough);
}

void TouchArea::OnDisable() {
  if (Ref<TouchDispatcher> dispatcher = TouchDispatcher::Instance()) dispatcher->Remove(this);
}

void TouchArea::SetPriority(int priority) {
  // The exchange gives the old value, so setting the same priority again does nothing.
  if (std::exchange(m_Priority, priority) != priority) Register();
}
void TouchArea::SetPassTouchesThrough(bool pass) {
  if (std::exchange(m_PassTouchesThrough, pass) != pass) Register();
}

// --- Region

engine::Bounds TouchArea::Bounds() const {
  engine::Bounds box =
      UseRendererBounds
          ? MirelUtils::RendererExtensions::GetBoundsBelow(RendererSearchRoot ? *RendererSearchRoot : Owner())
          : engine::Bounds{Center, Extents}.Transformed(Owner().LocalToWorld());
  // The renderers may lie at other depths; HitTest projects the finger onto this one plane.
  box.center.z = Owner().Position().z;
  box.extents.z = 0;
  return box;
}

void TouchArea::MatchRendererBounds() {
  // Switched on just for this call, so that Bounds measures the renderers, and then put back:
  // matching doesn't change which region is in use.
  bool use = std::exchange(UseRendererBounds, true);
  engine::Bounds box = Bounds();
  UseRendererBounds = use;
  Center = Owner().InverseTransformPoint(box.center).XY();
  // The corner goes into the object's space first. With the middle at (10, 4) and the corner at
  // (13, 6), the extents are (3, 2).
  Extents = Owner().InverseTransformPoint(box.center + box.extents).XY() - Center;
}

bool TouchArea::HitTest(Vector2 screenPoint) const {
  if (!IsActiveAndEnabled()) return false;
  if (TouchAnywhere) return true;
  if (!Camera) return false;
  engine::Bounds box = Bounds();
  // The third number is the distance in z: an object at 5 and a camera at -10 give 15. This is the
  // depth before the camera only while it looks along the world's z axis.
  Vector3 point =
      Camera->ScreenToWorld({screenPoint.x, screenPoint.y, box.center.z - Camera->Owner().Position().z});
  Vector3 low = box.Min(), high = box.Max();
  return point.x >= low.x && point.x <= high.x && point.y >= low.y && point.y <= high.y;
}

// --- Touches

// Looked up anew for each event: observers may come and go.
void TouchArea::Tell(void (ITouchAreaObserver::*what)(TouchArea&, Touch&), Touch& touch) {
  for (const Ref<ITouchAreaObserver>& observer : Owner().GetAll<ITouchAreaObserver>())
    if (observer) ((*observer).*what)(*this, touch);
}

bool TouchArea::OnTouchBegan(Touch& touch) {
  if (!HitTest(touch)) return false;
  Tell(&ITouchAreaObserver::OnTouchDown, touch);
  return true;
}
void TouchArea::OnTouchMoved(Touch& touch) {
  // True only in the frame that crosses the border, so a finger that comes back and leaves again
  // is told again.
  if (DetectTouchExit && !HitTest(touch) && HitTest(touch.PreviousPosition))
    Tell(&ITouchAreaObserver::OnTouchExit, touch);
}
void TouchArea::OnTouchEnded(Touch& touch) { Tell(&ITouchAreaObserver::OnTouchUp, touch); }
void TouchArea::OnTouchCancelled(Touch& touch) { Tell(&ITouchAreaObserver::OnTouchCancelled, touch); }
// Returning true claims the touch, so entering is told once; from then on its moves arrive in
// OnTouchMoved.
bool TouchArea::OnUnboundTouchMoved(Touch& touch) {
  if (!UseUnboundTouches || !HitTest(touch)) return false;
  Tell(&ITouchAreaObserver::OnTouchEnter, touch);
  return true;
}

}  // namespace MirelTouch
