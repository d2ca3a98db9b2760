/*
 * Greets parents with one of three screens, chosen by whether they are signed in or a shared token
 * is known. The buttons' actions are wrapped by Choose, which reports the choice and then runs the
 * parental lock; passing it runs the choice's own action, cancelling runs `again`. The screens and
 * the flow meet only in the view's two actions, which OpenStart fills in.
 */
#include "framework/parents/account/AccountGetStartedCoordinator.h"

#include "engine/ui/Button.h"
#include "framework/parents/account/AccountSignInCoordinator.h"

using namespace engine;

namespace MirelStore {

// --- The screen

void AccountGetStartedView::Fields(FieldVisitor& f) {
  AnimatedView::Fields(f);
  f("m_GetStartedButton", m_GetStartedButton);
  f("m_AlreadyHaveAnAccountButton", m_AlreadyHaveAnAccountButton);
}

// Takes a pointer to the member rather than the action itself, so a click runs whatever the view
// holds at that moment. Clearing first matters because Repaint may run more than once, and each
// run would otherwise add another listener.
void AccountGetStartedView::Bind(const Ref<Button>& button, Action AccountGetStartedView::*action) {
  if (!button) return;
  button->OnClick.Clear();
  if (this->*action) button->OnClick.Add({this, [this, action] { InvokeIfNotBusy(this->*action); }});
}

void AccountGetStartedView::Repaint() {
  AnimatedView::Repaint();
  Bind(m_GetStartedButton, &AccountGetStartedView::GetStartedAction);
  Bind(m_AlreadyHaveAnAccountButton, &AccountGetStartedView::SignInAction);
  // Nothing here shows the button again, so SignInAction has to be set before the first repaint.
  if (m_AlreadyHaveAnAccountButton && !SignInAction) m_AlreadyHaveAnAccountButton->Owner().SetActive(false);
}

// The actions hold the flow through `self`; emptying them lets go of it.
void AccountGetStartedView::OnDestroy() {
  AnimatedView::OnDestroy();
  GetStartedAction = SignInAction = {};
}

void AccountGetStartedView::InitializeDummyValues() {
  AnimatedView::InitializeDummyValues();
  // They do nothing but are not empty, so Repaint binds both buttons and leaves the second one
  // visible.
  GetStartedAction = SignInAction = [] {};
}

// --- The flow

Routine AccountGetStartedCoordinator::RunImpl() {
  // Asks in the same order as the branches below, and the two must stay in step. Somebody signed
  // in who also has a shared token counts as "Signed In" in both.
  const char* variant = Account().IsUserSignedIn()   ? "Get Started - Signed In"
                        : Account().HasSharedToken() ? "Get Started - Known User"
                                                     : "Get Started";
  TrackResult(StoreAnalytics::GetStartedImpression, variant);
  if (Account().IsUserSignedIn())
    RunGetStartedSignedIn();
  else if (Account().HasSharedToken())
    RunGetStartedKnownUser();
  else
    RunGetStarted();
  // Makes this function a coroutine, as nothing in it is awaited. It ends at once; the rest
  // happens through the actions of the screen.
  co_return;
}

void AccountGetStartedCoordinator::TrackResult(const char* eventName, const std::string& action) {
  std::string status = Account().IsUserSignedIn() ? "Logged in" : "Logged Out";
  StoreAnalytics::TrackEvent(eventName, {{"AccountStatus", status}, {"Action", action}});
}

// The choice is reported before the gate opens, so it counts even when parents then cancel. The
// captured `self` keeps the flow alive as long as the button may be pressed.
Action AccountGetStartedCoordinator::Choose(Choice choice, Action again) {
  return [self = Self<AccountGetStartedCoordinator>(), choice, again] {
    self->TrackResult(StoreAnalytics::GetStartedScreenResult, choice.result);
    self->RunParentalLock(choice.context, choice.pass, again);
  };
}

template <class V>
void AccountGetStartedCoordinator::OpenStart(Choice main, Choice second, Action again) {
  Open<V>(
      [start = Choose(main, again), other = Choose(second, again)](V& view) {
        // The view's names are only places for the first and second button. On the known user's
        // screen GetStartedAction signs in and SignInAction skips.
        view.GetStartedAction = start;
        view.SignInAction = other;
      },
      Step(&AccountGetStartedCoordinator::OnComplete));
}

void AccountGetStartedCoordinator::RunGetStarted() {
  using Flow = AccountGetStartedCoordinator;
  auto self = Self<Flow>();
  // Serves twice: a cancelled gate and the way back from signing in both open this screen anew.
  Action again = Step(&Flow::RunGetStarted);
  OpenStart<AccountGetStartedView>({"Get Started", "Get Started", Step(&Flow::OnComplete)},
                                   {"Sign In", "Sign In", [self, again] { self->RunSignIn(again); }}, again);
}
void AccountGetStartedCoordinator::RunGetStartedKnownUser() {
  using Flow = AccountGetStartedCoordinator;
  auto self = Self<Flow>();
  Action again = Step(&Flow::RunGetStartedKnownUser);
  OpenStart<AccountGetStartedKnownUserView>(
      {"Sign In - Known User", "Sign In", [self, again] { self->RunSignIn(again); }},
      {"Skip - Known User", "Skip - Known User", Step(&Flow::OnComplete)}, again);
}
void AccountGetStartedCoordinator::RunGetStartedSignedIn() {
  // One choice for both buttons: whichever is pressed, the same is reported and the flow completes
  // after the gate.
  Choice go{"Get Started - Signed In", "Get Started - Signed In",
            Step(&AccountGetStartedCoordinator::OnComplete)};
  OpenStart<AccountGetStartedSignedInView>(go, go, Step(&AccountGetStartedCoordinator::RunGetStarted));
}

// Both ways out are set before the flow is handed to the Runner. Signing in successfully completes
// this flow too.
void AccountGetStartedCoordinator::RunSignIn(Action back) {
  auto signIn = Factory().CreateCoordinator<AccountSignInCoordinator>("Get Started");
  signIn->BackAction = std::move(back);
  signIn->CompleteAction = Step(&AccountGetStartedCoordinator::OnComplete);
  Runner().RunNext(signIn);
}

}  // namespace MirelStore
