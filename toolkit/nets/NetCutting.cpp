/*
 * Splits the triangles of a net in three ways: at the middles of edges, where the region changes,
 * and along the zero line of a distance. Each way adds places on edges through an EdgeMap keyed
 * with the smaller corner first, so the two triangles at an edge share one new corner and no gap
 * opens. New triangles gather in a list of their own that replaces the old one at the end, while
 * old corners keep their indices.
 */
#include <algorithm>

#include "toolkit/nets/Net.h"

namespace Toolkit {

using namespace engine;
using Triangle = Net::Triangle;

// Turns the corners until `fits` holds for the last two.
template <class F>
static Triangle Turned(Triangle t, const F& fits) {
  while (!fits(t.corner[1], t.corner[2])) std::rotate(t.corner, t.corner + 1, t.corner + 3);
  // Rotating keeps the winding. The loop ends only if one of the three edges fits, so callers make
  // sure of that first.
  return t;
}

// The place between two where a condition changes, as a share of the way. It holds at the start.
template <class F>
static float Border(const Vector3& from, const Vector3& to, int steps, const F& holds) {
  // `low` stays where the condition holds, or at the start, and `high` where it fails, or at the
  // end. Ten halvings leave a gap of 1/1024 of the way.
  float low = 0, high = 1;
  for (int i = 0; i < steps; ++i) {
    float middle = (low + high) / 2;
    (holds(from + (to - from) * middle) ? low : high) = middle;
  }
  return low;
}

bool SplitEdges(Net& net, const std::function<bool(int, int)>& tooLong, const Onto& onto) {
  EdgeMap middles;
  middles.Reserve(net.triangles.size() * 3 / 2);
  bool split = false;
  for (const Triangle& t : net.triangles) {
    for (int i = 0; i < 3; ++i) {
      auto [a, b] = std::minmax(t.corner[i], t.corner[(i + 1) % 3]);
      // -1 marks an edge that stays whole. As the entry is made before the test, `tooLong` is
      // asked once for each edge, not once for each of its triangles.
      auto [middle, fresh] = middles.Add(a, b, -1);
      if (!fresh || !tooLong(a, b)) continue;
      *middle = static_cast<int>(net.places.size());
      net.places.push_back(onto((net.places[a] + net.places[b]) / 2));
      split = true;
    }
  }
  if (!split) return false;
  auto middle = [&](int a, int b) { return middles.Find(std::min(a, b), std::max(a, b)); };
  // The pieces of a split triangle have region 0, whatever it had before; CutRegions sets regions
  // anew.
  std::vector<Triangle> result;
  for (const Triangle& t : net.triangles) {
    const int* c = t.corner;
    int x = middle(c[0], c[1]), y = middle(c[1], c[2]), z = middle(c[2], c[0]);
    int count = (x >= 0) + (y >= 0) + (z >= 0);
    if (count == 0) {
      result.push_back(t);
    } else if (count == 3) {
      result.insert(result.end(), {{{c[0], x, z}}, {{x, c[1], y}}, {{z, y, c[2]}}, {{x, y, z}}});
    } else if (count == 1) {
      Triangle u = Turned(t, [&](int a, int b) { return middle(a, b) >= 0; });
      int m = middle(u.corner[1], u.corner[2]);
      result.push_back({{u.corner[0], u.corner[1], m}});
      result.push_back({{u.corner[0], m, u.corner[2]}});
    } else {
      // Now corner 0 lies between both split edges: it is cut off, and the four-sided rest is
      // parted from m to corner 2.
      Triangle u = Turned(t, [&](int a, int b) { return middle(a, b) < 0; });
      int m = middle(u.corner[0], u.corner[1]), n = middle(u.corner[2], u.corner[0]);
      result.push_back({{u.corner[0], m, n}});
      result.push_back({{m, u.corner[1], u.corner[2]}});
      result.push_back({{m, u.corner[2], n}});
    }
  }
  net.triangles = std::move(result);
  return true;
}

// Edges that cut the curve.
bool SplitCurves(Net& net, const RoundSurface& surface, float error, const Onto& onto) {
  std::vector<Vector3> normals;
  for (const Vector3& place : net.places) normals.push_back(surface.Slope(place, 0.01f).Normalized());
  auto tooLong = [&](int a, int b) {
    // An arc rises above its chord by about length * turn / 8; both sides are squared here, so 8
    // becomes 64. With a length of 0.1 and normals 0.1 apart the depth is 0.00125, and an error of
    // 0.001 splits the edge. Its halves, with about half the turn, come to a quarter of that
    // depth.
    return (net.places[a] - net.places[b]).SqrLength() * (normals[a] - normals[b]).SqrLength() >
           64 * error * error;
  };
  return SplitEdges(net, tooLong, onto);
}

// A triangle of which one corner lies apart from the other two: that corner's part, and the rest.
static void CutCorner(const Triangle& t, int first, int second, int regionOfRest,
                      std::vector<Triangle>& result) {
  result.push_back({{t.corner[0], first, second}, t.region});
  result.push_back({{first, t.corner[1], t.corner[2]}, regionOfRest});
  result.push_back({{first, t.corner[2], second}, regionOfRest});
}

void CutRegions(Net& net, const RegionAt& region) {
  std::vector<int> of;
  for (const Vector3& place : net.places) of.push_back(region(place));
  EdgeMap cuts;
  auto cut = [&](int from, int to) {
    auto [a, b] = std::minmax(from, to);
    auto [place, fresh] = cuts.Add(a, b, static_cast<int>(net.places.size()));
    if (fresh) {
      Vector3 start = net.places[a], end = net.places[b];
      float share = Border(start, end, 10, [&](const Vector3& p) { return region(p) == of[a]; });
      // Kept off both ends, so that no piece shrinks to nothing when the change lies right at a
      // corner.
      net.places.push_back(start + (end - start) * Clamp(share, 0.03f, 0.97f));
    }
    return *place;
  };
  std::vector<Triangle> result;
  for (Triangle t : net.triangles) {
    int a = t.corner[0], b = t.corner[1], c = t.corner[2];
    t.region = of[a];
    if (of[a] == of[b] && of[b] == of[c]) {
      result.push_back(t);
    } else if (of[a] != of[b] && of[b] != of[c] && of[a] != of[c]) {
      // `middle` must be read after the three cuts, since each may add a place.
      int ab = cut(a, b), bc = cut(b, c), ca = cut(c, a), middle = static_cast<int>(net.places.size());
      net.places.push_back(net.Middle(t));
      result.insert(result.end(), {{{a, ab, middle}, of[a]},
                                   {{a, middle, ca}, of[a]},
                                   {{b, bc, middle}, of[b]},
                                   {{b, middle, ab}, of[b]},
                                   {{c, ca, middle}, of[c]},
                                   {{c, middle, bc}, of[c]}});
    } else {
      t = Turned(t, [&](int x, int y) { return of[x] == of[y]; });
      t.region = of[t.corner[0]];
      int first = cut(t.corner[0], t.corner[1]), second = cut(t.corner[2], t.corner[0]);
      CutCorner(t, first, second, of[t.corner[1]], result);
    }
  }
  net.triangles = std::move(result);
}

namespace {

// Corners close to the line are moved onto it first; what still crosses is cut. A distance of 0 in
// `distances_` means that a corner lies on the line, and `held_` grows in step with the places.
class LineCutter {
 public:
  LineCutter(Net& net, const std::function<float(const Vector3&)>& distance, const Onto& onto,
             std::vector<uint8_t>& held)
      : net_(net), distance_(distance), onto_(onto), held_(held), before_(net.places.size()) {
    held_.resize(before_);
    for (const Vector3& place : net_.places) distances_.push_back(distance_(place));
  }

  void Cut() {
    if (!MoveCorners()) return;
    std::vector<Triangle> result;
    for (const Triangle& t : net_.triangles) CutTriangle(t, result);
    net_.triangles = std::move(result);
    for (size_t i = before_; i < net_.places.size(); ++i) net_.places[i] = onto_(net_.places[i]);
  }

 private:
  float Crossing(int a, int b) const {
    bool inside = distances_[a] < 0;
    return Border(net_.places[a], net_.places[b], 10,
                  [&](const Vector3& p) { return (distance_(p) < 0) == inside; });
  }

  // Corners near the line go onto it, so that no slivers are made. False when the line crosses nothing.
  bool MoveCorners() {
    struct Nearest {
      float share = 0.2f;
      Vector3 place;
    };
    std::vector<Nearest> nearest(before_);
    bool crosses = false;
    for (const Triangle& t : net_.triangles) {
      for (int i = 0; i < 3; ++i) {
        int a = t.corner[i], b = t.corner[(i + 1) % 3];
        if ((distances_[a] < 0) == (distances_[b] < 0)) continue;
        crosses = true;
        float share = Crossing(a, b);
        Vector3 place = net_.places[a] + (net_.places[b] - net_.places[a]) * share;
        if (share < nearest[a].share) nearest[a] = {share, place};
        if (1 - share < nearest[b].share) nearest[b] = {1 - share, place};
      }
    }
    // Moved only now, so that each crossing above is measured between unmoved corners. A held
    // corner stays put, which keeps an earlier line intact, but counts as on this line too if it
    // passes within 0.02 of an edge's length.
    for (size_t i = 0; i < before_; ++i) {
      if (nearest[i].share >= (held_[i] ? 0.02f : 0.2f)) continue;
      if (!held_[i]) net_.places[i] = onto_(nearest[i].place);
      distances_[i] = 0;
      held_[i] = true;
    }
    return crosses;
  }

  bool Crosses(int a, int b) const { return distances_[a] * distances_[b] < 0; }

  int CutEdge(int from, int to) {
    auto [a, b] = std::minmax(from, to);
    auto [place, fresh] = cuts_.Add(a, b, static_cast<int>(net_.places.size()));
    if (fresh) {
      // Neither end was moved, as moved corners have distance 0 and cross nothing, so the stored
      // signs still fit the places.
      net_.places.push_back(net_.places[a] + (net_.places[b] - net_.places[a]) * Crossing(a, b));
      held_.push_back(true);
    }
    return *place;
  }

  void CutTriangle(const Triangle& t, std::vector<Triangle>& result) {
    int count = 0;
    // Signs can change on two edges at most. With distances -1, 2, 3 corner 0 is cut off; with 0,
    // -1, 2 the line runs through corner 0 and only the opposite edge is cut, which gives two
    // triangles.
    for (int i = 0; i < 3; ++i) count += Crosses(t.corner[i], t.corner[(i + 1) % 3]);
    if (count == 0) return result.push_back(t);
    Triangle u = Turned(t, [&](int a, int b) { return Crosses(a, b) == (count == 1); });
    const int* c = u.corner;
    if (count > 1) return CutCorner(u, CutEdge(c[0], c[1]), CutEdge(c[2], c[0]), u.region, result);
    int middle = CutEdge(c[1], c[2]);
    result.push_back({{c[0], c[1], middle}, u.region});
    result.push_back({{c[0], middle, c[2]}, u.region});
  }

  Net& net_;
  const std::function<float(const Vector3&)>& distance_;
  const Onto& onto_;
  std::vector<uint8_t>& held_;
  size_t before_;
  std::vector<float> distances_;
  EdgeMap cuts_;
};

}  // namespace

void CutAlong(Net& net, const std::function<float(const Vector3&)>& distance, const Onto& onto,
              std::vector<uint8_t>& held) {
  LineCutter(net, distance, onto, held).Cut();
}

}  // namespace Toolkit
