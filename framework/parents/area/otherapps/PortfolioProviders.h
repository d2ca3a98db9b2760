/*
 * Supplies the parents' area with texts and a visibility switch that follow the maker's portfolio.
 * A multiplexer picks the localized string, and the two text classes share one lookup in their
 * base, differing just in the interface through which the area asks for it. The flag holds no data
 * of its own and passes itself to the rule check as the place to look from.
 */
#pragma once
// Texts and elements of the parents' area that depend on the makers' portfolio.
#include "framework/parents/area/DataProviders.h"
#include "framework/parents/area/ParentsAreaConfig.h"
#include "framework/parents/screens/portfolios/PortfolioComponents.h"

namespace MirelParentsArea {

class PortfolioAbstractTextDataProvider : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_Multiplexer", m_Multiplexer); }

 protected:
  // Asks the multiplexer again at each call, so nothing is cached here. Without a multiplexer the
  // text is empty.
  std::string LocalizeText() const {
    return m_Multiplexer ? MirelStore::TextUtil::TextOf(m_Multiplexer->Asset()) : "";
  }

 private:
  engine::Ref<MirelStore::AbstractAssetMultiplexer<LocalizedStringDefinition>> m_Multiplexer;
};
class PortfolioPrimaryTextDataProvider : public PortfolioAbstractTextDataProvider,
                                         public IPrimaryTextDataProvider {
 public:
  std::string PrimaryText() const override { return LocalizeText(); }
};
class PortfolioSecondaryTextDataProvider : public PortfolioAbstractTextDataProvider,
                                           public ISecondaryTextDataProvider {
 public:
  std::string SecondaryText() const override { return LocalizeText(); }
};

// The element is there while all rules beside the flag hold.
class PortfolioRuleValidationFeatureFlag : public engine::Component, public IConfigFeatureFlag {
 public:
  bool IsEnabled() const override { return MirelStore::IPortfolioRuleComponent::AreAllSatisfied(*this); }
};

}  // namespace MirelParentsArea
