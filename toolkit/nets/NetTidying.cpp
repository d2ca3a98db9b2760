/*
 * Improves the triangles of a net without adding or removing any. In each round Tidier sorts the
 * edges, turns inner ones that make thin pairs, slides corners along the colour edges, pulls free
 * corners towards the middle of their triangles, and puts back what would fold. Edges and holds
 * are worked out anew each round, since turned triangles no longer match the map.
 */
#include <algorithm>
#include <cmath>

#include "toolkit/nets/Net.h"

namespace Toolkit {

using namespace engine;

namespace {

class Tidier {
 public:
  Tidier(Net& net, bool half, const Onto& onto, const RegionAt& region)
      : net_(net), half_(half), onto_(onto), region_(region) {}

  void Round() {
    byEdge_ = TrianglesByEdge(net_);
    hold_.assign(net_.places.size(), kFree);
    std::vector<std::pair<int, int>> inner = FindEdges();
    std::vector<uint8_t> turned(net_.triangles.size());
    for (auto [a, b] : inner) TurnEdge(a, b, turned);
    // Only after the turning, as middles and normals depend on the triangles. The places are then
    // copied before the first move, for Unfold.
    MeasureMiddles();
    std::vector<Vector3> before = net_.places;
    SlideAlongColors();
    HoldSharpBends();
    EvenOut();
    Unfold(before);
  }

 private:
  // In rising strength, as std::max picks the stronger; anything but kFree keeps EvenOut from
  // pulling a corner to its middle.
  enum Hold : uint8_t { kFree, kOnLine, kOnRim };

  // Those between triangles of one colour, once each. The ends of others are held.
  std::vector<std::pair<int, int>> FindEdges() {
    std::vector<std::pair<int, int>> inner;
    along_.assign(net_.places.size(), {});
    for (const Net::Triangle& t : net_.triangles) {
      for (int i = 0; i < 3; ++i) {
        int a = t.corner[i], b = t.corner[(i + 1) % 3], other = byEdge_.Find(b, a);
        if (other < 0) {
          hold_[a] = hold_[b] = kOnRim;
        } else if (net_.triangles[other].region != t.region) {
          for (int end : {a, b}) hold_[end] = std::max<uint8_t>(hold_[end], kOnLine);
          along_[a].push_back(b);
        } else if (a < b) {
          inner.emplace_back(a, b);
        }
      }
    }
    return inner;
  }

  static int Third(const Net::Triangle& t, int a, int b) {
    for (int corner : t.corner)
      if (corner != a && corner != b) return corner;
    return -1;
  }
  float AngleAt(int at, int a, int b) const {
    Vector3 u = (net_.places[a] - net_.places[at]).Normalized(),
            v = (net_.places[b] - net_.places[at]).Normalized();
    return std::acos(Clamp(Dot(u, v), -1.0f, 1.0f));
  }
  Vector3 NormalOf(int a, int b, int c) const { return net_.Normal({{a, b, c}}).Normalized(); }

  void TurnEdge(int a, int b, std::vector<uint8_t>& turned) {
    int first = byEdge_.Find(a, b), second = byEdge_.Find(b, a);
    // The map still names the old triangles at the outer edges of a turned pair, so a triangle is
    // turned at most once a round.
    if (turned[first] || turned[second]) return;
    int c = Third(net_.triangles[first], a, b), d = Third(net_.triangles[second], a, b);
    if (c == d || byEdge_.Find(c, d) >= 0 || byEdge_.Find(d, c) >= 0) return;
    // Turned when the angles facing the edge make at least 183.6 degrees: 100 and 90 do, 90 and 92
    // do not. The margin above 180 keeps an edge from turning back and forth.
    if (AngleAt(c, a, b) + AngleAt(d, a, b) < kPi * 1.02f) return;
    Vector3 normal = (NormalOf(a, b, c) + NormalOf(b, a, d)).Normalized();
    // The new triangles may lean at most about 37 degrees from the old ones' mean, so ridges and
    // hollow-cornered pairs stay.
    if (Dot(NormalOf(c, d, b), normal) < 0.8f || Dot(NormalOf(d, c, a), normal) < 0.8f) return;
    int region = net_.triangles[first].region;
    net_.triangles[first] = {{c, d, b}, region};
    net_.triangles[second] = {{d, c, a}, region};
    turned[first] = turned[second] = true;
    byEdge_.Add(c, d, first);
    byEdge_.Add(d, c, second);
  }

  void MeasureMiddles() {
    middles_.assign(net_.places.size(), {});
    normals_.assign(net_.places.size(), {});
    std::vector<float> areas(net_.places.size());
    for (const Net::Triangle& t : net_.triangles) {
      Vector3 normal = net_.Normal(t), middle = net_.Middle(t);
      float area = normal.Length() + 1e-9f;
      for (int corner : t.corner) {
        middles_[corner] += middle * area;
        areas[corner] += area;
        // Divided by its own length, each normal counts the same whatever the size of its
        // triangle, while middles count by area.
        normals_[corner] += normal / area;
      }
    }
    for (size_t i = 0; i < areas.size(); ++i)
      if (areas[i] > 0) middles_[i] = middles_[i] / areas[i];
  }

  void SlideAlongColors() {
    // Collected first, so that each place is worked out from unmoved neighbours.
    std::vector<std::pair<int, Vector3>> moved;
    for (int i = 0; i < static_cast<int>(net_.places.size()); ++i) {
      Vector3 place;
      if (along_[i].size() == 2 && hold_[i] == kOnLine && OnColorEdge(i, place)) moved.emplace_back(i, place);
    }
    for (const auto& [i, place] : moved) net_.places[i] = place;
  }

  // Evenly between its neighbours on the edge, then exactly onto it.
  bool OnColorEdge(int i, Vector3& place) const {
    Vector3 a = net_.places[along_[i][0]], b = net_.places[along_[i][1]], middle = (a + b) / 2, way = b - a;
    place = net_.places[i];
    float length = way.Length();
    // Too far from the middle means a sharp bend or very uneven neighbours: with 0.1 between them,
    // a place 0.07 away stays.
    if (length < 1e-6f || (place - middle).Length() > length * 0.6f) return false;
    way = way / length;
    place = onto_(place + way * (Dot(middle - place, way) * 0.5f));
    Vector3 across = Cross(way, normals_[i].Normalized()).Normalized();
    int here = region_(place);
    // Looks for the colour change on both sides, nearest first; nine halvings then narrow it to
    // 1/512 of the reach. If none is found, `place` is already altered, but the false result makes
    // the caller drop it.
    for (float reach : {0.004f, -0.004f, 0.012f, -0.012f, 0.03f, -0.03f}) {
      if (region_(place + across * reach) == here) continue;
      float low = 0, high = 1;
      for (int step = 0; step < 9; ++step) {
        float share = (low + high) / 2;
        (region_(place + across * (reach * share)) == here ? low : high) = share;
      }
      place += across * (reach * low);
      return true;
    }
    return false;
  }

  void HoldSharpBends() {
    std::vector<Vector3> normals(net_.places.size());
    for (const Net::Triangle& t : net_.triangles)
      for (int corner : t.corner) normals[corner] += net_.Normal(t).Normalized();
    for (const Net::Triangle& t : net_.triangles)
      for (int corner : t.corner)
        if (Dot(net_.Normal(t).Normalized(), normals[corner].Normalized()) < 0.72f)
          hold_[corner] = std::max<uint8_t>(hold_[corner], kOnLine);
  }

  void EvenOut() {
    for (size_t i = 0; i < net_.places.size(); ++i) {
      Vector3& place = net_.places[i];
      // With `half` the rim is taken to be the seam, and `onto_` may shift x off 0.
      bool seam = half_ && hold_[i] == kOnRim;
      place = onto_(hold_[i] ? place : Lerp(place, middles_[i], 0.5f));
      if (seam) place.x = 0;
    }
  }

  // What would turn a triangle over stays where it was.
  void Unfold(const std::vector<Vector3>& before) {
    // Putting corners back can turn a neighbour over, hence several rounds. The normals are those
    // measured before any move.
    for (int round = 0; round < 4; ++round)
      for (const Net::Triangle& t : net_.triangles) {
        Vector3 out;
        for (int corner : t.corner) out += normals_[corner].Normalized();
        if (Dot(net_.Normal(t).Normalized(), out.Normalized()) > 0.3f) continue;
        for (int corner : t.corner) net_.places[corner] = before[corner];
      }
  }

  Net& net_;
  bool half_;
  const Onto& onto_;
  const RegionAt& region_;
  EdgeMap byEdge_;
  std::vector<uint8_t> hold_;
  std::vector<std::vector<int>> along_;  // the neighbours on a colour edge
  std::vector<Vector3> middles_, normals_;
};

}  // namespace

void Tidy(Net& net, int rounds, bool half, const Onto& onto, const RegionAt& region) {
  Tidier tidier(net, half, onto, region);
  for (int i = 0; i < rounds; ++i) tidier.Round();
}

}  // namespace Toolkit
