/*
 * Describes a family of apps as plain settings and answers questions about them.
 * StoreBundlesAppsPrefs holds the list, with one StoreBundlesAppPrefs per app, and that in turn
 * holds one entry per platform. A caller asks by enum name or by product line; the lookup gives a
 * pointer that may be null, and the getters for texts turn a null into an empty string. The Fields
 * methods hand the members to a visitor.
 */
#pragma once
// The makers' apps, this one included.
#include <string>
#include <vector>

#include "framework/delivery/platform/Platform.h"
#include "framework/parents/flows/services/Definitions.h"
#include "framework/texts/LocalizedStringReference.h"

namespace MirelStore {

// The numbers are implicit, from 0 for Unknown to 8 for Whiskerly, so a name put in the middle
// shifts those after it. That matters wherever one is kept as a number.
enum class StoreBundlesAppName {
  Unknown,
  MirelPipTumbleton,
  MirelPipLessonry,
  MirelPipBabble,
  VornaletPrime,  // this one
  VornaCoiffure4,
  Sumdance,
  Brightmindery,
  Whiskerly,
};

// The member Platform hides the type of the same name in here, hence the qualified
// MirelPlatform::Platform.
struct StoreBundlesAppPlatform {
  MirelPlatform::Platform Platform = MirelPlatform::Platform::Unknown;
  std::string BundleIdentifier, UrlScheme;
  // The visitor knows a field by its quoted key, which differs from the member's name; renaming a
  // member leaves the key alone.
  void Fields(engine::FieldVisitor& f) {
    f("m_Platform", Platform), f("m_BundleIdentifier", BundleIdentifier), f("m_UrlScheme", UrlScheme);
  }
};

class StoreBundlesAppPrefs {
 public:
  using Text = engine::Ref<MirelLocalization::LocalizedStringDefinition>;
  void Fields(engine::FieldVisitor& f);
  StoreBundlesAppName AppName() const { return m_AppName; }
  const std::string& ProductLine() const { return m_ProductLine; }
  // An app without a store link gives an empty text, and the null reference isn't followed.
  std::string UniversalStoreUrl() const { return m_UniversalStoreUrl ? m_UniversalStoreUrl->Url() : ""; }
  std::string LocalizedAppName() const;
  std::string LocalizedShortAppName() const;

  // By what the device knows it, and, with "://", what opens it. Empty where the app isn't made for.
  std::string GetBundleIdOrUrlScheme() const;
  std::vector<MirelPlatform::Platform> GetSupportedPlatforms() const;
  bool DoesSupportCurrentPlatform() const;  // as the active portfolio has it
  const StoreBundlesAppPlatform* GetActiveAppPlatformData() const;
  const StoreBundlesAppPlatform* GetAppPlatformData(MirelPlatform::Platform platform) const;

 private:
  StoreBundlesAppName m_AppName = StoreBundlesAppName::Unknown;
  engine::Ref<UrlDefinition> m_UniversalStoreUrl;
  std::string m_ProductLine;
  Text m_AppNameStringDefinition, m_ShortAppNameStringDefinition;
  std::vector<StoreBundlesAppPlatform> m_PlatformData;
};

// What isn't listed is answered with an empty value.
class StoreBundlesAppsPrefs {
 public:
  // Six hours: 21600 / 3600 = 6.
  float SessionInactivityLimitInSeconds = 21600;
  std::string ActivePortfolioIdentifier;
  std::vector<StoreBundlesAppPrefs> BundlesAppPrefsList;
  void Fields(engine::FieldVisitor& f);

  const StoreBundlesAppPrefs* GetStoreBundlesAppPrefs(StoreBundlesAppName name) const;
  const StoreBundlesAppPrefs* GetStoreBundlesAppPrefs(const std::string& productLine) const;
  StoreBundlesAppName GetStoreBundlesAppName(const std::string& productLine) const;
  std::string GetBundleIdOrUrlScheme(StoreBundlesAppName name) const;
  std::string GetUniversalStoreUrl(StoreBundlesAppName name) const;
  std::vector<MirelPlatform::Platform> GetSupportedPlatforms(StoreBundlesAppName name) const;

  // Of a product line or of a name.
  std::string GetLocalizedAppName(const auto& app) const {
    // The argument's type picks the overload: a StoreBundlesAppName is looked up by name, a string
    // by product line. What converts to neither doesn't compile.
    const StoreBundlesAppPrefs* prefs = GetStoreBundlesAppPrefs(app);
    return prefs ? prefs->LocalizedAppName() : std::string();
  }
  std::string GetLocalizedShortAppName(const auto& app) const {
    const StoreBundlesAppPrefs* prefs = GetStoreBundlesAppPrefs(app);
    return prefs ? prefs->LocalizedShortAppName() : std::string();
  }

 private:
  const StoreBundlesAppPrefs* FindOrWarn(StoreBundlesAppName name) const;
};

}  // namespace MirelStore
