#pragma once
// What a tool that builds the app for a store asks: its names, the links that open it, and the other apps that
// it looks for. The list of the makers' apps knows the last two.
#include <string>
#include <vector>

#include "framework/delivery/platform/Platform.h"
#include "framework/delivery/platform/ProductInfo.h"

namespace MirelStore {

class AbstractOmbrelBuildResolver : public MirelPlatform::ProductInfo {
 public:
  void Fields(engine::FieldVisitor& f) override;
  virtual MirelPlatform::Platform Platform() const = 0;
  std::string AppScheme() const override;  // throws std::runtime_error when the list doesn't have the app
  std::vector<std::string> QuerySchemes() const;

 private:
  std::string m_ProductLine;
  MirelPlatform::Environment m_Environment = MirelPlatform::Environment::Production;
};

class OmbrelGooglePlayResolver : public AbstractOmbrelBuildResolver {
 public:
  MirelPlatform::Platform Platform() const override { return MirelPlatform::Platform::GooglePlay; }
};

class OmbrelIosResolver : public AbstractOmbrelBuildResolver {
 public:
  void Fields(engine::FieldVisitor& f) override;
  MirelPlatform::Platform Platform() const override { return MirelPlatform::Platform::iOS; }
  const std::vector<std::string>& AlternateAppIcons() const { return m_AlternateAppIcons; }

 private:
  std::vector<std::string> m_AlternateAppIcons;
};

}  // namespace MirelStore
