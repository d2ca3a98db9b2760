#pragma once
// Questions to the active portfolio and to the app's own product line. Content sets them; each can be turned
// round. Without a portfolio manager all portfolios are as good as the right one.
#include <string>

#include "engine/core/Fields.h"
#include "engine/scene/Component.h"

namespace MirelStore {

class AbstractPortfolioRule {
 public:
  virtual ~AbstractPortfolioRule() = default;
  virtual void Fields(engine::FieldVisitor& f) { f("m_InvertRule", m_InvertRule); }
  bool IsRuleSatisfied() const { return IsRuleSatisfiedImpl() != m_InvertRule; }
  virtual bool IsRuleEntryFor(const std::string& ruleValue) const = 0;

 protected:
  virtual bool IsRuleSatisfiedImpl() const = 0;

 private:
  bool m_InvertRule = false;
};

// A rule about one name.
class NamedPortfolioRule : public AbstractPortfolioRule {
 public:
  bool IsRuleEntryFor(const std::string& ruleValue) const override { return Value == ruleValue; }

 protected:
  std::string Value;
};

class CurrentProductLineRule : public NamedPortfolioRule {
 public:
  void Fields(engine::FieldVisitor& f) override;
  static bool IsRuleSatisfiedFor(const std::string& productLineIdentifier);

 protected:
  bool IsRuleSatisfiedImpl() const override { return IsRuleSatisfiedFor(Value); }
};

class MinimumOSVersionRule : public NamedPortfolioRule {
 public:
  MinimumOSVersionRule() { Value = "12.0"; }
  void Fields(engine::FieldVisitor& f) override;

 protected:
  bool IsRuleSatisfiedImpl() const override { return true; }  // it is about another platform
};

class PortfolioIdentifierRule : public NamedPortfolioRule {
 public:
  void Fields(engine::FieldVisitor& f) override;

 protected:
  bool IsRuleSatisfiedImpl() const override;
};

class PortfolioProductDeveloperRule : public NamedPortfolioRule {
 public:
  void Fields(engine::FieldVisitor& f) override;
  static bool IsRuleSatisfiedFor(const std::string& productDeveloperIdentifier);

 protected:
  bool IsRuleSatisfiedImpl() const override { return IsRuleSatisfiedFor(Value); }
};

class PortfolioProductLineRule : public NamedPortfolioRule {
 public:
  void Fields(engine::FieldVisitor& f) override;
  static bool IsRuleSatisfiedFor(const std::string& productLineIdentifier, bool mustBeAvailable);

 protected:
  bool IsRuleSatisfiedImpl() const override { return IsRuleSatisfiedFor(Value, m_MustBeAvailable); }

 private:
  bool m_MustBeAvailable = false;
};

class PortfolioSystemInitializedRule : public AbstractPortfolioRule {
 public:
  static bool IsRuleSatisfiedFor();
  bool IsRuleEntryFor(const std::string&) const override { return true; }

 protected:
  bool IsRuleSatisfiedImpl() const override { return IsRuleSatisfiedFor(); }
};

// A rule on an object, for whoever asks all rules there.
class IPortfolioRuleComponent : public engine::Component {
 public:
  virtual bool IsRuleSatisfied() const = 0;
  static bool AreAllSatisfied(const engine::Component& component);  // of the component's object
};

template <class TRule>
class PortfolioRuleComponent : public IPortfolioRuleComponent {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_RuleConfiguration", m_RuleConfiguration); }
  bool IsRuleSatisfied() const override { return m_RuleConfiguration.IsRuleSatisfied(); }

 private:
  TRule m_RuleConfiguration;
};

}  // namespace MirelStore
