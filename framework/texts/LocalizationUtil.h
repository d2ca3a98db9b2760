#pragma once
// Every text that is shown, by key, from all registered string tables. A lookup never fails: without an entry
// it gives the caller's own text.
#include <string>
#include <type_traits>

#include "framework/texts/LocalizedStringReference.h"

namespace MirelLocalization {

// Which tables are there from the start.
class LocalizationSettings : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override;
  static engine::Ref<LocalizationSettings> Instance();  // never none
  std::vector<engine::Ref<LocalizedStringReference>> m_LocalizedStringReferences;
  bool m_AllowPluralizationForNonPluralizedLanguages = false;
};

class LocalizationUtil {
 public:
  using Arguments = LocalizedStringReference::Arguments;
  enum LocalizedStringReferencePriority { Default = 0, Project = 100 };

  static void Initialize();  // when the code is loaded
  // Lower priorities are searched first.
  static void AddLocalizedStringReference(engine::Ref<LocalizedStringReference> table, int priority);

  // In the current locale, or in the languages given.
  static std::string GetString(const std::string& key, const std::string& value,
                               const std::vector<Language>& languages = Current()) {
    return Find(key, value, nullptr, languages, nullptr);
  }
  static std::string GetStringFormat(const std::string& key, const std::string& value, const Arguments& args,
                                     const std::vector<Language>& languages = Current()) {
    return Find(key, value, nullptr, languages, &args);
  }
  static std::string GetPluralString(const std::string& key, const std::string& value, int count,
                                     const std::vector<Language>& languages = Current()) {
    return Find(key, value, &count, languages, nullptr);
  }
  static std::string GetPluralStringFormat(const std::string& key, const std::string& value, int count,
                                           const Arguments& args,
                                           const std::vector<Language>& languages = Current()) {
    return Find(key, value, &count, languages, &args);
  }
  static void Reset();  // for tests

 private:
  static const std::vector<Language>& Current() { return Locale::Current().PreferredLanguages(); }
  static std::string Find(const std::string& key, const std::string& value, const int* count,
                          const std::vector<Language>& languages, const Arguments* args);
};

}  // namespace MirelLocalization
