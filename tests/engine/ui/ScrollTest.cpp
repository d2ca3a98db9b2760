// Scroll views, sliders and toggles under a finger.
#include "engine/ui/ScrollRect.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "tests/engine/ui/UiTest.h"

using namespace engine;

namespace {

// The view is 400 high and its content 2000, hung from the top, which leaves 1600 units to scroll.
// The content's anchored y is 0 at the top and 1600 at the bottom; a finger moving up raises it.
class ScrollTest : public UiTest {
 protected:
  void SetUp() override {
    UiTest::SetUp();
    scroll = NewImage("scroll", {0, 0, 200, 400})->Owner().Add<ScrollRect>();
    scroll->SetHorizontal(false);
    Ref<RectTransform> content = RectTransform::Create("content", &scroll->Owner());
    content->SetAnchors({0, 1}, {1, 1});
    content->SetPivot({0.5f, 1});
    content->SetSizeDelta({0, 2000});
    content->SetAnchoredPosition({0, 0});
    scroll->SetContent(content);
    Frames(1);
  }
  float Position() const { return scroll->Content()->AnchoredPosition().y; }
  // Up by so much, in ten frames.
  void Fling(float way) {
    // Each touch runs a frame, so the finger covers a tenth of the way per frame, and the content
    // has to coast on with about that speed.
    Press({100, 200});
    for (int i = 1; i <= 10; ++i) Move({100, 200 + way * static_cast<float>(i) / 10});
    Lift({100, 200 + way});
  }
  Ref<ScrollRect> scroll;
};

TEST_F(ScrollTest, CoastsAndStops) {
  Fling(100);
  // The first step of the finger starts the drag without moving the content, which therefore
  // trails a little behind; hence the wide tolerance.
  EXPECT_NEAR(Position(), 100, 15);
  EXPECT_GT(scroll->Velocity().y, 300);
  float released = Position();
  Frames(30);
  float coasting = Position();
  EXPECT_GT(coasting, released + 50);
  Frames(300);
  float rest = Position();
  EXPECT_GT(rest, coasting);
  // The speed has to end at exactly 0 and not merely fade, or the position would still creep
  // during the next ten frames.
  EXPECT_EQ(scroll->Velocity(), Vector2(0, 0));
  Frames(10);
  EXPECT_EQ(Position(), rest);

  scroll->SetVelocity({0, 500});
  Frames(2);
  EXPECT_GT(Position(), rest + 10);
  Press({100, 200});  // a finger holds it
  float held = Position();
  Frames(10);
  EXPECT_EQ(Position(), held);
}

TEST_F(ScrollTest, SpringsBackFromItsEndsOrStaysWithinThem) {
  // Pulling down at the top drags the content 200 units past its end. Unrestricted it follows all
  // the way and stays, clamped it doesn't move, and elastic it follows for 86 of the 200 and
  // returns to 0.
  struct {
    MovementType type;
    float dragged, rest;
  } cases[] = {{MovementType::kElastic, -86, 0},
               {MovementType::kClamped, 0, 0},
               {MovementType::kUnrestricted, -200, -200}};
  for (const auto& c : cases) {
    scroll->SetMovement(c.type);
    // Without inertia, what moves the content after the lift is the pull back to its end and not
    // leftover speed.
    scroll->SetInertia(false);
    scroll->SetVerticalNormalizedPosition(1);
    Press({100, 310});
    Move({100, 300});
    Move({100, 200});
    Move({100, 100});  // it begins to follow at 300
    EXPECT_NEAR(Position(), c.dragged, 1);
    Lift({100, 100});
    Frames(120);
    EXPECT_NEAR(Position(), c.rest, 0.1f);
  }
}

TEST_F(ScrollTest, TellsItsPositionHoweverTheContentMoved) {
  int told = 0;
  Vector2 position;
  scroll->OnValueChanged.Add(Delegate<void(Vector2)>([&](Vector2 p) {
    ++told;
    position = p;
  }));
  EXPECT_EQ(scroll->VerticalNormalizedPosition(), 1);
  scroll->Content()->SetAnchoredPosition({0, 400});
  Frames(5);
  // Five frames ran but there was one call, as a position that stays isn't told again. The top
  // counts as 1, and 400 of 1600 is a quarter of the way down, hence 0.75.
  EXPECT_EQ(told, 1);
  EXPECT_FLOAT_EQ(position.y, 0.75f);
  scroll->SetVelocity({0, 1000});
  // The jump must drop the speed as well, or the next frame would carry the content on from 800.
  scroll->SetVerticalNormalizedPosition(0.5f);
  EXPECT_EQ(Position(), 800);
  EXPECT_EQ(scroll->Velocity().y, 0);
  scroll->Content()->SetSizeDelta({0, 100});  // fits whole: it goes back to the top
  Frames(200);
  EXPECT_NEAR(Position(), 0, 0.1f);
  // A content of 100 in a view of 400 leaves no range to measure a position in; the answer is then
  // 1, the top.
  EXPECT_EQ(scroll->VerticalNormalizedPosition(), 1);
}

TEST_F(ScrollTest, AScrollbarAndItsViewFollowEachOther) {
  auto bar = NewImage("bar", {300, 0, 20, 400})->Owner().Add<Scrollbar>();
  auto handle = NewImage("handle", {0, 0, 20, 20}, {1, 1, 1, 1}, &bar->Owner());
  handle->GetRectTransform().Fill();
  bar->SetHandleRect(&handle->GetRectTransform());
  bar->SetDirection(SlideDirection::kBottomToTop);
  scroll->SetVerticalScrollbar(bar);
  scroll->SetVerticalNormalizedPosition(0.75f);
  Frames(1);
  // The view shows 400 of 2000, so the handle takes 80 of the bar's 400 and has 320 left to move
  // in. At 0.75 its lower end is at 240.
  EXPECT_FLOAT_EQ(bar->Size(), 0.2f);
  EXPECT_FLOAT_EQ(bar->Value(), 0.75f);
  EXPECT_NEAR(handle->GetRectTransform().WorldCorners()[0].y, 240, 0.01f);
  // Gripped 10 above its lower end, the handle goes down by 160 to 80, a quarter of its way. That
  // leaves the content three quarters of 1600 from the top.
  Press({310, 250});
  Move({310, 90});
  EXPECT_NEAR(Position(), 1200, 1);  // the finger keeps its grip: 160 of the 320 free pixels
  Lift({310, 90});
  // Once it is detached, the bar may no longer steer the view.
  scroll->SetVerticalScrollbar(nullptr);
  bar->SetValue(1);
  EXPECT_NEAR(Position(), 1200, 1);
}

TEST_F(ScrollTest, ASliderGoesToTheFinger) {
  auto slider = NewImage("slider", {300, 500, 200, 20})->Owner().Add<Slider>();
  auto fill = NewImage("fill", {0, 0, 0, 0}, {1, 0, 0, 1}, &slider->Owner());
  fill->GetRectTransform().Fill();
  slider->SetFillRect(&fill->GetRectTransform());
  slider->SetMaxValue(10);
  std::string told;
  slider->OnValueChanged.Add(
      Delegate<void(float)>([&](float v) { told += std::to_string(static_cast<int>(v * 10)) + " "; }));
  // The slider runs from x = 300 to 500 for 0 to 10: 350 gives 2.5, 401 gives 5.05, which times
  // ten is cut to 50, and 900 is held at 10. The lift changes nothing, so it isn't told.
  Press({350, 510});
  Move({401, 510});
  Move({900, 510});
  Lift({900, 510});
  EXPECT_EQ(told, "25 50 100 ");
  slider->SetDirection(SlideDirection::kRightToLeft);
  slider->SetWholeNumbers(true);
  // Counted from the right, 500 - 352 = 148 of 200 make 7.4, which becomes 7, and the fill takes
  // 0.7 of 200.
  Tap({352, 510});
  EXPECT_EQ(slider->Value(), 7);
  EXPECT_FLOAT_EQ(fill->GetRectTransform().Width(), 140);
}

TEST_F(ScrollTest, OneToggleOfAGroupIsOn) {
  auto group = canvas->Owner().Add<ToggleGroup>();
  std::vector<Ref<Toggle>> toggles;
  for (int i = 0; i < 3; ++i) {
    toggles.push_back(NewImage("toggle", {300 + i * 50.0f, 0, 40, 40})->Owner().Add<Toggle>());
    toggles[i]->SetGroup(group);
  }
  auto on = [&] {
    // The bool is the index into the literal: false picks the 0, true the 1.
    return std::string() + "01"[toggles[0]->IsOn()] + "01"[toggles[1]->IsOn()] + "01"[toggles[2]->IsOn()];
  };
  EXPECT_EQ(on(), "000");
  // The last pair taps the toggle that is already on, which must stay on while the group doesn't
  // allow switching off. The toggles are 50 apart, and 320 is the middle of the first.
  for (auto [tapped, expected] :
       {std::pair(2, "001"), std::pair(0, "100"), std::pair(1, "010"), std::pair(1, "010")}) {
    Tap({320 + 50.0f * static_cast<float>(tapped), 20});
    EXPECT_EQ(on(), expected);
  }
  group->SetAllowSwitchOff(true);
  Tap({370, 20});
  EXPECT_EQ(on(), "000");
}

}  // namespace
