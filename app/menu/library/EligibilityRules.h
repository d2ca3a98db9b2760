#pragma once
// Whether a module is shown is decided by data: one rule, or a graph of rules that leads to a result. Nothing
// is cached: an answer reflects the stored preferences and the clock of that moment.
#include <string>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/scene/Asset.h"

namespace VornaletBundle {

class EligibilityRule : public engine::Asset {
 public:
  virtual bool IsEligible(const std::string& menuModuleIdentifier) const = 0;
  virtual std::vector<engine::Ref<EligibilityRule>> Inputs() const { return {}; }
};
using RuleRef = engine::Ref<EligibilityRule>;

// Refuses to load when its rules lead in a circle.
class EligibilityRuleGraphInfo : public EligibilityRule {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_ResultNode", m_ResultNode); }
  void OnLoaded() override;
  bool IsEligible(const std::string& id) const override {
    return !m_ResultNode || m_ResultNode->IsEligible(id);
  }
  std::vector<RuleRef> Inputs() const override { return {m_ResultNode}; }

 private:
  RuleRef m_ResultNode;  // none: eligible
};

enum class CombineMode { Any, All };

// Without inputs "All" is false and "Any" is true.
class CompoundEligibilityRule : public EligibilityRule {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_Mode", m_Mode), f("m_InputRules", m_InputRules); }
  bool IsEligible(const std::string& id) const override;
  std::vector<RuleRef> Inputs() const override { return m_InputRules; }

 private:
  CombineMode m_Mode = CombineMode::All;
  std::vector<RuleRef> m_InputRules;
};

class InverterEligibilityRule : public EligibilityRule {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_InputRule", m_InputRule); }
  bool IsEligible(const std::string& id) const override {
    return m_InputRule && !m_InputRule->IsEligible(id);
  }
  std::vector<RuleRef> Inputs() const override { return {m_InputRule}; }

 private:
  RuleRef m_InputRule;
};

class ConstantEligibilityRule : public EligibilityRule {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_Value", m_Value); }
  bool IsEligible(const std::string&) const override { return m_Value; }

 private:
  bool m_Value = false;
};

// From the first date on, and before the second. A bound that is empty, or no date, always holds.
class DateEligibilityRule : public EligibilityRule {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("m_EligibleAfter", m_EligibleAfter), f("m_EligibleBefore", m_EligibleBefore);
  }
  bool IsEligible(const std::string&) const override;

 private:
  std::string m_EligibleAfter, m_EligibleBefore;
};

enum class PlayerPrefCheck {
  HasKey,
  GreaterThan,
  GreaterThanOrEqualTo,
  EqualTo,
  LessThanOrEqualTo,
  LessThan
};

// Compares a stored preference, or the default when it is absent.
template <class T>
class PlayerPrefEligibilityRule : public EligibilityRule {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("m_PlayerPrefKey", m_PlayerPrefKey), f("m_Check", m_Check), f("m_CheckValue", m_CheckValue);
    f("m_DefaultValue", m_DefaultValue);
  }
  bool IsEligible(const std::string&) const override;

 private:
  std::string m_PlayerPrefKey;
  PlayerPrefCheck m_Check = PlayerPrefCheck::HasKey;
  T m_CheckValue{}, m_DefaultValue{};
};
using IntPlayerPrefEligibilityRule = PlayerPrefEligibilityRule<int>;
using FloatPlayerPrefEligibilityRule = PlayerPrefEligibilityRule<float>;
using StringPlayerPrefEligibilityRule = PlayerPrefEligibilityRule<std::string>;

// By the environment that the app runs in, which is production.
class EnvironmentEligibilityRule : public EligibilityRule {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("m_Production", m_Production), f("m_Staging", m_Staging), f("m_Development", m_Development);
  }
  bool IsEligible(const std::string&) const override { return m_Production; }

 private:
  bool m_Production = true, m_Staging = true, m_Development = true;
};

}  // namespace VornaletBundle
