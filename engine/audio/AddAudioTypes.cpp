/*
 * Registers the audio types by name and ties the sound file endings to their reader.
 */
#include "engine/audio/AddAudioTypes.h"

#include "engine/audio/AudioListener.h"
#include "engine/audio/AudioLowPass.h"
#include "engine/audio/AudioMixer.h"
#include "engine/audio/AudioSource.h"
#include "engine/content/AssetKinds.h"

namespace engine {

void AddAudioTypes() {
  Types::Add<AudioClip>("AudioClip");
  // Both endings share one reader, which tells the formats apart by their first bytes, not by the
  // ending.
  for (const char* ending : {".ogg", ".wav"}) AssetKinds::Add<&AudioClip::FromBytes>(ending);
  Types::Add<AudioGroup>("AudioGroup");
  Types::Add<AudioMixer>("AudioMixer");
  Types::Add<AudioSource>("AudioSource");
  Types::Add<AudioListener>("AudioListener");
  Types::Add<AudioLowPass>("AudioLowPass");
}

}  // namespace engine
