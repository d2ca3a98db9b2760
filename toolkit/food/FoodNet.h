#pragma once
#include "toolkit/food/Shape.h"
#include "toolkit/nets/Net.h"

namespace Toolkit {

struct NetSettings {
  float cell = 0.05f;     // what is finer isn't found
  float error = 0.0035f;  // how far an edge may cut the curve
  float longest = 0.25f;  // edge
};

// Colours are told by place; each line is where a function changes its sign, and all of them together divide
// the colours.
struct NetColors {
  RegionAt of = [](const engine::Vector3&) { return 0; };
  struct Line {
    std::function<float(const engine::Vector3&)> side;
    float size = 1;  // of the smaller things that it outlines
  };
  std::vector<Line> lines;
};

// The surface of a shape as triangles, few where it is even.
Net MakeNet(const Shape& shape, const NetSettings& settings, const NetColors& colors = {});

}  // namespace Toolkit
