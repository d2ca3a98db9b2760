#pragma once
// Settings that differ by store: templates whose root carries the settings components, one a store variant.
#include <string>
#include <vector>

#include "engine/core/Log.h"
#include "engine/scene/Asset.h"
#include "engine/scene/Component.h"
#include "framework/delivery/platform/Platform.h"

namespace MirelPlatform {

// Its name says it all: "GooglePlay-Default".
class PlatformVariant : public engine::Asset {
 public:
  static constexpr const char* Default = "Default";
  static constexpr const char* DefaultSuffix = "-Default";
  MirelPlatform::Platform Platform() const { return GetPlatformFromPlatformVariantName(Name()); }
  bool IsDefault() const { return Name().ends_with(DefaultSuffix); }
  std::string ShortName() const;  // what stands after the hyphen
  static MirelPlatform::Platform GetPlatformFromPlatformVariantName(const std::string& name);
};

class PlatformVariantManager : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("ActivePlatformVariant", ActivePlatformVariant), f("AllPlatformVariants", AllPlatformVariants);
  }
  engine::Ref<PlatformVariant> ActivePlatformVariant;
  std::vector<engine::Ref<PlatformVariant>> AllPlatformVariants;
  static engine::Ref<PlatformVariantManager> Instance();  // none when the store has none
};

// At the root of each settings template.
class PlatformSettingsPrefab : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("Platform", Platform); }
  MirelPlatform::Platform Platform = MirelPlatform::Platform::Unknown;
};

struct PlatformSettingsPrefabDictionary {
  std::vector<engine::Ref<PlatformVariant>> m_Keys;
  std::vector<engine::Ref<PlatformSettingsPrefab>> m_Values;
  void Fields(engine::FieldVisitor& f) { f("m_Keys", m_Keys), f("m_Values", m_Values); }
};

class PlatformSettingsMultiplexer : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_Environments", m_Environments); }
  static engine::Ref<PlatformSettingsMultiplexer> Instance();  // none when the store has none
  // None when there is no template for the pair.
  engine::Ref<PlatformSettingsPrefab> GetPrefab(Environment environment,
                                                const PlatformVariant* variant) const;

 private:
  std::vector<PlatformSettingsPrefabDictionary> m_Environments;  // by environment
};

class PlatformUtil {
 public:
  static constexpr Platform ActivePlatform = Platform::GooglePlay;
  static constexpr Environment ActiveEnvironment = Environment::Production;
  static engine::Ref<PlatformVariant> ActivePlatformVariant();

  // Set at start-up; without them all platforms, and Production alone.
  static inline engine::Delegate<std::vector<Platform>()> DefineSupportedPlatforms;
  static inline engine::Delegate<std::vector<Environment>()> DefineSupportedEnvironments;
  static std::vector<Platform> AllPlatforms();
  static std::vector<Environment> AllEnvironments();

  // The settings component that applies; none when it isn't configured.
  template <class T>
  static engine::Ref<T> GetSettings() {
    return GetSettings<T>(ActiveEnvironment, ActivePlatformVariant().Get());
  }
  template <class T>
  static engine::Ref<T> GetSettings(Environment environment, const PlatformVariant* variant) {
    engine::Ref<PlatformSettingsPrefab> root = Template(environment, variant);
    return root ? root->Get<T>() : engine::Ref<T>();
  }
  template <class T>
  static std::vector<engine::Ref<T>> GetAllSettings() {
    engine::Ref<PlatformSettingsPrefab> root = Template(ActiveEnvironment, ActivePlatformVariant().Get());
    return root ? root->Owner().GetAll<T>() : std::vector<engine::Ref<T>>();
  }
  static std::string AppendVersion(const std::string& value);  // "1.4-210"

 private:
  static engine::Ref<PlatformSettingsPrefab> Template(Environment environment,
                                                      const PlatformVariant* variant);
};

}  // namespace MirelPlatform
