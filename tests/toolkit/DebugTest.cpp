// The developers' panels, as they are drawn and touched.
#include "engine/gui/Gui.h"
#include "engine/render/Display.h"
#include "engine/render/Graphics.h"
#include "tests/engine/render/RenderTest.h"
#include "toolkit/debug/DebugDraw.h"
#include "toolkit/debug/DebugGUI.h"
#include "toolkit/debug/FPSCounter.h"
#include "toolkit/debug/ImGUI.h"
#include "toolkit/debug/LogViewer.h"

using namespace engine;
using namespace Toolkit;

// Shows debug panels, a log viewer and debug lines in a headless window of 800 by 600 and checks
// what touches and elapsed time do to them. Controls come about in two ways: they are registered
// once with a callback, or a component asks ImGUI for them in each of its frames and gets the
// answer as a return value. Touch() presses at fixed pixels, so the tests depend on the panel's
// layout and on the order in which controls are added. The line test stands on RenderTest instead
// and reads pixels back.
enum class Weather { Sun, Rain, Snow };

class DebugTest : public WorldTest {
 protected:
  static void SetUpTestSuite() {
    ASSERT_TRUE(Display::Open({.width = 800, .height = 600, .headless = true}));
    StartRendering();
  }
  static void TearDownTestSuite() { Display::Close(); }
  void SetUp() override {
    WorldTest::SetUp();
    InputEvents::Reset();
  }
  // From the top left, as panels count.
  static void Touch(float x, float y) {
    // Touch input counts y from the bottom, so a panel position of 50 becomes 550. The frames
    // after each phase let the panel see the press and the lift separately.
    InputEvents::Touch(0, TouchPhase::kBegan, {x, 600 - y});
    Frames(2);
    InputEvents::Touch(0, TouchPhase::kEnded, {x, 600 - y});
    Frames(2);
  }
};

TEST_F(DebugTest, WhatIsRegisteredCanBeSwitched) {
  auto panel = SceneObject::Create("panel")->Add<DebugGUI>();
  std::string told;
  panel->Button("Reload", [&told] { told += "reload "; });
  panel->Toggle(
      "Shadows", [&told](bool on) { told += on ? "on " : "off "; }, true);
  panel->Dropdown<Weather>(
      "Weather", [&told](Weather w) { told += NameOf(w) + " "; }, Weather::Sun, "World");
  panel->Slider(
      "Wind", 0, 10, [&told](float wind) { told += std::to_string(RoundToInt(wind)) + " "; }, 5, "World");
  Frames(3);
  panel->Show(true);
  Frames(3);
  // Neither registering a control nor drawing it with its first value calls the callback.
  EXPECT_EQ(told, "");
  Touch(300, 50);
  Touch(228, 77);
  Touch(228, 77);
  Touch(600, 75);
  Touch(645, 154);
  // The shadows start on, so two touches give off and then on. One touch on the list goes from Sun
  // to the next entry, and the touch on the slider sets its upper end, 10.
  EXPECT_EQ(told, "reload off on Rain 10 ");
}

struct Train : Component {
  void OnFrame() override {
    // Button() is true only when it was pressed, so adding its result counts the presses.
    if (hasWhistle) whistled += ImGUI::Button("Whistle");
    lamp = ImGUI::Toggle("Lamp", lamp);
  }
  bool hasWhistle = true, lamp = false;
  int whistled = 0;
};

TEST_F(DebugTest, WhatIsAskedForInEachFrameCanBeSwitched) {
  auto panel = SceneObject::Create("panel")->Add<DebugGUI>();
  auto train = SceneObject::Create("train")->Add<Train>();
  Frames(3);
  panel->Show(true);
  Frames(3);
  Touch(300, 50);
  Touch(228, 77);
  EXPECT_EQ(train->whistled, 1);
  EXPECT_TRUE(train->lamp);
  // Without the whistle the lamp is the first control and moves up from 77 to 50, where the next
  // touch finds it.
  train->lamp = train->hasWhistle = false;
  Frames(3);
  Touch(228, 50);
  EXPECT_TRUE(train->lamp) << "it stands where the whistle was";
}

TEST_F(DebugTest, TheLogIsHeardByOthersToo) {
  auto log = SceneObject::Create("log")->Add<LogViewer>();
  SceneObject::Create("counter")->Add<FPSCounter>();
  Log::Error("The lamp is missing.");
  Frames(60);
  EXPECT_EQ(Logged(), "The lamp is missing.\n");
  log->Owner().SetActive(false);
  Log::Warning("It's getting dark.");
  Frames(1);
  EXPECT_EQ(Logged(), "It's getting dark.\n");
}

TEST_F(RenderTest, LinesAreThereForAsLongAsTheyWereAskedFor) {
  const Rect square{-10.5f, -10.5f, 21, 21};
  DebugDraw::Rect(square, {1, 0, 0}, 100);  // nobody looks yet
  auto camera = NewCamera();
  camera->Owner().Add<DebugDraw>();
  auto drawn = [] {
    Frames(1);
    int found = 0;
    // Looks at seven neighbouring pixels across the square's edge. A result of 1 means that the
    // line is there and one pixel wide.
    for (int x = 18; x < 25; ++x) found += At(x, 30) == kRed;
    return found;
  };
  // The square asked for before a DebugDraw existed was dropped, not kept for later, although its
  // 100 seconds aren't over.
  EXPECT_EQ(drawn(), 0);
  DebugDraw::Rect(square, {1, 0, 0}, 0.5f);
  EXPECT_EQ(drawn(), 1);
  Frames(60);
  EXPECT_EQ(drawn(), 0);
}
