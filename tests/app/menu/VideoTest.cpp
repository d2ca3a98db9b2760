// A preview's video under its still image.
#include "app/menu/effects/VideoPlayerController.h"
#include "engine/render/Display.h"
#include "engine/ui/RectTransform.h"
#include "tests/engine/content/ContentTest.h"
#include "tests/engine/scene/SetField.h"
#include "tests/engine/video/TestVideo.h"

using namespace VornaletBundle;

namespace {

// Builds an inactive preview with a looping player, a raw image for the video and a still image,
// and then switches it on to watch the still give way. The tests write the controller's private
// fields while the preview is off, step frames, and read the still's alpha to see how far the
// cover has gone. Both tests share this one scene, built anew for each. The display is opened
// after the content fixture and closed after that fixture's teardown.
struct VideoTest : ContentTest {
  void SetUp() override {
    ContentTest::SetUp();
    ASSERT_TRUE(Display::Open({.width = 8, .height = 8, .headless = true}));
    preview = SceneObject::Create("preview");
    preview->SetActive(false);
    player = preview->Add<VideoPlayer>();
    player->SetLoop(true);
    raw = RectTransform::Create("video", preview.Get())->Owner().Add<RawImage>();
    raw->GetRectTransform().SetSize({60.5f, 60});
    still = RectTransform::Create("still", preview.Get())->Owner().Add<Image>();
    controller = preview->Add<VideoPlayerController>();
    SetField(*controller, "m_StillImage", still);
  }
  void TearDown() override {
    ContentTest::TearDown();
    Display::Close();
  }
  float StillAlpha() const { return still->GetColor().a; }

  Ref<SceneObject> preview;
  Ref<VideoPlayer> player;
  Ref<RawImage> raw;
  Ref<Image> still;
  Ref<VideoPlayerController> controller;
};

TEST_F(VideoTest, IsLoadedUnderItsStillImage) {
  Source("Resources/Clip.webm", TestVideo().Bytes());
  Source("Resources/Rule.asset", "class: HourRule");
  Source("Resources/ResourceMap.asset",
         "class: ResourceMap\nvalues:\n"
         "  - {AssetPath: Assets/Clip, Guid: clip, ResourcePath: Clip}\n"
         "  - {AssetPath: Assets/Rule, Guid: rule, ResourcePath: Rule}\n");
  PackAndOpen();
  SetField(*controller, "m_VideoResourceGuid", std::string("rule"));
  preview->SetActive(true);
  Frames(30);
  EXPECT_FALSE(player->IsPlaying());
  EXPECT_EQ(StillAlpha(), 1) << "a rule is no video";

  preview->SetActive(false);
  SetField(*controller, "m_VideoResourceGuid", std::string("clip"));
  preview->SetActive(true);
  // With game time stopped, the still must fade all the same, so the fade can't depend on scaled
  // time. The scale is global and is set back to 1 at the end.
  Time::SetTimeScale(0);
  // How many frames the clip needs to start isn't fixed, so this waits up to 100, and the still
  // has to stay opaque in each frame before playback.
  for (int i = 0; i < 100 && !player->IsPlaying(); ++i) {
    EXPECT_EQ(StillAlpha(), 1);
    Frames(1);
  }
  ASSERT_TRUE(player->IsPlaying());
  EXPECT_EQ(controller->VideoAspectRatio(), 2);
  Frames(7);
  EXPECT_NEAR(StillAlpha(), 0.5f, 0.1f);
  Frames(10);
  EXPECT_EQ(StillAlpha(), 0);
  EXPECT_EQ(raw->GetTexture(), player->Target());
  EXPECT_EQ(player->Target()->Width(), 60);
  EXPECT_GT(player->Target()->ReadPixel(1, 30).g, 5) << "it covers the image";

  // The clip is twice as wide as high. This frame is three times as wide as high, so fitting the
  // width gives a picture of 90 by 45 that still covers it; the nearly square one before needed
  // the height.
  raw->GetRectTransform().SetSize({90, 30});
  Frames(2);
  EXPECT_EQ(player->Target()->Width(), 90);
  EXPECT_EQ(player->Fit(), VideoFit::kWidth);
  preview->SetActive(false);
  preview->SetActive(true);
  EXPECT_EQ(StillAlpha(), 0) << "it is ready already";
  Time::SetTimeScale(1);
}

TEST_F(VideoTest, OneOfTheSceneUncoversItselfToo) {
  player->SetClip(VideoClip::FromBytes(TestVideo().Bytes()));
  preview->SetActive(true);
  EXPECT_TRUE(player->IsPlaying());
  EXPECT_EQ(StillAlpha(), 1);
  Frames(20);
  EXPECT_EQ(StillAlpha(), 0);
  // The controller gives up the target along with itself, so neither the player nor the raw image
  // may still hold a texture.
  DestroyNow(controller);
  EXPECT_FALSE(player->Target() || raw->GetTexture());
}

}  // namespace
