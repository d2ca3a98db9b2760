/*
 * Improves a net without changing how many triangles or places it has. Each round turns badly
 * placed edges within one colour, slides places on colour lines along and onto them, and pulls the
 * free ones towards the middle of their triangles. All moved places end on the shape, except where
 * that would fold a triangle; those go back. Every round starts with a new Tidier, so nothing
 * found about the net outlives its changes.
 */
#include <algorithm>
#include <cmath>

#include "toolkit/food/NetSteps.h"

using namespace engine;

namespace Toolkit {

namespace {

class Tidier {
 public:
  Tidier(Net& net, const Shape& shape, const NetColors& colors) : net_(net), shape_(shape), colors_(colors) {}

  void Run() {
    FindSides();
    TurnEdges();
    // Turning leaves the old edges in sides_, so everything is found again. This also clears
    // held_, which is why sharp bends are marked only afterwards.
    FindSides();
    std::vector<Vector3> slid = Slide();
    HoldSharpBends();
    EvenOut(slid);
  }

 private:
  // In order of strength: HoldSharpBends takes the greater, so that a place on a line remains one.
  static constexpr char kFree = 0, kHeld = 1, kOnLine = 2;

  void FindSides() {
    sides_.clear();
    lines_.clear();
    held_.assign(net_.places.size(), kFree);
    for (int f = 0; f < static_cast<int>(net_.triangles.size()); ++f)
      for (int i = 0; i < 3; ++i)
        sides_[{net_.triangles[f].corners[i], net_.triangles[f].corners[(i + 1) % 3]}] = f;
    // Both directions of an edge come by here, so each end gets the other one in its list.
    for (const auto& [edge, f] : sides_) {
      auto other = sides_.find({edge.second, edge.first});
      if (other == sides_.end() || net_.triangles[f].color == net_.triangles[other->second].color) continue;
      held_[edge.first] = kOnLine;
      lines_[edge.first].push_back(edge.second);
    }
  }

  float Angle(int at, int a, int b) const {
    Vector3 x = (net_.places[a] - net_.places[at]).Normalized(),
            y = (net_.places[b] - net_.places[at]).Normalized();
    // Rounding can bring the product slightly above 1, where acos has no value.
    return std::acos(Clamp(Dot(x, y), -1.0f, 1.0f));
  }
  Vector3 Facing(int a, int b, int c) const { return AreaOf(net_, {{a, b, c}}).Normalized(); }
  int Third(int triangle, Edge edge) const {
    for (int corner : net_.triangles[triangle].corners)
      if (corner != edge.first && corner != edge.second) return corner;
    return -1;
  }

  void TurnEdges() {
    std::vector<char> turned(net_.triangles.size());
    std::vector<Edge> edges;
    for (const auto& [edge, f] : sides_)
      if (edge.first < edge.second) edges.push_back(edge);
    for (const Edge& edge : edges) {
      auto [a, b] = edge;
      auto first = sides_.find({a, b}), second = sides_.find({b, a});
      if (first == sides_.end() || second == sides_.end()) continue;
      int f = first->second, g = second->second, color = net_.triangles[f].color;
      // A triangle turns at most once a round. The outer edges of a turned pair still point to the
      // triangle they had before, and this keeps them from being used.
      if (turned[f] || turned[g] || color != net_.triangles[g].color) continue;
      int c = Third(f, edge), d = Third(g, edge);
      // If the far corners are joined already, a second edge between them would double it.
      if (c == d || sides_.contains({c, d}) || sides_.contains({d, c})) continue;
      // Two angles opposite the edge that sum to more than half a turn mean that the other
      // diagonal is better: 100 + 100 degrees turns, a square with 90 + 90 doesn't. The 2 percent
      // keep nearly equal cases from flipping to and fro each round.
      if (Angle(c, a, b) + Angle(d, a, b) < kPi * 1.02f) continue;
      Vector3 normal = (Facing(a, b, c) + Facing(b, a, d)).Normalized();
      // Both new triangles must face within about 37 degrees of the old pair, or the turn would
      // fold a bent surface.
      if (Dot(Facing(c, d, b), normal) < 0.8f || Dot(Facing(d, c, a), normal) < 0.8f) continue;
      net_.triangles[f] = {{c, d, b}, color};
      net_.triangles[g] = {{d, c, a}, color};
      turned[f] = turned[g] = 1;
      sides_[{c, d}] = f;
      sides_[{d, c}] = g;
    }
  }

  // Places between two colours even out along the line, then go exactly onto it.
  std::vector<Vector3> Slide() {
    std::vector<Vector3> places = net_.places;
    for (const auto& [place, ends] : lines_) {
      // Junctions and ends of lines stay put, as they have no single direction to slide in.
      if (ends.size() != 2) continue;
      Vector3 at = places[place], a = net_.places[ends[0]], b = net_.places[ends[1]], way = b - a;
      float length = way.Length();
      // Skips sharp corners of a line. With equal arms, a bend of 90 degrees puts the place at 0.5
      // of the length from the middle and passes; one of 60 degrees puts it at 0.87 and doesn't.
      if (length < 1e-6f || Distance(at, (a + b) / 2) > length * 0.6f) continue;
      way = way / length;
      at = shape_.Onto(at + way * (Dot((a + b) / 2 - at, way) / 2));
      Vector3 across = Cross(way, shape_.Normal(at)).Normalized();
      int here = colors_.of(at);
      // Looks for the other colour on both sides, nearest first. If there is none within 0.03, the
      // place keeps its old position, without the slide.
      for (float reach : {0.004f, -0.004f, 0.012f, -0.012f, 0.03f, -0.03f}) {
        if (colors_.of(at + across * reach) == here) continue;
        float low = 0, high = 1;
        // Nine halvings leave 1/512 of the reach. Taking low keeps the place just on its own side
        // of the line.
        for (int i = 0; i < 9; ++i) {
          float middle = (low + high) / 2;
          (colors_.of(at + across * (reach * middle)) == here ? low : high) = middle;
        }
        places[place] = at + across * (reach * low);
        break;
      }
    }
    return places;
  }

  void HoldSharpBends() {
    std::vector<Vector3> normals(net_.places.size());
    // Each triangle counts the same whatever its size, so a large one can't hide a bend.
    for (const Net::Triangle& triangle : net_.triangles)
      for (int corner : triangle.corners) normals[corner] += AreaOf(net_, triangle).Normalized();
    for (const Net::Triangle& triangle : net_.triangles)
      for (int corner : triangle.corners)
        if (Dot(AreaOf(net_, triangle).Normalized(), normals[corner].Normalized()) < 0.72f)
          held_[corner] = std::max(held_[corner], kHeld);
  }

  void EvenOut(const std::vector<Vector3>& slid) {
    std::vector<Vector3> sums(net_.places.size());
    std::vector<float> areas(net_.places.size());
    for (const Net::Triangle& triangle : net_.triangles) {
      const auto& [a, b, c] = triangle.corners;
      // The small addition keeps triangles without area from giving a corner a total of zero; only
      // places that no triangle uses have that.
      float area = AreaOf(net_, triangle).Length() + 1e-9f;
      for (int corner : triangle.corners) {
        sums[corner] += (net_.places[a] + net_.places[b] + net_.places[c]) * (area / 3);
        areas[corner] += area;
      }
    }
    // Slide worked on a copy, so these are the places from before both steps.
    std::vector<Vector3> before = net_.places;
    for (size_t i = 0; i < sums.size(); ++i) {
      bool free = held_[i] == kFree && areas[i] > 0;
      net_.places[i] = shape_.Onto(free ? Lerp(slid[i], sums[i] / areas[i], 0.5f) : slid[i]);
    }
    Unfold(before);
  }

  // What would turn a triangle over stays where it was.
  void Unfold(const std::vector<Vector3>& before) {
    // Putting three corners back can fold a neighbour that had moved along with them, hence
    // several rounds.
    for (int round = 0; round < 4; ++round)
      for (const Net::Triangle& triangle : net_.triangles) {
        const auto& [a, b, c] = triangle.corners;
        Vector3 out = shape_.Normal((net_.places[a] + net_.places[b] + net_.places[c]) / 3);
        if (Dot(Facing(a, b, c), out) > 0.3f) continue;
        for (int corner : triangle.corners) net_.places[corner] = before[corner];
      }
  }

  Net& net_;
  const Shape& shape_;
  const NetColors& colors_;
  std::map<std::pair<int, int>, int> sides_;  // the triangle of each directed edge
  std::map<int, std::vector<int>> lines_;     // the ends of the edges between colours, at each place
  std::vector<char> held_;
};

}  // namespace

void Tidy(Net& net, const Shape& shape, const NetColors& colors) {
  for (int round = 0; round < 5; ++round) Tidier(net, shape, colors).Run();
}

}  // namespace Toolkit
