/*
 * Reads a table of texts by language, picks the language to use and answers lookups by key. Setup
 * fills the table first and then walks through the device's languages, since a language counts
 * only when the table has it. A lookup goes through the current language, then English, then the
 * caller's default. An override of the language wins over the preferred one; the override of the
 * locale is separate and changes no texts.
 */
#include "framework/texts/toys/LocaleService.h"

#include <algorithm>
#include <cstring>
#include <stdexcept>

#include "engine/core/Log.h"
#include "engine/scene/Asset.h"
#include "framework/delivery/assets/ResourceReferenceLoader.h"
#include "framework/texts/Locale.h"
#include "framework/texts/ReadingOrder.h"

using namespace engine;
using MirelLocalization::LocaleProvider;

namespace Vorna {

LocaleService& LocaleService::Instance() {
  static LocaleService instance;
  return instance;
}
// Assigning a fresh service empties the table and the chosen languages in place, so references to
// the instance stay valid.
void LocaleService::RuntimeInitialization() { Instance() = {}; }

// --- The file

namespace {

// Walks once through the bytes, front to back. It doesn't own them, so they must outlive the
// reader; the texts it returns are copies.
class TableReader {
 public:
  explicit TableReader(std::string_view bytes) : rest_(bytes) {}
  // Copied byte by byte, because the number may lie at any offset. It is taken in the machine's
  // own byte order.
  int32_t Count() {
    int32_t count = 0;
    std::memcpy(&count, Take(sizeof(count)).data(), sizeof(count));
    return count;
  }
  std::string Text() {
    // Seven bits a byte, the lowest first; the top bit says that more follow.
    uint32_t length = 0;
    // The bytes 0xAC 0x02 give 0x2C + (2 << 7) = 44 + 256 = 300. Shifts run from 0 to 28, so a
    // length has at most five bytes.
    for (int shift = 0; shift < 35; shift += 7) {
      auto byte = static_cast<unsigned char>(Take(1)[0]);
      length |= (byte & 0x7fu) << shift;
      if (byte < 0x80) return std::string(Take(length));
    }
    // Reached when the fifth byte still announces another one.
    throw std::runtime_error("a text has no length");
  }

 private:
  // The check has to come first: remove_prefix is undefined for more than is left. What was taken
  // still points into the caller's bytes.
  std::string_view Take(size_t count) {
    if (count > rest_.size()) throw std::runtime_error("the file ends too early");
    std::string_view taken = rest_.substr(0, count);
    rest_.remove_prefix(count);
    return taken;
  }
  std::string_view rest_;
};

}  // namespace

// The layout is the number of languages, then for each one its name, the number of its entries and
// that many pairs of key and text. A count of zero or less skips its loop, and bytes after the
// last entry are ignored.
LocaleService::Localizations LocaleService::ReadBinaryLocalization(std::string_view bytes) {
  TableReader in(bytes);
  Localizations read;
  for (int32_t languages = in.Count(); languages > 0; --languages) {
    // A language that comes twice starts anew, so its last table is the one that stays.
    Texts& texts = read[in.Text()] = {};
    for (int32_t entries = in.Count(); entries > 0; --entries) {
      // Key and text need separate statements. In an assignment the right side is evaluated first,
      // so reading both in one line would take the key for the text. Of equal keys the last wins.
      std::string key = in.Text();
      texts[key] = in.Text();
    }
  }
  return read;
}

LocaleService::Localizations LocaleService::ReadBinaryLocalizationFromAssetBundle() {
  auto file = MirelCore::ResourceReferenceLoader::LoadGuid<TextAsset>("980239f92a2554961992af88ad63c10a");
  // Thrown rather than returned as an empty table, so that ReadLocalizations logs a missing file
  // as it does a damaged one.
  if (!file) throw std::runtime_error("there is no such file");
  return ReadBinaryLocalization(file->Bytes());
}

void LocaleService::ReadLocalizations() {
  // Emptied first, so a failed read doesn't leave the texts of another module. The new table is
  // built aside and assigned when complete, so half a file never gets in.
  localizations.clear();
  try {
    localizations = ReadBinaryLocalizationFromAssetBundle();
  } catch (const std::exception& e) {
    Log::Error(std::string("The module's texts can't be read: ") + e.what());
  }
}

void LocaleService::Setup() {
  // Must come before the choice of language, which asks the table what exists.
  ReadLocalizations();
  UpdatePreferredLanguage();
}

// --- Languages

void LocaleService::UpdatePreferredLanguage() {
  // Empty means "not found yet" in the loop below, so an old choice has to go first. With texts
  // for "de" and "en", a device that prefers "fr-CA" and then "de" gets "de".
  preferredLanguage.clear();
  MirelLocalization::Locale device = LocaleProvider::GetLocale();
  for (const MirelLocalization::Language& language : device.PreferredLanguages())
    if (preferredLanguage.empty()) preferredLanguage = ExistingLanguageFromLanguage(language.Identifier());
  // Chosen even when the table has no English; lookups then end in the caller's default.
  if (preferredLanguage.empty()) preferredLanguage = defaultLanguage;
}

// Cuts parts off the end until the table knows the name. "zh-TW" becomes "zh-Hant-TW", then
// "zh-Hant", then "zh". When none of them exists the result is empty, which also ends the loop.
std::string LocaleService::ExistingLanguageFromLanguage(const std::string& language) const {
  std::string candidate = VornaLanguageFromAndroidLanguage(language);
  while (!candidate.empty() && !localizations.contains(candidate))
    candidate = FindFallbackLanguageForLanguage(candidate);
  return candidate;
}

// "zh-Hant-TW" gives "zh-Hant", and a name without a hyphen gives the empty text that stops the
// search.
std::string LocaleService::FindFallbackLanguageForLanguage(const std::string& language) {
  size_t end = language.rfind('-');
  return end == std::string::npos ? "" : language.substr(0, end);
}

// Without a hyphen find returns npos, and substr then keeps the whole name.
std::string LocaleService::GetLanguagePartFromDialect(const std::string& language) {
  return language.substr(0, language.find('-'));
}

using Name = std::pair<std::string_view, std::string_view>;

// Compares whole names only; one that isn't in the list comes back unchanged.
static std::string Renamed(const std::string& name, std::span<const Name> names) {
  for (const auto& [from, to] : names)
    if (name == from) return std::string(to);
  return name;
}

// Puts the script between language and region, so that cutting "zh-Hant-TW" reaches "zh-Hant"
// before the wider "zh".
std::string LocaleService::VornaLanguageFromiOSLanguage(const std::string& language) {
  static constexpr Name names[] = {{"zh-HK", "zh-Hant-HK"},
                                   {"zh-TW", "zh-Hant-TW"},
                                   {"zh-MO", "zh-Hant-MO"},
                                   {"zh-SG", "zh-Hans-SG"},
                                   {"zh-CN", "zh-Hans-CN"}};
  return Renamed(language, names);
}

std::string LocaleService::VornaLanguageFromAndroidLanguage(const std::string& language) {
  // Android may use the old code "in" for Indonesian: "in-ID" becomes "id-ID", and a bare "in"
  // becomes "id".
  if (GetLanguagePartFromDialect(language) == "in") return "id" + language.substr(2);
  return VornaLanguageFromiOSLanguage(language);
}

// Shortens the listed names to Android's form, where Indonesian is "in" again and a region follows
// an "r", as in "zh-rCN". Others, such as "pt-BR", pass as they are.
std::string LocaleService::getPlatformLocaleCode(const std::string& language) {
  static constexpr Name names[] = {{"en-US", "en"},    {"sv-SE", "sv"}, {"ar-EG", "ar"}, {"da-DK", "da"},
                                   {"de-DE", "de"},    {"es-ES", "es"}, {"fi-FI", "fi"}, {"fr-FR", "fr"},
                                   {"id-ID", "in"},    {"it-IT", "it"}, {"ja-JP", "ja"}, {"ko-KR", "ko"},
                                   {"nl-NL", "nl"},    {"nb-NO", "nb"}, {"pt-PT", "pt"}, {"ru-RU", "ru"},
                                   {"th-TH", "th"},    {"tr-TR", "tr"}, {"pl-PL", "pl"}, {"zh-CN", "zh-rCN"},
                                   {"zh-TW", "zh-rTW"}};
  return Renamed(language, names);
}

// Goes by the first part alone, so "ar" and "ar-EG" both count. An empty name asks for the current
// language.
bool LocaleService::IsLanguageRTL(const std::string& language) const {
  return GetLanguagePartFromDialect(language.empty() ? GetCurrentLanguage() : language) == "ar";
}

std::string LocaleService::GetLocale() const {
  return overrideLocale.empty() ? LocaleProvider::GetLocale().Identifier() : overrideLocale;
}

// --- Texts

const LocaleService::Texts* LocaleService::LocalizationForLanguage(const std::string& language) const {
  // The pointer leads into the table, so don't keep it over Setup, Cleanup or SetLocalizations.
  auto found = localizations.find(language);
  return found == localizations.end() ? nullptr : &found->second;
}

// A missing table, a missing key and an empty text all come out empty, and the callers treat them
// alike.
static std::string Find(const LocaleService::Texts* texts, const std::string& key) {
  if (!texts) return {};
  auto found = texts->find(key);
  return found == texts->end() ? "" : found->second;
}

std::string LocaleService::GetLocalizedString(const std::string& key, const std::string& defaultValue,
                                              const std::string& language) const {
  // A given language without texts leaves this empty; no table is found for it and the lookup
  // falls back.
  std::string wanted = language.empty() ? GetCurrentLanguage() : ExistingLanguageFromLanguage(language);
  std::string text = Find(LocalizationForLanguage(wanted), key);
  if (text.empty()) return FallbackToDefaultLocalizationString(key, defaultValue);
  // Only a text found in the wanted language is turned. A fallback has left already, in the order
  // in which it was written.
  return IsLanguageRTL(wanted) ? MirelLocalization::ReadFromRight(text) : text;
}

std::string LocaleService::FallbackToDefaultLocalizationString(const std::string& key,
                                                               const std::string& defaultValue) const {
  if (GetCurrentLanguage() == defaultLanguage) return defaultValue;
  std::string text = Find(LocalizationForLanguage(defaultLanguage), key);
  return text.empty() ? defaultValue : text;
}

std::string LocaleService::GetLocalizedStringWithFormat(const std::string& key,
                                                        const std::string& defaultValue,
                                                        const std::vector<FormatValue>& vars) const {
  // Values are filled in after the lookup, so a default may hold the same placeholders as the
  // stored texts.
  return Format(GetLocalizedString(key, defaultValue), vars);
}

}  // namespace Vorna
