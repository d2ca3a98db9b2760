// The laboratory as a child plays it.
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "tests/app/road/Play.h"

namespace {

struct Laboratory : testing::Test {
  Laboratory() {
    std::filesystem::create_directory(play.Folder() + "/data");
    std::ofstream(play.Folder() + "/data/preferences.json")
        << R"({"Mirel.Menu.IntroAnimationShownCounter": 1, "Mirel.Menu.ModuleRandomization.IsNew.Discovered.Wildmere": 1})";
  }
  void Run(const std::string& script) {
    std::string log = play.Run(script, "--set link=vornalet://open?navigateto=menu/periodo");
    EXPECT_EQ(play.exitCode, 0) << log;
    EXPECT_EQ(log.find("exception: "), log.npos) << log;
  }
  const std::string kEnter = "expect 12 selected icon Periodo\nwait 1.5\ntap 0.6,0.8\nexpect 4 Navigate to Periodo\nwait 2\ntap Play\nwait 1.5\n";
  Play play;
};

TEST_F(Laboratory, FireMakesANewElementThatIsThereAtTheNextVisit) {
  Run(kEnter + "tap Burner\npress 0.944,0.3\nmove 0.944,0.65 0.3\nlift\nwait 5\ntap Home\nexpect 6 selected icon");
  Run(kEnter + "tap Home\nexpect 6 selected icon");
  std::string saved;
  for (const auto& file : std::filesystem::recursive_directory_iterator(play.Folder() + "/data"))
    if (file.path().filename() == "PersistentData.xml") saved = play.ReadFile(std::filesystem::relative(file.path(), play.Folder()));
  EXPECT_NE(saved.find("<LastUsedElement>He<"), saved.npos) << saved;
  EXPECT_NE(saved.find("<int>2<"), saved.npos) << saved;
}

TEST_F(Laboratory, CanBeLeftAtAnyMoment) {
  const std::string home = "expect 6 selected icon\nwait 2\ntap Icon-Periodo\nwait 1\ntap 0.6,0.8\nexpect 4 Navigate to Periodo\nwait 2\ntap Play\nwait 1.5\n";
  Run(kEnter + "press 0.5,0.35\nmove 0.2,0.7 0.2\nkey back\nwait 0.3\nlift\n" + home +  // with the blob in the hand
      "tap Mixer\nwait 0.5\npress 0.5,0.85\nmove 0.5,0.6 0.3\nlift\ntap Home\n" + home +  // while something is poured
      "press 0.9,0.85\nwait 0.05\nlift\nwait 2.5\ntap 0.06,0.9\nkey back\n" + home +  // from the table
      "tap Freezer\nwait 0.2\nkey back\nexpect 6 selected icon");
}

}  // namespace
