/*
 * Opens the same bytes in two libraries: FreeType draws the glyphs, HarfBuzz finds them for
 * characters and gives the metrics. Metrics are kept as shares of the font size; only Draw works
 * in pixels. Draw is const but changes the size and the glyph slot of the FreeType face, so calls
 * on one face must not overlap.
 */
#include "engine/text/FontFace.h"

#include <ft2build.h>
#include <hb-ot.h>
#include <hb.h>

#include <map>
#include <stdexcept>

#include FT_FREETYPE_H
#include FT_OUTLINE_H

namespace engine {

static FT_Library Library() {
  static FT_Library library = [] {
    FT_Library made = nullptr;
    if (FT_Init_FreeType(&made)) throw std::runtime_error("FreeType can't start");
    return made;
  }();
  return library;
}

FontFace::FontFace(hb_blob_t* blob, int index) : blob_(blob) {
  static int lastId = 0;
  // Ids start at 1 and are never used again, so a cache with the id in its key can't mix up two
  // faces.
  id_ = ++lastId;
  unsigned length = 0;
  const char* data = hb_blob_get_data(blob, &length);
  // FreeType reads from the blob without copying it, so the blob has to outlive the face. The
  // destructor doesn't run when a constructor throws, hence the cleaning up here; face_ is still
  // null if opening itself failed.
  if (FT_New_Memory_Face(Library(), reinterpret_cast<const FT_Byte*>(data), length, index, &face_) ||
      !(face_->face_flags & FT_FACE_FLAG_SCALABLE)) {
    if (face_) FT_Done_Face(face_);
    hb_blob_destroy(blob);
    throw std::runtime_error("This is no font file that can be used");
  }
  isBold_ = face_->style_flags & FT_STYLE_FLAG_BOLD;
  hb_face_t* face = hb_face_create(blob, index);
  shaper_ = hb_font_create(face);
  // The font holds its own reference to the face.
  hb_face_destroy(face);
  hb_ot_font_set_funcs(shaper_);
  // At this scale an advance of half the font size comes back as 2048, and dividing by kUnits
  // gives 0.5.
  hb_font_set_scale(shaper_, kUnits, kUnits);
  hb_font_extents_t extents{};
  hb_font_get_h_extents(shaper_, &extents);
  ascent_ = static_cast<float>(extents.ascender) / kUnits;
  // HarfBuzz counts what is below the baseline as negative: -1024 becomes a descent of 0.25.
  descent_ = static_cast<float>(-extents.descender) / kUnits;
  gap_ = static_cast<float>(extents.line_gap) / kUnits;
}

FontFace::~FontFace() {
  hb_font_destroy(shaper_);
  FT_Done_Face(face_);
  hb_blob_destroy(blob_);
}

std::shared_ptr<FontFace> FontFace::Open(const std::string& file, int index) {
  static auto& open = *new std::map<std::pair<std::string, int>, std::shared_ptr<FontFace>>;
  // A failed opening leaves an empty entry behind, so the next call tries again.
  std::shared_ptr<FontFace>& face = open[{file, index}];
  if (!face) {
    hb_blob_t* blob = hb_blob_create_from_file_or_fail(file.c_str());
    if (!blob) throw std::runtime_error("The font file can't be read: " + file);
    face.reset(new FontFace(blob, index));
  }
  return face;
}

std::shared_ptr<FontFace> FontFace::FromBytes(std::string bytes) {
  // Duplicated, because `bytes` ends with this call while the face goes on reading.
  hb_blob_t* blob = hb_blob_create(bytes.data(), static_cast<unsigned>(bytes.size()),
                                   HB_MEMORY_MODE_DUPLICATE, nullptr, nullptr);
  return std::shared_ptr<FontFace>(new FontFace(blob, 0));
}

uint32_t FontFace::GlyphOf(char32_t character) const {
  hb_codepoint_t glyph = 0;
  return hb_font_get_nominal_glyph(shaper_, character, &glyph) ? glyph : 0;
}

float FontFace::Advance(uint32_t glyph) const {
  return static_cast<float>(hb_font_get_glyph_h_advance(shaper_, glyph)) / kUnits;
}

GlyphPicture FontFace::Draw(uint32_t glyph, float pixels, bool embolden, bool slant) const {
  GlyphPicture picture;
  // The advances are the layout's; hinting only makes the horizontal strokes sharp.
  if (FT_Set_Char_Size(face_, 0, static_cast<FT_F26Dot6>(pixels * 64 + 0.5f), 72, 72) ||
      FT_Load_Glyph(face_, glyph, FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP))
    return picture;
  FT_GlyphSlot slot = face_->glyph;
  if (slot->format != FT_GLYPH_FORMAT_OUTLINE) return picture;
  // In 64ths of a pixel: at 48 pixels the strength is 128, which is two pixels.
  if (embolden) FT_Outline_Embolden(&slot->outline, static_cast<FT_Pos>(pixels * 64 / 24));
  if (slant) {
    // In 16.16 fixed point 0x3800 is 0.21875, so a point 32 pixels above the baseline moves 7 to
    // the right.
    FT_Matrix shear{0x10000, 0x3800, 0, 0x10000};
    FT_Outline_Transform(&slot->outline, &shear);
  }
  if (FT_Render_Glyph(slot, FT_RENDER_MODE_NORMAL)) return picture;
  const FT_Bitmap& bitmap = slot->bitmap;
  picture.left = slot->bitmap_left;
  // A top of 10 with 12 rows gives -2: the picture reaches two pixels below the baseline.
  picture.bottom = slot->bitmap_top - static_cast<int>(bitmap.rows);
  picture.width = static_cast<int>(bitmap.width);
  picture.height = static_cast<int>(bitmap.rows);
  // FreeType's rows run from the top down, so they are read backwards. A row may be padded in
  // memory; only its `width` bytes are copied.
  for (int row = picture.height - 1; row >= 0; --row) {
    const uint8_t* from = bitmap.buffer + row * bitmap.pitch;
    picture.coverage.insert(picture.coverage.end(), from, from + bitmap.width);
  }
  return picture;
}

}  // namespace engine
