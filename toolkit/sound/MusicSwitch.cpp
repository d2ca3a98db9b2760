/*
 * Reads the stored choice, which counts as no music until one is set, and mutes the owner's
 * sources to match.
 */
#include "toolkit/sound/MusicSwitch.h"

#include "engine/audio/AudioSource.h"
#include "engine/device/Preferences.h"

using namespace engine;

namespace Toolkit {

bool IsMusicOn() { return Preferences::GetInt("vlm_music_enabled", 0) != 0; }

void MusicSwitch::Apply() {
  for (const Ref<AudioSource>& source : Owner().GetAll<AudioSource>()) source->SetMute(!IsMusicOn());
}

}  // namespace Toolkit
