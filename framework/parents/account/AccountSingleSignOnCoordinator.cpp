/*
 * Signs a parent in with a token that another app left on the device. RunImpl looks for such a
 * token, shows a waiting view, exchanges the token for new ones, fetches the address they belong
 * to and then asks for confirmation. The result waits in m_Status, which stays invalid if a step
 * fails, so one test decides between confirmation and FailureAction. The new tokens reach
 * Account() in OnContinue.
 */
#include "framework/parents/account/AccountSingleSignOnCoordinator.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "framework/parents/flows/services/StoreContext.h"
#include "framework/parents/flows/settings/StorePrefs.h"

using namespace engine;

namespace MirelStore {

static void Say(const std::string& text) {
  Log::Info("[AccountSingleSignOnCoordinator] " + text, StoreContext::Store());
}

std::string AccountSingleSignOnCoordinator::GetProductLine() const {
  engine::Ref<StorePrefs> prefs = StorePrefs::Instance();
  for (const StoreBundlesAppPrefs& app : prefs->StoreBundlesAppsPrefs.BundlesAppPrefsList) {
    // Skips entries without a product line and the app's own, whose token would not come from
    // another app. Of the rest, the first in list order that has a token wins.
    if (app.ProductLine().empty() || app.ProductLine() == prefs->WebService().ConfigProductLine()) continue;
    if (Account().HasSharedToken(app.ProductLine())) return app.ProductLine();
    Say("Shared token does not exist - don't do SSO with " + app.ProductLine());
  }
  return {};
}

Routine AccountSingleSignOnCoordinator::RunImpl() {
  std::string productLine = GetProductLine();
  if (productLine.empty()) {
    FailureAction();
    co_return;
  }
  Say("Run data coordinator with " + productLine);
  std::shared_ptr<IViewLoader> waiting = Factory().CreateViewLoader<ActivityIndicatorConnectingView>();
  co_await Runner().OpenViewAsCoroutine(waiting);
  co_await FetchStatus(Account().GetSharedToken(productLine));
  Say(m_Status.IsValid() ? "Run confirmation coordinator" : "An error occured");
  m_Status.IsValid() ? RunConfirmation() : FailureAction();
}

// New tokens, then whose they are. Both together take 5 seconds at most.
Routine AccountSingleSignOnCoordinator::FetchStatus(std::string sharedToken) {
  constexpr double kBudget = 5;
  Say("Calling Single Sign On");
  double start = Time::UnscaledNow();
  std::shared_ptr<IAccountSingleSignOnOperation> signOn =
      Account().AccountSingleSignOn(sharedToken, static_cast<float>(kBudget));
  co_await signOn;
  if (signOn->State() != OperationState::Complete) {
    Say(Format("Single Sign On call ended with state = {0}", NameOf(signOn->State())));
    co_return;
  }
  Say("Fetching Profile...");
  auto config = std::make_shared<SingleSignOnWebServerConfig>(signOn->AccessToken(), signOn->RefreshToken());
  // The profile request gets what the first call left of the budget: if that took 1.5 seconds, 3.5
  // remain. It uses the new tokens through a config of its own, because the account does not have
  // them yet.
  std::shared_ptr<IAccountFetchInfoOperation> profile =
      Account().AccountFetchInfo(config, static_cast<float>(kBudget - (Time::UnscaledNow() - start)));
  co_await profile;
  if (profile->State() != OperationState::Complete)
    Say(Format("Fetch Info ended with state = {0}", NameOf(profile->State())));
  else if (profile->EmailAddress().empty())
    Say("Did not get email address");
  else
    m_Status = {profile->EmailAddress(), signOn->AccessToken(), signOn->RefreshToken()};
}

// Tracks the choice before acting on it, as the action may lead away from this coordinator.
void AccountSingleSignOnCoordinator::Answer(const char* name, Action action) {
  StoreAnalytics::TrackEvent(StoreAnalytics::AccountSsoResult, {{"Action", name}});
  action();
}

void AccountSingleSignOnCoordinator::RunConfirmation() {
  StoreAnalytics::TrackEvent(StoreAnalytics::ConfirmAccountImpression, {{"Context", Context}});
  using Flow = AccountSingleSignOnCoordinator;
  auto self = Self<Flow>();
  Open<AccountSingleSignOnConfirmationView>(
      [self](AccountSingleSignOnConfirmationView& view) {
        view.AccountEmail = self->m_Status.EmailAddress;
        view.BackAction = [self] { self->Answer("Back", self->FailureAction); };
        view.PrimaryAction = [self] { self->Answer("Continue", self->Step(&Flow::OnContinue)); };
        view.SecondaryAction = [self] { self->Answer("Different Account", self->FailureAction); };
        view.AboutBundlesAccountsAction = [self] {
          StoreAnalytics::TrackEvent(StoreAnalytics::AccountSsoResult, {{"Context", "Welcome to Ombrel"}});
          self->OpenAboutAccounts(self->Step(&Flow::RunConfirmation));
        };
      },
      FailureAction);
}

void AccountSingleSignOnCoordinator::OnContinue() {
  // The tokens are replaced before the data is fetched, so the fetch is made for the account just
  // confirmed. SuccessAction is left to FetchData to call.
  Account().AccountReplaceTokens(m_Status.AccessToken, m_Status.RefreshToken);
  Account().FetchData(SuccessAction);
}

}  // namespace MirelStore
