#pragma once
// Asks for the parents' music switch again, a second after the app came back from the background.
#include "engine/core/Event.h"
#include "engine/scene/Component.h"

namespace Critterdoc {

class PauseHandler : public engine::Component {
 public:
  static inline engine::Event<> MusicSettingChangeCallback;
  void OnPause(bool paused) override {
    if (!paused)
      CallAfter(
          1, [] { MusicSettingChangeCallback(); }, kCallbacks);
  }
  void StopCallbacks() { CancelCalls(kCallbacks); }

 private:
  static constexpr const char* kCallbacks = "DoCallbacks";
};

}  // namespace Critterdoc
