/*
 * Turns numbers into colours and builds its shapes from single lines, so that everything goes
 * through DrawLine to the overlay.
 */
#include "modules/Wildmere/debug/HostDebug.h"

using namespace engine;

namespace Wildmere {

Color HostDebug::ColorOf(int color) {
  static constexpr Color kColors[] = {
      {0, 0, 0}, {0, 0, 1}, {0, 0, 0, 0}, {0, 1, 1}, {0.5f, 0.5f, 0.5f},
      {0, 1, 0}, {1, 0, 1}, {1, 0, 0},    {1, 1, 1}, {1, 0.92156863f, 0.015686275f}};
  // The table ends at 9, so both -1 and 10 give green.
  return color < 0 || color >= static_cast<int>(std::size(kColors)) ? Color(0, 1, 0) : kColors[color];
}

void HostDebug::DrawLine(const Vector3& from, const Vector3& to, float duration, int color) {
  Toolkit::DebugDraw::Line(from, to, ColorOf(color), duration);
}

// A ring around each axis.
void HostDebug::DrawBall(const Vector3& center, float radius, float duration, int color) {
  constexpr int kSides = 24;
  const Vector3 axes[] = {{radius, 0, 0}, {0, radius, 0}, {0, 0, radius}};
  for (int axis = 0; axis < 3; ++axis)
    for (int side = 0; side < kSides; ++side) {
      const auto at = [&](int corner) {
        // Corner 6 of 24 is a quarter turn. Corner 24 falls on corner 0, which closes the ring.
        const float turn = 2 * kPi * static_cast<float>(corner) / kSides;
        // Each ring lies in the plane of an axis and the next one; the remainder leads from the
        // third back to the first.
        return center + axes[axis] * std::cos(turn) + axes[(axis + 1) % 3] * std::sin(turn);
      };
      DrawLine(at(side), at(side + 1), duration, color);
    }
}

}  // namespace Wildmere
