/*
 * Runs the audio engine without a device, lets it write its mix to a file and gives that back as
 * samples. SetUp() starts the recording; a test makes clips with Tone() and Clip(), plays them
 * through Source(), steps Frames() and ends with Finish(), which stops the engine before it reads
 * the file.
 */
#pragma once
// Plays without a device and listens to what was played.
#include <unistd.h>

#include <cmath>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "engine/audio/AudioListener.h"
#include "engine/audio/AudioMixer.h"
#include "engine/audio/AudioOutput.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/Limiter.h"
#include "engine/audio/SampleSource.h"
#include "tests/engine/scene/WorldTest.h"
#include "tools/synth/Ogg.h"

// One frame of a sixtieth of a second at 48000 samples a second.
inline constexpr int kFrameSamples = 800;

class AudioTest : public WorldTest {
 protected:
  using Sound = std::vector<float>;

  void SetUp() override {
    WorldTest::SetUp();
    // The process number keeps tests that run side by side from writing to the same file.
    file = "/tmp/audio-test-" + std::to_string(getpid()) + ".wav";
    Listen();
  }
  void TearDown() override {
    WorldTest::TearDown();
    // Volume and pause belong to the whole engine, not to the world, and would carry over into the
    // next test.
    engine::AudioListener::SetVolume(1);
    engine::AudioListener::SetPaused(false);
    Frames(3);
    engine::StopAudio();
    std::filesystem::remove(file);
  }

  // From now on.
  static void Listen() { engine::StartAudio({.device = false, .file = file}); }
  struct Heard {
    Sound left, right;
  };
  static Heard Finish() {
    engine::StopAudio();
    std::stringstream bytes;
    bytes << std::ifstream(file, std::ios::binary).rdbuf();
    auto samples = engine::AudioClip::FromBytes(bytes.str())->Open();
    if (!samples || samples->frames <= engine::Limiter::kAhead) return {};
    // The mix comes out late by what its limiter looks ahead.
    Heard heard{Sound(samples->frames), Sound(samples->frames)};
    // Skips the limiter's delay, so index 0 is the first sample of the mix; as many zeros stay at
    // the end of both channels.
    samples->Read(engine::Limiter::kAhead, static_cast<int>(samples->frames) - engine::Limiter::kAhead,
                  heard.left.data(), heard.right.data());
    return heard;
  }
  // Looks from the first index up to but not including the second, and gives 0 for an empty range.
  static float Loudest(const Sound& sound, size_t from = 0, size_t to = SIZE_MAX) {
    float loudest = 0;
    for (size_t i = from; i < std::min(to, sound.size()); ++i)
      loudest = std::max(loudest, std::fabs(sound[i]));
    return loudest;
  }

  static Sound Tone(float frequency, float seconds, int rate = 48000, float volume = 0.5f) {
    Sound tone(static_cast<size_t>(seconds * static_cast<float>(rate)));
    for (size_t i = 0; i < tone.size(); ++i)
      tone[i] = volume * static_cast<float>(std::sin(2 * M_PI * frequency * static_cast<double>(i) / rate));
    return tone;
  }
  static engine::Ref<engine::AudioClip> Clip(const Sound& samples, int rate = 48000) {
    return engine::AudioClip::FromSamples(samples, 1, rate);
  }
  static engine::Ref<engine::AudioSource> Source(const engine::Ref<engine::AudioClip>& clip) {
    auto source = engine::SceneObject::Create("Source")->Add<engine::AudioSource>();
    source->SetClip(clip);
    return source;
  }

  // Static because Listen() and Finish() are.
  static inline std::string file;
};
