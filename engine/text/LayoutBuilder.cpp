/*
 * Turns a styled text into placed lines, characters and glyphs. The constructor splits it at line
 * breaks into paragraphs; Build chooses a font size, breaks the paragraphs into lines at that size
 * and places them. Trying a size only means breaking again, as the paragraphs stay the same. Lines
 * go down from y = 0, so tops and baselines fall from one line to the next. Build gives its layout
 * away, so each builder can build once.
 */
#include "engine/text/LayoutBuilder.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/text/FontFace.h"

namespace engine {

// A rectangle as large as the text itself must hold it, whatever was rounded on the way.
static constexpr int kUnplaced = -1;  // the line of a character that isn't shown
static constexpr float kSlack = 0.01f, kSlackShare = 1.0005f;

static TextStyle FirstStyle(const TextSettings& settings) {
  int flags = static_cast<int>(settings.style);
  TextStyle style;
  // The lowest bit means bold and the next one italic, so 3 is both.
  style.bold = flags & 1;
  style.italic = flags & 2;
  return style;
}

LayoutBuilder::LayoutBuilder(std::string_view text, const TextSettings& settings)
    : settings_(settings),
      font_(settings.font ? settings.font : Font::Default()),
      textLength_(static_cast<int>(text.size())),
      text_(text, FirstStyle(settings), settings.richText) {
  int count = static_cast<int>(text_.characters.size());
  // Runs up to and including `count`, so that an empty text and one that ends in a line break get
  // a last, empty paragraph: "a\n" gives two.
  for (int first = 0; first <= count;) {
    int end = first;
    while (end < count && text_.characters[end].code != '\n') ++end;
    paragraphs_.emplace_back(text_, first, end, *font_, layout_->faces_);
    // Unlike the paragraph, the span includes the line break, which the last paragraph doesn't
    // have.
    spans_.push_back({first, std::min(end + 1, count)});
    first = end + 1;
  }
}

std::shared_ptr<const TextLayout> LayoutBuilder::Build() {
  // Best fit goes before whole words when both are set.
  float fontSize = settings_.bestFit      ? BestSize()
                   : settings_.wholeWords ? SizeForWholeWords()
                                          : settings_.fontSize;
  layout_->fontSize_ = fontSize;
  layout_->pixelsPerUnit_ = settings_.pixelsPerUnit;
  // Not where lines have to stay as they were typed.
  const bool isBalanced = static_cast<int>(settings_.anchor) % 3 == 1 || settings_.wholeWords;
  Place(Break(fontSize, isBalanced), fontSize);
  return std::move(layout_);
}

// --- Sizes

float LayoutBuilder::SizeOf(int style, float fontSize) const {
  float own = text_.styles[style].size;  // grows and shrinks with the text around it
  // A part of size 20 in a text of 40 gets 10 when the text is shown at 20.
  return own > 0 ? own * fontSize / settings_.fontSize : fontSize;
}

float LayoutBuilder::LineHeight(const Line& line, float fontSize, float& ascent) const {
  const std::vector<ShapedCharacter>& characters = paragraphs_[line.paragraph].Characters();
  // An empty line is as high as the font size asks; any other follows its largest characters, so a
  // line of only small ones is lower.
  float largest = line.from == line.to ? fontSize : 0;
  for (int i = line.from; i < line.to; ++i)
    largest = std::max(largest, SizeOf(characters[i].style, fontSize));
  // Measured on the font's own face, so characters borrowed from other fonts don't change the
  // distance of lines.
  const FontFace& face = *font_->OwnFace(text_.styles[0].bold);
  float height = face.LineHeight() * largest, spaced = height * settings_.lineSpacing;
  // Half of the extra spacing goes above the text: a height of 20 with a spacing of 1.5 gives 30,
  // and the baseline is 5 lower.
  ascent = face.Ascent() * largest + (spaced - height) / 2;
  return spaced;
}

// Spaces at the end count only where the paragraph ends, not where the line was broken.
float LayoutBuilder::Width(const Line& line, float fontSize) const {
  const std::vector<ShapedCharacter>& characters = paragraphs_[line.paragraph].Characters();
  int to = line.to;
  while (line.broken && to > line.from && characters[to - 1].space) --to;
  float width = 0;
  for (int i = line.from; i < to; ++i) width += AdvanceOf(characters[i], fontSize);
  return width;
}

// The largest size at which everything fits. When a word would have to be broken, a smaller one is better.
float LayoutBuilder::BestSize() const {
  int low = std::max(1, settings_.minSize), high = std::max(low, settings_.maxSize);
  while (low < high) {
    // Rounded up, since with 10 and 11 left a middle of 10 that fits would repeat forever. The
    // smallest size is returned even when it doesn't fit either.
    int middle = (low + high + 1) / 2;
    if (Fits(static_cast<float>(middle)))
      low = middle;
    else
      high = middle - 1;
  }
  return static_cast<float>(low);
}

float LayoutBuilder::SizeForWholeWords() const {
  // Goes down in steps of one, to no less than half: from 16 it tries down to 9 and then returns 8
  // without a test.
  float size = settings_.fontSize, least = size / 2;
  while (size - 1 >= least && !Break(size).wordsWhole) size -= 1;
  return size;
}

bool LayoutBuilder::Fits(float fontSize) const {
  Lines lines = Break(fontSize);
  return lines.wordsWhole && lines.size.x <= settings_.extents.x * kSlackShare + kSlack &&
         lines.size.y <= settings_.extents.y * kSlackShare + kSlack;
}

// --- Lines

LayoutBuilder::Lines LayoutBuilder::Break(float fontSize, bool balanced) const {
  Lines lines;
  for (int i = 0; i < static_cast<int>(paragraphs_.size()); ++i)
    balanced ? BalanceParagraph(i, fontSize, lines) : BreakParagraph(i, fontSize, settings_.extents.x, lines);
  float ascent;
  for (const Line& line : lines.lines) {
    lines.size.x = std::max(lines.size.x, Width(line, fontSize));
    lines.size.y += LineHeight(line, fontSize, ascent);
  }
  return lines;
}

static bool EndsSentence(char32_t c) { return c == U'。' || c == U'、' || c == U'！' || c == U'？'; }

// Fills each line as far as it goes. Without wrapping, or in an empty paragraph, the whole becomes
// one line.
void LayoutBuilder::BreakParagraph(int index, float fontSize, float extent, Lines& lines) const {
  const std::vector<ShapedCharacter>& characters = paragraphs_[index].Characters();
  int count = static_cast<int>(characters.size()), from = 0;
  float room = extent * kSlackShare + kSlack;
  if (settings_.horizontal == HorizontalWrap::kWrap) {
    int lastBreak = 0;
    float width = 0, widthAtBreak = 0;
    for (int i = 0; i < count; ++i) {
      const ShapedCharacter& c = characters[i];
      // Noted before the advance is added, so widthAtBreak is all that stays on the line, its
      // spaces included.
      if (c.breakBefore) {
        lastBreak = i;
        widthAtBreak = width;
      }
      float advance = AdvanceOf(c, fontSize);
      width += advance;
      // Spaces never force a break; they hang over. `i > from` leaves at least one character on
      // each line, however narrow the room. It is a loop because the word moved to the next line
      // may be too wide there as well, and is then broken inside.
      while (width > room && !c.space && c.starts && i > from) {
        bool inWord = lastBreak <= from;
        int to = inWord ? i : lastBreak;
        // The character before the mark goes down with it, unless that would leave the line empty.
        if (inWord && i - 1 > from && EndsSentence(characters[i].code)) --to;  // never begins a line
        lines.wordsWhole &= !inWord;
        lines.lines.push_back({index, from, to, true});
        // The width of what has moved down: with 110 so far and a break at 70, 40 remain. Inside a
        // word it is this character, plus the one taken along with it.
        width = !inWord  ? width - widthAtBreak
                : to < i ? advance + AdvanceOf(characters[to], fontSize)
                         : advance;
        from = to;
      }
    }
  }
  lines.lines.push_back({index, from, count});
}

void LayoutBuilder::BalanceParagraph(int index, float fontSize, Lines& lines) const {
  // Collected apart, so that a broken word in one paragraph doesn't keep the others from being
  // balanced.
  Lines own;
  BreakParagraph(index, fontSize, settings_.extents.x, own);
  if (own.wordsWhole && own.lines.size() > 1) Balance(own.lines, fontSize);
  lines.wordsWhole &= own.wordsWhole;
  lines.lines.insert(lines.lines.end(), own.lines.begin(), own.lines.end());
}

// Thai has spaces between clauses only.
static bool EndsClause(char32_t c, bool hasSpace) {
  static constexpr std::u32string_view kMarks = U".,;:!?\u060C\u061B\u061F\uFF0C\uFF1A\uFF1B";
  return EndsSentence(c) || kMarks.find(c) != kMarks.npos || (hasSpace && c >= 0x0e00 && c < 0x0e80);
}

// Lines rather end where a clause does, since "Please try again. It" above a few other words reads badly. Words
// that have a colour stay together.
std::vector<LayoutBuilder::LineEnd> LayoutBuilder::LineEnds(const Line& whole, float fontSize) const {
  constexpr float kBad = 0.35f;  // as two lines of which one has 0.4 of the other's length
  const std::vector<ShapedCharacter>& characters = paragraphs_[whole.paragraph].Characters();
  // Each entry has the character at which a line may begin, the width before it without and with
  // the spaces between, and a cost. With letters and spaces 10 wide, "ab cd" has a break at 3 with
  // an end of 20 and a next of 30. This first entry is the start of the paragraph.
  std::vector<LineEnd> ends{{0, 0, 0, 0}};
  float width = 0, end = 0;
  for (int i = 0, last = 0; i < whole.to; ++i) {
    const ShapedCharacter& c = characters[i];
    if (i > 0 && c.breakBefore) {
      // Style 0 is the text's own; only neighbours that share another style count as belonging
      // together.
      const bool partsColour = c.style != 0 && c.style == characters[i - 1].style;
      const float clause = EndsClause(characters[last].code, characters[i - 1].space) ? 0 : kBad;
      ends.push_back({i, end, width, clause + (partsColour ? kBad : 0)});
    }
    width += AdvanceOf(c, fontSize);
    if (c.space) continue;
    end = width;
    // Spaces are passed over, so the clause is judged by its last visible character.
    last = i;
  }
  ends.push_back({whole.to, width, width, 0});
  return ends;
}

// About equally long lines: no single word stands below the others.
void LayoutBuilder::Balance(std::vector<Line>& lines, float fontSize) const {
  struct Way {
    float cost = std::numeric_limits<float>::infinity();
    size_t from = 0;
  };
  // Keeps the number of lines and chooses the breaks anew. ways[n][e] holds the cheapest way to
  // have n lines end at ends[e], and which end the last of them starts from.
  const std::vector<LineEnd> ends = LineEnds({lines[0].paragraph, 0, lines.back().to}, fontSize);
  const float room = settings_.extents.x * kSlackShare + kSlack;
  const float even = ends.back().end / static_cast<float>(lines.size());
  // The best way to each end with so many lines.
  std::vector<std::vector<Way>> ways(lines.size() + 1, std::vector<Way>(ends.size()));
  ways[0][0].cost = 0;
  for (size_t line = 1; line < ways.size(); ++line)
    for (size_t to = line; to < ends.size(); ++to)
      for (size_t from = to; from-- > 0;) {
        // `from` runs backwards, so the line only gets longer, and after the first that is too
        // long no other can fit.
        const float length = ends[to].end - ends[from].next, uneven = length / even - 1;
        if (length > room) break;
        // Being uneven costs its square: with an average of 100, a line of 80 costs 0.04. An end
        // that can't be reached stays infinite and is never chosen.
        const float cost = ways[line - 1][from].cost + uneven * uneven + ends[to].cost;
        if (cost < ways[line][to].cost) ways[line][to] = {cost, from};
      }
  size_t at = ends.size() - 1;
  // With no way to the end, the lines stay as they were first broken.
  if (std::isinf(ways.back()[at].cost)) return;
  // Follows the choices back from the last line. Only the ends of the lines change; their number
  // and `broken` marks still hold.
  for (size_t line = lines.size(); line > 0; --line) {
    lines[line - 1].to = ends[at].at;
    at = ways[line][at].from;
    lines[line - 1].from = ends[at].at;
  }
}

// --- Places

void LayoutBuilder::Place(const Lines& lines, float fontSize) {
  TextLayout& layout = *layout_;
  layout.size_ = lines.size;
  // Lines are first stacked from 0 downwards. How far all move down is known only once the visible
  // ones are counted.
  float top = 0, ascent;
  for (const Line& from : lines.lines) {
    TextLine line;
    line.width = Width(from, fontSize);
    line.height = LineHeight(from, fontSize, ascent);
    line.top = -top;
    line.baseline = -top - ascent;
    top += line.height;
    layout.lines_.push_back(line);
  }
  layout.visibleLines_ = CountVisible();
  float visible = 0;
  for (int i = 0; i < layout.visibleLines_; ++i) visible += layout.lines_[i].height;
  // Anchors count in rows of three: the remainder is the column (0 left, 1 centre, 2 right), the
  // quotient the row from the top.
  int anchor = static_cast<int>(settings_.anchor);
  // With an extent of 100 and 60 visible, the middle row moves down by 20 and the lowest by 40.
  float down = (settings_.extents.y - visible) * static_cast<float>(anchor / 3) / 2;

  // One more than there are characters, for the end of the text. What no line places stays marked
  // until PlaceTheRest.
  layout.characters_.assign(text_.characters.size() + 1, {0, kUnplaced});
  for (size_t i = 0; i < lines.lines.size(); ++i) {
    TextLine& line = layout.lines_[i];
    line.left = (settings_.extents.x - line.width) * static_cast<float>(anchor % 3) / 2;
    line.top -= down;
    line.baseline -= down;
    PlaceLine(lines.lines[i], line, fontSize);
  }
  // Has to come first, as PlaceTheRest goes through the range of characters of each line.
  FindCharacters(lines);
  PlaceTheRest();
}

// A first line that sticks out a little is better than none.
int LayoutBuilder::CountVisible() const {
  const std::vector<TextLine>& lines = layout_->lines_;
  int count = static_cast<int>(lines.size()), visible = 0;
  if (settings_.vertical == VerticalWrap::kOverflow) return count;
  // Tops are negative here, so height minus top is how far down a line reaches: 40 for the second
  // of two lines of 20.
  float room = settings_.extents.y * kSlackShare + kSlack;
  while (visible < count && lines[visible].height - lines[visible].top <= room) ++visible;
  // The first line is shown when at least half its height fits.
  return visible == 0 && lines[0].height / 2 <= room ? 1 : visible;
}

void LayoutBuilder::PlaceLine(const Line& from, TextLine& line, float fontSize) {
  const Paragraph& paragraph = paragraphs_[from.paragraph];
  const std::vector<ShapedCharacter>& characters = paragraph.Characters();
  // `line` has to be an element of the layout's lines, since its number comes from its address.
  int number = static_cast<int>(&line - layout_->lines_.data());
  // The spaces at which a line was broken hang over its end.
  float x = line.left;
  // Read from right to left, the hanging spaces are the leftmost. Starting earlier by their width
  // keeps the visible text at line.left.
  if (paragraph.RightToLeft() && from.broken) {
    Line whole = from;
    whole.broken = false;
    x -= Width(whole, fontSize) - line.width;
  }
  // Goes through the characters as they stand from left to right, but stores each under its index
  // in the text.
  for (int i : paragraph.Order(from.from, from.to)) {
    const ShapedCharacter& c = characters[i];
    TextCharacter& character = layout_->characters_[c.index];
    character.line = number;
    character.x = x;
    character.advance = AdvanceOf(c, fontSize);
    character.rightToLeft = c.rightToLeft;
    character.starts = c.starts;
    x += character.advance;
  }
  // The end in reading order is the left edge of the last character if that runs from right to
  // left, else its right edge.
  const TextCharacter* last =
      from.from == from.to ? nullptr : &layout_->characters_[characters[from.to - 1].index];
  lineEnds_.push_back(!last ? line.left : last->rightToLeft ? last->x : last->x + last->advance);
  // Characters of hidden lines have places too, only no glyphs.
  if (number >= layout_->visibleLines_) return;
  for (int i = from.from; i < from.to; ++i) {
    const ShapedCharacter& c = characters[i];
    if (c.glyphCount == 0) continue;
    float left = layout_->characters_[c.index].x;
    // The letters that share the glyph may lie to its left in right-to-left text, so it starts at
    // the leftmost of them.
    for (int k = i + 1; k < from.to && characters[k].glyphCount == 0; ++k)  // one glyph for several letters
      left = std::min(left, layout_->characters_[characters[k].index].x);
    AddGlyphs(paragraph, c, {left, line.baseline}, fontSize);
  }
}

void LayoutBuilder::AddGlyphs(const Paragraph& paragraph, const ShapedCharacter& c, Vector2 pen,
                              float fontSize) {
  const TextStyle& style = text_.styles[c.style];
  float size = SizeOf(c.style, fontSize);
  for (int i = c.firstGlyph; i < c.firstGlyph + c.glyphCount; ++i) {
    const ShapedGlyph& glyph = paragraph.Glyphs()[i];
    if (!c.space)
      layout_->glyphs_.push_back({glyph.id, glyph.face, glyph.embolden, style.italic, style.colored, size,
                                  pen + glyph.offset * size, style.color});
    // Spaces add no glyph but still move the pen.
    pen.x += glyph.advance * size;
  }
}

// Which part of the text each line has, tags and line breaks included.
void LayoutBuilder::FindCharacters(const Lines& lines) {
  int count = static_cast<int>(lines.lines.size());
  for (int first = 0, end; first < count; first = end) {
    int paragraph = lines.lines[first].paragraph;
    for (end = first + 1; end < count && lines.lines[end].paragraph == paragraph;) ++end;
    const std::vector<ShapedCharacter>& characters = paragraphs_[paragraph].Characters();
    int next = spans_[paragraph].end;
    // From the last line to the first, so that each ends where the next begins and no character is
    // left out. The first line starts with the span, which takes in tags before its first
    // character.
    for (int k = 0; k < end - first; ++k) {
      int number = end - 1 - k;
      const Line& from = lines.lines[number];
      TextLine& line = layout_->lines_[number];
      line.end = next;
      line.first = k == end - first - 1 ? spans_[paragraph].first : characters[from.from].index;
      next = line.first;
    }
  }
}

// Tags stand where the next character does, line breaks and the end of the text behind their line.
void LayoutBuilder::PlaceTheRest() {
  std::vector<TextCharacter>& characters = layout_->characters_;
  for (size_t i = 0; i < text_.characters.size(); ++i) characters[i].byte = text_.characters[i].byte;
  for (size_t number = 0; number < layout_->lines_.size(); ++number) {
    const TextLine& line = layout_->lines_[number];
    // Going backwards, what follows the last placed character gets the end of the line, and the
    // rest the near edge of the character after it: the right edge if that runs from right to
    // left.
    float x = lineEnds_[number];
    for (int i = line.end - 1; i >= line.first; --i) {
      TextCharacter& c = characters[i];
      if (c.line != kUnplaced) {
        x = c.rightToLeft ? c.x + c.advance : c.x;
        continue;
      }
      c.line = static_cast<int>(number);
      c.x = x;
      // True for line breaks and false for tags.
      c.starts = text_.characters[i].code == '\n';
    }
  }
  // The additional entry stands behind the last line, with the length of the text as its byte.
  TextCharacter& end = characters.back();
  end.byte = textLength_;
  end.line = static_cast<int>(layout_->lines_.size()) - 1;
  end.x = lineEnds_.back();
}

}  // namespace engine
