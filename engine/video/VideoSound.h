#pragma once
// The sound of a video on its way to the mixer: the last seconds that were decoded. It counts on when the
// video loops.
#include <atomic>
#include <memory>
#include <vector>

#include "engine/audio/SampleSource.h"

namespace engine {

class VideoSound : public SampleSource {
 public:
  VideoSound(int channels, int rate);

  void Read(int64_t first, int count, float* left, float* right) override;
  void Expect(int64_t frame, bool backwards, bool loop) override { heard_ = frame; }
  // The thread that decodes. What comes too late or much too early is left out.
  void Write(int64_t first, const std::vector<float>* channels);

 private:
  static constexpr int64_t kKept = 1 << 18;
  std::vector<int16_t> samples_[2];
  std::atomic<int64_t> heard_{0}, written_{0};
};

}  // namespace engine
