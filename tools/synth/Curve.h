#pragma once
#include <vector>

namespace synth {

constexpr int kSampleRate = 44100;

// A value that changes over time: straight lines between its points, steady before the first and after the
// last.
struct Curve {
  struct Point {
    float time, value;
  };
  std::vector<Point> points;

  Curve() = default;
  Curve(float value) : points{{0, value}} {}
  Curve(std::vector<Point> list) : points(std::move(list)) {}
  bool Empty() const { return points.empty(); }
  float At(float time) const;
  float Highest() const;
};

}  // namespace synth
