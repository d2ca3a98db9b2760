#pragma once
// What a clip shares with the thread that decodes it.
#include <atomic>
#include <mutex>

#include "engine/audio/AudioClip.h"
#include "engine/audio/WholeSamples.h"

namespace engine {

struct AudioClip::Data {
  std::shared_ptr<const std::string> file;  // Ogg Vorbis; none when there are only samples
  int channels = 0, rate = 0;
  int64_t frames = 0;
  std::atomic<LoadState> state{LoadState::kUnloaded};

  bool Long() const { return file && frames > 5LL * rate; }
  // Decoded now, unless it is already. Any thread.
  std::shared_ptr<WholeSamples> Whole();
  void Forget();

 private:
  friend class AudioClip;
  std::mutex decoding_;
  std::shared_ptr<WholeSamples> whole_;
};

}  // namespace engine
