/*
 * Evaluates values that are fixed, drawn between two bounds or taken from curves and gradients,
 * and reads them from one line of text. ReadText picks the mode from the form of the text, and
 * Evaluate then switches on that mode. The caller supplies both the time and the draw, so nothing
 * random is kept here and the same pair gives the same result.
 */
#include "engine/particles/MinMax.h"

#include "engine/core/Text.h"

namespace engine {

namespace {

// "a .. b"; false when there is only one.
bool SplitInTwo(std::string_view text, std::string& low, std::string& high) {
  // For "2..4" the dots are at 1, which gives "2" and "4". Without dots the first substr takes the
  // whole text and high stays untouched.
  size_t dots = text.find("..");
  low = Trim(text.substr(0, dots));
  if (dots == std::string_view::npos) return false;
  high = Trim(text.substr(dots + 2));
  return true;
}

}  // namespace

// --- Numbers

float MinMaxCurve::Evaluate(float time, float draw) const {
  switch (mode) {
    case Mode::kConstant:
      return constantMax;
    case Mode::kTwoConstants:
      return LerpUnclamped(constantMin, constantMax, draw);
    case Mode::kCurve:
      return curveMultiplier * curveMax.Evaluate(time);
    case Mode::kTwoCurves:
      return curveMultiplier * LerpUnclamped(curveMin.Evaluate(time), curveMax.Evaluate(time), draw);
  }
  return 0;
}

float MinMaxCurve::Multiplier() const {
  return mode == Mode::kCurve || mode == Mode::kTwoCurves ? curveMultiplier : constantMax;
}

void MinMaxCurve::SetMultiplier(float multiplier) {
  if (mode == Mode::kCurve || mode == Mode::kTwoCurves) {
    curveMultiplier = multiplier;
  } else {
    // Keeps the ratio of the two bounds: 2 and 4 with a multiplier of 6 become 3 and 6. The lower
    // one goes first because it needs the old upper one. With an upper bound of 0 there is no
    // ratio, so both become the multiplier.
    constantMin = constantMax != 0 ? constantMin * multiplier / constantMax : multiplier;
    constantMax = multiplier;
  }
}

void MinMaxCurve::Fields(FieldVisitor& f) {
  f("mode", mode), f("constantMin", constantMin), f("constantMax", constantMax);
  f("curveMultiplier", curveMultiplier), f("curveMin", curveMin), f("curveMax", curveMax);
}

void MinMaxCurve::ReadText(std::string_view text) {
  std::string low, high;
  double a, b;
  bool two = SplitInTwo(text, low, high);
  // Numbers are tried first, and b is read only when there are two parts. If either part is not a
  // number, both are taken as curves, so a number may stand beside a curve.
  if (ParseFloat(low, a) && (!two || ParseFloat(high, b)))
    *this =
        two ? MinMaxCurve(static_cast<float>(a), static_cast<float>(b)) : MinMaxCurve(static_cast<float>(a));
  else
    *this = MinMaxCurve(Curve(std::string_view(two ? high : low)));
  // The upper curve is already in place from the assignment above. Two constants have another mode
  // by now and are passed over.
  if (two && mode == Mode::kCurve) {
    mode = Mode::kTwoCurves;
    curveMin = Curve(std::string_view(low));
  }
}

// --- Colours

Color MinMaxGradient::Evaluate(float time, float draw) const {
  switch (mode) {
    case Mode::kColor:
      return colorMax;
    case Mode::kTwoColors:
      return Lerp(colorMin, colorMax, draw);
    case Mode::kGradient:
      return gradientMax.Evaluate(time);
    case Mode::kTwoGradients:
      return Lerp(gradientMin.Evaluate(time), gradientMax.Evaluate(time), draw);
    case Mode::kRandomColor:
      return gradientMax.Evaluate(draw);
  }
  return colorMax;
}

void MinMaxGradient::Fields(FieldVisitor& f) {
  f("mode", mode), f("colorMin", colorMin), f("colorMax", colorMax);
  f("gradientMin", gradientMin), f("gradientMax", gradientMax);
}

void MinMaxGradient::ReadText(std::string_view text) {
  std::string low, high;
  Color a, b;
  bool two = SplitInTwo(text, low, high), any = low.starts_with("any ");
  if (any) {
    // One of the colours as it stands, each as likely: no mixtures.
    *this = MinMaxGradient(Gradient("steps " + low.substr(4)));
    std::vector<Gradient::Key> colors = gradientMax.Colors();
    std::vector<Gradient::AlphaKey> alphas = gradientMax.Alphas();
    // Moves each key to the end of an equal share of 0..1: two colours get 0.5 and 1, four get
    // 0.25, 0.5, 0.75 and 1. Evaluate then looks the colour up by the draw instead of the time.
    for (size_t i = 0; i < colors.size(); ++i) colors[i].time = static_cast<float>(i + 1) / colors.size();
    for (size_t i = 0; i < alphas.size(); ++i) alphas[i].time = static_cast<float>(i + 1) / alphas.size();
    gradientMax.Set(std::move(colors), std::move(alphas));
    mode = Mode::kRandomColor;
  } else if (ParseColor(low, a) && (!two || ParseColor(high, b))) {
    *this = two ? MinMaxGradient(a, b) : MinMaxGradient(a);
  } else {
    *this = MinMaxGradient(Gradient(std::string_view(two ? high : low)));
    if (two) {
      mode = Mode::kTwoGradients;
      gradientMin = Gradient(std::string_view(low));
    }
  }
}

}  // namespace engine
