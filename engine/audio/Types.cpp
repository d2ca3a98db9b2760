/*
 * Registers the audio types, and names AudioClip::Data::Read as the one reader for both .ogg and
 * .wav files.
 */
#include "engine/audio/AudioListener.h"
#include "engine/audio/AudioLowPass.h"
#include "engine/audio/AudioMixer.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/ClipData.h"
#include "engine/content/AssetKinds.h"
#include "engine/core/Type.h"

namespace engine {

TYPES {
  Types::Add<AudioClip, AudioGroup, AudioMixer, AudioSource, AudioListener, AudioLowPass>();
  for (const char* ending : {".ogg", ".wav"}) AssetKinds::Add<&AudioClip::Data::Read>(ending);
}

}  // namespace engine
