// The animal clinic as a child plays it.
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "tests/app/road/Play.h"

struct Clinic : testing::Test {
  Play play;
  void Run(const std::string& script) {
    std::filesystem::create_directory(play.Folder() + "/data");
    std::ofstream(play.Folder() + "/data/preferences.json")
        << R"({"Mirel.Menu.IntroAnimationShownCounter": 1, "Mirel.Menu.ModuleRandomization.IsNew.Discovered.Wildmere": 1})";
    std::string log = play.Run("expect 12 selected icon Critterdoc\n" + kEnter + script,
                               "--set seed=1 --set link=vornalet://open?navigateto=menu/critterdoc");
    ASSERT_EQ(play.exitCode, 0) << log;
    EXPECT_EQ(log.find("exception: "), log.npos) << log;
  }
  bool Shows(const std::string& file, const std::string& text) const { return play.ReadFile(file).find(text) != std::string::npos; }
  static std::string Put(const std::string& what, const std::string& to) { return "press " + what + "\nmove " + to + " 0.4\nlift\nwait 0.9\n"; }
  static inline const std::string kEnter = "wait 1.5\ntap 0.6,0.8\nexpect 5 Navigate to Critterdoc\nwait 3\n";
  static inline const std::string kToRabbit = "press 0.9,0.9\nmove 0.1,0.9 0.5\nlift\nwait 1.5\ntap Kanin\nwait 5\n";
};

TEST_F(Clinic, ARabbitIsHealedFedAndStaysWellForThisVisit) {
  Run(kToRabbit + Put("Plaster1", "0.1,0.3") + "dump missed.txt\n" + Put("Plaster1", "Tear1") + Put("Plaster2", "Tear2") +
      Put("Plaster3", "Tear3") + "wait 7\n" + "press Apple\nmove Mouths 0.4\nwait 2.5\nlift\n" +
      "press Cookie\nmove Mouths 0.4\nwait 2.5\nlift\npress Cheese\nmove Mouths 0.4\nwait 2.5\nlift\nwait 6\ndump fed.txt\n" +
      "tap Home\nexpect 6 selected icon\nwait 2\npress 0.8,0.1\nmove 0.3,0.1 0.5\nlift\nwait 1.5\ntap Icon-Critterdoc\n" + kEnter + "dump again.txt\nquit\n");
  EXPECT_TRUE(Shows("missed.txt", "Plaster1 at -1.75,-4.10")) << "a tool that is dropped elsewhere lies where it lay";
  EXPECT_TRUE(Shows("fed.txt", "KaninRoom"));
  EXPECT_TRUE(Shows("fed.txt", "Ailment (off)"));
  EXPECT_TRUE(Shows("again.txt", "KaninRoom"));
  EXPECT_FALSE(Shows("again.txt", "Ailment (off)")) << "a new visit has new patients";
}

TEST_F(Clinic, LeavingWithAToolInHandLeavesNothingBehind) {
  Run(kToRabbit + "press Plaster1\nmove 0.5,0.5 0.3\nkey back\nexpect 6 selected icon\nwait 1\nlift\ndump menu.txt\nquit\n");
  EXPECT_FALSE(Shows("menu.txt", "Plaster"));
  EXPECT_FALSE(Shows("menu.txt", "Game_Controller"));
}
