/*
 * Runs the gate for parents: it either skips the question or opens the lock view and turns the
 * view's answers into the coordinator's outcomes. A right answer goes through Pass, which
 * remembers it in a flag shared by all gates; refusals go through Refuse, which tracks them first.
 */
#include "framework/parents/flows/ParentalLockCoordinator.h"

#include "framework/parents/flows/services/StoreAnalytics.h"
#include "framework/parents/screens/views/ParentalLockView.h"

using namespace engine;

namespace MirelStore {

Routine ParentalLockCoordinator::RunImpl() {
  RunParentalLock();
  co_return;
}

void ParentalLockCoordinator::RunParentalLock() {
  // Skipping goes past Pass, so neither a result is tracked nor ParentalLockPassedAction raised.
  if (!IsForced && HasPassedParentalLock) return OnParentalLockSkip();
  using Self = ParentalLockCoordinator;
  std::shared_ptr<ViewLoader<ParentalLockView>> loader = Factory().CreateViewLoader<ParentalLockView>();
  // The local alias Self hides the inherited function of that name, hence the qualified call.
  loader->OnViewDidLoadAction = [self = Coordinator::Self<Self>()](ParentalLockView& lock) {
    lock.PassAction = self->Step(&Self::Pass);
    // A wrong answer is not tracked as a result, because the parent may still try again.
    lock.FailAction = self->Step(&Self::OnParentalLockFail);
    lock.CancelAction = self->Refuse(&Self::OnParentalLockCancel);
    lock.TimeoutAction = self->Refuse(&Self::OnParentalLockTimeout);
    lock.MaxFailedAttemptsAction = self->Refuse(&Self::OnParentalLockMaxFailedAttemptsReached);
  };
  loader->OnViewDidAppearAction = [self = Coordinator::Self<Self>()](ParentalLockView&) {
    StoreAnalytics::TrackEvent(StoreAnalytics::ParentalLockImpression, {{"Context", self->Context}});
  };
  // A view that failed cancels without a tracked "No", as nobody has refused.
  loader->OnViewDidFailAction = Step(&Self::OnParentalLockCancel);
  Open(std::move(loader), ShouldKeepPrevious);
}

void ParentalLockCoordinator::Track(const char* status) const {
  StoreAnalytics::TrackEvent(StoreAnalytics::ParentalLockResult,
                             {{"Action", Context}, {"Status", std::string(status)}});
}

// The call through the member pointer is virtual, so a subclass's override of the outcome runs.
Action ParentalLockCoordinator::Refuse(Outcome outcome) {
  return [self = Self<ParentalLockCoordinator>(), outcome] {
    self->Track("No");
    (*self.*outcome)();
  };
}

void ParentalLockCoordinator::Pass() {
  Track("Yes");
  // Set before the event and PassAction, so an unforced gate that they open finds it and skips.
  HasPassedParentalLock = true;
  ParentalLockPassedAction();
  OnParentalLockPass();
}

}  // namespace MirelStore
