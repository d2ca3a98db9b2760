/*
 * Builds the portfolio manager for this run: an identifier, from the store's settings or from the
 * caller, goes with the collection from the resources into a manager, which the provider then
 * hands to the rules. A hook on the store model passes later configurations on to it.
 */
#include "framework/parents/screens/portfolios/OmbrelPortfoliosUtils.h"

#include "framework/device/otherapps/PortfolioManager.h"
#include "framework/parents/flows/model/StoreModel.h"
#include "framework/parents/flows/services/StoreAnalytics.h"
#include "framework/parents/flows/settings/StorePrefs.h"

using namespace MirelOmbrelPortfolios;

namespace MirelStore {

void OmbrelPortfoliosUtils::InitializeOmbrelPortfolios() {
  engine::Ref<StorePrefs> prefs = StorePrefs::Find();
  std::string identifier = prefs ? prefs->StoreBundlesAppsPrefs.ActivePortfolioIdentifier : "";
  if (!identifier.empty()) InitializeOmbrelPortfolios(identifier);
}

void OmbrelPortfoliosUtils::InitializeOmbrelPortfolios(const std::string& portfolioIdentifier) {
  auto collection = PortfolioCollection::LoadFromResourceAtPath(PortfolioCollection::DefaultResourcePath);
  auto publish = [](const std::string& name, const std::string& value) {
    StoreAnalytics::SetProperty(name, value);
  };
  PortfolioManagerProvider::SetPortfolioManager(
      std::make_shared<PortfolioManager>(portfolioIdentifier, std::move(collection), publish));
  // Asks the provider at each call instead of holding the manager, so one that is set later gets
  // the configuration; with none, the call does nothing.
  IStoreModel::ApplyPortfolioConfiguration = [](const PortfolioConfiguration& configuration) {
    if (const auto& manager = PortfolioManagerProvider::PortfolioManager())
      manager->ApplyConfiguration(configuration.ActivePortfolioIdentifier);
  };
}

}  // namespace MirelStore
