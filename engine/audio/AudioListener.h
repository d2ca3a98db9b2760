#pragma once
// Where sounds with a place are heard from: the one that was enabled last. Without one, places don't matter.
#include "engine/scene/Component.h"

namespace engine {

class AudioListener : public Component {
 public:
  void OnEnable() override;
  void OnDisable() override;
  static AudioListener* Current();

  static float Volume();  // of everything, 0..1
  static void SetVolume(float volume);
  static void SetPaused(bool paused);  // of everything; the clock of the mix stands still, too
};

}  // namespace engine
