#pragma once
#include "engine/scene/Component.h"

namespace Toolkit {

// What parents have chosen for all toys.
bool IsMusicOn();

// Beside music that plays by itself: it goes on unheard as long as there shall be none. Parents may change
// their mind while the app is away.
class MusicSwitch : public engine::Component {
 public:
  void OnCreate() override { Apply(); }
  void OnPause(bool paused) override {
    if (!paused) Apply();
  }

 private:
  void Apply();
};

}  // namespace Toolkit
