/*
 * Makes the triangles of a shape's surface in steps that build on each other: a raw net is
 * smoothed, split where it curves or where colours meet, cut along the colour lines, given its
 * regions, then reduced and tidied. A shape too small to give triangles throws.
 */
#include "toolkit/food/FoodNet.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "toolkit/nets/NetReducer.h"

using namespace engine;

namespace Toolkit {

// Edges that are long beside a small coloured thing whose outline is near.
static bool SplitAtLines(Net& net, const NetColors& colors, const Onto& onto) {
  auto tooLong = [&](int a, int b) {
    Vector3 middle = (net.places[a] + net.places[b]) / 2;
    float length = Distance(net.places[a], net.places[b]);
    return std::any_of(colors.lines.begin(), colors.lines.end(), [&](const NetColors::Line& line) {
      // Beside a thing of size 0.1, an edge longer than 0.015 is split if the line's value at its
      // middle is below 0.6 of its length. Under a size of 0.04 the limit stays at 0.006.
      return length > std::max(0.006f, line.size * 0.15f) && std::abs(line.side(middle)) < length * 0.6f;
    });
  };
  return SplitEdges(net, tooLong, onto);
}

Net MakeNet(const Shape& shape, const NetSettings& settings, const NetColors& colors) {
  Onto onto = [&](const Vector3& place) { return shape.Onto(place, 2); };
  Vector3 size = shape.Box().Size();
  // A cell is at most a fifth of the thinnest side: a slice 0.1 thick gets 0.02 instead of 0.05.
  Net net = NetOfSurface(shape, std::min(settings.cell, std::min({size.x, size.y, size.z}) / 5));
  if (net.triangles.empty()) throw std::runtime_error("A part is too small or carved away.");
  Relax(net, shape, 4);
  for (int round = 0; round < 2 && SplitCurves(net, shape, settings.error, onto); ++round) continue;
  for (int round = 0; round < 3 && SplitAtLines(net, colors, onto); ++round) continue;
  std::vector<uint8_t> held;
  for (const NetColors::Line& line : colors.lines) CutAlong(net, line.side, onto, held);
  // This waits for the cuts, so that a triangle lies on one side of a line and its middle can tell
  // its colour.
  for (Net::Triangle& triangle : net.triangles) triangle.region = colors.of(net.Middle(triangle));
  NetReducer::LookAt look = [&](const Vector3& place) {
    return NetReducer::Look{{{place, shape.Normal(place)}}, {}};
  };
  NetReducer(net, false, settings.error, settings.longest, look, onto).Run();
  Tidy(net, 5, false, onto, colors.of);
  return net;
}

}  // namespace Toolkit
