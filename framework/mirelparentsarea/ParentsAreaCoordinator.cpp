/*
 * Leads from the parental lock to the view and out again by callbacks. RunImpl only starts the
 * lock and ends at once; the callbacks hold a shared pointer that keeps the coordinator alive
 * afterwards. The services in ParentsAreaConfig are filled before the view opens and emptied when
 * it is about to disappear.
 */
#include "framework/mirelparentsarea/ParentsAreaCoordinator.h"

#include "engine/device/Preferences.h"
#include "framework/mirelanalytics/AnalyticsService.h"
#include "framework/mirelparentsarea/ParentsAreaView.h"
#include "framework/mirelstore/ParentalLockCoordinator.h"
#include "framework/mirelstore/StoreFacade.h"

using namespace engine;
using MirelStore::ParentalLockCoordinator;
using MirelStore::StoreFacade;
using MirelStore::ViewLoader;

namespace MirelParentsArea {

bool ParentsAreaCoordinator::DidDisplayParentsArea() {
  return Preferences::GetInt(DidDisplayParentsAreaKey) == 1;
}

Routine ParentsAreaCoordinator::RunImpl() {
  RunParentalLock();
  co_return;
}

void ParentsAreaCoordinator::RunParentalLock() {
  // Works only if a shared_ptr already owns the coordinator; otherwise shared_from_this throws.
  auto self = std::static_pointer_cast<ParentsAreaCoordinator>(shared_from_this());
  auto lock = std::make_shared<ParentalLockCoordinator>();
  lock->PassAction = [self] {
    // Stored on passing the lock, before the view has loaded.
    Preferences::SetInt(DidDisplayParentsAreaKey, 1);
    self->RunParentsArea();
  };
  lock->CancelAction = [self] { self->OnClose(); };
  StoreFacade::Instance()->Runner().RunNext(lock);
}

void ParentsAreaCoordinator::RunParentsArea() {
  auto self = std::static_pointer_cast<ParentsAreaCoordinator>(shared_from_this());
  ParentsAreaConfig::Services& services = ParentsAreaConfig::Current();
  // Must be set before the view opens, because the view takes its close action from here when it
  // loads.
  services.Close = [self] { self->OnClose(); };
  services.NavigateToContent = [self](const std::string& identifier) {
    self->OnNavigateToContent(identifier);
  };
  auto loader = std::make_shared<ViewLoader>("ParentsAreaView");
  loader->OnViewDidLoadAction = [self](MirelStore::View& loaded) {
    // Throws if the loaded view is of another class.
    auto& view = dynamic_cast<ParentsAreaView&>(loaded);
    view.DeepLinkIdentifiers = self->DeepLinkIdentifiers;
    view.CloseAction = view.BackAction = ParentsAreaConfig::Current().Close;
    ParentsAreaConfig::Current().SwitchTab = {&view, &ParentsAreaView::SwitchActiveTab};
  };
  loader->OnViewDidAppearAction = [self](MirelStore::View&) {
    MirelAnalytics::AnalyticsService::TrackEvent("Parents Area Impression", {{"Context", self->Context}});
  };
  loader->OnViewWillDisappearAction = [](MirelStore::View&) {
    // Drops the callbacks, and with them their hold on the coordinator and the pointer to the view
    // that SwitchTab keeps.
    ParentsAreaConfig::Current() = {};
    Preferences::Save();  // what parents chose holds, even when the app is killed
  };
  StoreFacade::Instance()->Runner().OpenView(loader);
}

void ParentsAreaCoordinator::OnClose() {
  StoreFacade::Instance()->Runner().CloseIfNotBusy(CloseAction, true);
}

void ParentsAreaCoordinator::OnNavigateToContent(const std::string& identifier) {
  auto self = std::static_pointer_cast<ParentsAreaCoordinator>(shared_from_this());
  // The identifier is captured by value, since the caller's string may be gone by the time the
  // screens have closed.
  StoreFacade::Instance()->Runner().CloseIfNotBusy(
      [self, identifier] { self->NavigateToContentAction(identifier); }, true);
}

}  // namespace MirelParentsArea
