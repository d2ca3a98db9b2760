/*
 * Turns pictures and texts into quads and gathers them in a draw list until Draw sends it off.
 * Neighbouring calls with the same texture and clip go into one mesh; a change of either starts a
 * new item. Places come in from the top left and are turned over here for the renderer.
 */
#include "engine/gui/GuiPainter.h"

#include <algorithm>

#include "engine/render/Display.h"
#include "engine/render/Graphics.h"
#include "engine/text/GlyphMesh.h"

namespace engine {

static Ref<Material> PlainMaterial() {
  static Ref<Material>& material = *new Ref<Material>(MakeAsset<Material>("Flat"));
  return material;
}

// Pixels from the bottom left, as the renderer counts them.
static Rect FromBottom(const Rect& r) { return {r.x, Display::Size().y - r.YMax(), r.width, r.height}; }

// Compares with the last item only. Textures A, B, A make three items, since joining the two As
// would change what covers what. The item shares its mesh with mesh_, so quads added later still
// get into it.
void GuiPainter::Begin(const Ref<Texture>& texture, const Rect& clip) {
  if (mesh_ && texture_ == texture && clip_ == clip) return;
  mesh_ = MakeAsset<Mesh>();
  texture_ = texture;
  clip_ = clip;
  list_.inPixels = true;
  DrawItem item;
  item.mesh = mesh_;
  item.material = PlainMaterial();
  item.texture = texture;
  item.clip = FromBottom(clip);
  list_.Add(std::move(item));
}

void GuiPainter::AddPicture(const Rect& place, const Ref<Texture>& picture, const Color& color,
                            const Rect& clip, const Vector4& border, float scale) {
  if (color.a <= 0 || !place.Overlaps(clip)) return;
  Begin(picture, clip);
  Rect to = FromBottom(place);
  // Without a picture the size is 1 by 1, which keeps the divisions below valid for a plain area
  // of colour.
  Vector2 size = picture
                     ? Vector2(static_cast<float>(picture->Width()), static_cast<float>(picture->Height()))
                     : Vector2(1, 1);
  // Where the parts meet, along x and y. In a place that is too small for the borders they shrink.
  float shrinkX = std::min(scale, to.width / std::max(1.0f, border.x + border.y));
  // Borders of 7 and 7 in a height of 10 at scale 1 shrink to 5 each, which leaves no middle. The
  // lower bound of 1 avoids dividing by zero when there are no borders.
  float shrinkY = std::min(scale, to.height / std::max(1.0f, border.z + border.w));
  float x[] = {to.x, to.x + border.x * shrinkX, to.XMax() - border.y * shrinkX, to.XMax()};
  // Runs upwards, so the bottom border, w, comes before the top one, z.
  float y[] = {to.y, to.y + border.w * shrinkY, to.YMax() - border.z * shrinkY, to.YMax()};
  float u[] = {0, border.x / size.x, 1 - border.y / size.x, 1},
        v[] = {0, border.w / size.y, 1 - border.z / size.y, 1};
  std::vector<GlyphQuad> quads;
  for (int i = 0; i < 9; ++i) {
    int a = i % 3, b = i / 3;
    // Drops empty parts; without borders only the middle one of the nine is left.
    if (x[a + 1] <= x[a] || y[b + 1] <= y[b]) continue;
    quads.push_back({{x[a], y[b], x[a + 1] - x[a], y[b + 1] - y[b]},
                     {u[a], v[b], u[a + 1] - u[a], v[b + 1] - v[b]},
                     color});
  }
  AddGlyphs(*mesh_, quads);
}

void GuiPainter::AddText(Vector2 place, const TextLayout& layout, float scale, const Color& color,
                         const Rect& clip) {
  std::vector<GlyphQuad> quads;
  Ref<Texture> glyphs = layout.Draw(quads, color);
  if (quads.empty()) return;
  Begin(glyphs, clip);
  // The layout's y runs upwards from the place: on a screen 600 high, place.y 100 and a quad at
  // -20 with scale 2 give 460.
  for (GlyphQuad& quad : quads)
    quad.place = {place.x + quad.place.x * scale, Display::Size().y - place.y + quad.place.y * scale,
                  quad.place.width * scale, quad.place.height * scale};
  AddGlyphs(*mesh_, quads);
}

void GuiPainter::Draw() {
  if (!list_.Items().empty()) Graphics::DrawNowInPixels(list_);
  // The next frame must not add to a mesh of this one, so the list and what Begin compares with
  // are both reset.
  list_.Clear();
  mesh_ = nullptr;
  texture_ = nullptr;
}

}  // namespace engine
