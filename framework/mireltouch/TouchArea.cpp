/*
 * Decides whether a screen point falls on a scene object's flat box and passes touches on to the
 * observers of that object. The box comes from Center and Extents, or from the renderers below a
 * root. Register enters the area with the TouchDispatcher. Began, moved and unbound touches go
 * through HitTest before Tell, while ended and cancelled ones go straight to Tell.
 */
#include "framework/mireltouch/TouchArea.h"

#include <algorithm>
#include <limits>

#include "engine/core/Fields.h"
#include "engine/render/Renderer.h"
#include "framework/mireltouch/TouchDispatcher.h"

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

// An area that isn't active and enabled is not added. Its settings are kept and count at the next
// call.
void TouchArea::Register() {
  Ref<TouchDispatcher> dispatcher = TouchDispatcher::Instance();
  if (dispatcher && IsActiveAndEnabled()) dispatcher->Add(this, m_Priority, !m_PassTouchesThrough);
}

void TouchArea::OnDisable() {
  if (Ref<TouchDispatcher> dispatcher = TouchDispatcher::Instance()) dispatcher->Remove(this);
}

// Registers again only when the value differs, because the dispatcher gets the priority and the
// pass-through setting as arguments of Add.
void TouchArea::SetPriority(int priority) {
  if (std::exchange(m_Priority, priority) != priority) Register();
}
void TouchArea::SetPassTouchesThrough(bool pass) {
  if (std::exchange(m_PassTouchesThrough, pass) != pass) Register();
}

// --- Region

static engine::Bounds Flat(const std::vector<Vector3>& points, float z) {
  // Needs at least one point, which Bounds sees to.
  engine::Bounds box{points[0], {}};
  for (const Vector3& point : points) box.Encapsulate(point);
  return {{box.center.x, box.center.y, z}, {box.extents.x, box.extents.y, 0}};
}

engine::Bounds TouchArea::Bounds() const {
  std::vector<Vector3> points;
  if (UseRendererBounds) {
    const SceneObject& root = RendererSearchRoot ? *RendererSearchRoot : Owner();
    for (const Ref<Renderer>& renderer : root.GetAllBelow<Renderer>()) {
      engine::Bounds box = renderer->WorldBounds();
      // A renderer with next to no size counts as a single point at its owner's position.
      if (box.Size().SqrLength() < 1e-10f) box = {renderer->Owner().Position(), {}};
      points.push_back(box.Min());
      points.push_back(box.Max());
    }
    // Without any renderer the box shrinks to the owner's position, so that Flat still has a first
    // point.
    if (points.empty()) points.push_back(Owner().Position());
  } else {
    for (float x : {-1.0f, 1.0f})
      for (float y : {-1.0f, 1.0f}) points.push_back(Owner().TransformPoint({Center.x + x * Extents.x, Center.y + y * Extents.y}));
  }
  return Flat(points, Owner().Position().z);
}

// Switches the renderer setting on just for the call to Bounds, puts it back, and stores the
// result in the owner's local space.
void TouchArea::MatchRendererBounds() {
  bool use = std::exchange(UseRendererBounds, true);
  engine::Bounds box = Bounds();
  UseRendererBounds = use;
  Center = Owner().InverseTransformPoint(box.center).XY();
  Extents = Owner().InverseTransformPoint(box.center + box.extents).XY() - Center;
}

bool TouchArea::HitTest(Vector2 screenPoint) const {
  if (!IsActiveAndEnabled()) return false;
  if (TouchAnywhere) return true;
  if (!Camera) return false;
  engine::Bounds box = Bounds();
  // The depth is the distance in z from the camera to the area: an area at 5 and a camera at -10
  // give 15.
  Vector3 point = Camera->ScreenToWorld({screenPoint.x, screenPoint.y, box.center.z - Camera->Owner().Position().z});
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
  // Only the move that crosses the border counts: outside now, inside before.
  if (DetectTouchExit && !HitTest(touch) && HitTest(touch.PreviousPosition)) Tell(&ITouchAreaObserver::OnTouchExit, touch);
}
// There is no hit test here, so observers hear of the end even when the finger has left the area.
void TouchArea::OnTouchEnded(Touch& touch) { Tell(&ITouchAreaObserver::OnTouchUp, touch); }
void TouchArea::OnTouchCancelled(Touch& touch) { Tell(&ITouchAreaObserver::OnTouchCancelled, touch); }
bool TouchArea::OnUnboundTouchMoved(Touch& touch) {
  if (!UseUnboundTouches || !HitTest(touch)) return false;
  Tell(&ITouchAreaObserver::OnTouchEnter, touch);
  return true;
}

}  // namespace MirelTouch
