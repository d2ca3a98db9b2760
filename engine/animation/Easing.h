#pragma once
// How a motion spends its time. All of them go from 0 at 0 to 1 at 1; outside they go on by their formula.
#include <cstdint>
#include <string_view>

#include "engine/core/Fields.h"

namespace engine {

enum class Easing : uint8_t {
  kLinear,
  kQuadratic,
  kCubic,
  kQuartic,
  kQuintic,
  kSine,
  kExponential,
  kCircular,
  kElastic,
  kBack,
  kBounce,
};
enum class EaseSide : uint8_t { kIn, kOut, kInOut, kOutIn };

float Ease(Easing easing, EaseSide side, float t);
inline float EaseIn(Easing easing, float t) { return Ease(easing, EaseSide::kIn, t); }
inline float EaseOut(Easing easing, float t) { return Ease(easing, EaseSide::kOut, t); }
inline float EaseInOut(Easing easing, float t) { return Ease(easing, EaseSide::kInOut, t); }

// With how far it swings beyond its ends, and (elastic) how long a swing takes. An elastic amplitude below 1
// counts as 1.
float EaseBack(EaseSide side, float t, float overshoot);
float EaseElastic(EaseSide side, float t, float amplitude, float period);

// "back-out", "sine-in-out", "linear". False for unknown names.
bool ParseEasing(std::string_view name, Easing& easing, EaseSide& side);

}  // namespace engine
