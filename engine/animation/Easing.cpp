/*
 * Turns plain progress from 0 to 1 into eased progress. Ease looks up the way in for a family, and
 * Side builds the other sides from it by turning it round or by joining two copies of half size.
 * Back in-out and the elastic family branch off first, since they take an overshoot or a period of
 * their own. ParseEasing maps a name onto the same two enums, and nothing here keeps state between
 * calls.
 */
#include "engine/animation/Easing.h"

#include "engine/core/Text.h"

namespace engine {

namespace {

// 1.70158 dips about 0.1 below 0. The in-out side draws each half at half height, so the larger
// 2.595 dips about 0.2 there, which halves to 0.1 again.
constexpr float kOvershoot = 1.70158f, kInOutOvershoot = kOvershoot * 1.525f;
constexpr float kPeriod = 0.3f, kInOutPeriod = 0.45f;

// 7.5625 is 2.75 squared, so the arcs meet at exactly 1: at t = 1/2.75 the first gives 1, and the
// second starts with 0.25 + 0.75.
float BounceOut(float t) {
  if (t < 1 / 2.75f) return 7.5625f * t * t;
  if (t < 2 / 2.75f) return t -= 1.5f / 2.75f, 7.5625f * t * t + 0.75f;
  if (t < 2.5f / 2.75f) return t -= 2.25f / 2.75f, 7.5625f * t * t + 0.9375f;
  return t -= 2.625f / 2.75f, 7.5625f * t * t + 0.984375f;
}

float BackIn(float t, float overshoot) { return t * t * ((overshoot + 1) * t - overshoot); }

struct Elastic {
  float amplitude, period;
  float Swing(float t) const {
    // This shift makes Swing(0) equal -1, so In arrives at 1 and Out leaves from 0. An amplitude
    // below 1 must not reach asin, which would give NaN.
    float shift = amplitude <= 1 ? period / 4 : period / (2 * kPi) * std::asin(1 / amplitude);
    return std::max(amplitude, 1.0f) * std::sin((t - shift) * 2 * kPi / period);
  }
  // The exponential never dies out fully (2^-10 is about 0.001), so the ends are rounded to
  // exactly 0 and 1.
  static bool AtEnd(float t) { return std::abs(t) < 1e-4f || std::abs(t - 1) < 1e-4f; }
  float In(float t) const { return AtEnd(t) ? std::round(t) : -std::exp2(10 * (t - 1)) * Swing(t - 1); }
  float Out(float t) const { return AtEnd(t) ? std::round(t) : std::exp2(-10 * t) * Swing(t) + 1; }
};

float In(Easing easing, float t) {
  switch (easing) {
    case Easing::kLinear:
      return t;
    case Easing::kQuadratic:
      return t * t;
    case Easing::kCubic:
      return t * t * t;
    case Easing::kQuartic:
      return t * t * t * t;
    case Easing::kQuintic:
      return t * t * t * t * t;
    case Easing::kSine:
      return 1 - std::cos(t * kPi / 2);
    case Easing::kExponential:
      return std::abs(t) < 1e-4f ? 0 : std::exp2(10 * (t - 1));
    case Easing::kCircular:
      // Beyond 1 the root would be of a negative number; the max holds the result at 1 there.
      return 1 - std::sqrt(std::max(0.0f, 1 - t * t));
    case Easing::kElastic:
      break;  // has its own two ways
    case Easing::kBack:
      return BackIn(t, kOvershoot);
    case Easing::kBounce:
      return 1 - BounceOut(1 - t);
  }
  return t;
}

template <class I, class O>
float Side(EaseSide side, float t, const I& in, const O& out) {
  switch (side) {
    case EaseSide::kIn:
      return in(t);
    case EaseSide::kOut:
      return out(t);
    case EaseSide::kInOut:
      // Quadratic, for example: t = 0.25 gives in(0.5) / 2 = 0.125, and t = 0.75 gives (1 +
      // out(0.5)) / 2 = 0.875.
      return t < 0.5f ? in(2 * t) / 2 : (1 + out(2 * t - 1)) / 2;
    case EaseSide::kOutIn:
      return t < 0.5f ? out(2 * t) / 2 : (1 + in(2 * t - 1)) / 2;
  }
  return t;
}

// The way out is the way in turned round.
template <class I>
float Side(EaseSide side, float t, const I& in) {
  return Side(side, t, in, [&in](float u) { return 1 - in(1 - u); });
}

}  // namespace

float Ease(Easing easing, EaseSide side, float t) {
  if (easing == Easing::kBack && side == EaseSide::kInOut) return EaseBack(side, t, kInOutOvershoot);
  if (easing == Easing::kElastic)
    return EaseElastic(side, t, 1, side == EaseSide::kInOut ? kInOutPeriod : kPeriod);
  return Side(side, t, [easing](float u) { return In(easing, u); });
}

float EaseBack(EaseSide side, float t, float overshoot) {
  return Side(side, t, [overshoot](float u) { return BackIn(u, overshoot); });
}

float EaseElastic(EaseSide side, float t, float amplitude, float period) {
  Elastic elastic{amplitude, period};
  return Side(
      side, t, [&](float u) { return elastic.In(u); }, [&](float u) { return elastic.Out(u); });
}

bool ParseEasing(std::string_view name, Easing& easing, EaseSide& side) {
  size_t dash = name.find('-');
  // "sine-in-out" becomes "sine" and "inout". Without a dash the way is empty, which only the
  // family with value 0, linear, accepts.
  std::string family(name.substr(0, dash)),
      way = Replace(std::string(name.substr(std::min(dash, name.size()))), "-", "");
  for (const EnumName& e : NamesOf<Easing>())
    for (const EnumName& s : NamesOf<EaseSide>())
      if (ToLower(e.name) == family && (ToLower(s.name) == way || (way.empty() && e.value == 0))) {
        easing = static_cast<Easing>(e.value);
        side = static_cast<EaseSide>(s.value);
        return true;
      }
  return false;
}

}  // namespace engine
