#pragma once
// Languages and locales: "en-US", "zh-Hant-TW". A locale prefers several languages, in order, English last.
#include <compare>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Event.h"

namespace MirelLocalization {

enum class LanguageKey {
  English,
  German,
  French,
  Japanese,
  Russian,
  ChineseSimplified,
  ChineseTraditional,
  Spanish,
  BrazilianPortuguese,
};

class Language {
 public:
  Language() = default;
  // Throws std::invalid_argument on a text that is no identifier.
  explicit Language(std::string_view identifier);
  // The codes themselves aren't checked; only a language code is needed.
  Language(std::string_view languageCode, std::string_view scriptCode, std::string_view countryCode);

  const std::string& Identifier() const { return m_Identifier; }
  const std::string& LanguageCode() const { return m_LanguageCode; }  // "zh"
  const std::string& ScriptCode() const { return m_ScriptCode; }      // "Hant", or empty
  const std::string& CountryCode() const { return m_CountryCode; }    // "TW", or empty
  MirelLocalization::LanguageKey LanguageKey() const;
  auto operator<=>(const Language&) const = default;

  static const std::vector<Language>& DefaultLanguages();
  static MirelLocalization::LanguageKey LanguageKeyLookUp(std::string_view languageCode);
  static std::string GetParentIdentifier(
      std::string_view identifier);  // "zh-Hant" for "zh-Hant-TW"; empty: none
  static bool IsValid(std::string_view identifier);

 private:
  std::string m_Identifier, m_LanguageCode, m_ScriptCode, m_CountryCode;
};

class Locale {
 public:
  using Languages = std::vector<Language>;
  Locale() = default;  // not yet read
  explicit Locale(const Language& language, const Languages& preferred = {});
  explicit Locale(std::string_view identifier, const Languages& preferred = {})
      : Locale(Language(identifier), preferred) {}

  const Language& GetLanguage() const { return m_Language; }
  const std::string& Identifier() const { return m_Language.Identifier(); }
  const std::string& LanguageCode() const { return m_Language.LanguageCode(); }
  const std::string& ScriptCode() const { return m_Language.ScriptCode(); }
  const std::string& CountryCode() const { return m_Language.CountryCode(); }
  MirelLocalization::LanguageKey LanguageKey() const { return m_Language.LanguageKey(); }
  // Each followed by its parents, without repeats, "en" at the end.
  const Languages& PreferredLanguages() const;
  // Two locales built one after the other differ, also from the same identifier.
  bool operator==(const Locale&) const = default;

  static const Locale& Current();  // read from the provider on first use
  static void SetCurrent(const Locale& locale);
  // (previous, current), after the change.
  static engine::Event<const Locale&, const Locale&>& OnLocaleDidChange();

 private:
  Language m_Language;
  std::shared_ptr<const Languages> m_PreferredLanguages;
};

// Builds the locale from what a parent chose and what the device says, in this order.
class LocaleProvider {
 public:
  static constexpr const char* PlayerPrefsKey = "MirelLocalization.LocaleProvider";
  struct Json {
    std::string localeIdentifier;
    std::vector<std::string> preferredLanguageIdentifiers;
  };
  static Locale GetLocale();
  static Json ReadFromPlayerPrefs();
  static Json ReadFromNativePrefs();
  static void WriteToPlayerPrefs(const Json& json);
  static void ClearPlayerPrefs();
  static std::string GetLocaleIdentifier(const std::vector<Json>& sources);
  static std::vector<Language> GetPreferredLanguages(const std::vector<Json>& sources);
};

}  // namespace MirelLocalization
