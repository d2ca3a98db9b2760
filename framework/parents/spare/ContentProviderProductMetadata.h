#pragma once
// By which identifiers the device knows each of the makers' apps: those that share a sign-in find each other
// by them.
#include <string>
#include <vector>

#include "engine/scene/Asset.h"
#include "framework/delivery/platform/Platform.h"

namespace MirelContentProvider {

struct ProductMetadataWrapper {
  MirelPlatform::Environment ProductEnvironment{};
  std::string ProductIdentifier;
  void Fields(engine::FieldVisitor& f) {
    f("m_ProductEnvironment", ProductEnvironment), f("m_ProductIdentifier", ProductIdentifier);
  }
};

// One app.
class ContentProviderProductMetadata : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_ProductMetadataWrapper", ProductMetadataWrapper); }
  std::vector<std::string> AllProductIdentifiers() const;
  bool DoesThisIdentiferExist(const std::string& targetIdentifier) const;
  std::string GetIdentifierByEnvironment(MirelPlatform::Environment environment) const;  // empty: none
  std::vector<MirelContentProvider::ProductMetadataWrapper> ProductMetadataWrapper{3};
};

// All of them. The target is the app that asks: it isn't among the answers.
class ContentProviderProductMetadataFactory : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_ProductsMetadata", ProductsMetadata); }
  std::vector<std::string> GetAllIdentifiersExcludingTargetIdentifier(
      const std::string& targetIdentifier) const;
  std::vector<std::string> GetIdentifiersByEnviornment(MirelPlatform::Environment environment,
                                                       const std::string& targetIdentifier) const;
  std::vector<engine::Ref<ContentProviderProductMetadata>> ProductsMetadata;
};

}  // namespace MirelContentProvider
