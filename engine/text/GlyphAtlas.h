#pragma once
// The pictures of all glyphs in use, side by side in one texture. When it is full a larger one takes its
// place; what was drawn from the old one keeps it.
#include <cstdint>
#include <unordered_map>
#include <vector>

#include "engine/core/Math.h"
#include "engine/render/Texture.h"

namespace engine {

class FontFace;

struct AtlasGlyph {
  Rect pixels;         // in the texture, with a clear border of one pixel
  float left, bottom;  // from the pen on the baseline to the picture's corner, in pixels
};

class GlyphAtlas {
 public:
  static GlyphAtlas& Shared();

  // `pixels`: the font size. The reference holds until the next call. Pictures without content are empty.
  const AtlasGlyph& Find(const FontFace& face, uint32_t glyph, float pixels, bool embolden, bool slant);
  // Changes whenever glyphs have moved to another texture.
  int Generation() const { return generation_; }
  const Ref<Texture>& GetTexture() const { return texture_; }
  void Apply();  // what was added is seen from now on

 private:
  struct Shelf {
    int y, height, used;
  };
  Vector2 Place(int width, int height);
  bool PlaceOnShelf(int width, int height, Vector2& place);
  void Grow();

  Ref<Texture> texture_;
  std::vector<Shelf> shelves_;
  std::unordered_map<uint64_t, AtlasGlyph> glyphs_;
  int generation_ = 0;
  bool added_ = false;
};

}  // namespace engine
