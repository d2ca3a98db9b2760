#include "toolkit/sound/MusicSwitch.h"

#include "engine/device/Preferences.h"

namespace Toolkit {

bool IsMusicOn() { return engine::Preferences::GetInt("vlm_music_enabled", 0) != 0; }

void MusicSwitch::OnCreate() {
  if (!IsMusicOn()) Owner().SetActive(false);
}

}  // namespace Toolkit
