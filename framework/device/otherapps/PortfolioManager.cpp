/*
 * Keeps two portfolio identifiers in the preferences, the build's own and the server's, and works
 * out from them which one is active. The constructor stores the local one and reports the active
 * one to analytics; ApplyConfiguration stores the server's and reports again. The active
 * identifier isn't cached but worked out anew at each request. PortfolioManagerProvider holds one
 * manager for the whole program.
 */
#include "framework/device/otherapps/PortfolioManager.h"

#include "engine/core/Log.h"
#include "engine/device/Preferences.h"

using namespace engine;

namespace MirelOmbrelPortfolios {

static constexpr const char *kLocal = "PortfolioManager.LocalIdentifier",
                            *kRemote = "PortfolioManager.RemoteIdentifier";

// An empty identifier removes the key instead of storing an empty text. Each call saves at once.
static void Store(const char* key, const std::string& identifier) {
  if (identifier.empty())
    Preferences::Delete(key);
  else
    Preferences::SetString(key, identifier);
  Preferences::Save();
}

PortfolioManager::PortfolioManager(const std::string& localIdentifier,
                                   std::shared_ptr<PortfolioCollection> portfolioCollection,
                                   SetAnalyticSuperPropertyDelegate setAnalyticSuperPropertyDelegate)
    : m_PortfolioCollection(std::move(portfolioCollection)),
      m_SetAnalyticSuperPropertyDelegate(std::move(setAnalyticSuperPropertyDelegate)) {
  // A build with another choice of its own discards what the server said to the older one.
  if (LocalIdentifier() != localIdentifier) Store(kRemote, "");
  // Must follow the comparison above: stored earlier, the new identifier would equal itself and
  // the old server's choice would stay.
  Store(kLocal, localIdentifier);
  // Comes after both stores, because ActiveIdentifier reads the preferences, and it needs the
  // collection, which is already set here.
  PublishSuperProperty();
  // These checks only log. The manager can still be used, but Portfolio() gives null when the
  // active identifier isn't found.
  if (!m_PortfolioCollection)
    Log::Error("[PortfolioManager] Portfolio collection is null");
  else if (!m_PortfolioCollection->ContainsPortfolio(localIdentifier))
    Log::Error("[PortfolioManager] Can't find portfolio in collection with identifier " + localIdentifier);
}

std::string PortfolioManager::LocalIdentifier() const { return Preferences::GetString(kLocal); }
std::string PortfolioManager::RemoteIdentifier() const { return Preferences::GetString(kRemote); }
std::string PortfolioManager::ActiveIdentifier() const {
  std::string remote = RemoteIdentifier();
  bool isKnown = m_PortfolioCollection && m_PortfolioCollection->ContainsPortfolio(remote);
  // With local "alpha" and remote "bravo" the answer is "bravo" if the collection has it, else
  // "alpha". An unknown remote one stays stored, so it takes effect once a collection contains it.
  return !remote.empty() && isKnown ? remote : LocalIdentifier();
}
std::shared_ptr<Portfolio> PortfolioManager::GetPortfolio(const std::string& portfolioIdentifier) const {
  return m_PortfolioCollection ? m_PortfolioCollection->GetPortfolio(portfolioIdentifier) : nullptr;
}

void PortfolioManager::ApplyConfiguration(const std::string& activePortfolioIdentifier) {
  Store(kRemote, activePortfolioIdentifier);
  PublishSuperProperty();
}
void PortfolioManager::PublishSuperProperty() {
  m_SetAnalyticSuperPropertyDelegate("Ombrel Portfolio Identifier", ActiveIdentifier());
}
// Static, so it needs no manager. It doesn't report the change to analytics.
void PortfolioManager::ClearPlayerPrefs() {
  Store(kLocal, "");
  Store(kRemote, "");
}

void PortfolioManagerProvider::SetPortfolioManager(
    std::shared_ptr<MirelOmbrelPortfolios::PortfolioManager> manager) {
  // A second manager is logged as an error but still replaces the first.
  if (s_Manager) Log::Error("[PortfolioManagerProvider] Portfolio Manager is being set multiple times.");
  s_Manager = std::move(manager);
}
std::shared_ptr<Portfolio> PortfolioManagerProvider::ActivePortfolio() {
  return s_Manager ? s_Manager->Portfolio() : nullptr;
}

}  // namespace MirelOmbrelPortfolios
