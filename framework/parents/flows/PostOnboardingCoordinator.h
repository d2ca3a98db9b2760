#pragma once
// What parents are told on every later start: that there is a new version.
#include "framework/parents/flows/Coordinator.h"

namespace MirelStore {

class OnboardingCoordinator;
class UpdateAvailableCoordinator;

class PostOnboardingCoordinator : public Coordinator {
 public:
  engine::Action CompleteAction, ExitAction;  // a screen was shown, or none
  bool ScreenWasDisplayed = false;            // in this flow, or in the one before it
  engine::Routine RunImpl() override;

 protected:
  virtual void RunPostOnboarding() { RunPostOnboardingView(); }
  virtual void RunPostOnboardingView();
  virtual void RunOnboarding();
  virtual void OnUpdateAvailableImpression() {}
  virtual void OnUpdateAvailableClose() { OnComplete(); }
  virtual void OnUpdateAvailableExit() { ScreenWasDisplayed ? OnComplete() : OnExit(); }
  virtual void OnComplete() { CompleteAction(); }
  virtual void OnExit() { ExitAction(); }
  virtual void MarkScreenWasDisplayed() { ScreenWasDisplayed = true; }
  virtual void TrackResult(const std::string& action);
  virtual std::shared_ptr<OnboardingCoordinator> CreateOnboardingCoordinator();
  virtual std::shared_ptr<UpdateAvailableCoordinator> CreateUpdateAvailableCoordinator();

 private:
  void ShowUpdateAvailable();
};

}  // namespace MirelStore
