/*
 * Looks up app identifiers in lists that are filled in as assets. One class answers for a single
 * app; the factory asks each app in turn and gathers the answers, leaving out the target.
 */
#include "framework/parents/spare/ContentProviderProductMetadata.h"

#include <algorithm>

using MirelPlatform::Environment;

namespace MirelContentProvider {

using Identifiers = std::vector<std::string>;

Identifiers ContentProviderProductMetadata::AllProductIdentifiers() const {
  Identifiers all;
  for (const auto& product : ProductMetadataWrapper) all.push_back(product.ProductIdentifier);
  return all;
}

bool ContentProviderProductMetadata::DoesThisIdentiferExist(const std::string& targetIdentifier) const {
  return std::ranges::any_of(ProductMetadataWrapper, [&](const auto& product) {
    return product.ProductIdentifier == targetIdentifier;
  });
}

std::string ContentProviderProductMetadata::GetIdentifierByEnvironment(Environment environment) const {
  // The first entry for the environment wins.
  for (const auto& product : ProductMetadataWrapper)
    if (product.ProductEnvironment == environment) return product.ProductIdentifier;
  return {};
}

Identifiers ContentProviderProductMetadataFactory::GetAllIdentifiersExcludingTargetIdentifier(
    const std::string& targetIdentifier) const {
  Identifiers others;
  for (const auto& app : ProductsMetadata) {
    // One match drops the whole app, with its identifiers for other environments too; an empty
    // reference in the list is passed over.
    if (!app || app->DoesThisIdentiferExist(targetIdentifier)) continue;
    for (const std::string& identifier : app->AllProductIdentifiers()) others.push_back(identifier);
  }
  return others;
}

Identifiers ContentProviderProductMetadataFactory::GetIdentifiersByEnviornment(
    Environment environment, const std::string& targetIdentifier) const {
  Identifiers others;
  for (const auto& app : ProductsMetadata) {
    std::string identifier = app ? app->GetIdentifierByEnvironment(environment) : "";
    // Here only the identifier for the requested environment is compared with the target; an empty
    // one means that the app has none.
    if (!identifier.empty() && identifier != targetIdentifier) others.push_back(identifier);
  }
  return others;
}

}  // namespace MirelContentProvider
