// How long a second of sound takes to mix. The target: 32 voices in a hundredth of a second.
#include <benchmark/benchmark.h>

#include <cmath>

#include "engine/audio/Bus.h"
#include "engine/audio/SoundMix.h"
#include "engine/audio/WholeSamples.h"

using namespace engine;

static std::shared_ptr<WholeSamples> Tone(int channels, int rate) {
  std::vector<float> samples(static_cast<size_t>(rate) * channels);
  for (size_t i = 0; i < samples.size(); ++i) samples[i] = 0.02f * std::sin(static_cast<float>(i) * 0.05f);
  return std::make_shared<WholeSamples>(samples.data(), rate, channels, rate);
}

// Arguments: channels, voices, low-pass filters on them.
static void Second(benchmark::State& state) {
  SoundMix mix;
  auto tone = Tone(static_cast<int>(state.range(0)), 44100);
  for (int i = 0; i < state.range(1); ++i) {
    auto voice = std::make_shared<Voice>(tone, 100 * i);
    voice->wanted = {.left = 0.5f, .right = 0.7f, .pitch = 1 + 0.01f * static_cast<float>(i), .loop = true};
    if (state.range(2)) voice->wanted.lowPass = 2000;
    mix.Add(voice);
  }
  mix.Pass();
  float out[2 * 800];
  for (auto _ : state)
    for (int frame = 0; frame < 60; ++frame) mix.Mix(out, 800);
}
BENCHMARK(Second)
    ->Args({1, 32, 0})
    ->Args({2, 32, 0})
    ->Args({2, 32, 1})
    ->Args({2, 1, 0})
    ->Unit(benchmark::kMillisecond);
