// The whole way of an app: the command line, start-up, a play script, the end.
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/device/Preferences.h"
#include "engine/input/Input.h"
#include "engine/player/Player.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneContent.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "tests/engine/device/DeviceTest.h"

using namespace engine;

namespace {

// Set when the app quits, by the clock the player runs on. Run puts the system's clock back before
// it returns, so a test could not read that time afterwards.
int64_t endedAt = 0;

void Say(const std::string& text) { Log::Info(text); }

// Tells of its life and of what the fingers do.
struct Teller : Component {
  void OnCreate() override { Say("create"); }
  void OnStart() override { Say("start"); }
  void OnPause(bool paused) override { Say(paused ? "pause" : "return"); }
  void OnQuit() override {
    Say("quit");
    endedAt = Clock::UtcMilliseconds();
    // Adds one for each run that ends properly, which lets a later run or test see that
    // preferences were kept on disk.
    Preferences::SetInt("quits", Preferences::GetInt("quits") + 1);
  }
  // Logs the two ends of a touch but not its moves, so a dragged finger shows up as a down in one
  // place and an up in another.
  void OnFrame() override {
    for (const Touch& touch : Input::Touches())
      if (touch.phase == TouchPhase::kBegan || touch.phase == TouchPhase::kEnded)
        Say(Format("{0} {1} {2},{3}", touch.phase == TouchPhase::kBegan ? "down" : "up", touch.finger,
                   RoundToInt(touch.position.x), RoundToInt(touch.position.y)));
    if (Input::KeyWentDown(Key::kEscape)) Say("back");
  }
};

class Room : public SceneContent {
 public:
  std::string AssetPath() const override { return "Assets/Room.scene"; }
  // Returns just the roots; the button comes along as a child of the canvas. At 10 pixels a unit
  // the door appears at 150,75. The button lies 10 pixels from the right and the top and is 20
  // wide and high, so its middle is at 180,80.
  std::vector<SceneObject*> Build() override {
    auto camera = SceneObject::Create("Camera");
    camera->SetPosition({0, 0, -10});
    camera->Add<Camera>();
    auto door = SceneObject::Create("Door");
    door->SetPosition({5, 2.5f, 0});
    door->Add<Teller>();
    auto canvas = SceneObject::Create("Canvas");
    canvas->Add<Canvas>();
    auto button = RectTransform::Create("Button", canvas.Get());
    button->SetInsetAndSize(Edge::kRight, 10, 20);
    button->SetInsetAndSize(Edge::kTop, 10, 20);
    return {camera.Get(), door.Get(), canvas.Get()};
  }
};

// The stages are added in the reverse of the order in which they should run, so a log in the right
// order shows that the stage decides and not the order of adding.
void AddRoom() {
  Startup::Add(Stage::kAfterFirstScene, [] { Say("scene"); });
  Startup::Add(Stage::kBeforeFirstScene, [] { Say("before"); });
  Startup::Add(Stage::kRegistration, [] { Say("registration"); });
  SceneContent::AddFinder([](const std::string& path) -> std::shared_ptr<SceneContent> {
    // Null for other names tells that this finder doesn't have the scene.
    return path == "Room" ? std::make_shared<Room>() : nullptr;
  });
}

class PlayTest : public DeviceTest {
 protected:
  // The exit code. The picture is 200 x 100, 10 units high.
  int Run(const std::string& script, std::vector<std::string> more = {}) {
    Files::Write(root + "/script", script);
    std::vector<std::string> words = {"app",    "--headless",   "--size", "200x100",
                                      "--data", root + "/data", "--play", root + "/script"};
    // Put last, so an option that is already among the words, such as --size, is given a second
    // time with the test's own value.
    words.insert(words.end(), more.begin(), more.end());
    // A test may run the app several times in one process, so what the last run left in the world
    // and the application has to go first.
    World::Reset();
    Application::Reset();
    testing::internal::CaptureStderr();
    int code = Play(words, {{}, &AddRoom, "Room"});
    complaint = testing::internal::GetCapturedStderr();
    // A run may have set its own date, which must not reach the next test.
    Clock::UseSystem();
    return code;
  }
  std::string complaint;
};

TEST_F(PlayTest, StartsAndEndsInOrder) {
  EXPECT_EQ(Run("quit"), 0);
  // Objects of the first scene are created before the stage after it, but start later.
  EXPECT_EQ(Logged(), "registration\nbefore\ncreate\nscene\nstart\nquit\n");
  Run("quit");
  // Opens the folder the runs wrote to, so the preferences are read back from there. The session
  // count is expected to be one more than the two runs.
  Application::SetFolders(root + "/data", "");
  EXPECT_EQ(Preferences::GetInt("quits"), 2);
  EXPECT_EQ(Application::SessionCount(), 3);
}

TEST_F(PlayTest, PlaysEachStep) {
  // Places are shares of the screen: 0.5,0.25 of 200 x 100 is pixel 100,25. There is no object
  // named Window, but a step behind try may fail without ending the run.
  EXPECT_EQ(Run("# a comment\n\n"
                "try tap Window\ntap 0.5,0.25\nexpect 0 up 0 100,25\n"
                "press Canvas/Button\npress 2 Door\nmove 0.25,0.5 0.2\nlift\nlift 2\n"
                "key back\npause 60\nwait 0.5\n"
                "shot " +
                root + "/picture.png\ndump " + root + "/world.txt"),
            0)
      << complaint;
  std::string log = Logged();
  // The script counts fingers from 1 and the log from 0, so "press 2 Door" is logged as "down 1".
  // Finger 0 goes down on the button and comes up at 50,50, where the move took it.
  EXPECT_NE(
      log.find(
          "start\ndown 0 100,25\nup 0 100,25\ndown 0 180,80\ndown 1 150,75\nup 0 50,50\nup 1 150,75\nback\n"
          "pause\nreturn\nquit\n"),
      std::string::npos)
      << log;
  EXPECT_EQ(Texture::FromBytes(*Files::Read(root + "/picture.png"))->Width(), 200);
  EXPECT_NE(Files::Read(root + "/world.txt")->find("  Door at 5.00,2.50,0.00: Teller\n"), std::string::npos);
}

TEST_F(PlayTest, TheClockGoesWithTheFramesAndWithThePause) {
  Run("wait 10\npause 3600\nwait 10", {"--set", "clock=2024-12-24T00:00:00Z"});
  // The big number is the start date in milliseconds since 1970. Two waits of 10 seconds and a
  // pause of 3600 make 3620 seconds, though the test itself doesn't take that long: the clock
  // follows the frames and the pause that were played.
  EXPECT_NEAR(static_cast<double>(endedAt - 1734998400000), 3620000, 100);
}

TEST_F(PlayTest, SaysWhichStepCannotBeDone) {
  // The line number in a complaint counts from 1. In the third case "start" is logged once and the
  // first expect uses it up, so the second waits in vain.
  const struct {
    const char* script;
    const char* complaint;
  } cases[] = {
      {"wait 0\ntap Window", "script:2: tap Window: there is no active object of that name\n"},
      {"expect 0.5 nothing", "script:1: expect 0.5 nothing: the log didn't say so in time\n"},
      {"expect 1 start\nexpect 0.1 start", "script:2: expect 0.1 start: the log didn't say so in time\n"},
      {"lift", "script:1: lift: that finger isn't down\n"},
      {"type hello", "script:1: type hello: nothing takes text: tap a field first\n"},
      {"jump", "script:1: jump: there is no such step\n"},
      {"wait long", "script:1: wait long: it should be: wait SECONDS\n"},
      {"key home",
       "script:1: key home: it should be: key back, return, tab, delete, space, comma, period, or an arrow "
       "like up\n"},
      {"quit now", "script:1: quit now: it should be: quit\n"},
  };
  for (const auto& each : cases) {
    // A script that fails ends with 1, apart from the 2 for a wrong command line.
    EXPECT_EQ(Run(each.script), 1) << each.script;
    // Just the end is compared, as other output may stand before it on the error stream.
    EXPECT_TRUE(complaint.ends_with(each.complaint)) << complaint;
  }
}

TEST_F(PlayTest, RefusesAWrongCommandLine) {
  const std::vector<std::string> cases[] = {
      {"--sise", "1x1"},    {"--size", "1x"},          {"--size"},
      {"--set", "network"}, {"--set", "network=wifi"}, {"--set", "x=1"}};
  for (const auto& words : cases) {
    EXPECT_EQ(Run("quit", words), 2) << words.back();
    EXPECT_NE(complaint, "");
  }
  // Not even the registration stage was reached: the words are checked before anything of the app
  // runs.
  EXPECT_EQ(Logged(), "");
}

}  // namespace
