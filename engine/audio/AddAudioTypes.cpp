#include "engine/audio/AddAudioTypes.h"

#include "engine/audio/AudioListener.h"
#include "engine/audio/AudioLowPass.h"
#include "engine/audio/AudioMixer.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Type.h"

namespace engine {

void AddAudioTypes() {
  Types::Add<AudioClip>("AudioClip");
  Types::Add<AudioGroup>("AudioGroup");
  Types::Add<AudioMixer>("AudioMixer");
  Types::Add<AudioSource>("AudioSource");
  Types::Add<AudioListener>("AudioListener");
  Types::Add<AudioLowPass>("AudioLowPass");
}

}  // namespace engine
