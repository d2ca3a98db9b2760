/*
 * Keeps the registered string tables in one collection shared by the whole program and answers
 * lookups from it. Initialize fills it from the settings asset, and other tables can join later at
 * a priority of their own. Find walks it and leaves the choice of language and plural form to the
 * table that it picks.
 */
#include "framework/texts/LocalizationUtil.h"

#include <algorithm>
#include <map>

#include "engine/content/Resources.h"
#include "engine/core/Log.h"

using namespace engine;

namespace MirelLocalization {

static std::map<int, std::vector<Ref<LocalizedStringReference>>> tables;  // by priority

void LocalizationSettings::Fields(FieldVisitor& f) {
  f("m_LocalizedStringReferences", m_LocalizedStringReferences);
  f("m_AllowPluralizationForNonPluralizedLanguages", m_AllowPluralizationForNonPluralizedLanguages);
}

Ref<LocalizationSettings> LocalizationSettings::Instance() {
  static Ref<LocalizationSettings> instance;
  // The first path that loads wins, so the default asset counts only when the other gives nothing.
  // The result stays in the static for later calls.
  for (const char* path :
       {"MirelLocalization/LocalizationSettings", "MirelLocalization/DefaultLocalizationSettings"})
    if (!instance) instance = Resources::Load<LocalizationSettings>(path);
  if (!instance) instance = MakeAsset<LocalizationSettings>();
  return instance;
}

void LocalizationUtil::Initialize() {
  Ref<LocalizationSettings> settings = LocalizationSettings::Instance();
  for (const Ref<LocalizedStringReference>& table : settings->m_LocalizedStringReferences)
    AddLocalizedStringReference(table, Default);
  if (settings->m_AllowPluralizationForNonPluralizedLanguages) EnablePluralizationForNonPluralizedLanguages();
}

void LocalizationUtil::AddLocalizedStringReference(Ref<LocalizedStringReference> table, int priority) {
  if (!table) return;
  // Looks through all priorities, so a table registered at 0 and offered again at 100 stays at 0
  // only.
  for (const auto& [other, list] : tables)
    if (std::find(list.begin(), list.end(), table) != list.end())
      return Log::Warning("[LocalizationUtil] " + table->Name() + " has already been loaded.");
  tables[priority].push_back(std::move(table));
}

void LocalizationUtil::Reset() { tables.clear(); }

std::string LocalizationUtil::Find(const std::string& key, const std::string& value, const int* count,
                                   const std::vector<Language>& languages, const Arguments* args) {
  // The table comes before the language: with German and English asked for, a table at 0 that has
  // only the English text wins over one at 100 that has the German.
  for (const auto& [priority, list] : tables)
    for (const Ref<LocalizedStringReference>& table : list)
      if (table && table->HasString(key, languages))
        return count ? table->ResolvePluralString(key, value, *count, languages, args)
                     : table->ResolveStringValue(key, value, languages, args);
  Log::Warning("[LocalizationUtil] Could not get string for key: " + key +
               (tables.empty() ? ". No LocalizedStringReference loaded." : ""));
  return args ? Format(value, *args) : value;
}

}  // namespace MirelLocalization
