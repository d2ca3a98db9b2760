// The ways from the start to the menu, with a server that answers, is slow, lies, or isn't there.
#include <gtest/gtest.h>

#include <fstream>
#include <sstream>

#include "tests/app/road/Play.h"
#include "tools/host/services/Store.h"

namespace {

// Starts the app against a local host that plays the store's server, and checks what parents are
// told and that a child still reaches the menu. The fixture adds the store to the host before
// starting it, and Run passes its address to the app. Tests set the host's answers with Choose and
// its faults with Add before a run. Runs within a test share a data folder, so what was shown once
// is remembered in the next.
bool Has(const std::string& text, const std::string& part) { return text.find(part) != std::string::npos; }

// The path is relative to the working directory. A name without a file gives an empty script.
std::string Script(const std::string& name) {
  std::ostringstream text;
  text << std::ifstream("../../play/" + name + ".play").rdbuf();
  return text.str();
}

class StoreStart : public testing::Test {
 protected:
  void SetUp() override {
    host::AddStore(host);
    host.Start();
  }
  std::string Run(const std::string& script, const std::string& options) {
    std::string log = play.Run(script, options + " --services " + host.Address());
    EXPECT_EQ(play.exitCode, 0) << log;
    return log;
  }
  static constexpr const char* kToTitle = "--set start=title";
  Play play;
  host::Host host;
};

TEST_F(StoreStart, ParentsAreGreetedOnce) {
  Run(Script("store-first-start"), "--set start=whole");
  EXPECT_FALSE(Has(Run(Script("store-later-start"), "--set start=whole"), "View did appear"));
}

TEST_F(StoreStart, ANewVersionIsToldOnce) {
  play.Prefer();
  host.Choose("update=9.0.0");
  Run(Script("store-update"), kToTitle);
  std::string second = Run(Script("store-later-start"), kToTitle);
  EXPECT_FALSE(Has(second, "UpdateAvailableView")) << "the same version again";
  // Being told of 9.0.0 silences only that version: a newer one is announced again.
  host.Choose("update=9.1.0");
  Run(Script("store-update"), kToTitle);
}

// The child doesn't wait for a slow answer, and parents hear of it all the same.
TEST_F(StoreStart, ALateAnswerIsToldAtTheTitle) {
  play.Prefer();
  host.Choose("update=9.0.0");
  host.Add(host::Fault::Parse("config=hold"));
  Run(Script("store-update-late"), kToTitle);
}

TEST_F(StoreStart, AfterSomeHoursTheTitleIsBack) {
  play.Prefer();
  Run(Script("store-inactivity"), "");
}

TEST_F(StoreStart, NoServerKeepsAChildFromPlaying) {
  play.Prefer();
  for (const char* fault : {"config=503", "config=slow40", "config=cut50", "config=wrong"}) {
    // Faults stay in the host until they are cleared, so without this each round would also carry
    // those of the rounds before.
    host.ClearFaults();
    host.Choose("update=9.0.0");
    host.Add(host::Fault::Parse(fault));
    std::string log = Run(Script("store-later-start"), kToTitle);
    // An update is on offer in each round, yet a broken answer must not put any view in the
    // child's way.
    EXPECT_FALSE(Has(log, "View did appear")) << fault << "\n" << log;
  }
  // Here the app is told that there is no network at all, rather than given a bad answer.
  Run(Script("store-later-start"), std::string(kToTitle) + " --set network=none");
}

}  // namespace
