#pragma once
// Which of the makers' apps are installed, which one this is, and the way to their store pages.
#include "framework/parents/promo/otherapps/StoreBundlesAppsPrefs.h"

namespace MirelStore {

class StoreBundlesAppUtil {
 public:
  enum class AppStoreFeature { None, InternalStore, AppStoreOverlay };
  enum class AppStoreContext { None, ParentsArea, CrossAppNavigation, ProductPromo };

  // Store pages may lie over this app. No store of this platform can do that.
  static inline bool DoesAppSupportStoreOverlayFeature = false;

  static const StoreBundlesAppPrefs* GetStoreBundlesAppPrefsByName(StoreBundlesAppName name);
  static const StoreBundlesAppPlatform* GetStoreBundlesAppPlatformByName(StoreBundlesAppName name);

  // Of those that the active portfolio offers here. Without a portfolio there are none.
  static std::vector<StoreBundlesAppName> GetInstalledExternalApps();
  static bool AreAllAvailableAppsInstalled();
  // Of any one, whatever the portfolio says.
  static bool IsInstalled(const StoreBundlesAppPrefs& app);
  static StoreBundlesAppName GetThisApp();

  static std::string ResolveAppStoreId(StoreBundlesAppName name, AppStoreFeature feature);
  // Both say whether a page was asked for.
  static bool OpenInternalStore(const std::string& storeId, const std::string& identifier, bool isBundle);
  static bool OpenStorePageByAppName(AppStoreContext context, StoreBundlesAppName name,
                                     AppStoreFeature feature);
  // The other app itself; nothing happens when it isn't made for this platform.
  static void OpenApp(StoreBundlesAppName name);
};

class StoreBundlesAppNameHelper {
 public:
  static std::string GetAbbreviatedAnalyticAppName(StoreBundlesAppName name);  // empty: unknown
};

// The answers for one app.
class ProductStoreResolver {
 public:
  explicit ProductStoreResolver(StoreBundlesAppName productName) : ProductName(productName) {}
  const StoreBundlesAppName ProductName;
  bool IsProductInstalled() const;
  bool IsCurrentProduct() const;
  bool IsCurrentPlatformSupported() const;
};

// The state of an app's entry in a list, and who hears when it is set.
template <class TState>
class AbstractProductStateResolver {
 public:
  explicit AbstractProductStateResolver(const MirelStore::ProductStoreResolver& resolver)
      : ProductStoreResolver(resolver) {}
  virtual ~AbstractProductStateResolver() = default;
  engine::Action PreStateActivationAction;
  TState CurrentState{};
  engine::Delegate<void(TState)> PostStateActivationAction;
  MirelStore::ProductStoreResolver ProductStoreResolver;

  virtual TState ResolveState() = 0;
  void RefreshState() { SetState(ResolveState()); }
  void SetState(TState state) {
    PreStateActivationAction();
    CurrentState = state;
    PostStateActivationAction(state);
  }
};

// Lists of apps ask again when the user is back: from a store page, or from another app.
class ProductStoreAppsController : public engine::Component {
 public:
  virtual void RefreshStoreProductApps() = 0;
  void OnStart() override;
  void OnFocus(bool focused) override;
};

}  // namespace MirelStore
