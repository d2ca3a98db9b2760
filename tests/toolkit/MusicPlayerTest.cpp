/*
 * Fades songs into each other and switches music off in the preferences, checking volumes and
 * times of the playing sources. A song is looked up by its clip, and the lookup gives null once
 * its fade-out is over.
 */
#include "engine/device/Preferences.h"
#include "tests/engine/audio/AudioTest.h"
#include "toolkit/sound/MusicPlayer.h"
#include "toolkit/visit/Visit.h"

using namespace engine;
using namespace Toolkit;

namespace {

class MusicPlayerTest : public AudioTest {
 protected:
  void SetUp() override {
    AudioTest::SetUp();
    Preferences::SetInt("vlm_music_enabled", 1);
    music = SceneObject::Create("music")->Add<MusicPlayer>();
    Frames(1);
  }
  void TearDown() override {
    Visit::End();
    AudioTest::TearDown();
  }
  // Makes a new clip on each call, so two songs that sound alike are still told apart by the
  // player.
  static Ref<AudioClip> Song() { return Clip(Tone(440, 2)); }
  Ref<MusicPlayer> music;
};

TEST_F(MusicPlayerTest, ASongGoesOverIntoTheNextWhereItIs) {
  Ref<AudioClip> day = Song(), night = Song();
  music->CrossFadeTo(day, 0.1f);
  Frames(30);
  EXPECT_NEAR(music->GetMusicLoopWithAudioClip(day)->source->Volume(), 1, 0.01f);
  float time = music->GetMusicTime();
  music->CrossFadeTo(night, 0.2f, true);
  // The last argument, true, lets the new song begin at the time the old one has reached.
  EXPECT_NEAR(music->GetMusicLoopWithAudioClip(night)->source->Time(), time, 0.1f);
  Frames(6);
  EXPECT_LT(music->GetMusicLoopWithAudioClip(day)->source->Volume(), 0.5f);
  // 18 frames are 0.3 s in all, beyond the fade of 0.2 s.
  Frames(12);
  EXPECT_EQ(music->GetMusicLoopWithAudioClip(day), nullptr) << "its source is free again";
  EXPECT_NEAR(music->GetMusicLoopWithAudioClip(night)->source->Volume(), 1, 0.01f);
}

TEST_F(MusicPlayerTest, ParentsMayChangeTheirMindDuringAPause) {
  Ref<AudioClip> song = Song();
  music->CrossFadeTo(song, 0.1f);
  Frames(10);
  Preferences::SetInt("vlm_music_enabled", 0);
  // The changed preference takes effect through the pause and the return from it. The song is then
  // silenced, not stopped.
  World::SendPause(true);
  World::SendPause(false);
  Frames(2);
  EXPECT_LT(music->GetMusicLoopWithAudioClip(song)->source->Volume(), 0.01f);
  EXPECT_TRUE(music->IsPlaying()) << "unheard, so that layers stay together";
  Preferences::SetInt("vlm_music_enabled", 1);
}

}  // namespace
