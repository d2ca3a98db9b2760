#pragma once
// What parents see before a child plays for the first time; on later starts, only what is new.
#include "framework/parents/flows/Coordinator.h"

namespace MirelBundleUserMigration {
class BundleUserMigrationCoordinator;
class BundleUserMigrationUpdateAccountCoordinator;
}  // namespace MirelBundleUserMigration

namespace MirelStore {

class AccountGetStartedCoordinator;
class ParentalLockCoordinator;
class PostOnboardingCoordinator;

class OnboardingCoordinator : public Coordinator {
 public:
  engine::Action CompleteAction, ExitAction;  // a screen was shown, or there was nothing to show
  engine::Routine RunImpl() override;

 protected:
  // Has played the app before it had screens for parents.
  virtual bool ExistingUserMigratedToOmbrel() const;
  virtual void RunBundleUserMigration();
  virtual void RunMigrationSuccessView();
  virtual void RunUpdateAccount();
  virtual void RunUpdateAccountDetailsView();
  virtual void RunPostOnboarding();
  virtual void RunAccountGetStarted();
  virtual void RunParentalLock(const std::string& context, engine::Action passAction,
                               engine::Action failAction, engine::Action cancelAction);
  virtual void RunWelcomeToApp();
  virtual void OnBundleUserMigrationComplete() { RunUpdateAccount(); }
  virtual void OnAccountGetStartedComplete() { RunWelcomeToApp(); }
  virtual void OnComplete();
  virtual void OnExit();
  virtual void OnCancel() { CompleteAction(); }
  virtual void OnUpdateAccountCancel() { RunMigrationSuccessView(); }
  virtual void UpdateShouldDisplayGetStarted();
  virtual void MarkScreenWasDisplayed() { ScreenWasDisplayed = true; }
  virtual std::shared_ptr<ParentalLockCoordinator> CreateParentalLockCoordinator(const std::string& context);
  virtual std::shared_ptr<MirelBundleUserMigration::BundleUserMigrationCoordinator>
  CreateBundleUserMigrationCoordinator();
  virtual std::shared_ptr<MirelBundleUserMigration::BundleUserMigrationUpdateAccountCoordinator>
  CreateUpdateAccountCoordinator();
  virtual std::shared_ptr<PostOnboardingCoordinator> CreatePostOnboardingCoordinator();
  virtual std::shared_ptr<AccountGetStartedCoordinator> CreateAccountGetStartedCoordinator();
  bool ScreenWasDisplayed = false;

 private:
  static void SetupSessionInactivity();
};

}  // namespace MirelStore
