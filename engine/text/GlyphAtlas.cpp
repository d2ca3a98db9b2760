/*
 * Draws glyphs when they are first asked for and packs them on shelves, which are rows of fixed
 * height filled from left to right. Find returns a known entry, or draws, places and copies the
 * picture; Place lets the texture grow until there is room. Apply has to follow before additions
 * are seen, and a new Generation means that texture coordinates made earlier don't fit the current
 * texture.
 */
#include "engine/text/GlyphAtlas.h"

#include <algorithm>

#include "engine/text/FontFace.h"

namespace engine {

static constexpr int kFirstSize = 512, kLargestSize = 2048;
static constexpr Color32 kClear{255, 255, 255, 0};  // white, so that filtered edges don't darken

GlyphAtlas& GlyphAtlas::Shared() {
  static GlyphAtlas& atlas = *new GlyphAtlas;
  return atlas;
}

const AtlasGlyph& GlyphAtlas::Find(const FontFace& face, uint32_t glyph, float pixels, bool embolden,
                                   bool slant) {
  if (!texture_) Grow();
  // 16 bits each for the glyph, the face and the size in eighths of a pixel.
  uint64_t size = static_cast<uint64_t>(RoundToInt(pixels * 8));
  uint64_t key = glyph | static_cast<uint64_t>(face.Id()) << 16 | size << 32 | uint64_t{embolden} << 48 |
                 uint64_t{slant} << 49;
  auto found = glyphs_.find(key);
  if (found != glyphs_.end()) return found->second;

  // Drawn at the size in the key, so that all sizes sharing it get one picture: 12.3 pixels become
  // 98 eighths, drawn at 12.25.
  GlyphPicture picture = face.Draw(glyph, static_cast<float>(size) / 8, embolden, slant);
  AtlasGlyph entry{{}, static_cast<float>(picture.left - 1), static_cast<float>(picture.bottom - 1)};
  int width = picture.width + 2, height = picture.height + 2;
  // Empty and oversized pictures are remembered too, with an empty rectangle. The limit also makes
  // sure that the growing in Place ends.
  if (!picture.coverage.empty() && std::max(width, height) <= kLargestSize) {
    // This may clear glyphs_, so the entry is added only afterwards.
    Vector2 place = Place(width, height);
    entry.pixels = {place.x, place.y, static_cast<float>(width), static_cast<float>(height)};
    std::vector<Color32> row(picture.width, kClear);
    for (int y = 0; y < picture.height; ++y) {
      for (int x = 0; x < picture.width; ++x)
        row[x].a = picture.coverage[static_cast<size_t>(y) * picture.width + x];
      texture_->SetPixels(static_cast<int>(place.x) + 1, static_cast<int>(place.y) + 1 + y, picture.width, 1,
                          row.data());
    }
    added_ = true;
  }
  return glyphs_.emplace(key, entry).first->second;
}

void GlyphAtlas::Apply() {
  if (added_) texture_->Apply();
  added_ = false;
}

Vector2 GlyphAtlas::Place(int width, int height) {
  Vector2 place;
  while (!PlaceOnShelf(width, height, place)) Grow();
  return place;
}

bool GlyphAtlas::PlaceOnShelf(int width, int height, Vector2& place) {
  // The lowest shelf that wastes little; else a new one.
  Shelf* best = nullptr;
  // Becomes the first row above all shelves.
  int top = 0;
  for (Shelf& shelf : shelves_) {
    top = std::max(top, shelf.y + shelf.height);
    if (shelf.height < height || shelf.used + width > texture_->Width()) continue;
    if (!best || shelf.height < best->height) best = &shelf;
  }
  bool room = top + height <= texture_->Height() && width <= texture_->Width();
  // For a height of 20, a shelf of up to 27 is good enough. A higher one is used only when there
  // is no room for a new shelf.
  if (room && (!best || best->height > height + height / 4 + 2)) {
    // Rounded up to a multiple of four, so that glyphs of nearly the same height share a shelf: 21
    // becomes 24.
    int tall = std::min((height + 3) / 4 * 4, texture_->Height() - top);
    best = &shelves_.emplace_back(Shelf{top, tall, 0});
  }
  if (!best) return false;
  place = Vector2(static_cast<float>(best->used), static_cast<float>(best->y));
  best->used += width;
  return true;
}

void GlyphAtlas::Grow() {
  Ref<Texture> old = texture_;
  ++generation_;
  if (old && old->Width() < kLargestSize) {
    texture_ = MakeAsset<Texture>(old->Width() * 2, old->Height() * 2, kClear);
    // Places in pixels stay as they are, so glyphs and shelves are kept; the shelves go on into
    // the new width.
    texture_->SetPixels(0, 0, old->Width(), old->Height(), old->Pixels().data());
  } else {  // begins anew: most of what is in the full one is no longer shown
    texture_ = MakeAsset<Texture>(old ? kLargestSize : kFirstSize, old ? kLargestSize : kFirstSize, kClear);
    glyphs_.clear();
    shelves_.clear();
  }
  texture_->SetName("Glyphs");
  added_ = true;
}

}  // namespace engine
