#pragma once
// One opened font file: which characters it has, how large they are, and their pictures.
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

struct FT_FaceRec_;
struct hb_blob_t;
struct hb_font_t;

namespace engine {

// The shape of a glyph at one size, as coverage from 0 to 255, rows from the bottom up.
struct GlyphPicture {
  int left = 0, bottom = 0;  // pixels from the pen on the baseline
  int width = 0, height = 0;
  std::vector<uint8_t> coverage;
};

class FontFace {
 public:
  // Files stay open and are shared. Throws std::runtime_error for what is no font.
  static std::shared_ptr<FontFace> Open(const std::string& file, int index);
  static std::shared_ptr<FontFace> FromBytes(std::string bytes);
  ~FontFace();

  int Id() const { return id_; }
  uint32_t GlyphOf(char32_t character) const;  // 0: it has none
  bool IsBold() const { return isBold_; }

  // In shares of the font size.
  float Ascent() const { return ascent_; }
  float LineHeight() const { return ascent_ + descent_ + gap_; }
  float Advance(uint32_t glyph) const;

  // Shapes with kUnits to the font size.
  static constexpr int kUnits = 4096;
  hb_font_t* Shaper() const { return shaper_; }

  GlyphPicture Draw(uint32_t glyph, float pixels, bool embolden, bool slant) const;

 private:
  FontFace(hb_blob_t* blob, int index);
  int id_;
  hb_blob_t* blob_;
  hb_font_t* shaper_ = nullptr;
  FT_FaceRec_* face_ = nullptr;
  float ascent_ = 0, descent_ = 0, gap_ = 0;
  bool isBold_ = false;
};

}  // namespace engine
