/*
 * Decodes UTF-8 into one entry for each code point and, when asked, finds the tags among them.
 * Tags aren't removed but marked, so indices and byte places still fit the source text. Each
 * opening tag that can be applied adds a copy of the current style with its change; the `around`
 * links of these copies serve as the stack by which closing tags find their way back.
 */
#include "engine/text/RichText.h"

#include <unicode/utf8.h>

#include <algorithm>

#include "engine/core/Text.h"

namespace engine {

namespace {

constexpr size_t kLongestTag = 32;
constexpr float kLargestSize = 1000;

// "<size=20>" at that place; empty when there is no such thing.
std::string TagAt(const std::vector<StyledCharacter>& text, size_t at) {
  std::string tag;
  if (text[at].code != '<') return tag;
  // Only ASCII is taken, so the length of the tag is also the number of characters it covers,
  // which ReadTags relies on.
  for (size_t i = at; i < text.size() && tag.size() < kLongestTag && text[i].code < 128; ++i) {
    tag += static_cast<char>(text[i].code);
    if (text[i].code == '>') return ToLower(tag);
  }
  return {};
}

bool ReadColor(std::string_view value, Color& color) {
  static constexpr std::pair<std::string_view, std::string_view> names[] = {
      {"black", "#000000"}, {"blue", "#0000ff"},  {"cyan", "#00ffff"},
      {"green", "#008000"}, {"grey", "#808080"},  {"orange", "#ffa500"},
      {"red", "#ff0000"},   {"white", "#ffffff"}, {"yellow", "#ffff00"}};
  for (const auto& [name, code] : names)
    if (value == name) return ParseColor(code, color);
  return ParseColor(value, color);
}

// May have changed the style even when it returns false, so it has to be given a copy.
bool Apply(const std::string& tag, TextStyle& style) {
  std::string name = RichText::TagName(tag);
  // For "size=20" the name has 4 letters and the value begins at 5. A bare "b" has no "=", and the
  // minimum keeps the start within the string.
  std::string_view value = std::string_view(tag).substr(std::min(tag.size(), name.size() + 1));
  if (value.size() > 1 && value.front() == '"' && value.back() == '"')
    value = value.substr(1, value.size() - 2);
  if (name == "b" && value.empty()) return style.bold = true;
  if (name == "i" && value.empty()) return style.italic = true;
  if (name == "color") return style.colored = ReadColor(value, style.color);
  double size = 0;
  // Put as a negation, so that a size that isn't a number is refused too.
  if (name != "size" || !ParseFloat(value, size) || !(size > 0 && size <= kLargestSize)) return false;
  style.size = static_cast<float>(size);
  return true;
}

}  // namespace

RichText::RichText(std::string_view text, const TextStyle& first, bool readTags) : styles{first} {
  characters.reserve(text.size());
  const uint8_t* bytes = reinterpret_cast<const uint8_t*>(text.data());
  for (int32_t i = 0, length = static_cast<int32_t>(text.size()); i < length;) {
    int32_t start = i;
    UChar32 code;
    U8_NEXT(bytes, i, length, code);
    // Broken bytes become the replacement character and still keep their place.
    characters.push_back({code < 0 ? U'\ufffd' : static_cast<char32_t>(code), start, 0});
  }
  if (readTags) ReadTags();
}

void RichText::ReadTags() {
  int style = 0;
  for (size_t i = 0; i < characters.size();) {
    std::string tag = TagAt(characters, i);
    bool isTag = false;
    if (tag.size() > 2 && tag[1] == '/') {
      // Only the innermost open tag can be closed: in "<b><i>x</b>" the "</b>" stays text. Style 0
      // has no tag to close.
      isTag = style != 0 && tag == "</" + TagName(styles[style].tag) + ">";
      if (isTag) style = styles[style].around;
    } else if (tag.size() > 2) {
      std::string inside = tag.substr(1, tag.size() - 2);
      TextStyle changed = styles[style];
      isTag = Apply(inside, changed);
      if (isTag) {
        changed.around = style;
        changed.tag = inside;
        style = static_cast<int>(styles.size());
        styles.push_back(changed);
      }
    }
    size_t end = i + (isTag ? tag.size() : 1);
    for (; i < end; ++i) characters[i].style = isTag ? StyledCharacter::kTag : style;
  }
}

}  // namespace engine
