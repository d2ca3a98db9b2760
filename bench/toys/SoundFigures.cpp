/*
 * Sums up a recording in one line: loudness, peak, the share of bass and the loop heard most.
 * EndFrame is called once for each recorded frame and notes whether it counts, and now and then
 * which loops are playing. Read then walks through the WAV file in steps of the same length and
 * takes the frames that were marked. The two match by position alone, so a missed or extra call to
 * EndFrame would shift every later frame.
 */
#include "bench/toys/SoundFigures.h"

#include <algorithm>
#include <cmath>
#include <fstream>
#include <numbers>

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/MixBuffer.h"
#include "engine/core/Text.h"
#include "engine/scene/World.h"
#include "tools/synth/Loudness.h"

using namespace engine;

namespace {

constexpr int kSamplesAFrame = kMixRate / 60;
constexpr int kHeader = 44;  // bytes of a WAV file

// What a small speaker can't play is gone afterwards.
void TakeBass(std::vector<float>& samples) {
  // A high-pass at 450 Hz. The two rounds with these q values together make a Butterworth filter
  // of fourth order, which falls by 24 dB an octave below that.
  const double k = std::tan(std::numbers::pi * 450 / kMixRate);
  for (const double q : {0.541196, 1.306563}) {
    const double a0 = 1 + k / q + k * k, a1 = 2 * (k * k - 1) / a0, a2 = (1 - k / q + k * k) / a0;
    double s1 = 0, s2 = 0;
    for (float& sample : samples) {
      const double in = sample, out = in / a0 + s1;
      s1 = -2 * in / a0 - a1 * out + s2;
      s2 = in / a0 - a2 * out;
      sample = static_cast<float>(out);
    }
  }
}

}  // namespace

void SoundFigures::EndFrame(bool heard) {
  heard_.push_back(heard);
  // Looks at the sources at every 30th frame, if that one is heard. The count includes unheard
  // frames.
  if (!heard || heard_.size() % 30) return;
  for (const auto& source : World::FindAll<AudioSource>())
    if (source->Loop() && source->IsPlaying() && source->Volume() > 0 && source->Clip())
      ++loops_[{source->Clip()->Name(), source->Clip()->Length()}];
}

std::string SoundFigures::Read(const std::string& file) const {
  std::ifstream in(file, std::ios::binary);
  in.seekg(kHeader);
  synth::Recording sides(2);
  // The floor keeps the logarithm finite: pure silence reads as -100 dB.
  float peak = 1e-5f;
  for (const bool heard : heard_) {
    // Zeroed each time, so a recording that ends early goes on as silence. Unheard frames are read
    // as well, to keep the place in the file.
    int16_t frame[2 * kSamplesAFrame] = {};
    in.read(reinterpret_cast<char*>(frame), sizeof(frame));
    if (!heard) continue;
    for (int i = 0; i < 2 * kSamplesAFrame; ++i) {
      sides[i % 2].push_back(static_cast<float>(frame[i]) / 32768);
      peak = std::max(peak, std::abs(sides[i % 2].back()));
    }
  }
  const double loudness = synth::Loudness(sides, kMixRate);
  for (auto& side : sides) TakeBass(side);
  // The share of energy that went with the bass: if the loudness drops by 3 dB, 1 - 10^-0.3 is
  // about 50 %. TakeBass changes the samples in place, so the full loudness has to be taken
  // before.
  const double deep = 1 - std::pow(10, (synth::Loudness(sides, kMixRate) - loudness) / 10);
  // Picks the loop that was counted most often, not the longest clip. Without loops this is end(),
  // which becomes "none".
  const auto longest = std::max_element(loops_.begin(), loops_.end(),
                                        [](const auto& a, const auto& b) { return a.second < b.second; });
  const std::string loop =
      longest == loops_.end()
          ? "none"
          : Format("{0}, {1} s", longest->first.first, static_cast<int>(std::lround(longest->first.second)));
  return Format("{0} LUFS | {1} dB | {2} % | {3}", std::round(loudness * 10) / 10,
                std::round(200 * std::log10(peak)) / 10, std::lround(100 * deep), loop);
}
