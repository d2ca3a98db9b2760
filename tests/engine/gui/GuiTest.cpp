// What controls tell their callers, and where they stand.
#include <functional>

#include "engine/gui/Gui.h"
#include "engine/render/Display.h"
#include "engine/render/Graphics.h"
#include "tests/engine/scene/WorldTest.h"

using namespace engine;

namespace {

// Runs the test's own lambda from OnGui, so each test writes its controls as a small panel. OnGui
// calls `draw` unchecked and an empty std::function throws, which is why Show fills it before the
// first frame.
struct Panel : Component {
  void OnGui() override { draw(); }
  std::function<void()> draw;
};

class GuiTest : public WorldTest {
 protected:
  static constexpr int kWidth = 400, kHeight = 300;
  static void SetUpTestSuite() {
    ASSERT_TRUE(Display::Open({.width = kWidth, .height = kHeight, .headless = true}));
    StartRendering();
    StartGui();
  }
  static void TearDownTestSuite() { Display::Close(); }
  void SetUp() override {
    WorldTest::SetUp();
    InputEvents::Reset();
  }

  // The lambda stays with the panel after this returns and runs again in later frames, so the
  // locals it captures by reference have to outlive those frames.
  static Ref<Panel> Show(std::function<void()> draw) {
    auto panel = SceneObject::Create("panel")->Add<Panel>();
    panel->draw = std::move(draw);
    Frames(1);
    return panel;
  }
  // Places count from the top left, as the GUI's do.
  static void Finger(TouchPhase phase, float x, float y) {
    // Input counts y from the bottom, so a place 20 from the top goes in as 280. Each event gets a
    // frame of its own.
    InputEvents::Touch(0, phase, {x, kHeight - y});
    Frames(1);
  }
  static void Tap(float x, float y) {
    Finger(TouchPhase::kBegan, x, y);
    Finger(TouchPhase::kEnded, x, y);
  }
  static void Drag(Vector2 from, Vector2 to) {
    Finger(TouchPhase::kBegan, from.x, from.y);
    Finger(TouchPhase::kMoved, to.x, to.y);
    Finger(TouchPhase::kEnded, to.x, to.y);
  }
};

TEST_F(GuiTest, AButtonIsPressedOnceWhenTheFingerLiftsOnIt) {
  int pressed = 0, hidden = 0, disabled = 0;
  Show([&] {
    pressed += Gui::Button({10, 10, 50, 20}, "a");
    // Both settings apply to the controls after them. The first button still has to answer the tap
    // below, so neither may carry over into the next pass.
    Gui::tint = Color::Clear();
    hidden += Gui::Button({10, 50, 50, 20}, "b");
    Gui::enabled = false;
    disabled += Gui::Button({10, 90, 50, 20}, "c");
  });
  Tap(20, 20);
  EXPECT_EQ(pressed, 1);
  // Pressing inside and lifting outside is no press, nor is the reverse: the button ends at x =
  // 60.
  Drag({20, 20}, {200, 20});
  Drag({200, 20}, {20, 20});
  EXPECT_EQ(pressed, 1);
  Tap(20, 60);
  EXPECT_EQ(hidden, 1) << "what can't be seen still takes fingers";
  Tap(20, 100);
  EXPECT_EQ(disabled, 0);
  Finger(TouchPhase::kBegan, 20, 20);
  EXPECT_TRUE(Gui::IsControlActive());
  Finger(TouchPhase::kCancelled, 20, 20);
  EXPECT_EQ(pressed, 1);
  EXPECT_FALSE(Gui::IsControlActive());
}

TEST_F(GuiTest, ARepeatButtonSaysInEachPictureThatItIsHeld) {
  int held = 0;
  Show([&] {
    // OnGui runs for more than one kind of event, so the count is taken at the repaint to get one
    // for each frame.
    held += Gui::RepeatButton({0, 0, 50, 50}, "", &GuiStyle::None()) && Gui::Event() == GuiEvent::kRepaint;
  });
  Finger(TouchPhase::kBegan, 20, 20);
  // The touch's own frame and these nine make ten.
  Frames(9);
  EXPECT_EQ(held, 10);
  // x = 100 lies off the button, so the frame in which the finger is still down must not count
  // either.
  Finger(TouchPhase::kMoved, 100, 20);
  Finger(TouchPhase::kEnded, 100, 20);
  Frames(3);
  EXPECT_EQ(held, 10);
}

TEST_F(GuiTest, TheLayoutSharesTheRoom) {
  std::vector<Rect> places;
  auto note = [&] {
    if (Gui::Event() == GuiEvent::kRepaint) places.push_back(Gui::LastRect());
  };
  GuiStyle plain;
  plain.fontSize = 16;  // lines of 20 points
  GuiStyle wrapped = plain;
  wrapped.wordWrap = true;
  Show([&] {
    Gui::BeginArea({50, 40, 200, 250});
    Gui::BeginHorizontal();
    // The row is 200 wide: "a" takes its fixed 30, and "b" and "c" share the other 170. "c" makes
    // the row 50 high, so the labels of 20 start at (50 - 20) / 2 = 15.
    Gui::Label("a", {.width = 30}, &plain);
    note();
    Gui::Label("b", {}, &plain);
    note();
    Gui::Label("c", {.height = 50}, &plain);
    note();
    Gui::EndHorizontal();
    Gui::BeginHorizontal();
    // Takes the 180 points that "d" leaves, which pushes it to the right edge.
    Gui::FlexibleSpace();
    Gui::Label("d", {.width = 20}, &plain);
    note();
    Gui::EndHorizontal();
    // Wraps into two lines of 20, so it ends at 70 + 40 = 110; with the space of 7 the next label
    // starts at 117.
    Gui::Label("word word word word word word word word", {}, &wrapped);
    note();
    Gui::Space(7);
    Gui::Label("e", {.maxWidth = 60}, &plain);
    note();
    Gui::EndArea();
  });
  // An assertion, because the lines below index up to places[5].
  ASSERT_EQ(places.size(), 6u);
  auto near = [](const Rect& a, const Rect& b) {
    EXPECT_NEAR(a.x, b.x, 0.01f);
    EXPECT_NEAR(a.y, b.y, 0.01f);
    EXPECT_NEAR(a.width, b.width, 0.01f);
    EXPECT_NEAR(a.height, b.height, 0.01f);
  };
  float b = places[1].width, c = places[2].width;
  near(places[0], {0, 15, 30, 20});  // in the middle of its row
  near(places[1], {30, 15, b, 20});
  near(places[2], {30 + b, 0, c, 50});
  EXPECT_NEAR(b + c, 170, 0.01f);
  near(places[3], {180, 50, 20, 20});
  near(places[4], {0, 70, 200, 40});
  near(places[5], {0, 117, 60, 20});
}

TEST_F(GuiTest, AWindowLiesOverTheRestAndCanBeDragged) {
  int under = 0, inside = 0;
  Rect window{100, 100, 120, 80};
  Show([&] {
    under += Gui::Button({0, 0, 400, 300}, "under");
    // The moved rectangle comes back as the result. Without storing it the window would return to
    // its old place in the next pass.
    window = Gui::Window(5, window, "Window", [&] {
      inside += Gui::Button({10, 30, 40, 20}, "in");
      Gui::DragWindow();
    });
  });
  // This is (20, 40) within the window, on the inner button. The large button lies under the same
  // point and must not hear of it.
  Tap(120, 140);
  EXPECT_EQ(inside, 1);
  EXPECT_EQ(under, 0);
  // Moves by (30, -20), from a point beside the inner button.
  Drag({200, 110}, {230, 90});
  Frames(1);
  EXPECT_EQ(window.x, 130);
  EXPECT_EQ(window.y, 80);
  Tap(150, 120);
  EXPECT_EQ(inside, 2);
  // The window covered this point before the drag; now it starts at x = 130, so the tap reaches
  // the button below.
  Tap(110, 170);
  EXPECT_EQ(under, 1);
}

TEST_F(GuiTest, AScrollViewMovesWhatItHolds) {
  Vector2 scroll;
  std::string pressed;
  Show([&] {
    Gui::BeginArea({0, 0, 200, 100});
    scroll = Gui::BeginScroll(scroll);
    for (int i = 0; i < 10; ++i)
      if (Gui::Button(std::to_string(i), {.height = 30}, &GuiStyle::None())) pressed += std::to_string(i);
    Gui::EndScroll();
    Gui::EndArea();
  });
  // The wheel acts on what lies under the mouse, so the mouse has to be over the area first.
  InputEvents::MouseMoved({50, kHeight - 50});
  InputEvents::Scroll({0, -1});
  Frames(2);
  EXPECT_EQ(scroll.y, 40);
  // 50 + 40 scrolled points make 90, where row 3 begins.
  Tap(50, 50);
  Tap(50, 130);  // cut off
  EXPECT_EQ(pressed, "3");
  // Pulls the bar at the right edge to the bottom. The scroll stops at 300 - 100 = 200.
  Drag({195, 20}, {195, 99});
  Frames(1);
  EXPECT_EQ(scroll.y, 200) << "ten times 30 points in 100";
}

TEST_F(GuiTest, FieldsTakeWhatIsTyped) {
  std::string name = "ab", other = "x";
  float value = 2;
  bool on = false;
  int chosen = 0;
  Show([&] {
    name = Gui::TextField({10, 10, 100, 24}, name);
    other = Gui::TextField({10, 40, 100, 24}, other);
    value = Gui::Slider({10, 70, 116, 16}, value, 0, 10);
    on = Gui::Toggle({10, 100, 100, 20}, on, "on");
    chosen = Gui::SelectionGrid({10, 130, 100, 40}, chosen, {"a", "b", "c"}, 2);
  });
  EXPECT_EQ(value, 2) << "untouched values stay exactly";
  Tap(100, 20);
  InputEvents::Text("ç");
  Frames(1);
  EXPECT_EQ(name, "abç");
  // One stroke has to remove the whole "ç", two bytes in UTF-8; the second, a repeat, removes the
  // "b".
  InputEvents::KeyDown(Key::kBackspace);
  InputEvents::KeyDown(Key::kBackspace, true);
  Frames(1);
  EXPECT_EQ(name, "a");
  Tap(100, 50);
  InputEvents::Text("y");
  Frames(1);
  EXPECT_EQ(name + other, "axy");
  // 68 is the middle of the slider, 10 + 116 / 2, and so half of 0 to 10.
  Tap(68, 78);
  EXPECT_NEAR(value, 5, 0.01f);
  Tap(20, 110);
  EXPECT_TRUE(on);
  // Two columns give rows of 20 points, so this is the second row's first cell: index 2.
  Tap(20, 160);
  EXPECT_EQ(chosen, 2);
}

TEST_F(GuiTest, ScalesWhatItDrawsAndWhatItHears) {
  int pressed = 0;
  Show([&] {
    Gui::SetScale(2);
    // At scale 2 this covers 100 to 140 on the screen, with the tap at its centre.
    pressed += Gui::Button({50, 50, 20, 20}, "");
    Gui::Picture({100, 100, 20, 20}, nullptr);
  });
  Tap(120, 120);
  EXPECT_EQ(pressed, 1);
  Ref<Texture> screen = Graphics::CaptureScreen();
  // The picture covers 200 to 240 on the screen and is white without a texture. 198 is just left
  // of it.
  EXPECT_EQ(screen->Pixel(220, kHeight - 220), Color32(255, 255, 255));
  EXPECT_NE(screen->Pixel(198, kHeight - 220), Color32(255, 255, 255));
}

TEST_F(GuiTest, ABrokenPanelHarmsNobodyElse) {
  int shown = 0;
  bool more = false;
  Show([&] {
    Gui::BeginArea({0, 0, 100, 100});
    // Leaves the area open on purpose: the next panel must still get its own layout and its taps.
    throw std::runtime_error("broken panel");
  });
  Show([&] {
    // What a press adds has no room until the next pass.
    if (Gui::Button({0, 0, 50, 50}, "more")) more = true;
    if (more) {
      Gui::BeginVertical();
      Gui::Label("new");
      Gui::EndVertical();
    }
    ++shown;
  });
  Logged();
  Tap(20, 20);
  EXPECT_TRUE(more);
  EXPECT_GT(shown, 0);
  EXPECT_NE(Logged().find("broken panel"), std::string::npos);
}

}  // namespace
