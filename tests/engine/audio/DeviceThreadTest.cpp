// With a sound device, its own thread mixes.
#include <SDL.h>

#include <chrono>
#include <thread>

#include "tests/engine/audio/AudioTest.h"

using namespace engine;

namespace {

// Leaves audio stopped when a test body begins, so that the test can pick a driver through
// SDL_AUDIODRIVER and only then call StartAudio.
class DeviceThreadTest : public AudioTest {
 protected:
  void SetUp() override {
    AudioTest::SetUp();
    StopAudio();
    // SDL chooses its driver when its audio subsystem is initialised, so the subsystem has to be
    // down before a test changes the variable.
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
  }
  void TearDown() override {
    AudioTest::TearDown();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    // The variable belongs to the whole process; left set, it would decide the driver of the tests
    // that run after this one.
    unsetenv("SDL_AUDIODRIVER");
  }
  // Frames as they come, until something holds.
  template <class F>
  static bool Within(double seconds, F holds) {
    auto end = std::chrono::steady_clock::now() + std::chrono::duration<double>(seconds);
    while (!holds() && std::chrono::steady_clock::now() < end) {
      std::this_thread::sleep_for(std::chrono::milliseconds(2));
      Frames(1, 0.002f);
    }
    // Asked once more after the loop, so a condition that came true during the last frame still
    // counts.
    return holds();
  }
};

TEST_F(DeviceThreadTest, PlaysOnWhateverTheFramesDo) {
  setenv("SDL_AUDIODRIVER", "dummy", 1);  // asks for samples at the right pace and throws them away
  StartAudio();
  EXPECT_EQ(Logged(), "");
  auto music = Source(AudioClip::FromBytes(synth::EncodeOgg({Tone(523, 6, 44100)})));
  auto effect = Source(AudioClip::FromBytes(synth::EncodeOgg({Tone(523, 0.1f, 44100)})));
  effect->Clip()->LoadData();
  EXPECT_TRUE(Within(5, [&] { return effect->Clip()->State() == AudioClip::LoadState::kLoaded; }));
  music->Play();
  effect->Play();
  Frames(1);
  // For the next 300 ms no frame runs. That is three times the effect's 0.1 s, and three times
  // what the clock and the music must have gained at least.
  double start = AudioClock::Now();
  std::this_thread::sleep_for(std::chrono::milliseconds(300));
  EXPECT_TRUE(Within(5, [&] { return !effect->IsPlaying(); }));
  EXPECT_GT(AudioClock::Now(), start + 0.1);
  EXPECT_GT(music->Time(), 0.1f);
  for (int i = 0; i < 200; ++i) {  // comings and goings while it mixes
    auto brief = Source(effect->Clip());
    brief->PlayOneShot(effect->Clip());
    // The last position is 0.02 * 199 = 3.98 s, still inside the six seconds of the music.
    music->SetTime(0.02f * static_cast<float>(i));
    Frames(1, 0.002f);
    brief->Owner().SetActive(false);
  }
  music->Stop();
  EXPECT_FALSE(music->IsPlaying());
}

TEST_F(DeviceThreadTest, WithoutADeviceSoundsStillEnd) {
  setenv("SDL_AUDIODRIVER", "no such driver", 1);
  StartAudio();
  EXPECT_TRUE(Logged().starts_with("There is no sound device: "));
  auto source = Source(Clip(Tone(440, 0.1f)));
  source->Play();
  // Six frames of 1/60 s are exactly the 0.1 s of the tone, so the source must end on time with no
  // device asking for samples.
  Frames(6);
  EXPECT_FALSE(source->IsPlaying());
}

}  // namespace
