#pragma once
// A typeface. Characters that it lacks come from the installed Noto fonts, so every script can be shown.
#include <memory>
#include <string>

#include "engine/scene/Asset.h"
#include "engine/text/FontFinder.h"

namespace engine {

class Font : public Asset {
 public:
  Font();                                    // Quicksand
  explicit Font(const std::string& family);  // an installed one
  // A font file. Throws std::runtime_error when the bytes are none.
  static Ref<Font> FromBytes(std::string bytes);
  static const Ref<Font>& Default();

  // The size at which the font itself is measured, in pixels, and its line height and advances at that size.
  int FontSize() const { return 16; }
  int LineHeight() const;
  bool Advance(char32_t character, float& advance) const;  // false when no font has it

  // The language that texts are in ("ja", "zh-Hant-TW"): Chinese characters look different in each.
  static void SetLanguage(const std::string& language);
  static ChineseStyle LanguageStyle();

  // For the layout: this font's own face, and the one that has the character (none: no font has it).
  const std::shared_ptr<FontFace>& OwnFace(bool bold) const { return bold ? bold_ : regular_; }
  const std::shared_ptr<FontFace>& FaceFor(char32_t character, bool bold, ChineseStyle style) const;

 private:
  explicit Font(std::shared_ptr<FontFace> face) : regular_(face), bold_(face) {}
  std::shared_ptr<FontFace> regular_, bold_;
};

}  // namespace engine
