/*
 * Cuts a food's mesh across x and keeps what the plane meets in a form that fits any outline.
 * CutAcross gives walls, lines between two matters; the constructor picks the skin and a middle
 * from them, and AddRing or AddSpot turns the others into shares of the way from that middle to
 * the skin. MatterOf gathers the colours meanwhile, and rings, spots and drawn lines name them by
 * their index. DrawInto then multiplies the shares by the size of the new outline, and needs the
 * rings sorted from the outside in.
 */
#include "modules/Rollmira/shaping/FoodSection.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <map>
#include <numeric>

#include "toolkit/food/FoodMap.h"

using namespace engine;
using Toolkit::Cooking;
using Toolkit::FoodMap::kAir;

namespace Rollmira {

// --- What the plane meets

// A little beside the middle: many a seed lies there.
static constexpr float kBeside = 0.1f;

// Triangles of list 0 count as skin, between air and matter 0; those of the other lists carry
// their two sides in their uv. Pieces with the same pair of sides are gathered first, then split
// into connected lines.
std::vector<FoodSection::Wall> FoodSection::CutAcross(const Mesh& mesh) {
  Bounds box = mesh.BoundsOfPositions();
  float plane = box.center.x + kBeside * box.extents.x + 0.00037f;
  std::map<std::pair<int, int>, Wall> walls;
  for (size_t list = 0; list < mesh.triangles.size(); ++list) {
    const std::vector<uint32_t>& corners = mesh.triangles[list];
    for (size_t i = 0; i + 2 < corners.size(); i += 3) {
      std::vector<Vector2> found;
      for (size_t k = 0; k < 3; ++k) {
        Vector3 a = mesh.positions[corners[i + k]], b = mesh.positions[corners[i + (k + 1) % 3]];
        // A corner right on the plane counts as beyond it, so a triangle is crossed at two edges
        // or at none. It also keeps b.x - a.x from being zero below.
        if ((a.x < plane) == (b.x < plane)) continue;
        if (a.x > b.x) std::swap(a, b);  // the same place for both triangles at an edge
        Vector3 at = a + (b - a) * ((plane - a.x) / (b.x - a.x));
        found.emplace_back(at.z, at.y);
      }
      // Where the plane just touches a corner, both places are the same and the piece would have
      // no length.
      if (found.size() != 2 || found[0] == found[1]) continue;
      Vector2 uv = mesh.uv[corners[i]];
      if (list == 0 && Toolkit::FoodMap::IsLoose(uv)) continue;
      Toolkit::FoodMap::Sides sides{kAir, 0};
      if (list > 0) sides = Toolkit::FoodMap::SidesOf(uv);
      Wall& wall = walls[{sides.front, sides.back}];
      wall.front = sides.front;
      wall.back = sides.back;
      // Overwritten by each triangle of the wall, so the depth of the last one stays.
      wall.depth = list > 0 ? uv.y : 0;
      wall.pieces.emplace_back(found[0], found[1]);
    }
  }
  std::vector<Wall> all;
  for (const auto& [sides, wall] : walls)
    for (Wall& one : InOnePieceEach(wall)) all.push_back(std::move(one));
  return all;
}

// Joins pieces that share an end, then gives each connected group a wall of its own. Two seeds of
// the same matter arrive here as one wall and leave as two.
std::vector<FoodSection::Wall> FoodSection::InOnePieceEach(const Wall& wall) {
  std::vector<size_t> owner(wall.pieces.size());
  std::iota(owner.begin(), owner.end(), 0);
  // Finds the piece that stands for the group, and shortens the way there for later calls.
  auto find = [&](size_t i) {
    while (owner[i] != i) i = owner[i] = owner[owner[i]];
    return i;
  };
  struct End {
    size_t piece;
    int count;
  };
  std::map<std::pair<int, int>, End> ends;
  for (size_t i = 0; i < wall.pieces.size(); ++i)
    for (Vector2 end : {wall.pieces[i].first, wall.pieces[i].second}) {
      constexpr float kFine = 4096;
      // Ends are compared on a grid of 1/4096, as rounding may part them a little: 0.5 and 0.50001
      // both land on 2048.
      std::pair<int, int> place(RoundToInt(end.x * kFine), RoundToInt(end.y * kFine));
      auto [known, isNew] = ends.try_emplace(place, End{i, 0});
      ++known->second.count;
      if (!isNew) owner[find(i)] = find(known->second.piece);
    }
  std::map<size_t, Wall> parts;
  for (size_t i = 0; i < wall.pieces.size(); ++i) {
    Wall& part = parts[find(i)];
    part.front = wall.front;
    part.back = wall.back;
    part.depth = wall.depth;
    part.pieces.push_back(wall.pieces[i]);
  }
  // In a closed line each end is met by two pieces. An end that was counted once is loose, so its
  // whole part is open.
  for (const auto& [place, end] : ends)
    if (end.count == 1) parts[find(end.piece)].isOpen = true;
  std::vector<Wall> all;
  for (auto& [first, part] : parts) all.push_back(std::move(part));
  return all;
}

static Vector2 Way(int index, int count) {
  float angle = 2 * kPi * static_cast<float>(index) / static_cast<float>(count);
  return {std::cos(angle), std::sin(angle)};
}

// The mean of the ends, whatever the length of the pieces: many short ones pull it towards them.
// There must be at least one piece.
Vector2 FoodSection::Wall::Middle() const {
  Vector2 sum;
  for (const auto& [from, to] : pieces) sum += from + to;
  return sum / (2 * static_cast<float>(pieces.size()));
}

// Says to how many sides it stands.
int FoodSection::ReachOf(const Wall& wall, Vector2 middle, Reach& reach) {
  // Sends a ray from the middle to each of the 64 sides and keeps the farthest hit. A side without
  // a hit stays 0, so a result of kWays means that the wall goes all around.
  int found = 0;
  reach.fill(0);
  for (int i = 0; i < kWays; ++i) {
    Vector2 way = Way(i, kWays);
    float& farthest = reach[static_cast<size_t>(i)];
    for (const auto& [from, to] : wall.pieces) {
      Vector2 a = from - middle, along = to - from;
      float turned = Cross(way, along);
      if (std::abs(turned) < 1e-9f) continue;
      // Solves middle + way * distance = from + along * share. With way (1, 0), a (2, -1) and
      // along (0, 2), turned is 2, the distance 4 / 2 = 2 and the share 1 / 2: hit halfway along
      // the piece.
      float distance = Cross(a, along) / turned, share = Cross(a, way) / turned;
      // The small margin keeps a ray from slipping through the joint of two pieces.
      if (distance > 0 && share >= -0.001f && share <= 1.001f) farthest = std::max(farthest, distance);
    }
    found += farthest > 0;
  }
  return found;
}

float FoodSection::At(const Reach& reach, Vector2 way) {
  // The length of the way doesn't matter, just its angle. Straight up is place 16 of 64; straight
  // down is -16, which the index below wraps to 48.
  float place = std::atan2(way.y, way.x) / (2 * kPi) * kWays;
  float low = std::floor(place);
  auto index = [](float at) { return static_cast<size_t>((static_cast<int>(at) + 2 * kWays) % kWays); };
  return Lerp(reach[index(low)], reach[index(low + 1)], place - low);
}

// --- What it is made of

static Color32 ColorAt(const Toolkit::FoodMesh& look, Cooking cooking, Vector2 uv) {
  const Texture& picture = *look.Look(cooking);
  Color32 color = picture.Pixel(static_cast<int>(uv.x * static_cast<float>(picture.Width())),
                                static_cast<int>(uv.y * static_cast<float>(picture.Height())));
  color.a = 255;
  return color;
}

// Fried food stays fried.
int FoodSection::MatterOf(const FoodInstance& food, int matter, float depth) {
  // Gives the index in `matters` of the colour found there, and adds it if nothing alike is known
  // yet. When the list is full, a new colour gets the last index instead.
  constexpr size_t kMost = 15;
  const Toolkit::FoodMesh& look = *food.Look();
  Vector2 uv = Toolkit::FoodMap::InColumn(matter, depth);
  Color32 raw, cooked;
  // The grain takes its colour straight from the matter, the same raw and cooked, so frying
  // doesn't change it here.
  if (matter == Toolkit::FoodMap::kGrain) {
    const Toolkit::FoodColors& colors = look.Colors();
    raw = cooked = colors.matters[static_cast<size_t>(colors.grained)].color;
  } else {
    raw = ColorAt(look, Cooking::kRaw, uv);
    cooked = ColorAt(look, Cooking::kFried, uv);
  }
  Color32 now(Lerp(Color(raw), Color(cooked), food.friedFactor));
  // The differences of the three channels are added up: (200, 100, 50) and (203, 102, 53) are 8
  // apart and count as one matter.
  auto alike = [&](const Matter& one) {
    return std::abs(one.color.r - now.r) + std::abs(one.color.g - now.g) + std::abs(one.color.b - now.b) < 9;
  };
  auto known = std::find_if(matters.begin(), matters.end(), alike);
  if (known != matters.end()) return static_cast<int>(known - matters.begin());
  if (matters.size() < kMost) matters.push_back({now, cooked});
  return static_cast<int>(matters.size()) - 1;
}

FoodSection::FoodSection(const FoodInstance& food) {
  std::vector<Wall> walls = CutAcross(*food.Look());
  Vector2 middle;
  float widest = 0;
  const Wall* skin = nullptr;
  for (const Wall& wall : walls) {
    if (wall.front != kAir) continue;
    Bounds box(Vector3(wall.pieces.front().first), {});
    for (const auto& [from, to] : wall.pieces) box.Encapsulate(Vector3(to));
    Reach reach;
    // The skin is the largest wall towards the air that can be seen on all sides from the middle
    // of its box. This also means that no entry of skin_ is 0, and the shares are divided by
    // those.
    if (box.Size().Length() <= widest || ReachOf(wall, box.center.XY(), reach) < kWays) continue;
    widest = box.Size().Length();
    middle = box.center.XY();
    skin_ = reach;
    skin = &wall;
  }
  // Comes before the other calls, so that it gets index 0, which DrawInto gives to the outline. It
  // also stands before the return: a food without a skin still has one matter to show.
  MatterOf(food, 0, 0.02f);
  if (!skin) return;
  // Stripes that end at a face bend around the innermost.
  size_t fewest = std::numeric_limits<size_t>::max();
  // The open wall with the fewest pieces passes for the innermost. Its middle is taken only if the
  // skin is seen whole from there, and skin_ is measured anew, as shares must start from the same
  // middle.
  for (const Wall& wall : walls) {
    Reach reach;
    if (!wall.isOpen || wall.front == kAir || wall.pieces.size() >= fewest ||
        ReachOf(*skin, wall.Middle(), reach) < kWays)
      continue;
    fewest = wall.pieces.size();
    middle = wall.Middle();
    skin_ = reach;
  }
  for (Wall& wall : walls) {
    if (wall.front == kAir || wall.back == kAir) continue;
    // From here on front and back are indexes into `matters`, no longer the numbers from the mesh.
    // If both sides get the same index there is no line to see.
    wall.front = MatterOf(food, wall.front, wall.depth);
    wall.back = MatterOf(food, wall.back, wall.depth + 0.04f);
    if (wall.front == wall.back) continue;
    AddRing(wall, middle);
  }
  std::sort(rings_.begin(), rings_.end(), [](const Ring& a, const Ring& b) {
    return std::accumulate(a.reach.begin(), a.reach.end(), 0.f) >
           std::accumulate(b.reach.begin(), b.reach.end(), 0.f);
  });
  std::sort(spots_.begin(), spots_.end(), [](const Spot& a, const Spot& b) { return a.size > b.size; });
}

void FoodSection::Smooth(Reach& reach) {
  for (int pass = 0; pass < 3; ++pass) {
    // Each pass reads from a copy, otherwise a side would mix with neighbours that are already
    // smoothed. A lone 1 among zeros becomes 0.25, 0.5, 0.25.
    Reach before = reach;
    for (size_t i = 0; i < kWays; ++i)
      reach[i] = (before[(i + kWays - 1) % kWays] + 2 * before[i] + before[(i + 1) % kWays]) / 4;
  }
}

void FoodSection::AddRing(const Wall& wall, Vector2 middle) {
  Ring ring{{}, wall.back, wall.front, wall.depth};
  int sides = ReachOf(wall, middle, ring.reach);
  // A closed wall must go around the middle on all 64 sides, an open one on 16 at least. Whatever
  // does less lies beside the middle and is tried as a spot.
  if (sides < (wall.isOpen ? kWays / 4 : kWays)) return AddSpot(wall, middle);
  // A reach of 0.6 where the skin is at 0.8 becomes 0.75. Sides that the wall doesn't reach get 1,
  // so an open stripe runs out to the skin there.
  for (size_t i = 0; i < kWays; ++i)
    ring.reach[i] = ring.reach[i] > 0 ? std::min(ring.reach[i] / skin_[i], 1.f) : 1;
  Smooth(ring.reach);
  rings_.push_back(ring);
}

void FoodSection::AddSpot(const Wall& wall, Vector2 middle) {
  constexpr int kCorners = 12;
  constexpr float kOutmost = 0.96f;
  Vector2 own = wall.Middle();
  Reach reach;
  // A spot must be seen whole from its own middle, or its corners can't be measured.
  if (ReachOf(wall, own, reach) < kWays) return;
  Spot spot{{}, wall.back, wall.depth, 0};
  for (int i = 0; i < kCorners; ++i) {
    Vector2 way = Way(i, kCorners), place = own + way * At(reach, way) - middle;
    // A corner 0.3 from the middle, where the skin is at 0.6, has the share 0.5. One corner too
    // near the skin drops the whole spot.
    float share = place.Length() / At(skin_, place);
    if (share > kOutmost) return;
    spot.points.push_back(place.Normalized() * share);
    spot.size += At(reach, way);
  }
  spots_.push_back(std::move(spot));
}

// --- Into another outline

static bool IsWithin(Vector2 point, const std::vector<Vector2>& line) {
  bool within = false;
  for (size_t i = 0; i < line.size(); ++i) {
    Vector2 a = line[i], b = line[(i + 1) % line.size()];
    // A ray to the right changes sides at each edge it crosses. The first test also rules out
    // level edges, which would divide by zero.
    if ((a.y > point.y) != (b.y > point.y) && point.x < a.x + (b.x - a.x) * (point.y - a.y) / (b.y - a.y))
      within = !within;
  }
  return within;
}

// It lies in the last line that goes around it; none may cross it.
static bool FindRoom(const std::vector<FoodSection::Line>& lines, FoodSection::Line& spot) {
  for (const FoodSection::Line& line : lines) {
    auto count = std::count_if(spot.points.begin(), spot.points.end(),
                               [&](Vector2 point) { return IsWithin(point, line.points); });
    if (count == static_cast<std::ptrdiff_t>(spot.points.size()))
      spot.outside = line.inside;
    else if (count > 0 || IsWithin(line.points.front(), spot.points))
      return false;
  }
  // With the same matter on both sides it could not be seen. Below 0 no line went around it.
  return spot.outside >= 0 && spot.outside != spot.inside;
}

// The rings follow its corners. None is too thin to be seen, none meets the next.
std::vector<FoodSection::Line> FoodSection::DrawInto(const std::vector<Vector2>& outline) const {
  constexpr float kThinnest = 0.05f, kInnermost = 0.1f;
  std::vector<Line> lines{{outline}};
  Vector2 middle;
  for (Vector2 point : outline) middle += point / static_cast<float>(outline.size());
  std::vector<float> before(outline.size(), 1);
  for (const Ring& ring : rings_) {
    // Rings form a chain: each must begin in the matter where the last drawn line ended. Others
    // are passed over.
    if (ring.outside != lines.back().inside) continue;
    Line line{{}, ring.inside, ring.outside, ring.depth};
    std::vector<float> shares;
    for (size_t i = 0; i < outline.size(); ++i) {
      Vector2 way = outline[i] - middle;
      // A ring at 0.98 right below the outline is pushed in to 0.95. If this brings a corner under
      // kInnermost, the drawing of rings ends.
      shares.push_back(std::min(At(ring.reach, way), before[i] - kThinnest));
      line.points.push_back(middle + way * shares.back());
    }
    if (*std::min_element(shares.begin(), shares.end()) < kInnermost) break;
    before = std::move(shares);
    lines.push_back(std::move(line));
  }
  Wall around;
  for (size_t i = 0; i < outline.size(); ++i)
    around.pieces.emplace_back(outline[i], outline[(i + 1) % outline.size()]);
  Reach reach;
  if (ReachOf(around, middle, reach) < kWays) return lines;
  for (const Spot& spot : spots_) {
    Line line{{}, spot.inside, -1, spot.depth};
    // The point already holds its share, so a share of 0.5 where the outline reaches 0.8 lands 0.4
    // from the middle.
    for (Vector2 point : spot.points) line.points.push_back(middle + point * At(reach, point));
    // A spot that found room joins the lines, so a smaller one after it may lie inside it.
    if (FindRoom(lines, line)) lines.push_back(std::move(line));
  }
  return lines;
}

}  // namespace Rollmira
