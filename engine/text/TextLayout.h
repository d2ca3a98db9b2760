#pragma once
// Lays texts out: the one place that knows how long a text is, where it breaks, where each character stands
// and how it is drawn.
//
//   TextSettings settings;
//   settings.fontSize = 24, settings.extents = rect.Size(), settings.pixelsPerUnit = canvas.ScaleFactor();
//   std::shared_ptr<const TextLayout> layout = Layout(text, settings);
//
// All lengths are in the units of the font size and the extents. Places count from the top left corner of the
// extents, x right, y up: text lies at negative y. Texts may be in any language and in both directions. A line
// that begins with U+200F is read from the right, whatever its first letter is.
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/core/Math.h"
#include "engine/render/Texture.h"
#include "engine/text/Font.h"

namespace engine {

enum class TextAnchor : int32_t {
  kUpperLeft,
  kUpperCenter,
  kUpperRight,
  kMiddleLeft,
  kMiddleCenter,
  kMiddleRight,
  kLowerLeft,
  kLowerCenter,
  kLowerRight,
};

enum class FontStyle : int32_t { kNormal, kBold, kItalic, kBoldAndItalic };

enum class HorizontalWrap : int32_t { kWrap, kOverflow };

enum class VerticalWrap : int32_t { kTruncate, kOverflow };

struct TextSettings {
  Ref<Font> font;  // none: the default
  float fontSize = 14;
  FontStyle style = FontStyle::kNormal;
  float lineSpacing = 1;  // times the font's own
  TextAnchor anchor = TextAnchor::kUpperLeft;
  bool richText = true;  // <b> <i> <size=20> <color=#RRGGBBAA>; what isn't a tag is text
  Vector2 extents;       // the rectangle that holds the text
  HorizontalWrap horizontal = HorizontalWrap::kWrap;
  VerticalWrap vertical = VerticalWrap::kTruncate;
  bool bestFit = false;  // the largest whole size within the limits at which all of it fits
  int minSize = 10, maxSize = 40;
  bool wholeWords = false;  // smaller, down to half its size, where the longest word has too little room
  float pixelsPerUnit = 1;  // how fine the glyphs are drawn; changes no length

  bool operator==(const TextSettings&) const = default;
};

struct TextLine {
  int first = 0, end = 0;     // its characters; `end` is one past the last
  float left = 0, width = 0;  // without the spaces at which it was broken
  float top = 0, height = 0;
  float baseline = 0;
};

// A code point of the text, tags included.
struct TextCharacter {
  int byte = 0;  // where it begins in the text
  int line = 0;
  float x = 0;        // its left edge
  float advance = 0;  // 0 for tags, line breaks and marks on the character before
  bool rightToLeft = false;
  bool starts = true;  // a caret may stand before it
};

struct GlyphQuad {
  Rect place, uv;  // from their bottom left
  Color32 color;
};

class TextLayout {
 public:
  // At least one, also for an empty text. Those that were cut off are there, too.
  const std::vector<TextLine>& Lines() const { return lines_; }
  int VisibleLines() const { return visibleLines_; }
  // One more than the text has: the last entry is the end.
  const std::vector<TextCharacter>& Characters() const { return characters_; }
  Vector2 Size() const { return size_; }        // of all lines
  float FontSize() const { return fontSize_; }  // the one that best fit chose, or the one asked for

  // A caret stands before a character, 0 to Characters().size() - 1.
  Rect Caret(int character) const;   // without width
  int CaretAt(Vector2 place) const;  // the nearest one
  std::vector<Rect> Selection(int from, int to) const;

  // Adds the visible glyphs to the buffer and returns the texture that they are in. A later call may return
  // another one; what was drawn from this one stays right as long as the texture is kept. Parts in colour
  // tags have their own colour, times the alpha of this one.
  Ref<Texture> Draw(std::vector<GlyphQuad>& quads, const Color& color) const;

  struct Glyph {
    uint32_t id;
    const FontFace* face;
    bool embolden, slant, colored;
    float size;  // the font size
    Vector2 pen;
    Color color;
  };

 private:
  friend class LayoutBuilder;
  std::vector<TextLine> lines_;
  std::vector<TextCharacter> characters_;
  std::vector<Glyph> glyphs_;
  std::vector<std::shared_ptr<FontFace>> faces_;  // of the glyphs
  Vector2 size_;
  float fontSize_ = 0, pixelsPerUnit_ = 1;
  int visibleLines_ = 0;
};

// The same text with the same settings costs nothing the next time.
std::shared_ptr<const TextLayout> Layout(std::string_view text, const TextSettings& settings);

// What a text asks for, whatever room it has now: the width of its longest line when only its own line breaks
// count, and its height in the width of the extents. At the font size, without best fit.
float PreferredWidth(std::string_view text, const TextSettings& settings);
float PreferredHeight(std::string_view text, const TextSettings& settings);

// Texts are laid out afresh from now on: something changed that their settings don't show.
void ForgetLayouts();

}  // namespace engine
