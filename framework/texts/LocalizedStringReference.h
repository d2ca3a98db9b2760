#pragma once
// A string table: one JSON file a language.
#include <map>
#include <string>
#include <vector>

#include "engine/core/Text.h"
#include "engine/scene/Asset.h"
#include "framework/texts/LocalizedResourceReference.h"
#include "framework/texts/LocalizedString.h"

namespace MirelLocalization {

using LocalizedStringDictionary = std::map<std::string, LocalizedString>;
LocalizedStringDictionary ParseStringTable(const std::string& json);  // throws on text that is no table

class LocalizedStringReference : public LocalizedReferenceTo<engine::TextAsset> {
 public:
  using Arguments = std::vector<engine::FormatValue>;
  static constexpr const char* ExternTag = "[extern].";
  static bool IsKeyExtern(const std::string& key);

  // Whether one of the languages has a text under the key.
  bool HasString(const std::string& key, const std::vector<Language>& languages);
  bool HasString(const std::string& key) { return HasString(key, Locale::Current().PreferredLanguages()); }

  // The first language that has the text decides; `value` when none has. `args` fill its placeholders.
  std::string ResolveStringValue(const std::string& key, const std::string& value,
                                 const std::vector<Language>& languages, const Arguments* args = nullptr);
  std::string ResolvePluralString(const std::string& key, const std::string& value, int count,
                                  const std::vector<Language>& languages, const Arguments* args = nullptr);
  std::string GetString(const std::string& key, const std::string& value) {
    return ResolveStringValue(key, value, Locale::Current().PreferredLanguages());
  }

  const LocalizedString& GetLocalizedString(const std::string& key, const Language& language);
  void Clear() { m_LanguageDictionary.clear(); }  // files are read again
  // Arabic letters in the forms that they take beside each other, in the order in which they are drawn.
  static std::string ProcessStringValue(const std::string& text, const Language& language);

 private:
  std::string Show(const std::string& text, const Language& language, const Arguments* args);
  LocalizedStringDictionary LoadLocalizedStringDictionary(const Language& language);
  std::map<std::string, LocalizedStringDictionary> m_LanguageDictionary;
};

// A key, and the text to show when no table has it.
class LocalizedStringDefinition : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_Key", m_Key), f("m_DefaultValue", m_DefaultValue); }
  const std::string& Key() const { return m_Key; }
  const std::string& DefaultValue() const { return m_DefaultValue; }

 private:
  std::string m_Key, m_DefaultValue;
};

}  // namespace MirelLocalization
