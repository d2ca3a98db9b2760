#pragma once
// How the app is called in its store.
#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/scene/Asset.h"
#include "engine/scene/Component.h"

namespace MirelPlatform {

// The project of the engine's cloud services.
class PlexaConnectOptions : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override { f("ProjectId", ProjectId), f("ProjectName", ProjectName); }
  std::string ProjectId, ProjectName;

  static engine::Ref<PlexaConnectOptions> Current();
  static bool Validate();  // says in the log what it found
  bool IsValid(std::string& error) const;
};

class ProductInfo : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  std::string DisplayName, AnalyticsName, AppCode, Identifier, ShortIdentifier, Version;
  int Build = 0;
  engine::Ref<MirelPlatform::PlexaConnectOptions> PlexaConnectOptions;
  // The scheme of links that open the app; empty when there is none.
  virtual std::string AppScheme() const { return {}; }
};

class AndroidProductInfo : public ProductInfo {
 public:
  void Fields(engine::FieldVisitor& f) override;
  int TargetSdkVersion = 0, MinSdkVersion = 0;
  std::string AppScheme() const override { return Identifier; }
};

class GooglePlayProductInfo : public AndroidProductInfo {};

}  // namespace MirelPlatform
