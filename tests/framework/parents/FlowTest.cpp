// Which screens the store's flows show, on its real templates and without a server.
#include "engine/content/Resources.h"
#include "engine/core/Time.h"
#include "engine/device/Preferences.h"
#include "framework/parents/account/AccountGetStartedCoordinator.h"
#include "framework/parents/dev/mocks/MockStoreModel.h"
#include "framework/parents/flows/ParentalLockCoordinator.h"
#include "framework/parents/flows/StoreFacade.h"
#include "framework/parents/flows/migration/BundleUserMigrationViews.h"
#include "framework/parents/flows/services/StoreServices.h"
#include "framework/parents/flows/settings/PlayerPrefsUtil.h"
#include "framework/parents/flows/settings/StorePrefs.h"
#include "framework/parents/promo/otherapps/AppStoreOverlay.h"
#include "framework/parents/screens/views/NoticeViews.h"
#include "framework/parents/screens/views/ParentalLockView.h"
#include "tests/engine/scene/WorldTest.h"

using namespace engine;
using namespace MirelStore;
using namespace MirelBundleUserMigration;

namespace {

// Drives whole flows of parents' screens through a real facade whose model is a mock, pressing the
// screens as a parent would and watching which ending is called. A test first chooses the mock's
// state, then calls Start(), and only then opens a flow, since the state is read on the way.
// Screen() lets frames pass until a view can be used, and the endings are gathered in a string, so
// that both their kind and their order show. Services, preferences and mock defaults are shared by
// the whole process, which is why the fixture resets them around the tests. MigrationTest adds the
// steps that lead an existing player up to the gate and past it.
class TestModel : public IAppModel {
 public:
  IStoreModel& Store() override { return *store; }
  bool IsInitialized() const override { return store->IsInitialized(); }
  void Init() override { store->Init(); }
  // The mock comes into being together with the model, so a test names the default state it wants
  // before the facade is started.
  std::shared_ptr<MockStoreModel> store = MockDefaultValueUtil::Create<MockStoreModel>();
};

class TestFacade : public StoreFacade {
 protected:
  std::string PlayerPrefsPrefix() const override { return "Test"; }
  std::unique_ptr<IAppModel> CreateAppModel() override { return std::make_unique<TestModel>(); }
};

class FlowTest : public WorldTest {
 protected:
  void SetUp() override {
    // The world comes first, then the type folders and the templates; what an earlier test left in
    // preferences, services and mocks is cleared before a facade starts.
    WorldTest::SetUp();
    Types::AddFolders();
    Resources::Open(CONTENT "/store");
    Preferences::DeleteAll();
    StoreServices::Reset();
    MockDefaultValueUtil::ResetAllDefaultValueProviders();
    MockableTypeUtil::ResetAll();
  }
  void TearDown() override {
    // The services are let go while the world still stands, and the templates are closed only once
    // the world that uses them is gone.
    StoreServices::Reset();
    WorldTest::TearDown();
    Resources::Reset();
  }
  void Start() { facade.Start(); }
  // Until the screen stands there and can be pressed.
  template <class V>
  Ref<V> Screen() {
    // Waits at most 600 frames. A view that exists but is still busy doesn't count yet, because
    // pressing it too early would test something else.
    for (int i = 0; i < 600; ++i) {
      Ref<V> view = World::FindFirst<V>();
      if (view && !view->IsBusy) return view;
      Frames(1);
    }
    // ADD_FAILURE records the failure without leaving the test, so the caller gets null and has to
    // check it before using the screen.
    ADD_FAILURE() << "The screen doesn't come.\n" << Logged();
    return nullptr;
  }
  void Onboard() {
    // Both endings append rather than assign: a flow that ends twice, or two flows in a row, leave
    // a longer string such as "completeexit".
    facade.OpenAndGoToOnBoarding(
        "Test", [this] { end += "exit"; }, [this] { end += "complete"; });
  }
  TestFacade facade;
  std::string end;
};

TEST_F(FlowTest, ANewInstallationGreetsParents) {
  Start();
  Onboard();
  Ref<AccountGetStartedView> greeting = Screen<AccountGetStartedView>();
  ASSERT_TRUE(greeting);
  greeting->GetStartedAction();
  Ref<AgeVerificationParentalLockView> lock = Screen<AgeVerificationParentalLockView>();
  ASSERT_TRUE(lock);
  // The year 1984, digit by digit. No button confirms it; the fourth digit is enough to bring on
  // the next screen.
  for (int digit : {1, 9, 8, 4}) lock->Add(digit);
  Ref<WelcomeToAppView> welcome = Screen<WelcomeToAppView>();
  ASSERT_TRUE(welcome);
  // Passing the gate isn't the end yet: the ending is called only after the welcome screen has
  // been left.
  EXPECT_EQ(end, "");
  welcome->PrimaryAction();
  Frames(60);
  EXPECT_EQ(end, "complete");
  EXPECT_TRUE(facade.IsReady());
  EXPECT_FALSE(facade.StoreModel()->Account().ShouldDisplayGetStarted());
  EXPECT_FALSE(facade.StoreModel()->DoesUserPredateBundles());
}

TEST_F(FlowTest, AnUpdateIsToldOnce) {
  MockDefaultValueUtil::SetDefaultValue<MockStoreModel>("NotFirstRun");
  // Only the operation named "UpdateVersionFlow" gets this answer; it isn't made the default for
  // the other operations.
  MockableTypeUtil::SetMockedPropertyValue<MockDefineFlowOperation>("UpdateVersionFlow", "UpdateAvailable");
  Start();
  Onboard();
  Ref<UpdateAvailableView> notice = Screen<UpdateAvailableView>();
  ASSERT_TRUE(notice);
  notice->CloseAction();
  Frames(60);
  // The same facade is opened a second time. Now no notice comes and the flow exits by itself, so
  // the string reads "complete" from the first round and "exit" from the second.
  Onboard();
  Frames(60);
  EXPECT_EQ(end, "completeexit");
}

TEST_F(FlowTest, NothingNewLeadsOn) {
  MockDefaultValueUtil::SetDefaultValue<MockStoreModel>("NotFirstRun");
  for (const char* answer : {"Complete", "UnknownError"}) {
    // This time the answer is the default of the mocked flow operations. An operation that fails
    // has to let the parent go on just like one with nothing to show.
    MockDefaultValueUtil::SetDefaultValue<MockDefineFlowOperation>(answer);
    // The services outlive a facade, so they are reset before the next one is built; otherwise the
    // second answer would meet what the first one left.
    StoreServices::Reset();
    TestFacade other;
    std::string result;
    other.Start();
    other.OpenAndGoToOnBoarding(
        "Test", [&] { result = "exit"; }, [&] { result = "complete"; });
    Frames(60);
    EXPECT_EQ(result, "exit") << answer;
  }
}

TEST_F(FlowTest, AStorePageThatIsAwaitedKeepsOthersAwayForThirtySeconds) {
  using Util = MirelAppStoreOverlay::MirelAppStoreOverlayUtil;
  using View = MirelAppStoreOverlay::AppStoreOverlayView;
  using Apps = StoreBundlesAppUtil;
  // The first three fields are the situation: whether a page is awaited, since how many seconds,
  // and how many failures are to be reported. The last two tell whether a view opens and whether
  // the request still counts as awaited afterwards.
  struct Case {
    bool isAwaited;
    float seconds;
    int failures;
    bool opens, isAwaitedThen;
  };
  Start();
  // Opens a screen underneath, so that it can be seen whether closing the overlay leaves it
  // active.
  facade.OpenAndGotoParentalLock("Test", {}, {}, {});
  Ref<ParentalLockView> below = Screen<ParentalLockView>();
  ASSERT_TRUE(below);
  // After 29 s a request still holds: nothing opens and nothing is reported. After 31 s it is
  // given up: one failure is reported and the flag is cleared, but this call opens no page either.
  // If nothing is awaited, the time doesn't matter, as 0 and 31 show.
  for (const Case& c : {Case{false, 0, 0, true, false}, Case{true, 29, 0, false, true},
                        Case{true, 31, 1, false, false}, Case{false, 31, 0, true, false}}) {
    SCOPED_TRACE(testing::Message() << c.isAwaited << " for " << c.seconds << " s");
    int failures = 0;
    // The event is static and its listener refers to this round's counter, so the old listener
    // goes before a new one is added, and the last one goes after the loop.
    Util::MirelAppStoreOverlayOpenFailed.Clear();
    Util::MirelAppStoreOverlayOpenFailed.Add([&] { ++failures; });
    Util::IsOpenRequestInProgress = c.isAwaited;
    // The request is dated back instead of waiting: with c.seconds = 29 it looks as if it had been
    // made 29 seconds ago.
    Util::LastOpenRequestTime = static_cast<float>(Time::RealtimeSinceStartup()) - c.seconds;
    Util::CreateAppStoreOverlayView(Apps::AppStoreContext::ParentsArea, StoreBundlesAppName::Sumdance,
                                    Apps::AppStoreFeature::AppStoreOverlay);
    Frames(60);
    Ref<View> view = World::FindFirst<View>();
    EXPECT_EQ(!!view, c.opens);
    EXPECT_EQ(failures, c.failures);
    EXPECT_EQ(Util::IsOpenRequestInProgress, c.isAwaitedThen);
    // A refused request has no view to look at or to close.
    if (!view) continue;
    EXPECT_EQ(view->AppName, StoreBundlesAppName::Sumdance);
    view->CloseAction();
    Frames(60);
    EXPECT_FALSE(World::FindFirst<View>());
    EXPECT_TRUE(below && below->Owner().IsActive());
  }
  Util::MirelAppStoreOverlayOpenFailed.Clear();
}

TEST_F(FlowTest, TheGateEndsAfterThreeWrongYears) {
  Start();
  std::string outcome;
  facade.OpenAndGotoParentalLock(
      "Test", [&] { outcome += "pass"; }, {}, [&] { outcome += "cancel"; });
  Ref<AgeVerificationParentalLockView> lock = Screen<AgeVerificationParentalLockView>();
  ASSERT_TRUE(lock);
  // Types 2999, a year in the future. The loop leaves at attempt 2, so three years are typed; the
  // first two get 30 frames to clear, the third gets 90 for the gate to close.
  for (int attempt = 0; attempt < 4; ++attempt) {
    // The reference becomes null once the screen is destroyed, so it is asked before each digit.
    for (int digit : {2, 9, 9, 9})
      if (lock) lock->Add(digit);
    EXPECT_EQ(outcome, "") << "a wrong year alone doesn't close it";
    Frames(attempt < 2 ? 30 : 90);
    if (attempt == 2) break;
  }
  EXPECT_EQ(outcome, "cancel");
  // The flag is static, so it would tell if the cancelled gate had been counted as passed.
  EXPECT_FALSE(ParentalLockCoordinator::HasPassedParentalLock);
}

// Somebody who played before there were screens for parents.
class MigrationTest : public FlowTest {
 protected:
  void Begin(bool hasAccepted) {
    // The switch and the mock's state have to be set before Start(). The policies can be set only
    // after it, because the store model is reached through the started facade, but before
    // Onboard(), which picks the screens.
    StorePrefs::Instance()->Account.EnableAccountMigration = true;
    MockDefaultValueUtil::SetDefaultValue<MockStoreModel>("UserMigrationFreeUser");
    Start();
    facade.StoreModel()->SetHasAcceptedUpdatedPolicies(hasAccepted);
    Onboard();
    Press<BundleUserMigrationGetStartedView>(&AccountGetStartedView::GetStartedAction);
    PassGate();
  }
  void PassGate() {
    Ref<AgeVerificationParentalLockView> lock = Screen<AgeVerificationParentalLockView>();
    for (int digit : {1, 9, 8, 4}) lock->Add(digit);
  }
  // V is the view to wait for, Base the class that declares the action; they differ where a screen
  // inherits its button, as the migration greeting does from AccountGetStartedView.
  template <class V, class Base>
  void Press(Action Base::*action) {
    // If the screen doesn't come, Screen() has already recorded the failure and nothing is
    // pressed.
    if (Ref<V> view = Screen<V>()) (*view.*action)();
    Frames(60);
  }
};

TEST_F(MigrationTest, WhoAgreesToNothingStaysWithThePolicies) {
  Begin(false);
  Press<BundleUserMigrationUpdatedPoliciesView>(&AbstractAccountFormView::ContinueAction);
  // Declining leads back to the policies, and going back from there to the greeting. Neither way
  // calls an ending, so the string stays empty.
  Press<BundleUserMigrationUpdatedPoliciesNotAcceptedView>(&ActionView::CloseAction);
  Press<BundleUserMigrationUpdatedPoliciesView>(&View::BackAction);
  EXPECT_TRUE(Screen<BundleUserMigrationGetStartedView>());
  EXPECT_EQ(end, "");
}

TEST_F(MigrationTest, WhoAgreedBeforeIsAskedForAnAccount) {
  Begin(true);
  // With the policies accepted beforehand their screen is left out, and the information comes
  // right after the gate.
  Press<BundleUserMigrationInfoView>(&ActionView::PrimaryAction);
  // Closing the e-mail form without filling it in doesn't break off the migration; the success
  // screen follows all the same.
  Press<BundleUserMigrationUpdateEmailView>(&AbstractAccountFormView::CloseAction);
  Press<BundleUserMigrationSuccessView>(&ActionView::PrimaryAction);
  EXPECT_EQ(end, "exit") << "no other notice waits";
}

// Another of the makers' apps knows these parents: they confirm who they are.
TEST_F(MigrationTest, KnownParentsSignInWithTheirOtherAppsToken) {
  // Here the account's mock knows the user, not the store's. Begin() isn't used, because it would
  // choose the state of a migrating player.
  MockDefaultValueUtil::SetDefaultValue<MockAccountModel>("KnownUser");
  Start();
  Onboard();
  Press<AccountGetStartedKnownUserView>(&AccountGetStartedView::GetStartedAction);
  PassGate();
  Press<AccountSingleSignOnConfirmationView>(&ActionView::PrimaryAction);
  Press<WelcomeToAppView>(&ActionView::PrimaryAction);
  EXPECT_EQ(end, "complete");
}

}  // namespace
