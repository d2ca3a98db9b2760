/*
 * Puts the parental gate in front of an action and reports how it ended. RunImpl only queues the
 * screen and returns; the outcome arrives later through the view's callbacks. A pass is remembered
 * in a shared flag, which StoreFacade clears when the runner starts or stops with no screen open.
 */
#include "framework/mirelstore/ParentalLockCoordinator.h"

#include "framework/mirelanalytics/AnalyticsService.h"
#include "framework/mirelstore/ParentalLockView.h"
#include "framework/mirelstore/StoreFacade.h"

using namespace engine;
using MirelAnalytics::AnalyticsService;

namespace MirelStore {

Routine ParentalLockCoordinator::RunImpl() {
  RunParentalLock();
  co_return;
}

void ParentalLockCoordinator::RunParentalLock() {
  // IsForced asks again despite an earlier pass. When the gate is skipped nothing is tracked, and
  // PassAction serves if no SkipAction is set.
  if (!IsForced && HasPassedParentalLock) return SkipAction ? SkipAction() : PassAction();
  // The runner lets go of the coordinator when RunImpl ends, so the callbacks must hold it.
  auto self = std::static_pointer_cast<ParentalLockCoordinator>(shared_from_this());
  auto loader = std::make_shared<ViewLoader>("ParentalLockView");
  loader->OnViewDidLoadAction = [self](View& view) {
    auto& lock = dynamic_cast<ParentalLockView&>(view);
    lock.PassAction = [self] { self->Pass(); };
    lock.FailAction = self->FailAction;
    // Closing, timing out and too many failures all end in Cancel, and so count as "No". A single
    // wrong year only calls FailAction.
    lock.CancelAction = lock.TimeoutAction = lock.MaxFailedAttemptsAction = [self] { self->Cancel(); };
  };
  loader->OnViewDidAppearAction = [self](View&) {
    AnalyticsService::TrackEvent("Store Parental Lock Impression", {{"Context", self->Context}});
  };
  StoreFacade::Instance()->Runner().OpenView(loader, true, ShouldKeepPrevious);
}

void ParentalLockCoordinator::Track(const char* status) const {
  AnalyticsService::TrackEvent("Store Parental Lock Result",
                               {{"Action", Context}, {"Status", std::string(status)}});
}

void ParentalLockCoordinator::Cancel() {
  Track("No");
  CancelAction();
}

void ParentalLockCoordinator::Pass() {
  Track("Yes");
  // Set before the callbacks, so that a gate they ask for is already skipped.
  HasPassedParentalLock = true;
  ParentalLockPassedAction();
  PassAction();
}

}  // namespace MirelStore
