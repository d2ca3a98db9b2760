#pragma once
// Moves somebody who has played an older app into this one.
#include "framework/mirelstore/flows/Coordinator.h"

namespace MirelStore {

class BundleUserMigrationCoordinator : public Coordinator {
 public:
  engine::Action CompleteAction;
  // There is nothing to move while migration is off.
  engine::Routine RunImpl() override {
    CompleteAction();
    co_return;
  }
};

}  // namespace MirelStore
