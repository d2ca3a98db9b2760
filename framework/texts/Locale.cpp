/*
 * Reads language identifiers, maps them to the languages of the texts and decides which locale is
 * in force. The current locale is put together on first use, with stored preferences ranking
 * before the device, and stays until SetCurrent replaces it and announces the change. Its
 * preferred languages are widened by parents and English, so that they form a chain to fall back
 * along. A malformed identifier makes the Language constructor throw; the provider therefore tests
 * each one from its sources first and leaves out the bad ones.
 */
#include "framework/texts/Locale.h"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "engine/device/Preferences.h"

using namespace engine;

namespace MirelLocalization {

// --- Language

static bool Lower(char c) { return c >= 'a' && c <= 'z'; }
static bool Upper(char c) { return c >= 'A' && c <= 'Z'; }
// The underscore counts as part of a word and not as a separator: "en-US" can be read, "en_US" is
// refused.
static bool WordCharacter(char c) { return Lower(c) || Upper(c) || (c >= '0' && c <= '9') || c == '_'; }

// Two or three lower-case letters; perhaps a separator and a script ("Hant"); perhaps one and a country
// ("TW").
Language::Language(std::string_view identifier) : m_Identifier(identifier) {
  // What is still unread; each step cuts its part off the front. "zh-Hant-TW" gives "zh", then
  // "Hant", then "TW".
  std::string_view rest = identifier;
  auto take = [&rest](size_t count) {
    std::string taken(rest.substr(0, count));
    rest.remove_prefix(count);
    return taken;
  };
  // Only counts the characters that pass the test, without taking them, so that a part can be
  // checked before it is cut off.
  auto length = [&rest](size_t from, auto test) {
    size_t end = from;
    while (end < rest.size() && test(rest[end])) ++end;
    return end - from;
  };
  auto skipSeparator = [&rest] {
    if (!rest.empty() && !WordCharacter(rest[0])) rest.remove_prefix(1);
  };
  size_t letters = length(0, Lower);
  if (letters < 2 || letters > 3)
    throw std::invalid_argument("Invalid format: identifier \"" + m_Identifier + "\"");
  m_LanguageCode = take(letters);
  skipSeparator();
  // A script needs a capital and at least two small letters after it. "TW" fails this and is left
  // for the country below.
  if (!rest.empty() && Upper(rest[0]) && length(1, Lower) >= 2) m_ScriptCode = take(1 + length(1, Lower));
  skipSeparator();
  if (rest.size() == 2 && Upper(rest[0]) && Upper(rest[1])) m_CountryCode = take(2);
  // Each part is optional after the language, but nothing may be left over: "es-419" and "en-USA"
  // end here.
  if (!rest.empty()) throw std::invalid_argument("Invalid format: identifier \"" + m_Identifier + "\"");
}

// Puts the identifier together from its parts without checking their form; only an empty language
// is refused.
Language::Language(std::string_view languageCode, std::string_view scriptCode, std::string_view countryCode)
    : m_Identifier(languageCode),
      m_LanguageCode(languageCode),
      m_ScriptCode(scriptCode),
      m_CountryCode(countryCode) {
  if (languageCode.empty()) throw std::invalid_argument("languageCode");
  // Empty parts add no hyphen: "zh", "" and "TW" give "zh-TW".
  for (const std::string& code : {m_ScriptCode, m_CountryCode})
    if (!code.empty()) m_Identifier += "-" + code;
}

const std::vector<Language>& Language::DefaultLanguages() {
  static const std::vector<Language> languages = [] {
    std::vector<Language> made;
    for (const char* identifier : {"de", "en", "fr", "ja", "ru", "zh-Hans", "zh-Hant", "es", "pt-BR"})
      made.emplace_back(identifier);
    return made;
  }();
  return languages;
}

LanguageKey Language::LanguageKeyLookUp(std::string_view code) {
  using enum MirelLocalization::LanguageKey;
  static constexpr std::pair<std::string_view, MirelLocalization::LanguageKey> keys[] = {
      {"de", German},
      {"fr", French},
      {"ja", Japanese},
      {"ru", Russian},
      {"es", Spanish},
      {"zh-Hans", ChineseSimplified},
      {"zh-Hant", ChineseTraditional},
      {"pt-BR", BrazilianPortuguese}};
  // The comparison is exact, and whatever the table lacks, "en" included, ends as English.
  for (const auto& [text, key] : keys)
    if (text == code) return key;
  return English;
}

// Chinese goes by its script (traditional in Taiwan, Hong Kong and Macau when none is given), Portuguese by
// country.
LanguageKey Language::LanguageKey() const {
  if (m_LanguageCode == "zh") {
    // A given script outranks the country: "zh-Hans-TW" is simplified, "zh-HK" traditional and a
    // plain "zh" simplified.
    bool traditional = m_ScriptCode.empty()
                           ? m_CountryCode == "TW" || m_CountryCode == "HK" || m_CountryCode == "MO"
                           : m_ScriptCode == "Hant";
    return LanguageKeyLookUp(traditional ? "zh-Hant" : "zh-Hans");
  }
  if (m_LanguageCode == "pt" && m_CountryCode == "BR") return LanguageKeyLookUp("pt-BR");
  return LanguageKeyLookUp(m_LanguageCode);
}

// Only the country is dropped: "zh-Hant-TW" leads to "zh-Hant" and "en-US" to "en". Without a
// country there is no parent, so "zh-Hant" doesn't fall back to "zh", where the script would be
// lost. An invalid identifier throws.
std::string Language::GetParentIdentifier(std::string_view identifier) {
  Language language(identifier);
  if (language.m_CountryCode.empty()) return {};
  return language.m_ScriptCode.empty()
             ? language.m_LanguageCode
             : Language(language.m_LanguageCode, language.m_ScriptCode, "").Identifier();
}

// Tries the constructor itself, so that the test and the parser can't disagree.
bool Language::IsValid(std::string_view identifier) {
  try {
    Language language(identifier);
    return true;
  } catch (const std::invalid_argument&) {
    return false;
  }
}

// --- Locale

static std::vector<Language> Normalize(const Language& own, const std::vector<Language>& preferred) {
  std::vector<std::string> identifiers;
  for (const Language& language : preferred) identifiers.push_back(language.Identifier());
  // The locale's own language counts only when no preferred ones are given.
  if (identifiers.empty()) identifiers.push_back(own.Identifier());
  auto known = [&](const std::string& identifier) {
    return std::find(identifiers.begin(), identifiers.end(), identifier) != identifiers.end();
  };
  // The size is read anew in each round because parents are inserted right behind their children.
  // "pt-BR", "de-AT" becomes "pt-BR", "pt", "de-AT", "de". The parent is visited next but has no
  // country, so it adds nothing more.
  for (size_t i = 0; i < identifiers.size(); ++i) {
    std::string parent = Language::GetParentIdentifier(identifiers[i]);
    // A parent that is listed anywhere keeps its place, as the user's order goes first.
    if (!parent.empty() && !known(parent))
      identifiers.insert(identifiers.begin() + static_cast<long>(i) + 1, parent);
  }
  // English closes the chain. If it was there already, the loop below keeps the first one and
  // drops this.
  identifiers.push_back("en");
  std::vector<Language> languages;
  for (const std::string& identifier : identifiers) {
    Language language(identifier);
    if (std::find(languages.begin(), languages.end(), language) == languages.end())
      languages.push_back(language);
  }
  return languages;
}

Locale::Locale(const Language& language, const Languages& preferred)
    : m_Language(language),
      m_PreferredLanguages(std::make_shared<const Languages>(Normalize(language, preferred))) {}

const Locale::Languages& Locale::PreferredLanguages() const {
  // A locale made without arguments has no list, and a reference must still point to something
  // that lasts.
  static const Languages none;
  return m_PreferredLanguages ? *m_PreferredLanguages : none;
}

// Being inside the function, the variable is made on first use and doesn't depend on the order in
// which files set up their globals.
static Locale& Stored() {
  static Locale current;
  return current;
}

const Locale& Locale::Current() {
  // A stored locale equal to an empty one means that none has been read yet.
  if (Stored() == Locale()) Stored() = LocaleProvider::GetLocale();
  return Stored();
}

void Locale::SetCurrent(const Locale& locale) {
  if (locale == Stored()) return;
  // The new locale is in place before the event fires, so a listener that asks Current already
  // gets it. The old one is moved out first because the event passes both.
  Locale previous = std::exchange(Stored(), locale);
  OnLocaleDidChange()(previous, Stored());
}

Event<const Locale&, const Locale&>& Locale::OnLocaleDidChange() {
  static Event<const Locale&, const Locale&> event;
  return event;
}

// --- LocaleProvider

using JsonValue = nlohmann::ordered_json;

// A text that can't be read counts as none: the locale must never fail.
static LocaleProvider::Json Parse(const std::string& text) {
  // Empty text is no error and gives an empty record without a warning.
  if (text.empty()) return {};
  try {
    JsonValue json = JsonValue::parse(text);
    // A missing key gives the default, while a value of the wrong type throws and ends in the
    // catch below.
    return {json.value("localeIdentifier", std::string()),
            json.value("preferredLanguageIdentifiers", std::vector<std::string>())};
  } catch (const std::exception& e) {
    Log::Warning(std::string("The stored locale can't be read: ") + e.what());
    return {};
  }
}

LocaleProvider::Json LocaleProvider::ReadFromPlayerPrefs() {
  return Parse(Preferences::GetString(PlayerPrefsKey));
}
LocaleProvider::Json LocaleProvider::ReadFromNativePrefs() {
  LocaleRecord device = Device::Locale();
  return {device.identifier, device.preferred};
}
void LocaleProvider::ClearPlayerPrefs() { Preferences::Delete(PlayerPrefsKey); }

void LocaleProvider::WriteToPlayerPrefs(const Json& json) {
  Preferences::SetString(PlayerPrefsKey,
                         JsonValue{{"localeIdentifier", json.localeIdentifier},
                                   {"preferredLanguageIdentifiers", json.preferredLanguageIdentifiers}}
                             .dump(4));
}

std::string LocaleProvider::GetLocaleIdentifier(const std::vector<Json>& sources) {
  // The sources are in order of rank, and the first valid identifier wins.
  for (const Json& source : sources)
    if (Language::IsValid(source.localeIdentifier)) return source.localeIdentifier;
  return "en-US";
}

std::vector<Language> LocaleProvider::GetPreferredLanguages(const std::vector<Json>& sources) {
  std::vector<Language> languages;
  // Here all sources are joined, not just the first: "de" from one and "en-US", "de" from the next
  // give "de", "en-US". Duplicates keep their earliest place.
  for (const Json& source : sources)
    for (const std::string& identifier : source.preferredLanguageIdentifiers)
      if (Language::IsValid(identifier) &&
          std::find(languages.begin(), languages.end(), Language(identifier)) == languages.end())
        languages.emplace_back(identifier);
  return languages.empty() ? std::vector<Language>{Language("en")} : languages;
}

Locale LocaleProvider::GetLocale() {
  // This order is the ranking: what the player stored goes before what the device says.
  std::vector<Json> sources{ReadFromPlayerPrefs(), ReadFromNativePrefs()};
  // The identifier was either tested or is the built-in "en-US", so turning it into a Language
  // doesn't throw for its format.
  return Locale(GetLocaleIdentifier(sources), GetPreferredLanguages(sources));
}

}  // namespace MirelLocalization
