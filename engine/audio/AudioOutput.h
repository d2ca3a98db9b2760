#pragma once
// Where the mix goes: to the sound device, or nowhere, as fast as the frames pass. Then sounds end on the
// same frame in every run.
#include <string>

namespace engine {

struct AudioOptions {
  bool device = true;  // a missing one is said in the log; the app plays on in silence
  std::string file;    // a WAV file of all that is played; empty: none
  float level = 1;     // how much louder all of it leaves than it is mixed
};

// Throws std::runtime_error when the file can't be written. Without this call sounds pass unheard.
void StartAudio(const AudioOptions& options = {});
void StopAudio();
// The window system tells that a device has come or gone, by its number.
void FollowAudioDevices(bool removed, unsigned which);
// While the app is paused. Works at once, also when no frames pass.
void PauseAudio(bool paused);

class SoundMix;
SoundMix& TheMix();

}  // namespace engine
