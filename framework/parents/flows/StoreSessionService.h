#pragma once
// Notices when the app comes back after a long time, and lets it start over instead of going on.
#include "framework/base/objects/Singleton.h"

namespace MirelStore {

class StoreSessionService : public MirelCore::Singleton<StoreSessionService> {
 public:
  static constexpr const char* kObjectName = "[ StoreSessionService - Singleton ]";
  static constexpr const char* LastKnownSessionTimeKey = "StoreSessionService.LastKnownSessionTime";
  engine::Action SessionInactivityNavigateToSceneAction;
  engine::Event<> OnExceededInactivityLimit;  // afterwards
  void OnPause(bool paused) override;
  void SaveSessionTime();
  bool CheckLastSessionInactivity();  // whether it was away for too long; asks once a pause
};

}  // namespace MirelStore
