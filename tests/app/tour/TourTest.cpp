// A tour through all toys, of which only what changes is drawn: every picture must look as if all of it were.
// Each is an app of its own. PICTURES=FOLDER keeps what differs.
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>

#include "app/types/TheApp.h"
#include "engine/core/Time.h"
#include "engine/device/Files.h"
#include "engine/device/Quality.h"
#include "engine/render/DrawLook.h"
#include "engine/render/Graphics.h"
#include "engine/render/ScreenPicture.h"
#include "engine/scene/Frame.h"

using namespace engine;
namespace fs = std::filesystem;

namespace {

// Plays each toy with random touches while only changed parts of the screen are drawn, and
// compares the result with a complete drawing of the same frame. The test forks, and the child
// builds a script and plays it in a temporary folder. Start hooks Compare into the present phase,
// where it counts compared and wrong pictures in globals of that child. PlayToy turns the counts
// into an exit code, the only thing the parent checks.
constexpr int kFramesBetween = 5;
constexpr int kAlike = 24;      // the sum of three colours
constexpr int kFewPixels = 12;  // rounding at edges

std::string toy;
int compared = 0, wrong = 0;

void Compare() {
  // Set before the early return, so it holds in each frame and not just in those that are
  // compared.
  Quality::Current().antiAliasing = 0;  // as in a window without a graphics processor
  if (Time::FrameCount() % kFramesBetween != 0) return;
  // The screen is captured first, so that the complete drawing can't be mistaken for what was
  // shown.
  Ref<Texture> parts = Graphics::CaptureScreen(), whole = ScreenPicture::DrawShownWhole();
  int different = 0;
  for (size_t i = 0; i < whole->Pixels().size(); ++i) {
    const Color32 &a = parts->Pixels()[i], &b = whole->Pixels()[i];
    // Differences of 8 in each of three colours add up to 24 and still pass; one more makes the
    // pixel count as different.
    different += std::abs(a.r - b.r) + std::abs(a.g - b.g) + std::abs(a.b - b.b) > kAlike;
  }
  ++compared;
  if (different <= kFewPixels) return;
  std::fprintf(stderr, "%s, frame %d: %d pixels are wrong\n", toy.c_str(),
               static_cast<int>(Time::FrameCount()), different);
  const char* folder = std::getenv("PICTURES");
  // The count goes up before the folder is looked at, so all wrong pictures fail the test although
  // at most three pairs are written.
  if (++wrong > 3 || !folder) return;
  const std::string name = std::string(folder) + "/" + toy + std::to_string(wrong);
  Files::Write(name + "-parts.png", parts->EncodePng());
  Files::Write(name + "-whole.png", whole->EncodePng());
}

void Start() {
  // PlayToy changes the start of its own copy of the app, so this calls the app's real start and
  // not this function again.
  TheApp().start();
  ScreenPicture::onlyChanges = ScreenPicture::OnlyChanges::kAlways;
  ScreenPicture::keepsShown = true;
  DrawLook::finest = 1e-3f;
  Frame::Add(Phase::kPresent, &Compare);
}

int PlayToy(const std::string& folder) {
  fs::current_path(folder);
  std::ofstream("tour.play")
      << "expect 12 [TreasureReveal] ChestIdleWaitingForInput\ntap 0.5,0.5\n"
         "expect 12 selected icon\nwait 1.5\ntap 0.6,0.8\nexpect 6 Navigate to\nwait 4\n"
         "random 1 8\nquit\n";
  std::vector<std::string> words{"tour",         "--headless", "--size",
                                 "640x360",      "--data",     "data",
                                 "--set",        "seed=1",     "--set",
                                 "network=none", "--set",      "link=vornalet://open?navigateto=menu/" + toy,
                                 "--play",       "tour.play"};
  // The app's output goes into a file in the folder, while Compare's messages use stderr and stay
  // visible.
  if (!std::freopen("log", "w", stdout)) return 1;
  App app = TheApp();
  app.start = &Start;
  const int result = Play(words, app);
  // A run with fewer than 50 comparisons fails too, as it ended too early to prove much. At one in
  // five frames that takes about 250 frames.
  return result ? result : wrong > 0 || compared < 50;
}

class TourTest : public testing::TestWithParam<const char*> {};

TEST_P(TourTest, PicturesAreWhole) {
  toy = GetParam();
  std::string folder = (fs::temp_directory_path() / "tour-XXXXXX").string();
  ASSERT_TRUE(mkdtemp(folder.data()));
  const pid_t child = fork();
  // _Exit ends the child here, without running the exit handlers it inherited or going on with the
  // parent's tests.
  if (child == 0) std::_Exit(PlayToy(folder));
  int status = 0;
  waitpid(child, &status, 0);
  // The raw status is zero only for a normal exit with code 0, so a crash by a signal fails as
  // well.
  EXPECT_EQ(status, 0);
  fs::remove_all(folder);
}

INSTANTIATE_TEST_SUITE_P(Toys, TourTest,
                         testing::Values("creakhall", "critterdoc", "drivlo", "facelet", "gizmoro",
                                         "greenvat", "hushwick", "jiggum", "periodo", "rollmira", "simmerly",
                                         "tracklet", "wildmere"),
                         [](const auto& info) { return std::string(info.param); });

}  // namespace
