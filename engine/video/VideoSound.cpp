/*
 * Keeps decoded sound in a ring of 16-bit samples per channel, between the thread that decodes and
 * the mixer. Write appends at written_ and Read copies out from a given place, both finding a
 * sample's slot as its number modulo kKept. Expect moves heard_, which limits how far ahead Write
 * may go, so that sound still to be read isn't overwritten.
 */
#include "engine/video/VideoSound.h"

#include <algorithm>

#include "engine/audio/SampleFormat.h"
#include "engine/audio/SampleLoops.h"

namespace engine {

VideoSound::VideoSound(int channels, int rate) : SampleSource(channels, rate, 1 << 30) {
  // There are two rings, so channels may be 1 or 2 at most.
  for (int c = 0; c < channels; ++c) samples_[c].resize(kKept);
}

void VideoSound::Read(int64_t first, int count, float* left, float* right) {
  // What isn't decoded yet is played as silence: with 300 of 512 samples there, the last 212 are
  // zeros.
  int there = static_cast<int>(std::clamp<int64_t>(written_ - first, 0, count));
  float* out[] = {left, right};
  for (int c = 0; c < channels; ++c) {
    for (int done = 0; done < there;) {
      int64_t place = (first + done) % kKept;
      // A run stops where the ring ends. From place 262000, 1000 samples are copied as 144 and
      // then 856 from place 0.
      int run = static_cast<int>(std::min<int64_t>(there - done, kKept - place));
      UnpackSamples(samples_[c].data() + place, run, out[c] + done);
      done += run;
    }
    std::fill(out[c] + there, out[c] + count, 0.0f);
  }
}

void VideoSound::Write(int64_t first, const std::vector<float>* sound) {
  // Samples before written_ are already there, so an overlapping piece adds just its new part. A
  // gap before first is filled with zeros.
  int64_t end = first + static_cast<int64_t>(sound[0].size()), from = written_;
  // A second behind the mixer's place stays, since it reads a little back.
  if (end <= from || end > heard_ + kKept - rate) return;
  for (int c = 0; c < channels; ++c)
    for (int64_t i = from; i < end; ++i)
      samples_[c][static_cast<size_t>(i % kKept)] =
          i < first ? 0 : PackSample(sound[c][static_cast<size_t>(i - first)]);
  // This comes after the samples are in place, since Read takes written_ as the end of what it may
  // copy.
  written_ = end;
}

}  // namespace engine
