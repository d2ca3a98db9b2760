// The developers' overlay as it is opened and touched, and what it tells about the app.
#include "engine/device/Preferences.h"
#include "engine/render/Display.h"
#include "engine/render/Graphics.h"
#include "framework/debug/overlay/DevUI.h"
#include "tests/engine/scene/WorldTest.h"

using namespace engine;
using namespace MirelDebug;
using State = DevUI::DevUIState;

namespace {

// Drives the overlay with simulated touches on a headless display and reads back its state, its
// pages and its console. The display is opened once for the suite, while input and preferences are
// reset for each test before the overlay is fetched. Touches take effect through frames, so the
// helpers step the world after each event. The last test works on the message groups directly and
// checks which lines they let through as toasts.
class DevUITest : public WorldTest {
 protected:
  static constexpr int kWidth = 1280, kHeight = 720;
  static void SetUpTestSuite() {
    ASSERT_TRUE(Display::Open({.width = kWidth, .height = kHeight, .headless = true}));
    StartRendering();
    StartGui();
  }
  static void TearDownTestSuite() { Display::Close(); }
  void SetUp() override {
    WorldTest::SetUp();
    InputEvents::Reset();
    // Settings that one test leaves behind, such as toast levels, would otherwise be found by the
    // next.
    Preferences::DeleteAll();
    Open();
  }
  void Open() {
    devUI = DevUI::Instance();
    Frames(2);
  }
  // From the top left, as the overlay counts.
  static void Finger(TouchPhase phase, float x, float y) {
    // Input counts from the bottom, so y is turned over: 20 from the top becomes 700.
    InputEvents::Touch(0, phase, {x, kHeight - y});
    Frames(1);
  }
  // Beginning and end come in frames of their own, so that the overlay sees a finger go down and
  // up; the last frame lets it act on that.
  static void Tap(float x, float y) {
    Finger(TouchPhase::kBegan, x, y);
    Finger(TouchPhase::kEnded, x, y);
    Frames(1);
  }
  // Time is counted as 60 frames a second, so 19.5 seconds are 1170 frames between the two events.
  void Hold(float seconds) {
    Finger(TouchPhase::kBegan, 20, 20);
    Frames(static_cast<int>(seconds * 60));
    Finger(TouchPhase::kEnded, 20, 20);
  }
  std::string Console() const {
    std::string all;
    for (const ConsoleMessage& line : devUI->ConsoleMessagesCopy()) all += line.Message + "\n";
    return all;
  }
  Ref<DevUI> devUI;
};

TEST_F(DevUITest, NobodyOpensItByChance) {
  Hold(19.5f);
  EXPECT_EQ(devUI->State(), State::Hidden);
  EXPECT_FALSE(devUI->HitTest({20, kHeight - 20})) << "what lies under the corner is touched as ever";
  Hold(20.5f);
  EXPECT_EQ(devUI->State(), State::Button);
  // At 60 frames a second this is about 3.3 seconds, just beyond the time that the button stays.
  Frames(200);
  EXPECT_EQ(devUI->State(), State::Hidden) << "the smiley waits for three seconds";
  // After the long hold has succeeded once, a hold of less than a second and a tap are enough.
  Hold(0.9f);
  Tap(20, 20);
  EXPECT_EQ(devUI->State(), State::Visible);
  // HitTest counts from the bottom: the first point lies 100 below the top edge, the second 100
  // above the bottom. The open overlay takes touches in its own area and leaves the rest to the
  // app.
  EXPECT_TRUE(devUI->HitTest({600, kHeight - 100}));
  EXPECT_FALSE(devUI->HitTest({600, 100}));
}

// A name can be taken once, so the third call is refused. When the owner is destroyed, its page
// goes too and the name is free for a new owner, as the last line shows.
TEST_F(DevUITest, APageGoesWithItsObject) {
  auto owner = SceneObject::Create("owner");
  int drawn = 0;
  auto page = [&](DevUIPage&) { ++drawn; };
  EXPECT_FALSE(DevUI::AddPage("Trains", owner.Get(), page)) << "for developers' builds only";
  EXPECT_TRUE(DevUI::AddPage("Trains", owner.Get(), page, {}, false, true));
  EXPECT_FALSE(DevUI::AddPage("Trains", owner.Get(), page, {}, false, true));
  devUI->ShowPage("Trains");
  Frames(2);
  EXPECT_GT(drawn, 0);
  Destroy(owner);
  Frames(2);
  EXPECT_NE(Console().find("DevUI: Removed Page: Trains"), std::string::npos);
  EXPECT_TRUE(DevUI::AddPage("Trains", devUI.Get(), page, {}, true, true));
}

TEST_F(DevUITest, TheConsoleKeepsTheNewestLinesWithoutSecrets) {
  for (int i = 1; i <= 600; ++i) Log::Info("line " + std::to_string(i));
  // The spaces around it and the token are gone by the time the console hands the line out.
  Log::Warning("  {\"access_token\": \"abc\"}  ");
  Frames(1);
  std::vector<ConsoleMessage> lines = devUI->ConsoleMessagesCopy();
  ASSERT_EQ(lines.size(), 500u);
  EXPECT_EQ(lines.front().Message, "line 102");
  EXPECT_EQ(lines.back().Message, "{\"access_token\": \"****\"}");
  EXPECT_EQ(lines.back().LogType, LogKind::kWarning);
}

TEST_F(DevUITest, AGroupSaysWhichOfItsLinesAppear) {
  using Level = ConsoleMessageLevel;
  auto own = SceneObject::Create("own"), other = SceneObject::Create("other");
  ConsoleMessageGroups groups;
  groups.Add("Ungrouped", nullptr, -2);
  groups.Add("Trains", own.Get(), 0);
  // If this changed the order from 0 to -5, the group would move ahead of Ungrouped, which has -2.
  groups.Add("Trains", nullptr, -5);
  EXPECT_EQ(groups.All()[1].Order(), 0) << "one that exists keeps its place";
  groups.SetToastLevel("Trains", Level::Warnings);
  // A line about the object of a group follows that group's level, whatever Ungrouped says; other
  // lines follow Ungrouped. A level lets its own kind and the graver ones through: Warnings passes
  // exceptions but holds back plain messages.
  const struct {
    LogKind kind;
    const SceneObject* about;
    Level ungrouped;
    bool appears;
  } cases[] = {{LogKind::kWarning, own.Get(), Level::None, true},
               {LogKind::kLog, own.Get(), Level::Messages, false},
               {LogKind::kException, own.Get(), Level::None, true},
               {LogKind::kWarning, other.Get(), Level::Errors, false},
               {LogKind::kWarning, other.Get(), Level::Warnings, true},
               {LogKind::kError, nullptr, Level::Errors, true},
               {LogKind::kError, nullptr, Level::Exceptions, false}};
  for (const auto& c : cases) {
    groups.SetToastLevel("Ungrouped", c.ungrouped);
    // An id of 0 marks a line that is about no object.
    ConsoleMessage line{"", c.kind, c.about ? c.about->InstanceId() : 0};
    EXPECT_EQ(groups.IsToastable(line), c.appears) << LogTypeName(c.kind);
  }
  // Nothing is added here, so both groups and the level must come from what the first set saved.
  ConsoleMessageGroups next;
  next.Load();
  ASSERT_EQ(next.All().size(), 2u);
  EXPECT_EQ(next.All()[1].ToastLevel(), Level::Warnings) << "the next run goes on with it";
}

}  // namespace
