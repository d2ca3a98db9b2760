/*
 * Rewrites text line by line so that its letters stand in the order in which they are seen. Each
 * line is parsed into characters and styles, FriBidi shapes and reorders the characters without
 * their tags, and the tags are written anew wherever the style changes. Styles form a tree through
 * `around`, with 0 outside all tags.
 */
#include "engine/text/VisualOrder.h"

#include <fribidi.h>

#include <algorithm>
#include <new>
#include <numeric>

#include "engine/core/Text.h"
#include "engine/text/RichText.h"

namespace engine {

namespace {

constexpr FriBidiFlags kFlags = FRIBIDI_FLAGS_DEFAULT | FRIBIDI_FLAGS_ARABIC;
// FriBidi leaves this in place of a letter that went into a ligature, such as alef after lam, so
// that the arrays keep their length.
constexpr FriBidiChar kJoinedIntoNeighbour = 0xfeff;

// From one style to another: closes tags up to the innermost that is around both, then opens others.
std::string TagsBetween(const RichText& text, int from, int to) {
  // Climbs towards the root, which counts on a style having a higher number than the one around
  // it.
  auto isAround = [&](int outer, int inner) {
    while (inner > outer) inner = text.styles[inner].around;
    return inner == outer;
  };
  std::string closing, opening;
  for (; !isAround(from, to); from = text.styles[from].around)
    closing += "</" + RichText::TagName(text.styles[from].tag) + ">";
  // Goes from the inside out, so each tag is put before those already found.
  for (; to != from; to = text.styles[to].around) opening = "<" + text.styles[to].tag + ">" + opening;
  return closing + opening;
}

std::string LineToVisualOrder(const std::string& line) {
  RichText text(line, {}, true);
  std::vector<FriBidiChar> codes;
  std::vector<int> styles;
  for (const StyledCharacter& c : text.characters)
    if (c.style != StyledCharacter::kTag) {
      codes.push_back(c.code);
      styles.push_back(c.style);
    }

  FriBidiStrIndex count = static_cast<FriBidiStrIndex>(codes.size());
  std::vector<FriBidiCharType> types(codes.size());
  fribidi_get_bidi_types(codes.data(), count, types.data());
  if (std::none_of(types.begin(), types.end(),
                   [](FriBidiCharType t) { return FRIBIDI_IS_RTL(t) && FRIBIDI_IS_LETTER(t); }))
    return line;
  std::vector<FriBidiBracketType> brackets(codes.size());
  fribidi_get_bracket_types(codes.data(), count, types.data(), brackets.data());
  std::vector<FriBidiLevel> levels(codes.size());
  FriBidiParType base = FRIBIDI_PAR_RTL;
  if (!fribidi_get_par_embedding_levels_ex(types.data(), brackets.data(), count, &base, levels.data()))
    throw std::bad_alloc();
  std::vector<FriBidiArabicProp> joins(codes.size());
  fribidi_get_joining_types(codes.data(), count, joins.data());
  fribidi_join_arabic(types.data(), count, levels.data(), joins.data());
  // Has to come before the reordering, since letters join with their neighbours in reading order.
  fribidi_shape(kFlags, levels.data(), count, joins.data(), codes.data());
  std::vector<FriBidiStrIndex> order(codes.size());
  std::iota(order.begin(), order.end(), 0);
  if (!fribidi_reorder_line(kFlags, types.data(), count, 0, base, levels.data(), nullptr, order.data()))
    throw std::bad_alloc();

  std::string out;
  int style = 0;
  // Codes and styles are still in reading order; `order` says, from left to right, which of them
  // comes next. Where reordering splits a tagged stretch, its tags are closed and opened again.
  for (FriBidiStrIndex i : order) {
    if (codes[i] == kJoinedIntoNeighbour) continue;
    out += TagsBetween(text, style, styles[i]);
    style = styles[i];
    char32_t code = codes[i];
    out += Utf8(std::u32string_view(&code, 1));
  }
  return out + TagsBetween(text, style, 0);
}

}  // namespace

std::string ToVisualOrder(std::string_view text) {
  std::vector<std::string> lines = Split(text, '\n');
  for (std::string& line : lines) line = LineToVisualOrder(line);
  return Join(lines, "\n");
}

}  // namespace engine
