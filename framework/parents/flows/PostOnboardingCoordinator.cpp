/*
 * Runs the notices for parents, which by default means the update step alone, and reports whether
 * anything was seen. ScreenWasDisplayed starts with what the flow before passed in and turns true
 * once the update notice appears. It decides whether an exit of the update step ends in
 * CompleteAction or ExitAction.
 */
#include "framework/parents/flows/PostOnboardingCoordinator.h"

#include "framework/parents/flows/CoordinatorRunner.h"
#include "framework/parents/flows/OnboardingCoordinator.h"
#include "framework/parents/flows/UpdateAvailableCoordinator.h"
#include "framework/parents/flows/model/StoreModel.h"
#include "framework/parents/flows/services/StoreAnalytics.h"

using namespace engine;

namespace MirelStore {

Routine PostOnboardingCoordinator::RunImpl() {
  RunPostOnboarding();
  co_return;
}

void PostOnboardingCoordinator::RunPostOnboardingView() {
  std::shared_ptr<UpdateAvailableCoordinator> update = CreateUpdateAvailableCoordinator();
  // With the flag false at the start and no impression, an exit ends in OnExit. After an
  // impression the same exit ends in OnComplete. A close always goes to OnUpdateAvailableClose,
  // whatever the flag says.
  update->ImpressionAction = Step(&PostOnboardingCoordinator::ShowUpdateAvailable);
  update->CloseAction = Step(&PostOnboardingCoordinator::OnUpdateAvailableClose);
  update->ExitAction = Step(&PostOnboardingCoordinator::OnUpdateAvailableExit);
  Runner().RunNext(update);
}

void PostOnboardingCoordinator::ShowUpdateAvailable() {
  MarkScreenWasDisplayed();
  TrackResult("App Update");
  OnUpdateAvailableImpression();
}

void PostOnboardingCoordinator::TrackResult(const std::string& action) {
  std::string status = Model().Account().IsUserSignedIn() ? "Logged in" : "Logged Out";
  // Shares the event of the get-started screens; the Action value tells them apart.
  StoreAnalytics::TrackEvent(StoreAnalytics::GetStartedImpression,
                             {{"AccountStatus", status}, {"Action", action}});
}

// The outcome of the onboarding ends this flow directly, without asking ScreenWasDisplayed.
void PostOnboardingCoordinator::RunOnboarding() {
  std::shared_ptr<OnboardingCoordinator> onboarding = CreateOnboardingCoordinator();
  onboarding->CompleteAction = Step(&PostOnboardingCoordinator::OnComplete);
  onboarding->ExitAction = Step(&PostOnboardingCoordinator::OnExit);
  Runner().RunNext(onboarding);
}

// The two coordinators can create each other, so their headers only declare the other class and
// the includes stay in the source files.
std::shared_ptr<OnboardingCoordinator> PostOnboardingCoordinator::CreateOnboardingCoordinator() {
  return Factory().CreateCoordinator<OnboardingCoordinator>(Context);
}
std::shared_ptr<UpdateAvailableCoordinator> PostOnboardingCoordinator::CreateUpdateAvailableCoordinator() {
  return Factory().CreateCoordinator<UpdateAvailableCoordinator>(Context);
}

}  // namespace MirelStore
