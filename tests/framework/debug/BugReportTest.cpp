// Bug reports, on their way to a real server, and the texts that they are made of.
#include <httplib.h>

#include <mutex>
#include <thread>

#include "engine/net/WebRequest.h"
#include "framework/debug/overlay/DebugUtils.h"
#include "framework/debug/reports/BugReporter.h"
#include "tests/engine/scene/WorldTest.h"
#include "tools/host/Host.h"

using namespace engine;
using namespace MirelDebug;

namespace {

// Checks the text helpers of the debug tools, then the bug reporter from the gathering of sections
// to the upload. The upload goes to a host that runs in the same process, and the test reads the
// outcome from the log. The mutex in the fixture is shared with the host's handler, so a test can
// hold an answer back for as long as it likes. Frames have to run while a report is under way,
// because Send waits for the reporter by stepping the world.
struct Section {
  int value = 0;
  void Fields(FieldVisitor& f) { f("value", value); }
};

// The unit is chosen before the number is rounded: 1048575 is one byte short of a megabyte, so it
// stays in KB, and 1023.999 is then rounded to 1024.
TEST(DebugUtils, SizesAreShort) {
  const std::pair<int64_t, const char*> cases[] = {
      {0, "0 B"},           {1, "1 B"},        {1023, "1023 B"},     {1024, "1 KB"},    {1536, "1.5 KB"},
      {1048575, "1024 KB"}, {1048576, "1 MB"}, {1073741824, "1 GB"}, {-1536, "-1.5 KB"}};
  for (const auto& [bytes, text] : cases) EXPECT_EQ(DebugUtils::ByteFormat(bytes), text);
}

// The result ends at the first line that differs, with the line before it for context. In the
// first case that is a, then b against x, and the later c and d are left out. When the very first
// line differs, the context is an empty line.
TEST(DebugUtils, LinesThatDiffer) {
  EXPECT_EQ(DebugUtils::LineBasedDiff("a\nb\nc", "a\nx\nc\nd"), "left:\na\nb\nright:\na\nx\n");
  EXPECT_EQ(DebugUtils::LineBasedDiff("a", "b"), "left:\n\na\nright:\n\nb\n");
}

// A masked value has to end where its quotes end: an escaped quote inside it doesn't stop the
// masking, and JSON inside a string keeps its escapes. Plain sentences that merely mention a token
// or a code must come out unchanged, or the logs would lose their meaning.
TEST(DebugUtils, SecretsAreLeftOut) {
  const std::pair<const char*, const char*> cases[] = {
      {R"({"refresh_token" : "a\"b", "id": 7})", R"({"refresh_token" : "****", "id": 7})"},
      {"https://x.y/z?token=abc&page=2", "https://x.y/z?token=****&page=2"},
      {"Authorization: Bearer abc def", "Authorization: ****"},
      {R"({"password":"a b","passcode":"1"})", R"({"password":"****","passcode":"****"})"},
      {R"(data = "{\"access_token\":\"abc\",\"expires_in\":3}")",
       R"(data = "{\"access_token\":\"****\",\"expires_in\":3}")"},
      {R"({"token": "", "id": 7})", R"({"token": "", "id": 7})"},
      {R"({"code":"9f2","email":"dad@example.com"})", R"({"code":"****","email":"****"})"},
      {"https://x.y/z?to=mum.x%40example.com&a=1", "https://x.y/z?to=****&a=1"},
      {"response code = 404, 2 @ 3.", "response code = 404, 2 @ 3."},
      {"Couldn't get authorization token", "Couldn't get authorization token"},
      {"Refreshing tokens for https://x.y", "Refreshing tokens for https://x.y"}};
  for (const auto& [text, safe] : cases) EXPECT_EQ(DebugUtils::WithoutSecrets(text), safe);
}

class BugReportTest : public WorldTest {
 protected:
  void TearDown() override {
    WebRequest::SetStandIn("");
    WorldTest::TearDown();
  }
  // Returns what was logged once the reporter is done. After 5000 rounds of at least a millisecond
  // it gives up, so a reporter that hangs fails the test instead of blocking it.
  static std::string Send() {
    Ref<BugReporter> reporter = BugReporter::Instance();
    {
      // The handler needs this mutex to answer, so the first report is still under way when the
      // second is asked for. The lock has to end before the loop below, which waits for that
      // answer.
      std::lock_guard unanswered(access);
      reporter->SendBugReport();
      reporter->SendBugReport();  // one at a time
    }
    for (int i = 0; i < 5000 && reporter->IsSendingBugReport(); ++i) {
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
      Frames(1);
    }
    return Logged();
  }
  static inline std::mutex access;  // the host answers once it is free
};

// Adding a name again replaces the value but not the position: first goes from 1 to 3 and still
// stands ahead of second.
TEST_F(BugReportTest, SectionsKeepTheirPlaces) {
  Ref<BugReporter> reporter = BugReporter::Instance();
  reporter->OnCreateBugReport.Add([](BugReport& report) {
    report.Add("first", Section{1});
    report.Add("second", Section{2});
    report.Add("first", Section{3});
  });
  EXPECT_EQ(reporter->CreateBugReport().ToJsonString(),
            "{\n\"first\" : {\"value\":3}\n,\"second\" : {\"value\":2}\n}\n");
}

TEST_F(BugReportTest, TheLogSaysWhatBecameOfIt) {
  host::Host host;
  std::string answer;
  int status = 200, received = 0;
  host.Post("/api/1.0/support/uploadConsoleLog", [&](const httplib::Request& request,
                                                     httplib::Response& response) {
    std::lock_guard lock(access);
    // Counts a request when both its type and its body are right; the body is that of a report
    // without sections.
    received += request.get_header_value("Content-Type") == "application/json" && request.body == "{\n}\n";
    response.status = status;
    response.set_content(answer, "application/json");
  });
  host.Start();
  WebRequest::SetStandIn(host.Address());
  // Success takes both status 200 and a 1 in the answer, so 201 with the same body is a failure. A
  // refusal is logged with its title and description if it has them, otherwise with the raw
  // answer, even if that isn't JSON.
  const struct {
    int status;
    const char *answer, *line;
  } cases[] = {{200, R"({"status": 1})", "[Export] Upload complete"},
               {200, R"({"status": 0, "errorTitle": "E", "errorDescription": "D"})", "error = E: D"},
               {200, R"({"status": 0})", R"(data = {"status": 0})"},
               {200, "sorry", "data = sorry"},
               {201, R"({"status": 1})", "Request failed: data"},
               {500, R"({"status": 1})", "Upload failed: status = "}};
  for (const auto& c : cases) {
    status = c.status;
    answer = c.answer;
    received = 0;
    EXPECT_NE(Send().find(c.line), std::string::npos) << c.line;
    EXPECT_GT(received, 0);  // more when a connection broke off
  }
}

}  // namespace
