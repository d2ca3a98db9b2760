#pragma once
// The parents' account, as far as this device knows it.
#include <string>

#include "engine/core/Event.h"
#include "engine/core/Routine.h"

namespace MirelStore {

class IAccountModel {
 public:
  virtual ~IAccountModel() = default;
  engine::Event<> OnAccountDataUpdated;
  virtual void Init() {}

  virtual bool IsUserSignedIn() const = 0;
  virtual std::string AccountId() const = 0;  // empty: nobody is signed in
  // Another of the makers' apps on this device knows an account.
  virtual bool HasSharedToken(const std::string& productLine = {}) const = 0;

  // Whether the next start greets parents as the first one did.
  virtual bool ShouldDisplayGetStarted() const;
  virtual void SetShouldDisplayGetStarted(bool should);

  // Brings the account's data up to date. Both are told in any case.
  void FetchData(engine::Action onComplete = {});
  virtual engine::Routine FetchDataAsync(engine::Action onComplete) = 0;
};

// Nobody is signed in.
class AccountModel : public IAccountModel {
 public:
  bool IsUserSignedIn() const override { return false; }
  std::string AccountId() const override { return {}; }
  bool HasSharedToken(const std::string&) const override { return false; }
  engine::Routine FetchDataAsync(engine::Action onComplete) override;
};

}  // namespace MirelStore
