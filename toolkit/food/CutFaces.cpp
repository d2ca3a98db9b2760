/*
 * Joins directed lines in a plane into closed loops and cuts the area they enclose into triangles.
 * Points and lines come in first; Fill then traces the loops, gives each hole to the outline
 * around it, slits the holes open into one ring of corners and cuts ears from that ring. Triangles
 * name points by the numbers that AddPoint gave. Fill adds to the triangles already there, so
 * Clear belongs before the lines of another cut.
 */
#include "toolkit/food/CutFaces.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace Toolkit {

static constexpr double kNothing = 1e-12, kTurn = 2 * std::numbers::pi;

void CutFaces::Clear() {
  points_.clear();
  lines_.clear();
  loops_.clear();
  triangles_.clear();
}

int CutFaces::AddPoint(double x, double y) {
  points_.push_back({x, y});
  return static_cast<int>(points_.size()) - 1;
}

void CutFaces::AddLine(int from, int to, int matter) {
  if (from != to) lines_.push_back({from, to, matter});
}

// --- Loops

const std::vector<CutFaces::Loop>& CutFaces::Trace() {
  // A counting sort of the lines by their first point: those from p stand in linesFrom_ from
  // firstLine_[p] up to firstLine_[p + 1]. With three points and lines from 0, 0 and 2, the counts
  // 0 2 0 1 add up to 0 2 2 3, so point 1 has none.
  firstLine_.assign(points_.size() + 1, 0);
  for (const Line& line : lines_) ++firstLine_[line.from + 1];
  for (size_t i = 1; i < firstLine_.size(); ++i) firstLine_[i] += firstLine_[i - 1];
  linesFrom_.resize(lines_.size());
  std::vector<int> next(firstLine_.begin(), firstLine_.end() - 1);
  for (size_t i = 0; i < lines_.size(); ++i) linesFrom_[next[lines_[i].from]++] = static_cast<int>(i);
  used_.assign(lines_.size(), 0);
  loops_.clear();
  for (size_t i = 0; i < lines_.size(); ++i)
    if (!used_[i])
      if (Loop loop = Follow(static_cast<int>(i)); loop.points.size() > 2) loops_.push_back(std::move(loop));
  return loops_;
}

CutFaces::Loop CutFaces::Follow(int start) {
  Loop loop{{}, 0, lines_[start].matter};
  for (int line = start; line >= 0 && !used_[line]; line = NextLine(line, start)) {
    used_[line] = 1;
    const Point &a = points_[lines_[line].from], &b = points_[lines_[line].to];
    loop.points.push_back(lines_[line].from);
    // Twice the signed area, positive when the loop runs to the left around. The unit square adds
    // up 0 + 1 + 1 + 0 = 2.
    loop.area += a.x * b.y - b.x * a.y;
  }
  return loop;
}

// Where several go on, the first clockwise from the way back.
int CutFaces::NextLine(int line, int start) const {
  const Line& last = lines_[line];
  const Point &a = points_[last.from], &b = points_[last.to];
  int best = -1;
  double least = 2 * kTurn, back = std::atan2(a.y - b.y, a.x - b.x);
  for (int i = firstLine_[last.to]; i < firstLine_[last.to + 1]; ++i) {
    int other = linesFrom_[i];
    // The starting line may be found again although it is used: Follow then stops with the loop
    // closed, instead of going on into a neighbour that touches it here.
    if (lines_[other].matter != last.matter || (used_[other] && other != start)) continue;
    const Point& c = points_[lines_[other].to];
    // Coming along +x, a line to the left turns by pi/2, straight on by pi, to the right by 3
    // pi/2, so the left one wins. This keeps matter that touches itself at a point in separate
    // loops. Straight back is a full turn, the last choice.
    double turn = back - std::atan2(c.y - b.y, c.x - b.x);
    while (turn <= 1e-9) turn += kTurn;
    while (turn > kTurn + 1e-9) turn -= kTurn;
    if (turn >= least) continue;
    least = turn;
    best = other;
  }
  return best;
}

bool CutFaces::Holds(const Loop& loop, const Point& p) const {
  bool inside = false;
  // Counts the sides that a ray from p towards +x crosses; an odd count is inside. Using the same
  // > for both ends skips level sides, which would divide by zero.
  for (size_t i = 0, before = loop.points.size() - 1; i < loop.points.size(); before = i++) {
    const Point &a = points_[loop.points[i]], &b = points_[loop.points[before]];
    if ((a.y > p.y) != (b.y > p.y) && p.x < (b.x - a.x) * (p.y - a.y) / (b.y - a.y) + a.x) inside = !inside;
  }
  return inside;
}

// The smallest outline of its matter around a hole.
const CutFaces::Loop* CutFaces::HolderOf(const Loop& hole) const {
  // The area must be a little larger than the hole's, so a loop along the very same border is no
  // holder. Only one point of the hole is tested, which relies on loops that don't cross.
  const Loop* best = nullptr;
  for (const Loop& loop : loops_)
    if (loop.matter == hole.matter && loop.area > -hole.area * 1.0001 && (!best || loop.area < best->area) &&
        Holds(loop, points_[hole.points[0]]))
      best = &loop;
  return best;
}

const std::vector<CutFaces::Triangle>& CutFaces::Fill() {
  constexpr double kSmallest = 1e-9;
  Trace();
  std::vector<std::vector<const Loop*>> holes(loops_.size());
  for (const Loop& loop : loops_)
    if (loop.area < -kSmallest)
      if (const Loop* holder = HolderOf(loop)) holes[holder - loops_.data()].push_back(&loop);
  for (size_t i = 0; i < loops_.size(); ++i)
    if (loops_[i].area > kSmallest) Fill(loops_[i], holes[i]);
  return triangles_;
}

// --- Triangles

double CutFaces::Area(int a, int b, int c) const {
  const Point &p = corners_[a].at, &q = corners_[b].at, &r = corners_[c].at;
  return (q.x - p.x) * (r.y - q.y) - (q.y - p.y) * (r.x - q.x);
}

// For corners to the left around; a point on the border counts as inside.
static bool IsIn(double ax, double ay, double bx, double by, double cx, double cy, double px, double py) {
  return (cx - px) * (ay - py) >= (ax - px) * (cy - py) && (ax - px) * (by - py) >= (bx - px) * (ay - py) &&
         (bx - px) * (cy - py) >= (cx - px) * (by - py);
}

int CutFaces::AddRing(const Loop& loop) {
  int first = static_cast<int>(corners_.size()), count = static_cast<int>(loop.points.size());
  for (int i = 0; i < count; ++i)
    corners_.push_back(
        {points_[loop.points[i]], loop.points[i], first + (i + count - 1) % count, first + (i + 1) % count});
  return first;
}

void CutFaces::Fill(const Loop& outline, const std::vector<const Loop*>& holes) {
  corners_.clear();
  int ring = AddRing(outline);
  std::vector<int> starts;  // each hole's leftmost corner
  for (const Loop* hole : holes) {
    int first = AddRing(*hole), least = first;
    for (int i = first; i < static_cast<int>(corners_.size()); ++i) {
      const Point &p = corners_[i].at, &best = corners_[least].at;
      if (p.x < best.x || (p.x == best.x && p.y < best.y)) least = i;
    }
    starts.push_back(least);
  }
  // From left to right, since bridges go to the left: a hole behind another can then land on that
  // one, which is in the ring already.
  std::sort(starts.begin(), starts.end(), [&](int a, int b) { return corners_[a].at.x < corners_[b].at.x; });
  for (int start : starts) JoinHole(start, ring);
  size_t before = triangles_.size();
  CutEars(ring, outline.matter);
  TurnEdges(before);
}

// By a slit to it and back.
void CutFaces::JoinHole(int hole, int outline) {
  int bridge = FindBridge(hole, outline);
  if (bridge < 0) return;
  // Both ends of the slit are needed twice. Outline 0 1 2 3 and hole 4 5 6, joined from 1 to 4,
  // become 0 1 4 5 6 8 7 2 3, where 7 repeats 1 and 8 repeats 4.
  int bridgeBack = static_cast<int>(corners_.size()), holeBack = bridgeBack + 1;
  Corner atBridge = corners_[bridge], atHole = corners_[hole];
  corners_.push_back({atBridge.at, atBridge.point, holeBack, atBridge.after});
  corners_.push_back({atHole.at, atHole.point, atHole.before, bridgeBack});
  corners_[atBridge.after].before = bridgeBack;
  corners_[atHole.before].after = holeBack;
  corners_[bridge].after = hole;
  corners_[hole].before = bridge;
}

// Whether the way from a to b starts inside the ring. Where the ring turns left at a, b must lie
// between both neighbours; where it turns right, the inner side of one is enough.
bool CutFaces::SeesInwards(int a, int b) const {
  int before = corners_[a].before, after = corners_[a].after;
  return Area(before, a, after) > 0 ? Area(a, b, after) <= 0 && Area(a, before, b) <= 0
                                    : Area(a, b, before) > 0 || Area(a, after, b) > 0;
}

// The corner that a hole's leftmost corner sees on its left.
int CutFaces::FindBridge(int hole, int outline) const {
  const Point& h = corners_[hole].at;
  int best = -1, corner = outline;
  double x = -1e30;
  do {
    const Point &a = corners_[corner].at, &b = corners_[corners_[corner].after].at;
    // Only sides that go down have their matter towards +x, where the hole lies. The nearest
    // crossing is kept.
    if (h.y <= a.y && h.y >= b.y && a.y != b.y) {
      double crossing = a.x + (h.y - a.y) * (b.x - a.x) / (b.y - a.y);
      if (crossing <= h.x && crossing > x) {
        x = crossing;
        best = a.x < b.x ? corner : corners_[corner].after;
        if (crossing == h.x) return best;
      }
    }
    corner = corners_[corner].after;
  } while (corner != outline);
  if (best < 0) return -1;
  // Corners between it and the hole hide it: the one of least slope is seen.
  const Point m = corners_[best].at;
  const int stop = best;
  double least = 1e30;
  corner = stop;
  do {
    const Point& p = corners_[corner].at;
    if (h.x >= p.x && p.x >= m.x && h.x != p.x &&
        IsIn(h.y < m.y ? h.x : x, h.y, m.x, m.y, h.y < m.y ? x : h.x, h.y, p.x, p.y)) {
      double slope = std::abs(h.y - p.y) / (h.x - p.x);
      if (SeesInwards(corner, hole) && (slope < least || (slope == least && p.x > corners_[best].at.x))) {
        best = corner;
        least = slope;
      }
    }
    corner = corners_[corner].after;
  } while (corner != stop);
  return best;
}

// The later passes take corners that rounding has made doubtful.
bool CutFaces::IsEar(int b, int pass) const {
  int a = corners_[b].before, c = corners_[b].after;
  if (Area(a, b, c) <= (pass ? -kNothing : kNothing)) return false;
  if (pass > 1) return true;
  const Corner &x = corners_[a], &y = corners_[b], &z = corners_[c];
  double left = std::min({x.at.x, y.at.x, z.at.x}), right = std::max({x.at.x, y.at.x, z.at.x}),
         low = std::min({x.at.y, y.at.y, z.at.y}), high = std::max({x.at.y, y.at.y, z.at.y});
  // Twins from a slit share a point number and don't block the ear. Of the others, only corners
  // that turn right or run flat need the test, since a ring that reaches into the triangle brings
  // such a corner along.
  for (int i = z.after; i != a; i = corners_[i].after) {
    const Corner& p = corners_[i];
    if (p.at.x < left || p.at.x > right || p.at.y < low || p.at.y > high) continue;
    if (p.point == x.point || p.point == y.point || p.point == z.point) continue;
    if (IsIn(x.at.x, x.at.y, y.at.x, y.at.y, z.at.x, z.at.y, p.at.x, p.at.y) &&
        Area(p.before, i, p.after) <= 0)
      return false;
  }
  return true;
}

void CutFaces::CutEars(int ear, int matter) {
  // A full round without an ear weakens the test by one step. The last pass cuts without asking,
  // so the loop is sure to end.
  constexpr int kLastPass = 3;
  int stop = ear, pass = 0;
  while (corners_[ear].before != corners_[ear].after) {
    int before = corners_[ear].before, after = corners_[ear].after;
    if (pass < kLastPass && !IsEar(ear, pass)) {
      ear = after;
      if (ear == stop) ++pass;
      continue;
    }
    int a = corners_[before].point, b = corners_[ear].point, c = corners_[after].point;
    if (a != b && b != c && a != c && Area(before, ear, after) > -1e-6)
      triangles_.push_back({{a, b, c}, matter});
    corners_[before].after = after;
    corners_[after].before = before;
    // Skipping a corner spreads the cuts instead of making a fan. The square 0 1 2 3 gives 3 0 1,
    // then 1 2 3.
    ear = stop = corners_[after].after;
    if (pass < kLastPass) pass = 0;
  }
}

}  // namespace Toolkit
