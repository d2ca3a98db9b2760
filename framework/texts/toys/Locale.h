/*
 * Forwards static calls to the one LocaleService, so that callers needn't fetch it. Nothing is
 * kept here: an override set through this class holds for everybody who asks the service. Setup
 * has to be called on the service itself, or lookups end in their default. The base class adds
 * line breaking and fitting under the same name.
 */
#pragma once
// The short way to the texts of LocaleService.
#include <optional>

#include "framework/texts/toys/LocaleService.h"

namespace Vorna {

class Locale : public TextFitting {
 public:
  // Without a default, the key itself.
  static std::string GetLocalizedString(const std::string& key,
                                        const std::optional<std::string>& defaultValue = {},
                                        const std::string& language = {}) {
    // Only a missing default is replaced by the key; an empty one that is passed on purpose stays
    // empty.
    return Service().GetLocalizedString(key, defaultValue.value_or(key), language);
  }
  static std::string GetLocalizedStringWithFormat(const std::string& key, const std::string& defaultValue,
                                                  const std::vector<engine::FormatValue>& vars) {
    return Service().GetLocalizedStringWithFormat(key, defaultValue, vars);
  }
  static std::string GetLocale() { return Service().GetLocale(); }
  // Returned as a copy, while the service hands out a reference to its own member, which a later
  // override may change.
  static std::string GetLanguage() { return Service().GetLanguage(); }
  static void SetOverrideLanguage(const std::string& language) { Service().SetOverrideLanguage(language); }
  static std::string GetOverrideLanguage() { return Service().GetOverrideLanguage(); }
  static void SetOverrideLocale(const std::string& locale) { Service().SetOverrideLocale(locale); }
  static std::string GetOverrideLocale() { return Service().GetOverrideLocale(); }
  static bool IsCurrentLanguageRTL() { return Service().IsCurrentLanguageRTL(); }

 private:
  static LocaleService& Service() { return LocaleService::Instance(); }
};

}  // namespace Vorna
