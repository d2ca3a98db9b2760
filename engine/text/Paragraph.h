#pragma once
// One paragraph of a text, shaped: which glyphs show each character, how wide they are, where lines may be
// broken, and in which order a line is seen. All widths are shares of the font size, so that one shaping
// serves every size.
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/core/Math.h"
#include "engine/text/RichText.h"

namespace engine {

class Font;
class FontFace;

struct ShapedGlyph {
  uint32_t id = 0;
  const FontFace* face = nullptr;
  bool embolden = false;
  float advance = 0;
  Vector2 offset;
};

struct ShapedCharacter {
  int index = 0;  // in the text
  int style = 0;
  char32_t code = 0;
  int firstGlyph = 0, glyphCount = 0;
  float advance = 0;
  bool rightToLeft = false;
  bool starts = true;  // no mark on the character before
  bool space = false;
  bool breakBefore = false;
};

class Paragraph {
 public:
  // The characters from `first` up to `end`, without the line break that ends them. Keeps the faces that it
  // uses.
  Paragraph(const RichText& text, int first, int end, const Font& font,
            std::vector<std::shared_ptr<FontFace>>& faces);

  const std::vector<ShapedCharacter>& Characters() const { return characters_; }  // those that are shown
  const std::vector<ShapedGlyph>& Glyphs() const { return glyphs_; }
  bool RightToLeft() const { return baseLevel_ & 1; }
  // The characters of a line from left to right.
  std::vector<int> Order(int from, int to) const;

 private:
  void FindLevels();
  void FindBreaks();
  void HoldThaiWords();
  int PhraseStart(int at) const;
  bool IsShortBeginning(int end) const;
  void Shape(const RichText& text, const Font& font, std::vector<std::shared_ptr<FontFace>>& faces);
  void ShapeRun(int from, int to, uint32_t script, const FontFace& face, bool embolden);

  std::vector<ShapedCharacter> characters_;
  std::vector<ShapedGlyph> glyphs_;
  std::vector<uint32_t> codes_;
  std::vector<uint32_t> types_;  // of direction; none when all of it runs from left to right
  std::vector<int8_t> levels_;
  int baseLevel_ = 0;
};

}  // namespace engine
