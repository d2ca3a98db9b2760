#pragma once
// Reads the tags of a text: <b> <i> <size=20> <color=#RRGGBBAA>, each with its closing one. What isn't a tag
// is text.
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Math.h"

namespace engine {

struct TextStyle {
  bool bold = false, italic = false;
  float size = 0;  // 0: the text's own
  bool colored = false;
  Color color;
  int around = 0;   // the style around the tag that began this one
  std::string tag;  // "size=20"
};

struct StyledCharacter {
  char32_t code;
  int byte;   // where it begins in the text
  int style;  // index into the styles; kTag: part of a tag, not shown
  static constexpr int kTag = -1;
};

struct RichText {
  std::vector<StyledCharacter> characters;
  std::vector<TextStyle> styles;

  RichText(std::string_view text, const TextStyle& first, bool readTags);
  static std::string TagName(const std::string& tag) { return tag.substr(0, tag.find('=')); }

 private:
  void ReadTags();
};

}  // namespace engine
