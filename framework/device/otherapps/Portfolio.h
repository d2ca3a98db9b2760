/*
 * Describes a collection of portfolios as plain structs that mirror the JSON, and wraps them in
 * two classes that answer questions about them. A collection holds portfolios, a portfolio holds
 * product lines and developers, and each of those holds its platforms. The structs hand their
 * members to a visitor through Fields, which the JSON conversion relies on. Portfolio and
 * PortfolioCollection own their data and offer no method that changes it.
 */
#pragma once
// A portfolio is a choice of the makers' apps: which ones there are, and on which platforms they are offered.
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Fields.h"

namespace MirelOmbrelPortfolios {

struct PlatformJson {
  std::string id;
  // Starts as false, so a platform that is listed without being switched on counts as included but
  // not as available.
  bool available = false;
  // The quoted names are the keys in the JSON, so changing one breaks the reading of existing
  // texts. The same holds for the other structs here.
  void Fields(engine::FieldVisitor& f) { f("id", id), f("available", available); }
};

// A product line or a developer.
struct ProductJson {
  std::string id;
  std::vector<PlatformJson> platforms;
  void Fields(engine::FieldVisitor& f) { f("id", id), f("platforms", platforms); }
};

struct PortfolioJson {
  std::string id;
  // Both lists have the same shape and are searched by the same rules, but separately: a
  // developer's id is never looked for among the product lines.
  std::vector<ProductJson> product_lines, product_developers;
  void Fields(engine::FieldVisitor& f) {
    f("id", id), f("product_lines", product_lines), f("product_developers", product_developers);
  }
};

struct PortfolioCollectionJson {
  std::vector<PortfolioJson> portfolios;
  void Fields(engine::FieldVisitor& f) { f("portfolios", portfolios); }
};

class Portfolio {
 public:
  // Takes the data by value and moves it in, so the portfolio doesn't depend on the collection
  // that it came from.
  explicit Portfolio(PortfolioJson portfolio) : m_Portfolio(std::move(portfolio)) {}
  // The reference lives as long as this portfolio; copy the text to keep it longer.
  const std::string& Identifier() const { return m_Portfolio.id; }
  bool IsProductLineIncluded(const std::string& productLine, const std::string& platform) const;
  bool IsProductLineAvailable(const std::string& productLine, const std::string& platform) const;
  bool IsProductDeveloperIncluded(const std::string& developer, const std::string& platform) const;
  bool IsProductDeveloperAvailable(const std::string& developer, const std::string& platform) const;
  std::vector<std::string> GetAllAvailableProductLinesForPlatform(const std::string& platform) const;
  std::string DebugGetPortfolioJsonData(bool prettyJson) const;

 private:
  PortfolioJson m_Portfolio;
};

class PortfolioCollection {
 public:
  static constexpr const char* CustomResourcePath = "MirelOmbrelPortfolios/PortfolioCollection";
  static constexpr const char* DefaultResourcePath = "MirelOmbrelPortfolios/PortfolioCollection-Default";

  explicit PortfolioCollection(PortfolioCollectionJson collection) : m_Collection(std::move(collection)) {}
  // None when the text is missing or can't be read: the log says why.
  static std::shared_ptr<PortfolioCollection> LoadFromResourceAtPath(const std::string& path);
  static std::shared_ptr<PortfolioCollection> LoadFromResource();  // the custom one, or else the default

  // An int, to be compared with the index of GetPortfolioAtIndex without mixing signed and
  // unsigned numbers.
  int PortfolioCount() const { return static_cast<int>(m_Collection.portfolios.size()); }
  std::shared_ptr<Portfolio> GetPortfolioAtIndex(int index) const;
  std::shared_ptr<Portfolio> GetPortfolio(const std::string& portfolioIdentifier) const;
  // GetPortfolio copies the portfolio that it finds, so this check costs a copy as well.
  bool ContainsPortfolio(const std::string& identifier) const { return GetPortfolio(identifier) != nullptr; }
  std::string DebugGetCollectionJsonData(bool prettyJson) const;

 private:
  PortfolioCollectionJson m_Collection;
};

}  // namespace MirelOmbrelPortfolios
