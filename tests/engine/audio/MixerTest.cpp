// Groups and their live parameters, and the sum of everything.
#include "tests/engine/audio/AudioTest.h"

using namespace engine;

namespace {

class MixerTest : public AudioTest {
 protected:
  // Counts the steps from below zero to zero or above, which a plain tone makes once per wave, so
  // the count over a known time gives its frequency. Starting at from + 1 keeps the earlier sample
  // of each pair inside the range.
  static int Crossings(const Sound& sound, size_t from, size_t to) {
    int count = 0;
    for (size_t i = from + 1; i < to; ++i) count += sound[i - 1] < 0 && sound[i] >= 0;
    return count;
  }
};

TEST_F(MixerTest, ParametersChangeWhatTheirGroupPlays) {
  // Each tone peaks at 0.5 before the mixer. Volume is in decibels: -6.0206 halves it to 0.25, and
  // -80 leaves 0.00005, which passes for 0. A filter whose cutoff is the tone's own frequency
  // leaves 0.5 / sqrt(2) = 0.354. Far past the cutoff the level falls with the square of the
  // ratio: the high pass gives 0.5 * (480 / 4800)^2 = 0.005.
  struct Case {
    AudioEffect effect;
    float value, frequency, loudness;
  } cases[] = {
      {AudioEffect::kVolume, 0, 480, 0.5f},      {AudioEffect::kVolume, -6.0206f, 480, 0.25f},
      {AudioEffect::kVolume, -80, 480, 0},       {AudioEffect::kLowPass, 22000, 480, 0.5f},
      {AudioEffect::kLowPass, 480, 480, 0.354f}, {AudioEffect::kLowPass, 540, 8000, 0.002f},
      {AudioEffect::kHighPass, 0, 480, 0.5f},    {AudioEffect::kHighPass, 4800, 480, 0.005f},
      {AudioEffect::kReverb, -10000, 480, 0.5f}, {AudioEffect::kFlange, 0, 480, 0.5f},
  };
  for (const Case& c : cases) {
    Listen();
    // The source plays into Bass while the parameter acts on Music, so a case passes only if the
    // effect reaches a group through the one it names. The 440 is replaced by SetFloat before
    // anything sounds.
    auto mixer = MakeAsset<AudioMixer>(std::vector<AudioMixer::Group>{{"Bass", "Music"}},
                                       std::vector<AudioParameter>{{"it", "Music", c.effect, 440}});
    EXPECT_TRUE(mixer->SetFloat("it", c.value));
    auto source = Source(Clip(Tone(c.frequency, 0.5f)));
    source->SetGroup(mixer->FindGroup("Bass"));
    source->Play();
    Frames(30);
    // The first ten frames are left out so that filters can settle. The fixed 0.001 in the
    // tolerance is what makes an expected loudness of 0 testable.
    EXPECT_NEAR(Loudest(Finish().left, 10 * kFrameSamples, 29 * kFrameSamples), c.loudness,
                0.02f * c.loudness + 0.001f)
        << NameOf(c.effect) << " " << c.value << " at " << c.frequency;
  }
}

TEST_F(MixerTest, ParametersAreReadByName) {
  auto mixer =
      MakeAsset<AudioMixer>(std::vector<AudioMixer::Group>{},
                            std::vector<AudioParameter>{{"volume", "Music", AudioEffect::kVolume, -3}});
  float value = 0;
  EXPECT_TRUE(mixer->GetFloat("volume", value));
  EXPECT_EQ(value, -3);
  // An unknown name is answered with false by both SetFloat and GetFloat, and with an empty
  // reference by FindGroup; none of them creates anything.
  EXPECT_FALSE(mixer->SetFloat("loudness", 1));
  EXPECT_FALSE(mixer->GetFloat("loudness", value));
  EXPECT_FALSE(mixer->FindGroup("Voices"));
  EXPECT_EQ(mixer->FindGroup("Music")->Mixer(), mixer);
}

TEST_F(MixerTest, ThePitchOfAWholeMixBendsAllOfIt) {
  auto mixer = MakeAsset<AudioMixer>(std::vector<AudioMixer::Group>{{"Bass", ""}},
                                     std::vector<AudioParameter>{{"pitch", "", AudioEffect::kPitch, 1}});
  auto source = Source(Clip(Tone(600, 5)));
  source->SetGroup(mixer->FindGroup("Bass"));
  source->Play();
  Frames(30);
  mixer->SetFloat("pitch", 0.5f);
  Frames(30);
  // Thirty frames at full pitch and thirty at half pitch use up 30 + 15 = 45 frames' worth of the
  // clip.
  EXPECT_EQ(source->TimeSamples(), 45 * kFrameSamples);
  mixer->SetFloat("pitch", 0);
  Frames(30);
  EXPECT_EQ(source->TimeSamples(), 45 * kFrameSamples);
  // A pitch of zero holds the source where it is but doesn't end it.
  EXPECT_TRUE(source->IsPlaying());
  Sound heard = Finish().left;
  // Half a second of 600 Hz has 300 waves, and at half pitch 150. One more or less is allowed for
  // a wave that lies across the edge of the range.
  EXPECT_NEAR(Crossings(heard, 0, 30 * kFrameSamples), 300, 1);
  EXPECT_NEAR(Crossings(heard, 30 * kFrameSamples, 60 * kFrameSamples), 150, 1);
  EXPECT_LT(Loudest(heard, 61 * kFrameSamples), 1e-4f);
}

TEST_F(MixerTest, ARoomRingsOnAndDiesAway) {
  auto mixer =
      MakeAsset<AudioMixer>(std::vector<AudioMixer::Group>{},
                            std::vector<AudioParameter>{{"reverb", "Music", AudioEffect::kReverb, 1000}});
  auto source = Source(Clip(Tone(480, 0.1f)));
  source->SetGroup(mixer->FindGroup("Music"));
  source->Play();
  Frames(360);
  Sound heard = Finish().left;
  // The tone is over after six frames, so whatever is heard from the twelfth on is the room alone.
  // By frame 200, more than three seconds later, it must have faded.
  EXPECT_GT(Loudest(heard, 12 * kFrameSamples, 20 * kFrameSamples), 0.01f);
  EXPECT_LT(Loudest(heard, 200 * kFrameSamples), 0.001f);
}

TEST_F(MixerTest, ManyLoudSoundsNeitherClipNorClick) {
  std::vector<Ref<AudioSource>> sources;
  for (int i = 0; i < 10; ++i) {
    // The tones run from 220 to 1210 Hz and start seven frames apart. The last starts at frame 63,
    // while the first, 180 frames long, still plays, so all ten overlap; their peaks of 0.6 could
    // add up to 6. The stops begin at frame 70, when each tone is still in its middle, which is
    // where a hard cut would click.
    sources.push_back(Source(Clip(Tone(110.0f * static_cast<float>(i + 2), 3, 44100, 0.6f), 44100)));
    sources.back()->Play();
    Frames(7);
  }
  for (auto& source : sources) {
    source->Stop();
    Frames(7);
  }
  Sound heard = Finish().left;
  EXPECT_LT(Loudest(heard), 0.892f);
  // The steepest that these tones can be together; a click is steeper.
  float steepest = 0;
  for (size_t i = 1; i < heard.size(); ++i) steepest = std::max(steepest, std::fabs(heard[i] - heard[i - 1]));
  EXPECT_LT(steepest, 0.35f);
}

TEST_F(MixerTest, VolumeAndPauseAreForEverything) {
  auto source = Source(Clip(Tone(480, 5)));
  source->Play();
  AudioListener::SetVolume(0.5f);
  Frames(10);
  PauseAudio(true);
  Frames(10);
  // Read after ten paused frames, so the test asks that the position stands still from here on,
  // not that it froze on the very sample of the pause.
  int paused = source->TimeSamples();
  Frames(10);
  EXPECT_EQ(source->TimeSamples(), paused);
  EXPECT_TRUE(source->IsPlaying());
  PauseAudio(false);
  Frames(10);
  Sound heard = Finish().left;
  EXPECT_EQ(heard.size(), 40u * kFrameSamples) << "the pause is on the recording";
  // The tone's 0.5 times the listener's 0.5. This range and the two below leave out the frame
  // right after a change, in which the level may still be moving.
  EXPECT_NEAR(Loudest(heard, kFrameSamples, 10 * kFrameSamples), 0.25f, 0.002f);
  EXPECT_LT(Loudest(heard, 11 * kFrameSamples, 30 * kFrameSamples), 1e-4f);
  EXPECT_NEAR(Loudest(heard, 31 * kFrameSamples), 0.25f, 0.002f);
}

}  // namespace
