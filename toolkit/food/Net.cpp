/*
 * Makes a net of coloured triangles from a shape. MakeNet takes a first net from a grid, evens it
 * out with Relax, divides edges in Refine where the surface bends or a colour line is near, and
 * cuts it along each line. Only then are colours given, one for each triangle, and Reduce and Tidy
 * finish the net. Corners that are moved or added on the way go through shape.Onto.
 */
#include "toolkit/food/Net.h"

#include <algorithm>
#include <cmath>

#include "toolkit/food/NetSteps.h"

using namespace engine;

namespace Toolkit {

void Relax(Net& net, const Shape& shape) {
  constexpr int kRounds = 4;
  for (Vector3& place : net.places) place = shape.Onto(place, 1);
  for (int round = 1; round <= kRounds; ++round) {
    // Sums are gathered from the old places before any corner moves, so the order of the triangles
    // doesn't pull the net to one side.
    std::vector<Vector3> sums(net.places.size());
    std::vector<float> counts(net.places.size());
    for (const Net::Triangle& triangle : net.triangles)
      for (int i = 0; i < 3; ++i) {
        const auto& [a, b, c] = triangle.corners;
        int corner = triangle.corners[i];
        // Adds the other two corners of the triangle. Where the net is closed each neighbour comes
        // in twice, from the triangles on both sides of the edge, which leaves the mean as it is.
        sums[corner] += net.places[a] + net.places[b] + net.places[c] - net.places[corner];
        counts[corner] += 2;
      }
    for (size_t i = 0; i < sums.size(); ++i)
      if (counts[i] > 0)
        net.places[i] = shape.Onto(Lerp(net.places[i], sums[i] / counts[i], 0.6f), round == kRounds ? 2 : 1);
  }
}

// Divides each edge that `isLong` names in its middle; false when there was none.
template <class IsLong>
static bool Divide(Net& net, const Shape& shape, const IsLong& isLong) {
  std::map<Edge, int> middles;
  for (const Net::Triangle& triangle : net.triangles)
    for (int i = 0; i < 3; ++i) {
      Edge edge = EdgeOf(triangle.corners[i], triangle.corners[(i + 1) % 3]);
      auto [middle, isNew] = middles.try_emplace(edge, -1);
      // Each edge is judged once and -1 stays for a whole one, so both triangles beside it agree
      // and no gap opens. Only old corners are asked about, so lists that the caller made before
      // still fit.
      if (!isNew || !isLong(edge.first, edge.second)) continue;
      middle->second = static_cast<int>(net.places.size());
      net.places.push_back(shape.Onto((net.places[edge.first] + net.places[edge.second]) / 2));
    }
  std::vector<Net::Triangle> all;
  for (const Net::Triangle& triangle : net.triangles) {
    std::array<int, 3> corners = triangle.corners, middle{};
    for (int turn = 0; turn < 3; ++turn) {
      for (int i = 0; i < 3; ++i) middle[i] = middles[EdgeOf(corners[i], corners[(i + 1) % 3])];
      // Turned so that a lone divided edge is the first, and a lone whole one the last.
      bool first = middle[0] >= 0 && (middle[1] >= 0 || middle[2] < 0);
      if (first) break;
      // Rotating keeps the winding. With no divided edge, three turns lead back to the start.
      std::rotate(corners.begin(), corners.begin() + 1, corners.end());
    }
    auto [a, b, c] = corners;
    auto [ab, bc, ca] = middle;
    if (ab < 0)
      all.push_back({{a, b, c}});
    else if (bc < 0)
      all.insert(all.end(), {{{a, ab, c}}, {{ab, b, c}}});
    else if (ca < 0)
      all.insert(all.end(), {{{ab, b, bc}}, {{a, ab, bc}}, {{a, bc, c}}});
    else
      all.insert(all.end(), {{{a, ab, ca}}, {{ab, b, bc}}, {{ca, bc, c}}, {{ab, bc, ca}}});
  }
  bool any = all.size() > net.triangles.size();
  net.triangles = std::move(all);
  return any;
}

void Refine(Net& net, const Shape& shape, const NetSettings& settings, const NetColors& colors) {
  for (int round = 0; round < 2; ++round) {
    std::vector<Vector3> normals;
    for (const Vector3& place : net.places) normals.push_back(shape.Normal(place));
    // An arc stands off its chord by about length * bend / 8, so this is that height squared on
    // both sides. With an error of 0.0035, an edge of 0.1 whose normals differ by 0.3 is divided,
    // as 0.03 is more than 0.028.
    float limit = 64 * settings.error * settings.error;
    if (!Divide(net, shape, [&](int a, int b) {
          return (net.places[a] - net.places[b]).SqrLength() * (normals[a] - normals[b]).SqrLength() > limit;
        }))
      break;
  }
  for (int round = 0; round < 3; ++round)
    if (!Divide(net, shape, [&](int a, int b) {
          // The value of side is compared with lengths, so it has to be roughly a distance. An
          // edge of 0.2 is divided when its middle is less than 0.12 from a line, unless the
          // line's size allows such a length.
          Vector3 middle = (net.places[a] + net.places[b]) / 2;
          float length = Distance(net.places[a], net.places[b]);
          return std::any_of(colors.lines.begin(), colors.lines.end(), [&](const NetColors::Line& line) {
            return length > std::max(0.006f, line.size * 0.15f) &&
                   std::abs(line.side(middle)) < length * 0.6f;
          });
        }))
      break;
}

void CutAlong(Net& net, const Shape& shape, const NetColors::Line& line, std::vector<char>& held) {
  const size_t before = net.places.size();
  held.resize(before);
  std::vector<float> side;
  for (const Vector3& place : net.places) side.push_back(line.side(place));
  auto crossing = [&](int a, int b) {  // as a share of the way from a
    float low = 0, high = 1;
    for (int i = 0; i < 10; ++i) {
      float middle = (low + high) / 2;
      // The low end stays on the side of a, so a and b must lie on different sides; ten halvings
      // find the crossing to about a thousandth of the edge.
      bool same = line.side(Lerp(net.places[a], net.places[b], middle)) < 0 == side[a] < 0;
      (same ? low : high) = middle;
    }
    return (low + high) / 2;
  };
  // Corners near the line move onto it, or slivers would be made.
  struct Nearest {
    float share = 0.2f;
    Vector3 place;
  };
  std::vector<Nearest> nearest(before);
  for (const Net::Triangle& triangle : net.triangles)
    for (int i = 0; i < 3; ++i) {
      int a = triangle.corners[i], b = triangle.corners[(i + 1) % 3];
      if ((side[a] < 0) == (side[b] < 0)) continue;
      float share = crossing(a, b);
      Vector3 place = Lerp(net.places[a], net.places[b], share);
      if (share < nearest[a].share) nearest[a] = {share, place};
      if (1 - share < nearest[b].share) nearest[b] = {1 - share, place};
    }
  for (size_t i = 0; i < before; ++i) {
    // A free corner moves when the line crosses within a fifth of an edge from it. A held one lies
    // on an earlier line and must not leave it, so it only counts as lying on this one too, and
    // only within 0.02.
    if (nearest[i].share >= (held[i] ? 0.02f : 0.2f)) continue;
    if (!held[i]) net.places[i] = shape.Onto(nearest[i].place);
    // With 0 here the products below are never negative, so no edge is cut again at this corner.
    side[i] = 0;
    held[i] = 1;
  }
  std::map<Edge, int> cuts;
  auto cut = [&](int a, int b) {
    auto [known, isNew] = cuts.try_emplace(EdgeOf(a, b), static_cast<int>(net.places.size()));
    if (isNew) {
      net.places.push_back(shape.Onto(Lerp(net.places[a], net.places[b], crossing(a, b))));
      held.push_back(1);
    }
    return known->second;
  };
  std::vector<Net::Triangle> all;
  for (const Net::Triangle& triangle : net.triangles) {
    auto [a, b, c] = triangle.corners;
    auto crosses = [&](int x, int y) { return side[x] * side[y] < 0; };
    // One crossing means that the third corner lies on the line; two mean that one corner stands
    // alone. Three can't be, as there are only two sides.
    int many = crosses(a, b) + crosses(b, c) + crosses(c, a);
    // Turned so that b and c are on one side, or that only b to c crosses.
    for (int turn = 0; many > 0 && turn < 3 && crosses(b, c) != (many == 1); ++turn) {
      // The two swaps together turn a, b, c into b, c, a, which keeps the winding.
      std::swap(a, b);
      std::swap(b, c);
    }
    if (many == 0) {
      all.push_back(triangle);
    } else if (many == 1) {
      int middle = cut(b, c);
      all.insert(all.end(), {{{a, b, middle}}, {{a, middle, c}}});
    } else {
      int ab = cut(a, b), ca = cut(c, a);
      all.insert(all.end(), {{{a, ab, ca}}, {{ab, b, c}}, {{ab, c, ca}}});
    }
  }
  net.triangles = std::move(all);
}

static void ColorTriangles(Net& net, const NetColors& colors) {
  for (Net::Triangle& triangle : net.triangles) {
    const auto& [a, b, c] = triangle.corners;
    // The centre can speak for the whole triangle because the net was cut along the lines before.
    triangle.color = colors.of((net.places[a] + net.places[b] + net.places[c]) / 3);
  }
}

Net MakeNet(const Shape& shape, const NetSettings& settings, const NetColors& colors) {
  Net net = NetOnGrid(shape, settings.cell);
  if (net.triangles.empty()) throw std::runtime_error("a part is too small or carved away");
  Relax(net, shape);
  Refine(net, shape, settings, colors);
  // Kept from line to line, so that a later cut doesn't pull corners off an earlier one.
  std::vector<char> held;
  for (const NetColors::Line& line : colors.lines) CutAlong(net, shape, line, held);
  ColorTriangles(net, colors);
  Reduce(net, shape, settings);
  Tidy(net, shape, colors);
  return net;
}

}  // namespace Toolkit
