#pragma once
// The kitchen's own sounds: what rumbles upstairs, and the burp.
#include "modules/Creakhall/sounds/AudioController.h"

namespace Creakhall {

class KitchenAudioController : public AudioController {
 public:
  void Tick() override;
  void PlayBlurp();

 private:
  AudioManager::Source monsterBodyNoiseSource_;
};

}  // namespace Creakhall
