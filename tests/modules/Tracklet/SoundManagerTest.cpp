/*
 * Checks that the pool of sounds reuses what has ended, grows when all are busy and shrinks back
 * to five, and that picture suffixes and scales fit the screen. Frames have to run between the
 * steps, since only then do sounds end and become free.
 */
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "modules/Tracklet/game/Utils.h"
#include "modules/Tracklet/sounds/SoundManager.h"
#include "tests/engine/scene/WorldTest.h"

using namespace engine;
using namespace Tracklet;

struct SoundManagerTest : WorldTest {
  static Ref<AudioClip> Clip(const char* name) {
    Ref<AudioClip> clip = MakeAsset<AudioClip>();
    clip->SetName(name);
    return clip;
  }
};

TEST_F(SoundManagerTest, FreeSoundsArePlayedAgainAndMoreAreMadeWhenAllAreBusy) {
  Ref<So> all = SceneObject::Create("Sounds")->Add<So>();
  Ref<AudioClip> bell = Clip("bell"), horn = Clip("horn");
  Ref<Sound> first = all->playSound(bell), second = all->playSound(bell);
  EXPECT_FALSE(first == second) << "both are heard";
  Frames(20);
  EXPECT_TRUE(first->available);
  EXPECT_TRUE(all->playSound(horn)->OwnerName() == "horn");
  // Both were free, so the horn must have taken the second and left the first with its bell.
  EXPECT_TRUE(all->playSound(bell) == first) << "it has that sound already";
  for (int i = 0; i < 8; ++i) all->playSound(bell);
  EXPECT_GT(all->Owner().ChildCount(), 5);
  Frames(20);
  EXPECT_EQ(all->Owner().ChildCount(), 5) << "the others went with their sounds";
  // This static would otherwise still refer to a component of this test's world in the next one.
  So::und = nullptr;
}

TEST(Screens, PicturesAreNamedAfterTheScreensTheyAreFor) {
  EXPECT_EQ(Utils::SuffixFor(2048, 1536), "-hd2");
  EXPECT_EQ(Utils::SuffixFor(800, 400), "-hd");
  EXPECT_EQ(Utils::SuffixFor(480, 320), "");
  EXPECT_NEAR(Utils::ScaleFor(768), 1.1394f, 1e-4f);
}
