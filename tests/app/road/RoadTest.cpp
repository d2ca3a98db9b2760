// The way through the app, as a child takes it.
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <vector>

#include "tests/app/road/Play.h"

// Plays whole sessions from the first start to the last toy and judges them by the log, the exit
// code and dumps of the world. The constants are script pieces that build on each other: reach the
// menu, play the focused module, press back until home. A test that needs a later start runs the
// same Play twice, since its data folder is kept between runs. Objects and other counts are
// compared between two dumps taken in the same module.
static bool Has(const std::string& text, const std::string& part) {
  return text.find(part) != std::string::npos;
}

// The preview's middle plays the focused module. Back in the menu, another one that wasn't played yet is in
// focus.
static const std::string kToMenu = Play::kOpenChest + "expect 12 selected icon\nwait 2.5\n";
static const std::string kPlay = "tap 0.6,0.8\nexpect 4 Navigate to\nwait 1.8\n";
// In some toys the key leads to their title or their worlds first. In the menu it does nothing.
static const std::string kKeys = "key back\nwait 2\n";
// Five rounds of the back key serve the toys that need several; for the others the extra ones fall
// on the menu.
static const std::string kHome = kKeys + kKeys + kKeys + kKeys + kKeys + "expect 5 selected icon\nwait 1.4\n";
static const std::string kThereAndBack = kPlay + kHome;
// Picks one fixed module instead of the focused one, so that dumps taken at different times show
// the same place.
static const std::string kInJiggum = "show Icon-Jiggum\ntap Icon-Jiggum\nwait 1\n" + kPlay;

TEST(Road, AFirstStartLeadsThroughTheTreasureToTheMenu) {
  Play play;
  std::string log = play.Run(kToMenu + "dump world.txt");
  EXPECT_EQ(play.exitCode, 0) << log;
  EXPECT_FALSE(Has(log, "exception: ")) << log;
  EXPECT_TRUE(Has(play.ReadFile("world.txt"), "scene Menu (active)"));
  EXPECT_TRUE(Has(log, "selected icon Wildmere"));
  // The same data folder makes this a second start, so the script has no chest to open and another
  // module is in focus.
  log = play.Run("expect 12 selected icon Simmerly");
  EXPECT_EQ(play.exitCode, 0) << log;
  EXPECT_FALSE(Has(log, "TreasureReveal")) << "it is shown once";
}

TEST(Road, ALinkNamesTheModuleToShow) {
  Play play;
  const std::string andTouchIsOn = "\nwait 2.5\ntap Icon-Periodo\nexpect 1 selected icon Periodo";
  play.Run(Play::kOpenChest + "expect 12 selected icon Hushwick",
           "--set link=vornalet://open?navigateto=menu/hushwick");
  EXPECT_EQ(play.exitCode, 0) << "after the treasure, too";
  // Upper and lower case don't matter in a module's name. An unknown module or an unknown place
  // falls back to Simmerly, which is what a second start selects without a link.
  for (const auto& [link, module] :
       {std::pair("menu/FACELET", "Facelet"), {"menu/nobody", "Simmerly"}, {"shop/hats", "Simmerly"}}) {
    std::string log = play.Run(std::string("expect 12 selected icon ") + module + andTouchIsOn,
                               std::string("--set link=vornalet://open?navigateto=") + link);
    EXPECT_EQ(play.exitCode, 0) << link << "\n" << log;
  }
}

// Without the sound players that wait for the next sounds: there are as many as ever played at once.
static int CountObjects(const std::string& dump) {
  constexpr int kInPlayer = 3;  // the object, the player and its source
  const std::string player = " AudioPlayer at ";
  // The number follows the eight characters of "objects ". With "objects 120" and two players in
  // the dump, 120 - 2 * 3 = 114 is returned.
  int count = std::stoi(dump.substr(dump.find("objects ") + 8));
  for (size_t at = dump.find(player); at != dump.npos; at = dump.find(player, at + 1)) count -= kInPlayer;
  return count;
}

static std::vector<std::string> Modules() {
  std::vector<std::string> names;
  std::ifstream menu("../../../content/menu/Modules.asset");
  for (std::string line; std::getline(menu, line);)
    if (size_t at = line.find("modules/"); at != line.npos)
      names.push_back(line.substr(at + 8, line.find(".asset") - at - 8));
  return names;
}

TEST(Road, EveryModuleOpensAndLeavesNothingBehind) {
  constexpr int kMore = 7;
  std::string script = kToMenu;
  ASSERT_FALSE(Modules().empty());
  // One round for each module is enough to open them all, because the menu focuses one that wasn't
  // played yet. This also lets things that are loaded once settle before the first dump.
  for (size_t i = 0; i < Modules().size(); ++i) script += kThereAndBack;
  script += kInJiggum + "dump first.txt\n" + kHome;
  // Whatever a visit leaves behind adds up over these further rounds and shows as a difference
  // between the dumps.
  for (int i = 0; i < kMore; ++i) script += kThereAndBack;
  script += kInJiggum + "dump last.txt\n";
  Play play;
  const std::string log = play.Run(script);
  ASSERT_EQ(play.exitCode, 0) << log.substr(log.size() < 3000 ? 0 : log.size() - 3000);
  EXPECT_FALSE(Has(log, "exception: "));
  for (const std::string& module : Modules()) EXPECT_TRUE(Has(log, "Navigate to " + module)) << module;
  std::string first = play.ReadFile("first.txt"), last = play.ReadFile("last.txt");
  // Cuts the first line of the dump from ", watches" to its end. The object count isn't in it and
  // is compared separately, without the idle players.
  auto rest = [](const std::string& dump) {
    return dump.substr(dump.find(", watches"), dump.find('\n') - dump.find(", watches"));
  };
  EXPECT_EQ(rest(first), rest(last));
  EXPECT_EQ(CountObjects(first), CountObjects(last));
}

TEST(Road, TheBackKeyLeavesAModule) {
  Play play;
  // Its way out comes with its controls, once the land has opened.
  std::string log =
      play.Run(kToMenu + kPlay + "wait 10\nkey back\nexpect 5 menuDestinationType: GameExit\nwait 2");
  EXPECT_EQ(play.exitCode, 0) << log;
}

TEST(Road, ADamagedOrMissingModuleCanBeTriedAgainOrLeft) {
  namespace fs = std::filesystem;
  Play play;
  fs::path content = fs::path(VORNALET).parent_path().parent_path() / "content",
           copy = play.Folder() + "/content";
  // The module's bundle is going to be damaged, so this works on a copy and leaves the real
  // content as it is.
  fs::copy(content, copy, fs::copy_options::recursive);
  // An undamaged run first gets the chest out of the way, so the script below can begin at the
  // menu.
  play.Run(kToMenu);
  const std::string failed = "expect 5 error: A bundle can't be opened\nwait 2\n";
  const std::string script =
      "expect 12 selected icon\nwait 2.5\n" + kInJiggum + "dump error.txt\ntap Retry\n" + failed +
      "tap Close\nexpect 6 selected icon\nwait 2\ntap Icon-Periodo\nwait 1\n" + kPlay + "dump next.txt";
  // The file is first cut to 1000 bytes and then removed. The other order would leave nothing to
  // cut.
  for (bool missing : {false, true}) {
    if (missing)
      fs::remove(copy / "jiggum-scenes");
    else
      fs::resize_file(copy / "jiggum-scenes", 1000);
    std::string log = play.Run(script, "--set locale=de-DE --content '" + copy.string() + "'");
    EXPECT_EQ(play.exitCode, 0) << log;
    // The locale is German, so the message must be there in German, and it must be gone once
    // another module has been opened.
    EXPECT_TRUE(Has(play.ReadFile("error.txt"), "Etwas ist schiefgelaufen"));
    EXPECT_FALSE(Has(play.ReadFile("next.txt"), "Etwas ist schiefgelaufen"));
    EXPECT_TRUE(Has(log, "Navigate to Periodo"));
  }
}
