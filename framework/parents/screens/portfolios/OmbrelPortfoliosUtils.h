#pragma once
#include <string>

namespace MirelStore {

class OmbrelPortfoliosUtils {
 public:
  // With the portfolio that the store's settings name. Without one there is no manager in this run.
  static void InitializeOmbrelPortfolios();
  static void InitializeOmbrelPortfolios(const std::string& portfolioIdentifier);
};

}  // namespace MirelStore
