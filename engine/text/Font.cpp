/*
 * Pairs a regular and a bold face and turns to another installed font, character by character,
 * where the pair has no glyph. Measurements come from the regular weight, scaled from shares of
 * the font size to pixels. One language style, shared by all fonts, decides which Chinese shapes a
 * measured character gets.
 */
#include "engine/text/Font.h"

#include "engine/core/Math.h"
#include "engine/core/Text.h"
#include "engine/text/FontFace.h"
#include "engine/text/TextLayout.h"

namespace engine {

static ChineseStyle languageStyle = ChineseStyle::kSimplified;

// The medium weight looks as strong as the other scripts' fonts beside it.
Font::Font()
    : regular_(FontFinder::ForFamily("Quicksand Medium", false)),
      bold_(FontFinder::ForFamily("Quicksand", true)) {
  SetName("Quicksand");
}

Font::Font(const std::string& family)
    : regular_(FontFinder::ForFamily(family, false)), bold_(FontFinder::ForFamily(family, true)) {
  SetName(family);
}

Ref<Font> Font::FromBytes(std::string bytes) {
  return Ref<Font>(new Font(FontFace::FromBytes(std::move(bytes))));
}

const Ref<Font>& Font::Default() {
  // The Ref is never deleted, so no destructor runs for it at exit.
  static Ref<Font>& font = *new Ref<Font>;
  if (!font) font = MakeAsset<Font>();
  return font;
}

int Font::LineHeight() const { return CeilToInt(regular_->LineHeight() * FontSize()); }

bool Font::Advance(char32_t character, float& advance) const {
  // When this returns false, `advance` is left as it was.
  const std::shared_ptr<FontFace>& face = FaceFor(character, false, languageStyle);
  if (!face) return false;
  advance = face->Advance(face->GlyphOf(character)) * FontSize();
  return true;
}

const std::shared_ptr<FontFace>& Font::FaceFor(char32_t character, bool bold, ChineseStyle style) const {
  const std::shared_ptr<FontFace>& own = OwnFace(bold);
  return own->GlyphOf(character) ? own : FontFinder::ForCharacter(character, bold, style);
}

void Font::SetLanguage(const std::string& language) {
  std::string l = ToLower(language);
  auto has = [&](const char* part) {
    // Dashes around both sides let only whole parts match: "zh-Hant-TW" becomes "-zh-hant-tw-",
    // which has "-tw-", while "kok" doesn't pass for "ko".
    return ("-" + l + "-").find(std::string("-") + part + "-") != std::string::npos;
  };
  ChineseStyle style = has("ja")                                            ? ChineseStyle::kJapanese
                       : has("ko")                                          ? ChineseStyle::kKorean
                       : has("hant") || has("tw") || has("hk") || has("mo") ? ChineseStyle::kTraditional
                                                                            : ChineseStyle::kSimplified;
  // Only a real change of style costs the layouts; setting another language of the same style
  // keeps them.
  if (style != languageStyle) ForgetLayouts();
  languageStyle = style;
}

ChineseStyle Font::LanguageStyle() { return languageStyle; }

}  // namespace engine
