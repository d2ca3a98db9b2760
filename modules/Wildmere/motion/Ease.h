#pragma once
// The toy's easing curves: t is the time that has passed, b the start, c the change, d the duration. Outside
// of the duration they go on by their formula.
#include "engine/animation/Easing.h"

namespace Wildmere {

using EaseDelegate = float (*)(float t, float b, float c, float d);

class Ease {
 public:
  static float Linear(float t, float b, float c, float d) { return c * t / d + b; }

// In, out, in and out, out and in.
#define WILDMERE_EASE(family, easing)                                  \
  static float family##EaseIn(float t, float b, float c, float d) {    \
    return Along(easing, engine::EaseSide::kIn, t, b, c, d);           \
  }                                                                    \
  static float family##EaseOut(float t, float b, float c, float d) {   \
    return Along(easing, engine::EaseSide::kOut, t, b, c, d);          \
  }                                                                    \
  static float family##EaseInOut(float t, float b, float c, float d) { \
    return Along(easing, engine::EaseSide::kInOut, t, b, c, d);        \
  }                                                                    \
  static float family##EaseOutIn(float t, float b, float c, float d) { \
    return Along(easing, engine::EaseSide::kOutIn, t, b, c, d);        \
  }
  WILDMERE_EASE(Quad, engine::Easing::kQuadratic)
  WILDMERE_EASE(Cubic, engine::Easing::kCubic)
  WILDMERE_EASE(Quart, engine::Easing::kQuartic)
  WILDMERE_EASE(Quint, engine::Easing::kQuintic)
  WILDMERE_EASE(Sine, engine::Easing::kSine)
  WILDMERE_EASE(Expo, engine::Easing::kExponential)
  WILDMERE_EASE(Circ, engine::Easing::kCircular)
  WILDMERE_EASE(Elastic, engine::Easing::kElastic)
  WILDMERE_EASE(Bounce, engine::Easing::kBounce)
  WILDMERE_EASE(Back, engine::Easing::kBack)
#undef WILDMERE_EASE

  static float CubicEaseIn(float p) { return CubicEaseIn(p, 0, 1, 1); }
  static float CubicEaseOut(float p) { return CubicEaseOut(p, 0, 1, 1); }

 private:
  static float Along(engine::Easing easing, engine::EaseSide side, float t, float b, float c, float d) {
    return b + c * engine::Ease(easing, side, t / d);
  }
};

}  // namespace Wildmere
