// Accounts, against a service that keeps some.
#include <thread>

#include "engine/device/Preferences.h"
#include "framework/parents/account/AccountModel.h"
#include "framework/parents/account/server/AccountOperations.h"
#include "framework/parents/account/server/SharedKeychainUtil.h"
#include "framework/parents/account/server/WebToken.h"
#include "framework/parents/spare/ProductLineSignInStatus.h"
#include "tests/engine/scene/WorldTest.h"
#include "tools/host/services/Accounts.h"

using namespace engine;
using namespace MirelStore;

namespace {

using Kind = AccountSignInOperationAuthType;

// One member is known to the service, and the operations of a test share one config, which holds
// the tokens.
struct AccountTest : WorldTest {
  void SetUp() override {
    WorldTest::SetUp();
    WebRequest::SetFrameWait(1);
    AddAccounts(host);
    host.Choose("member=mia@example.com:secret1");
    host.Start();
    // Built last, because it takes the address of the host that has just been started.
    config = std::make_shared<AccountWebServerConfig>(host.Address(), "client", StoreEnvironment::Production);
  }
  void TearDown() override {
    Frames(3);
    // Tokens are kept in the Preferences and would otherwise sign in the next test.
    Preferences::DeleteAll();
    WebRequest::SetFrameWait(0);
    WorldTest::TearDown();
  }
  // Runs at most 400 frames and hands the same operation back, so that calls can be chained. One
  // that isn't finished by then comes back as it is, and the expectations on it have to catch
  // that.
  template <class T>
  static std::shared_ptr<T> Wait(std::shared_ptr<T> operation) {
    for (int i = 0; i < 400 && operation->KeepWaiting(); ++i) Frames(1);
    return operation;
  }
  // With Kind::OneTimePasscode the passcode travels in place of the password.
  auto SignIn(const std::string& password, Kind kind = Kind::Password) {
    return Wait(StartOperation<AccountSignInOperation>("mia@example.com", password, kind, config));
  }
  host::Host host;
  std::shared_ptr<AccountWebServerConfig> config;
};

TEST_F(AccountTest, ParentsSignInAndTheirTokensAreNowhereInTheClear) {
  auto wrong = SignIn("secret2");
  // Two levels: Error says that the service refused the request, RequestError says why.
  EXPECT_EQ(wrong->Error(), AccountOperationError::RequestError);
  EXPECT_EQ(wrong->RequestError(), AccountSignInOperationError::WrongInformation);
  EXPECT_TRUE(config->AccessToken().empty());

  EXPECT_EQ(SignIn("secret1")->State(), OperationState::Complete);
  EXPECT_EQ(JsonWebTokenUtil::GetAccountId(config->AccessToken()), "account-of-mia@example.com");
  EXPECT_EQ(SharedKeychainUtil::ReadAccountToken(), config->RefreshToken())
      << "the makers' other apps know it";
  EXPECT_EQ(Preferences::GetString("Mirel.WebService.Accounts.RefreshToken").find("refresh-"),
            std::string::npos);
  // Read after both attempts, so it covers the refused one too. An empty token would fail here as
  // well, since searching for an empty string finds it at 0.
  std::string log = Logged();
  for (const std::string& secret : {std::string("secret1"), config->RefreshToken(), config->AccessToken()})
    EXPECT_EQ(log.find(secret), std::string::npos) << secret;
}

TEST_F(AccountTest, ARejectedTokenIsTradedOnceForAll) {
  SignIn("secret1");
  host.Choose("expire=yes");
  // Drops the requests made by the sign-in, so that the count below starts from nothing.
  host.TakeRequests();
  // Both are started before a frame runs, so both go out with the rejected token, and the second
  // has to make use of the first one's trade.
  auto first = StartOperation<AccountFetchInfoOperation>(config, 0.f);
  auto second = StartOperation<AccountChangeEmailOperation>(config);
  EXPECT_EQ(Wait(first)->EmailAddress(), "mia@example.com");
  EXPECT_TRUE(Wait(second)->ChangeEmailUrl().starts_with(host.Address() + "/account/changeemail/code"));
  int trades = 0;
  for (const std::string& request : host.TakeRequests()) trades += request == "/auth/token";
  EXPECT_EQ(trades, 1);
}

TEST_F(AccountTest, OnlyAServiceThatRejectsTheTokenSignsParentsOut) {
  SignIn("secret1");
  host.Choose("expire=yes");
  // A 500 says nothing about the token, so it is kept for another try; the 401 below rejects it,
  // and it is dropped.
  host.Add(host::Fault::Parse("auth/token=500"));
  EXPECT_EQ(Wait(StartOperation<AccountFetchInfoOperation>(config, 0.f))->Error(),
            AccountOperationError::AuthorizationFailed);
  EXPECT_FALSE(config->RefreshToken().empty());
  // Without this the 500 would still stand beside the 401.
  host.ClearFaults();
  host.Add(host::Fault::Parse("auth/token=401"));
  Wait(StartOperation<AccountFetchInfoOperation>(config, 0.f));
  EXPECT_TRUE(config->RefreshToken().empty());
}

TEST_F(AccountTest, RefusalsSayWhatIsWrong) {
  using Refused = AccountCreationOperationError;
  struct Case {
    const char *email, *password;
    Refused expected;
  };
  // The order counts: the last case creates the account that the sign-in below needs. Its password
  // has quotes and a backslash, so signing in works only if both requests carry it unharmed.
  for (const Case& c : {Case{"mia@example.com", "secret1", Refused::EmailAlreadyExists},
                        {"mia", "secret1", Refused::InvalidEmail},
                        {"tom@example.com", "s", Refused::InvalidPassword},
                        {"tom@example.com", "a \"quoted\" \\ one", Refused::None}})
    EXPECT_EQ(Wait(StartOperation<AccountCreationOperation>(c.email, c.password, config))->RequestError(),
              c.expected)
        << c.email << " " << c.password;
  EXPECT_EQ(Wait(StartOperation<AccountSignInOperation>("tom@example.com", "a \"quoted\" \\ one",
                                                        Kind::Password, config))
                ->State(),
            OperationState::Complete);
}

TEST_F(AccountTest, APasscodeComesByMail) {
  auto ask = [&](const char* email) {
    return Wait(StartOperation<AccountGetOneTimePasscodeOperation>(email, config));
  };
  // The first request finds no earlier passcode; the second, made right after it, finds this one
  // still valid.
  auto sent = ask("mia@example.com");
  EXPECT_EQ(sent->ResponseJson().format.length, 6);
  EXPECT_FALSE(sent->ResponseJson().IsPreviousPasscodeStillValid);
  EXPECT_TRUE(ask("mia@example.com")->ResponseJson().IsPreviousPasscodeStillValid);
  // A space and an ampersand would break up an address that is sent without being escaped.
  auto unknown = ask("a b&c@example.com");
  EXPECT_EQ(unknown->GetOneTimePasscodeOperationRequestError(),
            AccountSignInGetOneTimePasscodeOperationRequestError::UnknownEmailError);
  EXPECT_GT(unknown->ResponseJson().ExpirationDateTime(), 0) << "it looks as if one had been sent";
  // The wrong passcode comes first, so this also shows that one failed try doesn't use up the
  // right one.
  EXPECT_EQ(SignIn("000000", Kind::OneTimePasscode)->Error(), AccountOperationError::RequestError);
  EXPECT_EQ(SignIn("123456", Kind::OneTimePasscode)->State(), OperationState::Complete);
  // The domain is common to the addresses above, so one search covers them.
  EXPECT_EQ(Logged().find("example.com"), std::string::npos) << "whose address it is stays out of the log";
}

TEST_F(AccountTest, LettersArriveWithAllTheirParts) {
  // A letter without a name has to arrive as well, and the quotes in its text must not end it
  // early.
  for (const char* name : {"Mia", ""})
    EXPECT_EQ(Wait(StartOperation<AccountContactUsOperation>("mia@example.com", "ReportBug", name,
                                                             "It is \"broken\".", config))
                  ->State(),
              OperationState::Complete)
        << name;
}

TEST_F(AccountTest, OnlyWhoIsSignedInLearnsOfAnotherApp) {
  // The same question is put twice, and only the sign-in between them changes the answer.
  auto ask = [&] {
    return Wait(StartOperation<ProductLineSignInStatusOperation>("mirelpip-tumbleton", config))
        ->ProductLineSignInStatus();
  };
  EXPECT_EQ(ask(), ProductLineSignInStatus::Unknown);
  SignIn("secret1");
  EXPECT_EQ(ask(), ProductLineSignInStatus::HasSignedIn);
}

TEST_F(AccountTest, SigningOutLeavesNoTokenWhateverTheServiceSays) {
  // "nothing" isn't the path for signing out, so the first round is the one in which the service
  // does its part.
  for (const char* fault : {"nothing=500", "logout=500", "logout=401"}) {
    SignIn("secret1");
    host.Add(host::Fault::Parse(fault));
    Wait(StartOperation<AccountSignOutOperation>(config));
    EXPECT_TRUE(config->AccessToken().empty() && config->RefreshToken().empty()) << fault;
    // Cleared before the next round, which begins with a sign-in of its own.
    host.ClearFaults();
  }
}

// The answer comes when somebody else has signed in: that one stays.
TEST_F(AccountTest, ASilentServiceKeepsNobodySignedIn) {
  SignIn("secret1");
  // The answer is held back for a second. The sleep of 1.2 seconds below outlasts it, and the
  // frames after that let the late answer come in.
  host.Add(host::Fault::Parse("logout=slow1"));
  auto operation = StartOperation<AccountSignOutOperation>(config);
  // Lets the request go out, so that there is an answer to come late.
  Frames(1);
  operation->Cancel();  // as after 30 seconds
  EXPECT_TRUE(config->AccessToken().empty() && config->RefreshToken().empty());
  SignIn("secret1");
  std::this_thread::sleep_for(std::chrono::milliseconds(1200));
  Frames(20);
  EXPECT_FALSE(config->AccessToken().empty());
}

TEST_F(AccountTest, ASlowServiceKeepsNobodyWaiting) {
  // The answer takes far longer than the 0.3 seconds granted to the operation, which therefore
  // ends itself.
  host.Add(host::Fault::Parse("auth/sso=slow3"));
  auto operation = Wait(StartOperation<AccountSingleSignOnOperation>("refresh-1", config, 0.3f));
  EXPECT_EQ(operation->Error(), AccountOperationError::Cancelled);
}

// Nobody else can pretend to be the service.
TEST_F(AccountTest, AServiceWhoseCertificateDoesNotHoldLearnsNothing) {
  // A second host, whose certificate the client has no reason to accept. The connection must fail
  // before the request with the address is sent, so the host may not have noted any.
  host::Host stranger(0, true);
  AddAccounts(stranger);
  stranger.Start();
  auto there =
      std::make_shared<AccountWebServerConfig>(stranger.Address(), "client", StoreEnvironment::Production);
  auto operation = Wait(StartOperation<AccountResetPasswordOperation>("mia@example.com", there));
  EXPECT_EQ(operation->Error(), AccountOperationError::Unknown);
  EXPECT_TRUE(stranger.TakeRequests().empty());
}

TEST(WebToken, ReadsOnlyWhatIsOne) {
  // A token has exactly three parts between dots. The last case has them, but no account id can be
  // read from it.
  for (const char* wrong : {"", "a.b", "a.b.c.d", "....", "YQ.YQ.x"})
    EXPECT_EQ(JsonWebTokenUtil::GetAccountId(wrong), "") << wrong;
  // Lengths 0 to 4 go through every remainder by three, on which the ending of the encoded text
  // depends. The last text yields the value 62, written '+' in plain Base64 and '-' here. Its
  // question marks are escaped because two of them before '>' could be read as a trigraph.
  for (const char* text : {"", "a", "ab", "abc", "abcd", "\?\?>>"})
    EXPECT_EQ(JsonWebTokenUtil::Base64UrlDecode(JsonWebTokenUtil::Base64UrlEncode(text)), text);
  WebToken token;
  token.Payload.AccountId = "7";
  token.Signature = "s";
  EXPECT_EQ(JsonWebTokenUtil::GetAccountId(token.Encode()), "7");
}

}  // namespace
