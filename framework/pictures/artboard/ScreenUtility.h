#pragma once
// What kind of screen this is. Layouts count in points, so that a margin looks alike on all of them: the
// shorter side of a sharp screen has 800, on a coarse one each is a pixel.
#include "engine/core/Math.h"

namespace MirelLayout {

class ScreenUtility {
 public:
  static bool IsKindle() { return true; }  // any device of this system
  static bool IsPhone() { return false; }  // told apart on other systems only
  static bool IsPhoneSize(engine::Vector2 pixels);
  static bool IsLandscape();
  static bool IsRetina();              // sharp
  static float PointsToPixelsRatio();  // pixels a point
  static float HeightInPoints() { return SizeInPoints().y; }
  static float WidthInPoints() { return SizeInPoints().x; }
  static engine::Vector2 SizeInPoints() { return Size() / PointsToPixelsRatio(); }
  static engine::Vector2 Size();  // pixels
  static float Aspect() { return AspectFromSize(Size()); }
  static float AspectFromSize(engine::Vector2 size) { return size.y > 0 ? size.x / size.y : 1; }
};

}  // namespace MirelLayout
