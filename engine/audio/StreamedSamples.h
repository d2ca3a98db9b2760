#pragma once
// Long music: only what is played next is decoded, a page at a time. Each voice has its own.
#include <atomic>
#include <memory>
#include <mutex>
#include <vector>

#include "engine/audio/SampleSource.h"
#include "engine/audio/VorbisDecoder.h"

namespace engine {

class StreamedSamples : public SampleSource {
 public:
  explicit StreamedSamples(std::unique_ptr<VorbisDecoder> decoder);

  void Read(int64_t first, int count, float* left, float* right) override;
  void Expect(int64_t frame, bool backwards, bool loop) override;

  static constexpr int kPageFrames = 4096, kPages = 20;  // 1.8 s at 44100 Hz
  // Decodes up to so many pages of what comes next. Any thread but the mixer's.
  void Fill(int most = kPages);

 private:
  struct Page {
    std::atomic<int64_t> number{-1};
    std::atomic<bool> inUse{false};  // the mixer is copying from it
    std::vector<int16_t> samples[2];
  };
  std::vector<int64_t> Wanted() const;
  Page* Find(int64_t number);
  void Decode(int64_t number, Page& page);

  std::mutex filling_;
  std::unique_ptr<VorbisDecoder> decoder_;
  Page pages_[kPages];
  std::atomic<int64_t> head_{0};
  std::atomic<bool> backwards_{false}, loop_{false};
};

}  // namespace engine
