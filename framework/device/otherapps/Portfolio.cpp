/*
 * Reads the portfolio collection from a JSON text resource and answers which product lines and
 * developers a portfolio offers on a platform. Loading tries the custom text and then the default,
 * and gives null if neither can be read. A collection hands out each portfolio as a copy of its
 * own, and the portfolio's questions go through one shared search, Find. Being included means that
 * the platform is listed; being available also needs the entry's flag.
 */
#include "framework/device/otherapps/Portfolio.h"

#include <optional>

#include "engine/content/Resources.h"
#include "engine/core/Log.h"
#include "framework/base/values/JsonConvert.h"

using namespace engine;
using MirelUtils::JsonConvert;

namespace MirelOmbrelPortfolios {

// The first entry of that name that lists the platform decides. One without any platforms answers no.
static const PlatformJson* Find(const std::vector<ProductJson>& products, const std::string& id,
                                const std::string& platform) {
  // Entries may share an id: if the first "a" lists just "ios" and the second lists "googleplay",
  // asking for "a" on "googleplay" passes over the first and returns the second's entry.
  for (const ProductJson& product : products) {
    if (product.id != id) continue;
    // An entry with an empty platform list ends the search, so later entries of the same id aren't
    // looked at. The returned pointer points into the vector and is good while that stays
    // unchanged.
    if (product.platforms.empty()) return nullptr;
    for (const PlatformJson& entry : product.platforms)
      if (entry.id == platform) return &entry;
  }
  return nullptr;
}
static bool IsAvailable(const PlatformJson* entry) { return entry && entry->available; }

bool Portfolio::IsProductLineIncluded(const std::string& productLine, const std::string& platform) const {
  return Find(m_Portfolio.product_lines, productLine, platform) != nullptr;
}
bool Portfolio::IsProductLineAvailable(const std::string& productLine, const std::string& platform) const {
  return IsAvailable(Find(m_Portfolio.product_lines, productLine, platform));
}
bool Portfolio::IsProductDeveloperIncluded(const std::string& developer, const std::string& platform) const {
  return Find(m_Portfolio.product_developers, developer, platform) != nullptr;
}
bool Portfolio::IsProductDeveloperAvailable(const std::string& developer, const std::string& platform) const {
  return IsAvailable(Find(m_Portfolio.product_developers, developer, platform));
}

std::vector<std::string> Portfolio::GetAllAvailableProductLinesForPlatform(
    const std::string& platform) const {
  std::vector<std::string> lines;
  // Goes through the whole list without Find, in the order of the data. A line that is listed as
  // available twice for the platform appears twice in the result.
  for (const ProductJson& line : m_Portfolio.product_lines)
    for (const PlatformJson& entry : line.platforms)
      if (entry.available && entry.id == platform) lines.push_back(line.id);
  return lines;
}

static std::string Write(const auto& value, bool pretty) {
  return JsonConvert::SerializeObject(
      value, pretty ? JsonConvert::Formatting::Indented : JsonConvert::Formatting::None);
}
std::string Portfolio::DebugGetPortfolioJsonData(bool prettyJson) const {
  return Write(m_Portfolio, prettyJson);
}
std::string PortfolioCollection::DebugGetCollectionJsonData(bool prettyJson) const {
  return Write(m_Collection, prettyJson);
}

// The try covers the whole function, so a missing text and a failed parse both end in the same
// handler, which logs the message and returns null rather than letting the exception out.
std::shared_ptr<PortfolioCollection> PortfolioCollection::LoadFromResourceAtPath(
    const std::string& path) try {
  Ref<TextAsset> text = Resources::Load<TextAsset>(path);
  if (!text) throw std::runtime_error("There is no text " + path);
  return std::make_shared<PortfolioCollection>(
      JsonConvert::DeserializeObject<PortfolioCollectionJson>(text->Text()));
} catch (const std::exception& error) {
  Log::Error(error.what());
  return nullptr;
}
std::shared_ptr<PortfolioCollection> PortfolioCollection::LoadFromResource() {
  auto custom = LoadFromResourceAtPath(CustomResourcePath);
  // A custom text that is there but can't be parsed also leads to the default. As each failed load
  // logs an error, a build without a custom text logs one even when the default loads well.
  return custom ? custom : LoadFromResourceAtPath(DefaultResourcePath);
}

std::shared_ptr<Portfolio> PortfolioCollection::GetPortfolioAtIndex(int index) const {
  // With three portfolios 0 to 2 are valid; -1 and 3 give null.
  if (index < 0 || index >= PortfolioCount()) return nullptr;
  // The data is copied, so the result stays usable after the collection is gone.
  return std::make_shared<Portfolio>(m_Collection.portfolios[index]);
}
std::shared_ptr<Portfolio> PortfolioCollection::GetPortfolio(const std::string& portfolioIdentifier) const {
  // The first portfolio with the identifier wins if there are several.
  for (const PortfolioJson& portfolio : m_Collection.portfolios)
    if (portfolio.id == portfolioIdentifier) return std::make_shared<Portfolio>(portfolio);
  return nullptr;
}

}  // namespace MirelOmbrelPortfolios
