#pragma once
// The surface of a shape as triangles, few where it is even. They run clockwise as seen from outside.
#include <array>
#include <functional>
#include <vector>

#include "toolkit/food/Shape.h"

namespace Toolkit {

struct NetSettings {
  float cell = 0.05f;     // what is finer isn't found
  float error = 0.0035f;  // how far an edge may cut the curve
  float longest = 0.25f;  // edge
};

struct Net {
  struct Triangle {
    std::array<int, 3> corners;
    int color = 0;
  };
  std::vector<engine::Vector3> places;
  std::vector<Triangle> triangles;
};

// Colours are told by place; each line is where a function changes its sign, and all of them together divide
// the colours.
struct NetColors {
  std::function<int(const engine::Vector3&)> of = [](const engine::Vector3&) { return 0; };
  struct Line {
    std::function<float(const engine::Vector3&)> side;
    float size = 1;  // of the smaller things that it outlines
  };
  std::vector<Line> lines;
};

Net MakeNet(const Shape& shape, const NetSettings& settings, const NetColors& colors = {});

}  // namespace Toolkit
