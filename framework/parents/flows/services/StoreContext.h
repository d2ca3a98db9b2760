#pragma once
// Whose lines these are in the log: the store's own, and those about its analytics.
#include "engine/core/Object.h"

namespace MirelStore {

class StoreContext {
 public:
  // None once the app quits.
  static engine::Object* Store();
  static engine::Object* Analytics();
  static void Init();  // after the first scene: both stay for good
};

}  // namespace MirelStore
