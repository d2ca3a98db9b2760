/*
 * Prepares strings for display: looks them up, colours or strips what is marked bold, and puts in
 * the app's name. The language questions go to the device's preferred languages, all but
 * NeedsPlainFont to the first alone. Colouring keeps the bold tags and adds colour tags inside
 * them, so taking the bold away afterwards still leaves the colour.
 */
#include "framework/parents/screens/texts/TextUtil.h"

#include <regex>

#include "engine/core/Text.h"
#include "framework/parents/flows/model/StoreModel.h"
#include "framework/parents/flows/services/StoreServices.h"
#include "framework/parents/flows/settings/StorePrefs.h"
#include "framework/texts/Locale.h"
#include "framework/texts/LocalizationUtil.h"

using namespace engine;

namespace MirelStore {

// --- Languages

static const std::vector<MirelLocalization::Language>& Preferred() {
  return MirelLocalization::Locale::Current().PreferredLanguages();
}
static bool IsFirstLanguage(const std::regex& code) {
  // Without any preferred language the answer is no, whatever the code.
  return !Preferred().empty() && std::regex_search(Preferred().front().LanguageCode(), code);
}

static bool LosesBoldTags() {
  static const std::regex code("^ja|zh|ru$");
  return IsFirstLanguage(code);
}

bool TextUtil::IsBoldSupportedForCurrentLanguage() {
  static const std::regex code("^ja|zh|ru|ar$");
  return !IsFirstLanguage(code);
}

bool TextUtil::NeedsPlainFont() {
  static const std::regex known("^de|en|fr|ja|ru|zh|pt|es|ar$"), plain("^ja|zh|ru|ar$");
  // The first language that the known pattern matches decides; those before it are passed over and
  // later ones are not asked.
  for (const MirelLocalization::Language& language : Preferred())
    if (std::regex_search(language.LanguageCode(), known))
      return std::regex_search(language.LanguageCode(), plain);
  return false;
}

bool TextUtil::ReadsRightToLeft() {
  static const std::regex code("^(ar|he|iw|fa|ur)$");
  return IsFirstLanguage(code);
}

// --- Colours and tags

static std::string Hex(const Color& color) {
  Color32 bytes(color);
  // Two digits a byte, alpha last: 255, 128, 0 and 255 give "#FF8000FF".
  return Format("#{0:X2}{1:X2}{2:X2}{3:X2}", bytes.r, bytes.g, bytes.b, bytes.a);
}

std::string TextUtil::TextOf(const Ref<MirelLocalization::LocalizedStringDefinition>& definition) {
  if (!definition) return {};
  return MirelLocalization::LocalizationUtil::GetString(definition->Key(), definition->DefaultValue());
}

std::string TextUtil::ReplaceColorInString(const std::string& text, const Color& newColor) {
  // Eight digits are tried first; with six first, "#11223344" would leave its "44" behind.
  static const std::regex color("#([A-Fa-f0-9]{8}|[A-Fa-f0-9]{6})");
  return std::regex_replace(text, color, Hex(newColor));
}

std::string TextUtil::RemoveBoldInString(const std::string& text, bool onlyDisableForUnsupportedLanguages) {
  static const std::regex tags("</?b>", std::regex::icase);
  if (onlyDisableForUnsupportedLanguages && !LosesBoldTags()) return text;
  return std::regex_replace(text, tags, "");
}

// A passage ends at the last </b> before the next <b>. Texts of any length come from services: a regular
// expression would call itself for each letter.
static std::string ColorBold(const std::string& text, const std::string& color) {
  constexpr std::string_view kBegin = "<b>", kEnd = "</b>";
  // Tags are found in the lower-case copy and cut from the original, so both need the same length
  // in bytes.
  const std::string lower = ToLower(text);
  std::string colored;
  size_t copied = 0;
  for (size_t begin = lower.find(kBegin); begin != lower.npos;) {
    const size_t next = lower.find(kBegin, begin + 1), first = begin + kBegin.size();
    const size_t end = std::string_view(lower).substr(0, next).rfind(kEnd);
    // An opening tag with no closing one before the next opening tag stays as it is: the copied
    // mark doesn't move, and a later piece takes the passage along.
    if (end != lower.npos && end >= first) {
      colored += text.substr(copied, begin - copied) + "<b><color=" + color + ">" +
                 text.substr(first, end - first) + "</color></b>";
      copied = end + kEnd.size();
    }
    begin = next;
  }
  return colored + text.substr(copied);
}

std::string TextUtil::ReplaceBoldInString(const std::string& text, const Color& color,
                                          bool disableForUnsupportedLanguages) {
  std::string colored = ColorBold(text, Hex(color));
  // Colour comes first because it goes by the bold tags, which may be gone afterwards.
  return disableForUnsupportedLanguages ? RemoveBoldInString(colored, true) : colored;
}

std::string TextUtil::InsertProductLineAppNameInString(const std::string& text) {
  // Without a store model the placeholders stay in the text.
  if (text.empty() || !StoreServices::Find<IStoreModel>()) return text;
  static const std::regex name("<appname>", std::regex::icase),
      shortName("<appnameshort>", std::regex::icase);
  Ref<StorePrefs> prefs = StorePrefs::Instance();
  std::string line = prefs->GetWebServicePrefs(StorePrefs::Environment).ConfigProductLine();
  std::string named = std::regex_replace(text, name, prefs->StoreBundlesAppsPrefs.GetLocalizedAppName(line));
  return std::regex_replace(named, shortName, prefs->StoreBundlesAppsPrefs.GetLocalizedShortAppName(line));
}

Ref<Font> ZeroGlyphFont::Instance() {
  // Made on the first call and kept for the rest of the run, so callers share one font.
  static Ref<Font> instance;
  if (!instance) instance = MakeAsset<Font>("Noto Sans");
  return instance;
}

}  // namespace MirelStore
