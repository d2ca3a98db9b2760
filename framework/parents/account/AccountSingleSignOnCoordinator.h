#pragma once
// Parents who are signed in to another of the makers' apps on this device need only confirm their address.
// Nothing is kept before they have.
#include "framework/parents/account/AccountFlow.h"

namespace MirelStore {

class AccountSingleSignOnCoordinator : public AccountFlow {
 public:
  engine::Action SuccessAction, FailureAction;
  engine::Routine RunImpl() override;

 private:
  struct Status {
    std::string EmailAddress, AccessToken, RefreshToken;
    bool IsValid() const { return !EmailAddress.empty() && !AccessToken.empty() && !RefreshToken.empty(); }
  };
  std::string GetProductLine() const;  // of the first app that left a token; empty: none did
  engine::Routine FetchStatus(std::string sharedToken);
  void RunConfirmation();
  void Answer(const char* name, engine::Action action);
  void OnContinue();
  Status m_Status;
};

}  // namespace MirelStore
