/*
 * Places an object at a fraction of the screen, shifts it by a point of its own bounds and sets
 * the depth of its layer. OnCreate measures the bounds and settles the inset first, since the
 * alignment in OnStart uses both. The final place is kept in originalPosition, from which
 * LocalToGlobalPosition counts. With an orientation filter, a routine keeps running and moves the
 * object whenever the inset begins or ceases to apply.
 */
#include "modules/Wildmere/gui/GuiAlignment.h"

#include "engine/device/Screen.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/physics3d/Collider3D.h"
#include "engine/render/Renderer.h"
#include "modules/Wildmere/gui/GuiController.h"

using namespace engine;

namespace Wildmere {

Vector2 FractionOf(AlignmentPoint point) {
  // The entries follow the order of AlignmentPoint, with y counted upwards: TopLeft is {0, 1}. A
  // new point needs its pair at the same index, or the lookup goes wrong.
  static constexpr float kFractions[][2] = {{0.5f, 0.5f}, {0, 1}, {0.5f, 1}, {1, 1}, {0, 0.5f},
                                            {1, 0.5f},    {0, 0}, {0.5f, 0}, {1, 0}, {0, 0}};
  const float* fraction = kFractions[static_cast<size_t>(point)];
  return {fraction[0], fraction[1]};
}

void GuiAlignment::Fields(FieldVisitor& f) {
  f("Alignment", Alignment), f("AlignmentOffset", AlignmentOffset), f("Anchor", Anchor),
      f("AnchorOffset", AnchorOffset), f("VirtualScreenWidth", VirtualScreenWidth);
  f("BoundComputationPriority", BoundComputationPriority), f("BackupCamera", BackupCamera), f("SkipZ", SkipZ),
      f("InsetOnIphoneX", InsetOnIphoneX), f("skipAlignment", skipAlignment), f("Inset", Inset);
  f("ApplyInsetDeviceFilter", ApplyInsetDeviceFilter),
      f("ApplyInsetOrientationFilter", ApplyInsetOrientationFilter);
}

void GuiAlignment::OnCreate() {
  constexpr float kInsetScreen = 2436;
  ComputeBounds();
  applyInset_ = InsetOnIphoneX && ApplyInsetDeviceFilter && ApplyInsetDeviceFilter->Passed();
  if (!applyInset_) return;
  // Scales the inset to the real screen: 60 pixels become 30 on a screen 1218 wide.
  Inset = Inset * (static_cast<float>(Screen::Width()) / kInsetScreen);
  if (ApplyInsetOrientationFilter == -1) return;
  // OnStart will align with the inset included, so it already counts as applied when the routine
  // first compares.
  appliedInset_ = true;
  StartRoutine(CheckOrientation());
}
void GuiAlignment::OnStart() {
  ApplyAlignment();
  LateStart();
}

// --- Its size

template <class T>
static bool Unite(const std::vector<Ref<T>>& parts, Bounds (*boundsOf)(const T&), Bounds& all) {
  // The first box is assigned and not joined, or the old contents would stretch the result. When
  // no part is usable, the bounds stay untouched and the answer is false.
  bool any = false;
  for (const Ref<T>& part : parts) {
    if (part->template Get<ParticleSystem>()) continue;
    const Bounds one = boundsOf(*part);
    if (std::exchange(any, true))
      all.Encapsulate(one);
    else
      all = one;
  }
  return any;
}

void GuiAlignment::ComputeBounds() {
  auto byColliders = [this] {
    return Unite<Collider3D>(
        GetAllBelow<Collider3D>(), [](const Collider3D& c) { return c.GetBounds(); }, bounds);
  };
  auto byRenderers = [this] {
    return Unite<Renderer>(
        GetAllBelow<Renderer>(), [](const Renderer& r) { return r.WorldBounds(); }, bounds);
  };
  // The second kind is a fallback, searched only when the first finds nothing.
  if (BoundComputationPriority == CheckBoundPriority::COLLIDER)
    byColliders() || byRenderers();
  else
    byRenderers() || byColliders();
}

Vector3 GuiAlignment::LocalToGlobalPosition(const Vector3& v) const {
  const Vector3 size = bounds.Size();
  return originalPosition + Vector3(v.x * size.x, v.y * size.y, v.z * size.z);
}

// --- Its place

void GuiAlignment::ApplyAlignment() {
  const Ref<GuiController>& gui = GuiController::Instance();
  const Ref<Camera> cam = gui ? gui->GuiCamera : BackupCamera;
  if (!cam) return;
  // Read before anything moves: z stands for the layer here, and Align overwrites it with a world
  // position.
  const float layer = Owner().Position().z;
  if (Alignment != AlignmentPoint::Custom) Align(*cam);
  if (Anchor != AlignmentPoint::Custom) MoveAnchor();
  originalPosition = Owner().Position();
  originalPosition.z = SkipZ ? layer : LayerDepth(*cam, layer);
  Owner().SetPosition(originalPosition);
}

void GuiAlignment::Align(const Camera& cam) {
  const Vector2 fraction = FractionOf(Alignment);
  // VirtualScreenWidth stretches only x: with 2, the right edge of a screen 1000 wide lies at
  // 2000.
  Vector3 screen(fraction.x * VirtualScreenWidth * static_cast<float>(Screen::Width()),
                 fraction.y * static_cast<float>(Screen::Height()), cam.nearPlane);
  // The object keeps its own place and passes through screen coordinates only so that an inset in
  // pixels can be added.
  if (skipAlignment) screen = cam.WorldToScreen(Owner().Position());
  Vector3 at = cam.ScreenToWorld(applyInset_ ? screen + Vector3(Inset.x, Inset.y, 0) : screen);
  // Points against the inset: adding it takes the inset away, and adding its negative puts it
  // back, as CheckOrientation does.
  appliedInsetOffset = cam.ScreenToWorld(screen) - at;
  const Vector3 size = bounds.Size();
  if (!skipAlignment) at += Vector3(AlignmentOffset.x * size.x, AlignmentOffset.y * size.y, 0);
  Owner().SetPosition(at);
}

// A point of its own comes to where its middle was.
void GuiAlignment::MoveAnchor() {
  // Measured again because Align may have moved the object, and the anchor is worked out from the
  // world position of the bounds.
  ComputeBounds();
  const Vector2 fraction = FractionOf(Anchor) + AnchorOffset;
  const Vector3 size = bounds.Size(), at = Owner().Position(),
                anchor = bounds.Min() + Vector3(fraction.x * size.x, fraction.y * size.y, 0);
  // With the middle at 10 and the left edge at 8 as anchor, the object moves to 12, which brings
  // that edge to 10.
  Owner().SetPosition(at + (at - anchor));
}

float GuiAlignment::LayerDepth(const Camera& cam, float layer) const {
  // Each layer lies a tenth of the range deeper: with planes at 1 and 99, layer 0 is at 11 and
  // layer 3 at 41.
  const float depth = cam.nearPlane + (layer + 1) * (cam.farPlane + cam.nearPlane) / NUM_GUI_LAYERS;
  return cam.ScreenToWorld({0, 0, depth}).z;
}

// The notch is elsewhere when the device is turned.
Routine GuiAlignment::CheckOrientation() {
  for (int last = 0;;) {
    co_await NextFrame();
    const int orientation = static_cast<int>(Screen::Orientation());
    if (orientation == std::exchange(last, orientation)) continue;
    // Bit n stands for orientation n: a filter of 8 applies to orientation 3 alone.
    const bool applies = (ApplyInsetOrientationFilter >> (orientation % 32)) & 1;
    // Turning between two directions that both apply must not move the object again, or the inset
    // would add up.
    if (applies == std::exchange(appliedInset_, applies)) continue;
    OnInsetChange(appliedInsetOffset * (applies ? -1.0f : 1.0f));
  }
}

}  // namespace Wildmere
