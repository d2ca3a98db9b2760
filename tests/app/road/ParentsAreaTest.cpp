// Parents find their way into their area, and children don't.
#include <gtest/gtest.h>

#include "tests/app/road/Play.h"

namespace {

// Drives the parents' area through scripts: a year typed on a keypad opens it, and inside it
// settings, erasing, accounts and modules are tried. Each test joins script pieces, usually the
// way to the menu, the tap that opens the area and a year, and gives them to the fixture's Run.
// That plays them with a fixed clock and checks what must hold in every run. Results are then read
// from dumps of the screen or from the preferences in the data folder, which lasts as long as the
// test.
bool Has(const std::string& text, const std::string& part) { return text.find(part) != std::string::npos; }

// Each digit is a tap of its own with a short pause, so "2009" becomes four taps. The longer wait
// at the end leaves time for the answer to the year.
std::string Type(const std::string& digits) {
  std::string script;
  for (char digit : digits) script += std::string("tap Key ") + digit + "\nwait 0.1\n";
  return script + "wait 1.6\n";
}

const std::string kToMenu = Play::kOpenChest + "expect 12 selected icon\nwait 2.5\n";
const std::string kOpen = "tap Parents\nexpect 1 tapped parents area\nwait 1.5\n";

class ParentsArea : public testing::Test {
 protected:
  std::string Run(const std::string& script, const std::string& options = {}) {
    // The clock stands at May 2026, so that the years typed in the tests mean the same age
    // whenever they run.
    std::string log = play.Run(script, "--size 1280x720 --set clock=2026-05-01T12:00:00Z " + options);
    EXPECT_EQ(play.exitCode, 0) << log;
    EXPECT_FALSE(Has(log, "exception: ")) << log;
    EXPECT_FALSE(Has(log, "Navigate to")) << "the module behind the button was opened";
    return log;
  }
  Play play;
};

TEST_F(ParentsArea, OnlyGrownUpsPassTheGate) {
  // In 2026 somebody born in 2009 is at most 17 and somebody born in 2008 can be 18. The first
  // year leaves the keys on the screen, and the second is typed on those same keys.
  Run(kToMenu + kOpen + Type("2009") + "dump child.txt\n" + Type("2008") + "dump parent.txt\n");
  EXPECT_TRUE(Has(play.ReadFile("child.txt"), "Key 5"));
  EXPECT_FALSE(Has(play.ReadFile("parent.txt"), "Key 5"));
  EXPECT_TRUE(Has(play.ReadFile("parent.txt"), "Row Hushwick"));
}

TEST_F(ParentsArea, ThreeWrongYearsOrTheBackKeyLeadToTheMenu) {
  std::string log = Run(kToMenu + kOpen + Type("2020") + Type("1801") + Type("2999") +
                        "expect 2 NavigatingToMenuAfterStoreClose\nwait 2\n" + kOpen +
                        "key back\nexpect 3 NavigatingToMenuAfterStoreClose\nwait 2\ntap "
                        "Icon-Periodo\nexpect 2 selected icon Periodo");
}

// Wrong years count although the back key is quicker than the answer, and although the app is killed.
TEST_F(ParentsArea, WhoGuessesHasToWait) {
  // A guess presses the back key 0.1 seconds after the year, well before the 1.6 seconds that are
  // otherwise left for an answer.
  const std::string guess = kOpen + "type 2999\nwait 0.1\nkey back\nwait 2\n",
                    right = "type 1980\nwait 1.6\n";
  // Three guesses are made before the kill. After the new start even a right year is refused, and
  // the same year typed again a minute later, without leaving the gate, opens the area.
  Run(kToMenu + guess + guess + guess + "kill\nexpect 12 selected icon\nwait 2.5\n" + kOpen + right +
      "dump shut.txt\nwait 60\n" + right + "dump open.txt\n");
  EXPECT_FALSE(Has(play.ReadFile("shut.txt"), "Row Hushwick"));
  EXPECT_TRUE(Has(play.ReadFile("open.txt"), "Row Hushwick"));
}

TEST_F(ParentsArea, WhatIsSetThereIsKeptEvenWhenTheAppIsKilled) {
  Run(kToMenu + kOpen + Type("1980") +
      "tap Header Tab.Settings\nwait 0.6\ntap Choice\nwait 0.6\ntap Option de\nwait 2\ndump german.txt\ntap "
      "Header "
      "Tab.Home\nwait 0.6\ntap WiFi\nwait 0.2\n"
      "tap Close\nexpect 3 NavigatingToMenuAfterStoreClose\nwait 1\nkill\nexpect 12 selected icon");
  EXPECT_TRUE(Has(play.ReadFile("german.txt"), "Sprache")) << "its texts change at once";
  std::string kept = play.ReadFile("data/preferences.json");
  // The backslashes are part of the file: the language is stored as JSON inside a JSON string, so
  // its quotes are escaped there.
  EXPECT_TRUE(Has(kept, R"(\"de\")")) << kept;
  EXPECT_TRUE(Has(kept, R"("VornaletApp.Content.DownloadSettings.DownloadViaWiFiOnly": 0)")) << kept;
}

TEST_F(ParentsArea, AToyStartsOverOnceParentsHaveSaidSoTwice) {
  const std::string erase = "tap Greenvat\nwait 0.8\n";
  // Periodo's question is cancelled and Greenvat's is confirmed, so only Greenvat's mark may be in
  // the preferences afterwards.
  Run(kToMenu + kOpen + Type("1980") + "tap Header Tab.Settings\nwait 0.6\n" +
      "press 0.3,0.2\nmove 0.3,0.75 0.3\nwait 0.3\nlift\nwait 1\n" +
      "tap Periodo\nwait 0.8\ntap Cancel\nwait 0.8\n" + erase + "tap Erase\nwait 0.8\n" +
      "tap Close\nexpect 3 NavigatingToMenuAfterStoreClose");
  std::string kept = play.ReadFile("data/preferences.json");
  EXPECT_TRUE(Has(kept, R"("greenvat_delete_plants_progress": 1)")) << kept;
  EXPECT_FALSE(Has(kept, "periodo_delete_progress")) << kept;
}

TEST_F(ParentsArea, ADoubleTapOnAnAccountButtonLeavesAWayBack) {
  std::string script = kToMenu + kOpen + "type 1980\nexpect 5 ParentsAreaView did appear\nwait 1\n";
  for (const char* button : {"Create", "Sign in", "Letter"}) {
    const std::string tap = std::string("tap ") + button + "\n";
    // The second tap comes 0.1 seconds after the first. A single back key must then bring the area
    // back, or the next round has no tab to tap.
    script += "tap Header Tab.Settings\nwait 0.6\nshow " + std::string(button) + "\nwait 0.5\n" + tap +
              "wait 0.1\ntry " + tap + "wait 3\nkey back\nexpect 5 ParentsAreaView did appear\nwait 1\n";
  }
  Run(script);
}

TEST_F(ParentsArea, AModuleThatIsPickedThereIsShownInTheMenu) {
  // The module has to be selected but not entered, since Run fails as soon as the log has
  // "Navigate to".
  Run(kToMenu + kOpen + Type("1980") +
      "press 0.3,0.2\nmove 0.3,0.9 0.3\nmove 0.3,1.7 0.3\nlift\nwait 1\ntap Facelet\nexpect 3 selected icon "
      "Facelet");
}

}  // namespace
