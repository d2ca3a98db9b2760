#pragma once
// Where the store's routines run: on an object that outlives every scene.
#include "framework/base/objects/Singleton.h"

namespace MirelStore {

class CoroutineRunner : public MirelCore::Singleton<CoroutineRunner> {
 public:
  static constexpr const char* kObjectName = "CoroutineRunner";
  void Delay(engine::Action action) { DelayForSeconds(0.1f, action); }
  void DelayForSeconds(float seconds, engine::Action action) { CallAfter(seconds, action); }
};

}  // namespace MirelStore
