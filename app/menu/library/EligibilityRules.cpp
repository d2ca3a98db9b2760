#include "app/menu/library/EligibilityRules.h"

#include <algorithm>
#include <stdexcept>

#include "app/menu/library/DateTimeProvider.h"
#include "engine/device/Preferences.h"
#include "framework/base/values/DateTimeUtil.h"

using namespace engine;

namespace VornaletBundle {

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

bool CompoundEligibilityRule::IsEligible(const std::string& id) const {
  auto eligible = [&](const RuleRef& rule) { return rule && rule->IsEligible(id); };
  if (m_Mode == CombineMode::Any)
    return m_InputRules.empty() || std::any_of(m_InputRules.begin(), m_InputRules.end(), eligible);
  return !m_InputRules.empty() && std::all_of(m_InputRules.begin(), m_InputRules.end(), eligible);
}

bool DateEligibilityRule::IsEligible(const std::string&) const {
  int64_t now = DateTimeProvider::UtcNow();
  auto after = MirelUtils::DateTimeUtil::TryParse(m_EligibleAfter);
  auto before = MirelUtils::DateTimeUtil::TryParse(m_EligibleBefore);
  return (!after || now >= *after) && (!before || now < *before);
}

static int Stored(const std::string& key, int absent) { return Preferences::GetInt(key, absent); }
static float Stored(const std::string& key, float absent) { return Preferences::GetFloat(key, absent); }
static std::string Stored(const std::string& key, const std::string& absent) {
  return Preferences::GetString(key, absent);
}

template <class T>
bool PlayerPrefEligibilityRule<T>::IsEligible(const std::string&) const {
  if (m_Check == PlayerPrefCheck::HasKey) return Preferences::Has(m_PlayerPrefKey);
  T value = Stored(m_PlayerPrefKey, m_DefaultValue);
  switch (m_Check) {
    case PlayerPrefCheck::GreaterThan:
      return value > m_CheckValue;
    case PlayerPrefCheck::GreaterThanOrEqualTo:
      return value >= m_CheckValue;
    case PlayerPrefCheck::EqualTo:
      return value == m_CheckValue;
    case PlayerPrefCheck::LessThanOrEqualTo:
      return value <= m_CheckValue;
    case PlayerPrefCheck::LessThan:
      return value < m_CheckValue;
    default:
      return false;
  }
}
template class PlayerPrefEligibilityRule<int>;
template class PlayerPrefEligibilityRule<float>;
template class PlayerPrefEligibilityRule<std::string>;

}  // namespace VornaletBundle
