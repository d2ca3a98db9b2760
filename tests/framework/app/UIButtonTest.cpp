// Buttons in the corners of a canvas.
#include "framework/app/buttons/UIButton.h"
#include "tests/engine/scene/SetField.h"
#include "tests/engine/ui/UiTest.h"

using namespace engine;
using namespace VornaletApp;

namespace {

struct CornerButtonTest : UiTest {
  // The fields are written before the first frame runs, so the button is laid out with them from
  // the start.
  Ref<UIButton> New(Corner corner, int orderX = 0) {
    Ref<Image> image = NewImage("button", {0, 0, 10, 10});
    Ref<UIButton> button = image->Owner().Add<UIButton>();
    SetField(*button, "m_Corner", corner);
    SetField(*button, "m_OrderX", orderX);
    SetField(*button, "m_RelativeSize", 10.0f);
    SetField(*button, "m_RelativePadding", 2.0f);
    SetField(*button, "m_BackgroundImage", image);
    return button;
  }
  static std::string PlaceOf(const Ref<UIButton>& button) {
    Rect rect = RectTransform::Of(&button->Owner())->RectIn(*button->Owner().Parent());
    char text[80];
    // Moves the origin from the middle of an 800 by 600 canvas to its lower left corner.
    std::snprintf(text, sizeof(text), "%.0f %.0f %.0f", rect.x + 400, rect.y + 300, rect.width);
    return text;
  }
};

// The shorter side has 600 units: a size of 60 and gaps of 12.
TEST_F(CornerButtonTest, StandInRowsFromTheirCorner) {
  // One step in the row is a size and a gap: 12 + 60 + 12 = 84. From the top right, 800 - 12 - 60
  // = 728 and 600 - 12 - 60 = 528.
  Ref<UIButton> left = New(Corner::BottomLeft), second = New(Corner::BottomLeft, 1),
                right = New(Corner::TopRight);
  Frames(2);
  EXPECT_EQ(PlaceOf(left), "12 12 60");
  EXPECT_EQ(PlaceOf(second), "84 12 60");
  EXPECT_EQ(PlaceOf(right), "728 528 60");
}

TEST_F(CornerButtonTest, APressCountsOnceWhileItBounces) {
  Ref<UIButton> button = New(Corner::BottomLeft);
  auto counter = SceneObject::Create("counter");
  counter->SetActive(false);
  AuthoredEvent<> onClick;
  // A click switches the counter on, so after it is switched off by hand its state tells whether
  // the next press counted.
  onClick.Calls().push_back({counter, "SetActive", AuthoredArgument::kNumber, 1});
  SetField(*button, "m_OnClick", onClick);
  Frames(2);
  Press({40, 40});
  Lift({40, 40});
  EXPECT_TRUE(counter->ActiveSelf());
  Frames(3);
  EXPECT_GT(button->Owner().LocalScale().x, 1.02f);
  counter->SetActive(false);
  Press({40, 40});
  Lift({40, 40});
  EXPECT_FALSE(counter->ActiveSelf()) << "it still bounces";
  // Long enough for the bounce to end; the scale has to be exactly 1 again, and presses count once
  // more.
  Frames(20);
  EXPECT_EQ(button->Owner().LocalScale(), Vector3(1, 1, 1));
  Press({40, 40});
  Lift({40, 40});
  EXPECT_TRUE(counter->ActiveSelf());
  // Waits out this bounce too, so that the refusal below can only come from SetClickable.
  Frames(20);
  counter->SetActive(false);
  button->SetClickable(false);
  Press({40, 40});
  Lift({40, 40});
  EXPECT_FALSE(counter->ActiveSelf());
}

}  // namespace
