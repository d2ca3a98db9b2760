/*
 * Reads and writes the stored preferences behind the switches and dropdowns of the settings tab,
 * and works out the app's language. A switch derives its state from storage or the device at each
 * query, and a tap on a preference switch stores the opposite, then reports it through
 * SetToggleStateAction. Dropdowns match the stored identifier against their options. For the
 * language, a stored choice comes first, then the device's list in order, then English; the
 * language dropdown can also show a device language that isn't among the supported ones.
 */
#include "framework/parents/area/settings/SettingsProviders.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/device/Preferences.h"
#include "framework/base/system/AndroidPermissionUtil.h"
#include "framework/parents/area/ParentsAreaConfig.h"
#include "framework/parents/area/toys/ContentModel.h"
#include "framework/parents/flows/services/NativeSettingsApp.h"
#include "framework/texts/Locale.h"

using namespace engine;
using MirelLocalization::Language;
using MirelLocalization::LocaleProvider;
using MirelUtils::AndroidPermissionUtil;

namespace MirelParentsArea {

// --- Switches

bool BooleanPlayerPrefToggleDataProvider::IsOn() const {
  // The default stands in for a key that was never written: true becomes 1 and so reads as on.
  // Stored numbers other than 1 count as off.
  return m_PlayerPrefsKey.empty() ? m_DefaultValue
                                  : Preferences::GetInt(m_PlayerPrefsKey, m_DefaultValue) == 1;
}
void BooleanPlayerPrefToggleDataProvider::OnClick() {
  bool isOn = !IsOn();
  if (!m_PlayerPrefsKey.empty()) Preferences::SetInt(m_PlayerPrefsKey, isOn);
  // Shows the new value directly instead of reading it back, so a switch without a key still
  // reacts.
  SetToggleStateAction(isOn);
}

// Asks for the model each time, since it may be missing. The public methods go through this
// overload, so they needn't handle a null model themselves.
std::string ContentModelToggleDataProvider::Key() const {
  IProjectContentModel* model = ParentsAreaConfig::ContentModel();
  return model ? Key(*model) : "";
}
bool ContentModelToggleDataProvider::IsOn() const {
  std::string key = Key();
  // A key never written reads as 1, thus on. Without a model the switch is off.
  return !key.empty() && Preferences::GetInt(key, 1) == 1;
}
void ContentModelToggleDataProvider::OnClick() {
  bool isOn = !IsOn();
  // Without a model nothing is stored, though the switch is still told to move.
  if (std::string key = Key(); !key.empty()) Preferences::SetInt(key, isOn);
  SetToggleStateAction(isOn);
}
const char* DownloadOverWifiOnlyToggleDataProvider::Key(const IProjectContentModel& model) const {
  return model.DownloadOverWifiOnlyKey();
}
const char* ShowBundlePromosToggleDataProvider::Key(const IProjectContentModel& model) const {
  return model.ShowBundlePromosKey();
}

void PermissionToggleDataProvider::Fields(FieldVisitor& f) {
  f("m_PermissionType", m_PermissionType);
  f("m_GooglePlaySendToNativeSettings", m_GooglePlaySendToNativeSettings);
}
static constexpr const char* kPhotoLibrary = "android.permission.WRITE_EXTERNAL_STORAGE";

bool PermissionToggleDataProvider::IsOn() const {
  // Both must hold: a permission granted without the app having asked still shows as off.
  return AndroidPermissionUtil::HasAskedForPermission(kPhotoLibrary) &&
         AndroidPermissionUtil::IsPermissionGranted(kPhotoLibrary);
}
void PermissionToggleDataProvider::OnClick() {
  // After the first question, or when the data say so, the tap leads to the settings app.
  // Otherwise the question is put, and the switch is redrawn from the answer, not from the tap.
  if (m_GooglePlaySendToNativeSettings || AndroidPermissionUtil::HasAskedForPermission(kPhotoLibrary))
    MirelStore::NativeSettingsApp::Open();
  else
    AndroidPermissionUtil::AskForPermission(kPhotoLibrary, {this, [this](bool) { UpdateToggleState(); }});
}

// --- Choices

DropdownOptionData IStringDropdownDataProvider::SelectedDropdownOption() const {
  // Tested first because front() below needs at least one option.
  if (m_DropdownOptionList.empty()) {
    Log::Warning("[Parents Area] m_OptionList needs to contain 1 or more items");
    return {};
  }
  std::string current = CurrentIdentifier();
  auto found = std::find_if(m_DropdownOptionList.begin(), m_DropdownOptionList.end(),
                            [&](const DropdownOptionData& option) { return option.m_Identifier == current; });
  // An identifier that no option carries, such as one never stored, falls back to the first
  // option.
  return found == m_DropdownOptionList.end() ? m_DropdownOptionList.front() : *found;
}

void PlayerPrefDropdownDataProvider::Fields(FieldVisitor& f) {
  IStringDropdownDataProvider::Fields(f);
  f("m_PlayerPrefsKey", m_PlayerPrefsKey);
}
std::string PlayerPrefDropdownDataProvider::CurrentIdentifier() const {
  return Preferences::GetString(m_PlayerPrefsKey);
}
void PlayerPrefDropdownDataProvider::OnDropdownOptionClicked(const DropdownOptionData& option) {
  Preferences::SetString(m_PlayerPrefsKey, option.m_Identifier);
}

// --- Language

const std::vector<std::string>& ActiveLanguageHelper::GetLanguages() {
  // The order matters little for matching, as the device's order decides first; identifiers must
  // be in the form that Language can read.
  static const std::vector<std::string> languages = {"en",      "de",      "fr", "ja",   "ru",
                                                     "zh-Hant", "zh-Hans", "es", "pt-BR"};
  return languages;
}

// Without a country it stands for the language in every country.
static bool Suits(const Language& supported, const Language& preferred) {
  // "en" suits "en-GB", as it names no country, while "pt-BR" suits "pt-BR" but not "pt-PT".
  // Scripts must agree, which keeps "zh-Hant" and "zh-Hans" apart.
  return supported.LanguageCode() == preferred.LanguageCode() &&
         supported.ScriptCode() == preferred.ScriptCode() &&
         (supported.CountryCode().empty() || supported.CountryCode() == preferred.CountryCode());
}

// A valid stored choice is returned as it is, without a look at the supported list. Else the
// device's languages are tried in order: with "it" then "fr-CA", "it" suits nothing and "fr" is
// returned.
std::string ActiveLanguageHelper::GetActiveLanguage() {
  LocaleProvider::Json chosen = LocaleProvider::ReadFromPlayerPrefs();
  if (!chosen.preferredLanguageIdentifiers.empty() &&
      Language::IsValid(chosen.preferredLanguageIdentifiers[0]))
    return chosen.preferredLanguageIdentifiers[0];
  for (const std::string& preferred : LocaleProvider::ReadFromNativePrefs().preferredLanguageIdentifiers) {
    if (!Language::IsValid(preferred)) continue;
    for (const std::string& supported : GetLanguages())
      if (Suits(Language(supported), Language(preferred))) return supported;
  }
  return "en";
}

void LanguageDropdownDataProvider::Fields(FieldVisitor& f) {
  IStringDropdownDataProvider::Fields(f);
  f("m_OtherLanguages", m_OtherLanguages);
}

// Looks beyond the options just while nothing is chosen. With the device on "it" then "fr", and
// "it" among m_OtherLanguages, the row shows "it", while GetActiveLanguage gives "fr".
DropdownOptionData LanguageDropdownDataProvider::SelectedDropdownOption() const {
  if (LocaleProvider::ReadFromPlayerPrefs().preferredLanguageIdentifiers.empty())
    for (const std::string& preferred : LocaleProvider::ReadFromNativePrefs().preferredLanguageIdentifiers) {
      if (!Language::IsValid(preferred)) continue;
      auto suits = [&](const std::string& known) { return Suits(Language(known), Language(preferred)); };
      // A supported language reached first ends the search, so an unsupported one further down the
      // device's list can't win over it.
      if (std::ranges::any_of(ActiveLanguageHelper::GetLanguages(), suits)) break;
      auto other = std::ranges::find_if(m_OtherLanguages, suits, &DropdownOptionData::m_Identifier);
      if (other != m_OtherLanguages.end()) return *other;
    }
  return IStringDropdownDataProvider::SelectedDropdownOption();
}

void LanguageDropdownDataProvider::OnDropdownOptionClicked(const DropdownOptionData& option) {
  const std::vector<std::string>& languages = ActiveLanguageHelper::GetLanguages();
  bool isSupported = std::find(languages.begin(), languages.end(), option.m_Identifier) != languages.end();
  // Read, changed and written back, so whatever else the stored record holds is kept.
  LocaleProvider::Json chosen = LocaleProvider::ReadFromPlayerPrefs();
  // An option the app has no texts for is stored as English.
  chosen.preferredLanguageIdentifiers = {isSupported ? option.m_Identifier : "en"};
  LocaleProvider::WriteToPlayerPrefs(chosen);
  // Applied after writing, as GetLocale is to find the new choice.
  MirelLocalization::Locale::SetCurrent(LocaleProvider::GetLocale());
}

}  // namespace MirelParentsArea
