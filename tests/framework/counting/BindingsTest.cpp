// What the app tells of itself, to whom, and what it plans for later.
#include <httplib.h>

#include <atomic>
#include <mutex>
#include <thread>

#include "engine/device/Preferences.h"
#include "engine/net/WebRequest.h"
#include "framework/base/values/Hashes.h"
#include "framework/counting/AppsFlyerWrapper.h"
#include "framework/counting/FirebaseWrapper.h"
#include "framework/counting/MixpanelPlatform.h"
#include "framework/counting/ShareInviteUrl.h"
#include "framework/device/spare/BadgeNotification.h"
#include "framework/device/spare/NotificationSchedulerBase.h"
#include "tests/engine/scene/WorldTest.h"
#include "tools/host/services/Counting.h"

using namespace engine;

namespace {

struct BindingsTest : WorldTest {
  void SetUp() override {
    WorldTest::SetUp();
    // Preferences outlast a test, so what an earlier one stored would change the answers of this
    // one.
    Preferences::DeleteAll();
  }
};

TEST_F(BindingsTest, EventsReachTheirServiceWithAllThatBelongsToThem) {
  // The handler runs on a thread of the server while the test reads the list, so both take this
  // lock.
  std::mutex access;
  std::vector<std::string> events;
  host::Host host;
  host.Get("/track/", [&](const httplib::Request& request, httplib::Response& response) {
    std::lock_guard lock(access);
    events.push_back(MirelStorage::Base64::Decode(request.get_param_value("data")));
    response.set_content("1", "text/plain");
  });
  host.Start();
  // Requests meant for the service now go to the local host. The setting belongs to the whole
  // program and has to be taken back.
  WebRequest::SetStandIn(host.Address());
  WebRequest::SetFrameWait(1);
  MirelMixpanelBinding::DefaultMixpanelPlatform platform("secret", "me", false);
  platform.RegisterSuperProperties({{"Locale", "de"}, {"Tab", "all"}});
  // "Tab" is set twice, and the event's own value wins over the general one. "token" is different:
  // the platform's own key must stay, whatever the event says.
  platform.TrackEvent("Link", {{"Tab", "Home"}, {"count", int64_t{3}}, {"token", "other"}});
  auto hasCome = [&] {
    std::lock_guard lock(access);
    return !events.empty();
  };
  // Frames let the request go on, and the sleep gives the server's thread real time. The loop
  // gives up after about ten seconds.
  for (int i = 0; i < 1000 && !hasCome(); ++i) {
    Frames(1);
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
  }
  // More frames after the first arrival give a repeated event the chance to show itself, which the
  // check for exactly one needs.
  Frames(20);
  // Both settings are put back before the ASSERT, which leaves the test when it fails and would
  // hand them on to the next one.
  WebRequest::SetStandIn("");
  WebRequest::SetFrameWait(0);
  ASSERT_EQ(events.size(), 1u) << Logged();
  for (const char* part : {R"("event":"Link")", R"("distinct_id":"me")", R"("token":"secret")",
                           R"("Locale":"de")", R"("Tab":"Home")", R"("count":3)"})
    EXPECT_NE(events[0].find(part), std::string::npos) << part << events[0];
}

// Writes "[" when collecting is switched on, "]" when it is switched off, and the names of events
// between them.
struct Recorder : MirelFirebaseBinding::IFirebasePlatform {
  explicit Recorder(std::string* log) : log(log) {}
  std::string* log;
  // The wrapper owns the recorder once it is set, so the callback is static, where the test can
  // still reach it and choose when the service is ready.
  static inline Delegate<void(const std::string&)> answer;
  void CheckDependencies(Delegate<void(const std::string&)> then) override { answer = std::move(then); }
  std::string CreateApp() override { return "app"; }
  void SetAnalyticsCollectionEnabled(bool enabled) override { *log += enabled ? "[" : "]"; }
  void LogEvent(const std::string& name, const MirelAnalytics::EventInfo&) override {
    if (name == "bad") throw std::runtime_error("refused");
    *log += name;
  }
};

TEST_F(BindingsTest, EventsWaitForTheirServiceAndItCollectsOnlyThem) {
  using MirelFirebaseBinding::FirebaseWrapper;
  std::string log;
  FirebaseWrapper::SetPlatform(std::make_unique<Recorder>(&log));
  // Sent even before Initialize. This event and the next must wait in order until the service has
  // answered.
  FirebaseWrapper::SendEvent("a", {});
  FirebaseWrapper::Initialize();
  FirebaseWrapper::SendEvent("b", {});
  EXPECT_EQ(log, "");
  Recorder::answer("Available");
  FirebaseWrapper::SendEvent("c", {});
  // The waiting events go out together within one pair of brackets, and a later event opens a pair
  // of its own.
  EXPECT_EQ(log, "[ab][c]");
  // The error reaches the caller, but collecting must be switched off first: the log gains an
  // empty pair.
  EXPECT_ANY_THROW(FirebaseWrapper::SendEvent("bad", {}));
  EXPECT_EQ(log, "[ab][c][]") << "it went on collecting";
  // The recorder points to the local log, so it has to go before the test ends.
  FirebaseWrapper::SetPlatform(nullptr);
}

TEST_F(BindingsTest, ASecondServiceIsReadyOnlyWithASafeAddress) {
  using namespace MirelFirebaseBinding;
  std::atomic<int> arrived = 0;
  host::Host host;
  host.Post("/events", [&](const httplib::Request& request, httplib::Response&) {
    // Adds 1 just for a request with exactly this body, so an event with a wrong name or type
    // isn't counted. The counter is atomic because the server adds to it on its own thread.
    arrived += request.body == R"({"name":"Opened","params":{"count":3}})";
  });
  host.Start();
  Ref<FirebaseOptions> options = SceneObject::Create("Options")->Add<FirebaseOptions>();
  for (bool isSafe : {false, true}) {
    for (std::string address : {std::string(), host.Address() + "/events"}) {
      WebRequest::SetStandIn(isSafe ? host.Address() : "");
      options->Address = address;
      // Each of the four turns gets a platform of its own, made from the options as they are now,
      // so the address must be set before.
      FirebaseWrapper::SetPlatform(FirebaseWrapper::PlatformFor(options));
      FirebaseEvent event;
      event.AddParameter("count", int64_t{3});
      // Sent before Initialize, so the event has to wait and arrives only if the service becomes
      // ready.
      FirebaseWrapper::SendEvent("Opened", event);
      FirebaseWrapper::Initialize();
      Frames(3);
      EXPECT_EQ(FirebaseWrapper::IsFirebaseReady(), isSafe && !address.empty()) << address;
    }
  }
  for (int i = 0; i < 500 && !arrived; ++i) std::this_thread::sleep_for(std::chrono::milliseconds(10));
  EXPECT_EQ(arrived, 1);
  WebRequest::SetStandIn("");
  FirebaseWrapper::SetPlatform(nullptr);
}

TEST_F(BindingsTest, ALinkMayHoldTheNext) {
  MirelAppsFlyerBinding::ConversionData data(
      R"({"af_status": "Non-organic", "http_referrer":)"
      R"( "https://a.example/?Action=https%3A%2F%2Fb.example%2F%3Faf_dp%3Dapp%253A%252F%252Fx%253Fto%253Dmenu&c=1"})");
  EXPECT_FALSE(data.IsOrganicInstall());
  EXPECT_EQ(data.OneLinkInstallRaw(), "https://b.example/?af_dp=app%3A%2F%2Fx%3Fto%3Dmenu");
  EXPECT_EQ(data.Json().af_dp, "app://x?to=menu");
  // Without the flag only the parameters of the innermost link count, here "to". With it, those
  // found on the way are added.
  EXPECT_EQ(data.GetUrlParametersFromData(false), (std::map<std::string, std::string>{{"to", "menu"}}));
  EXPECT_EQ(data.GetUrlParametersFromData(true).size(), 4u);
  // Text that isn't JSON doesn't throw but counts as an organic installation.
  EXPECT_TRUE(MirelAppsFlyerBinding::ConversionData("{broken").IsOrganicInstall());
}

TEST_F(BindingsTest, WhereAnInstallationCameFromIsAskedOnceAndKept) {
  using namespace MirelAppsFlyerBinding;
  AppsFlyerWrapper::SetPlatform(nullptr);
  AppsFlyerWrapper::SetAPIKeys({});
  int answers = 0;
  bool wasFirst = false;
  // The list of listeners is shared by the whole program. It is cleared first to drop those of
  // others, and again at the end, since the listener refers to locals of this test.
  AppsFlyerWrapper::OnConversionDataReceived.Clear();
  AppsFlyerWrapper::OnConversionDataReceived.Add([&](bool isFirst, const ConversionData&) {
    ++answers;
    wasFirst = isFirst;
  });
  // Nothing is stored yet, because SetUp has emptied the preferences. After the answer the same
  // call finds the data.
  EXPECT_FALSE(AppsFlyerWrapper::LoadCachedConversionData());
  AppsFlyerWrapper::LoadConversionData();
  // The second call comes while the first is still under way and must not lead to a second answer.
  AppsFlyerWrapper::LoadConversionData();
  Frames(70);
  EXPECT_EQ(answers, 1);
  EXPECT_TRUE(wasFirst);
  EXPECT_FALSE(AppsFlyerWrapper::RequestInProgress());
  EXPECT_TRUE(AppsFlyerWrapper::LoadCachedConversionData());
  // More time passes to show that the answer isn't given again.
  Frames(70, 1);
  EXPECT_EQ(answers, 1) << "the timer has stopped";
  AppsFlyerWrapper::OnConversionDataReceived.Clear();
}

TEST_F(BindingsTest, TheAttributionServiceGetsEventsAsTextOnceItHasStarted) {
  using namespace MirelAppsFlyerBinding;
  struct Service : IAppsFlyerPlatform {
    explicit Service(std::string* sent) : sent(sent) {}
    std::string* sent;
    void Initialize(const std::string&, const std::string&, Ref<AppsFlyerListener>) override {}
    void EnableCoppaCompliance() override {}
    // Values arrive here as text: the number 2 has become "2". at() throws if "count" is missing,
    // so a lost parameter can't go unnoticed.
    void SendEvent(const std::string& name, const std::map<std::string, std::string>& values) override {
      *sent += name + values.at("count");
    }
  };
  std::string sent;
  AppsFlyerWrapper::SetPlatform(std::make_unique<Service>(&sent));
  AppsFlyerWrapper::SetAPIKeys({});
  // Before the start an event is dropped and not kept for later, so "early1" never shows up.
  // LoadConversionData is what starts the service.
  AppsFlyerAnalyticsBridge::TrackCustomEvent("early", {{"count", int64_t{1}}}, false);
  AppsFlyerWrapper::LoadConversionData();
  AppsFlyerAnalyticsBridge::TrackCustomEvent("late", {{"count", int64_t{2}}}, false);
  EXPECT_EQ(sent, "late2");
  // The service writes to a local text, so it is removed while that still exists.
  AppsFlyerWrapper::SetPlatform(nullptr);
}

TEST_F(BindingsTest, LinksForFriendsNameTheirCampaign) {
  using MirelShareInvite::ShareInviteUrlUtil;
  host::Host host;
  host::AddCounting(host);
  host.Start();
  MirelAppsFlyerBinding::AppsFlyerWrapper::SetPlatform(nullptr);
  MirelAppsFlyerBinding::AppsFlyerWrapper::SetAPIKeys({});
  MirelAppsFlyerBinding::AppsFlyerWrapper::LoadConversionData();
  std::string links;
  auto ask = [&](const char* campaign) {
    // The campaign is written before its link, so an answer can be matched with its question. The
    // link comes through a callback, at once or some frames later.
    ShareInviteUrlUtil::GenerateShareInviteUrl(
        "mail", campaign, "x",
        [&links, campaign](const std::string& l) { links += std::string(campaign) + ":" + l + " "; });
  };
  // Waits up to about five seconds for an answer and hands it over, leaving the text empty for the
  // next question.
  auto answers = [&] {
    for (int i = 0; i < 500 && links.empty(); ++i) {
      std::this_thread::sleep_for(std::chrono::milliseconds(10));
      Frames(1);
    }
    return std::exchange(links, {});
  };
  MirelShareInvite::ShareInviteUrlAndroidPlatform::UseFor(host.Address() + "/invite");
  ask("spring");
  // No frame has run, so the plain link came at once and without asking the host; it names no
  // campaign.
  EXPECT_EQ(links, "spring:https://www.example.com/vornalet ") << "an unsafe address isn't asked";
  links.clear();
  WebRequest::SetStandIn(host.Address());
  MirelShareInvite::ShareInviteUrlAndroidPlatform::UseFor("https://links.example.com/invite");
  ask("a b");
  EXPECT_EQ(answers(), "a b:https://www.example.com/vornalet?template=x&channel=mail&campaign=a+b ");
  // From here on the host answers invitations with 503. The callback must still come, with an
  // empty link.
  host.Add(host::Fault::Parse("invite=503"));
  ask("none");
  EXPECT_EQ(answers(), "none: ") << "the caller has a link for that";
  WebRequest::SetStandIn("");
  ShareInviteUrlUtil::SetPlatform(nullptr);
  MirelAppsFlyerBinding::AppsFlyerWrapper::SetPlatform(nullptr);
}

TEST_F(BindingsTest, NotificationsAreKeptUntilTheirTimeHasPassed) {
  using namespace MirelNotifications;
  EXPECT_EQ(MirelNotification::HashOf(""), 757602046);
  EXPECT_EQ(MirelNotification::HashOf("abc"), -320589142);
  Clock::SetStart(1'800'000'000'000);
  // Scheduled times are seconds of local time while the clock counts milliseconds of UTC, so the
  // offset, given in minutes, is added as seconds.
  int64_t now = 1'800'000'000 + Clock::UtcOffsetMinutes(1'800'000'000'000) * 60;
  Ref<NotificationService> service = NotificationService::Instance();
  service->InitializeService("Test", "App Start");
  // Three tries with one ID: the first is already past and is dropped, the second is kept, and the
  // third doesn't replace it. With "later" that makes two.
  for (int64_t time : {now - 5, now + 60, now + 90})
    service->ScheduleNotification({"once", time, "Hello", {}});
  service->ScheduleNotification({"later", now + 5000, "Hello", {{"Action", "menu"}}});
  ASSERT_EQ(service->GetCurrentListOfMirelNotifications().size(), 2u);
  EXPECT_EQ(service->GetCurrentListOfMirelNotifications()[0].ScheduledTime(), now + 60);
  // The clock moves on by 100 seconds, past the first one at 60 but not past the one at 5000.
  // Coming back from a pause clears out what has passed.
  Clock::SetStart(1'800'000'100'000);
  service->OnPause(false);
  ASSERT_EQ(service->GetCurrentListOfMirelNotifications().size(), 1u);

  service->LastFiredNotification =
      std::make_unique<MirelNotification>(service->GetCurrentListOfMirelNotifications()[0]);
  EXPECT_EQ(service->DecorateEventInfo("App Start", {}).size(), 2u);
  // A notification that fired is told of once: the first event takes its two values, and the next
  // finds none.
  EXPECT_EQ(service->DecorateEventInfo("App Start", {}).size(), 0u);
  // The clock is shared too, and a fixed start would upset later tests.
  Clock::UseSystem();
}

struct Reminder : MirelNotifications::INotification<int> {
  bool OnFireNotificationCheck(int) override { return true; }
  // The time lies far in the future, so the service doesn't drop the notification as past. The ID
  // must be the one GetUniqueID gives, as the scheduler finds its own by it.
  MirelNotifications::MirelNotification GetNotification() override { return {"mine", 4'000'000'000, "", {}}; }
  std::string GetUniqueID() const override { return "mine"; }
};
struct Scheduler : MirelNotifications::NotificationSchedulerBase<int> {
  void OnStart() override {
    // The list has to be filled before the base class starts, and the removal after it goes by the
    // same list.
    Notifications.push_back(std::make_unique<Reminder>());
    NotificationSchedulerBase::OnStart();
    RemovePreviouslyScheduledNotifications();
  }
};

TEST_F(BindingsTest, ASchedulerTakesBackOnlyItsOwnNotifications) {
  Ref<MirelNotifications::NotificationService> service = MirelNotifications::NotificationService::Instance();
  service->InitializeService("Test", "App Start");
  // Stands for one that an earlier run left behind. The scheduler must remove it and leave
  // "other", which isn't in its list.
  service->ScheduleNotification(Reminder().GetNotification());
  service->ScheduleNotification({"other", 4'000'000'000, "", {}});
  SceneObject::Create("Scheduler")->Add<Scheduler>();
  Frames(2);
  ASSERT_EQ(service->GetCurrentListOfMirelNotifications().size(), 1u);
  EXPECT_EQ(service->GetCurrentListOfMirelNotifications()[0].ID, "other");
}

TEST_F(BindingsTest, BadgesAreToldOfWithTheEventThatIsNamedForThem) {
  using MirelNotifications::BadgeNotification;
  struct Device : MirelNotifications::IBadgeNotificationPlatform {
    void RegisterForBadgeNotifications() override {}
    void ScheduleBadgeNotification(int, int64_t) override {}
    void OnApplicationPause(bool) override {}
    void OnDestroy() override {}
    int DecorateEventInfoPriority() const override { return 0; }
    // Adds its value to any event it is asked about. So where the result is empty below,
    // BadgeNotification has held the event back itself.
    MirelAnalytics::EventInfo DecorateEventInfo(const std::string&, MirelAnalytics::EventInfo info) override {
      MirelAnalytics::SetInfo(info, BadgeNotification::BadgeReceived, true);
      return info;
    }
  };
  BadgeNotification::SetPlatform(std::make_unique<Device>());
  // As long as no name is set for the exit event nothing is added, even to an event that looks
  // right, and the log says why.
  EXPECT_TRUE(BadgeNotification::DecorateEventInfo("App Exit", {}).empty());
  EXPECT_NE(Logged().find("EventAppExit was never set"), std::string::npos);
  BadgeNotification::EventAppExit = "App Exit";
  EXPECT_EQ(BadgeNotification::DecorateEventInfo("App Exit", {}).size(), 1u);
  // With the name set, an event of another name still gets nothing.
  EXPECT_TRUE(BadgeNotification::DecorateEventInfo("App Start", {}).empty());
  // The name and the platform are static, so both are put back for the tests that follow.
  BadgeNotification::EventAppExit.clear();
  BadgeNotification::SetPlatform(nullptr);
}

}  // namespace
