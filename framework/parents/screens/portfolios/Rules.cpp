/*
 * Answers the rules that content sets, from the store's settings or from the active portfolio.
 * Each Fields visits the base's inversion flag first and then the rule's own value. The static
 * questions take plain values and know no inversion; the base class applies it when a rule object
 * is asked.
 */
#include "framework/parents/screens/portfolios/Rules.h"

#include <algorithm>

#include "engine/scene/SceneObject.h"
#include "framework/device/otherapps/Identifiers.h"
#include "framework/device/otherapps/PortfolioManager.h"
#include "framework/parents/flows/settings/StorePrefs.h"

using namespace engine;
using namespace MirelOmbrelPortfolios;

namespace MirelStore {

void CurrentProductLineRule::Fields(FieldVisitor& f) {
  AbstractPortfolioRule::Fields(f);
  f("m_ProductLineIdentifier", Value);
}
bool CurrentProductLineRule::IsRuleSatisfiedFor(const std::string& productLineIdentifier) {
  return productLineIdentifier == StorePrefs::Instance()->WebService().ConfigProductLine();
}

void MinimumOSVersionRule::Fields(FieldVisitor& f) {
  AbstractPortfolioRule::Fields(f);
  f("m_MinimumIOSVersion", Value);
}

void PortfolioIdentifierRule::Fields(FieldVisitor& f) {
  AbstractPortfolioRule::Fields(f);
  f("m_PortfolioIdentifier", Value);
}
// The yes without a manager comes before the inversion, so an inverted rule is then not satisfied.
bool PortfolioIdentifierRule::IsRuleSatisfiedImpl() const {
  const auto& manager = PortfolioManagerProvider::PortfolioManager();
  return !manager || manager->ActiveIdentifier() == Value;
}

void PortfolioProductDeveloperRule::Fields(FieldVisitor& f) {
  AbstractPortfolioRule::Fields(f);
  f("m_ProductDeveloperIdentifier", Value);
}
bool PortfolioProductDeveloperRule::IsRuleSatisfiedFor(const std::string& developer) {
  auto portfolio = PortfolioManagerProvider::ActivePortfolio();
  return !portfolio || portfolio->IsProductDeveloperIncluded(developer, PlatformIdentifier::GetCurrent());
}

void PortfolioProductLineRule::Fields(FieldVisitor& f) {
  AbstractPortfolioRule::Fields(f);
  f("m_ProductLineIdentifier", Value), f("m_MustBeAvailable", m_MustBeAvailable);
}
// The flag picks the question, available or included on this platform; without a portfolio both
// are answered yes.
bool PortfolioProductLineRule::IsRuleSatisfiedFor(const std::string& line, bool mustBeAvailable) {
  auto portfolio = PortfolioManagerProvider::ActivePortfolio();
  if (!portfolio) return true;
  const char* platform = PlatformIdentifier::GetCurrent();
  return mustBeAvailable ? portfolio->IsProductLineAvailable(line, platform)
                         : portfolio->IsProductLineIncluded(line, platform);
}

// Unlike in the portfolio rules above, no manager means no here, and a manager with an empty
// identifier doesn't count either.
bool PortfolioSystemInitializedRule::IsRuleSatisfiedFor() {
  const auto& manager = PortfolioManagerProvider::PortfolioManager();
  return manager && !manager->ActiveIdentifier().empty();
}

// An object without rules counts as satisfied. Each answer already has its own inversion in it,
// and a single no is enough to fail the object.
bool IPortfolioRuleComponent::AreAllSatisfied(const Component& component) {
  std::vector<Ref<IPortfolioRuleComponent>> rules = component.Owner().GetAll<IPortfolioRuleComponent>();
  return std::all_of(rules.begin(), rules.end(), [](const auto& rule) { return rule->IsRuleSatisfied(); });
}

}  // namespace MirelStore
