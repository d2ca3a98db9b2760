// Clips from files: read right, streamed from anywhere, and refused when they are damaged.
#include "engine/audio/VorbisDecoder.h"
#include "tests/engine/audio/AudioTest.h"

using namespace engine;

namespace {

class ClipTest : public AudioTest {
 protected:
  static std::string Ogg(float seconds) {
    Sound left = Tone(523, seconds, 44100), right = Tone(311, seconds, 44100, 0.3f);
    return synth::EncodeOgg({left, right});
  }
};

TEST_F(ClipTest, TellsItsForm) {
  auto clip = AudioClip::FromBytes(Ogg(0.5f));
  EXPECT_EQ(clip->Samples(), 22050);
  EXPECT_EQ(clip->Channels(), 2);
  EXPECT_EQ(clip->Rate(), 44100);
  EXPECT_FLOAT_EQ(clip->Length(), 0.5f);
  EXPECT_EQ(clip->State(), AudioClip::LoadState::kUnloaded);
  EXPECT_TRUE(clip->LoadData());
  EXPECT_EQ(clip->State(), AudioClip::LoadState::kLoaded);
  clip->UnloadData();
  EXPECT_EQ(clip->State(), AudioClip::LoadState::kUnloaded);
}

TEST_F(ClipTest, RefusesDamagedFiles) {
  std::string ogg = Ogg(0.1f);
  for (const std::string& bytes :
       {std::string(), std::string("OggS"), std::string("RIFF....WAVE"), ogg.substr(0, 300)})
    EXPECT_THROW(AudioClip::FromBytes(bytes), std::runtime_error) << bytes.size();
  // One that breaks off is played as far as it goes.
  ogg = Ogg(2);
  auto clip = AudioClip::FromBytes(ogg.substr(0, ogg.size() * 3 / 4));
  EXPECT_TRUE(clip->LoadData());
}

// Long sounds are decoded piece by piece while they play. Against the same sound decoded whole, nothing may
// be missing.
TEST_F(ClipTest, StreamsFromAnywhereInAnyDirection) {
  std::string ogg = Ogg(6.3f);
  auto music = AudioClip::FromBytes(ogg);
  VorbisDecoder decoder(ogg);
  Sound negative;
  float** samples;
  while (int count = decoder.Read(4096, samples))
    for (int i = 0; i < count; ++i) {
      negative.push_back(-samples[0][i]);
      negative.push_back(-samples[1][i]);
    }
  ASSERT_EQ(negative.size(), 2u * music->Samples());
  Ref<AudioSource> sources[] = {Source(music), Source(AudioClip::FromSamples(negative, 2, 44100))};
  for (auto& source : sources) source->SetLoop(true);
  struct Way {
    float from, pitch;
    int frames;
  } ways[] = {{0, 1, 60}, {6, 1, 60}, {3.3f, 2.5f, 200}, {0.2f, -1.2f, 120}, {5, -0.4f, 30}};
  for (const Way& way : ways) {
    for (auto& source : sources) {
      source->SetPitch(way.pitch);
      source->SetTime(way.from);
      source->Play();
    }
    Frames(way.frames);
  }
  Heard heard = Finish();
  EXPECT_LT(Loudest(heard.left), 2e-4f);
  EXPECT_LT(Loudest(heard.right), 2e-4f);
}

}  // namespace
