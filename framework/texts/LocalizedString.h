#pragma once
// An entry of a string table, and the rules that choose among its plural forms.
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "framework/texts/Locale.h"

namespace MirelLocalization {

struct LocalizedString {
  // From a count to the index of the form; -1: the language has none for it.
  using PluralizationRule = engine::Delegate<int(float)>;

  std::string Key;
  std::vector<std::string> Values;  // the singular first

  bool Empty() const { return Values.empty() || Values[0].empty(); }
  // Empty when there is no such form.
  std::string GetPluralString(int count, const PluralizationRule& rule) const;

  static PluralizationRule GetPluralizationRule(const Language& language);
  static void SetPluralizationRule(const std::string& identifier, PluralizationRule rule);
  static PluralizationRule GetDefaultPluralizationRule(const Language& language);
};

// Japanese and Chinese tell one from many when the settings ask for it.
void EnablePluralizationForNonPluralizedLanguages();

}  // namespace MirelLocalization
