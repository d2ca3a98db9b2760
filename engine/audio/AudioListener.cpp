/*
 * Keeps the enabled listeners in the order they were enabled, so disabling the newest hands
 * hearing back to the one before it. Volume and pause go straight to the mix.
 */
#include "engine/audio/AudioListener.h"

#include <algorithm>
#include <vector>

#include "engine/audio/AudioOutput.h"
#include "engine/audio/SoundMix.h"

namespace engine {

static std::vector<AudioListener*> listeners;

void AudioListener::OnEnable() { listeners.push_back(this); }
void AudioListener::OnDisable() { std::erase(listeners, this); }
AudioListener* AudioListener::Current() { return listeners.empty() ? nullptr : listeners.back(); }

float AudioListener::Volume() { return TheMix().volume; }
void AudioListener::SetVolume(float volume) { TheMix().volume = Clamp01(volume); }
void AudioListener::SetPaused(bool held) { TheMix().held = held; }

}  // namespace engine
