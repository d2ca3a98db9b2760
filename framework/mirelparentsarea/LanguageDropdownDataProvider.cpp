/*
 * Finds the language to show as selected and applies a new one. Select writes the same stored
 * record that SelectedIdentifier consults first, so a choice outlasts the device's settings.
 */
#include "framework/mirelparentsarea/LanguageDropdownDataProvider.h"

#include "framework/mirellocalization/Locale.h"

using namespace engine;
using MirelLocalization::Language;
using MirelLocalization::LocaleProvider;

namespace MirelParentsArea {

// Without a country it stands for the language in every country.
static bool Suits(const Language& supported, const Language& preferred) {
  // An option "en" suits a device set to "en-US", but an option "en-GB" does not.
  return supported.LanguageCode() == preferred.LanguageCode() &&
         supported.ScriptCode() == preferred.ScriptCode() &&
         (supported.CountryCode().empty() || supported.CountryCode() == preferred.CountryCode());
}

std::string LanguageDropdownDataProvider::SelectedIdentifier() const {
  LocaleProvider::Json chosen = LocaleProvider::ReadFromPlayerPrefs();
  if (!chosen.preferredLanguageIdentifiers.empty() &&
      Language::IsValid(chosen.preferredLanguageIdentifiers[0]))
    return chosen.preferredLanguageIdentifiers[0];
  // The device's order counts before the list's: with fr, de on the device and de, fr as options,
  // the result is fr.
  for (const std::string& preferred : LocaleProvider::ReadFromNativePrefs().preferredLanguageIdentifiers) {
    if (!Language::IsValid(preferred)) continue;
    for (const DropdownOptionData& option : m_DropdownOptionList)
      if (Suits(Language(option.m_Identifier), Language(preferred))) return option.m_Identifier;
  }
  return "en";
}

void LanguageDropdownDataProvider::Select(const std::string& identifier) {
  // Read first, so that the rest of the record is written back unchanged.
  LocaleProvider::Json chosen = LocaleProvider::ReadFromPlayerPrefs();
  chosen.preferredLanguageIdentifiers = {identifier};
  LocaleProvider::WriteToPlayerPrefs(chosen);
  MirelLocalization::Locale::SetCurrent(LocaleProvider::GetLocale());
}

}  // namespace MirelParentsArea
