/*
 * Turns one stretch of styled characters into shaped glyphs that can be cut into lines. The
 * constructor drops what isn't shown, then finds directions, then break places, then shapes;
 * shaping must come after the directions, as it splits its runs by them. The steps share arrays
 * that run in parallel: characters_, codes_ and levels_ have one entry for each kept character,
 * and what FriBidi, ICU and HarfBuzz find is led back to those indices. Order is asked later, line
 * by line, and works from the stored types and levels.
 */
#include "engine/text/Paragraph.h"

#include <fribidi.h>
#include <hb.h>
#include <unicode/ubrk.h>
#include <unicode/uchar.h>

#include <algorithm>
#include <new>
#include <numeric>
#include <string_view>

#include "engine/core/Log.h"
#include "engine/text/Font.h"
#include "engine/text/FontFace.h"

namespace engine {

namespace {

constexpr float kTabSpaces = 4;
constexpr char32_t kRightToLeftMark = 0x200f;

// Format characters such as the zero-width joiner count as marks too. Nothing below 0x300 does,
// which also keeps the soft hyphen out.
bool IsMark(char32_t c) {
  if (c < 0x300) return false;
  hb_unicode_general_category_t category = hb_unicode_general_category(hb_unicode_funcs_get_default(), c);
  return category == HB_UNICODE_GENERAL_CATEGORY_NON_SPACING_MARK ||
         category == HB_UNICODE_GENERAL_CATEGORY_SPACING_MARK ||
         category == HB_UNICODE_GENERAL_CATEGORY_ENCLOSING_MARK ||
         category == HB_UNICODE_GENERAL_CATEGORY_FORMAT;
}
bool Has(std::u32string_view letters, char32_t c) { return letters.find(c) != letters.npos; }
bool IsSpace(char32_t c) { return c == ' ' || c == '\t' || c == 0x3000 || c == 0x200b; }

// Inherited is treated as common, so that Shape has one case to settle: such a character takes the
// script of what stands before it.
hb_script_t ScriptOf(char32_t c) {
  hb_script_t script = hb_unicode_script(hb_unicode_funcs_get_default(), c);
  return script == HB_SCRIPT_INHERITED ? HB_SCRIPT_COMMON : script;
}

// The first kana or Hangul syllable decides. Chinese characters alone don't tell the languages
// apart, so a text of only those gets the style of the font's language.
ChineseStyle StyleOf(const std::vector<uint32_t>& codes) {
  for (uint32_t c : codes) {
    if (c >= 0x3041 && c < 0x3100) return ChineseStyle::kJapanese;
    if (c >= 0xac00 && c < 0xd7a4) return ChineseStyle::kKorean;
  }
  return Font::LanguageStyle();
}

// Opened without a text, which FindBreaks sets for each paragraph. After a failure the null stays,
// and such paragraphs simply get no break places.
UBreakIterator* OpenBreaks(const char* language) {
  UErrorCode error = U_ZERO_ERROR;
  UBreakIterator* opened = ubrk_open(UBRK_LINE, language, nullptr, 0, &error);
  if (U_FAILURE(error)) Log::Error(std::string("Texts can't be broken into lines: ") + u_errorName(error));
  return U_FAILURE(error) ? nullptr : opened;
}
// Japanese and Korean may be broken between any two letters, but read better when phrases stay together.
UBreakIterator* LineBreaks(ChineseStyle style) {
  // Opened at the first call and then shared by all paragraphs. Each use replaces the breaker's
  // text, so two paragraphs must not look for breaks at the same time.
  static UBreakIterator *letters = OpenBreaks("en"), *phrases = OpenBreaks("ja@lw=phrase");
  return style == ChineseStyle::kJapanese || style == ChineseStyle::kKorean ? phrases : letters;
}

// Thai words that the breaker's dictionary takes for two or three.
constexpr std::u32string_view kThaiWords[] = {
    U"ของเล่น",    U"ของเล่นใด", U"รหัสผ่าน",  U"ผู้ปกครอง", U"ส่วนตัว",    U"เชื่อมต่อ",     U"คนเดียว",
    U"ครั้งเดียว",   U"ของคุณ",    U"ของเรา",  U"ช่วยเหลือ", U"เข้าสู่ระบบ", U"ออกจากระบบ", U"ข้อกำหนด",
    U"การใช้งาน",  U"อีกครั้ง",    U"ออฟไลน์",  U"ไอเดีย",   U"ไอน้ำ",     U"ตัวอักษร",     U"ตั้งค่า",
    U"ตัดสินใจ",    U"ผิดพลาด",   U"บางอย่าง", U"เพิ่มเติม",  U"แบบฟอร์ม",  U"ภายหลัง",     U"ต่างหาก",
    U"ความคิดเห็น", U"ดำเนินการ", U"ปลดล็อก",  U"เร็วๆ นี้",  U"ไม่บังคับ"};

bool IsThai(uint32_t code) { return code >= 0xe00 && code < 0xe80; }

// A number stays with what it counts: "15 minutes", and "Minutes left: 15" at the end.
bool PartsNumber(const std::vector<uint32_t>& codes, int start) {
  constexpr int kMostDigits = 3;
  const int count = static_cast<int>(codes.size());
  auto isDigit = [&](int i) { return i >= 0 && i < count && u_isdigit(static_cast<UChar32>(codes[i])); };
  // `start` must be above 0. Only a break behind a space is held back here.
  if (!IsSpace(codes[start - 1])) return false;
  int first = start - 1, end = start;
  while (isDigit(first - 1)) --first;
  while (isDigit(end)) ++end;
  // In "in 15 minutes" with `start` 6, at the "m", `first` goes back to 3, so `before` is 6 - 1 -
  // 3 = 2 digits.
  const int before = start - 1 - first, behind = end - start;
  // The digits must be a word of their own: "A15 minutes" may be parted.
  const bool isWhole = first == 0 || IsSpace(codes[first - 1]);
  if (before > 0 && before <= kMostDigits && isWhole) return u_isalpha(static_cast<UChar32>(codes[start]));
  // Digits behind the space are held only when they end the paragraph. Four or more, as in a year,
  // may stand apart.
  return behind > 0 && behind <= kMostDigits && end == count;
}

}  // namespace

Paragraph::Paragraph(const RichText& text, int first, int end, const Font& font,
                     std::vector<std::shared_ptr<FontFace>>& faces) {
  for (int i = first; i < end; ++i) {
    const StyledCharacter& c = text.characters[i];
    // From here on indices into characters_ and into the text differ; `index` leads back.
    if (c.style == StyledCharacter::kTag || (c.code < ' ' && c.code != '\t')) continue;
    // Only a mark ahead of everything shown sets the direction. A later one is kept as a
    // character.
    if (c.code == kRightToLeftMark && characters_.empty()) {
      baseLevel_ = 1;
      continue;
    }
    ShapedCharacter shaped;
    shaped.index = i;
    shaped.style = c.style;
    shaped.code = c.code;
    characters_.push_back(shaped);
  }
  if (characters_.empty()) return;
  for (ShapedCharacter& c : characters_) {
    c.starts = !IsMark(c.code);
    c.space = IsSpace(c.code);
    // Breaker and shaper see a tab as a space. The character keeps its own code, by which ShapeRun
    // knows to widen it.
    codes_.push_back(c.code == '\t' ? ' ' : c.code);
  }
  FindLevels();
  FindBreaks();
  Shape(text, font, faces);
}

// The first letter says from where the whole is read, unless a mark before it does.
void Paragraph::FindLevels() {
  levels_.assign(codes_.size(), 0);
  // Right-to-left letters begin at 0x590. Without any, types_ stays empty, which tells Order that
  // the line is seen as it is written.
  if (baseLevel_ == 0 && std::all_of(codes_.begin(), codes_.end(), [](uint32_t c) { return c < 0x590; }))
    return;
  FriBidiStrIndex count = static_cast<FriBidiStrIndex>(codes_.size());
  types_.resize(codes_.size());
  fribidi_get_bidi_types(codes_.data(), count, types_.data());
  std::vector<FriBidiBracketType> brackets(codes_.size());
  fribidi_get_bracket_types(codes_.data(), count, types_.data(), brackets.data());
  // With ON, FriBidi takes the direction from the first strong letter and writes it back into
  // `base`.
  FriBidiParType base = baseLevel_ ? FRIBIDI_PAR_RTL : FRIBIDI_PAR_ON;
  if (!fribidi_get_par_embedding_levels_ex(types_.data(), brackets.data(), count, &base, levels_.data()))
    throw std::bad_alloc();
  baseLevel_ = FRIBIDI_IS_RTL(base) ? 1 : 0;
  // Odd levels run from right to left.
  for (size_t i = 0; i < characters_.size(); ++i) characters_[i].rightToLeft = levels_[i] & 1;
}

// Gives indices into the paragraph, not into the line: characters 5 to 7, all right to left, come
// back as 7, 6, 5. The levels are copied because FriBidi changes them, setting the spaces at the
// line's end back to the paragraph's direction.
std::vector<int> Paragraph::Order(int from, int to) const {
  std::vector<int> order(to - from);
  std::iota(order.begin(), order.end(), from);
  if (types_.empty() || order.empty()) return order;
  std::vector<FriBidiLevel> levels(levels_.begin() + from, levels_.begin() + to);
  if (!fribidi_reorder_line(FRIBIDI_FLAGS_DEFAULT, &types_[from], to - from, 0,
                            baseLevel_ ? FRIBIDI_PAR_RTL : FRIBIDI_PAR_LTR, levels.data(), nullptr,
                            order.data()))
    throw std::bad_alloc();
  return order;
}

void Paragraph::FindBreaks() {
  const ChineseStyle style = StyleOf(codes_);
  UBreakIterator* breaks = LineBreaks(style);
  if (!breaks) return;
  std::vector<UChar> units;
  // ICU counts in UTF-16, where a character above 0xffff takes two units. "a", an emoji and "b"
  // make four units with the entries 0, 1, 1, 2, so a break at unit 3 belongs to character 2.
  std::vector<int> characterAt;  // of each unit
  for (size_t i = 0; i < codes_.size(); ++i) {
    if (codes_[i] > 0xffff) {
      units.push_back(U16_LEAD(codes_[i]));
      characterAt.push_back(static_cast<int>(i));
    }
    units.push_back(codes_[i] > 0xffff ? U16_TRAIL(codes_[i]) : static_cast<UChar>(codes_[i]));
    characterAt.push_back(static_cast<int>(i));
  }
  UErrorCode error = U_ZERO_ERROR;
  ubrk_setText(breaks, units.data(), static_cast<int32_t>(units.size()), &error);
  if (U_FAILURE(error)) return;
  // The last boundary is the end of the text and no place to break, hence the second condition.
  for (int32_t at; (at = ubrk_next(breaks)) != UBRK_DONE && at < static_cast<int32_t>(units.size());) {
    const int start = style == ChineseStyle::kJapanese ? PhraseStart(characterAt[at]) : characterAt[at];
    // `start` is tested first: 0 means no break, and both checks after it read the character
    // before `start`.
    if (start > 0 && !IsShortBeginning(start) && !PartsNumber(codes_, start))
      characters_[start].breakBefore = true;
  }
  // Has to come last, as it only takes breaks away.
  if (std::any_of(codes_.begin(), codes_.end(), IsThai)) HoldThaiWords();
}

void Paragraph::HoldThaiWords() {
  // A word's first character keeps its break; only those inside are cleared. As nothing is set
  // here, words that contain each other may stand in the list in any order.
  const std::u32string text(codes_.begin(), codes_.end());
  for (std::u32string_view word : kThaiWords)
    for (size_t at = text.find(word); at != text.npos; at = text.find(word, at + word.size()))
      for (size_t i = at + 1; i < at + word.size(); ++i) characters_[i].breakBefore = false;
}

// Where the breaker of Japanese phrases goes wrong: it parts endings and polite beginnings from their words,
// and counts from what is counted. Gives a better place, or 0 for none.
int Paragraph::PhraseStart(int at) const {
  static constexpr std::u32string_view kEndings = U"はがをにでとものへやてばら", kPolite = U"おご";
  auto isHiragana = [this](int i) { return codes_[i] >= 0x3041 && codes_[i] < 0x30a0; };
  auto canEnd = [&](int i) { return !isHiragana(i) || Has(kEndings, codes_[i]); };
  // A break between "お" and "茶" moves before "お", but only where a word can have ended: in "はお茶"
  // with `at` 2, "は" is such an ending, so the result is 1. At the paragraph's start this gives 0,
  // no break.
  if (Has(kPolite, codes_[at - 1]) && !isHiragana(at) && (at == 1 || canEnd(at - 2))) return at - 1;
  // "3つ" stays whole.
  if (u_isdigit(static_cast<UChar32>(codes_[at - 1]))) return 0;
  // A break before anything but hiragana stands, and so does one behind punctuation or a space.
  if (!isHiragana(at) || !u_isalnum(static_cast<UChar32>(codes_[at - 1]))) return at;
  // Hiragana behind a letter is left. After "は" in "これはそれ" the break stands; between "食" and "べる"
  // it is dropped, as "食" isn't hiragana.
  return isHiragana(at - 1) && canEnd(at - 1) ? at : 0;
}

// "e-" of "e-mail" and "4–" of "4–9" don't stand alone at the end of a line.
bool Paragraph::IsShortBeginning(int end) const {
  constexpr int kFewest = 3;
  static constexpr std::u32string_view kHyphens = U"-\u2010\u2013\u301c\uff5e";
  if (!Has(kHyphens, codes_[end - 1])) return false;
  int letters = 0;
  // Three letters are enough to stand alone: "e-" counts one and is held, "well-" reaches three
  // and may end a line.
  while (letters < kFewest && end - 2 - letters >= 0 &&
         u_isalnum(static_cast<UChar32>(codes_[end - 2 - letters])))
    ++letters;
  return letters < kFewest;
}

void Paragraph::Shape(const RichText& text, const Font& font, std::vector<std::shared_ptr<FontFace>>& faces) {
  ChineseStyle chinese = StyleOf(codes_);
  // Digits or signs at the start have no script of their own and take that of the first letter
  // that has one.
  hb_script_t firstScript = HB_SCRIPT_COMMON;
  for (size_t i = 0; i < codes_.size() && firstScript == HB_SCRIPT_COMMON; ++i)
    firstScript = ScriptOf(codes_[i]);

  struct Run {
    int from = 0, style = 0, level = 0;
    hb_script_t script = HB_SCRIPT_COMMON;
    std::shared_ptr<FontFace> face;
    bool bold = false;
  } run;
  int count = static_cast<int>(codes_.size());
  auto finish = [&](int to) {
    if (to == run.from) return;
    // The glyphs hold plain pointers to their face, so the caller's list has to keep it alive.
    if (std::find(faces.begin(), faces.end(), run.face) == faces.end()) faces.push_back(run.face);
    // Made bold by drawing only when the face isn't bold already.
    ShapeRun(run.from, to, run.script, *run.face, run.bold && !run.face->IsBold());
  };
  for (int i = 0; i < count; ++i) {
    const ShapedCharacter& c = characters_[i];
    Run next{i, c.style, levels_[i], ScriptOf(codes_[i]), nullptr, text.styles[c.style].bold};
    // Spaces and punctuation go on in the script before them, so that "Hello, world" stays one
    // run.
    if (next.script == HB_SCRIPT_COMMON) next.script = i ? run.script : firstScript;
    // Marks belong to the letter before them, in its face.
    if (i > 0 && !c.starts && run.bold == next.bold && run.face->GlyphOf(codes_[i])) next.face = run.face;
    if (!next.face) next.face = font.FaceFor(codes_[i], next.bold, chinese);
    if (!next.face) next.face = font.OwnFace(next.bold);  // shows its box for missing characters
    // Another style ends the run even when only its color differs, so no ligature reaches across
    // two styles.
    if (i > 0 && next.style == run.style && next.level == run.level && next.script == run.script &&
        next.face == run.face)
      continue;
    finish(i);
    run = next;
  }
  // The loop finishes a run only when the next begins, so the last one is left for here.
  finish(count);
}

void Paragraph::ShapeRun(int from, int to, uint32_t script, const FontFace& face, bool embolden) {
  static hb_buffer_t* buffer = hb_buffer_create();
  hb_buffer_clear_contents(buffer);
  // The neighbours decide how the outer letters join.
  hb_buffer_add_utf32(buffer, codes_.data(), static_cast<int>(codes_.size()), from, to - from);
  // All of a run has one level, so its first character speaks for it.
  hb_buffer_set_direction(buffer, levels_[from] & 1 ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
  hb_buffer_set_script(buffer, static_cast<hb_script_t>(script));
  hb_shape(face.Shaper(), buffer, nullptr, 0);

  unsigned count = 0;
  const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
  const hb_glyph_position_t* positions = hb_buffer_get_glyph_positions(buffer, &count);
  constexpr float unit = 1.0f / FontFace::kUnits;
  for (unsigned i = 0; i < count; ++i) {
    // The clusters are indices into codes_, because the whole paragraph was handed over, and so
    // fit characters_ directly.
    ShapedCharacter& owner = characters_[infos[i].cluster];
    // Glyphs of one cluster come in a row, so the first place and the count describe them all.
    if (owner.glyphCount++ == 0) owner.firstGlyph = static_cast<int>(glyphs_.size());
    ShapedGlyph glyph{infos[i].codepoint,
                      &face,
                      embolden,
                      positions[i].x_advance * unit,
                      {positions[i].x_offset * unit, positions[i].y_offset * unit}};
    if (owner.code == '\t') glyph.advance *= kTabSpaces;
    owner.advance += glyph.advance;
    glyphs_.push_back(glyph);
  }
  // Several letters in one glyph share its width, so that a caret can stand between them.
  for (int i = from; i < to;) {
    // Characters without glyphs belong to the one before them. If "ffi" becomes one glyph 0.9
    // wide, each letter gets 0.3. Marks aren't counted and get 0, except one that leads the group:
    // it counts as a letter, so that the width isn't lost.
    int end = i + 1, letters = 1;
    for (; end < to && characters_[end].glyphCount == 0; ++end) letters += characters_[end].starts;
    float share = characters_[i].advance / static_cast<float>(letters);
    for (int k = i; k < end; ++k) characters_[k].advance = k == i || characters_[k].starts ? share : 0;
    i = end;
  }
}

}  // namespace engine
