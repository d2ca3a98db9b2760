/*
 * Sets up an orthographic camera over a fixed rectangle and places elements against what the
 * screen shows of it. Apply() writes the artboard's settings to the camera, and CalculateBounds()
 * reads the camera's size back, so bounds are right only after Apply() has run. Elements find
 * their artboard above them, work out a flat box of their own and use both boxes to dock to a
 * side.
 */
#include "framework/pictures/artboard/Artboard.h"

#include <algorithm>
#include <stdexcept>

#include "engine/core/Log.h"
#include "engine/device/Screen.h"
#include "framework/base/objects/SceneExtensions.h"

using namespace engine;

namespace MirelLayout {

void LayoutComponent::Fields(FieldVisitor& f) {
  f("ApplyOnAwake", ApplyOnAwake);
  f("ApplyOnStart", ApplyOnStart);
  f("ApplyOnUpdate", ApplyOnUpdate);
}

// --- The artboard

void Artboard::Fields(FieldVisitor& f) {
  LayoutComponent::Fields(f);
  f("BackgroundColor", BackgroundColor);
  f("BackgroundOpaque", BackgroundOpaque);
  f("CameraDepth", CameraDepth);
  f("Layer", Layer);
  f("LockToLayer", LockToLayer);
  f("Size", Size);
}

engine::Camera& Artboard::Camera() {
  if (!m_Camera) m_Camera = GetBelow<engine::Camera>();
  if (!m_Camera) {
    auto object = SceneObject::Create("Camera", &Owner());
    object->SetPosition({0, 0, -10});
    m_Camera = object->Add<engine::Camera>();
    m_Camera->nearPlane = 1;
  }
  return *m_Camera;
}

// An app that may be turned lies as it will, also before the device has turned.
float Artboard::VisibleAspect() {
  float aspect = Camera().Aspect();
  auto allows = [](ScreenOrientation way) { return Screen::AllowsRotationTo(way); };
  // Written this way round, the test also catches NaN, and no division by zero follows.
  if (!(aspect > 0)) return Aspect();
  // An aspect of 0.5, measured while the device is still upright, becomes 2.
  if (allows(ScreenOrientation::kLandscapeLeft) || allows(ScreenOrientation::kLandscapeRight))
    return std::max(aspect, 1 / aspect);
  if (allows(ScreenOrientation::kPortrait) || allows(ScreenOrientation::kPortraitUpsideDown))
    return std::min(aspect, 1 / aspect);
  Log::Warning("Invalid auto rotation setting, camera aspect may not be correct.", this);
  return aspect;
}

engine::Bounds Artboard::CalculateBounds(bool useCameraAspect) {
  float half = Camera().orthographicSize;
  Vector3 corner = Owner().Position();
  // The position is the upper left corner, so the middle lies right of it and below. At the
  // origin, a size of 1136 by 640 gives the center (568, -320) and extents (568, 320). On a screen
  // with an aspect of 2 the extents become (640, 320), while the center stays.
  return {{corner.x + Aspect() * half, corner.y - half, corner.z},
          {(useCameraAspect ? VisibleAspect() : Aspect()) * half, half, 0}};
}

void Artboard::Apply() {
  engine::Camera& camera = Camera();
  camera.backgroundColor = BackgroundColor;
  camera.clearMode = BackgroundOpaque ? ClearMode::kColor : ClearMode::kDepth;
  camera.depth = static_cast<float>(CameraDepth);
  camera.orthographic = true;
  // Must come before Bounds(), which reads this value.
  camera.orthographicSize = Size.y / 2;
  Vector3 middle = Bounds().center;
  camera.Owner().SetPosition({middle.x, middle.y, camera.Owner().Position().z});
  if (!LockToLayer) return;
  // The mask keeps the shift within 32 bits: layer 33 becomes 1.
  camera.cullingMask = 1u << (Layer & 31);
  Owner().SetLayerBelow(Layer & 31);
}

// --- Its elements

void ArtboardElement::Fields(FieldVisitor& f) {
  LayoutComponent::Fields(f);
  f("Center", Center);
  f("Extents", Extents);
  f("UseRendererBounds", UseRendererBounds);
}

Artboard& ArtboardElement::GetArtboard() {
  // The search starts at the parent, and its result is kept for later calls.
  if (!m_Artboard && Owner().Parent()) m_Artboard = Owner().Parent()->GetAbove<Artboard>(Inactive::kInclude);
  if (!m_Artboard) throw std::logic_error(OwnerName() + " must be a child of Artboard component");
  return *m_Artboard;
}

engine::Bounds ArtboardElement::Bounds() {
  engine::Bounds box;
  if (UseRendererBounds) {
    box = MirelUtils::RendererExtensions::GetBoundsBelow(Owner());
  } else {
    box.center = Owner().TransformPoint(Center);
    box.extents = Owner().TransformPoint(Center + Extents) - box.center;
  }
  box.center.z = Owner().Position().z;
  box.extents.z = 0;
  return box;
}

engine::Bounds ArtboardElement::LocalBounds() {
  engine::Bounds box = Bounds();
  Vector3 center = Owner().InverseTransformPoint(box.center);
  return {center, Owner().InverseTransformPoint(box.center + box.extents) - center};
}

void ArtboardElement::Dock(Vector2 side, Vector2 inset) {
  engine::Bounds board = GetArtboard().Bounds(), own = Bounds();
  // The inset points inward on either side and drops out for side 0. With a board center of 568,
  // an extent of 640 and an inset of 20, the right side gives 1188; an element centered on 100
  // with an extent of 50 has its edge at 150 and moves by 1038.
  Vector2 to = board.center.XY() + side * (board.extents.XY() - inset);
  Vector2 from = own.center.XY() + side * own.extents.XY();
  Owner().SetPosition(Owner().Position() + Vector3(to - from));
}

}  // namespace MirelLayout
