// What services answer, cut, bent and forged, for everything that reads it.
#include <nlohmann/json.hpp>
#include <regex>

#include "engine/content/Resources.h"
#include "engine/device/Preferences.h"
#include "engine/net/WebRequest.h"
#include "framework/debug/reports/BugReporter.h"
#include "framework/delivery/sources/DownloadRegionOperation.h"
#include "framework/delivery/sources/HostedAssetBundleHostProvider.h"
#include "framework/parents/account/server/AccountOperations.h"
#include "framework/parents/flows/requests/ABTestManager.h"
#include "framework/parents/flows/requests/DefineFlowOperation.h"
#include "framework/parents/flows/services/CoroutineRunner.h"
#include "tests/engine/net/HttpServer.h"
#include "tests/engine/scene/WorldTest.h"

using namespace engine;
using namespace MirelStore;
using nlohmann::ordered_json;
using Connection = HttpServer::Connection;

namespace {

// What a reader works with: the address of the test's server, and the account configuration that
// holds the tokens of whoever is signed in.
struct Asked {
  std::string server;
  std::shared_ptr<AccountWebServerConfig> config;
};
using Taken = std::optional<std::string>;  // none: the reader says that it failed

// One row of the table. The test serves path, lets ask read what comes, and holds the text it
// returns against takes, which has to match from end to end.
struct Reader {
  const char *name, *path;
  const char* answer;  // that it understands; empty: only the status counts
  const char* takes;   // all that it may ever take from an answer
  Taken (*ask)(const Asked&);
  const char* status = "200 OK";
};

// Runs frames until done() holds, but at most 3000, so an operation that never ends fails the test
// instead of hanging it.
template <class Done>
void Until(Done done) {
  for (int i = 0; i < 3000 && !done(); ++i) Frame::Run(kFixedFrame, 1);
  EXPECT_TRUE(done()) << "It waits for ever.";
}
template <class T>
std::shared_ptr<T> Ended(std::shared_ptr<T> operation) {
  Until([&] { return !operation->KeepWaiting(); });
  return operation;
}
// Null unless the operation ended as Complete, so callers can treat every other end as a failure.
template <class T, class... A>
std::shared_ptr<T> Completed(A&&... arguments) {
  auto operation = Ended(StartOperation<T>(std::forward<A>(arguments)...));
  return operation->State() == OperationState::Complete ? operation : nullptr;
}

// Both tokens in one text, so that one comparison with kBefore shows a change in either and one
// pattern checks both.
std::string TokensOf(const Asked& a) { return a.config->AccessToken() + " " + a.config->RefreshToken(); }

template <AccountSignInOperationAuthType kind>
Taken SignIn(const Asked& a) {
  if (!Completed<AccountSignInOperation>("mia@example.com", "secret", kind, a.config)) return {};
  return TokensOf(a);
}
Taken SignUp(const Asked& a) {
  if (!Completed<AccountCreationOperation>("mia@example.com", "secret", a.config)) return {};
  return TokensOf(a);
}
// The new tokens are read from the operation here, not from the configuration as in the other ways
// to sign in.
Taken SignInElsewhere(const Asked& a) {
  auto operation = Completed<AccountSingleSignOnOperation>("shared", a.config, 0.f);
  return operation ? Taken(operation->AccessToken() + " " + operation->RefreshToken()) : Taken();
}
// FetchToken hands back no operation to ask for its state, so success is seen by the tokens having
// changed. This needs an answer whose tokens differ from the old ones, as "new-access" does from
// "old-access".
Taken TradeTokens(const Asked& a) {
  const std::string before = TokensOf(a);
  a.config->FetchToken();
  Until([&] { return !a.config->IsFetchingToken(); });
  return TokensOf(a) == before ? Taken() : TokensOf(a);
}
Taken AskForPasscode(const Asked& a) {
  using Refused = AccountSignInGetOneTimePasscodeOperationRequestError;
  auto operation = Ended(StartOperation<AccountGetOneTimePasscodeOperation>("mia@example.com", a.config));
  // An unknown address counts as shown too, with the same format read from the answer. That is why
  // the "nobody's passcode" row expects a length although its status is 403.
  const bool isShown = operation->State() == OperationState::Complete ||
                       (operation->Error() == AccountOperationError::RequestError &&
                        operation->GetOneTimePasscodeOperationRequestError() == Refused::UnknownEmailError);
  return isShown ? Taken(std::to_string(operation->ResponseJson().format.length)) : Taken();
}
Taken FetchProfile(const Asked& a) {
  auto operation = Completed<AccountFetchInfoOperation>(a.config, 0.f);
  return operation ? Taken(operation->EmailAddress()) : Taken();
}
Taken ChangePassword(const Asked& a) {
  auto operation = Completed<AccountChangePasswordOperation>(a.config);
  // The server's address is cut off, so the pattern in the table can begin at the path.
  return operation ? Taken(operation->Url().substr(a.server.size())) : Taken();
}
// An empty text means that it worked but there is nothing to show, which is not the same as none.
Taken ForgetPassword(const Asked& a) {
  return Completed<AccountResetPasswordOperation>("mia@example.com", a.config) ? Taken("") : Taken();
}
Taken WriteLetter(const Asked& a) {
  return Completed<AccountContactUsOperation>("mia@example.com", "Bug", "Mia", "?", a.config) ? Taken("")
                                                                                              : Taken();
}
// The newest version, and the value of a test.
Taken Configure(const Asked& a) {
  auto operation = Ended(DefineFlowOperation::Start(a.server + "/config/flow"));
  if (operation->State() != OperationState::Complete) return {};
  // What Get returns is dropped. The tests of the answer go through Init, Update and Get so that a
  // forged weight or value that raises an exception there is noticed; the text to check is the
  // version alone.
  ABTestManager::Instance().Init({"toys"});
  ABTestManager::Instance().Update(operation->Flow().ABTestListConfiguration);
  ABTestManager::Instance().Get("toys", 0);
  return operation->Flow().UpdateVersionFlow.UpdateVersion.ToString();
}
Taken FindHost(const Asked& a) {
  using namespace MirelCore;
  auto host = Ended(HostedAssetBundleHostProvider::Start(*CoroutineRunner::Instance(), a.server + "/hab"));
  return host->State() == HostProviderState::Complete ? Taken(host->HostName()) : Taken();
}
Taken FindRegion(const Asked& a) {
  using Region = MirelCore::DownloadRegion::DownloadRegionOperation;
  // The operation is given no address, so the server is put in its place for this one request. It
  // is taken out again before the result is read, or later requests would still find it.
  WebRequest::SetStandIn(a.server);
  auto region = Ended(Region::Start(CoroutineRunner::Instance().Get(), 0, {}));
  WebRequest::SetStandIn("");
  return region->Result() == Region::DownloadRegion::Unknown ? Taken() : Taken(NameOf(region->Result()));
}

constexpr const char *kTokens = R"({"access_token": "new-access", "refresh_token": "new-refresh"})",
                     *kPasscode =
                         R"({"format": {"number": true, "custom": "", "length": 6, "expiry_minutes": 15},
                             "date_expiration": "2030-01-01T00:00:00Z", "expires_in": 900})",
                     *kConfiguration = R"({"settings": {"forceAccountCreation": false},
                         "updateVersion": {"major": 1, "minor": 2, "build": 3},
                         "abTests": {"tests": [{"enabled": true, "name": "toys", "A": {"weight": 1, "value": "3"}}]},
                         "portfolioConfig": {"activePortfolioId": "x"}})";
// Two runs of visible ASCII with one space between: an empty token, or one with a line break or a
// zero byte, does not match. A version is exactly three numbers, such as 1.2.3.
constexpr const char *kTwoTokens = "[!-~]+ [!-~]+", *kVersion = "\\d+\\.\\d+\\.\\d+";

// Some patterns hold a limit of the reader. A passcode's length is 1 to 32: one digit, 10 to 29,
// or 30 to 32. An e-mail address has at most 320 characters and may be empty. The page's code is
// "a/b" because a slash is not among the characters allowed after the path, so it has to come out
// escaped, as in a%2Fb.
const Reader kReaders[] = {
    {"password", "/auth/login", kTokens, kTwoTokens, &SignIn<AccountSignInOperationAuthType::Password>},
    {"passcode", "/auth/otp", kTokens, kTwoTokens, &SignIn<AccountSignInOperationAuthType::OneTimePasscode>},
    {"new account", "/account", kTokens, kTwoTokens, &SignUp},
    {"another app", "/auth/sso", kTokens, kTwoTokens, &SignInElsewhere},
    {"new tokens", "/auth/token", kTokens, kTwoTokens, &TradeTokens},
    {"passcode sent", "/auth/otp", kPasscode, "[1-9]|[12]\\d|3[0-2]", &AskForPasscode},
    {"nobody's passcode", "/auth/otp", kPasscode, "[1-9]|[12]\\d|3[0-2]", &AskForPasscode, "403 Forbidden"},
    {"profile", "/account", R"({"email": "mia@example.com", "id": "7"})", "[^]{0,320}", &FetchProfile},
    {"page", "/account/changepassword", R"({"code": "a/b"})", "/account/changepassword/[-\\w.%+!*()]+",
     &ChangePassword},
    {"forgotten password", "/account/forgotpassword", "", "", &ForgetPassword},
    {"letter", "/account/support/contactus", "", "", &WriteLetter},
    {"configuration", "/config/flow", kConfiguration, kVersion, &Configure},
    {"host of bundles", "/hab", R"({"status": 0, "hab": {"host": "https://example.com"}})",
     "(https://example.com)?", &FindHost},
    {"region", "/json/", R"({"status": "success", "countryCode": "HK"})", "(Not)?Restricted", &FindRegion},
};

// --- How answers are bent

using Answer = std::function<void(Connection&)>;

std::string Repeat(const char* text, int count) {
  std::string all;
  for (int i = 0; i < count; ++i) all += text;
  return all;
}
// Goes on until Send fails, so it is the reader that has to break off; nothing on this side ends
// the answer.
void Endless(Connection& c, const std::string& begin, const std::string& more) {
  if (c.Send(begin))
    while (c.Send(more)) continue;
}

// None of these is ever a success.
std::map<std::string, Answer> Broken(const std::string& status, const std::string& body) {
  // "cut" promises 1000 bytes and sends fewer. "without an end" follows a good body with spaces,
  // which JSON allows, so the text never turns wrong and only its length can stop the reader.
  // "only headers" never sends the blank line that would begin the body. The lambdas copy what
  // they need, since they run after this function has returned.
  const std::string head = "HTTP/1.1 " + status + "\r\n", length = "Content-Length: ";
  return {
      {"cut", [=](Connection& c) { c.Send(head + length + "1000\r\n\r\n" + body); }},
      {"without an end", [=](Connection& c) { Endless(c, head + "\r\n" + body, std::string(1 << 16, ' ')); }},
      {"only headers", [=](Connection& c) { Endless(c, head, "X: " + std::string(1 << 13, 'x') + "\r\n"); }},
      {"no HTTP", [=](Connection& c) { c.Send(body + "\r\n\r\n"); }},
      {"500", [=](Connection& c) { c.Answer("500 Oh", body); }},
      {"404", [=](Connection& c) { c.Answer("404 Not Found", body); }},
      {"to a file",
       [=](Connection& c) { c.Answer("302 Found", body, "Location: file:///etc/hostname\r\n"); }},
  };
}

std::vector<std::string> Unreadable(const std::string& answer) {
  // Most of these are broken JSON, but a few parse well and have the wrong type at the top, such
  // as null, 17 or the answer inside an array. The zero byte is added as a string of length one,
  // because a literal would end at it. The 100000 brackets, closed and unclosed, are there for
  // parsers that call themselves for each level.
  const std::string half = answer.substr(0, answer.size() / 2);
  return {"",
          "null",
          "17",
          "\"text\"",
          "[" + answer + "]",
          "<html><body>Sorry</body></html>",
          half,
          answer + answer,
          half + std::string(1, '\0') + answer.substr(half.size()),
          "{\"x\": \"\xff\", " + answer.substr(1),
          Repeat("[", 100000),
          Repeat("[", 100000) + Repeat("]", 100000),
          Repeat("{\"a\":", 100000) + "1" + Repeat("}", 100000)};
}

// The answer with something else in each place, one at a time.
std::vector<std::string> Forged(const std::string& answer) {
  // These are pieces of JSON text, not values, so they can hold what a JSON library might refuse
  // to build or would write differently.
  static const std::vector<std::string> values = {"null",
                                                  "-1",
                                                  "0",
                                                  "2147483647",
                                                  "18446744073709551615",
                                                  "1e300",
                                                  "true",
                                                  "\"\"",
                                                  "[]",
                                                  "{}",
                                                  "[[], 7]",
                                                  R"("file:///etc/passwd")",
                                                  R"("http://example.com")",
                                                  R"("a\r\nEvil: b")",
                                                  R"("a\u0000b")",
                                                  "\"" + std::string(500000, 'x') + "\"",
                                                  "\"" + Repeat("%40", 100000) + "\"",
                                                  Repeat("[", 500000) + Repeat("]", 500000)};
  // Flattening gives a path for each leaf, and the loop below adds the paths of its parents, short
  // of the root. "/format/length" yields itself and "/format"; the set keeps one "/format"
  // although every leaf under it yields one.
  const ordered_json right = ordered_json::parse(answer), leaves = right.flatten();
  std::set<std::string> places;
  for (const auto& leaf : leaves.items())
    for (ordered_json::json_pointer place(leaf.key()); !place.empty(); place.pop_back())
      places.insert(place.to_string());
  std::vector<std::string> all;
  for (const std::string& place : places) {
    ordered_json forged = right;
    // A marker goes into the place, and the value then replaces it in the dumped text, quotes
    // included: "HERE" with its quotes has 6 characters. None of the answers contains this text,
    // so the first find is the right one. Two places, as in kTokens, give 2 times 18 bodies.
    forged[ordered_json::json_pointer(place)] = "HERE";
    const std::string text = forged.dump();
    const size_t at = text.find("\"HERE\"");
    for (const std::string& value : values) all.push_back(text.substr(0, at) + value + text.substr(at + 6));
  }
  return all;
}

// --- The table

class ServiceAnswersTest : public WorldTest {
 protected:
  void SetUp() override {
    WorldTest::SetUp();
    // The handler below captures nothing, so the text it adds to is static and may still hold
    // something from before.
    exceptions.clear();
    Log::SetHandler([](LogKind kind, const std::string& text, const Object*) {
      if (kind == LogKind::kException) exceptions += text + "\n";
    });
    Types::AddFolders();
    ASSERT_TRUE(Resources::Open(CONTENT "/store"));
    WebRequest::SetFrameWait(1);
  }
  // Waiting, preferences and resources are global, so they are put back here, before the base
  // class takes down its world.
  void TearDown() override {
    Frames(3);
    WebRequest::SetFrameWait(0);
    Preferences::DeleteAll();
    Resources::Reset();
    WorldTest::TearDown();
  }

  // One at a time: the server's thread copies the answer when the request has come.
  void Serve(const Reader& reader) {
    server = std::make_unique<HttpServer>(
        std::map<std::string, HttpServer::Handler>{{reader.path, [this](Connection& c, const std::string&) {
                                                      // The lock covers the copy alone. An endless answer
                                                      // runs until its client is gone, and Ask needs the
                                                      // lock meanwhile to set the next one.
                                                      std::unique_lock lock(access);
                                                      const Answer now = answer;
                                                      lock.unlock();
                                                      now(c);
                                                    }}});
    asked.server = server->Address("");
    asked.config =
        std::make_shared<AccountWebServerConfig>(asked.server, "client", StoreEnvironment::Production);
  }
  Taken Ask(const Reader& reader, Answer next) {
    {
      std::lock_guard lock(access);
      answer = std::move(next);
    }
    // Puts the old tokens back when this configuration is new or when the last reader took others,
    // so each call starts from the same account.
    if (TokensOf(asked) != kBefore) {
      asked.config->SetAccessToken("old-access");
      asked.config->SetRefreshToken("old-refresh");
    }
    const Taken taken = reader.ask(asked);
    // A reader that reports a failure must not have stored half of an answer, say a new access
    // token beside the old refresh token.
    if (!taken) EXPECT_EQ(TokensOf(asked), kBefore) << "who was signed in stays so";
    // The exchange empties the text as it is compared, so an exception is blamed on one answer and
    // not on those after it.
    EXPECT_EQ(std::exchange(exceptions, {}), "");
    return taken;
  }
  // Uses the row's own status, since one row understands its answer under 403. The body is copied
  // because the answer is sent later, on the server's thread.
  static Answer With(const Reader& reader, const std::string& body) {
    return [status = reader.status, body](Connection& c) { c.Answer(status, body); };
  }

  // Has to equal the two tokens that Ask sets, joined as TokensOf joins them.
  static constexpr const char* kBefore = "old-access old-refresh";
  static inline std::string exceptions;
  // Guards answer, which the test writes and the server's thread reads.
  std::mutex access;
  Answer answer;
  Asked asked;
  // Declared last and so destroyed first, while the answer and the mutex that its handler uses
  // still exist.
  std::unique_ptr<HttpServer> server;
};

// Each reader first has to take the right answer, which shows that the later refusals come from
// the bending and not from a reader that refuses everything.
TEST_F(ServiceAnswersTest, NothingBentIsTakenAndNothingKnownIsLost) {
  for (const Reader& reader : kReaders) {
    SCOPED_TRACE(reader.name);
    Serve(reader);
    const std::string right = reader.answer;
    EXPECT_TRUE(Ask(reader, With(reader, right))) << "the right answer";
    for (const auto& [name, broken] : Broken(reader.status, right)) EXPECT_FALSE(Ask(reader, broken)) << name;
    // Where the status alone counts, a bent body proves nothing, and Forged could not parse an
    // empty answer.
    if (right.empty()) continue;
    for (const std::string& body : Unreadable(right))
      EXPECT_FALSE(Ask(reader, With(reader, body))) << body.substr(0, 100);
    const std::regex takes(reader.takes);
    for (const std::string& body : Forged(right)) {
      const Taken taken = Ask(reader, With(reader, body));
      // A forged answer may be refused or taken, but what is taken has to be short and fit the
      // pattern. The length is tested first, so the pattern never runs over half a million
      // characters, which can exhaust the stack of a recursive matcher. The message may read
      // taken, as the check can only fail when there is one.
      EXPECT_TRUE(!taken || (taken->size() < 20000 && std::regex_match(*taken, takes)))
          << body.substr(0, 300) << " gives " << taken->substr(0, 100);
    }
  }
}

}  // namespace
