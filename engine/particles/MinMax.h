#pragma once
// Values that differ from particle to particle, and over time. Content writes them in one line:
//   2              always 2
//   2..4           each particle draws its own number between them
//   ease 0 1       any curve of Curve.h; ease 0 1 .. ease 0 2 lies between two curves
//   #fff           a colour;  #fff .. #f00  each draws its own between them
//   #fff #f00      a gradient over time, see Gradient.h
//   any #f00 #0f0  each draws one of the gradient
#include <string_view>

#include "engine/animation/Curve.h"
#include "engine/animation/Gradient.h"

namespace engine {

struct MinMaxCurve {
  enum class Mode : uint8_t { kConstant, kCurve, kTwoCurves, kTwoConstants };

  Mode mode = Mode::kConstant;
  float constantMin = 0, constantMax = 0;  // a single constant is the upper one
  float curveMultiplier = 1;
  Curve curveMin, curveMax;

  MinMaxCurve(float constant = 0) : constantMin(constant), constantMax(constant) {}
  MinMaxCurve(float low, float high) : mode(Mode::kTwoConstants), constantMin(low), constantMax(high) {}
  MinMaxCurve(Curve curve) : mode(Mode::kCurve), curveMax(std::move(curve)) {}

  float Constant() const { return constantMax; }
  // `draw` is where between the two it lies, 0..1.
  float Evaluate(float time, float draw) const;
  // One factor for all modes: the upper constant, or the curves' multiplier.
  float Multiplier() const;
  void SetMultiplier(float multiplier);

  void Fields(FieldVisitor& f);
  void ReadText(std::string_view text);  // throws std::invalid_argument
};

struct MinMaxGradient {
  enum class Mode : uint8_t { kColor, kGradient, kTwoColors, kTwoGradients, kRandomColor };

  Mode mode = Mode::kColor;
  Color colorMin{1, 1, 1, 1}, colorMax{1, 1, 1, 1};  // a single colour is the upper one
  Gradient gradientMin, gradientMax;

  MinMaxGradient() = default;
  MinMaxGradient(const Color& color) : colorMin(color), colorMax(color) {}
  MinMaxGradient(const Color& a, const Color& b) : mode(Mode::kTwoColors), colorMin(a), colorMax(b) {}
  MinMaxGradient(Gradient gradient) : mode(Mode::kGradient), gradientMax(std::move(gradient)) {}

  const Color& GetColor() const { return colorMax; }
  Color Evaluate(float time, float draw) const;

  void Fields(FieldVisitor& f);
  void ReadText(std::string_view text);  // throws std::invalid_argument
};

}  // namespace engine
