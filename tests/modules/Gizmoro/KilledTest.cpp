// A battery runs out whenever it likes.
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <random>
#include <thread>

#include "tests/modules/ToyTest.h"

namespace fs = std::filesystem;

namespace {

struct KilledTest : ToyTest {
  KilledTest() : ToyTest("Gizmoro") {
    play.Prefer(R"("gizmoro_hasPlayedTutorial": 1, "gizmoro_newLevelsStarted": 1)");
  }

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

  pid_t Start(const std::string& script) const {
    std::ofstream(play.Folder() + "/killed.play") << script << "\nquit\n";
    pid_t app = fork();
    if (app != 0) return app;
    [[maybe_unused]] FILE* log = freopen((play.Folder() + "/killed.log").c_str(), "w", stdout);
    dup2(1, 2);
    execl(VORNALET, VORNALET, "--headless", "--size", "320x180", "--data", (play.Folder() + "/data").c_str(),
          "--set", "seed=1", "--set", "link=vornalet://open?navigateto=menu/gizmoro", "--play",
          (play.Folder() + "/killed.play").c_str(), nullptr);
    _exit(127);
  }
  // In the midst of its `saves`th save, or just after. False when it ended by itself.
  bool KillWhileSaving(pid_t app, int saves, std::chrono::microseconds later) const {
    for (bool wasWriting = false; waitpid(app, nullptr, WNOHANG) == 0;) {
      const bool isWriting = IsWriting();
      if (isWriting && !wasWriting && --saves == 0) {
        std::this_thread::sleep_for(later);
        kill(app, SIGKILL);
        waitpid(app, nullptr, 0);
        return true;
      }
      wasWriting = isWriting;
    }
    return false;
  }
};

}  // namespace

TEST_F(KilledTest, AWorldIsWholeWheneverTheAppIsKilled) {
  const std::string opened =
                        "expect 12 selected icon Gizmoro\nwait 1.5\ntap 0.6,0.8\nexpect 5 Navigate to "
                        "Gizmoro\nwait 4.5\n",
                    build = "press WalkButton(Clone)\nwait 1\nlift\ntap JumpButton(Clone)\nwait 11\n";
  Visit("wait 3.5\ntap NewTile(Clone)\nwait 7.5\n" + build + "key back\nwait 3.5\n");
  const char* more = std::getenv("KILLS");
  const int rounds = more ? std::atoi(more) : 3;
  std::mt19937 random(std::random_device{}());
  int kills = 0;
  for (int round = 0; round < rounds; ++round) {
    pid_t app = Start(opened + "tap Tile(Clone)\nwait 7.5\n" + build + "key back\nwait 3.5\n");
    kills +=
        KillWhileSaving(app, 1 + static_cast<int>(random() % 2), std::chrono::microseconds(random() % 20000));
    Visit("wait 3.5\ndump menu.txt\ntap Tile(Clone)\nwait 4\n");
    ASSERT_EQ(Count("menu.txt", " Tile(Clone) "), 1) << "round " << round;
    ASSERT_LE(Files().size(), 3U) << "the world, its backup and its picture";
  }
  EXPECT_GT(kills, 0);
}
