/*
 * Breaks texts into lines by the widths of their letters and searches for the largest font size
 * whose broken lines fit a rectangle. A text is split into paragraphs, each paragraph is broken
 * greedily, and the fitting repeats this for each size it tries and measures the height. The
 * functions keep no state of their own; those that take a key or a language ask the LocaleService
 * for the text or its direction. Font metrics belong to the font's own size and are scaled to the
 * wanted one.
 */
#include "framework/texts/toys/TextFitting.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "framework/texts/ReadingOrder.h"
#include "framework/texts/toys/LocaleService.h"

using namespace engine;

namespace Vorna {

// --- Breaking

namespace {

// Works greedily in one pass. The open line begins at start, width is what it has used so far, and
// blank is the last place in it where it can be cut.
std::vector<std::u32string> BreakParagraph(const std::u32string& text, const engine::Font& font, float scale,
                                           float maxWidth) {
  constexpr size_t none = std::u32string::npos;
  std::vector<std::u32string> lines;
  size_t start = 0, blank = none;
  float width = 0, widthAtBlank = 0;
  for (size_t i = 0; i < text.size(); ++i) {
    float advance = 0;
    // A letter that the font lacks takes no width and offers no cut, but stays in its line.
    if (!font.Advance(text[i], advance)) continue;
    if (text[i] == U' ' || text[i] == U'\u200b') {
      blank = i;
      // Taken before the blank's own advance is added, so this is the width of what stays on the
      // line when it is cut here.
      widthAtBlank = width;
    }
    width += scale * advance;
    // A line that fills the width exactly still fits.
    if (width <= maxWidth) continue;
    // With letters 10 wide and room for 25, "abcdef" breaks before "c", which opens the next line
    // with a width of 10, and then before "e": "ab", "cd", "ef". The test i > start keeps a letter
    // that is too wide by itself from being carried on from line to line.
    bool inWord = blank == none && i > start;  // then this letter begins the next line
    size_t cut = blank != none ? blank : i;
    lines.push_back(text.substr(start, cut - start));
    width = blank != none ? width - widthAtBlank : inWord ? scale * advance : 0;
    // A word goes on with the letter at the cut; otherwise the blank or the too wide letter there
    // is skipped.
    start = inWord ? cut : cut + 1;
    blank = none;
  }
  // A last line is added even when nothing is left, so an empty paragraph keeps its empty line.
  lines.push_back(width != 0 ? text.substr(start) : U"");
  return lines;
}

}  // namespace

std::string TextFitting::LineBrokenParagraphWithFontSizeAndWidth(const std::string& paragraph,
                                                                 const Font& font, float fontSize,
                                                                 float maxWidth, bool isRTL) {
  std::u32string text = Utf32(paragraph);
  // The text comes as it is seen, with its beginning at the right. Turned round, it can be broken
  // from its beginning, and each line is turned back below. With room for three equal letters, "ab
  // cd" becomes "dc ba", breaks into "dc" and "ba", and ends as "cd" above "ab".
  if (isRTL) std::reverse(text.begin(), text.end());
  std::vector<std::string> lines;
  // The factor brings advances to the wanted size: 24 with a font made at 48 halves them.
  for (std::u32string& line :
       BreakParagraph(text, *font, fontSize / static_cast<float>(font->FontSize()), maxWidth)) {
    if (isRTL) std::reverse(line.begin(), line.end());
    lines.push_back(Utf8(line));
  }
  return Join(lines, "\n");
}

std::string TextFitting::LineBrokenTextWithFontSizeAndWidth(const std::string& text, const Font& font,
                                                            float fontSize, float maxWidth, bool isRTL) {
  using MirelLocalization::kRightToLeftMark;
  // A marked text is in reading order, so it is broken from its front like any other and turned
  // only afterwards. The marks are taken out first, or the inner call would end up here again.
  if (text.starts_with(kRightToLeftMark))
    return MirelLocalization::ReadFromRight(LineBrokenTextWithFontSizeAndWidth(
        Replace(text, kRightToLeftMark, ""), font, fontSize, maxWidth, false));
  std::vector<std::string> paragraphs = Split(text, '\n');
  // Each paragraph is broken by itself, so line breaks already in the text stay and the width
  // starts anew after them.
  for (std::string& paragraph : paragraphs)
    paragraph = LineBrokenParagraphWithFontSizeAndWidth(paragraph, font, fontSize, maxWidth, isRTL);
  return Join(paragraphs, "\n");
}

// --- Measuring

static int LineCount(const std::string& text) {
  // An empty text counts as one line, so the division in the fitting never meets a zero from here.
  return static_cast<int>(std::count(text.begin(), text.end(), '\n')) + 1;
}

// Each line is rounded up to a whole unit and one more is added at the end. Size 20 with a line
// height of 50 at font size 48 gives 20.83, so 21 a line and 43 for two lines.
int TextFitting::HeightOfTextWithFontSize(const std::string& text, const Font& font, int fontSize) {
  float lineHeight = static_cast<float>(fontSize * font->LineHeight()) / static_cast<float>(font->FontSize());
  return LineCount(text) * CeilToInt(lineHeight) + 1;
}

// Sums up at the font's own size and scales once at the end. Nothing is rounded, so the height can
// differ from that of HeightOfTextWithFontSize. An empty text measures zero both ways.
Vector2 TextFitting::CalculateTextDimensions(const std::string& text, const Font& font, float fontSize) {
  float widest = 0, width = 0, advance = 0;
  int lines = 0;
  std::u32string characters = Utf32(text);
  for (size_t i = 0; i < characters.size(); ++i) {
    if (font->Advance(characters[i], advance)) width += advance;
    // A line closes at a break or at the last character. A break at the very end is both and
    // closes just one line.
    if (characters[i] != U'\n' && i + 1 < characters.size()) continue;
    widest = std::max(widest, std::exchange(width, 0.0f));
    ++lines;
  }
  float scale = fontSize / static_cast<float>(font->FontSize());
  return {scale * widest, scale * static_cast<float>(lines * font->LineHeight())};
}

// --- Fitting

std::string TextFitting::LineBrokenTextConstrainedToAutoresizedRect(const std::string& text, const Font& font,
                                                                    Vector2 rect, Vector2 fontSizeLimits,
                                                                    bool isRTL, float& resultingFontSize) {
  // Stores the size with every try, so the size the caller receives belongs to the text that is
  // returned.
  auto brokenAt = [&](int size) {
    resultingFontSize = static_cast<float>(size);
    return LineBrokenTextWithFontSizeAndWidth(text, font, resultingFontSize, rect.x, isRTL);
  };
  // The size at which the lines already in the text fill the height: 100 high, line height 50 at
  // font size 40 and one line give 80. Breaking can only add lines, so a larger size needn't be
  // tried.
  float unbroken = std::floor(rect.y / static_cast<float>(font->LineHeight() * LineCount(text)) *
                              static_cast<float>(font->FontSize()));
  int max = static_cast<int>(std::min(unbroken, fontSizeLimits.y)), min = static_cast<int>(fontSizeLimits.x);
  // When even the smallest size is too tall it is used all the same, and the text may run out of
  // the rectangle.
  if (fontSizeLimits.x > static_cast<float>(max)) return brokenAt(min);

  int size = std::min(font->FontSize(), max);
  // Halves the range between min and max. With limits 10 and 40, a font size of 20 and 26 as the
  // largest that fits, it tries 20, 30, 25, 27, 26 and 27 again, then returns 26. The cap on
  // attempts ends a search that doesn't settle.
  for (int attempt = 0; attempt < 20; ++attempt) {
    std::string broken = brokenAt(size);
    auto height = static_cast<float>(HeightOfTextWithFontSize(broken, font, size));
    // At the smallest size a text that is too tall isn't rejected; the next branch returns it, as
    // there is nothing smaller to try.
    if (size != min && height > rect.y) {
      // No whole size lies between the two any more, so the text is broken once more at the lower
      // one.
      if (size - min <= 1) {
        if (size - min != 1) Log::Error("font bounds are wrong!");
        return brokenAt(min);
      }
      max = size;
      size = min + (size - min) / 2;
    } else if (size == max || height >= rect.y) {
      return broken;
    } else {
      min = size;
      // At least one step up, since half of a difference of 1 is 0 and the same size would be
      // tried again.
      size += std::max(1, (max - size) / 2);
    }
  }
  Log::Warning("Too many iterations to find font size");
  return brokenAt(min);
}

// --- By key and by language

std::string TextFitting::GetLocalizedStringConstrainedToWidth(const std::string& key,
                                                              const std::string& defaultValue,
                                                              const Font& font, int fontSize, int width) {
  return GetStringConstrainedToWidth(LocaleService::Instance().GetLocalizedString(key, defaultValue), font,
                                     static_cast<float>(fontSize), static_cast<float>(width));
}

std::string TextFitting::GetStringConstrainedToWidth(const std::string& str, const Font& font, float fontSize,
                                                     float width, const std::string& language) {
  // An empty language stands for the current one, which suits texts that were just looked up
  // without naming a language.
  return LineBrokenTextWithFontSizeAndWidth(str, font, fontSize, width,
                                            LocaleService::Instance().IsLanguageRTL(language));
}

std::string TextFitting::GetLocalizedStringConstrainedToAutoresizedRect(const std::string& key,
                                                                        const std::string& defaultValue,
                                                                        const Font& font,
                                                                        Vector2 fontSizeLimits,
                                                                        Vector2 rect) {
  LocaleService& service = LocaleService::Instance();
  // The fitting must report its size somewhere; here only the text is wanted.
  float size = 0;
  return LineBrokenTextConstrainedToAutoresizedRect(service.GetLocalizedString(key, defaultValue), font, rect,
                                                    fontSizeLimits, service.IsCurrentLanguageRTL(), size);
}

float TextFitting::BestFitFontSizeForLocalizedText(const std::string& key, const std::string& defaultValue,
                                                   const Font& font, Vector2 fontSizeLimits, Vector2 rect) {
  return BestFitFontSizeForText(LocaleService::Instance().GetLocalizedString(key, defaultValue), font,
                                fontSizeLimits, rect);
}

float TextFitting::BestFitFontSizeForText(const std::string& text, const Font& font, Vector2 fontSizeLimits,
                                          Vector2 rect, const std::string& language) {
  float size = 0;
  // Runs the whole search and drops the broken text, keeping only the size. Showing the text as
  // well therefore means breaking it again.
  LineBrokenTextConstrainedToAutoresizedRect(text, font, rect, fontSizeLimits,
                                             LocaleService::Instance().IsLanguageRTL(language), size);
  return size;
}

}  // namespace Vorna
