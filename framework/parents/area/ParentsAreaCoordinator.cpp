/*
 * Leads from the parental gate to the area's view and out again. Passing the gate opens the view
 * through a loader; cancelling it leaves as closing does. While the view is up, the shared
 * services tie its elements to this coordinator, and the exits go through Leave, which lowers the
 * running flag before it calls the exit.
 */
#include "framework/parents/area/ParentsAreaCoordinator.h"

#include "engine/device/Preferences.h"
#include "framework/parents/area/ParentsAreaView.h"
#include "framework/parents/area/toys/ContentModel.h"
#include "framework/parents/flows/ParentalLockCoordinator.h"
#include "framework/parents/flows/services/StoreAnalytics.h"

using namespace engine;
using MirelStore::ParentalLockCoordinator;
using MirelStore::StoreAnalytics;

namespace MirelParentsArea {

Routine ParentsAreaCoordinator::RunImpl() {
  MirelStore::MirelStoreBindings::IsParentsAreaRunning = true;
  RunParentalLock();
  co_return;
}

void ParentsAreaCoordinator::RunParentalLock() {
  auto lock = Factory().CreateCoordinator<ParentalLockCoordinator>();
  lock->PassAction = Step(&ParentsAreaCoordinator::RunParentsArea);
  lock->CancelAction = Step(&ParentsAreaCoordinator::OnClose);
  Runner().RunNext(lock);
}

void ParentsAreaCoordinator::RunParentsArea() {
  // Set once the gate is passed, before the view has loaded. ParentsAreaButtonController reads it
  // to decide about its word.
  Model().SetDidDisplayParentsArea(true);
  auto self = Self<ParentsAreaCoordinator>();
  std::shared_ptr<MirelStore::ViewLoader<ParentsAreaView>> loader =
      Factory().CreateViewLoader<ParentsAreaView>();
  loader->OnViewDidLoadAction = [self](ParentsAreaView& view) { self->HookupStoreServicesCalls(view); };
  loader->OnViewDidAppearAction = [self](ParentsAreaView&) {
    StoreAnalytics::TrackEvent(StoreAnalytics::ParentsAreaImpression, {{"Context", self->Context}});
  };
  loader->OnViewWillDisappearAction = [](ParentsAreaView&) {
    // Some of these callbacks point into the view, so they have to be gone before it is.
    ParentsAreaConfig::Current() = {};
    if (IProjectContentModel* model = ParentsAreaConfig::ContentModel()) model->Deinit();
    Preferences::Save();  // what parents chose holds, even when the app is killed
  };
  // A failed load takes the same exit as closing, so the running flag does not stay raised.
  loader->OnViewDidFailAction = Step(&ParentsAreaCoordinator::OnClose);
  Open(std::move(loader));
}

// Not before it has loaded: the area may follow itself, and what closes forgets them.
void ParentsAreaCoordinator::HookupStoreServicesCalls(ParentsAreaView& view) {
  auto self = Self<ParentsAreaCoordinator>();
  ParentsAreaConfig::Services& area = ParentsAreaConfig::Current();
  area.Close = Step(&ParentsAreaCoordinator::OnClose);
  area.CloseAndContinue = [self] { Leave(self->Actions.closeAndContinue); };
  area.SignOut = [self] { Leave(self->Actions.signOut); };
  // Goes straight to the view, past the gate. The tab replaces the whole earlier link, so a module
  // named there is not sought again.
  area.RunParentsArea = [self](const std::string& tab) {
    self->DeepLinkIdentifiers = tab;
    self->RunParentsArea();
  };
  area.NavigateToContent = [self](const std::string& content) {
    Leave(self->Actions.navigateToContent, content);
  };
  area.SwitchTab = {&view, &ParentsAreaView::SwitchActiveTab};
  area.EnableDropdownBlocker = {&view, &ParentsAreaView::EnableActiveDropdown};
  area.DisableDropdownBlocker = {&view, &ParentsAreaView::DisableActiveDropdown};
  area.BottomMarkerPosition = [&view] { return view.BottomMarkerPosition(); };
  // The view reads this in ShowFirstTab, at the end of its building.
  view.DeepLinkIdentifiers = DeepLinkIdentifiers;
  view.CloseAction = view.BackAction = area.Close;
}

}  // namespace MirelParentsArea
