#pragma once
// Greets parents whose child played this app before it had screens for them: a welcome, the gate, and the new
// policies, or a notice for who has agreed to those before.
#include "framework/parents/account/AccountFlow.h"
#include "framework/parents/flows/migration/BundleUserMigrationViews.h"

namespace MirelBundleUserMigration {

class BundleUserMigrationCoordinator : public MirelStore::AccountFlow {
 public:
  engine::Action CompleteAction;
  engine::Routine RunImpl() override;

 protected:
  virtual void OnComplete() { CompleteAction(); }
  virtual void RunGetStarted();
  virtual void OnGetStartedComplete();
  virtual void OnParentalLockComplete();
  virtual void RunUpdatedPolicies();
  virtual void OnUpdatedPoliciesComplete() { RunComplete(); }
  virtual void OnUpdatedPoliciesBack();
  virtual void RunInfoView(engine::Action complete);
  virtual void OnInfoComplete();
  virtual void RunComplete() { OnComplete(); }
  void TrackEnd(const char* action, const char* status) const;
};

// Goes on when parents have agreed to both.
class BundleUserMigrationUpdatedPoliciesCoordinator : public MirelStore::AccountFlow {
 public:
  engine::Action BackAction, CompleteAction;
  engine::Routine RunImpl() override;

 protected:
  virtual void RunOutBoundUrl(const std::string& actionContext,
                              const BundleUserMigrationUpdatedPoliciesView::Page& page);
  virtual void OnPoliciesNotAccepted();

 private:
  void RunPolicies();
  void Submit(bool accepted);
};

}  // namespace MirelBundleUserMigration
