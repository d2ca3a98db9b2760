/*
 * Reads a language's JSON file into a dictionary when a key is first asked for in that language,
 * and keeps it until Clear. The lookups go down the languages given, take the first usable text,
 * fill in the arguments and mark Arabic for its reading direction. Without a usable text they log
 * a warning and give the caller's text, formatted when there are arguments. Parents such as
 * "zh-Hant" aren't derived here; the list of languages has to contain them.
 */
#include "framework/texts/LocalizedStringReference.h"

#include <nlohmann/json.hpp>

#include "engine/core/Log.h"
#include "framework/texts/ReadingOrder.h"

using namespace engine;

namespace MirelLocalization {

LocalizedStringDictionary ParseStringTable(const std::string& text) {
  LocalizedStringDictionary dictionary;
  nlohmann::json file = nlohmann::json::parse(text);
  for (const auto& entry : file.at("localizedStrings")) {
    std::string key = entry.value("key", std::string());
    // An entry without a key is skipped, a repeated key keeps the later entry, and missing values
    // give an entry that counts as empty.
    if (!key.empty()) dictionary[key] = {key, entry.value("values", std::vector<std::string>())};
  }
  return dictionary;
}

bool LocalizedStringReference::IsKeyExtern(const std::string& key) {
  // A key shorter than the tag is compared whole and doesn't match; "[Extern].ok" does, as case is
  // ignored.
  return ToLower(key.substr(0, std::char_traits<char>::length(ExternTag))) == ExternTag;
}

LocalizedStringDictionary LocalizedStringReference::LoadLocalizedStringDictionary(const Language& language) {
  Ref<ResourceReference> reference = GetResourceReference(language);
  if (!reference) return {};
  Ref<TextAsset> file = Loader::Load<TextAsset>(reference.Get())->Asset<TextAsset>();
  try {
    return file ? ParseStringTable(file->Text()) : LocalizedStringDictionary();
  } catch (const std::exception& e) {
    Log::Warning("The texts of \"" + Name() + "\" in " + language.Identifier() +
                 " can't be read: " + e.what());
    return {};
  }
}

const LocalizedString& LocalizedStringReference::GetLocalizedString(const std::string& key,
                                                                    const Language& language) {
  static const LocalizedString none;
  std::string plain = key;
  if (IsKeyExtern(key)) {
    plain = key.substr(std::char_traits<char>::length(ExternTag));
    // The bare tag leaves no key, so it is looked up as it stands.
    if (plain.empty()) {
      Log::Warning("[LocalizedStringReference] Improperly formatted key (" + key + ")");
      plain = key;
    }
  }
  auto dictionary = m_LanguageDictionary.find(language.Identifier());
  // An empty result is stored too, so a missing or unreadable file isn't tried again on each
  // lookup, only after Clear.
  if (dictionary == m_LanguageDictionary.end())
    dictionary =
        m_LanguageDictionary.emplace(language.Identifier(), LoadLocalizedStringDictionary(language)).first;
  auto found = dictionary->second.find(plain);
  return found == dictionary->second.end() ? none : found->second;
}

bool LocalizedStringReference::HasString(const std::string& key, const std::vector<Language>& languages) {
  for (const Language& language : languages)
    if (!GetLocalizedString(key, language).Empty()) return true;
  return false;
}

std::string LocalizedStringReference::ProcessStringValue(const std::string& text, const Language& language) {
  // The language is that of the text found, so an English fallback for an Arabic reader stays
  // unmarked.
  return language.LanguageCode() == "ar" ? ReadFromRight(text) : text;
}

std::string LocalizedStringReference::Show(const std::string& text, const Language& language,
                                           const Arguments* args) {
  return ProcessStringValue(args ? Format(text, *args) : text, language);
}

std::string LocalizedStringReference::ResolveStringValue(const std::string& key, const std::string& value,
                                                         const std::vector<Language>& languages,
                                                         const Arguments* args) {
  for (const Language& language : languages)
    if (const LocalizedString& entry = GetLocalizedString(key, language); !entry.Empty())
      return Show(entry.Values[0], language, args);
  Log::Warning("Could not get string for key: " + key);
  return args ? Format(value, *args) : value;
}

std::string LocalizedStringReference::ResolvePluralString(const std::string& key, const std::string& value,
                                                          int count, const std::vector<Language>& languages,
                                                          const Arguments* args) {
  for (const Language& language : languages) {
    const LocalizedString& entry = GetLocalizedString(key, language);
    if (entry.Values.empty()) continue;
    // The rule is that of the entry's language. A German entry with one form gives nothing for 3,
    // whose index is 1, and the next language is tried.
    std::string form = entry.GetPluralString(count, LocalizedString::GetPluralizationRule(language));
    if (!form.empty()) return Show(form, language, args);
  }
  Log::Warning("Could not get plural string for key: " + key);
  return args ? Format(value, *args) : value;
}

}  // namespace MirelLocalization
