/*
 * Builds the mesh for a sprite or a plain coloured rectangle. FillMesh picks one of three paths by
 * image type: a single quad, a grid of nine parts for sliced and tiled images, or a partial shape
 * for filled ones. The paths cut position and texture coordinates alike, so the picture stays in
 * register. Sizes in sprite pixels go through UnitsPerPixel, both for drawing and for the
 * preferred size.
 */
#include "engine/ui/Image.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"

namespace engine {

void Image::Fields(FieldVisitor& f) {
  Graphic::Fields(f);
  f("m_Sprite", m_Sprite);
  f("m_Type", m_Type);
  f("m_PreserveAspect", m_PreserveAspect);
  f("m_FillCenter", m_FillCenter);
  f("m_FillMethod", m_FillMethod);
  f("m_FillOrigin", m_FillOrigin);
  f("m_FillAmount", m_FillAmount);
  f("m_FillClockwise", m_FillClockwise);
  f("m_PixelsPerUnitMultiplier", m_PixelsPerUnitMultiplier);
}

// A sprite also decides the texture and the preferred size, so this calls MarkDirty where the
// other setters mark only the geometry.
void Image::SetSprite(Ref<Sprite> sprite) {
  if (m_Sprite == sprite) return;
  m_Sprite = std::move(sprite);
  MarkDirty();
}

Ref<Texture> Image::MainTexture() const { return m_Sprite ? m_Sprite->texture : nullptr; }

// With a reference of 100, a sprite of 200 pixels per unit and a multiplier of 1, a pixel takes
// 0.5 units. A density of zero or less falls back to 1.
float Image::UnitsPerPixel() const {
  const Canvas* canvas = GetCanvas();
  float reference = canvas ? canvas->ReferencePixelsPerUnit() : 100;
  float own = (m_Sprite ? m_Sprite->pixelsPerUnit : 100) * m_PixelsPerUnitMultiplier;
  return own > 0 ? reference / own : 1;
}

Vector2 Image::PreferredSize() const {
  if (!m_Sprite) return {};
  // The middle can stretch or repeat to any size, so only the borders ask for room.
  if (m_Type == ImageType::kSliced || m_Type == ImageType::kTiled) {
    const Vector4& border = m_Sprite->border;
    return Vector2(border.x + border.z, border.y + border.w) * UnitsPerPixel();
  }
  return m_Sprite->PixelRect().Size() * UnitsPerPixel();
}

// The rectangle, or the largest part of it that has the sprite's shape.
Rect Image::DrawnRect() const {
  const RectTransform& rectTransform = GetRectTransform();
  Rect rect = rectTransform.GetRect();
  if (!m_PreserveAspect || !m_Sprite) return rect;
  Vector2 sprite = m_Sprite->PixelRect().Size(), spare;
  if (sprite.x <= 0 || sprite.y <= 0 || rect.width <= 0 || rect.height <= 0) return rect;
  // The smaller ratio fits both ways, and the pivot shares out what is left over. A 50 by 50
  // sprite in a 200 by 100 rectangle is scaled by 2; with a pivot of 0.5 the 100 spare units put
  // it 50 from the left.
  float scale = std::min(rect.width / sprite.x, rect.height / sprite.y);
  spare = rect.Size() - sprite * scale;
  Vector2 pivot = rectTransform.Pivot();
  return {rect.x + spare.x * pivot.x, rect.y + spare.y * pivot.y, rect.width - spare.x,
          rect.height - spare.y};
}

void Image::FillMesh(UiMesh& mesh) {
  // Without a sprite there are no borders to cut by, so these types then fall through to the plain
  // quad.
  bool inNine = m_Type == ImageType::kSliced || m_Type == ImageType::kTiled;
  if (m_Type == ImageType::kFilled)
    FillPart(mesh);
  else if (inNine && m_Sprite)
    FillInNine(mesh);
  else
    mesh.AddQuad(DrawnRect(), m_Sprite ? m_Sprite->Uv() : Rect{0, 0, 1, 1}, m_Color);
}

// --- Sliced and tiled

// Corners keep their size, sides stretch or repeat one way, the middle both ways.
void Image::FillInNine(UiMesh& mesh) const {
  const Vector4& border = m_Sprite->border;
  Rect place = GetRectTransform().GetRect(), pixels = m_Sprite->PixelRect(), uv = m_Sprite->Uv();
  float unit = UnitsPerPixel();
  auto cuts = [&](float from, float size, float fromUv, float sizeUv, float sizePixels, float low,
                  float high) {
    // Borders that do not fit shrink together: two of 30 in a width of 40 become 20 each, which
    // leaves no middle.
    float shrink = (low + high) * unit > size ? size / ((low + high) * unit) : 1;
    struct Cuts {
      std::array<float, 4> at, uv;
      float middle;  // of the sprite, in units
    } c;
    c.at = {from, from + low * unit * shrink, from + size - high * unit * shrink, from + size};
    float perPixel = sizePixels > 0 ? sizeUv / sizePixels : 0;
    // The texture cuts ignore the shrinking, so a squeezed corner still shows its whole picture.
    c.uv = {fromUv, fromUv + low * perPixel, fromUv + sizeUv - high * perPixel, fromUv + sizeUv};
    c.middle = (sizePixels - low - high) * unit;
    return c;
  };
  auto x = cuts(place.x, place.width, uv.x, uv.width, pixels.width, border.x, border.z);
  auto y = cuts(place.y, place.height, uv.y, uv.height, pixels.height, border.y, border.w);
  for (int column = 0; column < 3; ++column)
    for (int row = 0; row < 3; ++row) {
      if (column == 1 && row == 1 && !m_FillCenter) continue;
      Rect part{x.at[column], y.at[row], x.at[column + 1] - x.at[column], y.at[row + 1] - y.at[row]};
      Rect partUv{x.uv[column], y.uv[row], x.uv[column + 1] - x.uv[column], y.uv[row + 1] - y.uv[row]};
      // Drops parts without area, such as those of a zero border, before Tile divides by the
      // tile's size.
      if (part.width <= 0 || part.height <= 0) continue;
      bool tiles = m_Type == ImageType::kTiled;
      Tile(mesh, part, partUv,
           {tiles && column == 1 ? x.middle : part.width, tiles && row == 1 ? y.middle : part.height});
    }
}

// From the bottom left; the last tile of a row or column may be a part.
void Image::Tile(UiMesh& mesh, const Rect& place, const Rect& uv, Vector2 tile) const {
  constexpr float kMost = 100;  // tiles a side
  // Caps the number of quads, and keeps the steps above zero so that the loops end even if the
  // sprite's middle has no size.
  tile = {std::max(tile.x, place.width / kMost), std::max(tile.y, place.height / kMost)};
  // The small tolerance avoids a sliver of a tile when rounding leaves x or y just short of the
  // edge.
  for (float y = 0; y < place.height - 1e-4f * tile.y; y += tile.y)
    for (float x = 0; x < place.width - 1e-4f * tile.x; x += tile.x) {
      // A width of 100 with tiles of 40 gives 40, 40 and 20; the last takes half of the texture's
      // width.
      float width = std::min(tile.x, place.width - x), height = std::min(tile.y, place.height - y);
      mesh.AddQuad({place.x + x, place.y + y, width, height},
                   {uv.x, uv.y, uv.width * width / tile.x, uv.height * height / tile.y}, m_Color);
    }
}

// --- Filled

void Image::FillPart(UiMesh& mesh) const {
  Rect place = DrawnRect(), uv = m_Sprite ? m_Sprite->Uv() : Rect{0, 0, 1, 1};
  if (m_FillAmount <= 0) return;
  // Relies on the radial methods coming after kVertical in the enum. A full radial fill needs no
  // sector and ends as the plain quad below.
  if (m_FillMethod > FillMethod::kVertical && m_FillAmount < 1) return FillSector(mesh, place, uv);
  // Both rectangles are cut by the same share, which crops the picture instead of squeezing it.
  for (Rect* rect : {&place, &uv}) {
    if (m_FillMethod == FillMethod::kHorizontal) {
      if (m_FillOrigin == 1) rect->x += rect->width * (1 - m_FillAmount);
      rect->width *= m_FillAmount;
    } else if (m_FillMethod == FillMethod::kVertical) {
      if (m_FillOrigin == 1) rect->y += rect->height * (1 - m_FillAmount);
      rect->height *= m_FillAmount;
    }
  }
  mesh.AddQuad(place, uv, m_Color);
}

namespace {

// Around which point of the unit square a radial fill turns, and over which angles (counter-clockwise from
// +x).
struct Sweep {
  Vector2 center;
  float from, length;
};

// Each start angle turns the sweep into the square: the top left corner covers -90 to 0 degrees.
// An origin outside 0 to 3 is clamped to keep the table lookups in range.
Sweep SweepOf(FillMethod method, int origin) {
  static constexpr Vector2 corners[] = {{0, 0}, {0, 1}, {1, 1}, {1, 0}},
                           sides[] = {{0.5f, 0}, {0, 0.5f}, {0.5f, 1}, {1, 0.5f}};
  static constexpr float cornerAngles[] = {0, -90, 180, 90}, sideAngles[] = {0, -90, 180, 90};
  int i = Clamp(origin, 0, 3);
  if (method == FillMethod::kRadial90) return {corners[i], cornerAngles[i], 90};
  if (method == FillMethod::kRadial180) return {sides[i], sideAngles[i], 180};
  return {{0.5f, 0.5f}, -90 + 90 * static_cast<float>(i), 360};
}

// Where a ray from inside or from the edge of the unit square leaves it.
Vector2 Leave(Vector2 from, float degrees) {
  Vector2 way(std::cos(degrees * kDegToRad), std::sin(degrees * kDegToRad));
  // Starts beyond the square's diagonal of about 1.41, then takes the nearest edge that the ray
  // meets. Directions close to zero are skipped, since sines and cosines of right angles are
  // rarely exactly 0 and would give false hits.
  float far = 2;
  for (int axis = 0; axis < 2; ++axis) {
    if (way[axis] > 1e-6f) far = std::min(far, (1 - from[axis]) / way[axis]);
    if (way[axis] < -1e-6f) far = std::min(far, -from[axis] / way[axis]);
  }
  return from + way * far;
}

}  // namespace

void Image::FillSector(UiMesh& mesh, const Rect& place, const Rect& uv) const {
  Sweep sweep = SweepOf(m_FillMethod, m_FillOrigin);
  float length = sweep.length * m_FillAmount;
  bool whole = sweep.length == 360;
  // A clockwise fill keeps the far end of the sweep and grows backwards from there. A full circle
  // starts and ends in the same direction, so its length is not added. From the bottom, a
  // clockwise quarter covers -180 to -90 degrees.
  float from = m_FillClockwise ? sweep.from + (whole ? 0 : sweep.length) - length : sweep.from;
  // The arc's ends, and the corners between them.
  std::vector<std::pair<float, Vector2>> edge = {{0, Leave(sweep.center, from)},
                                                 {length, Leave(sweep.center, from + length)}};
  for (Vector2 corner : {Vector2(0, 0), Vector2(0, 1), Vector2(1, 1), Vector2(1, 0)}) {
    Vector2 way = corner - sweep.center;
    // Angles count from the arc's start, wrapped into one turn. In that quarter, the bottom left
    // corner lies at 45 of 90 degrees and is kept. The check on length skips a corner that is
    // itself the center.
    float angle = Repeat(std::atan2(way.y, way.x) * kRadToDeg - from, 360);
    if (way.SqrLength() > 0 && angle < length) edge.emplace_back(angle, corner);
  }
  std::stable_sort(edge.begin(), edge.end(), [](const auto& a, const auto& b) { return a.first < b.first; });
  auto add = [&](Vector2 p) {
    mesh.AddVertex({place.x + place.width * p.x, place.y + place.height * p.y}, m_Color,
                   {uv.x + uv.width * p.x, uv.y + uv.height * p.y});
  };
  // The center goes in first as vertex 0, and the sorted edge points follow from 1. Each
  // neighbouring pair then forms a triangle with the center, wound clockwise.
  add(sweep.center);
  for (const auto& [angle, point] : edge) add(point);
  for (uint32_t i = 2; i <= edge.size(); ++i) mesh.AddTriangle(0, i, i - 1);
}

}  // namespace engine
