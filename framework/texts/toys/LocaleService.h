#pragma once
// Texts of modules that bring all their languages in one file. An empty text stands for "none" throughout.
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Text.h"
#include "framework/texts/toys/TextFitting.h"

namespace Vorna {

class LocaleService : public TextFitting {
 public:
  static constexpr const char* defaultLanguage = "en";
  using Texts = std::map<std::string, std::string>;    // by key
  using Localizations = std::map<std::string, Texts>;  // by language

  static LocaleService& Instance();
  static void RuntimeInitialization();  // forgets what an earlier run chose

  // A module sets it up when it is opened, and cleans up when it is left.
  void Setup();
  void Cleanup() { localizations.clear(); }
  void ReadLocalizations();        // no texts when the file is missing or damaged: said in the log
  void UpdatePreferredLanguage();  // the best of the device's that has texts, else English
  // The file: counts as 32-bit numbers, texts after their length. Throws std::runtime_error when it ends too
  // early.
  static Localizations ReadBinaryLocalization(std::string_view bytes);
  static Localizations ReadBinaryLocalizationFromAssetBundle();
  void SetLocalizations(Localizations texts) { localizations = std::move(texts); }

  // In the language (the current one when none is given), else in English, else the default. Arabic comes as
  // it is seen.
  std::string GetLocalizedString(const std::string& key, const std::string& defaultValue,
                                 const std::string& language = {}) const;
  std::string FallbackToDefaultLocalizationString(const std::string& key,
                                                  const std::string& defaultValue) const;
  std::string GetLocalizedStringWithFormat(const std::string& key, const std::string& defaultValue,
                                           const std::vector<engine::FormatValue>& vars) const;
  const Texts* LocalizationForLanguage(const std::string& language) const;
  const Texts* LocalizationForCurrentLanguage() const {
    return LocalizationForLanguage(GetCurrentLanguage());
  }

  std::string GetLocale() const;  // "pt-BR"
  void SetOverrideLocale(const std::string& locale) { overrideLocale = locale; }
  const std::string& GetOverrideLocale() const { return overrideLocale; }
  const std::string& GetLanguage() const { return GetCurrentLanguage(); }
  const std::string& GetCurrentLanguage() const {
    return overrideLanguage.empty() ? preferredLanguage : overrideLanguage;
  }
  void SetOverrideLanguage(const std::string& language) {
    overrideLanguage = ExistingLanguageFromLanguage(language);
  }
  const std::string& GetOverrideLanguage() const { return overrideLanguage; }
  bool IsLanguageRTL(const std::string& language) const;
  bool IsCurrentLanguageRTL() const { return IsLanguageRTL({}); }

  // The language itself or the nearest wider one that has texts: "pt" for "pt-BR".
  std::string ExistingLanguageFromLanguage(const std::string& language) const;
  static std::string FindFallbackLanguageForLanguage(const std::string& language);  // without its last part
  static std::string GetLanguagePartFromDialect(const std::string& language);       // its first part
  // From the names that platforms use to those of the file, and back.
  static std::string VornaLanguageFromAndroidLanguage(const std::string& language);
  static std::string VornaLanguageFromPlatformLanguage(const std::string& language) {
    return VornaLanguageFromAndroidLanguage(language);
  }
  static std::string VornaLanguageFromiOSLanguage(const std::string& language);
  static std::string getPlatformLocaleCode(const std::string& language);

 private:
  Localizations localizations;
  std::string overrideLanguage, overrideLocale, preferredLanguage;
};

}  // namespace Vorna
