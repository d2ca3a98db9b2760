/*
 * Asks for the screen that waits under another app's store page, and opens it. The util's static
 * function passes the request to the store's facade, unless an earlier one still runs. The
 * coordinator copies its app, context and feature into the view, so these must be set before it
 * runs.
 */
#include "framework/parents/promo/otherapps/AppStoreOverlay.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/ui/Button.h"
#include "framework/parents/flows/StoreFacade.h"
#include "framework/parents/flows/services/StoreServices.h"
#include "framework/parents/screens/widgets/CircularLoadingSpinner.h"

using namespace engine;
using namespace MirelStore;

namespace MirelAppStoreOverlay {

void MirelAppStoreOverlayUtil::CreateAppStoreOverlayView(Util::AppStoreContext appStoreContext,
                                                         StoreBundlesAppName appName,
                                                         Util::AppStoreFeature appStoreFeature) {
  // For 30 seconds a running request swallows new ones. After that the next call reports it as
  // failed and clears the flag, but opens nothing itself. With a request made at second 100, a
  // call at 120 does nothing, one at 131 ends the request, and the one after that opens.
  if (IsOpenRequestInProgress) {
    double waited = Time::RealtimeSinceStartup() - LastOpenRequestTime;
    if (waited <= _OverlayOpeningTimeoutBeforeAssumingFailure) return;
    MirelAppStoreOverlayOpenFailed();
    IsOpenRequestInProgress = false;
    return;
  }
  if (auto* facade = StoreServices::Get<StoreFacade>())
    facade->OpenAndGotoAppStoreOverlay("App Store Overlay", appStoreContext, appName, appStoreFeature);
}

void AppStoreOverlayView::Fields(FieldVisitor& f) {
  ActionView::Fields(f);
  f("m_AppStoreOverlayBackgroundObject", m_AppStoreOverlayBackgroundObject);
  f("m_LoadingAcitivityIndicator", m_LoadingAcitivityIndicator);
}

Routine AppStoreOverlayCoordinator::RunImpl() {
  auto wire = [self = Self<AppStoreOverlayCoordinator>()](AppStoreOverlayView& view) {
    view.AppStoreContext = self->AppStoreContext;
    view.AppName = self->AppName;
    view.AppStoreFeature = self->AppStoreFeature;
    view.CloseAction = self->Step(&AppStoreOverlayCoordinator::OnClose);
  };
  Log::Warning(
      "[App Store Overlay] This device's store can't open over the app: only the screen below shows.");
  Open<AppStoreOverlayView>(wire, {}, true);
  // The routine ends here while the screen stays; its closing comes later, through OnClose.
  co_return;
}

}  // namespace MirelAppStoreOverlay
