/*
 * Places an object at an offset from the screen's edges and scales it with the view. On creation
 * it looks up its area and, if so set, waits for a main camera before the first placing; room and
 * resize events then place it anew. Each placing corrects the size first, because the area is
 * measured in pixels afterwards, and then turns a point on the screen back into the world.
 */
#include "modules/Hushwick/cameras/EdgePosition.h"

#include <algorithm>
#include <utility>

#include "engine/core/Log.h"
#include "engine/device/Screen.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"

using namespace engine;

namespace Hushwick {

void EdgePosition::Fields(FieldVisitor& f) {
  f("setInitPosOnStart", setInitPosOnStart), f("Offset", Offset), f("verticalAlignment", verticalAlignment);
  f("horizontalAlignment", horizontalAlignment), f("RefScreenSize", RefScreenSize);
}

void EdgePosition::OnCreate() {
  positionArea = Get<CBArea>();
  if (!positionArea) Log::Error("EdgePosition of " + OwnerName() + " is missing CBArea");
  if (setInitPosOnStart) StartRoutine(WaitForCamera());
}
Routine EdgePosition::WaitForCamera() {
  while (!Camera::Main()) co_await Seconds(0.1f);
  SetInitialPosition();
}

// Rooms that are seen from farther away don't make it smaller.
void EdgePosition::KeepSize(float viewSize) {
  constexpr float kUsualView = 2;
  // The exchange returns the former growth, so only the change since then is applied. Views of 2,
  // 4 and 4 give factors of 1, 2 and 1, and placing again in the same view changes nothing.
  float grown = viewSize / kUsualView, change = grown / std::exchange(grown_, grown);
  Owner().SetLocalScale(Owner().LocalScale() * change);
  // Read without a test, so the caller has to make sure that there is an area.
  positionArea->radiusTestCircle.radius *= change;
  positionArea->radiusTestCircle.center *= change;
}

void EdgePosition::SetInitialPosition() {
  Ref<Camera> camera = Camera::Main();
  if (!positionArea || !camera) return;
  KeepSize(camera->orthographicSize);
  float width = static_cast<float>(Screen::Width()), height = static_cast<float>(Screen::Height());
  // On a screen of 1920 by 1080 with a reference of 720, an offset of 10 becomes 15 pixels.
  float scale = std::min(width, height) / RefScreenSize;
  // This corner is pixel zero, so the pixel place of the corner plus a length is that length in
  // pixels.
  Vector3 corner = camera->ScreenToWorld({0, 0, 0});
  auto pixels = [&](Vector2 way) { return camera->WorldToScreen(corner + Vector3(way.x, way.y, 0)).XY(); };
  Vector2 reference, extent;
  if (positionArea->TestType == AreaTestType::Radius) {
    float radius = positionArea->radiusTestCircle.radius;
    reference = pixels(positionArea->radiusTestCircle.center);
    extent = pixels({radius, radius});
  } else if (positionArea->TestType == AreaTestType::Box) {
    Vector2 at = positionArea->boxTestRect.blPos;
    reference = pixels({at.x, -at.y});
    extent = pixels(positionArea->boxTestRect.size);
  } else if (Ref<Renderer> renderer = GetBelow<Renderer>()) {
    extent = pixels(renderer->WorldBounds().extents.XY() * 2);
  }
  // The left margin counts on both sides, and only in part: 100 pixels move the object in by 70.
  float inset = 0.7f * Screen::SafeArea().x;
  // An axis with alignment NONE takes its present place on the screen from here.
  Vector3 now = camera->WorldToScreen(Owner().Position());
  using V = ScreenVerticalAlignment;
  using H = ScreenHorizontalAlignment;
  float y = verticalAlignment == V::TOP      ? reference.y - Offset.y * scale + height - extent.y
            : verticalAlignment == V::CENTER ? Offset.y * scale + height / 2
            : verticalAlignment == V::BOTTOM ? Offset.y * scale + reference.y
                                             : now.y;
  float x = horizontalAlignment == H::LEFT     ? Offset.x * scale - reference.x + inset
            : horizontalAlignment == H::MIDDLE ? Offset.x * scale + width / 2
            : horizontalAlignment == H::RIGHT  ? width - inset - (reference.x + Offset.x * scale + extent.x)
                                               : now.x;
  Vector3 place = camera->ScreenToWorld({x, y, Offset.z});
  // The depth is the offset's own, not that of the converted point.
  Owner().SetPosition({place.x, place.y, Offset.z});
}

}  // namespace Hushwick
