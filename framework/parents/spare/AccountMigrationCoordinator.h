#pragma once
// Asks parents who have none to make an account; the makers may demand it.
#include "framework/parents/account/AccountCreationCoordinator.h"

namespace MirelStore {

class AccountMigrationCoordinator : public AccountFlow {
 public:
  engine::Action SkipAction, CloseAction, CompleteAction;
  bool ShowActivityIndicator = false;  // while the server is asked
  engine::Routine RunImpl() override;

 private:
  void RunPitch();
  void OnContinue();
  void TrackPitch(const char* status);
  bool m_IsForced = false;
};

// The same as a new account, on two screens: the address, then a password.
class AccountUpdateCoordinator : public AccountCreationCoordinator {
 public:
  engine::Routine RunImpl() override;

 protected:
  void OnSuccess() override;

 private:
  void RunUpdateEmailForm();
  void RunUpdatePasswordForm();
  void ValidateEmail();
};

}  // namespace MirelStore
