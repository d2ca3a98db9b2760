/*
 * Works out an object's rectangle from its anchors, size delta, pivot and the parent's rectangle,
 * and keeps the object's local position in step. Follow takes moves made by others into the
 * anchored position; Place writes the other way and hands a changed rectangle down to the
 * children. Setters therefore call Follow before they alter a field and Place afterwards, or a
 * move made in the meantime would be lost. The position last written and the parent it was written
 * under tell such moves apart from the rectangle's own.
 */
#include "engine/ui/RectTransform.h"

#include <algorithm>

#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Mask.h"
#include "engine/ui/UiComponent.h"
#include "engine/ui/UiLayout.h"

namespace engine {

RectTransform* RectTransform::Of(const SceneObject* object) {
  if (!object) return nullptr;
  // The class is final, so comparing the exact type is enough and no dynamic cast is needed.
  const Type* type = &TypeOf<RectTransform>();
  for (Component* component : object->Components())
    if (&component->GetType() == type) return static_cast<RectTransform*>(component);
  return nullptr;
}

RectTransform& RectTransform::OfOrAdd(SceneObject& object) {
  RectTransform* found = Of(&object);
  return found ? *found : *object.Add<RectTransform>();
}

Ref<RectTransform> RectTransform::Create(const std::string& name, SceneObject* parent) {
  Ref<SceneObject> made = SceneObject::Create(name, parent);
  if (parent) made->SetLayer(parent->Layer());
  return made->Add<RectTransform>();
}

void RectTransform::Fields(FieldVisitor& f) {
  // Brings the anchored position up to date for whoever reads it. Before the first placing the
  // fields alone count, and Follow would overwrite them from the local position.
  if (placed_) Follow();
  f("m_AnchorMin", m_AnchorMin);
  f("m_AnchorMax", m_AnchorMax);
  f("m_AnchoredPosition", m_AnchoredPosition);
  f("m_SizeDelta", m_SizeDelta);
  f("m_Pivot", m_Pivot);
}

// --- Where it lies

static Vector2 LocalXY(const SceneObject& object) { return object.LocalPosition().XY(); }
static bool Same(Vector2 a, Vector2 b) { return a.x == b.x && a.y == b.y; }
static Vector2 Between(Vector2 a, Vector2 b, Vector2 share) { return a + (b - a) * share; }

const Rect& RectTransform::ParentRect() const {
  static const Rect none;
  const RectTransform* above = Of(Owner().Parent());
  return above ? above->rect_ : none;
}

Vector2 RectTransform::AnchorPoint() const {
  const Rect& parent = ParentRect();
  // For a parent from -100 to 100, anchors at 0.5 and 1 and a pivot of 0.5, the share is 0.75 and
  // the point lies at -100 + 150 = 50.
  return Vector2(parent.x, parent.y) + parent.Size() * Between(m_AnchorMin, m_AnchorMax, m_Pivot);
}

void RectTransform::Follow() const {
  const SceneObject& object = Owner();
  Vector2 now = LocalXY(object);
  if (!placed_) {
    m_AnchoredPosition = now - AnchorPoint();
  } else if (object.Parent() != placedUnder_) {
    // What kept its pose in the world has another distance from the new parent's anchors.
    if (object.KeptPose() == KeepPose::kWorld)
      m_AnchoredPosition = now - AnchorPoint();
    else
      m_AnchoredPosition += now - written_;
  } else if (!Same(now, written_)) {
    // Only the difference is added: written at 10 and found at 15 moves the anchored position by
    // 5, whatever the parent's rectangle is.
    m_AnchoredPosition += now - written_;
  }
  placed_ = true;
  placedUnder_ = object.Parent();
  // Without this the next call would add the same move again.
  written_ = now;
}

void RectTransform::Place() {
  SceneObject& object = Owner();
  const Rect& parent = ParentRect();
  // In a parent 200 wide, anchors at 0 and 1 with a delta of -20 give 180; where the anchors
  // coincide, the delta is the size.
  Vector2 size = parent.Size() * (m_AnchorMax - m_AnchorMin) + m_SizeDelta;
  Vector2 position = AnchorPoint() + m_AnchoredPosition;
  // Noted before the object is moved, so that a Follow during the write finds nothing new.
  placed_ = true;
  placedUnder_ = object.Parent();
  written_ = position;
  if (!Same(LocalXY(object), position))
    object.SetLocalPosition({position.x, position.y, object.LocalPosition().z});
  Rect rect{-size.x * m_Pivot.x, -size.y * m_Pivot.y, size.x, size.y};
  // The children depend on this rectangle and not on where it lies, so a mere move ends here.
  if (rect == rect_) return;
  // What lies below measures itself from the old rectangle until it is placed anew.
  for (SceneObject* child : object.Children())
    if (RectTransform* below = Of(child); below && below->placed_) below->Follow();
  // Children that were never placed are left out above, because Follow would replace their
  // anchored position with one taken from the local position.
  rect_ = rect;
  for (SceneObject* child : object.Children())
    if (RectTransform* below = Of(child)) below->Place();
  if (object.IsActive()) TellRectChanged();
}

void RectTransform::TellRectChanged() {
  UiLayout::MarkChanged(*this, UiLayout::Cause::kSize);
  const std::vector<Component*>& components = Owner().Components();
  // Counting by index holds up when a handler adds components, where an iterator into the vector
  // might not.
  for (size_t i = 0; i < components.size(); ++i)
    if (auto ui = dynamic_cast<UiComponent*>(components[i]); ui && ui->IsActiveAndEnabled())
      ui->OnRectChanged();
}

// No Follow here: after loading, the fields decide and the local position is overwritten.
void RectTransform::OnLoaded() { Place(); }

void RectTransform::OnEnable() {
  Follow();
  Place();
  UiLayout::MarkChildrenChanged(Owner().Parent());
}

void RectTransform::OnDisable() { UiLayout::MarkChildrenChanged(Owner().Parent()); }

void RectTransform::OnParentChanged() {
  if (Owner().Parent() == placedUnder_) return;  // something above was moved
  // The former parent must be told before Follow puts the new one in placedUnder_.
  UiLayout::MarkChildrenChanged(placedUnder_);
  Follow();
  Place();
  UiLayout::MarkChildrenChanged(Owner().Parent());
}

void RectTransform::OnChildrenChanged() {
  UiLayout::MarkChildrenChanged(&Owner());
  Canvas::MarkTreeChanged(Owner());
}

const CanvasParts& RectTransform::Parts() const {
  if (partsKnown_) return parts_;
  partsKnown_ = true;
  parts_ = {};
  auto take = [](auto*& part, Component* component) {
    if (!part) part = dynamic_cast<std::remove_reference_t<decltype(part)>>(component);
  };
  for (Component* component : Owner().Components()) {
    // A disabled component doesn't block its kind: the first enabled one after it is taken. The
    // answer is kept until ForgetParts.
    if (!component->Enabled() || component->Destroyed()) continue;
    take(parts_.graphic, component);
    take(parts_.canvas, component);
    take(parts_.group, component);
    take(parts_.mask, component);
    take(parts_.rectMask, component);
  }
  return parts_;
}

// --- Setting it

void RectTransform::SetAnchors(Vector2 min, Vector2 max) {
  if (Same(min, m_AnchorMin) && Same(max, m_AnchorMax)) return;
  Follow();
  m_AnchorMin = min;
  m_AnchorMax = max;
  Place();
}

void RectTransform::SetPivot(Vector2 pivot) {
  if (Same(pivot, m_Pivot)) return;
  Follow();
  m_Pivot = pivot;
  Place();
}

Vector2 RectTransform::AnchoredPosition() const {
  Follow();
  return m_AnchoredPosition;
}

void RectTransform::SetAnchoredPosition(Vector2 position) {
  // Has to come before the comparison, unlike in the other setters, because it can change the very
  // value that is compared.
  Follow();
  if (Same(position, m_AnchoredPosition)) return;
  m_AnchoredPosition = position;
  Place();
}

void RectTransform::SetSizeDelta(Vector2 sizeDelta) {
  if (Same(sizeDelta, m_SizeDelta)) return;
  Follow();
  m_SizeDelta = sizeDelta;
  Place();
}

void RectTransform::SetOffsets(Vector2 min, Vector2 max) {
  Follow();
  m_SizeDelta = max - min;
  // Offsets of 10 and -10 give a delta of -20 and, with a pivot of 0.5, an anchored position of 10
  // - 10 = 0.
  m_AnchoredPosition = min + m_SizeDelta * m_Pivot;
  Place();
}

void RectTransform::SetSize(Axis axis, float size) {
  Vector2 delta = m_SizeDelta, parent = ParentRect().Size(), anchors = m_AnchorMax - m_AnchorMin;
  // The reverse of the sum in Place: 150 in a parent of 200 with anchors at 0 and 1 needs a delta
  // of -50.
  delta[axis] = size - parent[axis] * anchors[axis];
  SetSizeDelta(delta);
}

void RectTransform::SetSize(Vector2 size) {
  SetSizeDelta(size - ParentRect().Size() * (m_AnchorMax - m_AnchorMin));
}

void RectTransform::Fill(float margin) {
  SetAnchors({0, 0}, {1, 1});
  SetOffsets({margin, margin}, {-margin, -margin});
}

void RectTransform::SetInsetAndSize(Edge edge, float inset, float size) {
  Follow();
  int axis = edge == Edge::kLeft || edge == Edge::kRight ? kHorizontal : kVertical;
  bool atEnd = edge == Edge::kRight || edge == Edge::kTop;
  m_AnchorMin[axis] = m_AnchorMax[axis] = atEnd ? 1 : 0;
  m_SizeDelta[axis] = size;
  // At the right edge, an inset of 10 and a size of 50 with a pivot of 0.5 give -35, so the
  // rectangle reaches from -60 to -10, counted from that edge.
  m_AnchoredPosition[axis] = atEnd ? -inset - size * (1 - m_Pivot[axis]) : inset + size * m_Pivot[axis];
  Place();
}

void RectTransform::PlaceFromTopLeft(Axis axis, float position, float scale) {
  PlaceFromTopLeft(axis, position, m_SizeDelta[axis], scale);
}

void RectTransform::PlaceFromTopLeft(Axis axis, float position, float size, float scale) {
  Follow();
  // Moves the anchors on both axes but sets size and position on one, so the other axis needs a
  // call of its own to lie right.
  m_AnchorMin = m_AnchorMax = {0, 1};
  m_SizeDelta[axis] = size;
  // Position 20, size 100, pivot 0.5 and scale 2 give 120, and the scaled rectangle begins at 20.
  // Vertically the signs turn, as y grows upwards.
  m_AnchoredPosition[axis] =
      axis == kHorizontal ? position + size * m_Pivot.x * scale : -position - size * (1 - m_Pivot.y) * scale;
  Place();
}

// --- In the world and on the screen

std::array<Vector3, 4> RectTransform::WorldCorners() const {
  const Matrix4& m = Owner().LocalToWorld();
  return {m.Point({rect_.x, rect_.y}), m.Point({rect_.x, rect_.YMax()}),
          m.Point({rect_.XMax(), rect_.YMax()}), m.Point({rect_.XMax(), rect_.y})};
}

Rect RectTransform::RectIn(const SceneObject& other) const {
  Matrix4 back = other.WorldToLocal();
  // Starts inside out, so that the first corner replaces both. For a turned rectangle the result
  // is the upright box around it.
  Vector2 low(1e30f, 1e30f), high(-1e30f, -1e30f);
  for (const Vector3& corner : WorldCorners()) {
    Vector3 p = back.Point(corner);
    low = {std::min(low.x, p.x), std::min(low.y, p.y)};
    high = {std::max(high.x, p.x), std::max(high.y, p.y)};
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

Vector2 RectTransform::ToScreen(const Camera* camera, const Vector3& world) {
  return camera ? camera->WorldToScreen(world).XY() : world.XY();
}

bool RectTransform::ScreenToWorld(Vector2 screen, const Camera* camera, Vector3& world) const {
  const Matrix4& m = Owner().LocalToWorld();
  Vector3 normal = Cross(m.Direction({1, 0, 0}), m.Direction({0, 1, 0})), origin = m.Translation();
  if (camera) {
    Ray ray = camera->ScreenRay(screen);
    float distance;
    // An object scaled to nothing has no normal and thus no plane to hit.
    if (normal.SqrLength() == 0 || !Plane(normal.Normalized(), origin).Raycast(ray, distance)) return false;
    world = ray.At(distance);
  } else {
    if (normal.z == 0) return false;  // seen from its edge
    Vector2 way = screen - origin.XY();
    // Solves the plane's equation for z: with the origin at 0 and a normal of (1, 0, 1), a point
    // at x = 5 lies at z = -5.
    world = {screen.x, screen.y, origin.z - (normal.x * way.x + normal.y * way.y) / normal.z};
  }
  return true;
}

bool RectTransform::ScreenToLocal(Vector2 screen, const Camera* camera, Vector2& local) const {
  Vector3 world;
  if (!ScreenToWorld(screen, camera, world)) return false;
  local = Owner().InverseTransformPoint(world).XY();
  return true;
}

bool RectTransform::ContainsScreenPoint(Vector2 screen, const Camera* camera) const {
  Vector2 local;
  // Tested in the object's own space, so turned and scaled rectangles are hit by their true shape.
  return ScreenToLocal(screen, camera, local) && rect_.Contains(local);
}

}  // namespace engine
