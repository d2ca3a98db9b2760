/*
 * Splits a mesh by a plane into two halves and closes them with new faces. Cut measures the
 * vertices, welds them by place and finds the loose things; Divide then hands whole triangles to a
 * half and has Split cut the others. Cut triangles leave lines in faces_, which AddFaces turns
 * into triangles for both halves. The steps pass their results on in members that Cut sets anew,
 * so their order matters and a cutter can do only one cut at a time.
 */
#include "toolkit/food/MeshCutter.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <functional>

#include "toolkit/food/FoodMap.h"

using namespace engine;

namespace Toolkit {

static constexpr int kAbove = 0, kBelow = 1;

// Only a normal whose x is greater than both other parts gives a cut that isn't horizontal. For
// the horizontal ones offset.x goes from 0.005 to 0.505, half a texture further.
CutLook CutLook::OfFood(const Bounds& whole, const Vector3& normal) {
  CutLook look;
  look.whole = whole;
  look.horizontal = std::abs(normal.x) <= std::max(std::abs(normal.y), std::abs(normal.z));
  if (look.horizontal) look.offset.x += 0.5f;
  return look;
}

// --- Numbers by pairs

void MeshCutter::PairTable::Clear(size_t expected) {
  // A power of two, so that a mask can wrap the search, and roomy enough that it soon meets a free
  // entry.
  size_t size = 64;
  while (size < expected * 2) size *= 2;
  entries_.assign(size, {UINT64_MAX, -1});
  count_ = 0;
}

// The order of the pair counts, so callers sort it where both orders mean the same. The reference
// holds only until the next call, which may move the entries.
int& MeshCutter::PairTable::At(int a, int b) {
  if (count_ * 2 > entries_.size()) {
    std::vector<Entry> old = std::move(entries_);
    Clear(old.size());
    for (const Entry& entry : old)
      if (entry.key != UINT64_MAX)
        At(static_cast<int>(entry.key >> 32), static_cast<int>(entry.key)) = entry.value;
  }
  uint64_t key = static_cast<uint64_t>(static_cast<uint32_t>(a)) << 32 | static_cast<uint32_t>(b);
  size_t mask = entries_.size() - 1, at = (key * 0x9E3779B97F4A7C15) >> 32 & mask;
  while (entries_[at].key != key && entries_[at].key != UINT64_MAX) at = (at + 1) & mask;
  if (entries_[at].key == UINT64_MAX) {
    entries_[at].key = key;
    ++count_;
  }
  return entries_[at].value;
}

// --- The vertices

// On which side each vertex lies. None lies on the plane: that would leave triangles without an area.
bool MeshCutter::Measure(const Vector3& normal, float reach) {
  constexpr float kNearest = 2e-5f;
  distances_.resize(mesh_->positions.size());
  bool any[2] = {};
  for (size_t i = 0; i < distances_.size(); ++i) {
    float distance = Dot(normal, mesh_->positions[i]) - reach;
    // What is too near counts as above, even from just below: -0.00001 becomes 0.00002. So no
    // distance is 0, and the share of a crossed edge never divides by 0.
    distances_[i] = std::abs(distance) < kNearest ? kNearest : distance;
    any[distances_[i] > 0 ? kAbove : kBelow] = true;
  }
  return any[kAbove] && any[kBelow];
}

// Corners at one place count as one, whatever their normals and colours.
void MeshCutter::Weld() {
  const std::vector<Vector3>& places = mesh_->positions;
  size_t size = 64;
  while (size < places.size() * 2) size *= 2;
  table_.assign(size, -1);
  same_.resize(places.size());
  for (size_t i = 0; i < places.size(); ++i) {
    Vector3 place = places[i] + Vector3();  // no negative zeros
    uint32_t bits[3];
    std::memcpy(bits, &place, sizeof(bits));
    size_t hash = bits[0] * 73856093u ^ bits[1] * 19349663u ^ bits[2] * 83492791u;
    size_t at = (hash ^ hash >> 15) & (size - 1);
    while (table_[at] >= 0 && !(places[table_[at]] == place)) at = (at + 1) & (size - 1);
    if (table_[at] < 0) table_[at] = static_cast<int>(i);
    same_[i] = table_[at];
  }
}

// Small things on the skin go whole to the side of their middle.
void MeshCutter::FindLoose() {
  // Joins vertices into groups by the loose triangles between them: loose_ leads from a vertex
  // towards the top of its group, which leads to itself. Vertices are joined by number, not by
  // place, so things without common vertices stay apart.
  const std::vector<uint32_t>& seen = mesh_->triangles[0];
  hasLoose_ = hasWalls_ && std::any_of(mesh_->uv.begin(), mesh_->uv.end(), &FoodMap::IsLoose);
  if (!hasLoose_) return;
  loose_.resize(mesh_->positions.size());
  for (size_t i = 0; i < loose_.size(); ++i) loose_[i] = static_cast<int>(i);
  auto first = [&](uint32_t corner) {
    int at = static_cast<int>(corner);
    while (loose_[at] != at) at = loose_[at] = loose_[loose_[at]];
    return at;
  };
  for (size_t i = 0; i + 2 < seen.size(); i += 3) {
    if (!FoodMap::IsLoose(mesh_->uv[seen[i]])) continue;
    int thing = first(seen[i]);
    for (size_t k = 1; k < 3; ++k) loose_[first(seen[i + k])] = thing;
  }
  looseSides_.assign(loose_.size(), 0);
  for (size_t i = 0; i < loose_.size(); ++i) {
    // Now each vertex names its top directly, and the distances of the group add up there. With
    // -0.1, 0.2 and 0.2 the sum is 0.3, so the whole thing goes above.
    loose_[i] = first(static_cast<uint32_t>(i));
    looseSides_[loose_[i]] += distances_[i];
  }
}

// Loose corners of one group get the same answer, so a triangle of three such corners isn't split.
bool MeshCutter::IsAbove(int submesh, int corner) const {
  bool isLoose = hasLoose_ && submesh == 0 && FoodMap::IsLoose(mesh_->uv[corner]);
  return (isLoose ? looseSides_[loose_[corner]] : distances_[corner]) > 0;
}

uint32_t MeshCutter::Copied(int half, int corner) {
  int& copy = copies_[half][corner];
  if (copy >= 0) return static_cast<uint32_t>(copy);
  MeshLists& to = *halves_[half];
  copy = static_cast<int>(to.positions.size());
  to.positions.push_back(mesh_->positions[corner]);
  to.normals.push_back(mesh_->normals[corner]);
  to.uv.push_back(mesh_->uv[corner]);
  if (!mesh_->colors.empty()) to.colors.push_back(mesh_->colors[corner]);
  return static_cast<uint32_t>(copy);
}

// --- The triangles

// Where the plane crosses the edge; one place for all triangles around it.
int MeshCutter::PointBetween(int a, int b) {
  // Welded numbers in rising order give both triangles at an edge the same entry and share, even
  // where their vertices differ in normal or texture. Swapping a and b too keeps their depths in
  // step with the share.
  int x = same_[a], y = same_[b];
  if (x > y) {
    std::swap(x, y);
    std::swap(a, b);
  }
  int& point = pointsOfEdges_.At(x, y);
  // Counted from x: distances of 0.03 and -0.01 give 0.03 / 0.04, which is 0.75 of the way to y.
  float share = distances_[x] / (distances_[x] - distances_[y]);
  if (point < 0) {
    Vector3 place = Lerp(mesh_->positions[x], mesh_->positions[y], share);
    point = faces_.AddPoint(Dot(place, right_), Dot(place, up_));
    points_.push_back({place, -1});
  }
  if (points_[point].depth < 0 && hasWalls_) {
    float from = FoodMap::DepthOf(mesh_->uv[a]), to = FoodMap::DepthOf(mesh_->uv[b]);
    if (from >= 0 && to >= 0) points_[point].depth = LerpUnclamped(from, to, share);
  }
  return point;
}

// The corner that stands there in a half.
uint32_t MeshCutter::Between(int half, int a, int b, int point) {
  // Here the vertices' own numbers are the key, not the welded ones, so corners at a seam keep
  // their own normals, colours and texture.
  if (a > b) std::swap(a, b);
  int& corner = cornersOfEdges_[half].At(a, b);
  if (corner >= 0) return static_cast<uint32_t>(corner);
  float share = distances_[a] / (distances_[a] - distances_[b]);
  MeshLists& to = *halves_[half];
  corner = static_cast<int>(to.positions.size());
  if (mesh_->uv[a].x < 0) wallEnds_[half].emplace_back(static_cast<uint32_t>(corner), point);
  to.positions.push_back(points_[point].place);
  to.normals.push_back(Lerp(mesh_->normals[a], mesh_->normals[b], share).Normalized());
  // A wall keeps the x of its first corner, since an x below 0 is what marks it as a wall; only y
  // is blended.
  Vector2 from = mesh_->uv[a], until = mesh_->uv[b];
  to.uv.push_back(from.x < 0 ? Vector2(from.x, LerpUnclamped(from.y, until.y, share))
                             : Lerp(from, until, share));
  if (!mesh_->colors.empty())
    to.colors.push_back(Color32(Lerp(Color(mesh_->colors[a]), Color(mesh_->colors[b]), share)));
  return static_cast<uint32_t>(corner);
}

void MeshCutter::Split(int submesh, const int (&corners)[3], int lone, bool loneAbove) {
  int top = corners[lone], next = corners[(lone + 1) % 3], last = corners[(lone + 2) % 3];
  int toNext = PointBetween(top, next), toLast = PointBetween(last, top);
  // What the triangle encloses lies on the left of its line.
  int from = loneAbove ? toNext : toLast, to = loneAbove ? toLast : toNext;
  if (!hasWalls_) {
    faces_.AddLine(from, to, FoodMap::kGrain);
  } else if (mesh_->uv[top].x < 0) {
    // A wall parts two matters, so it gives its line twice, once in each direction, and each
    // matter has the line on its own left.
    FoodMap::Sides sides = FoodMap::SidesOf(mesh_->uv[top]);
    faces_.AddLine(from, to, sides.back);
    faces_.AddLine(to, from, sides.front);
  } else {
    faces_.AddLine(from, to, FoodMap::MatterOf((mesh_->uv[top] + mesh_->uv[next] + mesh_->uv[last]) / 3));
  }
  if (!halves_[0]) return;
  int mine = loneAbove ? kAbove : kBelow, other = 1 - mine;
  std::vector<uint32_t>& toMine = halves_[mine]->triangles[submesh];
  std::vector<uint32_t>& toOther = halves_[other]->triangles[submesh];
  toMine.insert(toMine.end(),
                {Copied(mine, top), Between(mine, top, next, toNext), Between(mine, last, top, toLast)});
  // Around this four-sided piece the order is a, b, d, c; both triangles run that way, so the old
  // winding stays.
  uint32_t a = Between(other, top, next, toNext), b = Copied(other, next),
           c = Between(other, last, top, toLast), d = Copied(other, last);
  toOther.insert(toOther.end(), {a, b, c, c, b, d});
}

void MeshCutter::Divide(int submesh) {
  const std::vector<uint32_t>& list = mesh_->triangles[submesh];
  for (size_t i = 0; i + 2 < list.size(); i += 3) {
    int corners[3];
    bool above[3];
    for (int k = 0; k < 3; ++k) {
      corners[k] = static_cast<int>(list[i + k]);
      above[k] = IsAbove(submesh, corners[k]);
    }
    if (above[0] != above[1] || above[1] != above[2]) {
      int lone = above[0] == above[1] ? 2 : above[1] == above[2] ? 0 : 1;
      Split(submesh, corners, lone, above[lone]);
    } else if (halves_[0]) {
      int half = above[0] ? kAbove : kBelow;
      for (int corner : corners) halves_[half]->triangles[submesh].push_back(Copied(half, corner));
    }
  }
}

// --- The new faces

Vector2 MeshCutter::PictureAt(Vector3 place, const CutLook& look) const {
  Vector3 low = look.whole.Min(), size = look.whole.Size();
  auto share = [&](int axis) {
    // Without size along an axis the middle is taken, as there is nothing to divide by. With low 0
    // and size 2 the place 0.5 gives 0.25; under OfFood's offset for horizontal cuts that becomes
    // 0.505 + 0.25 * 0.49 = 0.6275.
    return size[axis] > 0 ? Clamp((place[axis] - low[axis]) / size[axis], 0.0f, 1.0f) : 0.5f;
  };
  // A cut that faces the viewer has no depth.
  bool facing = std::abs(Cross(right_, up_).z) > 0.71f;
  Vector2 at(look.horizontal ? share(0) : share(1), share(facing ? 1 : 2));
  if (look.flipped) std::swap(at.x, at.y);
  return look.offset + Vector2(at.x * look.size.x, at.y * look.size.y);
}

void MeshCutter::AddFacePoint(int half, int point, int matter, const Vector3& normal, const CutLook& look) {
  // One corner for each point and matter, since matters that meet at a point need different
  // texture places there.
  int& corner = cornersOfFaces_[half].At(point, matter);
  MeshLists& to = *halves_[half];
  if (corner < 0) {
    corner = static_cast<int>(to.positions.size());
    Vector3 outwards = half == kAbove ? normal * -1 : normal;
    // Lift goes out of the half and recess into it: 0.02 and 0.005 leave the corner 0.015 outside
    // the plane.
    to.positions.push_back(points_[point].place + outwards * (points_[point].lift - look.recess));
    to.normals.push_back(outwards);
    to.uv.push_back(matter == FoodMap::kGrain
                        ? PictureAt(points_[point].place, look)
                        : FoodMap::InColumn(matter, std::max(points_[point].depth, 0.0f)));
    if (!mesh_->colors.empty()) to.colors.push_back({0, 0, 0, 0});
  }
  to.triangles[0].push_back(static_cast<uint32_t>(corner));
}

void MeshCutter::AddFaces(const Vector3& normal, const CutLook& look) {
  for (PairTable& table : cornersOfFaces_) table.Clear(points_.size());
  // Without walls, or with a single loop, a fan around the middle is enough; otherwise the walls
  // inside the face have to rise with it.
  if (look.bulge != 0 && (!hasWalls_ || faces_.Trace().size() == 1)) return AddCones(normal, look);
  const std::vector<CutFaces::Triangle>& triangles = faces_.Fill();
  // This comes before the corners are made, since AddFacePoint reads the lift only when it makes
  // one.
  if (look.bulge != 0) LiftMiddle(triangles, normal, look.bulge);
  for (const auto& [p, matter] : triangles) {
    for (int corner : {0, 2, 1}) AddFacePoint(kAbove, p[corner], matter, normal, look);
    for (int corner : {0, 1, 2}) AddFacePoint(kBelow, p[corner], matter, normal, look);
  }
}

// Each face of one matter rises to its middle.
void MeshCutter::AddCones(const Vector3& normal, const CutLook& look) {
  for (const CutFaces::Loop& loop : std::vector(faces_.Trace())) {
    // The mean of the loop's points gets the whole bulge, while the points themselves keep a lift
    // of 0.
    FacePoint middle{{}, 0, look.bulge};
    float share = 1 / static_cast<float>(loop.points.size());
    for (int point : loop.points) {
      middle.place += points_[point].place * share;
      middle.depth += points_[point].depth * share;
    }
    int centre = static_cast<int>(points_.size());
    points_.push_back(middle);
    for (size_t i = 0; i < loop.points.size(); ++i) {
      int a = loop.points[i], b = loop.points[(i + 1) % loop.points.size()];
      for (int point : {a, centre, b}) AddFacePoint(kAbove, point, loop.matter, normal, look);
      for (int point : {a, b, centre}) AddFacePoint(kBelow, point, loop.matter, normal, look);
    }
  }
}

// Measures to the nearest place between the two ends, not on the endless line; a line without
// length counts as its start.
static float DistanceToLine(const Vector3& point, const Vector3& from, const Vector3& to) {
  Vector3 way = to - from;
  float length = way.SqrLength();
  return Distance(point, from + way * (length > 0 ? Clamp01(Dot(point - from, way) / length) : 0));
}

// Where matters meet the face rises with its distance from the rim, and the walls between them with it: so it
// stays closed when it is cut again.
void MeshCutter::LiftMiddle(const std::vector<CutFaces::Triangle>& triangles, const Vector3& normal,
                            float bulge) {
  PairTable sides;  // 0: only one triangle has it
  sides.Clear(triangles.size() * 2);
  auto eachSide = [&](auto&& look) {
    for (const CutFaces::Triangle& one : triangles)
      for (size_t i = 0; i < 3; ++i) look(one.points[i], one.points[(i + 1) % 3]);
  };
  // Neighbours run along their common side in opposite directions, so the pair is sorted. A new
  // entry is -1: the first triangle makes it 0, the second 1, and what is still 0 is rim.
  eachSide([&](int a, int b) { ++sides.At(std::min(a, b), std::max(a, b)); });
  std::vector<std::pair<int, int>> rim;
  eachSide([&](int a, int b) {
    if (sides.At(std::min(a, b), std::max(a, b)) == 0) rim.emplace_back(a, b);
  });
  float farthest = 0;
  for (FacePoint& point : points_) {
    point.lift = 1e9f;
    for (auto [a, b] : rim)
      point.lift = std::min(point.lift, DistanceToLine(point.place, points_[a].place, points_[b].place));
    farthest = std::max(farthest, point.lift);
  }
  // The farthest point gets the whole bulge and the rim nothing: with a bulge of 0.1 and a
  // farthest distance of 0.5, a point at 0.25 rises by 0.05. Without a rim, or with every point on
  // it, the face stays flat.
  for (FacePoint& point : points_) point.lift *= farthest > 1e-5f && !rim.empty() ? bulge / farthest : 0;
  // These corners already stand in the halves, so they are moved here by the lift that
  // AddFacePoint will give the face.
  for (int half : {kAbove, kBelow})
    for (auto [corner, point] : wallEnds_[half])
      halves_[half]->positions[corner] +=
          normal * (half == kAbove ? -points_[point].lift : points_[point].lift);
}

// --- The cuts

bool MeshCutter::Cut(const MeshLists& mesh, const Vector3& direction, float reach, const CutLook& look,
                     MeshLists& above, MeshLists& below) {
  // The halves must be other lists than the mesh, which is still read after they are emptied.
  mesh_ = &mesh;
  float length = direction.Length();
  if (length < 1e-5f || !std::isfinite(length) || !std::isfinite(reach)) return false;
  // The reach is divided by the same length: (0, 2, 0) with 3 means the plane at y = 1.5.
  Vector3 normal = direction / length;
  if (!Measure(normal, reach / length)) return false;
  hasWalls_ = mesh.triangles.size() > 1;
  // The second axis serves normals close to z, where the cross product with z would come near
  // zero.
  right_ = Cross(normal, std::abs(normal.z) < 0.9f ? Vector3(0, 0, 1) : Vector3(0, 1, 0)).Normalized();
  up_ = Cross(normal, right_);
  Weld();
  FindLoose();
  faces_.Clear();
  points_.clear();
  pointsOfEdges_.Clear(1000);
  halves_[kAbove] = &above;
  halves_[kBelow] = &below;
  for (int half : {kAbove, kBelow}) {
    *halves_[half] = {};
    halves_[half]->triangles.resize(mesh.triangles.size());
    copies_[half].assign(mesh.positions.size(), -1);
    cornersOfEdges_[half].Clear(1000);
    wallEnds_[half].clear();
  }
  // All submeshes leave their lines before the faces are filled, since the lines of the walls part
  // the matters.
  for (size_t submesh = 0; submesh < mesh.triangles.size(); ++submesh) Divide(static_cast<int>(submesh));
  if (look.fill) AddFaces(normal, look);
  return true;
}

}  // namespace Toolkit
