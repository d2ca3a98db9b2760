#pragma once
// One sound that plays. The game says what it wants, the mixer says how far it is; SoundMix passes both over
// for all voices at once, so that those that were started or changed in one frame stay together to the
// sample.
#include <memory>

#include "engine/audio/Filter.h"
#include "engine/audio/MixBuffer.h"
#include "engine/audio/SampleSource.h"

namespace engine {

class Bus;

struct VoiceSettings {
  float left = 0, right = 0;  // how loud on each side
  float pitch = 1;            // below 0: backwards
  float lowPass = 0;          // Hz; 0: none
  bool loop = false;
  bool held = false;     // stands still, silent
  bool stopped = false;  // fades away at once, then ends
  Bus* bus = nullptr;    // none: straight into the mix
};

class Voice {
 public:
  // `start`: the sample of the mix with which it begins; 0: as soon as it can.
  Voice(std::shared_ptr<SampleSource> samples, int64_t frame, int64_t start = 0);

  VoiceSettings wanted;
  std::shared_ptr<Bus> group;  // the one of `wanted.bus`
  bool silent = false;         // the same sound is heard already
  const SampleSource& Source() const { return *samples_; }
  int64_t Start() const { return start_; }
  // What was last heard of the mixer.
  struct Report {
    int64_t frame = 0;   // of the clip
    bool known = false;  // the mixer has the voice
    bool ended = false;
  };
  const Report& Last() const { return last_; }

 private:
  friend class SoundMix;
  const std::shared_ptr<SampleSource> samples_;
  const int64_t start_;
  Report last_;

  // Guarded by SoundMix, on their way.
  VoiceSettings passedSettings_;
  Report passedReport_;

  // --- The mixer's thread
  struct Workspace {
    static constexpr int kFastest = 8;                                      // frames a sample
    float left[kMixBlock * kFastest + 8], right[kMixBlock * kFastest + 8];  // of the clip
    MixBuffer out;
  };
  void Mix(int64_t now, int count, Workspace& work, MixBuffer& master);
  bool Begin();
  int64_t Step() const;
  int SamplesLeft(int64_t step, int most) const;
  void Render(int count, int64_t step, Workspace& work);
  void Fetch(int64_t first, int count, Workspace& work);
  void Advance(int count, int64_t step);

  VoiceSettings now_;
  Filter filter_;
  int64_t position_;            // in frames, with 32 bits after the point
  float left_ = 0, right_ = 0;  // how loud it was at the end of the last block
  bool begun_ = false, standing_ = false, over_ = false;
};

}  // namespace engine
