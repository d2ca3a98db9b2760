// Named ranges of frames: what is shown when, and when they end.
#include "tests/engine/scene/WorldTest.h"
#include "toolkit/pictures/flipbooks/SpriteAnimsHelper.h"

using namespace engine;
using namespace Toolkit;

namespace {

// Keeps repeated frames too, so a test can tell a frame shown twice from one that was left alone.
struct Strip final : FrameShow {
  void ShowFrame(int frame) override {
    CurrentFrame = frame;
    shown.push_back(frame);
  }
  std::vector<int> shown;
};

struct SpriteAnimsHelperTest : WorldTest {
  void SetUp() override {
    WorldTest::SetUp();
    // The object sleeps while it is put together, so that the helper finds its list of animations
    // when it wakes.
    Ref<SceneObject> object = SceneObject::Create("Mouth");
    frames = object->Add<Strip>();
    object->SetActive(false);
    anims = object->Add<SpriteAnimsHelper>();
    // Bite is frames 3 to 7, both included, once at 16 a second. Chew is frames 0 to 9 in a loop
    // at 10 a second.
    anims->AtlasAnimations = {{"Bite", 3, 7, false, 16, {}}, {"Chew", 0, 9, true, 10, {}}};
    object->SetActive(true);
  }
  // Runs to the end of what plays.
  float Finish() {
    // The limit of 600 ends the wait if something loops or never stops.
    int count = 0;
    while (anims->isPlaying && ++count < 600) Frames(1);
    return static_cast<float>(count) * kFixedFrame;
  }
  Ref<Strip> frames;
  Ref<SpriteAnimsHelper> anims;
};

}  // namespace

TEST_F(SpriteAnimsHelperTest, TheLastFrameStaysForAWholeFrame) {
  EXPECT_EQ(anims->currentFrame, 0) << "the frame that was shown before stays at creation";
  frames->shown.clear();
  ASSERT_TRUE(anims->Play("Bite"));
  // Five frames at 16 a second take 0.3125 s to play, while GetLengthSeconds counts the four steps
  // between them: 4 / 16 = 0.25.
  EXPECT_NEAR(Finish(), 5 / 16.f, 2 * kFixedFrame);
  EXPECT_EQ(frames->shown, std::vector<int>({3, 4, 5, 6, 7, 7}));
  EXPECT_FLOAT_EQ(anims->GetLengthSeconds("Bite"), 0.25f);
  frames->shown.clear();
  // A start of -1 means the natural beginning, which is frame 7 when it runs backwards.
  anims->Play("Bite", -1, true);
  Finish();
  EXPECT_EQ(frames->shown, std::vector<int>({7, 6, 5, 4, 3, 3}));
}

TEST_F(SpriteAnimsHelperTest, ShowsSharesAndBeginsInTheMiddle) {
  anims->SetAnimation("Chew", false, false);
  // Half of the way from 0 to 9 is 4.5, which shows frame 4. The result is true when the share has
  // reached the end.
  EXPECT_FALSE(anims->ShowFramePercent(0.5f, true));
  EXPECT_EQ(anims->GetCurrentFrame(), 4);
  EXPECT_TRUE(anims->ShowFramePercent(1, false));
  EXPECT_EQ(anims->GetCurrentFrame(), 9);
  // Shares below 0 are held at the first frame.
  anims->ShowFramePercent(-3, true);
  EXPECT_EQ(anims->GetCurrentFrame(), 0);
  // The start is a frame of the whole strip, not a distance from the animation's first frame: 3 +
  // 5 would lie behind its end at 7.
  anims->Play("Bite", 5);
  EXPECT_EQ(anims->GetCurrentFrame(), 5);
  Finish();
  EXPECT_EQ(anims->GetCurrentFrame(), 7);
}

TEST_F(SpriteAnimsHelperTest, AnUnknownNameHidesTheObject) {
  EXPECT_FALSE(anims->Play("Yawn"));
  EXPECT_FALSE(anims->Owner().IsActive());
  EXPECT_EQ(anims->GetLengthSeconds("Yawn"), 0);
  EXPECT_TRUE(anims->Play("Chew"));
  Frames(60);  // a lap and more
  EXPECT_TRUE(anims->isPlaying);
}
