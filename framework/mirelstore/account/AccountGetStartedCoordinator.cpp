#include "framework/mirelstore/account/AccountGetStartedCoordinator.h"

#include "engine/ui/Button.h"
#include "framework/mirelstore/flows/CoordinatorRunner.h"
#include "framework/mirelstore/flows/ParentalLockCoordinator.h"
#include "framework/mirelstore/model/StoreModel.h"
#include "framework/mirelstore/services/StoreAnalytics.h"

using namespace engine;

namespace MirelStore {

// --- The screen

void AccountGetStartedView::Fields(FieldVisitor& f) {
  AnimatedView::Fields(f);
  f("m_GetStartedButton", m_GetStartedButton);
  f("m_AlreadyHaveAnAccountButton", m_AlreadyHaveAnAccountButton);
}

void AccountGetStartedView::Bind(const Ref<Button>& button, Action AccountGetStartedView::*action) {
  if (!button) return;
  button->OnClick.Clear();
  if (this->*action) button->OnClick.Add({this, [this, action] { InvokeIfNotBusy(this->*action); }});
}

void AccountGetStartedView::Repaint() {
  AnimatedView::Repaint();
  Bind(m_GetStartedButton, &AccountGetStartedView::GetStartedAction);
  Bind(m_AlreadyHaveAnAccountButton, &AccountGetStartedView::SignInAction);
  if (m_AlreadyHaveAnAccountButton && !SignInAction) m_AlreadyHaveAnAccountButton->Owner().SetActive(false);
}

void AccountGetStartedView::OnDestroy() {
  AnimatedView::OnDestroy();
  GetStartedAction = SignInAction = {};
}

void AccountGetStartedView::InitializeDummyValues() {
  AnimatedView::InitializeDummyValues();
  GetStartedAction = SignInAction = [] {};
}

// --- The flow

Routine AccountGetStartedCoordinator::RunImpl() {
  TrackResult(StoreAnalytics::GetStartedImpression, "Get Started");
  RunGetStarted();
  co_return;
}

void AccountGetStartedCoordinator::TrackResult(const char* eventName, const std::string& action) {
  std::string status = Model().Account().IsUserSignedIn() ? "Logged in" : "Logged Out";
  StoreAnalytics::TrackEvent(eventName, {{"AccountStatus", status}, {"Action", action}});
}

void AccountGetStartedCoordinator::RunGetStarted() {
  auto self = Self<AccountGetStartedCoordinator>();
  Open<AccountGetStartedView>(
      [self](AccountGetStartedView& view) {
        view.GetStartedAction = [self] {
          self->TrackResult(StoreAnalytics::GetStartedScreenResult, "Get Started");
          self->OnGetStarted();
        };
      },
      Step(&AccountGetStartedCoordinator::OnComplete));
}

void AccountGetStartedCoordinator::OnGetStarted() {
  RunParentalLock("Get Started", Step(&AccountGetStartedCoordinator::OnComplete),
                  Step(&AccountGetStartedCoordinator::RunGetStarted));
}

void AccountGetStartedCoordinator::RunParentalLock(const std::string& context, Action passAction,
                                                   Action cancelAction) {
  auto lock = Factory().CreateCoordinator<ParentalLockCoordinator>(context);
  lock->PassAction = std::move(passAction);
  lock->CancelAction = std::move(cancelAction);
  Runner().RunNext(lock);
}

}  // namespace MirelStore
