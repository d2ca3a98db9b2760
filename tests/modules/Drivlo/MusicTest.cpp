// What the music plays next.
#include <set>

#include "engine/audio/AudioClip.h"
#include "modules/Drivlo/sounds/MusicPlayer.h"
#include "tests/engine/scene/WorldTest.h"

using namespace engine;
using namespace Drivlo;

struct MusicTest : WorldTest {};

// After introModeIsActive goes off, a round is the theme and then four loops out of randomLoops.
// Rounds 3, 6 and 9 have the introLoop in front of the theme, so the twelve rounds take 12 * 5 + 3
// = 63 calls.
TEST_F(MusicTest, TheThemeComesBackAfterFourLoopsThatDoNotRepeat) {
  MusicPlayer8bars music;
  music.introLoop = MakeAsset<AudioClip>();
  music.mainTheme = MakeAsset<AudioClip>();
  for (int i = 0; i < 4; ++i) music.randomLoops.push_back(MakeAsset<AudioClip>());
  for (int i = 0; i < 3; ++i) EXPECT_EQ(music.getAvailableLoop(), music.introLoop) << "in the menu";
  music.introModeIsActive = false;
  MusicPlayer8bars::Clip last;
  for (int round = 0; round < 12; ++round) {
    if (round % 3 == 0 && round > 0) {
      EXPECT_EQ(music.getAvailableLoop(), music.introLoop) << round;
    }
    EXPECT_EQ(music.getAvailableLoop(), music.mainTheme) << round;
    for (int i = 0; i < 4; ++i) {
      MusicPlayer8bars::Clip next = music.getAvailableLoop();
      // Only neighbours must differ: A, B, A, B would pass. Since last outlives the round, the
      // first loop after the theme is also held against the one before it.
      EXPECT_NE(next, last) << round;
      EXPECT_NE(std::find(music.randomLoops.begin(), music.randomLoops.end(), next), music.randomLoops.end())
          << round;
      last = next;
    }
  }
}

TEST_F(MusicTest, ALoopThatGoesOnIsFollowedByItsOwnContinuation) {
  MusicPlayer8bars music;
  music.introModeIsActive = false;
  music.introLoop = MakeAsset<AudioClip>();
  music.mainTheme = MakeAsset<AudioClip>();
  for (int i = 0; i < 3; ++i) music.randomLoops.push_back(MakeAsset<AudioClip>());
  Continuation one{music.randomLoops[1], MakeAsset<AudioClip>()};
  music.continuations = {one};
  int followed = 0;
  MusicPlayer8bars::Clip last;
  for (int i = 0; i < 200; ++i) {
    MusicPlayer8bars::Clip next = music.getAvailableLoop();
    // When the theme or the introLoop comes right after one.after, the continuation is dropped and
    // not played later: last is then the theme, and the other branch refuses one.next.
    if (last == one.after && next != music.mainTheme && next != music.introLoop) {
      EXPECT_EQ(next, one.next) << i;
      ++followed;
    } else {
      EXPECT_NE(next, one.next) << i;
    }
    last = next;
  }
  // Without this the test would also pass if randomLoops[1] never came up.
  EXPECT_GT(followed, 10);
}
