/*
 * Brings each line of a text into the order and letter forms in which it is drawn, with FriBidi
 * doing the work. Tags are first replaced by single characters, so that the reordering moves each
 * one whole, and are put back at the end. The FriBidi calls build on each other: types give
 * levels, levels and joining give shapes, and reordering comes last. If levels or reordering fail,
 * the line is returned as it came.
 */
#include "framework/texts/ArabicShaper.h"

#include <fribidi.h>

#include <vector>

#include "engine/core/Text.h"

using namespace engine;

namespace MirelLocalization {

namespace {

// Tags travel through the reordering as single letters of a private area. An opening tag and its closing one
// swap places when a line is turned round.
struct Tags {
  static constexpr char32_t kFirst = 0xF0000;
  std::vector<std::u32string> texts;

  std::u32string Hide(const std::u32string& line) {
    std::u32string out;
    for (size_t i = 0; i < line.size(); ++i) {
      // A "<" that no ">" follows is ordinary text and is copied as it is.
      size_t end = line[i] == U'<' ? line.find(U'>', i) : std::u32string::npos;
      if (end == std::u32string::npos) {
        out += line[i];
      } else {
        // The character carries the index of its tag: the third one becomes 0xF0002, and Show
        // subtracts kFirst to find the text again.
        out += kFirst + static_cast<char32_t>(texts.size());
        texts.push_back(line.substr(i, end - i + 1));
        i = end;
      }
    }
    return out;
  }
  static bool Closing(const std::u32string& tag) { return tag.size() > 1 && tag[1] == U'/'; }

  std::u32string Show(const std::u32string& line) const {
    // In a turned line a closing tag is met first; it then gives the opening text, and the other way round.
    std::vector<size_t> partner(texts.size()), open;
    // Tags are paired by nesting alone, not by name. For b, i, /i, /b the partners are 3, 2, 1, 0;
    // a tag without one stays its own partner.
    for (size_t i = 0; i < texts.size(); ++i) {
      partner[i] = i;
      if (!Closing(texts[i]))
        open.push_back(i);
      else if (!open.empty()) {
        partner[i] = open.back();
        partner[open.back()] = i;
        open.pop_back();
      }
    }
    std::vector<bool> met(texts.size());
    std::u32string out;
    for (char32_t c : line) {
      if (c < kFirst || c >= kFirst + texts.size()) {
        out += c;
        continue;
      }
      size_t tag = c - kFirst, other = partner[tag];
      // In a run that wasn't turned, the opening tag comes before its partner and the closing one
      // after it, so both keep their own text. In a turned run both comparisons come out the other
      // way, and both are swapped.
      bool turned = other != tag && Closing(texts[tag]) != met[other];
      met[tag] = true;
      out += texts[turned ? other : tag];
    }
    return out;
  }
};

std::u32string ShapeLine(const std::u32string& line) {
  Tags tags;
  std::u32string hidden = tags.Hide(line);
  auto length = static_cast<FriBidiStrIndex>(hidden.size());
  if (length == 0) return line;
  std::vector<FriBidiChar> text(hidden.begin(), hidden.end());
  std::vector<FriBidiCharType> types(length);
  std::vector<FriBidiBracketType> brackets(length);
  std::vector<FriBidiLevel> levels(length);
  std::vector<FriBidiArabicProp> joining(length);
  fribidi_get_bidi_types(text.data(), length, types.data());
  fribidi_get_bracket_types(text.data(), length, types.data(), brackets.data());
  // A tag must not part the letters on its two sides.
  for (FriBidiStrIndex i = 0; i < length; ++i)
    if (text[i] >= Tags::kFirst) types[i] = FRIBIDI_TYPE_ON;
  // The base direction is fixed, not found from the text, so even a line such as "ABC." is laid
  // out from the right and comes out as ".ABC".
  FriBidiParType direction = FRIBIDI_PAR_RTL;
  if (!fribidi_get_par_embedding_levels_ex(types.data(), brackets.data(), length, &direction, levels.data()))
    return line;
  fribidi_get_joining_types(text.data(), length, joining.data());
  // Joining looks at neighbours in reading order, so it has to happen before the line is turned.
  fribidi_join_arabic(types.data(), length, levels.data(), joining.data());
  fribidi_shape(FRIBIDI_FLAG_SHAPE_MIRRORING | FRIBIDI_FLAG_SHAPE_ARAB_PRES | FRIBIDI_FLAG_SHAPE_ARAB_LIGA,
                levels.data(), length, joining.data(), text.data());
  if (!fribidi_reorder_line(FRIBIDI_FLAGS_DEFAULT, types.data(), length, 0, direction, levels.data(),
                            text.data(), nullptr))
    return line;
  std::u32string shaped;
  // A ligature such as lam-alef takes one place and leaves a filler in the other, which keeps the
  // arrays equally long until here.
  for (FriBidiChar c : text)
    if (c != FRIBIDI_CHAR_FILL) shaped += static_cast<char32_t>(c);
  return tags.Show(shaped);
}

}  // namespace

// Lines are turned one by one and keep their order. Text has to be wrapped before this call, since
// a later wrap would put the end of a turned sentence on the upper row.
std::string ShapeArabic(const std::string& text) {
  std::vector<std::string> lines = Split(text, '\n');
  for (std::string& line : lines) line = Utf8(ShapeLine(Utf32(line)));
  return Join(lines, "\n");
}

}  // namespace MirelLocalization
