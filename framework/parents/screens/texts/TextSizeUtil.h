#pragma once
// How much room texts take.
#include <string>

#include "engine/ui/Text.h"

namespace MirelStore {

class TextSizeUtil {
 public:
  // Of the last line, in the text's own rectangle or in other bounds.
  static float GetTextWidth(const engine::Text& text);
  static float GetTextWidth(const engine::Text& text, float maxWidth);
  static float GetTextWidth(const std::string& rawText, const engine::Text& text,
                            engine::Vector2 textMaxBounds);
  // Of all lines.
  static float GetTextHeight(const std::string& rawText, const engine::Text& text,
                             engine::Vector2 textMaxBounds);
};

}  // namespace MirelStore
