/*
 * Works out where things belong on the screen in world units, and moves them there. The edges come
 * from the camera's viewport corners, the sizes from the bounds of the renderers. GuiPositioner
 * joins both the edges and the safe area into a place for its owner, while HideLerp slides its
 * object between two local places. GuiBehaviour listens for changes of the screen, so that its
 * subclasses can place themselves again.
 */
#include "modules/Jiggum/gui/base/ScreenAlign.h"

#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "engine/render/Renderer.h"
#include "modules/Jiggum/gui/GUICamera.h"

using namespace engine;

namespace Jiggum {

Bounds TotalBounds(const SceneObject& object) {
  std::optional<Bounds> total;
  for (const Ref<Renderer>& renderer : object.GetAllBelow<Renderer>(Inactive::kInclude)) {
    const Bounds bounds = renderer->WorldBounds();
    // A renderer without any extent would still stretch the box to where it stands.
    if (bounds.extents == Vector3()) continue;
    if (total)
      total->Encapsulate(bounds);
    else
      total = bounds;
  }
  // With nothing drawn, this is a box of no size at the object's position, and a sphere made from
  // it is not valid.
  return total.value_or(Bounds{object.Position(), {}});
}

Rect RectOf(const Bounds& bounds) {
  return {bounds.Min().x, bounds.Min().y, bounds.Size().x, bounds.Size().y};
}

// --- The screen

Vector2 ScreenAlign::FrustumBottomLeft(const Camera& camera) {
  return camera.ViewportToWorld({0, 0, 0}).XY();
}
Vector2 ScreenAlign::FrustumTopRight(const Camera& camera) { return camera.ViewportToWorld({1, 1, 0}).XY(); }
Rect ScreenAlign::Frustum(const Camera& camera) {
  const Vector2 low = FrustumBottomLeft(camera), size = FrustumTopRight(camera) - low;
  return {low.x, low.y, size.x, size.y};
}

float ScreenAlign::XPositionWithAlignmentOffset(const Camera& camera, HorizontalAlignment alignment,
                                                float offset, const Bounds& bounds) {
  const Rect frustum = Frustum(camera);
  // With the left edge at -5, an offset of 0.5 and a half width of 1, the centre is at -3.5 and
  // the thing begins 0.5 inside.
  if (alignment == HorizontalAlignment::Left) return frustum.x + offset + bounds.extents.x;
  if (alignment == HorizontalAlignment::Right) return frustum.XMax() - offset - bounds.extents.x;
  return frustum.Center().x + offset;
}

float ScreenAlign::YPositionWithAlignmentOffset(const Camera& camera, VerticalAlignment alignment,
                                                float offset, const Bounds& bounds) {
  const Rect frustum = Frustum(camera);
  // With the upper edge at 10, a half height of 1 and an offset of -2, the centre is at 9, so the
  // thing just touches the edge from inside.
  if (alignment == VerticalAlignment::Up) return frustum.YMax() + offset + bounds.extents.y;
  if (alignment == VerticalAlignment::Down) return frustum.y - offset - bounds.extents.y;
  return frustum.Center().y + offset;
}

// --- Circles

Sphere Sphere::BoundingSphereForGameObject(const SceneObject& object) {
  const Bounds bounds = TotalBounds(object);
  // The lower limit avoids a division by zero for an object that is scaled to nothing.
  const float scale = std::max(object.LossyScale().x, 0.001f);
  // Dividing by the scale brings the circle into the object's own space, and Contains multiplies
  // it back, so it grows with the object. Its radius is the larger half size: extents of 2 by 1 at
  // scale 2 give 1.
  return {std::max(bounds.extents.x, bounds.extents.y) / scale,
          (bounds.center - object.Position()).XY() / scale};
}
bool Sphere::Contains(const SceneObject& object, Vector2 point) const {
  const float scale = object.LossyScale().x;
  return Distance(object.Position().XY() + center * scale, point) < radius * scale;
}

// --- Masters of the screen

void GuiBehaviour::_Init() {
  // Listens only while trans is unset, so a further call with trans set does not add a second
  // listener.
  if (!trans) Screen::OnChanged().Add(this, &GuiBehaviour::OnAspectRatioChange);
  MasterBehaviour::_Init();
}

void GuiPositioner::Fields(FieldVisitor& f) {
  f("isUsed", isUsed_), f("verticalAlignment", verticalAlignment_), f("offset", offset_);
  f("moveScaleFactor", moveScaleFactor_), f("moveWithSafeArea", moveWithSafeArea_);
  f("verticalOffsetCurve", verticalOffsetCurve_);
}

void GuiPositioner::Place(SceneObject& owner) {
  if (!isUsed_) return;
  const GUICamera* gui = GUICamera::Instance();
  const Camera* camera = gui ? &gui->ItsCamera() : Camera::Main() ? &*Camera::Main() : nullptr;
  if (!camera) return;
  // Kept from the first call on, so that placing again starts from the same x and z and the shift
  // for the safe area does not add up.
  if (!original_) original_ = owner.Position();
  const float aspect = static_cast<float>(Screen::Width()) / static_cast<float>(Screen::Height());
  Vector3 place = *original_;
  // The bounds are empty, so the offset counts from the edge to the owner's position and not to
  // its border.
  place.y = ScreenAlign::YPositionWithAlignmentOffset(*camera, verticalAlignment_, offset_, {}) +
            verticalOffsetCurve_(aspect);
  if (Ref<GuiNotchPositioner> notch = GuiNotchPositioner::Instance(); notch && moveWithSafeArea_)
    place += Vector3(notch->GetXOffset(place), notch->GetYoffset(place), 0) * moveScaleFactor_;
  owner.SetPosition(place);
}

void HideLerp::SetPositions(const Vector3& original, const Vector3& hidden) {
  originalLocalPosition_ = original;
  hiddenLocalPosition_ = hidden;
  isSet_ = true;
}
void HideLerp::SetHidden(bool hidden, bool animated) {
  hidden_ = hidden;
  // When animated, only the flag changes and Tick does the moving. Before SetPositions there is no
  // place to go to, so nothing moves.
  if (!animated && isSet_) trans->SetLocalPosition(Target());
}
void HideLerp::Tick() {
  if (isSet_) trans->SetLocalPosition(Lerp(trans->LocalPosition(), Target(), Clamp01(Time::DeltaTime() * 5)));
}

}  // namespace Jiggum
