#pragma once
// What the land shows to its developers: lines over the picture, each for some seconds, while the overlay's
// switch "Debug Lines" is on. Warnings and errors go into the log as everywhere.
#include "toolkit/debug/DebugDraw.h"

namespace Wildmere {

class HostDebug {
 public:
  using Vector3 = engine::Vector3;
  static bool IsShown() { return Toolkit::DebugDraw::Instance().Alive(); }
  // Colours: 0 black, 1 blue, 2 none, 3 cyan, 4 grey, 5 green, 6 magenta, 7 red, 8 white, 9 yellow.
  static void DrawLine(const Vector3& from, const Vector3& to, float duration, int color);
  static void DrawRay(const Vector3& from, const Vector3& way, float duration, int color) {
    DrawLine(from, from + way, duration, color);
  }
  static void DrawBall(const Vector3& center, float radius, float duration, int color);
  static engine::Color ColorOf(int color);  // any other number is green
};

}  // namespace Wildmere
