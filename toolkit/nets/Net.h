#pragma once
// Triangles on their way to a mesh. With `half`, a net has only x >= 0: its seam lies on x = 0, and
// the other side is its mirror image.
#include <cstdint>
#include <functional>
#include <unordered_map>
#include <utility>
#include <vector>

#include "toolkit/nets/RoundSurface.h"

namespace Toolkit {

struct Net {
  struct Triangle {
    int corner[3];
    int region = 0;
  };
  std::vector<engine::Vector3> places;
  std::vector<Triangle> triangles;

  engine::Vector3 Middle(const Triangle& t) const {
    return (places[t.corner[0]] + places[t.corner[1]] + places[t.corner[2]]) / 3;
  }
  // As long as twice its area.
  engine::Vector3 Normal(const Triangle& t) const {
    return Cross(places[t.corner[1]] - places[t.corner[0]], places[t.corner[2]] - places[t.corner[0]]);
  }
  void DropUnused();
};

// Something for each edge, found by its two ends in that order.
class EdgeMap {
 public:
  std::pair<int*, bool> Add(int a, int b, int value) {
    auto [at, fresh] = values_.try_emplace(Key(a, b), value);
    return {&at->second, fresh};
  }
  int Find(int a, int b) const {  // -1: none
    auto found = values_.find(Key(a, b));
    return found == values_.end() ? -1 : found->second;
  }
  bool Remove(int a, int b) { return values_.erase(Key(a, b)) > 0; }
  void Reserve(size_t count) { values_.reserve(count); }

 private:
  static uint64_t Key(int a, int b) { return static_cast<uint64_t>(a) << 32 | static_cast<uint32_t>(b); }
  std::unordered_map<uint64_t, int> values_;
};

// The triangle at each directed edge.
EdgeMap TrianglesByEdge(const Net& net);

using Onto = std::function<engine::Vector3(const engine::Vector3&)>;  // the nearest place of the surface
using RegionAt = std::function<int(const engine::Vector3&)>;

// Making.
Net NetOfSurface(const RoundSurface& surface, float cell, bool half = false);
void Relax(Net& net, const RoundSurface& surface, int rounds, bool half = false);

// Cutting. False when nothing had to be split.
bool SplitCurves(Net& net, const RoundSurface& surface, float error, const Onto& onto);
bool SplitEdges(Net& net, const std::function<bool(int, int)>& tooLong, const Onto& onto);
void CutRegions(Net& net, const RegionAt& region);
// Along the line where `distance` is 0. `held` marks corners that lie on such a line.
void CutAlong(Net& net, const std::function<float(const engine::Vector3&)>& distance, const Onto& onto,
              std::vector<uint8_t>& held);

// Turns edges that make thin triangles, and evens out the places between the colour edges.
void Tidy(Net& net, int rounds, bool half, const Onto& onto, const RegionAt& region);

}  // namespace Toolkit
