/*
 * Connects the panel to the rest of the flow. RunImpl opens the view with callbacks that lead back
 * to the coordinator, and the view passes them on to its controller when it appears. Downloads and
 * requests for details both go through RunParentalLock, which takes the wanted step as a function
 * and runs it once the lock is skipped or passed.
 */
#include "framework/parents/promo/otherapps/CrossAppNavigationCoordinator.h"

#include "engine/core/Log.h"
#include "framework/parents/flows/CoordinatorRunner.h"
#include "framework/parents/flows/ParentalLockCoordinator.h"
#include "framework/parents/promo/otherapps/AppStoreOverlay.h"

using namespace engine;
using namespace MirelStore;

namespace MirelCrossAppNavigation {

void CrossAppNavigationView::Fields(FieldVisitor& f) {
  ActionView::Fields(f);
  f("m_CrossAppNavigationController", m_CrossAppNavigationController);
}
void CrossAppNavigationView::OnWillAppear(bool animated) {
  ActionView::OnWillAppear(animated);
  // The controller receives the callbacks here, so they have to be set before the view appears.
  // The wire function in RunImpl does that.
  m_CrossAppNavigationController->OnWillAppear(ProductDownloadAction, RequestPermissionToOpenAppDetailsAction,
                                               CloseAction);
}

// From an app's details to all of them, and from there out.
void CrossAppNavigationView::OnEscapeButtonPressed() {
  if (IsBusy) return;
  if (m_CrossAppNavigationController->ShowsAppDetails())
    m_CrossAppNavigationController->HideAppDetails(true);
  else
    CloseAction();
}

Routine CrossAppNavigationCoordinator::RunImpl() {
  auto self = Self<CrossAppNavigationCoordinator>();
  auto wire = [self](CrossAppNavigationView& view) {
    view.CloseAction = [self] { self->CloseAction(); };
    view.ProductDownloadAction = [self](StoreBundlesAppName app) { self->OnProductRequestedDownload(app); };
    view.RequestPermissionToOpenAppDetailsAction = [self](StoreBundlesAppName app,
                                                          CrossAppNavigationController& controller) {
      self->OnProductRequestedOpenAppDetails(app, controller);
    };
  };
  BannerShowAction();
  Open<CrossAppNavigationView>(wire, [self] { self->CloseAction(); });
  // Nothing is awaited here. The co_return is what makes this function a coroutine, as its Routine
  // result needs.
  co_return;
}

void CrossAppNavigationCoordinator::RunParentalLock(Action next) {
  Log::Info("[Cross App Navigation] RunParentalLock");
  // Each of the three outcomes below has to show the banner again, or it would stay hidden.
  BannerHideAction();
  auto lock = Factory().CreateCoordinator<ParentalLockCoordinator>(Context);
  lock->ShouldKeepPrevious = true;
  auto self = Self<CrossAppNavigationCoordinator>();
  // Skipping runs the next step directly, while passing hands it to CloseIfNotBusy. Cancelling
  // closes too, but drops the step.
  lock->SkipAction = [self, next] {
    self->BannerShowAction();
    next();
  };
  lock->PassAction = [self, next] {
    self->BannerShowAction();
    Runner().CloseIfNotBusy(next);
  };
  lock->CancelAction = [self] {
    self->BannerShowAction();
    Runner().CloseIfNotBusy();
  };
  Runner().RunNext(lock);
}

void CrossAppNavigationCoordinator::OnProductRequestedDownload(StoreBundlesAppName appName) {
  using Util = StoreBundlesAppUtil;
  // The name is captured by value because the step runs after this method has returned.
  RunParentalLock([appName] {
    if (Util::DoesAppSupportStoreOverlayFeature)
      return MirelAppStoreOverlay::MirelAppStoreOverlayUtil::CreateAppStoreOverlayView(
          Util::AppStoreContext::CrossAppNavigation, appName, Util::AppStoreFeature::AppStoreOverlay);
    Util::OpenStorePageByAppName(Util::AppStoreContext::CrossAppNavigation, appName,
                                 Util::AppStoreFeature::InternalStore);
  });
}
void CrossAppNavigationCoordinator::OnProductRequestedOpenAppDetails(
    StoreBundlesAppName appName, CrossAppNavigationController& controller) {
  // Time passes between the request and the end of the lock, so the panel is tested again before
  // it is used.
  RunParentalLock([appName, panel = Ref<CrossAppNavigationController>(&controller)] {
    if (panel) panel->OpenAppDetails(appName);
  });
}

}  // namespace MirelCrossAppNavigation
