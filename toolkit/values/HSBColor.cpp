/*
 * Blends two colours by hue, saturation and brightness; an end that is black or grey borrows what
 * it lacks from the other.
 */
#include "toolkit/values/HSBColor.h"

namespace Toolkit {

HSBColor HSBColor::Lerp(const HSBColor& from, const HSBColor& to, float t) {
  const HSBColor& start = from.b == 0 ? to : from;  // black takes hue and saturation from the other one
  const HSBColor& end = to.b == 0 ? from : to;
  float startHue = start.s == 0 ? end.h : start.h, endHue = end.s == 0 ? start.h : end.h;
  // From hue 0.9 to 0.1, halfway: 324 + 72 * 0.5 = 360, which Repeat brings back to 0.
  float hue = startHue * 360 + engine::DeltaAngle(startHue * 360, endHue * 360) * engine::Clamp01(t);
  return {engine::Repeat(hue / 360, 1), engine::Lerp(start.s, end.s, t), engine::Lerp(from.b, to.b, t),
          engine::Lerp(from.a, to.a, t)};
}

}  // namespace Toolkit
