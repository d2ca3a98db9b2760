#pragma once
// What the first start does in this app beside what every app does.
#include "framework/parents/flows/OnboardingCoordinator.h"
#include "framework/parents/flows/migration/BundleUserMigrationCoordinator.h"

namespace VornaletBundle {

// Nobody who comes from an older version is asked for an account.
class VornaletOnboardingCoordinator : public MirelStore::OnboardingCoordinator {
 protected:
  void OnBundleUserMigrationComplete() override { RunPostOnboarding(); }
};

class VornaletBundleUserMigrationCoordinator
    : public MirelBundleUserMigration::BundleUserMigrationCoordinator {
 protected:
  void OnUpdatedPoliciesComplete() override {
    TrackEnd("Back", "No");
    RunInfoView(Step(&VornaletBundleUserMigrationCoordinator::OnComplete));
  }
};

}  // namespace VornaletBundle
