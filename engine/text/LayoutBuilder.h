#pragma once
// Makes a layout: shapes the text once, then puts it into lines at as many sizes as best fit needs to try.
#include <string_view>
#include <vector>

#include "engine/text/Paragraph.h"
#include "engine/text/RichText.h"
#include "engine/text/TextLayout.h"

namespace engine {

class LayoutBuilder {
 public:
  LayoutBuilder(std::string_view text, const TextSettings& settings);
  std::shared_ptr<const TextLayout> Build();

 private:
  struct Line {
    int paragraph, from, to;  // characters of the paragraph
    bool broken = false;      // ends at a space that isn't seen
  };
  struct LineEnd {
    int at;
    float end, next;  // of the line before it and where the next begins, were all of it one line
    float cost;
  };
  struct Lines {
    std::vector<Line> lines;
    bool wordsWhole = true;
    Vector2 size;
  };
  float SizeOf(int style, float fontSize) const;
  float AdvanceOf(const ShapedCharacter& c, float fontSize) const {
    return c.advance * SizeOf(c.style, fontSize);
  }
  float LineHeight(const Line& line, float fontSize, float& ascent) const;
  float Width(const Line& line, float fontSize) const;
  Lines Break(float fontSize, bool balanced = false) const;
  void BreakParagraph(int index, float fontSize, float extent, Lines& lines) const;
  void BalanceParagraph(int index, float fontSize, Lines& lines) const;
  std::vector<LineEnd> LineEnds(const Line& whole, float fontSize) const;
  void Balance(std::vector<Line>& lines, float fontSize) const;
  bool Fits(float fontSize) const;
  float BestSize() const;
  float SizeForWholeWords() const;

  void Place(const Lines& lines, float fontSize);
  int CountVisible() const;
  void PlaceLine(const Line& from, TextLine& line, float fontSize);
  void AddGlyphs(const Paragraph& paragraph, const ShapedCharacter& c, Vector2 pen, float fontSize);
  void FindCharacters(const Lines& lines);
  void PlaceTheRest();

  const TextSettings& settings_;
  Ref<Font> font_;
  int textLength_;
  RichText text_;
  struct Span {
    int first, end;  // `end` is one past its line break
  };
  std::vector<Span> spans_;
  std::vector<Paragraph> paragraphs_;
  std::vector<float> lineEnds_;  // where a caret stands behind each line
  std::shared_ptr<TextLayout> layout_ = std::make_shared<TextLayout>();
};

}  // namespace engine
