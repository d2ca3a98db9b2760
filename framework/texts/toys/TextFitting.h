#pragma once
// Breaks texts into lines and finds the font size that fills a rectangle. Texts that read from right to left
// come as they are seen, and are broken from their end. Those behind a right-to-left mark come as they are
// read, like all others.
#include <string>

#include "engine/core/Math.h"
#include "engine/text/Font.h"

namespace Vorna {

class TextFitting {
 public:
  using Font = engine::Ref<engine::Font>;
  using Vector2 = engine::Vector2;

  // Lines end at blanks, which go, or in the middle of a word that is too long. A letter that is wider than a
  // whole line leaves an empty one.
  static std::string LineBrokenParagraphWithFontSizeAndWidth(const std::string& paragraph, const Font& font,
                                                             float fontSize, float maxWidth, bool isRTL);
  static std::string LineBrokenTextWithFontSizeAndWidth(const std::string& text, const Font& font,
                                                        float fontSize, float maxWidth, bool isRTL);
  static int HeightOfTextWithFontSize(const std::string& text, const Font& font, int fontSize);
  static Vector2 CalculateTextDimensions(const std::string& text, const Font& font, float fontSize);
  // The limits are the smallest and the largest size.
  static std::string LineBrokenTextConstrainedToAutoresizedRect(const std::string& text, const Font& font,
                                                                Vector2 rect, Vector2 fontSizeLimits,
                                                                bool isRTL, float& resultingFontSize);

  // The same for what a key stands for in the current language.
  static std::string GetLocalizedStringConstrainedToWidth(const std::string& key,
                                                          const std::string& defaultValue, const Font& font,
                                                          int fontSize, int width);
  static std::string GetLocalizedStringConstrainedToAutoresizedRect(const std::string& key,
                                                                    const std::string& defaultValue,
                                                                    const Font& font, Vector2 fontSizeLimits,
                                                                    Vector2 rect);
  static float BestFitFontSizeForLocalizedText(const std::string& key, const std::string& defaultValue,
                                               const Font& font, Vector2 fontSizeLimits, Vector2 rect);
  // And for a text in a given language; an empty one is the current.
  static std::string GetStringConstrainedToWidth(const std::string& str, const Font& font, float fontSize,
                                                 float width, const std::string& language = {});
  static float BestFitFontSizeForText(const std::string& text, const Font& font, Vector2 fontSizeLimits,
                                      Vector2 rect, const std::string& language = {});
};

}  // namespace Vorna
