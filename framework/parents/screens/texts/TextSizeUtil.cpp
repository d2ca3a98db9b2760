/*
 * Lays a text out in given bounds and measures the resulting lines; the shorter overloads fill in
 * the text's own string and rectangle.
 */
#include "framework/parents/screens/texts/TextSizeUtil.h"

#include "engine/ui/RectTransform.h"

using namespace engine;

namespace MirelStore {

float TextSizeUtil::GetTextWidth(const Text& text) {
  return GetTextWidth(text, text.GetRectTransform().Width());
}
float TextSizeUtil::GetTextWidth(const Text& text, float maxWidth) {
  return GetTextWidth(text.GetText(), text, {maxWidth, text.GetRectTransform().Height()});
}
float TextSizeUtil::GetTextWidth(const std::string& rawText, const Text& text, Vector2 textMaxBounds) {
  // Needs a layout with at least one line; RebuildUnderline sorts out empty text before it asks.
  return Layout(rawText, text.SettingsFor(textMaxBounds))->Lines().back().width;
}

float TextSizeUtil::GetTextHeight(const std::string& rawText, const Text& text, Vector2 textMaxBounds) {
  float height = 0;
  // Empty text takes no height and is not laid out.
  if (!rawText.empty())
    for (const TextLine& line : Layout(rawText, text.SettingsFor(textMaxBounds))->Lines())
      height += line.height;
  return height;
}

}  // namespace MirelStore
