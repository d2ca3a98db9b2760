// Where texts break, how large they are and where their characters stand.
#include <fontconfig/fontconfig.h>
#include <gtest/gtest.h>

#include <fstream>
#include <numeric>
#include <sstream>

#include "engine/core/Text.h"
#include "engine/text/TextLayout.h"

using namespace engine;

namespace {

// The height of 1000 leaves room for 40 lines of 25, so only tests that pass a height of their own
// see lines cut off.
TextSettings Settings(float width, float height = 1000) {
  TextSettings s;
  s.fontSize = 20;  // Quicksand's lines are 1.25 times as high
  s.extents = {width, height};
  return s;
}

// Each line's characters, with a bar between them.
std::string LinesOf(const std::string& text, const TextSettings& settings) {
  auto layout = Layout(text, settings);
  std::string all;
  // Goes over the visible lines only, so text that was cut for its height is missing from the
  // result.
  for (int i = 0; i < layout->VisibleLines(); ++i) {
    const TextLine& line = layout->Lines()[i];
    int first = layout->Characters()[line.first].byte;
    // The end is the byte where the line's end character begins. That also works for the last
    // line, since there is one more character than the text has. A line break, hanging spaces and
    // tags before the next word stay with the line that they end.
    all += (i ? "|" : "") + text.substr(first, layout->Characters()[line.end].byte - first);
  }
  return all;
}

// One quad for each glyph that is drawn, so the tests can count what is seen.
std::vector<GlyphQuad> Drawn(const std::string& text, const TextSettings& settings) {
  std::vector<GlyphQuad> quads;
  Layout(text, settings)->Draw(quads, Color::White());
  return quads;
}

// An empty text is still one line high. A space at the end counts: "b " is 17.8 wide and "b b"
// 30.1, so a b takes 12.3 and the space 5.5. With a tag of twice the size, the widths add up to
// about 24.6 and 12.3, and the larger letter sets the line's height of 50.
TEST(TextLayoutTest, KnowsHowLargeATextIs) {
  struct Case {
    const char* text;
    float width, height;
  } cases[] = {
      {"", 0, 25},       {"Hello", 47.8f, 25},        {"Hello\nHello", 47.8f, 50},       {"b b", 30.1f, 25},
      {"b ", 17.8f, 25}, {"<b>Hello</b>", 48.9f, 25}, {"<size=40>b</size>b", 36.8f, 50},
  };
  TextSettings s = Settings(1000);
  for (const Case& c : cases) {
    EXPECT_NEAR(PreferredWidth(c.text, s), c.width, 0.1f) << c.text;
    EXPECT_NEAR(PreferredHeight(c.text, s), c.height, 0.1f) << c.text;
  }
  s.lineSpacing = 1.2f;
  // Two lines of 25, each 1.2 times as high.
  EXPECT_NEAR(PreferredHeight("a\nb", s), 60, 0.1f);
  s.fontSize = 40;
  // Twice the size gives twice the 47.8, and so the tolerance is doubled as well.
  EXPECT_NEAR(PreferredWidth("Hello", s), 95.6f, 0.2f);
}

// The bars show where lines end. In each case the width is in units of a text of size 20, and the
// result holds all characters of the text, tags and spaces included.
TEST(TextLayoutTest, BreaksLinesWhereItMay) {
  struct Case {
    const char* text;
    float width;
    const char* lines;
  } cases[] = {
      {"The quick brown fox", 100, "The quick |brown fox"},
      {"The quick   brown", 95, "The quick   |brown"},  // spaces hang over the end
      {"one\n\ntwo", 100, "one\n|\n|two"},
      {"Donaudampfschiff ab", 100, "Donauda|mpfschiff |ab"},
      {"MMM", 5, "M|M|M"},                                 // never an endless line, never an empty one
      {"遊びと学び。楽しい", 82, "遊びと|学び。|楽しい"},  // no full stop begins a line
      {"メールでお返事します。", 145, "メールで|お返事します。"},  // polite beginnings belong to their word
      {"お返事します。", 125, "お返事しま|す。"},                  // a full stop takes a letter along
      {"入力してください", 145, "入力して|ください"},
      {"สวัสดีเด็กๆ", 60, "สวัสดี|เด็กๆ"},                 // words without spaces between them
      {"รหัสผ่านของคุณ", 110, "รหัสผ่าน|ของคุณ"},          // compounds stay whole
      {"Noch 15 Minuten", 120, "Noch |15 Minuten"},  // numbers stay with what they count
      {"Minutes left: 15", 120, "Minutes |left: 15"},
      {"<color=#ff0000>The</color> <b>quick</b> fox", 60, "<color=#ff0000>The</color> <b>|quick</b> |fox"},
  };
  for (const Case& c : cases) EXPECT_EQ(LinesOf(c.text, Settings(c.width)), c.lines);
  // Centred text is broken more evenly: a line may end earlier than it must, so that the next one
  // is not left with a single short word.
  TextSettings centred = Settings(100);
  centred.anchor = TextAnchor::kMiddleCenter;
  EXPECT_EQ(LinesOf("The quick brown fox is\nred", centred),
            "The quick |brown |fox is\n|red");  // not "is" alone
  centred.extents.x = 180;
  // A break after a full stop is preferred here, but not after "Oh.", which would be too short a
  // line.
  EXPECT_EQ(LinesOf("Oh dear. The quick fox ran", centred), "Oh dear. |The quick fox ran");
  EXPECT_EQ(LinesOf("Oh. The quick brown fox ran", centred), "Oh. The quick |brown fox ran");
  EXPECT_EQ(LinesOf("Write <b>short words</b> to us all", centred), "Write <b>short words</b> |to us all");
  TextSettings free = Settings(10);
  free.horizontal = HorizontalWrap::kOverflow;
  // The width of 10 no longer matters, and only the break in the text itself counts.
  EXPECT_EQ(LinesOf("The quick\nfox", free), "The quick\n|fox");
  // A rectangle made to measure holds the text.
  for (float size = 9; size < 60; size += 1.7f) {
    TextSettings s = Settings(0);
    s.fontSize = size;
    s.extents.x = PreferredWidth("The quick brown fox", s);
    EXPECT_EQ(Layout("The quick brown fox", s)->Lines().size(), 1u) << size;
  }
}

// In a height of 60 two lines of 25 fit and a third would need 75. The third is still laid out and
// counted in Lines, but it is neither visible nor drawn.
TEST(TextLayoutTest, CutsWhatIsTooTall) {
  TextSettings s = Settings(1000, 60);
  EXPECT_EQ(LinesOf("a\nb\nc", s), "a\n|b\n");
  EXPECT_EQ(Layout("a\nb\nc", s)->Lines().size(), 3u);
  EXPECT_EQ(Drawn("a\nb\nc", s).size(), 2u);
  s.extents.y = 20;
  EXPECT_EQ(LinesOf("a\nb", s), "a\n") << "one line that sticks out a little is better than none";
  // Without any height even the first line goes, unlike above, where 20 of its 25 were there.
  s.extents.y = 0;
  EXPECT_EQ(LinesOf("a", s), "");
  s.vertical = VerticalWrap::kOverflow;
  EXPECT_EQ(LinesOf("a\nb", s), "a\n|b");
}

TEST(TextLayoutTest, AnchorsTheText) {
  TextSettings s = Settings(200, 100);
  for (int anchor = 0; anchor < 9; ++anchor) {
    s.anchor = static_cast<TextAnchor>(anchor);
    const TextLine& line = Layout("Hello", s)->Lines()[0];
    EXPECT_NEAR(line.left, (200 - 47.8f) * (anchor % 3) / 2, 0.1f) << anchor;
    EXPECT_NEAR(line.top, -75.0f * (anchor / 3) / 2, 0.1f) << anchor;
  }
}

// "Hello" is 47.8 wide at size 20, so 71.7 at 30, which just fits into 72, while 31 would need
// 74.1. In a height of 50 the limit is 40, as 40 times 1.25 is 50. In the last case the tag's 30
// belongs to a text of 20; at 21 it would become 31.5 and be too wide.
TEST(TextLayoutTest, FindsTheSizeThatFitsBest) {
  struct Case {
    const char* text;
    float width, height;
    int size;
  } cases[] = {
      {"Hello", 200, 100, 60},  // the largest that is allowed
      {"Hello", 200, 50, 40},   // as high as there is room
      {"Hello", 72, 100, 30},
      {"Hello Hello", 72, 100, 30},            // on two lines
      {"Hello", 5, 5, 10},                     // nothing fits: the smallest
      {"<size=30>Hello</size>", 72, 100, 20},  // tags grow and shrink with the rest
  };
  for (const Case& c : cases) {
    TextSettings s = Settings(c.width, c.height);
    s.bestFit = true;
    s.minSize = 10;
    s.maxSize = 60;
    EXPECT_EQ(Layout(c.text, s)->FontSize(), c.size) << c.text << " in " << c.width;
  }
}

// Tags that are understood draw nothing, in either case of letters and also when they are never
// closed. All others are drawn as the text they are: "<color=ruby>a" gives 12 glyphs for the tag
// and one for the letter. In "<b><i>a</b>" the closing tag does not match the innermost open one,
// so its 4 characters are seen beside the a.
TEST(TextLayoutTest, ReadsTags) {
  struct Case {
    const char* text;
    size_t seen;  // glyphs
  } cases[] = {
      {"<b>a</b>", 1},
      {"<B><i>a</i></B>", 1},
      {"<b>a", 1},
      {"<size=12>a</size>", 1},
      {"<color=#f00>a</color>", 1},
      {"<u>a</u>", 8},
      {"</b>a", 5},
      {"a<b", 3},
      {"<size=x>a", 9},
      {"<b><i>a</b>", 5},
      {"<color=ruby>a", 13},
      {"<color=red>a</color>", 1},
      {"<>", 2},
  };
  for (const Case& c : cases) EXPECT_EQ(Drawn(c.text, Settings(500)).size(), c.seen) << c.text;
  TextSettings plain = Settings(500);
  plain.richText = false;
  // With rich text off, the tag's three characters are drawn too.
  EXPECT_EQ(Drawn("<b>a", plain).size(), 4u);

  std::vector<GlyphQuad> quads;
  // The tag replaces the colour, but its alpha is multiplied by that of the text: 128 times 0.5 is
  // 64.
  Layout("a<color=#00ff0080>b</color>", Settings(500))->Draw(quads, Color(1, 0, 0, 0.5f));
  ASSERT_EQ(quads.size(), 2u);
  EXPECT_EQ(quads[0].color, Color32(255, 0, 0, 128));
  EXPECT_EQ(quads[1].color, Color32(0, 255, 0, 64)) << "fades with the text";
}

// Characters are counted for the whole text, tags included, with one more at the end for the place
// behind the last. Since ñ takes two bytes, the third character begins at byte 3.
TEST(TextLayoutTest, KnowsEveryCharacter) {
  std::string text = "añ<b>b</b>\nc";
  auto layout = Layout(text, Settings(500));
  const std::vector<TextCharacter>& characters = layout->Characters();
  ASSERT_EQ(characters.size(), Utf32(text).size() + 1);
  EXPECT_EQ(characters[2].byte, 3);
  EXPECT_EQ(characters.back().byte, static_cast<int>(text.size()));
  EXPECT_EQ(characters.back().line, 1);
  // The advances of a line add up to its width.
  float sum = 0;
  for (int i = layout->Lines()[0].first; i < layout->Lines()[0].end; ++i) sum += characters[i].advance;
  EXPECT_NEAR(sum, layout->Lines()[0].width, 0.001f);
}

// Goes from a character to its caret, from the middle of that caret back to a character, and
// compares the two places. The narrow width makes longer texts wrap, so y has to lead back to the
// right line as well.
TEST(TextLayoutTest, CaretsAreFoundWhereTheyStand) {
  for (const char* text : {"Hello there, you", "", "a\n\nb\n", "fi ffl", "שלום abc עולם",
                           "مرحبا بكم في عالم الألعاب", "é́x", "สวัสดี"}) {
    auto layout = Layout(text, Settings(90));
    int count = static_cast<int>(layout->Characters().size());
    // The count includes the place behind the last character, so even the empty text has one caret
    // to check.
    for (int i = 0; i < count; ++i) {
      // Characters that do not begin a place of their own, such as a combining mark after its
      // letter, have no caret to come back to.
      if (!layout->Characters()[i].starts) continue;
      Rect caret = layout->Caret(i);
      Rect found = layout->Caret(layout->CaretAt(caret.Center()));
      EXPECT_NEAR(found.x, caret.x, 0.01f) << text << " " << i;  // in mixed directions two may share a place
      EXPECT_EQ(found.y, caret.y) << text << " " << i;
    }
  }
}

// Characters are numbered in reading order, while x is where they stand. In a Hebrew word the
// first letter is therefore further right than the last, but "ab" inside a Hebrew line still runs
// forward.
TEST(TextLayoutTest, RunsFromRightToLeft) {
  auto x = [](const std::string& text, int character) {
    return Layout(text, Settings(500))->Characters()[character].x;
  };
  EXPECT_GT(x("שלום", 0), x("שלום", 3));
  EXPECT_LT(x("ab שלום", 0), x("ab שלום", 3));
  EXPECT_GT(x("שלום ab", 0), x("שלום ab", 5)) << "the first letter decides";
  EXPECT_LT(x("שלום ab", 5), x("שלום ab", 6));
  // A selection across both directions has a gap.
  EXPECT_EQ(Layout("ab שלום cd", Settings(500))->Selection(1, 5).size(), 2u);
}

// A mark before the first letter says it for the whole line, and a name over two lines is still read forward.
TEST(TextLayoutTest, ArabicBeginsOnTheRight) {
  // The mark is character 0, so 1 is the first letter of the Latin name, 4 is a later letter of
  // its first word, 7 begins its second word and 12 is an Arabic letter.
  std::string marked = "\u200fMirel Pip مرحبا بكم";
  auto wide = Layout(marked, Settings(500));
  // On one line the name stands to the right of the Arabic, because the line as a whole runs from
  // the right.
  EXPECT_GT(wide->Characters()[1].x, wide->Characters()[12].x);
  for (float width : {60.0f, 80.0f, 100.0f}) {
    auto layout = Layout(marked, Settings(width));
    EXPECT_EQ(layout->Characters()[1].line, 0) << width;
    EXPECT_LT(layout->Characters()[1].x, layout->Characters()[4].x) << width;
    // When the name is split, its second word must not land on a line above the first.
    EXPECT_LE(layout->Characters()[1].line, layout->Characters()[7].line) << width;
  }
}

TEST(TextLayoutTest, LinesDoNotEndAfterAFewLettersAndAHyphen) {
  for (float width = 50; width < 200; width += 7) {
    TextSettings whole = Settings(width);
    whole.wholeWords = true;
    auto layout = Layout("votre e-mail", whole);
    // Characters 6 and 8 are the "e" before the hyphen and the "m" after it, so no width in the
    // loop may part them.
    EXPECT_EQ(layout->Characters()[6].line, layout->Characters()[8].line) << width;
  }
}

// Asks for each code point by itself, so a failure names the very character that no font can show.
TEST(TextLayoutTest, EveryLanguageHasItsGlyphs) {
  for (const char* text :
       {"Größe", "“Don’t” – €…", "où œuf Ça", "保護者の方へ：「遊び」カタカナ", "Ёжик щука", "家长专区",
        "家長專區", "¿Niño? ¡Sí!", "ação", "مرحبا بكم ٣", "שלום", "สวัสดี", "हिन्दी", "부모님을"})
    for (char32_t c : Utf32(text)) {
      float advance = 0;
      EXPECT_TRUE(Font::Default()->Advance(c, advance))
          << text << " U+" << std::hex << static_cast<unsigned>(c);
    }
}

// The same text with the same settings returns the same object, so pointers are compared and not
// contents. A width that differs by 1 is enough for a new layout.
TEST(TextLayoutTest, AnUnchangedTextIsNotLaidOutAgain) {
  TextSettings s = Settings(300);
  auto layout = Layout("Hello there", s);
  EXPECT_EQ(Layout("Hello there", s), layout);
  s.extents.x = 301;
  EXPECT_NE(Layout("Hello there", s), layout);
  std::weak_ptr<const TextLayout> old = layout;
  // The test lets go of its own hold first; otherwise the layout could not expire whatever the
  // cache did.
  layout = nullptr;
  // The number at the end keeps all 30 texts different, as the letters begin again after 26. Their
  // length makes them heavy enough to push the old layout out.
  for (int i = 0; i < 30; ++i) Layout(std::string(20000, 'a' + i % 26) + std::to_string(i), Settings(1e6f));
  EXPECT_TRUE(old.expired()) << "layouts that nobody asks for go";
}

// What was drawn from a full texture stays right when a larger one has taken its place.
TEST(TextLayoutTest, TheGlyphsTextureGrows) {
  auto pictureOf = [](const Ref<Texture>& texture, const GlyphQuad& quad) {
    std::string picture;
    // The width serves for both directions, so this relies on the texture being square.
    float w = static_cast<float>(texture->Width());
    for (int y = RoundToInt(quad.uv.y * w); y < RoundToInt(quad.uv.YMax() * w); ++y)
      for (int x = RoundToInt(quad.uv.x * w); x < RoundToInt(quad.uv.XMax() * w); ++x)
        picture += static_cast<char>(texture->Pixel(x, y).a);
    return picture;
  };
  auto layout = Layout("g", Settings(100));
  std::vector<GlyphQuad> before, after;
  Ref<Texture> first = layout->Draw(before, Color::White());
  std::string picture = pictureOf(first, before[0]);
  // At least one pixel is fully covered, so the comparisons below are not between empty pictures.
  EXPECT_NE(picture.find('\xff'), std::string::npos);
  TextSettings large = Settings(1000);
  // Each size needs glyphs of its own, and forty sizes of nearly the whole alphabet are more than
  // the first texture holds.
  for (large.fontSize = 60; large.fontSize < 100; ++large.fontSize)
    Drawn("The quick brown fox jumps over the lazy dog", large);
  Ref<Texture> second = layout->Draw(after, Color::White());
  EXPECT_NE(first, second);
  EXPECT_EQ(pictureOf(first, before[0]), picture);
  EXPECT_EQ(pictureOf(second, after[0]), picture);
}

// Asks fontconfig for a font's path, reads that file into memory and makes a font from the bytes
// alone.
TEST(TextLayoutTest, AFontMayComeAsAFile) {
  FcPattern* wanted = FcNameParse(reinterpret_cast<const FcChar8*>("Noto Sans Thai"));
  FcConfigSubstitute(nullptr, wanted, FcMatchPattern);
  FcDefaultSubstitute(wanted);
  FcResult result;
  FcPattern* match = FcFontMatch(nullptr, wanted, &result);
  FcChar8* file = nullptr;
  ASSERT_EQ(FcPatternGetString(match, FC_FILE, 0, &file), FcResultMatch);
  std::stringstream bytes;
  bytes << std::ifstream(reinterpret_cast<char*>(file), std::ios::binary).rdbuf();
  // The path belongs to the match, so the match may go only after the file has been read.
  FcPatternDestroy(match);
  FcPatternDestroy(wanted);

  TextSettings s = Settings(500);
  float usual = PreferredHeight("a", s);
  s.font = Font::FromBytes(bytes.str());
  // The greater height shows that the font from the file is in use and not the default.
  EXPECT_GT(PreferredHeight("a", s), usual * 1.1f) << "Thai letters are taller";
  EXPECT_EQ(Drawn("สa", s).size(), 2u) << "with the other scripts beside it";
  // Bytes that are no font, and no bytes at all, have to end in an exception rather than in a font
  // without glyphs.
  EXPECT_THROW(Font::FromBytes("no font"), std::runtime_error);
  EXPECT_THROW(Font::FromBytes(""), std::runtime_error);
}

}  // namespace
