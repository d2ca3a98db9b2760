/*
 * Turns a pixel rect of a texture into sizes, texture coordinates and a mesh in world units around
 * the pivot. To leave out empty parts, FindBands gathers visible cells into a few bands, Outline
 * turns these into pairs of left and right points, and GetMesh joins the pairs to triangles. The
 * mesh is kept until one of the values it was made from differs.
 */
#include "engine/render/Sprite.h"

#include <algorithm>

#include "engine/core/Fields.h"

namespace engine {

Sprite::Sprite(Ref<Texture> texture, const Rect& rect, Vector2 pivot, float pixelsPerUnit, Vector4 border)
    : texture(std::move(texture)), rect(rect), pivot(pivot), pixelsPerUnit(pixelsPerUnit), border(border) {}

void Sprite::Fields(FieldVisitor& f) {
  f("m_Texture", texture);
  f("m_Rect", rect);
  f("m_Pivot", pivot);
  f("m_PixelsPerUnit", pixelsPerUnit);
  f("m_Border", border);
}

Rect Sprite::PixelRect() const {
  if (rect.width > 0 && rect.height > 0) return rect;
  return texture ? Rect{0, 0, static_cast<float>(texture->Width()), static_cast<float>(texture->Height())}
                 : Rect{};
}

// 200 pixels at 100 per unit are 2 units; a scale of 0 or less gives no size.
Vector2 Sprite::Size() const { return pixelsPerUnit > 0 ? PixelRect().Size() / pixelsPerUnit : Vector2(); }

Rect Sprite::Uv() const {
  if (!texture || texture->Width() == 0 || texture->Height() == 0) return {0, 0, 1, 1};
  Rect r = PixelRect();
  float w = static_cast<float>(texture->Width()), h = static_cast<float>(texture->Height());
  return {r.x / w, r.y / h, r.width / w, r.height / h};
}

Bounds Sprite::LocalBounds() const {
  Vector2 size = Size();
  // A size of (2, 1) with the pivot in the middle runs from (-1, -0.5) to (1, 0.5).
  Vector2 low = size * pivot * -1.0f;
  return Bounds::MinMax(low, low + size);
}

namespace {

// A part of a picture between two heights, as wide as what can be seen there.
struct Band {
  float bottom, top, left, right;
  float Area() const { return (top - bottom) * (right - left); }
  Band With(const Band& above) const {
    return {bottom, above.top, std::min(left, above.left), std::max(right, above.right)};
  }
};

std::vector<Band> FindBands(const Texture& texture, const Rect& r) {
  constexpr int kMost = 16;
  constexpr int cell = Texture::kCell;
  constexpr float kMargin = cell / 2;  // filtering spreads colour a little beyond its pixels
  constexpr float kWaste = 64 * 64;    // empty pixels that cost less than another band
  // The start rounds down and the end rounds up, so cells that the rect only partly covers count
  // too.
  int firstRow = static_cast<int>(r.y) / cell, endRow = (static_cast<int>(r.YMax()) + cell - 1) / cell;
  int firstColumn = static_cast<int>(r.x) / cell, endColumn = (static_cast<int>(r.XMax()) + cell - 1) / cell;
  // Rounds up to stay within kMost bands: 40 rows give a height of 3 and at most 14 bands.
  int height = std::max(1, (endRow - firstRow + kMost - 1) / kMost);
  std::vector<Band> bands;
  for (int row = firstRow; row < endRow; row += height) {
    // Starts inside out: if no cell is visible, left stays at or beyond right and these rows are
    // skipped.
    int left = endColumn, right = firstColumn, lowest = endRow, highest = firstRow;
    for (int y = row; y < std::min(row + height, endRow); ++y)
      for (int x = firstColumn; x < endColumn; ++x)
        if (texture.CellVisible(x, y)) {
          left = std::min(left, x);
          right = std::max(right, x + 1);
          lowest = std::min(lowest, y);
          highest = std::max(highest, y + 1);
        }
    if (left >= right) continue;
    // From cells to pixels of the rect, widened by the margin but not past the rect's edges.
    Band band{std::max(0.0f, lowest * cell - kMargin - r.y),
              std::min(r.height, highest * cell + kMargin - r.y), std::max(0.0f, left * cell - kMargin - r.x),
              std::min(r.width, right * cell + kMargin - r.x)};
    // Two touching bands 32 high, from 0 to 100 and from 50 to 200, would merge into 200 by 64.
    // That wastes 12800 - 3200 - 4800 = 4800 pixels, more than kWaste, so they stay apart.
    if (!bands.empty() && bands.back().With(band).Area() - bands.back().Area() - band.Area() < kWaste)
      bands.back() = bands.back().With(band);
    else
      bands.push_back(band);
  }
  return bands;
}

}  // namespace

std::vector<Vector2> Sprite::Outline() const {
  constexpr float kSmall = 64;  // not worth more than a rectangle
  Rect r = PixelRect();
  if (!texture || (r.width <= kSmall && r.height <= kSmall))
    return {{0, 0}, {r.width, 0}, {0, r.height}, {r.width, r.height}};
  std::vector<Band> bands = FindBands(*texture, r);
  // Neighbouring bands share the two points between them, wide enough for both.
  std::vector<Vector2> points;
  // Three bands give four heights and eight points. The outer heights use their one band twice;
  // the inner ones lie halfway between two bands. Without bands there are no points, and the mesh
  // stays empty.
  for (size_t i = 0; i <= bands.size() && !bands.empty(); ++i) {
    const Band& below = bands[i > 0 ? i - 1 : 0];
    const Band& above = bands[i < bands.size() ? i : i - 1];
    float y = i == 0 ? above.bottom : i == bands.size() ? below.top : (below.top + above.bottom) / 2;
    points.push_back({std::min(below.left, above.left), y});
    points.push_back({std::max(below.right, above.right), y});
  }
  return points;
}

const Ref<Mesh>& Sprite::GetMesh() const {
  Rect r = PixelRect();
  // Pivot and scale share one Vector3, so one comparison covers both.
  Vector3 pivotAndScale(pivot, pixelsPerUnit);
  bool fromFile = texture && texture->IsFromFile();
  if (mesh_ && meshTexture_ == texture && meshFromFile_ == fromFile && meshRect_ == r &&
      meshPivot_ == pivotAndScale)
    return mesh_;
  meshTexture_ = texture;
  meshFromFile_ = fromFile;
  meshRect_ = r;
  meshPivot_ = pivotAndScale;
  mesh_ = MakeAsset<Mesh>();
  Rect uv = Uv();
  for (const Vector2& point : Outline()) {
    mesh_->positions.push_back((point - r.Size() * pivot) / pixelsPerUnit);
    mesh_->uv.push_back({uv.x + uv.width * point.x / r.width, uv.y + uv.height * point.y / r.height});
  }
  // Points i to i + 3 are lower left, lower right, upper left and upper right. Steps of 2 let
  // neighbours share a pair: six points make two quads.
  for (uint32_t i = 0; i + 3 < mesh_->positions.size(); i += 2)
    for (uint32_t corner : {0, 2, 1, 1, 2, 3}) mesh_->triangles[0].push_back(i + corner);
  mesh_->RecalculateBounds();
  return mesh_;
}

}  // namespace engine
