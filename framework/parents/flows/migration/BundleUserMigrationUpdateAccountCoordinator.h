#pragma once
// An account for parents whose child played this app before: the address, then a password. What comes after
// that is the same as for everybody else.
#include "framework/parents/account/AccountCreationCoordinator.h"

namespace MirelBundleUserMigration {

class BundleUserMigrationUpdateAccountCoordinator : public MirelStore::AccountCreationCoordinator {
 public:
  bool IsOutsideOnboarding = false;
  engine::Action CancelAction;
  engine::Routine RunImpl() override;

 protected:
  std::string AttemptContext() const { return IsOutsideOnboarding ? "Parents Area" : "Onboarding"; }
  virtual void OnBack();
  virtual void OnCancel();
  virtual void OnComplete();
  void OnSuccess() override;
  void RunEmailForm(engine::Action onLoaded) override;
  void RunForm(engine::Action onLoaded) override;
  void RunSignIn() override;
  void SkipCreation() override { OnCancel(); }

 private:
  void RunUpdateEmailView() { RunEmailForm({}); }
  void RunWelcomeToAppView();
  void ValidateEmailAddress(const std::string& address);
  void ValidatePassword(const std::string& password, bool agreed);
  void TrackScreen(const char* event, const char* action, const char* error = "") const;
  engine::Action TrackThen(const char* event, const char* action, engine::Action next);
};

}  // namespace MirelBundleUserMigration
