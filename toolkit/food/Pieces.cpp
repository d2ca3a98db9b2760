/*
 * Makes closed nets with a normal for every place, straight from a form and without a grid. A ball
 * is a twenty-sided body, divided and then stretched, tapered and bowed; a box is a lattice of
 * lines on six sides, pulled onto its round edges. Both are built about the origin and go through
 * the form's Outwards last. PieceOf instead adds the shape's normals to a net that exists.
 */
#include "toolkit/food/Pieces.h"

#include <algorithm>
#include <cmath>
#include <map>

using namespace engine;

namespace Toolkit {

// With this ratio the twelve corners below are all 2 away from their nearest ones, so the twenty
// faces are even.
static constexpr float kGolden = 1.618034f;

Piece BallPiece(const Form& ball, bool small) {
  Piece piece;
  std::vector<Vector3>& places = piece.net.places;
  for (const Vector3& corner : std::initializer_list<Vector3>{{-1, kGolden, 0},
                                                              {1, kGolden, 0},
                                                              {-1, -kGolden, 0},
                                                              {1, -kGolden, 0},
                                                              {0, -1, kGolden},
                                                              {0, 1, kGolden},
                                                              {0, -1, -kGolden},
                                                              {0, 1, -kGolden},
                                                              {kGolden, 0, -1},
                                                              {kGolden, 0, 1},
                                                              {-kGolden, 0, -1},
                                                              {-kGolden, 0, 1}})
    places.push_back(corner.Normalized());
  std::vector<std::array<int, 3>> faces = {{0, 11, 5}, {0, 5, 1},  {0, 1, 7},   {0, 7, 10}, {0, 10, 11},
                                           {1, 5, 9},  {5, 11, 4}, {11, 10, 2}, {10, 7, 6}, {7, 1, 8},
                                           {3, 9, 4},  {3, 4, 2},  {3, 2, 6},   {3, 6, 8},  {3, 8, 9},
                                           {4, 9, 5},  {2, 4, 11}, {6, 2, 10},  {8, 6, 7},  {9, 8, 1}};
  float size = std::max({ball.size.x, ball.size.y, ball.size.z});
  // Each round makes four triangles of one: 20, 80, 320 or 1280 in all. A size of 0.1 gets 20 if
  // small and 80 otherwise; 0.5 gets 320.
  int rounds = small && size < 0.15f ? 0 : size > 0.9f ? 3 : size > 0.3f ? 2 : 1;
  for (int round = 0; round < rounds; ++round) {
    EdgeMap middles;
    auto middle = [&](int a, int b) {
      // Ordered by number, so that the two triangles at an edge find the same middle and the net
      // stays closed.
      auto [known, isNew] = middles.Add(std::min(a, b), std::max(a, b), static_cast<int>(places.size()));
      if (isNew) places.push_back((places[a] + places[b]).Normalized());
      return *known;
    };
    std::vector<std::array<int, 3>> finer;
    for (const auto& [a, b, c] : faces) {
      int ab = middle(a, b), bc = middle(b, c), ca = middle(c, a);
      finer.insert(finer.end(), {{a, ab, ca}, {ab, b, bc}, {ca, bc, c}, {ab, bc, ca}});
    }
    faces = std::move(finer);
  }
  // All faces run the same way round, so the first one speaks for all. This must be settled while
  // the places still lie on the unit ball, where a place is also its outward direction.
  bool inward =
      Dot(Cross(places[faces[0][1]] - places[faces[0][0]], places[faces[0][2]] - places[faces[0][0]]),
          places[faces[0][0]]) < 0;
  for (auto [a, b, c] : faces) piece.net.triangles.push_back({{a, inward ? c : b, inward ? b : c}});
  for (Vector3& place : places) {
    // Taken first, because place is overwritten below.
    piece.normals.push_back(ball.Rotation() * place);
    Vector3 at(place.x * ball.size.x / 2, place.y * ball.size.y / 2, place.z * ball.size.z / 2);
    // Narrows the half towards +x down to top at the tip: with a top of 0.2, a place at x = 0.5
    // keeps 1 - 0.5 * 0.8 = 0.6 of its width.
    float slim = ball.top < 1 && place.x > 0 ? 1 - place.x * (1 - ball.top) : 1;
    place = ball.Outwards({at.x, at.y * slim + ball.bow * at.x * at.x, at.z * slim});
  }
  return piece;
}

// Where the lines of a box's sides run: closely over the round edges, evenly between them.
static std::vector<float> LinesOf(float half, float round, float longest) {
  constexpr int kSteps = 3;
  std::vector<float> lines;
  float inner = half - round;
  for (int i = 0; i < kSteps; ++i)
    lines.push_back(-inner - round * std::tan(kPi / 4 * static_cast<float>(kSteps - i) / kSteps));
  // A flat part of 0.8 with a longest of 0.3 is divided into 3, so no step is longer than asked.
  int even = std::max(1, static_cast<int>(std::ceil(2 * inner / longest)));
  for (int i = 0; i <= even; ++i)
    lines.push_back(-inner + 2 * inner * static_cast<float>(i) / static_cast<float>(even));
  for (int i = kSteps; i-- > 0;) lines.push_back(-lines[i]);
  return lines;
}

Piece BoxPiece(const Form& box, Vector3 longest) {
  Vector3 half = box.size / 2;
  // Never zero, since the normal is the way from the inner box to the lines; never the whole half
  // either, so that some flat part remains and no two lines coincide.
  float round = std::min({std::max(box.round, 0.004f), half.x * 0.98f, half.y * 0.98f, half.z * 0.98f});
  std::vector<float> lines[3];
  for (int axis = 0; axis < 3; ++axis) lines[axis] = LinesOf(half[axis], round, longest[axis]);
  Piece piece;
  // By line numbers, so that sides that meet share the places along their common edge.
  std::map<std::array<int, 3>, int> known;
  auto corner = [&](const std::array<int, 3>& at) {
    auto [place, isNew] = known.try_emplace(at, static_cast<int>(piece.net.places.size()));
    if (!isNew) return place->second;
    Vector3 p(lines[0][at[0]], lines[1][at[1]], lines[2][at[2]]), inner;
    // The nearest point of the box made smaller by round. For a corner at 0.5 on each axis and a
    // round of 0.1 it is 0.4, and the place ends at 0.4 + 0.1 / 1.732 = 0.458. On the flat part
    // only the side's own axis differs, so the place stays.
    for (int axis = 0; axis < 3; ++axis) inner[axis] = Clamp(p[axis], round - half[axis], half[axis] - round);
    Vector3 normal = (p - inner).Normalized();
    piece.net.places.push_back(box.Outwards(inner + normal * round));
    piece.normals.push_back(box.Rotation() * normal);
    return place->second;
  };
  for (int axis = 0; axis < 3; ++axis)
    for (bool far : {false, true}) {
      int u = (axis + 1) % 3, v = (axis + 2) % 3;
      for (int i = 0; i + 1 < static_cast<int>(lines[u].size()); ++i)
        for (int j = 0; j + 1 < static_cast<int>(lines[v].size()); ++j) {
          auto at = [&](int di, int dj) {
            std::array<int, 3> place{};
            place[axis] = far ? static_cast<int>(lines[axis].size()) - 1 : 0;
            place[u] = i + di;
            place[v] = j + dj;
            return corner(place);
          };
          int a = at(0, 0), b = at(1, 0), c = at(1, 1), d = at(0, 1);
          // The order a, b, c, d faces along +axis, which is outwards on the far side only.
          if (!far) std::swap(b, d);
          piece.net.triangles.insert(piece.net.triangles.end(), {{{a, b, c}}, {{a, c, d}}});
        }
    }
  return piece;
}

Piece PieceOf(Net net, const Shape& shape) {
  Piece piece{std::move(net), {}};
  for (const Vector3& place : piece.net.places) piece.normals.push_back(shape.Normal(place));
  return piece;
}

}  // namespace Toolkit
