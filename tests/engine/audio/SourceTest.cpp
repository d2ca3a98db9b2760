// Sources: when they play, where they are, and that they stay together.
#include "engine/audio/AudioLowPass.h"
#include "engine/scene/World.h"
#include "tests/engine/audio/AudioTest.h"

using namespace engine;

namespace {

class SourceTest : public AudioTest {
 protected:
  // Takes the sound by value, so the caller's own tone is unchanged and can be played against its
  // negative.
  static Sound Negative(Sound sound) {
    for (float& sample : sound) sample = -sample;
    return sound;
  }
};

TEST_F(SourceTest, EndsOnItsFrame) {
  auto source = Source(Clip(Tone(440, 0.1f)));  // six frames
  source->Play();
  EXPECT_TRUE(source->IsPlaying());
  Frames(3);
  EXPECT_EQ(source->TimeSamples(), 3 * kFrameSamples);
  EXPECT_FLOAT_EQ(source->Time(), 0.05f);
  Frames(2);
  EXPECT_TRUE(source->IsPlaying());
  Frames(1);
  EXPECT_FALSE(source->IsPlaying());
  // Reaching the end also rewinds, which is why the next Play begins at the start without a
  // SetTime.
  EXPECT_EQ(source->TimeSamples(), 0);
  source->Play();
  Frames(1);
  EXPECT_EQ(source->TimeSamples(), kFrameSamples) << "from the start again";
}

TEST_F(SourceTest, PlaysFromThePositionThatWasSet) {
  auto source = Source(Clip(Tone(440, 1)));
  // A position set while the source is stopped is where Play begins: 0.5 s * 48000 = sample 24000.
  // A source that is already playing goes back to 0 on Play instead, as is checked further down.
  source->SetTime(0.5f);
  EXPECT_EQ(source->TimeSamples(), 24000);
  source->Play();
  Frames(1);
  EXPECT_EQ(source->TimeSamples(), 24000 + kFrameSamples);
  source->SetTimeSamples(4800);
  EXPECT_EQ(source->TimeSamples(), 4800) << "at once";
  EXPECT_TRUE(source->IsPlaying());
  Frames(1);
  EXPECT_EQ(source->TimeSamples(), 4800 + kFrameSamples);

  source->Pause();
  EXPECT_FALSE(source->IsPlaying());
  // One frame passes before the position is noted, so the source may still move during the frame
  // that follows Pause. After Resume it must go on from the noted sample.
  Frames(1);
  int paused = source->TimeSamples();
  Frames(5);
  EXPECT_EQ(source->TimeSamples(), paused);
  source->Resume();
  Frames(1);
  EXPECT_EQ(source->TimeSamples(), paused + kFrameSamples);

  source->Play();
  Frames(1);
  EXPECT_EQ(source->TimeSamples(), kFrameSamples) << "one that plays starts again";
  source->Stop();
  EXPECT_EQ(source->TimeSamples(), 0);
  // Seven seconds into a clip of one second is held at its last sample, 48000 - 1. That position
  // is then lost with the change of clip.
  source->SetTime(7);
  EXPECT_EQ(source->TimeSamples(), 47999) << "inside the clip";
  source->SetClip(Clip(Tone(440, 1)));
  EXPECT_EQ(source->TimeSamples(), 0);
}

TEST_F(SourceTest, IsSilentWhileItsObjectSleeps) {
  auto source = Source(Clip(Tone(440, 1)));
  source->Play();
  Frames(2);
  source->Owner().SetActive(false);
  EXPECT_FALSE(source->IsPlaying());
  // Play on a source whose object is inactive doesn't start it. It plays after SetActive(true)
  // because activation starts it.
  source->Play();
  EXPECT_FALSE(source->IsPlaying());
  Frames(2);
  source->Owner().SetActive(true);
  EXPECT_TRUE(source->IsPlaying()) << "plays on start";
  Frames(2);
  Destroy(&source->Owner());
  Frames(3);
  Sound heard = Finish().left;
  // Frames 0 and 1 sound, 2 and 3 are asleep, 4 and 5 sound again, and from 6 on the object is
  // destroyed. Frames 2 and 6 are left unchecked, since the sound may still be fading out there.
  EXPECT_GT(Loudest(heard, 0, 2 * kFrameSamples), 0.4f);
  EXPECT_LT(Loudest(heard, 3 * kFrameSamples, 4 * kFrameSamples), 1e-4f);
  EXPECT_GT(Loudest(heard, 4 * kFrameSamples, 6 * kFrameSamples), 0.4f);
  EXPECT_LT(Loudest(heard, 7 * kFrameSamples), 1e-4f);
}

// A sound and its negative cancel out, as long as neither is a thousandth of a sample ahead.
TEST_F(SourceTest, SoundsStartedInOneFrameStayTogether) {
  // A rate of 44100 against an output of 48000 makes the mixer read between samples, so even a
  // fraction of a sample between the two sources would leave a remainder.
  Sound tone = Tone(431, 0.7f, 44100);
  Ref<AudioSource> sources[] = {Source(Clip(tone, 44100)), Source(Clip(Negative(tone), 44100))};
  // Makes the same change to both sources with no frame in between, then runs eleven. The five
  // calls below fill frames 0 to 54, during which the sum has to stay silent.
  auto both = [&](auto change) {
    for (auto& source : sources) change(*source);
    Frames(11);
  };
  both([](AudioSource& s) {
    s.SetLoop(true);
    s.SetTime(0);
    s.Play();
    s.SetTime(0.31f);
  });
  both([](AudioSource& s) { s.SetPitch(1.37f); });
  both([](AudioSource& s) { s.SetPitch(-0.3f); });
  both([](AudioSource& s) { s.Pause(); });
  both([](AudioSource& s) {
    s.SetPitch(0.9f);
    s.Resume();
  });
  // With one of the pair muted the other is heard alone in frame 55. This shows that the silence
  // so far came from cancelling and not from sources that didn't play.
  sources[1]->SetVolume(0);
  Frames(1);
  AudioListener::SetPaused(true);
  Frames(3);
  AudioListener::SetPaused(false);
  sources[1]->SetVolume(1);
  Frames(30);
  EXPECT_EQ(sources[0]->TimeSamples(), sources[1]->TimeSamples());
  Sound heard = Finish().left;
  // Frame 55 is loud, 56 to 58 are paused, and in 59 the volume comes back. From frame 60, which
  // is apart + 5, the two must cancel again.
  size_t apart = 55 * kFrameSamples;
  EXPECT_LT(Loudest(heard, 0, apart), 1e-4f);
  EXPECT_GT(Loudest(heard, apart, apart + kFrameSamples), 0.1f);
  EXPECT_LT(Loudest(heard, apart + 5 * kFrameSamples), 1e-4f);
}

TEST_F(SourceTest, StartsOnTheVerySample) {
  auto source = Source(Clip({0.8f, 0.8f, 0.8f}));
  double start = AudioClock::Now();
  // The time is on the audio clock, in seconds. Sample 1234 lies in the second frame, 434 samples
  // after its start at 800, so the start can't be rounded to a frame.
  source->PlayScheduled(start + 1234.0 / 48000);
  EXPECT_TRUE(source->IsPlaying()) << "also while it waits";
  auto later = Source(Clip({-0.8f, -0.8f, -0.8f}));
  Frames(1);
  // The delay counts from now, which is one frame in: 800 + 0.05 * 48000 = sample 3200.
  later->PlayDelayed(0.05f);
  Frames(5);
  EXPECT_FALSE(source->IsPlaying());
  Sound heard = Finish().left;
  EXPECT_EQ(heard.size(), 6u * kFrameSamples);
  // Gives the index of the first sample close to the value, or the length of the recording when
  // there is none, so a sound that is missing fails the comparison.
  auto first = [&](float value) {
    return std::find_if(heard.begin(), heard.end(), [=](float s) { return std::fabs(s - value) < 0.01f; }) -
           heard.begin();
  };
  EXPECT_EQ(first(0.8f), 1234);
  EXPECT_EQ(first(-0.8f), kFrameSamples + 2400);
}

TEST_F(SourceTest, LoopsAndTurnsWithoutASeam) {
  // 440 Hz for 0.1 s makes 44 waves, so the end of the clip runs smoothly into its start and a
  // seam could only come from the looping. Sixty frames pass over it ten times.
  auto source = Source(Clip(Tone(440, 0.1f, 44100), 44100));  // whole waves
  source->SetLoop(true);
  source->Play();
  Frames(60);
  Sound heard = Finish().left;
  // The largest distance from the ideal wave, worked out at the output's 48000 although the clip
  // has 44100. A wrong step at any loop point would also shift all that follows, and so be seen.
  float worst = 0;
  for (size_t i = 0; i < heard.size() - Limiter::kAhead; ++i)
    worst = std::max(
        worst, std::fabs(heard[i] - 0.5f * static_cast<float>(
                                               std::sin(2 * M_PI * 440 * static_cast<double>(i) / 48000))));
  EXPECT_LT(worst, 2e-3f);
}

TEST_F(SourceTest, PlaysBackwards) {
  // The value rises evenly from 0 to about 0.8, so each sample heard tells which position of the
  // clip it came from.
  Sound ramp(4800);
  for (size_t i = 0; i < ramp.size(); ++i) ramp[i] = static_cast<float>(i) / 6000;
  auto source = Source(Clip(ramp));
  source->SetPitch(-1);
  // With a negative pitch, a source at position 0 starts from the last sample, 4799. Five frames
  // take it down to 4799 - 4000 = 799, and the next two need more than is left, so it ends.
  source->Play();
  Frames(5);
  EXPECT_TRUE(source->IsPlaying());
  EXPECT_EQ(source->TimeSamples(), 4799 - 5 * kFrameSamples);
  Frames(2);
  EXPECT_FALSE(source->IsPlaying());
  Sound heard = Finish().left;
  EXPECT_NEAR(heard[0], ramp[4799], 1e-3f);
  EXPECT_NEAR(heard[4000], ramp[799], 1e-3f);
}

TEST_F(SourceTest, OneShotsSoundBesideTheClip) {
  // The source has no clip, so IsPlaying can only be true because of the one-shot.
  auto source = Source(nullptr);
  source->SetVolume(0.5f);
  source->PlayOneShot(Clip(Tone(440, 0.1f)), 0.5f);
  EXPECT_TRUE(source->IsPlaying());
  Frames(6);
  EXPECT_FALSE(source->IsPlaying());
  source->PlayOneShot(Clip(Tone(440, 1)));
  Frames(1);
  // Stop ends one-shots too: this one is a second long and has played for a single frame.
  source->Stop();
  Frames(3);
  Sound heard = Finish().left;
  // The tone's 0.5, the source's volume 0.5 and the shot's own 0.5 multiply to 0.125.
  EXPECT_NEAR(Loudest(heard, 0, 6 * kFrameSamples), 0.125f, 0.002f);
  EXPECT_LT(Loudest(heard, 8 * kFrameSamples), 1e-4f);
}

TEST_F(SourceTest, SoundsComeFromTheirPlace) {
  // The peaks expected in each ear from a tone of 0.5. A pan of 0.5 halves the far side and leaves
  // the near one whole. With a spatial blend of 1 the distance counts, here between 1 and 11: at 6
  // the default roll-off gives (11 - 6) / (11 - 1) = 0.5, and so 0.25. A volume that is no number
  // counts as silence.
  struct Case {
    const char* what;
    void (*change)(AudioSource&);
    float left, right;
  } cases[] = {
      {"in the middle", [](AudioSource&) {}, 0.5f, 0.5f},
      {"left", [](AudioSource& s) { s.SetPan(-1); }, 0.5f, 0},
      {"a little right", [](AudioSource& s) { s.SetPan(0.5f); }, 0.25f, 0.5f},
      {"muted", [](AudioSource& s) { s.SetMute(true); }, 0, 0},
      {"no number", [](AudioSource& s) { s.SetVolume(NAN); }, 0, 0},
      {"at the listener",
       [](AudioSource& s) {
         s.SetSpatialBlend(1);
         s.Owner().SetPosition({5, 0, 0});
       },
       0.5f, 0.5f},
      {"half-way in front",
       [](AudioSource& s) {
         s.SetSpatialBlend(1);
         s.Owner().SetPosition({5, 0, 6});
       },
       0.25f, 0.25f},
      {"half-way right",
       [](AudioSource& s) {
         s.SetSpatialBlend(1);
         s.Owner().SetPosition({11, 0, 0});
       },
       0, 0.25f},
      {"all around",
       [](AudioSource& s) {
         s.SetSpatialBlend(1);
         // The place is the same as in the case before, but the spread shares the sound equally
         // between both ears instead of leaving the left one silent.
         s.SetSpread(180);
         s.Owner().SetPosition({11, 0, 0});
       },
       0.25f, 0.25f},
      {"too far",
       [](AudioSource& s) {
         s.SetSpatialBlend(1);
         s.Owner().SetPosition({40, 0, 0});
       },
       0, 0},
      {"logarithmic",
       [](AudioSource& s) {
         s.SetSpatialBlend(1);
         s.SetRollOff(AudioRollOff::kLogarithmic);
         // The distance is 4 and the minimum 1, so the logarithmic curve gives 1 / 4, and 0.5
         // becomes 0.125.
         s.Owner().SetPosition({5, 4, 0});
       },
       0.125f, 0.125f},
  };
  // Stays at the origin while the listener added after it stands at x = 5. The expected values
  // hold only for the second, so the newer listener must be the one that hears.
  SceneObject::Create("Old ears")->Add<AudioListener>();
  auto ears = SceneObject::Create("Ears");
  ears->SetPosition({5, 0, 0});
  ears->Add<AudioListener>();
  for (const Case& c : cases) {
    Listen();
    auto source = Source(Clip(Tone(480, 0.1f)));
    source->SetMinDistance(1);
    source->SetMaxDistance(11);
    c.change(*source);
    source->Play();
    Frames(6);
    Heard heard = Finish();
    EXPECT_NEAR(Loudest(heard.left), c.left, 0.002f) << c.what;
    EXPECT_NEAR(Loudest(heard.right), c.right, 0.002f) << c.what;
  }
}

TEST_F(SourceTest, ALowPassMufflesItsObject) {
  auto source = Source(Clip(Tone(8000, 1)));
  // The filter is added to the source's object and isn't connected to the source in any other way.
  auto filter = source->Owner().Add<AudioLowPass>();
  filter->SetCutoff(22000);
  source->Play();
  Frames(10);
  filter->SetCutoff(1000);
  Frames(10);
  filter->SetEnabled(false);
  Frames(10);
  Sound heard = Finish().left;
  EXPECT_GT(Loudest(heard, 0, 10 * kFrameSamples), 0.42f);
  // Two frames are left out after the cutoff drops, so that the filter can settle. Disabling it
  // must then bring the full tone back, though its cutoff is still 1000.
  EXPECT_LT(Loudest(heard, 12 * kFrameSamples, 20 * kFrameSamples), 0.02f);
  EXPECT_GT(Loudest(heard, 21 * kFrameSamples), 0.42f);
}

}  // namespace
