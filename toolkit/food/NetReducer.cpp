// Takes out edges, the cheapest first, as long as the others keep to the curve.
#include <algorithm>
#include <cmath>
#include <queue>
#include <set>

#include "toolkit/food/NetSteps.h"

using namespace engine;

namespace Toolkit {

namespace {

// How far a place lies from the planes of the triangles that were around it, squared and by their size.
class Planes {
 public:
  // Keeps the upper half of the 4 x 4 table of products of (x, y, z, offset), row by row: 0 to 3,
  // 4 to 6, 7 and 8, then 9. Error reads them by these numbers and doubles those off the diagonal.
  void Add(const Vector3& normal, const Vector3& at, double weight) {
    double values[] = {normal.x, normal.y, normal.z, -Dot(normal, at)};
    int next = 0;
    for (int i = 0; i < 4; ++i)
      for (int j = i; j < 4; ++j) products_[next++] += weight * values[i] * values[j];
  }
  // Kept apart from the weights, so that a plane can be added that raises the error without
  // thinning it out as more area would.
  void AddArea(double area) { area_ += area; }
  void Add(const Planes& other) {
    for (int i = 0; i < 10; ++i) products_[i] += other.products_[i];
    area_ += other.area_;
  }
  // The mean squared distance by area: one plane of weight 2 and area 2 gives 2 * 0.01 / 2 = 0.01
  // for a place 0.1 away from it.
  double Error(const Vector3& at) const {
    const double *p = products_, x = at.x, y = at.y, z = at.z;
    double sum = p[0] * x * x + p[4] * y * y + p[7] * z * z + p[9];
    sum += 2 * (p[1] * x * y + p[2] * x * z + p[3] * x + p[5] * y * z + p[6] * y + p[8] * z);
    return sum / std::max(area_, 1e-12);
  }

 private:
  double products_[10] = {}, area_ = 0;
};

// Start gathers planes and colour edges and fills a queue of possible merges; Run takes the
// cheapest, checks it against the net as it is now, and merges. Each merge queues the edges around
// the new place again. Triangles and places keep their numbers until Pack, since all the lists go
// by them.
class Reducer {
 public:
  Reducer(Net& net, const Shape& shape, const NetSettings& settings)
      : net_(net),
        shape_(shape),
        longest_(settings.longest),
        error_(settings.error),
        planes_(net.places.size()),
        around_(net.places.size()),
        rims_(net.places.size()),
        versions_(net.places.size()),
        gone_(net.triangles.size()) {
    for (const Vector3& place : net.places) normals_.push_back(shape.Normal(place));
    Start();
  }

  void Run() {
    while (!collapses_.empty()) {
      Collapse next = collapses_.top();
      collapses_.pop();
      // Entries are never taken out of the queue when the net changes. One whose ends have moved
      // or gone since it was pushed has old versions and is dropped here. One that CanGo refuses
      // comes back only if a later merge leaves its result at one of the two ends.
      if (versions_[next.a] == next.versionA && versions_[next.b] == next.versionB && CanGo(next))
        Merge(next);
    }
    Pack();
  }

 private:
  struct Collapse {
    double cost;
    int a, b, versionA, versionB;
    Vector3 to;
    // The queue puts its greatest on top, so the cheaper one has to count as greater.
    bool operator<(const Collapse& other) const { return cost > other.cost; }
  };

  void Start() {
    std::map<Edge, int> first;
    std::vector<Edge> edges;
    for (int f = 0; f < static_cast<int>(net_.triangles.size()); ++f) {
      const Net::Triangle& triangle = net_.triangles[f];
      Vector3 normal = AreaOf(net_, triangle);
      float area = normal.Length() / 2;
      normal = normal.Normalized();
      for (int i = 0; i < 3; ++i) {
        int a = triangle.corners[i], b = triangle.corners[(i + 1) % 3];
        around_[a].push_back(f);
        planes_[a].Add(normal, net_.places[a], area);
        planes_[a].AddArea(area);
        // The second triangle to name an edge finds the first one here, which is when their
        // colours can be compared.
        auto [other, isNew] = first.try_emplace(EdgeOf(a, b), f);
        if (isNew) continue;
        edges.push_back(EdgeOf(a, b));
        if (net_.triangles[other->second].color != triangle.color) AddRim(a, b, normal);
      }
    }
    // Only now, because a cost needs the planes and rims of both ends complete.
    for (const Edge& edge : edges) Consider(edge.first, edge.second);
  }

  // Edges between colours stay where they are: a steep plane stands on them.
  void AddRim(int a, int b, const Vector3& normal) {
    rim_.insert(EdgeOf(a, b));
    // The wall holds the edge and stands upright on the triangle. Its weight isn't added to the
    // area: an edge of 0.1 weighs 0.01 * 600 = 6, far more than the triangles beside it, so
    // leaving the line is dear while sliding along it is free.
    Vector3 way = net_.places[b] - net_.places[a], wall = Cross(way, normal).Normalized();
    for (int end : {a, b}) {
      ++rims_[end];
      planes_[end].Add(wall, net_.places[a], way.SqrLength() * 600);
    }
  }

  void Consider(int a, int b) {
    bool rimA = rims_[a] > 0, rimB = rims_[b] > 0;
    // Two places on colour lines may merge only along a line; otherwise two lines, or two
    // stretches of one, would be pulled together.
    if (rimA && rimB && !rim_.contains(EdgeOf(a, b))) return;
    // More than two rims make a junction. Two junctions can't become one, and a single one stays
    // where it is.
    if (rims_[a] > 2 && rims_[b] > 2) return;
    const Vector3 &from = net_.places[a], &to = net_.places[b];
    float length = Distance(from, to);
    if (length > longest_) return;
    Planes both = planes_[a];
    both.Add(planes_[b]);
    // The end that is kept is a junction, or the only one on a colour line. Never are both kept,
    // so at least one place is tried.
    bool keepA = rims_[a] > 2 || (rimA && !rimB), keepB = rims_[b] > 2 || (rimB && !rimA);
    double least = 1e9;
    Vector3 best = from;
    auto attempt = [&](const Vector3& place) {
      if (double error = both.Error(place); error < least) {
        least = error;
        best = place;
      }
    };
    if (!keepB) attempt(from);
    if (!keepA) attempt(to);
    if (!keepA && !keepB) attempt((from + to) / 2);
    // An arc bows from its chord by about length * turn / 8, hence the 64 for squares. An edge of
    // 0.1 whose normals differ by 0.4 bows by 0.005. The 1e-5 lets short edges go first where all
    // is flat. The cost is a squared length, like the limit.
    float bend = (normals_[a] - normals_[b]).SqrLength();
    double cost = least * 0.06 + length * length * (1e-5 + bend / 64);
    if (cost <= error_ * error_) collapses_.push({cost, a, b, versions_[a], versions_[b], best});
  }

  std::vector<int> Neighbours(int place) const {
    std::vector<int> all;
    for (int f : around_[place])
      for (int corner : net_.triangles[f].corners)
        if (corner != place) all.push_back(corner);
    // CanGo intersects two of these lists, which needs them sorted.
    std::sort(all.begin(), all.end());
    all.erase(std::unique(all.begin(), all.end()), all.end());
    return all;
  }

  bool CanGo(const Collapse& c) const {
    std::vector<int> ofA = Neighbours(c.a), ofB = Neighbours(c.b), common;
    std::set_intersection(ofA.begin(), ofA.end(), ofB.begin(), ofB.end(), std::back_inserter(common));
    // Two triangles share the edge, and their far corners are the only neighbours both ends may
    // have. With a further one the merge would lay triangles onto each other or pinch the net.
    if (common.size() != 2) return false;
    // Merge leaves the ends in place unless the versions change, so comparing places exactly tells
    // whether one end was chosen.
    Vector3 normal = c.to == net_.places[c.a]   ? normals_[c.a]
                     : c.to == net_.places[c.b] ? normals_[c.b]
                                                : (normals_[c.a] + normals_[c.b]).Normalized();
    auto keepsToCurve = [&](int other) {
      float bend = (normal - normals_[other]).SqrLength(), length = (c.to - net_.places[other]).SqrLength();
      // The same bow as in Consider, for every edge that the merged place will have: length * turn
      // / 8 must not exceed error_.
      return other == c.a || other == c.b || bend * length <= 64 * error_ * error_;
    };
    return std::all_of(ofA.begin(), ofA.end(), keepsToCurve) &&
           std::all_of(ofB.begin(), ofB.end(), keepsToCurve) && KeepsForm(c.a, c) && KeepsForm(c.b, c);
  }

  static float LongestSide(const Vector3 (&p)[3]) {
    return std::max({(p[0] - p[1]).SqrLength(), (p[1] - p[2]).SqrLength(), (p[2] - p[0]).SqrLength()});
  }

  // No triangle around the place may turn over, get long or get thin.
  bool KeepsForm(int place, const Collapse& c) const {
    for (int f : around_[place]) {
      const std::array<int, 3>& corners = net_.triangles[f].corners;
      // A triangle that holds both ends vanishes in the merge, so its form doesn't matter.
      if (std::count(corners.begin(), corners.end(), c.a) + std::count(corners.begin(), corners.end(), c.b) ==
          2)
        continue;
      Vector3 before[3], after[3];
      for (int i = 0; i < 3; ++i) {
        before[i] = net_.places[corners[i]];
        after[i] = corners[i] == place ? c.to : before[i];
        if (Distance(after[i], c.to) > longest_) return false;
      }
      Vector3 was = Cross(before[1] - before[0], before[2] - before[0]),
              is = Cross(after[1] - after[0], after[2] - after[0]);
      // Half the product of the lengths is a turn of 60 degrees.
      if (Dot(was, is) < 0.5f * was.Length() * is.Length()) return false;
      // Height over longest side: 0.87 for an even triangle. One below 0.12 is let through if it
      // was no better before, so that slivers don't block their own removal.
      float thin = is.Length() / LongestSide(after);
      if (thin < 0.12f && thin < was.Length() / LongestSide(before)) return false;
    }
    return true;
  }

  // b goes into a.
  void Merge(const Collapse& c) {
    bool middle = c.to != net_.places[c.a] && c.to != net_.places[c.b];
    // Taken before the corners are renamed, for the colour edges of b are looked up by these
    // further down.
    std::vector<int> neighboursOfB = Neighbours(c.b);
    // The middle of a chord lies off the curve and has to be brought back; the ends stay as they
    // are.
    net_.places[c.a] = middle ? shape_.Onto(c.to) : c.to;
    normals_[c.a] = shape_.Normal(net_.places[c.a]);
    planes_[c.a].Add(planes_[c.b]);
    for (int f : around_[c.b]) {
      std::array<int, 3>& corners = net_.triangles[f].corners;
      if (std::count(corners.begin(), corners.end(), c.a)) {
        gone_[f] = 1;
        for (int corner : corners)
          if (corner != c.b) std::erase(around_[corner], f);
      } else {
        std::replace(corners.begin(), corners.end(), c.b, c.a);
        around_[c.a].push_back(f);
      }
    }
    around_[c.b].clear();
    for (int other : neighboursOfB)
      if (rim_.erase(EdgeOf(c.b, other)) && other != c.a) rim_.insert(EdgeOf(c.a, other));
    // No entry is ever pushed with -1, so whatever is queued for b is dead. Raising the version of
    // a does the same for its old entries.
    versions_[c.b] = -1;
    ++versions_[c.a];
    CountRims(c.a);
    std::vector<int> neighbours = Neighbours(c.a);
    // The neighbours need counting too: where both a and b had a colour edge to one of them, only
    // one edge is left. Consider reads the counts of both ends, so it has to come after.
    for (int other : neighbours) CountRims(other);
    for (int other : neighbours) Consider(std::min(c.a, other), std::max(c.a, other));
  }

  void CountRims(int place) {
    if (rim_.empty()) return;
    rims_[place] = 0;
    for (int other : Neighbours(place)) rims_[place] += static_cast<int>(rim_.count(EdgeOf(place, other)));
  }

  void Pack() {
    Net packed;
    // A place gets its new number when the first remaining triangle names it; those that no
    // triangle names are left out.
    std::vector<int> now(net_.places.size(), -1);
    for (size_t f = 0; f < gone_.size(); ++f) {
      if (gone_[f]) continue;
      packed.triangles.push_back(net_.triangles[f]);
      for (int& corner : packed.triangles.back().corners) {
        if (now[corner] < 0) {
          now[corner] = static_cast<int>(packed.places.size());
          packed.places.push_back(net_.places[corner]);
        }
        corner = now[corner];
      }
    }
    net_ = std::move(packed);
  }

  Net& net_;
  const Shape& shape_;
  float longest_, error_;
  std::vector<Planes> planes_;
  std::vector<std::vector<int>> around_;  // the triangles of each place
  std::vector<int> rims_;                 // how many edges between colours meet there
  std::set<Edge> rim_;
  std::vector<int> versions_;
  std::vector<char> gone_;
  std::vector<Vector3> normals_;
  std::priority_queue<Collapse> collapses_;
};

}  // namespace

void Reduce(Net& net, const Shape& shape, const NetSettings& settings) {
  Reducer(net, shape, settings).Run();
}

}  // namespace Toolkit
