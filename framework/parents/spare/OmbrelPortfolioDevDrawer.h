#pragma once
// Shows a portfolio as a tree whose sections open and close.
#include <map>
#include <memory>
#include <string>

namespace MirelStore {

class OmbrelPortfolioDevDrawer {
 public:
  using ExpandedSections = std::map<std::string, bool>;
  // With a map of the caller's own, another drawer goes on with the same sections open.
  OmbrelPortfolioDevDrawer(std::string identifier, std::string portfolioJson,
                           std::shared_ptr<ExpandedSections> expandedSections = nullptr)
      : m_Identifier(std::move(identifier)),
        m_Json(std::move(portfolioJson)),
        m_ExpandedSections(expandedSections ? std::move(expandedSections)
                                            : std::make_shared<ExpandedSections>()) {}
  void DrawDebugUI();  // throws std::exception when the text is no JSON object

 private:
  std::string m_Identifier, m_Json;
  std::shared_ptr<ExpandedSections> m_ExpandedSections;
};

}  // namespace MirelStore
