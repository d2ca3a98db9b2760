/*
 * Chooses the plural form of an entry by a rule that turns a count into an index. Rules are kept
 * in one table by language identifier: the default is worked out and stored on the first request,
 * and SetPluralizationRule can put another in its place before or after that. A negative index or
 * one past the last form gives an empty text, which lets the caller try another language.
 */
#include "framework/texts/LocalizedString.h"

#include <cmath>
#include <initializer_list>
#include <map>

#include "engine/core/Log.h"

using namespace engine;

namespace MirelLocalization {

namespace {

bool Equals(float count, std::initializer_list<int> values) {
  // Counts arrive as floats, hence the tolerance instead of an exact comparison.
  for (int value : values)
    if (std::fabs(value - count) < 0.001f) return true;
  return false;
}

int Always(float) { return 0; }
int OneOrMany(float count) { return Equals(count, {1}) ? 0 : 1; }
int NoneAndOneOrMany(float count) { return Equals(count, {0, 1}) ? 0 : 1; }
// 1 gives 0, 2 gives 1, and the rest, 0 included, gives 2.
int OneTwoOrMany(float count) { return Equals(count, {1}) ? 0 : Equals(count, {2}) ? 1 : 2; }
int NoForm(float) { return -1; }

// By the last digit; only the counts 11 to 14 themselves are taken as teens.
int Russian(float count) {
  // 21 ends in 1 and gives 0, 23 gives 1, 25 gives 2; 11 and 13 give 2 as teens. The absolute
  // value makes -3 end in 3.
  int last = static_cast<int>(std::fabs(std::fmod(count, 10.0f)));
  if (last == 1 && !Equals(count, {11})) return 0;
  return last >= 2 && last <= 4 && !Equals(count, {12, 13, 14}) ? 1 : 2;
}

bool StartsWith(const std::string& identifier, std::initializer_list<const char*> starts) {
  for (const char* start : starts)
    if (identifier.starts_with(start)) return true;
  return false;
}

std::map<std::string, LocalizedString::PluralizationRule>& Rules() {
  // Built on first use, so that code running during static initialization can already set rules.
  static std::map<std::string, LocalizedString::PluralizationRule> rules;
  return rules;
}

}  // namespace

std::string LocalizedString::GetPluralString(int count, const PluralizationRule& rule) const {
  int index = rule ? rule(static_cast<float>(count)) : -1;
  return index >= 0 && index < static_cast<int>(Values.size()) ? Values[index] : std::string();
}

LocalizedString::PluralizationRule LocalizedString::GetDefaultPluralizationRule(const Language& language) {
  const std::string& id = language.Identifier();
  // Compared by prefix, so "zh" also covers "zh-Hant-TW".
  if (StartsWith(id, {"zh", "ja", "ko", "th", "tr"})) return Always;
  if (StartsWith(id, {"en", "da", "de", "nl", "no", "se", "fi", "it", "es", "pt-PT"})) return OneOrMany;
  if (StartsWith(id, {"fr", "pt-BR"})) return NoneAndOneOrMany;
  if (StartsWith(id, {"ru"})) return Russian;
  if (StartsWith(id, {"ar"})) return OneTwoOrMany;
  Log::Warning("Could not get pluralization rule for language: " + id);
  return NoForm;
}

LocalizedString::PluralizationRule LocalizedString::GetPluralizationRule(const Language& language) {
  auto found = Rules().find(language.Identifier());
  if (found == Rules().end())
    found = Rules().emplace(language.Identifier(), GetDefaultPluralizationRule(language)).first;
  return found->second;
}

// Holds for exactly this identifier: a rule set for "ja" isn't used for "ja-JP".
void LocalizedString::SetPluralizationRule(const std::string& identifier, PluralizationRule rule) {
  Rules()[identifier] = std::move(rule);
}

void EnablePluralizationForNonPluralizedLanguages() {
  Log::Info("[MirelLocalization.Pluralization] Enabling pluralization for non-pluralized languages.");
  for (const char* identifier : {"ja", "zh-Hans", "zh-Hant"})
    LocalizedString::SetPluralizationRule(identifier, OneOrMany);
}

}  // namespace MirelLocalization
