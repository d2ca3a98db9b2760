/*
 * Works out whether a module is eligible, and checks a graph of rules when it is loaded. OnLoaded
 * follows the inputs once and throws on a circle, which lets IsEligible call from rule to rule
 * without a guard against endless recursion. Dates are parsed and preferences read anew for each
 * answer.
 */
#include "app/menu/library/EligibilityRules.h"

#include <algorithm>
#include <stdexcept>

#include "app/menu/library/DateTimeProvider.h"
#include "engine/device/Preferences.h"
#include "framework/base/values/DateTimeUtil.h"

using namespace engine;

namespace VornaletBundle {

// Goes depth first; the way holds the rules from the start down to the current one. Each is taken
// off again afterwards, so a rule that feeds two others isn't mistaken for a circle.
static void RefuseCircles(const EligibilityRule* rule, std::vector<const EligibilityRule*>& way) {
  if (!rule) return;
  if (std::find(way.begin(), way.end(), rule) != way.end())
    throw std::invalid_argument("The rules of \"" + way.front()->Name() + "\" lead in a circle.");
  way.push_back(rule);
  for (const RuleRef& input : rule->Inputs()) RefuseCircles(input.Get(), way);
  way.pop_back();
}

void EligibilityRuleGraphInfo::OnLoaded() {
  std::vector<const EligibilityRule*> way;
  RefuseCircles(this, way);
}

bool CompoundEligibilityRuleNodeData::IsEligible(const std::string& id) const {
  auto eligible = [&](const RuleRef& rule) { return rule && rule->IsEligible(id); };
  // An input that is none counts as not eligible. The empty list is tested by itself because
  // any_of gives false for it and all_of true, the reverse of the answers here.
  if (m_Mode == CombineMode::Any)
    return m_InputRules.empty() || std::any_of(m_InputRules.begin(), m_InputRules.end(), eligible);
  return !m_InputRules.empty() && std::all_of(m_InputRules.begin(), m_InputRules.end(), eligible);
}

bool DateEligibilityRuleInfo::IsEligible(const std::string&) const {
  int64_t now = DateTimeProvider::UtcNow();
  auto after = MirelUtils::DateTimeUtil::TryParse(m_EligibleAfter);
  auto before = MirelUtils::DateTimeUtil::TryParse(m_EligibleBefore);
  // With bounds of 1000 and 2000, 1000 passes and 2000 doesn't, so two periods that meet don't
  // overlap.
  return (!after || now >= *after) && (!before || now < *before);
}

// Overloads, so that the template's IsEligible gets the right getter from the type of its default.
static int Stored(const std::string& key, int absent) { return Preferences::GetInt(key, absent); }
static float Stored(const std::string& key, float absent) { return Preferences::GetFloat(key, absent); }
static std::string Stored(const std::string& key, const std::string& absent) {
  return Preferences::GetString(key, absent);
}

template <class T>
static bool Holds(const T& prefValue, PlayerPrefCheck check, const T& value) {
  switch (check) {
    case PlayerPrefCheck::GreaterThan:
      return prefValue > value;
    case PlayerPrefCheck::GreaterThanOrEqualTo:
      return prefValue >= value;
    case PlayerPrefCheck::EqualTo:
      return prefValue == value;
    case PlayerPrefCheck::LessThanOrEqualTo:
      return prefValue <= value;
    case PlayerPrefCheck::LessThan:
      return prefValue < value;
    // HasKey would end here, but IsEligible answers it before it compares.
    default:
      return false;
  }
}
static bool Holds(const std::string& prefValue, StringCheck check, const std::string& value) {
  return check == StringCheck::EqualToValue && prefValue == value;
}

template <class T, class Check>
bool PlayerPrefEligibilityRuleInfo<T, Check>::Compare(const T& prefValue, Check check, const T& value) {
  return Holds(prefValue, check, value);
}

template <class T, class Check>
bool PlayerPrefEligibilityRuleInfo<T, Check>::IsEligible(const std::string&) const {
  if (m_Check == Check::HasKey) return Preferences::Has(m_PlayerPrefKey);
  // With no stored value, a default of 0 and a check for at least 3, this compares 0 >= 3 and says
  // no.
  return Compare(Stored(m_PlayerPrefKey, m_DefaultValue), m_Check, m_CheckValue);
}
// The template's bodies stand in this file, so each pair of types in use needs its line here, or
// it won't link.
template class PlayerPrefEligibilityRuleInfo<int, PlayerPrefCheck>;
template class PlayerPrefEligibilityRuleInfo<float, PlayerPrefCheck>;
template class PlayerPrefEligibilityRuleInfo<std::string, StringCheck>;

}  // namespace VornaletBundle
