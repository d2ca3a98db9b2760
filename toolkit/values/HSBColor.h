#pragma once
// A colour by its hue (0..1 once around the wheel), saturation and brightness.
#include "engine/core/Math.h"

namespace Toolkit {

struct HSBColor {
  float h = 0, s = 0, b = 0, a = 1;

  static HSBColor FromColor(const engine::Color& color) {
    HSBColor result{.a = color.a};
    color.ToHsv(result.h, result.s, result.b);
    return result;
  }
  engine::Color ToColor() const { return engine::Color::Hsv(h, s, b).WithAlpha(a); }
  // The short way around the wheel. Black and greys have no hue of their own.
  static HSBColor Lerp(const HSBColor& from, const HSBColor& to, float t);
};

}  // namespace Toolkit
