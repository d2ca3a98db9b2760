// Reports of errors and crashes: what leaves the device, and when nothing does.
#include <httplib.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <csignal>
#include <filesystem>
#include <mutex>
#include <set>
#include <thread>

#include "engine/device/Application.h"
#include "framework/debug/reports/BacktraceClientFactory.h"
#include "tests/engine/scene/WorldTest.h"
#include "tools/host/Host.h"

using namespace engine;
using namespace MirelBacktrace;

namespace {

// Raises errors and crashes on purpose and looks at the reports that reach a host in the same
// process. The host's handler puts each body into a list under a mutex, and Arrived steps frames
// until enough have come, then takes the list away. Each test has a fresh folder and a fresh host,
// while clients made within one test share the folder, which lets a crash outlive the client that
// saw it. A client has to be alive when something fails.
class ErrorReportTest : public WorldTest {
 protected:
  void SetUp() override {
    WorldTest::SetUp();
    std::string name = (std::filesystem::temp_directory_path() / "anna-XXXXXX").string();
    // mkdtemp replaces the six X in place, so the name has to be a writable string of its own.
    folder = mkdtemp(name.data());
    Application::SetFolders(folder, folder);
    host = std::make_unique<host::Host>();
    host->Post("/errors", [this](const httplib::Request& request, httplib::Response&) {
      // The handler runs on a thread of the host while the test reads the same list.
      std::lock_guard lock(access);
      reports.push_back(request.body);
    });
    host->Start();
    WebRequest::SetStandIn(host->Address());
  }
  void TearDown() override {
    WebRequest::SetStandIn("");
    host.reset();  // it answers until then
    WorldTest::TearDown();
    std::filesystem::remove_all(folder);
  }
  static std::unique_ptr<IMirelBacktraceClient> Client(const char* address = "https://x.example/errors") {
    return BacktraceClientFactory::ClientFor({address});
  }
  // Until so many have arrived; then what else comes in a short while.
  std::vector<std::string> Arrived(size_t count) {
    for (int i = 0; i < 1000; ++i) {
      Frames(1);
      std::this_thread::sleep_for(std::chrono::milliseconds(5));
      std::lock_guard lock(access);
      // Even when enough have come it goes on to the 42nd round, which takes at least 210
      // milliseconds. Reports beyond the expected number would show up in that time, so a count of
      // 1 or 0 means something.
      if (reports.size() >= count && i > 40) break;
    }
    std::lock_guard lock(access);
    // The list is left empty, so the next call counts new reports alone.
    return std::exchange(reports, {});
  }

  std::string folder;
  std::unique_ptr<host::Host> host;
  std::mutex access;
  std::vector<std::string> reports;
};

// The message holds a name, an address and a number, which the test then looks for in the report.
// The throw stands at one place in the code, so repeated calls from the same spot count as the
// same fault.
void Fail() {
  try {
    throw std::out_of_range("anna@example.com has no token 1234");
  } catch (...) {
    ReportException(nullptr);
  }
}

TEST_F(ErrorReportTest, TellWhatFailedAndNothingThatAFamilyWrote) {
  auto client = Client();
  client->Set("environment", "Production");
  for (volatile int i = 0; i < 3; i = i + 1) Fail();  // not unrolled: that makes three places
  // Logged text is another way by which a name could get into the report.
  Log::Warning("anna was here");
  std::vector<std::string> first = Arrived(1);
  ASSERT_EQ(first.size(), 1u) << "once a place";
  for (const char* part : {"out_of_range", "Production", "framework_debug_tests("})
    EXPECT_NE(first[0].find(part), std::string::npos) << part << first[0];
  // A slash would betray a path, and the name of the temporary folder contains anna as well.
  for (const char* part : {"anna", "1234", "/"})
    EXPECT_EQ(first[0].find(part), std::string::npos) << first[0];
  client->DisableSampling();
  for (int i = 0; i < 3; ++i) Fail();
  EXPECT_EQ(Arrived(3).size(), 3u);
}

// Fails in two places by turns. What goes wrong while it tidies up is nobody's business.
struct Ghost : Component {
  // The first frame throws from here, the second from inside the library, since at(1) is out of
  // range for an empty string. Both are out_of_range, so the type alone can't tell the two places
  // apart.
  void OnFrame() override {
    try {
      isFar = !isFar;
      if (isFar) throw std::out_of_range("too far");
      name.at(1) = 'B';  // the library throws the same
    } catch (...) {
      // Another exception is thrown and caught between the first throw and its repetition. The
      // report still has to name the place of the first.
      TidyUp();
      throw;
    }
  }
  static void TidyUp() {
    try {
      throw std::runtime_error("no broom");
    } catch (const std::runtime_error&) {
    }
  }
  bool isFar = false;
  std::string name;
};
struct Train : Component {
  void OnStart() override { StartRoutine(Drive()); }
  // The throw comes after the first wait, so the exception leaves the routine when it is resumed
  // and not within OnStart.
  static Routine Drive() {
    co_await NextFrame();
    throw std::out_of_range("no rail");
  }
};

TEST_F(ErrorReportTest, EachFaultIsToldOnceWhereverItIsCaught) {
  auto client = Client();
  auto object = SceneObject::Create("Toy");
  object->Add<Ghost>();
  object->Add<Train>();
  std::multiset<std::string> components;
  // Ghost fails in each frame, and Arrived runs at least 42 of them, so a place that was reported
  // twice would spoil the count of three.
  for (const std::string& report : Arrived(3)) {
    components.insert(report.find("Ghost") != std::string::npos ? "Ghost" : "Train");
    EXPECT_EQ(report.find("__cxa_throw"), std::string::npos) << "it begins where it was thrown: " << report;
  }
  EXPECT_EQ(components, (std::multiset<std::string>{"Ghost", "Ghost", "Train"}));
}

TEST_F(ErrorReportTest, NothingIsSentWithoutASafeAddress) {
  // The second address leads straight to the running host. A report that was sent there would
  // arrive, so silence means that the client turned the address down.
  for (std::string address : {std::string(), host->Address() + "/errors"}) {
    WebRequest::SetStandIn("");
    auto client = Client(address.c_str());
    Fail();
    EXPECT_EQ(Arrived(0).size(), 0u) << address;
  }
}

TEST_F(ErrorReportTest, AServiceThatKeepsSilentHoldsNothingUp) {
  // Blocks the handler for the whole test, so no report gets an answer.
  std::unique_lock silent(access);
  auto start = std::chrono::steady_clock::now();
  {
    auto client = Client();
    client->DisableSampling();
    for (int i = 0; i < 100; ++i) Fail();
    Frames(10);
    EXPECT_EQ(client->Summary(), "Reports: 0 arrived, 0 failed, 8 on their way");
  }
  EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(2));
}

TEST_F(ErrorReportTest, ACrashIsKeptUntilItHasArrived) {
  // The crash happens in a child process, which shares the folder with the parent. The client must
  // let the signal end the process after noting it, or the status would be 0.
  if (pid_t app = fork(); app == 0) {
    auto client = Client();
    std::raise(SIGSEGV);
    // Reached if the signal didn't end the child; it keeps the child from running the rest of the
    // tests.
    _exit(0);
  } else {
    int status = 0;
    waitpid(app, &status, 0);
    EXPECT_NE(status, 0) << "the system has to know of it, too";
  }
  host->Add(host::Fault::Parse("errors=503"));
  // Three starts of the app: in the first the host refuses the report, which is kept; in the
  // second it arrives; in the third there is nothing left to send.
  for (bool works : {false, true, true}) {
    static int run = 0;
    if (works) host->ClearFaults();
    auto client = Client();
    std::vector<std::string> crashes = Arrived(run == 1 ? 1 : 0);
    ASSERT_EQ(crashes.size(), run++ == 1 ? 1u : 0u) << Logged();
    if (!crashes.empty()) EXPECT_NE(crashes[0].find("\"SEGV\""), std::string::npos) << crashes[0];
  }
}

}  // namespace
