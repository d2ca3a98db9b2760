#pragma once
// The second way to another app's store page: it lies over this app, above a screen that waits for it. Only
// where the device's store can do that (StoreBundlesAppUtil::DoesAppSupportStoreOverlayFeature).
#include "framework/parents/flows/Coordinator.h"
#include "framework/parents/promo/otherapps/StoreBundlesAppUtil.h"
#include "framework/parents/screens/views/ActionView.h"

namespace MirelStore {
class CircularLoadingSpinner;
}

namespace MirelAppStoreOverlay {

using Util = MirelStore::StoreBundlesAppUtil;
using MirelStore::StoreBundlesAppName;

class MirelAppStoreOverlayUtil {
 public:
  // A request that still runs then is taken for failed, in seconds.
  static constexpr float _OverlayOpeningTimeoutBeforeAssumingFailure = 30;
  static void CreateAppStoreOverlayView(Util::AppStoreContext appStoreContext, StoreBundlesAppName appName,
                                        Util::AppStoreFeature appStoreFeature);

  // For the device's store: it marks its requests, and tells what became of them. None does here.
  static inline engine::Event<> MirelAppStoreOverlayClosed, MirelAppStoreOverlayOpened,
      MirelAppStoreOverlayOpenFailed;
  static inline bool IsOpenRequestInProgress = false;
  static inline float LastOpenRequestTime = 0;  // real seconds since the start
};

class AppStoreOverlayView : public MirelStore::ActionView {
 public:
  void Fields(engine::FieldVisitor& f) override;
  Util::AppStoreContext AppStoreContext{};
  StoreBundlesAppName AppName{};
  Util::AppStoreFeature AppStoreFeature{};

 private:
  engine::Ref<engine::Button> m_AppStoreOverlayBackgroundObject;
  engine::Ref<MirelStore::CircularLoadingSpinner> m_LoadingAcitivityIndicator;
};

class AppStoreOverlayCoordinator : public MirelStore::Coordinator {
 public:
  engine::Action CloseAction;
  Util::AppStoreContext AppStoreContext{};
  StoreBundlesAppName AppName{};
  Util::AppStoreFeature AppStoreFeature{};
  engine::Routine RunImpl() override;

 private:
  void OnClose() { CloseAction(); }
};

}  // namespace MirelAppStoreOverlay
