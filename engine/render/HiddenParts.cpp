/*
 * Finds which parts of flat pictures are covered by solid ones drawn later, and cuts them away
 * before they cost any pixels. The constructor walks the draws from last to first and keeps for
 * every screen tile the nearest depth that solid pictures cover. FindSeen compares an earlier
 * picture with these depths and stores what is left as rectangles in clip space; Cover then adds
 * the picture itself if it is solid. Cut later clips an item's triangles to its rectangles. A tile
 * counts as covered only when the picture fills it completely, so doubtful tiles are drawn.
 */
#include "engine/render/HiddenParts.h"

#include <algorithm>
#include <limits>

#include "engine/render/ShaderSource.h"

namespace engine {

namespace {

constexpr int kTile = 32;
constexpr int kWorthwhile = 8;  // tiles; cutting less away costs more than drawing it
// Larger than every real depth, so an uncovered tile hides nothing.
constexpr float kNone = std::numeric_limits<float>::infinity();

// What is drawn before such an item may be seen where later ones are not.
bool WritesDepth(const DrawItem& item) {
  const Shader& shader = *item.material->GetShader();
  for (int i = 0; i < shader.PassCount(); ++i) {
    const ShaderState& write = shader.Pass(i).depthWrite;
    // A state taken from a property can't be known here, so it counts as writing.
    if (write.property >= 0 || write.value != 0) return true;
  }
  return false;
}

// Colours are rounded back to whole bytes: a quarter of the way from 10 to 20 is 12.5 and becomes
// 13.
JoinedVertex Between(const JoinedVertex& a, const JoinedVertex& b, float t) {
  auto mix = [t](auto from, auto to) { return from + (to - from) * t; };
  auto byte = [t](uint8_t from, uint8_t to) {
    return static_cast<uint8_t>(std::lround(from + (to - from) * t));
  };
  return {mix(a.position, b.position), mix(a.normal, b.normal), mix(a.uv, b.uv), mix(a.uv2, b.uv2),
          Color32(byte(a.color.r, b.color.r), byte(a.color.g, b.color.g), byte(a.color.b, b.color.b),
                  byte(a.color.a, b.color.a))};
}

struct Corner {
  JoinedVertex vertex;
  Vector2 at;  // in clip space
};

// Keeps what lies on the inner side of one edge.
void CutEdge(std::vector<Corner>& polygon, std::vector<Corner>& kept, bool vertical, float edge, float sign) {
  kept.clear();
  auto inside = [&](const Corner& c) { return ((vertical ? c.at.x : c.at.y) - edge) * sign; };
  for (size_t i = 0; i < polygon.size(); ++i) {
    const Corner &a = polygon[i], &b = polygon[(i + 1) % polygon.size()];
    float from = inside(a), to = inside(b);
    if (from >= 0) kept.push_back(a);
    if ((from < 0) != (to < 0)) {
      // The sides differ in sign here, so the divisor isn't zero. From -1 to 3 gives t = 0.25,
      // which is where the distance is 0.
      float t = from / (from - to);
      kept.push_back({Between(a.vertex, b.vertex, t), a.at + (b.at - a.at) * t});
    }
  }
  polygon.swap(kept);
}

}  // namespace

// A picture as it lies on the screen.
struct HiddenParts::Flat {
  Matrix4 toClip;
  float depth;
  int left, bottom, right, top;  // tiles that it touches
};

HiddenParts::HiddenParts(const std::vector<DrawItem>& items, const Viewpoint& at, const TileTurn* turn,
                         uint32_t firstDraw)
    : turn_(turn),
      firstDraw_(firstDraw),
      worldToClip_(at.projection * at.view),
      size_(at.viewport.Size()),
      seen_(items.size()) {
  // Rounded up, so that a strip at the edge gets a tile: 100 pixels make 4 columns.
  columns_ = (static_cast<int>(size_.x) + kTile - 1) / kTile;
  rows_ = (static_cast<int>(size_.y) + kTile - 1) / kTile;
  cover_.assign(static_cast<size_t>(columns_) * rows_, kNone);
  bool covered = false;
  // Backwards, because a picture can be hidden only by what is drawn after it.
  for (size_t i = items.size(); i-- > 0;) {
    const DrawItem& item = items[i];
    // Later pictures may fail the depth test against this item and leave gaps, so their cover is
    // forgotten before this item and those before it are looked at.
    if (covered && WritesDepth(item)) {
      std::fill(cover_.begin(), cover_.end(), kNone);
      covered = false;
    }
    Flat flat;
    if (item.picture == DrawItem::Picture::kNone || !MakeFlat(item, flat)) continue;
    if (covered || turn_) seen_[i] = FindSeen(i, flat);
    bool solid = item.picture == DrawItem::Picture::kSolid && item.clip == Rect() && item.texture;
    // A picture that is hidden altogether adds nothing to the cover, and a small one isn't worth
    // the work.
    if (solid && seen_[i].count != 0 && (flat.right - flat.left) * (flat.top - flat.bottom) >= kWorthwhile) {
      Cover(i, item, flat);
      covered = true;
    }
  }
}

bool HiddenParts::MakeFlat(const DrawItem& item, Flat& flat) const {
  flat.toClip = worldToClip_ * item.matrix;
  const Matrix4& m = flat.toClip;
  // The picture is flat when neither depth nor w changes along its x and y; then one depth holds
  // for all of it and clip space is a plain scaling of the mesh.
  float w = m.At(3, 3),
        tilt = std::fabs(m.At(2, 0)) + std::fabs(m.At(2, 1)) + std::fabs(m.At(3, 0)) + std::fabs(m.At(3, 1));
  if (w <= 0 || tilt > 1e-6f * w) return false;
  flat.depth = m.At(2, 3) / w;
  const Bounds& b = item.mesh->GetBounds();
  Vector2 center = m.Project(b.center).XY();
  // Absolute values give the box around a turned picture, which may be larger than the picture but
  // not smaller.
  Vector2 reach = {(std::fabs(m.At(0, 0)) * b.extents.x + std::fabs(m.At(0, 1)) * b.extents.y) / w,
                   (std::fabs(m.At(1, 0)) * b.extents.x + std::fabs(m.At(1, 1)) * b.extents.y) / w};
  // On a screen 640 pixels wide, clip 0 becomes tile 10. A picture beyond the right edge gets left
  // and right both 20, so it has no tiles and FindSeen calls it hidden.
  auto tile = [](float clip, float pixels) { return (Clamp(clip, -1.0f, 1.0f) + 1) / 2 * pixels / kTile; };
  flat.left = static_cast<int>(tile(center.x - reach.x, size_.x));
  flat.bottom = static_cast<int>(tile(center.y - reach.y, size_.y));
  flat.right = std::min(columns_, static_cast<int>(tile(center.x + reach.x, size_.x)) + 1);
  flat.top = std::min(rows_, static_cast<int>(tile(center.y + reach.y, size_.y)) + 1);
  return true;
}

HiddenParts::Seen HiddenParts::FindSeen(size_t index, const Flat& flat) {
  auto hidden = [&](int column, int row) {
    // Equal depth counts as hidden too, since the covering picture is drawn later. Tiles that Goes
    // refuses are treated the same way.
    return cover_[static_cast<size_t>(row) * columns_ + column] <= flat.depth || !Goes(index, column, row);
  };
  int count = 0, all = (flat.right - flat.left) * (flat.top - flat.bottom);
  bool must = false;
  for (int row = flat.bottom; row < flat.top; ++row)
    for (int column = flat.left; column < flat.right; ++column) {
      count += hidden(column, row);
      must = must || !Goes(index, column, row);
    }
  if (count == all) return {0, 0, true};
  // Few hidden tiles aren't worth the extra triangles, and kWhole says that nothing is cut. When
  // Goes has refused a tile, the picture is cut however few there are.
  if (count < kWorthwhile && !must) return {0, kWhole, true};

  // Tiles of a row that follow each other are one part, and so are rows that are alike.
  struct Run {
    int left, right, bottom, top;
  };
  std::vector<Run> runs;
  for (int row = flat.bottom; row < flat.top; ++row)
    for (int column = flat.left; column < flat.right; ++column) {
      if (hidden(column, row)) continue;
      Run run{column, column + 1, row, row + 1};
      while (run.right < flat.right && !hidden(run.right, row)) ++run.right;
      // The tile at run.right is hidden or past the end, so it is right that the loop's own step
      // skips it.
      column = run.right;
      // Joins a run to the one right below it when both ends match. If a picture of 8 by 4 tiles
      // has the right half of its upper two rows hidden, two parts remain: 8 by 2 and 4 by 2.
      auto below = std::find_if(runs.begin(), runs.end(), [&](const Run& r) {
        return r.top == row && r.left == run.left && r.right == run.right;
      });
      if (below != runs.end())
        below->top = run.top;
      else
        runs.push_back(run);
    }
  // parts_ is shared by all items; each one owns a stretch of it, given by first and count.
  Seen seen{static_cast<uint32_t>(parts_.size()), static_cast<uint32_t>(runs.size()), true};
  for (const Run& run : runs) {
    // On 640 pixels a tile is 0.1 wide in clip space, so a run that starts at column 5 begins at
    // -0.5.
    float width = 2.0f * kTile / size_.x, height = 2.0f * kTile / size_.y;
    parts_.push_back({run.left * width - 1, run.bottom * height - 1, (run.right - run.left) * width,
                      (run.top - run.bottom) * height});
  }
  return seen;
}

void HiddenParts::Cover(size_t index, const DrawItem& item, const Flat& flat) {
  // Two corners say how the texture lies on the mesh, and so on the screen.
  const Mesh& mesh = *item.mesh;
  const Texture& texture = *item.texture;
  if (mesh.uv.size() != mesh.positions.size() || mesh.uv.empty()) return;
  size_t other = 0;
  float largest = 0;
  Vector2 low = mesh.uv[0], high = low;
  for (size_t i = 0; i < mesh.uv.size(); ++i) {
    Vector3 way = mesh.positions[i] - mesh.positions[0];
    // Takes the corner farthest from the first in both directions, so that neither way.x nor way.y
    // is zero in the divisions below. If there is none, the mesh has no area to measure by.
    if (float area = std::fabs(way.x * way.y); area > largest) {
      largest = area;
      other = i;
    }
    low = {std::min(low.x, mesh.uv[i].x), std::min(low.y, mesh.uv[i].y)};
    high = {std::max(high.x, mesh.uv[i].x), std::max(high.y, mesh.uv[i].y)};
  }
  if (largest == 0) return;
  Vector2 pixels(static_cast<float>(texture.Width()), static_cast<float>(texture.Height()));
  Vector3 way = mesh.positions[other] - mesh.positions[0];
  // Texture pixels for each unit of the mesh: 2 units across the full width of a 64 pixel texture
  // give 32.
  Vector2 scale = {(mesh.uv[other].x - mesh.uv[0].x) / way.x * pixels.x,
                   (mesh.uv[other].y - mesh.uv[0].y) / way.y * pixels.y};
  Vector2 start = mesh.uv[0] * pixels;
  low = low * pixels;
  high = high * pixels;

  Matrix4 fromClip = flat.toClip.Inverse();
  auto inTexture = [&](float x, float y) {  // from pixels of the screen
    Vector3 local = fromClip.Project({x / size_.x * 2 - 1, y / size_.y * 2 - 1, flat.depth});
    return start + (local - mesh.positions[0]).XY() * scale;
  };
  // The mapping is affine, so three points are enough: each tile's place in the texture follows by
  // adding steps.
  Vector2 origin = inTexture(0, 0), stepX = inTexture(kTile, 0) - origin,
          stepY = inTexture(0, kTile) - origin;
  // A tile may lie mirrored or turned in the texture, so its box starts at the lowest corner.
  // Steps of (-16, 0) and (0, 16) give a start of (-16, 0) and a size of 16 by 16.
  Vector2 least(std::min(0.0f, stepX.x) + std::min(0.0f, stepY.x),
                std::min(0.0f, stepX.y) + std::min(0.0f, stepY.y));
  Vector2 size(std::fabs(stepX.x) + std::fabs(stepY.x), std::fabs(stepX.y) + std::fabs(stepY.y));
  constexpr float kRounding = 0.01f;
  for (int row = flat.bottom; row < flat.top; ++row)
    for (int column = flat.left; column < flat.right; ++column) {
      Vector2 at = origin + stepX * static_cast<float>(column) + stepY * static_cast<float>(row) + least;
      // Tiles at the screen's edge reach beyond it; what lies outside need not be solid.
      if (at.x < low.x - kRounding || at.y < low.y - kRounding || at.x + size.x > high.x + kRounding ||
          at.y + size.y > high.y + kRounding)
        continue;
      if (!Goes(index, column, row) || !texture.IsSolid({at.x, at.y, size.x, size.y})) continue;
      float& cover = cover_[static_cast<size_t>(row) * columns_ + column];
      // The nearest depth stays, since that one hides the most.
      cover = std::min(cover, flat.depth);
    }
}

// Everything from firstIndex on must be this item's triangles, with positions already in the
// world. They are replaced by the cut ones; the old vertices stay in the list without being used.
// Call it just for items with listed parts: kWhole is no number of parts.
void HiddenParts::Cut(size_t item, std::vector<JoinedVertex>& vertices, std::vector<uint32_t>& indices,
                      size_t firstIndex) const {
  std::vector<uint32_t> old(indices.begin() + static_cast<ptrdiff_t>(firstIndex), indices.end());
  indices.resize(firstIndex);
  std::vector<Corner> polygon, spare;
  for (size_t i = 0; i + 2 < old.size(); i += 3) {
    Corner corners[3];
    for (int c = 0; c < 3; ++c)
      corners[c] = {vertices[old[i + c]], worldToClip_.Project(vertices[old[i + c]].position).XY()};
    // The parts don't overlap, so a see-through picture isn't blended twice anywhere.
    for (uint32_t p = seen_[item].first; p < seen_[item].first + seen_[item].count; ++p) {
      const Rect& part = parts_[p];
      polygon.assign(corners, corners + 3);
      CutEdge(polygon, spare, true, part.x, 1);
      if (!polygon.empty()) CutEdge(polygon, spare, true, part.XMax(), -1);
      if (!polygon.empty()) CutEdge(polygon, spare, false, part.y, 1);
      if (!polygon.empty()) CutEdge(polygon, spare, false, part.YMax(), -1);
      if (polygon.size() < 3) continue;
      auto start = static_cast<uint32_t>(vertices.size());
      for (const Corner& corner : polygon) vertices.push_back(corner.vertex);
      // A fan round the first corner: 5 corners give 3 triangles. Four cuts can turn a triangle
      // into 7 corners at most.
      for (uint32_t c = 2; c < polygon.size(); ++c)
        indices.insert(indices.end(), {start, start + c - 1, start + c});
    }
  }
}

}  // namespace engine
