// A battery runs out whenever it likes.
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <random>
#include <thread>

#include "tests/modules/ToyTest.h"

namespace fs = std::filesystem;

namespace {

struct KilledTest : ToyTest {
  KilledTest() : ToyTest("Gizmoro") {
    play.Prefer(R"("gizmoro_hasPlayedTutorial": 1, "gizmoro_newLevelsStarted": 1)");
  }

  // The app may add, rename or remove files during the walk. With an error code such a change ends
  // the loop early instead of throwing, so the list can be short. Half-written files are listed
  // too, as the text may stand anywhere in the name.
  std::vector<std::string> Files() const {
    std::vector<std::string> names;
    std::error_code changing;
    for (fs::recursive_directory_iterator entry(play.Folder() + "/data", changing), end;
         !changing && entry != end; entry.increment(changing))
      if (std::string name = entry->path().filename(); name.find("VERSION3.json") != name.npos)
        names.push_back(name);
    return names;
  }
  bool IsWriting() const {
    return std::ranges::any_of(Files(),
                               [](const std::string& name) { return name.find(".new-") != name.npos; });
  }

  // The parent gets the process id back at once. The child turns into the app, with both output
  // streams in killed.log. execl returns only if it fails, and _exit then leaves without running
  // the test program's own exit handlers.
  pid_t Start(const std::string& script) const {
    std::ofstream(play.Folder() + "/killed.play") << script << "\nquit\n";
    pid_t app = fork();
    if (app != 0) return app;
    if (chdir(play.Folder().c_str()) != 0 || !freopen("killed.log", "w", stdout)) _exit(127);
    dup2(1, 2);
    execl(VORNALET, VORNALET, "--headless", "--size", "320x180", "--data", "data", "--set", "seed=1", "--set",
          "link=vornalet://open?navigateto=menu/gizmoro", "--play", "killed.play", nullptr);
    _exit(127);
  }
  // In the midst of its first save, or just after. False when it ended by itself.
  bool KillWhileSaving(pid_t app, std::chrono::microseconds later) const {
    // Zero means that the app is still running. The loop looks again without a pause, because a
    // save may be over in a moment.
    while (waitpid(app, nullptr, WNOHANG) == 0) {
      if (!IsWriting()) continue;
      std::this_thread::sleep_for(later);
      kill(app, SIGKILL);
      // Waits until the process is really gone, so that nothing writes any more when the files are
      // looked at.
      waitpid(app, nullptr, 0);
      return true;
    }
    return false;
  }
};

}  // namespace

// Each time it is started it shows what the kill before has left.
TEST_F(KilledTest, AWorldIsWholeWheneverTheAppIsKilled) {
  const std::string build =
      "press WalkButton(Clone)\nwait 1\nlift\ntap JumpButton(Clone)\nwait 5\nkey back\nwait 3.5\n";
  const std::string again =
      "expect 12 selected icon Gizmoro\nwait 1.5\ntap 0.6,0.8\nexpect 5 Navigate to Gizmoro\nwait 4.5\n"
      "dump menu.txt\ntap Tile(Clone)\nwait 7.5\n";
  Visit("wait 3.5\ntap NewTile(Clone)\nwait 7.5\n" + build);
  const char* more = std::getenv("KILLS");
  const int wanted = more ? std::atoi(more) : 5;
  std::mt19937 random(std::random_device{}());
  int kills = 0;
  // A round in which the app ended by itself adds no kill, so there may be up to twice as many
  // rounds as kills wanted: ten for the usual five.
  for (int round = 0; kills < wanted && round < 2 * wanted; ++round) {
    // The delay is below 0.1 seconds and differs from round to round, so the kills fall at
    // different points of a save.
    kills += KillWhileSaving(Start(again + build), std::chrono::microseconds(random() % 100000));
    ASSERT_EQ(Count("menu.txt", " Tile(Clone) "), 1) << "round " << round;
    ASSERT_FALSE(Shows("killed.log", "error: ")) << play.ReadFile("killed.log");
    if (more) std::cout << "killed " << kills << " times" << std::endl;
  }
  EXPECT_EQ(kills, wanted);
  // No round follows the last kill, so this visit shows what that one left.
  Visit("wait 3.5\ndump menu.txt\ntap Tile(Clone)\nwait 4\n");
  EXPECT_EQ(Count("menu.txt", " Tile(Clone) "), 1);
  // Half-written files would be counted here as well, so those of earlier kills must have been
  // cleared away.
  EXPECT_LE(Files().size(), 3U) << "the world, its backup and its picture";
}
