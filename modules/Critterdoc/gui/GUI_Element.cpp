/*
 * Gives an element its touch area in pixels and its place on the screen. OnStart measures a
 * collider or a renderer, then either aligns the object to the screen or reads the position it
 * already has, and at last hands the result to the touch tests. Measuring has to come first,
 * because alignment needs the half size and placing needs the collider's offset.
 */
#include "modules/Critterdoc/gui/GUI_Element.h"

#include <algorithm>

#include "engine/device/Screen.h"
#include "engine/physics3d/Colliders3D.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "modules/Critterdoc/game/GUI_Controller.h"

using namespace engine;

namespace Critterdoc {

void GUI_Element::Fields(FieldVisitor& f) {
  Touchable_Abstract::Fields(f);
  f("useAbsoluteWorldPosition", useAbsoluteWorldPosition), f("Offset", Offset),
      f("VerticalAlignment", VerticalAlignment), f("HorizontalAlignment", HorizontalAlignment),
      f("useInWorldGraphicRadiusOverride", useInWorldGraphicRadiusOverride),
      f("inWorldGraphicRadius", inWorldGraphicRadius);
}

void GUI_Element::OnStart() {
  Touchable_Abstract::OnStart();
  // Every conversion below needs this camera; without it the element is neither measured nor
  // placed.
  if (!GUI_Controller::GUICamera) return;
  Measure();
  if (useAbsoluteWorldPosition)
    UpdateScreenPosFromWorld();
  else
    Place();
  TestPos = onScreenPos;
  TestDepth = Owner().Position().z;
  if (rectCollider) {
    TouchPosTest = TouchTest::kBox;
    TestSize = onScreenSize;
  } else {
    TestDistSqr = onScreenRadiusSqr;
  }
}

static float PixelsPerUnit() {
  const Camera& camera = *GUI_Controller::GUICamera;
  // The orthographic size is half the visible height: 1136 pixels at size 5 make 113.6 pixels for
  // a unit.
  return static_cast<float>(camera.PixelHeight()) / (2 * camera.orthographicSize);
}

void GUI_Element::Measure() {
  const Vector3 scale = Owner().LocalScale();
  if (Ref<SphereCollider3D> ball = Get<SphereCollider3D>()) {
    // A sphere stays round, so the largest axis of the scale decides.
    float size = std::max({scale.x, scale.y, scale.z});
    onScreenSize = Vector2(1, 1) * (ball->Radius() * size * PixelsPerUnit());
    // Where the density is unknown, 160 is assumed. The factor below widens the squared radius:
    // 100 pixels at 320 dpi on a height of 1280 give 10000 * 1.25, a radius of about 112.
    float dpi = Screen::Dpi() > 0 ? Screen::Dpi() : 160;
    // Fingers are as large on every screen.
    onScreenRadiusSqr = onScreenSize.x * onScreenSize.x * (dpi / static_cast<float>(Screen::Height()) + 1);
    inWorldOffset_ = ball->Center() * size;
    Destroy(ball);
  } else if (Ref<BoxCollider3D> box = Get<BoxCollider3D>()) {
    // Size is the full width and height, so half the scale factor gives half sizes, as for the
    // sphere.
    onScreenSize = Scale(box->Size(), scale).XY() * (PixelsPerUnit() / 2);
    inWorldOffset_ = Scale(box->Center(), scale);
    rectCollider = true;
    Destroy(box);
  } else if (Ref<Renderer> renderer = GetBelow<Renderer>()) {
    // Extents are half sizes already and world bounds include the scale, so neither is applied
    // again.
    onScreenSize = renderer->WorldBounds().extents.XY() * PixelsPerUnit();
  }
}

Vector2 GUI_Element::AlignedPosition() const {
  float width = static_cast<float>(Screen::Width()), height = static_cast<float>(Screen::Height());
  // Offsets are meant for a shorter side of RefScreenSize pixels and grow or shrink with the real
  // one.
  Vector2 offset = Offset.XY() * (std::min(width, height) / RefScreenSize);
  Vector2 half = useInWorldGraphicRadiusOverride ? Vector2(1, 1) * (inWorldGraphicRadius * PixelsPerUnit())
                                                 : onScreenSize;
  Vector2 at;
  switch (HorizontalAlignment) {
    case ScreenHorizontalAlignment::Left:
      at.x = offset.x + half.x;
      break;
    case ScreenHorizontalAlignment::Middle:
      at.x = offset.x + width / 2;
      break;
    case ScreenHorizontalAlignment::Right:
      // The half size keeps the edge, not the middle, at the offset: width 1000, offset 20 and
      // half 50 put the middle at 930 and the edge at 980.
      at.x = width - offset.x - half.x;
      break;
  }
  switch (VerticalAlignment) {
    case ScreenVerticalAlignment::Top:
      at.y = height - offset.y - half.y;
      break;
    case ScreenVerticalAlignment::Center:
      at.y = offset.y + height / 2;
      break;
    case ScreenVerticalAlignment::Bottom:
      at.y = offset.y + half.y;
      break;
  }
  constexpr float kBelowNotch = 0.7f;
  // If the safe area ends 100 pixels below the top, the element moves down by 70.
  at.y -= kBelowNotch * (height - Screen::SafeArea().YMax());
  return at;
}

void GUI_Element::Place() {
  constexpr float kDepth = 2;
  onScreenPos = AlignedPosition();
  // The collider's centre, not the object's origin, should lie on the spot, so its offset is taken
  // off again. Offset.z is a depth in units and isn't scaled.
  Owner().SetPosition(
      GUI_Controller::GUICamera->ScreenToWorld({onScreenPos.x, onScreenPos.y, kDepth + Offset.z}) -
      Vector3(inWorldOffset_.x, inWorldOffset_.y, 0));
}

void GUI_Element::UpdateScreenPosFromWorld() {
  if (GUI_Controller::GUICamera)
    onScreenPos = GUI_Controller::GUICamera->WorldToScreen(Owner().Position() + inWorldOffset_).XY();
}

void GUI_BasicObject::OnStart() {
  GUI_Element::OnStart();
  // Must follow the base call, which chooses the box test for a box collider.
  TouchPosTest = TouchDepthTest = TouchTest::kNone;
}

}  // namespace Critterdoc
