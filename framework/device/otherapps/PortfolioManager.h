#pragma once
// Which portfolio is active: the one that the server names while there is such a one, else the build's own.
#include "engine/core/Event.h"
#include "framework/device/otherapps/Portfolio.h"

namespace MirelOmbrelPortfolios {

class PortfolioManager {
 public:
  using SetAnalyticSuperPropertyDelegate = engine::Delegate<void(const std::string&, const std::string&)>;
  PortfolioManager(const std::string& localIdentifier,
                   std::shared_ptr<PortfolioCollection> portfolioCollection,
                   SetAnalyticSuperPropertyDelegate setAnalyticSuperPropertyDelegate);

  std::string LocalIdentifier() const;
  std::string RemoteIdentifier() const;
  std::string ActiveIdentifier() const;
  std::shared_ptr<MirelOmbrelPortfolios::Portfolio> Portfolio() const {
    return GetPortfolio(ActiveIdentifier());
  }
  const PortfolioCollection* Collection() const { return m_PortfolioCollection.get(); }
  std::shared_ptr<MirelOmbrelPortfolios::Portfolio> GetPortfolio(
      const std::string& portfolioIdentifier) const;
  // What the server says; empty: the build's own.
  void ApplyConfiguration(const std::string& activePortfolioIdentifier);
  static void ClearPlayerPrefs();

 private:
  void PublishSuperProperty();
  std::shared_ptr<PortfolioCollection> m_PortfolioCollection;
  SetAnalyticSuperPropertyDelegate m_SetAnalyticSuperPropertyDelegate;
};

class PortfolioManagerProvider {
 public:
  static const std::shared_ptr<MirelOmbrelPortfolios::PortfolioManager>& PortfolioManager() {
    return s_Manager;
  }
  static void SetPortfolioManager(std::shared_ptr<MirelOmbrelPortfolios::PortfolioManager> manager);
  // None without a manager, or without a portfolio of that name.
  static std::shared_ptr<Portfolio> ActivePortfolio();

 private:
  static inline std::shared_ptr<MirelOmbrelPortfolios::PortfolioManager> s_Manager;
};

}  // namespace MirelOmbrelPortfolios
