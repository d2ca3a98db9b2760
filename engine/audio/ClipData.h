#pragma once
// What a clip shares with the thread that decodes it.
#include <atomic>
#include <mutex>

#include "engine/audio/AudioClip.h"
#include "engine/audio/WholeSamples.h"
#include "engine/core/SharedBytes.h"

namespace engine {

struct AudioClip::Data {
  SharedBytes file;  // Ogg Vorbis; empty when there are only samples
  int channels = 0, rate = 0;
  int64_t frames = 0;
  std::atomic<LoadState> state{LoadState::kUnloaded};

  bool Long() const { return !file.empty() && frames > 5LL * rate; }
  // The clip of such bytes. Throws std::runtime_error when they are no sound.
  static Ref<AudioClip> Read(SharedBytes bytes);
  // Decoded now, unless it is already. Any thread.
  std::shared_ptr<WholeSamples> Whole();
  void Forget();

 private:
  friend class AudioClip;
  std::mutex decoding_;
  std::shared_ptr<WholeSamples> whole_;
};

}  // namespace engine
