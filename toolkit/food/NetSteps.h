#pragma once
// What MakeNet does, step by step.
#include <map>
#include <utility>

#include "toolkit/food/Net.h"

namespace Toolkit {

using Edge = std::pair<int, int>;
inline Edge EdgeOf(int a, int b) { return a < b ? Edge(a, b) : Edge(b, a); }
inline engine::Vector3 AreaOf(const Net& net, const Net::Triangle& triangle) {
  const engine::Vector3& a = net.places[triangle.corners[0]];
  return Cross(net.places[triangle.corners[1]] - a, net.places[triangle.corners[2]] - a);
}

// A first net on an even grid.
Net NetOnGrid(const Shape& shape, float cell);
// Evens it out.
void Relax(Net& net, const Shape& shape);
// Divides the edges that cut the curve, and those that are long beside a small coloured thing.
void Refine(Net& net, const Shape& shape, const NetSettings& settings, const NetColors& colors);
// Divides triangles along a line of colours. `held` are the places that lie on one already.
void CutAlong(Net& net, const Shape& shape, const NetColors::Line& line, std::vector<char>& held);
// Takes out what isn't needed.
void Reduce(Net& net, const Shape& shape, const NetSettings& settings);
// Turns edges between thin triangles, and evens out once more.
void Tidy(Net& net, const Shape& shape, const NetColors& colors);

}  // namespace Toolkit
