/*
 * Thins out a net by collapsing edges, cheapest first. The constructor gathers for each place its
 * planes, its look and its colour edges; Run then proposes each edge once, takes proposals from
 * the queue, drops outdated ones by their version numbers, checks the rest against the present net
 * and carries them out. A collapse changes the place that stays, so the edges around it are
 * proposed again. Triangles are only marked as gone until the queue is empty, which keeps their
 * indices valid.
 */
#include "toolkit/nets/NetReducer.h"

#include <algorithm>
#include <cmath>

namespace Toolkit {

using namespace engine;

// The squared distance to a plane as a symmetric 4x4 matrix, of which the ten values from the
// diagonal rightwards are kept. The plane y = 2 with share 1 gives sum[4] = 1, sum[6] = -2 and
// sum[9] = 4, and at y = 5 Distance adds them up to 25 - 20 + 4 = 9. The weight is left to the
// caller.
void NetReducer::Planes::Add(const Vector3& normal, const Vector3& place, double share) {
  double plane[4] = {normal.x, normal.y, normal.z, -Dot(normal, place)};
  int next = 0;
  for (int i = 0; i < 4; ++i)
    for (int j = i; j < 4; ++j) sum[next++] += share * plane[i] * plane[j];
}

void NetReducer::Planes::Add(const Planes& other) {
  for (int i = 0; i < 10; ++i) sum[i] += other.sum[i];
  weight += other.weight;
}

double NetReducer::Planes::Distance(const Vector3& place) const {
  double x = place.x, y = place.y, z = place.z;
  double distance =
      sum[0] * x * x + sum[4] * y * y + sum[7] * z * z + sum[9] +
      2 * (sum[1] * x * y + sum[2] * x * z + sum[5] * y * z + sum[3] * x + sum[6] * y + sum[8] * z);
  return distance / std::max(weight, 1e-12);
}

NetReducer::NetReducer(Net& net, bool half, float error, float longest, const LookAt& look, const Onto& onto)
    : net_(net), half_(half), error_(error), longest_(longest), look_(look), onto_(onto) {
  size_t count = net_.places.size();
  planes_.resize(count);
  triangles_.resize(count);
  colorEdges_.resize(count);
  versions_.resize(count);
  gone_.resize(net_.triangles.size());
  for (const Vector3& place : net_.places) looks_.push_back(look_(place));
  FindPlanes();
  FindColorEdges();
}

void NetReducer::FindPlanes() {
  for (size_t t = 0; t < net_.triangles.size(); ++t) {
    Vector3 normal = net_.Normal(net_.triangles[t]);
    float area = normal.Length() / 2;
    normal = area > 0 ? normal / (2 * area) : Vector3(0, 1, 0);
    for (int corner : net_.triangles[t].corner) {
      triangles_[corner].push_back(static_cast<int>(t));
      planes_[corner].Add(normal, net_.places[corner], area);
      planes_[corner].weight += area;
    }
  }
}

// Their ends only move along them: planes stand upright on them.
void NetReducer::FindColorEdges() {
  EdgeMap byEdge = TrianglesByEdge(net_);
  for (const Net::Triangle& t : net_.triangles) {
    for (int i = 0; i < 3; ++i) {
      int a = t.corner[i], b = t.corner[(i + 1) % 3], other = byEdge.Find(b, a);
      if (other >= 0 && net_.triangles[other].region == t.region) continue;
      lines_.Add(a, b, 1);
      // An edge between two colours comes up twice, once from each side, and each time counts for
      // its first end. On the rim there is no other side, so the second end is counted here too.
      ++colorEdges_[a];
      if (other < 0) ++colorEdges_[b];
      Vector3 way = net_.places[b] - net_.places[a], upright = Cross(way, net_.Normal(t));
      float length = upright.Length();
      if (length < 1e-12f) continue;
      // These planes add no weight, so they raise the mean cost of leaving the line instead of
      // thinning it out.
      for (int end : {a, b}) planes_[end].Add(upright / length, net_.places[a], way.SqrLength() * 600.0f);
    }
  }
}

std::vector<int> NetReducer::Around(int place) const {
  std::vector<int> around;
  for (int t : triangles_[place])
    if (!gone_[t])
      for (int corner : net_.triangles[t].corner)
        if (corner != place) around.push_back(corner);
  std::sort(around.begin(), around.end());
  around.erase(std::unique(around.begin(), around.end()), around.end());
  return around;
}

Vector3 NetReducer::BestPlace(int a, int b, double& cost) const {
  Planes both = planes_[a];
  both.Add(planes_[b]);
  // A place stays if more than two colour edges meet there, or if it alone of the two is on one.
  // Propose turns away pairs of which both would have to stay.
  bool keepsA = colorEdges_[a] > 2 || (colorEdges_[a] && !colorEdges_[b]);
  bool keepsB = colorEdges_[b] > 2 || (colorEdges_[b] && !colorEdges_[a]);
  Vector3 placeA = net_.places[a], placeB = net_.places[b], best = placeA;
  cost = 1e9;
  auto consider = [&](const Vector3& place) {
    double distance = both.Distance(place);
    if (distance >= cost) return;
    cost = distance;
    best = place;
  };
  if (!keepsB) consider(placeA);
  if (!keepsA) consider(placeB);
  if (!keepsA && !keepsB) consider((placeA + placeB) / 2);
  // A place on the seam stays on it, or the half would part from its mirror image.
  if (half_ && (placeA.x == 0) != (placeB.x == 0)) best = placeA.x == 0 ? placeA : placeB;
  return best;
}

void NetReducer::Propose(int a, int b) {
  // Joining two places on colour edges through an edge that is none itself would pinch the region
  // between them.
  if (colorEdges_[a] && colorEdges_[b] && !OnColorEdge(a, b)) return;
  if (colorEdges_[a] > 2 && colorEdges_[b] > 2) return;
  double cost;
  Vector3 to = BestPlace(a, b, cost);
  const Look &lookA = looks_[a], &lookB = looks_[b];
  float difference = 0, bend = 0, length = (net_.places[a] - net_.places[b]).SqrLength();
  for (size_t i = 0; i < lookA.values.size(); ++i) {
    float d = lookA.values[i] - lookB.values[i];
    difference += d * d;
  }
  for (size_t i = 0; i < lookA.spots.size(); ++i)
    bend = std::max(bend, (lookA.spots[i].place - lookB.spots[i].place).SqrLength() *
                              (lookA.spots[i].normal - lookB.spots[i].normal).SqrLength());
  // The small 1e-5 makes short edges go first where nothing else tells them apart. `bend` is the
  // square of length times turn, so / 64 makes it the squared depth of the arc, to be held against
  // the squared error.
  cost = 0.06 * cost + length * (0.003 * difference + 1e-5) + bend / 64;
  if (length <= longest_ * longest_ && cost <= error_ * error_)
    queue_.push({cost, a, b, versions_[a], versions_[b], to});
}

// Whether an edge that arises would cut the curve.
bool NetReducer::CutsSurface(const Collapse& c, const std::vector<int>& around) const {
  bool toA = c.to == net_.places[c.a], toB = c.to == net_.places[c.b];
  for (size_t s = 0; s < looks_[c.a].spots.size(); ++s) {
    const SurfaceSpot &a = looks_[c.a].spots[s], &b = looks_[c.b].spots[s];
    SurfaceSpot spot = toB ? b : a;
    if (!toA && !toB) spot = {(a.place + b.place) / 2, (a.normal + b.normal).Normalized()};
    for (int i : around) {
      if (i == c.a || i == c.b) continue;
      const SurfaceSpot& end = looks_[i].spots[s];
      if ((spot.place - end.place).SqrLength() * (spot.normal - end.normal).SqrLength() >
          64 * error_ * error_)
        return true;
    }
  }
  return false;
}

// Whether a triangle would turn over, get too long, or too thin.
bool NetReducer::FoldsOver(const Collapse& c) const {
  auto longestSide = [](const Vector3* p) {
    return std::max({(p[0] - p[1]).SqrLength(), (p[1] - p[2]).SqrLength(), (p[2] - p[0]).SqrLength()});
  };
  for (int end : {c.a, c.b}) {
    for (int t : triangles_[end]) {
      if (gone_[t]) continue;
      const int* corner = net_.triangles[t].corner;
      if (std::count(corner, corner + 3, c.a) + std::count(corner, corner + 3, c.b) == 2) continue;
      Vector3 before[3], after[3];
      for (int i = 0; i < 3; ++i) {
        before[i] = net_.places[corner[i]];
        after[i] = corner[i] == end ? c.to : before[i];
        if ((after[i] - c.to).SqrLength() > longest_ * longest_) return true;
      }
      Vector3 old = Cross(before[1] - before[0], before[2] - before[0]);
      Vector3 now = Cross(after[1] - after[0], after[2] - after[0]);
      float area = now.Length(), side = longestSide(after);
      if (Dot(old, now) < 0.5f * old.Length() * area) return true;
      // `area` is twice the triangle's, so area / side is the height over the longest side: 0.1
      // for a height of 0.1 on a side of 1, which is too thin. It passes all the same if the
      // triangle was no better before.
      if (area < 0.12f * side && area / side < old.Length() / longestSide(before)) return true;
    }
  }
  return false;
}

bool NetReducer::IsPossible(const Collapse& c, const std::vector<int>& aroundA,
                            const std::vector<int>& aroundB) const {
  std::vector<int> common;
  std::set_intersection(aroundA.begin(), aroundA.end(), aroundB.begin(), aroundB.end(),
                        std::back_inserter(common));
  bool seam = half_ && net_.places[c.a].x == 0 && net_.places[c.b].x == 0;
  // The two ends may share only the tips of the triangles that vanish: two, or one on the seam,
  // where the mirrored side is not in the net. More would leave edges with more than two
  // triangles.
  return common.size() == (seam ? 1u : 2u) && !CutsSurface(c, aroundA) && !CutsSurface(c, aroundB) &&
         !FoldsOver(c);
}

void NetReducer::Do(const Collapse& c, const std::vector<int>& aroundB) {
  Vector3 before = net_.places[c.a];
  bool seam = half_ && before.x == 0 && net_.places[c.b].x == 0;
  planes_[c.a].Add(planes_[c.b]);
  if (c.to == net_.places[c.b]) {
    net_.places[c.a] = c.to;
    looks_[c.a] = looks_[c.b];
  } else if (!(c.to == before)) {
    net_.places[c.a] = onto_(c.to);
    // `onto_` may shift x a little, and the seam needs exactly 0.
    if (seam) net_.places[c.a].x = 0;
    looks_[c.a] = look_(net_.places[c.a]);
  }
  for (int t : triangles_[c.b]) {
    if (gone_[t]) continue;
    int* corner = net_.triangles[t].corner;
    if (std::count(corner, corner + 3, c.a)) {
      gone_[t] = true;
      continue;
    }
    std::replace(corner, corner + 3, c.b, c.a);
    triangles_[c.a].push_back(t);
  }
  std::erase_if(triangles_[c.a], [&](int t) { return gone_[t]; });
  // Needs the neighbours from before the loop above, since no remaining triangle names b any more.
  MoveColorEdges(c.b, c.a, aroundB);
  ++versions_[c.a];
  // Queued versions are 0 or more, so no proposal with b fits again.
  versions_[c.b] = -1;
}

void NetReducer::MoveColorEdges(int from, int to, const std::vector<int>& around) {
  for (int i : around) {
    if (lines_.Remove(from, i) && i != to) lines_.Add(to, i, 1);
    if (lines_.Remove(i, from) && i != to) lines_.Add(i, to, 1);
  }
}

void NetReducer::CountColorEdges(int place) {
  // Counted afresh, as two lines may have become one.
  colorEdges_[place] = 0;
  for (int i : Around(place)) colorEdges_[place] += OnColorEdge(place, i);
}

void NetReducer::Run() {
  EdgeMap seen;
  for (const Net::Triangle& t : net_.triangles) {
    for (int i = 0; i < 3; ++i) {
      auto [a, b] = std::minmax(t.corner[i], t.corner[(i + 1) % 3]);
      if (seen.Add(a, b, 0).second) Propose(a, b);
    }
  }
  while (!queue_.empty()) {
    Collapse c = queue_.top();
    queue_.pop();
    if (versions_[c.a] != c.versionA || versions_[c.b] != c.versionB) continue;
    std::vector<int> aroundB = Around(c.b);
    if (!IsPossible(c, Around(c.a), aroundB)) continue;
    Do(c, aroundB);
    std::vector<int> around = Around(c.a);
    // The counts come before the proposals, which read them.
    CountColorEdges(c.a);
    for (int i : around)
      if (colorEdges_[i] || OnColorEdge(i, c.a)) CountColorEdges(i);
    for (int i : around) Propose(std::min(i, c.a), std::max(i, c.a));
  }
  std::vector<Net::Triangle> left;
  for (size_t t = 0; t < net_.triangles.size(); ++t)
    if (!gone_[t]) left.push_back(net_.triangles[t]);
  // From here on the indices kept in this object no longer fit the net, so Run serves for one
  // call.
  net_.triangles = std::move(left);
  net_.DropUnused();
}

}  // namespace Toolkit
