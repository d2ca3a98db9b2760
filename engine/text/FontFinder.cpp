/*
 * Lists installed fonts through fontconfig, ranks them and opens the best one that can be opened.
 * ForFamily asks by name and then takes any installed font; ForCharacter asks by character and
 * remembers both the faces it found and the characters it didn't find. The memories are plain
 * statics without a lock, so calls must not overlap.
 */
#include "engine/text/FontFinder.h"

#include <fontconfig/fontconfig.h>
#include <hb.h>

#include <cstdlib>
#include <map>
#include <set>
#include <stdexcept>
#include <tuple>
#include <vector>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/text/FontFace.h"

namespace engine {

namespace {

struct Candidate {
  std::string family, file;
  int index = 0, weight = 0;
  bool plain = true;  // upright and of normal width
};

// Takes over `wanted` and destroys it. Leaves out variable fonts and those without a family, a
// file or a weight that is one number.
std::vector<Candidate> List(FcPattern* wanted) {
  FcObjectSet* objects =
      FcObjectSetBuild(FC_FAMILY, FC_FILE, FC_INDEX, FC_WEIGHT, FC_SLANT, FC_WIDTH, FC_VARIABLE, nullptr);
  FcPatternAddBool(wanted, FC_SCALABLE, FcTrue);
  FcFontSet* fonts = FcFontList(nullptr, wanted, objects);
  std::vector<Candidate> found;
  for (int i = 0; fonts && i < fonts->nfont; ++i) {
    FcPattern* font = fonts->fonts[i];
    FcChar8 *family = nullptr, *file = nullptr;
    Candidate c;
    // These stand when a font doesn't state its slant or width, which makes it count as plain.
    int slant = FC_SLANT_ROMAN, width = FC_WIDTH_NORMAL;
    FcBool variable = FcFalse;
    FcPatternGetString(font, FC_FAMILY, 0, &family);
    FcPatternGetString(font, FC_FILE, 0, &file);
    FcPatternGetInteger(font, FC_INDEX, 0, &c.index);
    FcPatternGetInteger(font, FC_SLANT, 0, &slant);
    FcPatternGetInteger(font, FC_WIDTH, 0, &width);
    FcPatternGetBool(font, FC_VARIABLE, 0, &variable);
    if (!family || !file || variable || FcPatternGetInteger(font, FC_WEIGHT, 0, &c.weight) != FcResultMatch)
      continue;
    // Copied, since the strings belong to the font set that is destroyed below.
    c.family = reinterpret_cast<char*>(family);
    c.file = reinterpret_cast<char*>(file);
    c.plain = slant == FC_SLANT_ROMAN && width == FC_WIDTH_NORMAL;
    found.push_back(std::move(c));
  }
  if (fonts) FcFontSetDestroy(fonts);
  FcObjectSetDestroy(objects);
  FcPatternDestroy(wanted);
  return found;
}

// The candidate with the smallest rank; ranks of equal worth are told apart by name, so that the choice never
// changes.
template <class Rank>
std::shared_ptr<FontFace> OpenBest(std::vector<Candidate> candidates, bool bold, Rank rank) {
  int weight = bold ? FC_WEIGHT_BOLD : FC_WEIGHT_REGULAR;
  // Compared from left to right, smaller being better: a plain font of rank 4 beats an italic one
  // of rank 0, and the distance in weight counts only between equal ranks.
  auto worth = [&](const Candidate& c) {
    return std::make_tuple(!c.plain, rank(c.family), std::abs(c.weight - weight), c.family.size(), c.family,
                           c.file);
  };
  while (!candidates.empty()) {
    auto best = candidates.begin();
    for (auto c = candidates.begin(); c != candidates.end(); ++c)
      if (worth(*c) < worth(*best)) best = c;
    try {
      return FontFace::Open(best->file, best->index);
    } catch (const std::exception& e) {
      Log::Warning(std::string(e.what()) + " (" + best->file + ")");
      // A font that can't be opened leaves the list, so the loop ends even if none can.
      candidates.erase(best);
    }
  }
  return nullptr;
}

// Kana, Hangul and Bopomofo count as Chinese too, so that mixed text looks for the same CJK
// family.
bool IsChinese(hb_script_t script) {
  return script == HB_SCRIPT_HAN || script == HB_SCRIPT_HIRAGANA || script == HB_SCRIPT_KATAKANA ||
         script == HB_SCRIPT_HANGUL || script == HB_SCRIPT_BOPOMOFO;
}
// Many of these, such as U+3002, belong to no single script in Unicode, so the script alone
// wouldn't lead to a CJK font.
bool IsChinesePunctuation(char32_t c) { return (c >= 0x3000 && c < 0x3040) || (c >= 0xff00 && c < 0xfff0); }

// Smaller is better. "Noto Sans Mono" has to be tested before "Noto Sans", which it begins with as
// well. A CJK family of another style than the wanted one gets 3.
int RankOf(const std::string& family, const char* chinese) {
  auto begins = [&](const char* start) { return family.rfind(start, 0) == 0; };
  if (chinese && family == std::string("Noto Sans CJK ") + chinese) return 0;
  if (family == "Noto Sans") return 1;
  if (begins("Noto Sans Symbols")) return 2;
  if (begins("Noto Sans Mono")) return 5;
  if (begins("Noto Sans")) return 3;
  return begins("Noto") ? 4 : 6;
}

std::string ScriptName(hb_script_t script) {
  // HarfBuzz writes four letters and no end, so the fifth byte has to be zero already.
  char tag[5] = {0};
  hb_tag_to_string(hb_script_to_iso15924_tag(script), tag);
  return tag;
}

}  // namespace

std::shared_ptr<FontFace> FontFinder::ForFamily(const std::string& family, bool bold) {
  FcPattern* wanted = FcPatternCreate();
  FcPatternAddString(wanted, FC_FAMILY, reinterpret_cast<const FcChar8*>(family.c_str()));
  // All ranks are equal here, so slant, width and weight decide.
  if (auto face = OpenBest(List(wanted), bold, [](const std::string&) { return 0; })) return face;
  static std::set<std::string>& said = *new std::set<std::string>;
  // Warns once for each family.
  if (said.insert(family).second)
    Log::Warning("The font " + family + " isn't installed; another one takes its place.");
  // An empty pattern matches every installed font that is scalable.
  auto face =
      OpenBest(List(FcPatternCreate()), bold, [](const std::string& name) { return RankOf(name, nullptr); });
  if (!face) throw std::runtime_error("No font is installed: texts can't be shown");
  return face;
}

const std::shared_ptr<FontFace>& FontFinder::ForCharacter(char32_t character, bool bold, ChineseStyle style) {
  // In the order of ChineseStyle, whose value is the index.
  static const char* const chineseNames[] = {"SC", "TC", "JP", "KR"};
  static const std::shared_ptr<FontFace> none;
  using Key = std::tuple<hb_script_t, bool, ChineseStyle>;
  static auto& known = *new std::map<Key, std::vector<std::shared_ptr<FontFace>>>;
  static auto& missing = *new std::set<char32_t>;

  hb_script_t script = hb_unicode_script(hb_unicode_funcs_get_default(), character);
  bool chinese = IsChinese(script) || IsChinesePunctuation(character);
  if (chinese) script = HB_SCRIPT_HAN;
  // The style matters for Chinese only; other scripts share one entry whatever the language is.
  auto& faces = known[{script, bold, chinese ? style : ChineseStyle::kSimplified}];
  // Known faces are asked first, which spares a search through fontconfig. A script can gather
  // several, since one may lack what another has.
  for (const auto& face : faces)
    if (face->GlyphOf(character)) return face;
  if (missing.count(character)) return none;

  FcPattern* wanted = FcPatternCreate();
  FcCharSet* characters = FcCharSetCreate();
  FcCharSetAddChar(characters, character);
  FcPatternAddCharSet(wanted, FC_CHARSET, characters);
  FcCharSetDestroy(characters);
  const char* name = chinese ? chineseNames[static_cast<int>(style)] : nullptr;
  auto face = OpenBest(List(wanted), bold, [&](const std::string& family) { return RankOf(family, name); });
  // The reference points into the list, so it holds until another face joins the same list.
  if (face && face->GlyphOf(character)) return faces.emplace_back(std::move(face));
  missing.insert(character);
  static auto& said = *new std::set<hb_script_t>;
  if (said.insert(script).second)
    Log::Warning(Format(
        "No installed font has the character U+{0:X4} \"{1}\" (script {2}); install the Noto font for it.",
        static_cast<unsigned>(character), Utf8(std::u32string_view(&character, 1)), ScriptName(script)));
  return none;
}

}  // namespace engine
