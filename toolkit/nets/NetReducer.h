#pragma once
// Takes away the places that a net can do without: edges collapse, the cheapest first, as long as none that
// arises cuts the surface too deeply, neither at rest nor in any shape.
#include <functional>
#include <queue>
#include <vector>

#include "toolkit/nets/Net.h"

namespace Toolkit {

class NetReducer {
 public:
  // What a place looks like: at rest and in each shape, and all else that should change little along an edge.
  struct Look {
    std::vector<SurfaceSpot> spots;
    std::vector<float> values;
  };
  using LookAt = std::function<Look(const engine::Vector3&)>;

  NetReducer(Net& net, bool half, float error, float longest, const LookAt& look, const Onto& onto);
  void Run();

 private:
  // How far a place is from planes, squared.
  struct Planes {
    double sum[10] = {}, weight = 0;
    void Add(const engine::Vector3& normal, const engine::Vector3& place, double share);
    void Add(const Planes& other);
    double Distance(const engine::Vector3& place) const;
  };
  struct Collapse {
    double cost;
    int a, b, versionA, versionB;
    engine::Vector3 to;
    bool operator<(const Collapse& other) const { return cost > other.cost; }
  };

  void FindPlanes();
  void FindColorEdges();
  bool OnColorEdge(int a, int b) const { return lines_.Find(a, b) >= 0 || lines_.Find(b, a) >= 0; }
  void CountColorEdges(int place);
  void Propose(int a, int b);
  engine::Vector3 BestPlace(int a, int b, double& cost) const;
  std::vector<int> Around(int place) const;
  bool IsPossible(const Collapse& c, const std::vector<int>& aroundA, const std::vector<int>& aroundB) const;
  bool CutsSurface(const Collapse& c, const std::vector<int>& around) const;
  bool FoldsOver(const Collapse& c) const;
  void Do(const Collapse& c, const std::vector<int>& aroundB);
  void MoveColorEdges(int from, int to, const std::vector<int>& around);

  Net& net_;
  bool half_;
  float error_, longest_;
  const LookAt& look_;
  const Onto& onto_;
  std::vector<Planes> planes_;
  std::vector<Look> looks_;
  std::vector<std::vector<int>> triangles_;  // at each place
  std::vector<uint8_t> gone_;                // triangles
  std::vector<int> colorEdges_, versions_;   // at each place
  EdgeMap lines_;                            // directed edges between colours
  std::priority_queue<Collapse> queue_;
};

}  // namespace Toolkit
