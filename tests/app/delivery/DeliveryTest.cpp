// The app without its modules: the menu fetches them from a host.
#include <gtest/gtest.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <filesystem>
#include <fstream>
#include <thread>

#include "tests/app/road/Play.h"
#include "tools/host/services/Delivery.h"

namespace fs = std::filesystem;

namespace {

// Runs the app against a host inside the test process and judges it by its log, the dumps its
// scripts write and the requests the host received. Start comes first in each test: it writes the
// light content and starts the host, whose address Options puts on the command line. Run then
// plays a script joined from the string constants of the fixture and hands back the log. The data
// folder belongs to play and lasts for the whole test, so a second Run finds what an earlier one
// stored there.
bool Has(const std::string& text, const std::string& part) { return text.find(part) != std::string::npos; }

class DeliveryFromMenu : public testing::Test {
 protected:
  void Start(const std::string& country = "DE") {
    // Two levels up from the binary: /a/build/app gives /a/content.
    fs::path content = fs::path(VORNALET).parent_path().parent_path() / "content";
    // Before the colons only namespaces and types are looked up, so the member named host doesn't
    // hide the namespace.
    host::WriteLightContent(content, Light());
    host::AddDelivery(host, {content, country});
    host.Start();
  }
  std::string Light() const { return play.Folder() + "/light"; }
  std::string Options() const { return "--content '" + Light() + "' --services " + host.Address(); }
  std::string Run(const std::string& script, const std::string& more = "") {
    std::string log = play.Run(script, Options() + more);
    EXPECT_EQ(play.exitCode, 0) << log;
    return log;
  }
  // Counts since the last call. The fetch test relies on TakeRequests handing its requests over
  // for good, as it expects 2 and later 0.
  int ModulesAskedFor() {
    int count = 0;
    for (const std::string& request : host.TakeRequests()) count += Has(request, "/modules/");
    return count;
  }
  bool IsHalfWritten() const {
    // With an error code, a cache folder that doesn't exist yet gives an empty walk and no
    // exception, so the answer is false while the app starts.
    std::error_code none;
    for (const auto& file : fs::recursive_directory_iterator(play.Folder() + "/data/cache", none))
      if (file.path().string().find(".new-") != std::string::npos && fs::file_size(file, none) > 0)
        return true;
    return false;
  }

  const std::string kToModule = "expect 12 selected icon\nwait 2.5\ntap Icon-Jiggum\nwait 1\n";
  const std::string kPress = "tap 0.6,0.8\n";
  const std::string kFetched =
      "expect 200 Completed finding or creating reference to asset bundle: jiggum-scenes\nwait 1.5\n";
  // kPress has to stay declared above, as members are initialised in order of declaration and this
  // one copies its text.
  const std::string kPlay = kPress + "expect 4 Navigate to Jiggum\nwait 1.8\ndump module.txt\n";
  Play play;
  host::Host host;
};

TEST_F(DeliveryFromMenu, FetchesAModuleOnceAndPlaysIt) {
  Start();
  host.Add(host::Fault::Parse("jiggum-resources=hold"));
  // The script itself moves the held bundle on: the first dump is made before any of it is let go,
  // the second at go=50, and go=100 frees the rest.
  Run(Play::kOpenChest + kToModule + kPress + "wait 1\ndump queued.txt\nserve go=50\nwait 3\n" +
      "dump loading.txt\nserve go=100\n" + kFetched + kPlay);
  EXPECT_TRUE(Has(play.ReadFile("queued.txt"), " Segment [")) << "the ring is drawn";
  EXPECT_TRUE(Has(play.ReadFile("loading.txt"), " Track [")) << "the arc is drawn";
  EXPECT_FALSE(Has(play.ReadFile("loading.txt"), " Segment ["));
  EXPECT_TRUE(Has(play.ReadFile("module.txt"), "scene WorldSelect (active)"))
      << play.ReadFile("module.txt").substr(0, 300);
  EXPECT_EQ(ModulesAskedFor(), 2);

  // With no network the module can only come from what the first run stored. The chest is open by
  // now, so kOpenChest is left out.
  Run(kToModule + kPlay, " --set network=none");
  EXPECT_EQ(ModulesAskedFor(), 0);
}

TEST_F(DeliveryFromMenu, HoldingTheButtonAsksWhetherToStop) {
  Start();
  host.Add(host::Fault::Parse("jiggum-resources=hold"));
  const std::string kHold = "press PlayButton\nwait 3.2\nlift\nwait 0.5\n",
                    kElsewhere = "tap Icon-Hushwick\nwait 0.5\n";
  // The question comes up twice. A tap on another icon leaves the download going, Stop ends it,
  // and the last line needs the icons to react to taps again.
  std::string log =
      Run(Play::kOpenChest + kToModule + kPress + "wait 1\n" + kHold + kElsewhere + "dump goes-on.txt\n" +
          kHold + "tap Stop\nwait 1.5\ndump stopped.txt\ntap Icon-Periodo\nexpect 1 selected icon Periodo");
  EXPECT_FALSE(Has(log, "tapped icon Hushwick")) << "the tap beside the question only closes it";
  auto showsProgress = [this](const char* file) {
    std::string drawn = play.ReadFile(file);
    return Has(drawn, " Segment [") || Has(drawn, " Track [");
  };
  EXPECT_TRUE(showsProgress("goes-on.txt"));
  EXPECT_FALSE(showsProgress("stopped.txt"));
}

TEST_F(DeliveryFromMenu, GoesOnAfterItWasKilled) {
  Start("CN");
  Run(Play::kOpenChest + kToModule);
  host.Add(host::Fault::Parse("jiggum-resources=hold"));
  host.Choose("go=50");
  // The unnamed stream closes at the end of this statement, so the script is complete on disk
  // before the app starts.
  std::ofstream(play.Folder() + "/fetch.play") << kToModule + kPress + kFetched;
  pid_t app = fork();
  if (app == 0) {
    execl(VORNALET, VORNALET, "--headless", "--data", (play.Folder() + "/data").c_str(), "--set", "seed=1",
          "--content", Light().c_str(), "--services", host.Address().c_str(), "--play",
          (play.Folder() + "/fetch.play").c_str(), nullptr);
    // Reached only if execl fails. _exit leaves without running the exit handlers the child
    // inherited from the test.
    _exit(127);
  }
  // waitpid gives 0 while the app runs, so the loop also ends if the app quits before it has
  // written anything.
  while (!IsHalfWritten() && waitpid(app, nullptr, WNOHANG) == 0)
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
  // SIGKILL can't be caught, so the app has no chance to tidy its cache.
  kill(app, SIGKILL);
  waitpid(app, nullptr, 0);
  ASSERT_TRUE(IsHalfWritten());
  host.Choose("go=100");

  std::string log = Run(kToModule + kPress + kFetched + kPlay);
  EXPECT_TRUE(Has(log, "[CloudContentDeliveryAdaptor] PlexaWebRequest for url"))
      << "the region has another server";
  EXPECT_FALSE(IsHalfWritten());
}

TEST_F(DeliveryFromMenu, ParentsFetchAndRemoveModulesInTheirList) {
  Start();
  std::string script = Play::kOpenChest + "expect 12 selected icon\nwait 2.5\ntap Parents\nwait 1.5\n";
  for (char digit : std::string("1980")) script += std::string("tap Key ") + digit + "\nwait 0.1\n";
  const std::string press = "show Row Drivlo\nwait 0.5\ntap Row Drivlo/State\n";
  const std::string fetched =
      "expect 200 Completed finding or creating reference to asset bundle: drivlo-scenes\nwait 2\n";
  Run(script + "wait 2.5\n" + press + fetched + "dump there.txt\n" + press + "wait 5\ndump gone.txt\n");
  // Looks between this row and Row Facelet, which therefore has to follow it in the dump. A label
  // counts unless " (off)" comes right after it: for "Remove" the six characters from found + 7
  // are compared.
  auto shows = [&](const char* file, const std::string& what) {
    std::string world = play.ReadFile(file);
    size_t row = world.find("Row Drivlo"), found = world.find(" " + what, row);
    return found != std::string::npos && found < world.find("Row Facelet", row) &&
           world.compare(found + 1 + what.size(), 6, " (off)") != 0;
  };
  EXPECT_TRUE(shows("there.txt", "Remove"));
  EXPECT_FALSE(shows("there.txt", "Download"));
  EXPECT_TRUE(shows("gone.txt", "Download"));
  // Both requests belong to the download; removing the module asks the host for none.
  EXPECT_EQ(ModulesAskedFor(), 2);
}

}  // namespace
