// Each toy that saves, while the disk is full from some moment on, and the app is killed. It is another
// moment each time; SEED=7 brings one back.
#include <gtest/gtest.h>

#include <algorithm>
#include <cctype>
#include <cstdlib>
#include <filesystem>
#include <random>
#include <set>
#include <sstream>

#include "tests/app/road/Play.h"

namespace {

struct Toy {
  const char *name, *begin;  // the steps to where something is kept; none may be needed the next time
};
class FullDisk : public testing::TestWithParam<Toy> {};

// The saves, by what is in them: some get another name. Backups and pictures may be older or missing.
std::set<std::string> Saves(const Play& play) {
  std::set<std::string> saves;
  for (const auto& file : std::filesystem::recursive_directory_iterator(play.Folder() + "/data/files")) {
    const std::string path = file.path();
    EXPECT_TRUE(path.find(".damaged") == path.npos && path.find(".new-") == path.npos) << path;
    if (file.is_regular_file() && !path.ends_with(".bak") && !path.ends_with(".png"))
      saves.insert(play.ReadFile(std::filesystem::relative(path, play.Folder())));
  }
  return saves;
}

TEST_P(FullDisk, CostsOnlyWhatCannotBeWritten) {
  const char* given = std::getenv("SEED");
  const unsigned seed = given ? static_cast<unsigned>(std::atoi(given)) : std::random_device()() % 100000;
  SCOPED_TRACE("SEED=" + std::to_string(seed));
  const std::string toy = GetParam().name, open = "expect 12 selected icon " + toy +
                                                  "\nwait 1.5\ntap 0.6,0.8\nexpect 5 Navigate to " + toy +
                                                  "\nwait 4\n" + GetParam().begin;
  auto touch = [random = std::mt19937(seed)](const char* seconds) mutable {
    return "random " + std::to_string(random() % 1000) + " " + seconds + "\n";
  };
  const std::string leave = "key back\nwait 2\n";  // some save only then
  const std::string moment = std::to_string(seed % 80 / 10.0 + 0.1);
  std::string link = toy;
  std::ranges::transform(link, link.begin(), [](unsigned char letter) { return std::tolower(letter); });
  Play play;
  play.Prefer();
  const auto run = [&](const std::string& script, const std::string& options = "") {
    const std::string log = play.Run(script, "--set link=vornalet://open?navigateto=menu/" + link + options);
    EXPECT_EQ(play.exitCode, 0) << log;
    std::istringstream lines(log);
    bool isRefused = false;  // anything of the toy's own
    for (std::string line; std::getline(lines, line);) {
      const bool isFull = line.ends_with("No space left on device");
      EXPECT_EQ(line.find("exception: "), line.npos) << line;
      EXPECT_TRUE(!line.starts_with("error: ") || isFull) << line;
      isRefused |= isFull && line.find("/data/files/") != line.npos;
    }
    return isRefused;
  };
  run(open + "pause 1\n" + touch("8") + "pause 1\n" + touch(moment.c_str()) + "set disk=0\n" + touch("6") +
      "pause 1\n" + touch("3") + leave + "kill");
  const std::set<std::string> saved = Saves(play);
  EXPECT_FALSE(saved.empty());
  // It saves first: a random finger may leave the toy at once.
  EXPECT_TRUE(
      run(open + "pause 1\n" + touch("6") + "pause 1\n" + touch("3") + leave + "kill", " --set disk=0"))
      << "nothing was refused";
  EXPECT_TRUE(std::ranges::includes(Saves(play), saved)) << "something is gone that was saved before";
  EXPECT_FALSE(run(open + touch("3") + "pause 1\nrestart\n" + open));
  EXPECT_FALSE(Saves(play).empty());
}

INSTANTIATE_TEST_SUITE_P(
    Toys, FullDisk,
    testing::Values(
        Toy{"Creakhall", "wait 2\n"},
        Toy{"Drivlo",
            "try tap char1\nwait 4.6\ntry tap editorSign\nwait 4\ntry tap DriveEditToggleButton\nwait 2\n"},
        Toy{"Gizmoro", "wait 2\ntry tap Tile\ntry tap NewTile\nwait 9\n"},
        Toy{"Greenvat", "try tap Play\nwait 6\n"}, Toy{"Jiggum", "try tap World1\nwait 5.5\n"},
        Toy{"Periodo", "wait 1\ntry tap PlayButton\nwait 15\n"}),
    [](const auto& toy) { return std::string(toy.param.name); });

// The toy is left by then, and nothing ends the app in order.
TEST(RoomAgain, KeepsWhatTheDiskRefused) {
  Play play;
  play.Prefer();
  const std::string log = play.Run(
      "expect 12 selected icon Greenvat\nwait 1.5\ntap 0.6,0.8\nexpect 5 Navigate to Greenvat\nwait 4\n"
      "set disk=0\ntap Play\nwait 12\nkey back\nwait 3\nkey back\nexpect 9 selected icon\n"
      "set disk=10G\nwait 31\nkill",
      "--set link=vornalet://open?navigateto=menu/greenvat");
  EXPECT_EQ(play.exitCode, 0) << log;
  EXPECT_NE(log.find("No space left on device"), log.npos) << log;
  EXPECT_FALSE(Saves(play).empty());
}

}  // namespace
