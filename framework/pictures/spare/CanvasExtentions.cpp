/*
 * Turns two opposite corners of a rectangle into a screen rectangle whose y runs downwards.
 */
#include "framework/pictures/spare/CanvasExtentions.h"

#include "engine/device/Screen.h"

using namespace engine;

namespace MirelUI {

Rect CanvasExtentions::GetScreenRect(const Canvas& canvas, const RectTransform& rectTransform) {
  std::array<Vector3, 4> corners = rectTransform.WorldCorners();
  Vector2 topLeft = RectTransform::ToScreen(canvas.EventCamera(), corners[1]);
  Vector2 bottomRight = RectTransform::ToScreen(canvas.EventCamera(), corners[3]);
  // Screen points count y from below: on a screen 1080 high, a top at 1000 becomes 80.
  return {topLeft.x, static_cast<float>(Screen::Height()) - topLeft.y, bottomRight.x - topLeft.x,
          topLeft.y - bottomRight.y};
}

}  // namespace MirelUI
