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

// --- In a graph

// Its answer is the graph's.
class ResultEligibilityRuleNodeData : public EligibilityRule {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_InputRule", m_InputRule); }
  bool IsEligible(const std::string& id) const override {
    return !m_InputRule || m_InputRule->IsEligible(id);
  }
  std::vector<RuleRef> Inputs() const override { return {m_InputRule}; }

 private:
  RuleRef m_InputRule;  // none: eligible
};

// Refuses to load when its rules lead in a circle.
class EligibilityRuleGraphInfo : public EligibilityRule {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_ResultNode", m_ResultNode), f("m_Nodes", m_Nodes); }
  void OnLoaded() override;
  bool IsEligible(const std::string& id) const override {
    return !m_ResultNode || m_ResultNode->IsEligible(id);
  }
  std::vector<RuleRef> Inputs() const override { return {m_ResultNode}; }

 private:
  engine::Ref<ResultEligibilityRuleNodeData> m_ResultNode;  // none: eligible
  std::vector<RuleRef> m_Nodes;                             // also those that lead nowhere
};

enum class CombineMode { Any, All };

// Without inputs "All" is false and "Any" is true.
class CompoundEligibilityRuleNodeData : public EligibilityRule {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_Mode", m_Mode), f("m_InputRules", m_InputRules); }
  bool IsEligible(const std::string& id) const override;
  std::vector<RuleRef> Inputs() const override { return m_InputRules; }

 private:
  CombineMode m_Mode = CombineMode::All;
  std::vector<RuleRef> m_InputRules;
};

class InverterEligibilityRuleNodeData : public EligibilityRule {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_InputRule", m_InputRule); }
  bool IsEligible(const std::string& id) const override {
    return m_InputRule && !m_InputRule->IsEligible(id);
  }
  std::vector<RuleRef> Inputs() const override { return {m_InputRule}; }

 private:
  RuleRef m_InputRule;
};

class ConstantEligibilityRuleNodeData : public EligibilityRule {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_Value", m_Value); }
  bool IsEligible(const std::string&) const override { return m_Value; }

 private:
  bool m_Value = false;
};

// Another rule that stands in a file of its own. Whatever else that file holds isn't eligible.
class ScriptableObjectEligibilityRuleNodeData : public EligibilityRule {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_EligibilityRuleAsset", m_EligibilityRuleAsset); }
  bool IsEligible(const std::string& id) const override {
    const RuleRef rule = m_EligibilityRuleAsset.As<EligibilityRule>();
    return rule && rule->IsEligible(id);
  }
  std::vector<RuleRef> Inputs() const override { return {m_EligibilityRuleAsset.As<EligibilityRule>()}; }

 private:
  engine::Ref<engine::Asset> m_EligibilityRuleAsset;
};

// The app runs without the debug setting.
class DebugEligibilityRuleNodeData : public EligibilityRule {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("m_EligibleWhenMirelDebugIsSet", m_EligibleWhenMirelDebugIsSet);
  }
  bool IsEligible(const std::string&) const override { return !m_EligibleWhenMirelDebugIsSet; }

 private:
  bool m_EligibleWhenMirelDebugIsSet = true;
};

// By the environment that the app runs in, which is production.
class EnvironmentEligibilityRuleNodeData : public EligibilityRule {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("m_Production", m_Production), f("m_Staging", m_Staging), f("m_Development", m_Development);
  }
  bool IsEligible(const std::string&) const override { return m_Production; }

 private:
  bool m_Production = true, m_Staging = true, m_Development = true;
};

enum class EligiblePlatform { iOS, GooglePlay };

// Keeps which platforms it is meant for, and lets every one pass.
class PlatformEligibilityRuleNodeData : public EligibilityRule {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_EligiblePlatforms", m_EligiblePlatforms); }
  bool IsEligible(const std::string&) const override { return true; }
  bool IsEligiblePlatform(EligiblePlatform platform) const {
    return IsFlagged(m_EligiblePlatforms, platform);
  }
  static bool IsFlagged(int flags, EligiblePlatform platform) {
    return flags & (1 << static_cast<int>(platform));
  }

 private:
  int m_EligiblePlatforms = -1;  // a bit each
};

// --- Alone or in a graph, where content calls them ...NodeData or ...RuleData

// From the first date on, and before the second. A bound that is empty, or no date, always holds.
class DateEligibilityRuleInfo : public EligibilityRule {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("m_EligibleAfter", m_EligibleAfter), f("m_EligibleBefore", m_EligibleBefore);
  }
  bool IsEligible(const std::string&) const override;

 private:
  std::string m_EligibleAfter, m_EligibleBefore;
};
class DateEligibilityRuleNodeData : public DateEligibilityRuleInfo {};

enum class PlayerPrefCheck {
  HasKey,
  GreaterThan,
  GreaterThanOrEqualTo,
  EqualTo,
  LessThanOrEqualTo,
  LessThan
};
enum class StringCheck { HasKey, EqualToValue };

// Compares a stored preference, or the default when it is absent.
template <class T, class Check>
class PlayerPrefEligibilityRuleInfo : public EligibilityRule {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("m_PlayerPrefKey", m_PlayerPrefKey), f("m_Check", m_Check), f("m_CheckValue", m_CheckValue);
    f("m_DefaultValue", m_DefaultValue);
  }
  bool IsEligible(const std::string&) const override;
  static bool Compare(const T& prefValue, Check check, const T& value);
  // The other two values then play no part.
  static bool DisableValue(const PlayerPrefEligibilityRuleInfo& rule) {
    return rule.m_Check == Check::HasKey;
  }

 private:
  std::string m_PlayerPrefKey;
  Check m_Check = Check::HasKey;
  T m_CheckValue{}, m_DefaultValue{};
};
class IntPlayerPrefEligibilityRuleInfo : public PlayerPrefEligibilityRuleInfo<int, PlayerPrefCheck> {};
class IntPlayerPrefEligibilityRuleData : public IntPlayerPrefEligibilityRuleInfo {};
class FloatPlayerPrefEligibilityRuleInfo : public PlayerPrefEligibilityRuleInfo<float, PlayerPrefCheck> {};
class FloatPlayerPrefEligibilityRuleData : public FloatPlayerPrefEligibilityRuleInfo {};
class StringPlayerPrefEligibilityRuleInfo : public PlayerPrefEligibilityRuleInfo<std::string, StringCheck> {};
class StringPlayerPrefEligibilityRuleData : public StringPlayerPrefEligibilityRuleInfo {};

}  // namespace VornaletBundle
