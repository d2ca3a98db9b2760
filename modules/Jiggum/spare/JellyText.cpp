/*
 * Renders jellies and their kinds as text. One table indexed by JellyType gives the colours, and
 * DebugColorString turns them into the tags that ToString puts around each letter.
 */
#include "modules/Jiggum/spare/JellyText.h"

#include <cstdio>

#include "engine/core/EnumNames.h"

using namespace engine;

namespace Jiggum {

Color DebugColor(JellyType type) {
  static constexpr Color kColors[] = {
      {0, 0, 0},           {0, 0.6f, 0},       {1, 0, 0},        {1, 0.9216f, 0.0157f},
      {1, 1, 1},           {0.7f, 0, 1},       {0.5f, 1, 0},     {0, 0, 1},
      {1, 0.5f, 0},        {1, 0.5f, 0.5f},    {1, 0.5f, 0.25f}, {1, 0.5f, 0.75f},
      {0.75f, 0.5f, 0.5f}, {0.5f, 0.7f, 0.5f}, {1, 0, 1},        {0.8f, 0.8f, 0.8f}};
  const auto index = static_cast<size_t>(type);
  // A negative type would turn into a huge index, so one comparison guards both ends; outside the
  // table the colour is white.
  return index < std::size(kColors) ? kColors[index] : Color::White();
}

Color DebugColor(const Jelly& jelly) {
  Color sum(0, 0, 0, 0);
  for (int i = 0; i < CompoundType::Count; ++i) sum = sum + DebugColor(jelly.CompoundType[i]);
  // Empty slots count too: one red kind among four slots gives a red of 0.25.
  return sum * (1.0f / CompoundType::Count);
}

std::string DebugColorString(const Color& color) {
  const Color32 c = color;
  // Nine characters and the closing zero fill the ten bytes exactly.
  char text[10];
  std::snprintf(text, sizeof text, "#%02X%02X%02X%02X", c.r, c.g, c.b, c.a);
  return text;
}

std::string ToString(CompoundType type) {
  std::string text = "(" + std::to_string(static_cast<int32_t>(type.rawValue)) + ": ";
  for (int i = 0; i < CompoundType::Count; ++i) text += NameOf(type[i]) + " ";
  return text + ")";
}

std::string ToString(const Jelly& jelly) {
  std::string text;
  for (int i = 0; i < jelly.CompoundType.FilledCount(); ++i)
    text += "<color=" + DebugColorString(DebugColor(jelly.CompoundType[i])) + ">j</color>";
  return text + ":" + std::to_string(jelly.Connections);
}

}  // namespace Jiggum
