// Canvas layouts that fit themselves to the screen.
#include "engine/device/Screen.h"
#include "framework/pictures/canvas/MinimumPaddingContentScalar.h"
#include "framework/pictures/canvas/SafeAreaCanvasResizer.h"
#include "framework/pictures/spare/CanvasExtentions.h"
#include "framework/pictures/spare/LayoutGroupAnimationBehaviour.h"
#include "tests/engine/scene/SetField.h"
#include "tests/engine/ui/UiTest.h"

using namespace engine;
using namespace MirelUI;

namespace {

struct FittingTest : UiTest {
  void TearDown() override {
    // The insets are static state of the screen, so they would carry over into the next test if
    // they stayed.
    Screen::Reset();
    UiTest::TearDown();
  }
};

TEST_F(FittingTest, APanelStaysClearOfTheNotch) {
  Ref<RectTransform> panel = Box("panel", &canvas->Owner(), {0, 0, 800, 600});
  panel->SetAnchors({0.25f, 0}, {0.75f, 1});
  auto resizer = panel->Owner().Add<SafeAreaCanvasResizer>();
  SetField(*resizer, "m_RootRectTransform", panel);
  Screen::SetInsets(80, 0, 40, 60);
  Frames(1);
  // On the 800 by 600 screen the insets become shares of its size: 80 / 800 = 0.1 on the left, 1 -
  // 40 / 800 = 0.95 on the right and 1 - 60 / 600 = 0.9 at the top.
  EXPECT_EQ(panel->AnchorMin(), Vector2(0.1f, 0));
  EXPECT_EQ(panel->AnchorMax(), Vector2(0.95f, 0.9f));
  // The resizer has to remember the anchors from before it changed them, as these are what comes
  // back.
  resizer->ResetRootToNotUseSafeArea();
  EXPECT_EQ(panel->AnchorMin(), Vector2(0.25f, 0));
  EXPECT_EQ(panel->AnchorMax(), Vector2(0.75f, 1));
}

TEST_F(FittingTest, ContentShrinksToKeepRoomAtItsSides) {
  // The content is 800 by 400 and keeps 40 free on either side. In 700 that leaves 620, and the
  // height follows to 310; in 1000 there is room enough, so it isn't enlarged; in 50 the result
  // stops at 0 instead of going negative.
  for (auto [room, width, height] :
       {std::tuple(700.0f, 620.0f, 310.0f), {1000.0f, 800.0f, 400.0f}, {50.0f, 0.0f, 0.0f}}) {
    Ref<RectTransform> parent = Box("parent", &canvas->Owner(), {0, 0, room, 500});
    Ref<RectTransform> content = Box("content", &parent->Owner(), {0, 0, 800, 400});
    content->Owner().Add<MinimumPaddingContentScalar>();
    Frames(1);
    EXPECT_EQ(content->SizeDelta(), Vector2(width, height)) << "in " << room;
  }
}

TEST_F(FittingTest, ARowMovesApartNowAndThen) {
  auto row = Box("row", &canvas->Owner(), {0, 0, 500, 100})->Owner().Add<HorizontalLayoutGroup>();
  row->SetSpacing(20);
  auto bounce = row->Owner().Add<LayoutGroupAnimationBehaviour>();
  SetField(*bounce, "m_AnimationCurve", Curve("0:0 0.5:1 1:0"));
  // The curve peaks halfway, where the spacing is 10 above its own 20. The second round shows that
  // the wait starts again and that the bounces don't add up.
  for (int round = 0; round < 2; ++round) {
    Frames(355);
    EXPECT_EQ(row->Spacing(), 20);
    Frames(35);
    EXPECT_NEAR(row->Spacing(), 30, 0.5f);
    Frames(32);
    EXPECT_EQ(row->Spacing(), 20);
  }
}

TEST_F(FittingTest, KnowsWhatARectangleCoversOfTheScreen) {
  Ref<RectTransform> lower = Box("lower", &canvas->Owner(), {0, 0, 800, 300});
  Frames(1);
  // The result counts y from the top: a box 300 high at the bottom of 600 begins at 300.
  EXPECT_EQ(CanvasExtentions::GetScreenRect(*canvas, *lower), (Rect{0, 300, 800, 300}));
}

}  // namespace
