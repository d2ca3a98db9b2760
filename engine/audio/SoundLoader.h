#pragma once
// Decodes ahead of the mixer: on a thread of its own while a sound device plays, and otherwise between two
// blocks of the mix, so that what is heard depends on nothing but the frames.
#include <memory>

#include "engine/audio/AudioClip.h"

namespace engine {

class StreamedSamples;

class SoundLoader {
 public:
  static void Start();
  static void Stop();
  static void Load(std::shared_ptr<AudioClip::Data> clip);
  // Decodes the beginning at once, and goes on as long as somebody else holds it.
  static void Follow(std::shared_ptr<StreamedSamples> music);
  static void FillNow();  // without the thread
};

}  // namespace engine
