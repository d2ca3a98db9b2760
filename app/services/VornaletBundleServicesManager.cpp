/*
 * Sets the app up in two steps. Hooks registered by AddStartup supply disk limits, platform lists,
 * plural rules and the like at fixed stages around the first scene. Later the start-up scenes ask
 * the single manager to initialise the services, which builds on the base class and adds deep
 * links, attribution, portfolios and store data. Tracking, crash reports and conversion data are
 * tied to the parental lock: a stored flag remembers that it was once passed, and a listener
 * handles the first pass after each initialisation.
 */
#include "app/services/VornaletBundleServicesManager.h"

#include "app/deeplinks/DeepLinkService.h"
#include "app/menu/scene/MenuSceneController.h"
#include "app/store/VornaletBundleStoreFacade.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/device/Application.h"
#include "engine/device/Preferences.h"
#include "engine/player/Startup.h"
#include "engine/scene/World.h"
#include "framework/app/toys/ContentAnalyticsService.h"
#include "framework/app/ways/BackButtonController.h"
#include "framework/base/scenes/CameraManager.h"
#include "framework/base/scenes/EventSystemProvider.h"
#include "framework/base/system/DeviceStorageUtil.h"
#include "framework/counting/AppLifecycleAnalytics.h"
#include "framework/counting/AppsFlyerWrapper.h"
#include "framework/counting/FirebaseWrapper.h"
#include "framework/counting/MixpanelUtil.h"
#include "framework/debug/reports/BacktraceClientFactory.h"
#include "framework/delivery/platform/PlatformSettings.h"
#include "framework/delivery/sources/CloudContentDeliveryPrefs.h"
#include "framework/delivery/sources/HostedAssetBundleHostProvider.h"
#include "framework/delivery/sources/LowDiskSpaceAssetBundleAdaptor.h"
#include "framework/device/AndroidAppSet.h"
#include "framework/parents/flows/ParentalLockCoordinator.h"
#include "framework/parents/flows/settings/StorePrefs.h"
#include "framework/parents/screens/portfolios/OmbrelPortfoliosUtils.h"
#include "framework/texts/Locale.h"
#include "framework/texts/LocalizationUtil.h"

using namespace engine;

namespace VornaletBundle {

// --- Before the first scene

// Play modules need room for their saves, too.
static void InitializeOnLoad() {
  using MirelUtils::AndroidDiskUtil;
  // The limit is 200 * 1024 * 1024 = 209,715,200 bytes, whatever the argument. The multiplication
  // starts from an int64_t, so a larger limit would not overflow an int.
  AndroidDiskUtil::LowDiskSpaceThresholdFunc = [](bool) { return int64_t{200} * 1024 * 1024; };
  MirelCore::LowDiskSpaceAssetBundleAdaptor::IsDiskSpaceLow = [] {
    return AndroidDiskUtil::IsAvailableDiskSpaceLow(0, false);
  };
  using Provider = MirelCore::HostedAssetBundleHostProvider;
  // Filled in when the provider asks, not at load, so the locale and platform are those of that
  // moment. Without store preferences the product line entry is simply left out.
  Provider::CollectAppInfo = [](Provider::AppInfo& info) {
    if (Ref<MirelStore::StorePrefs> prefs = MirelStore::StorePrefs::Find())
      info[Provider::ProductLine] = prefs->WebService().ConfigProductLine();
    info[Provider::AppVersion] = MirelStore::AppInfoUtil::VersionString();
    info[Provider::Locale] = MirelLocalization::Locale::Current().Identifier();
    info[Provider::Platform] = NameOf(MirelPlatform::PlatformUtil::ActivePlatform);
  };
}

static void DefinePlatforms() {
  using namespace MirelPlatform;
  PlatformUtil::DefineSupportedPlatforms = [] {
    return std::vector{Platform::Unknown, Platform::iOS, Platform::GooglePlay};
  };
  PlatformUtil::DefineSupportedEnvironments = [] {
    return std::vector{Environment::Production, Environment::Staging, Environment::Development};
  };
}

// Languages of the app's texts for which there are no rules yet.
static void AddPluralRules() {
  using MirelLocalization::LocalizedString;
  // Form 0 is for exactly one, form 1 for the rest, so 0 and 1.5 both take form 1. Hebrew is
  // entered under its present code "he" and its older one "iw", as a device may report either.
  for (const char* language : {"nb", "nn", "sv", "he", "iw", "pt"})
    LocalizedString::SetPluralizationRule(language, [](float count) { return count == 1 ? 0 : 1; });
  // Indonesian, under its new and old codes, has a single form, so every count gives 0.
  for (const char* language : {"id", "in"})
    LocalizedString::SetPluralizationRule(language, [](float) { return 0; });
  // Polish has three forms, chosen from the whole part of the count. 1 gives 0. An ending of 2 to
  // 4 gives 1, as in 3 or 22, except for 12 to 14, which give 2, and so does 112, since 112 % 100
  // is 12. All else gives 2, such as 0, 5 and 21.
  LocalizedString::SetPluralizationRule("pl", [](float count) {
    int number = static_cast<int>(count), last = number % 10, teens = number % 100;
    return number == 1 ? 0 : last >= 2 && last <= 4 && (teens < 12 || teens > 14) ? 1 : 2;
  });
}

// Only registers; the work is done when the engine reaches each stage. Hooks that others rely on
// during the first scene must not move to kAfterFirstScene.
void VornaletBundleServicesManager::AddStartup() {
  Startup::Add(Stage::kBeforeSplash, &MirelCore::SRPManagerLocator::Initialize);
  Startup::Add(Stage::kCodeLoaded, &InitializeOnLoad);
  Startup::Add(Stage::kCodeLoaded, &MirelLocalization::LocalizationUtil::Initialize);
  Startup::Add(Stage::kCodeLoaded, &AddPluralRules);
  Startup::Add(Stage::kBeforeFirstScene, [] { MirelCore::EventSystemProvider::EventSystem(); });
  Startup::Add(Stage::kBeforeFirstScene, &DefinePlatforms);
  Startup::Add(Stage::kBeforeFirstScene,
               [] { VornaletApp::BackButtonController::Instance()->SetShouldEnable(true); });
  Startup::Add(Stage::kAfterFirstScene, &MirelBuild::CloudContentDeliveryPrefs::Init);
  Startup::Add(Stage::kAfterFirstScene, &MirelCore::LowDiskSpaceAssetBundleAdaptor::OnRuntimeSetCallback);
  Startup::Add(Stage::kAfterFirstScene, &MirelAndroidAppSet::AndroidAppSet::OnInit);
  Startup::Add(Stage::kAfterFirstScene, &MenuSceneController::SubscribeToProjectNavigator);
  Startup::Add(Stage::kAfterFirstScene, &MirelBacktrace::AddDefaultAttributes::RuntimeInitialize);
}

// --- The services

Ref<VornaletBundleServicesManager> VornaletBundleServicesManager::Instance() {
  // Created on first use, on an object of its own that outlives scene changes, so the bootstrap,
  // onboarding and title scenes share one manager and its listener.
  static Ref<VornaletBundleServicesManager> instance;
  if (!instance) {
    Ref<SceneObject> object = SceneObject::Create("VornaletBundleServicesManager");
    World::KeepForever(*object);
    instance = object->Add<VornaletBundleServicesManager>();
  }
  return instance;
}

Routine VornaletBundleServicesManager::InitializeServicesAsyncImpl(bool isDataCollectionRestricted) {
  // The base class goes first, and the steps below run only after its routine has finished.
  co_await AbstractVornaletAppServicesManager::InitializeServicesAsyncImpl(isDataCollectionRestricted);
  // The subscription is kept in heard_, so that OnPassedFirstParentalLock can end it after one
  // call.
  heard_.To(MirelStore::ParentalLockCoordinator::ParentalLockPassedAction, this,
            &VornaletBundleServicesManager::OnPassedFirstParentalLock);
  DeepLinkService::Initialize();
  Time::SetTargetFrameRate(60);
  if (!isDataCollectionRestricted) InitializeAttribution();
  MirelStore::OmbrelPortfoliosUtils::InitializeOmbrelPortfolios();
  VornaletBundleStoreFacade::Instance().FetchData();
  Log::Info(Format("[VornaletBundleServices] RestrictDataCollectionBasedOnRegion: {0}",
                   IsDataCollectionRestricted));
  // Gives the engine one more frame before whoever awaits this routine goes on.
  co_await NextFrame();
}

// Nothing is told before a grown-up has been there, once and for all.
static constexpr const char* kGrownUpWasHere = "VornaletBundle.GrownUpWasHere";

static void StartTracking() {
  // Static, because the service is given its address and it must live on after this call; repeated
  // calls would register the same object again, which is why the callers check the flag.
  static MirelMixpanelBinding::MixpanelAnalyticsTracker tracker;
  MirelAnalytics::AnalyticsService::RegisterTracker(&tracker);
}

void VornaletBundleServicesManager::InitializeAnalytics() {
  AbstractVornaletAppServicesManager::InitializeAnalytics();
  static VornaletApp::VornaletMenuReorderingAppExitInfoDecorator menuOrder;
  MirelAnalytics::AnalyticsService::DecorateEventNameFunc = &DecorateEventName;
  // If the lock was passed in an earlier session, the tracker is registered at once. On a first
  // start it is not, and OnPassedFirstParentalLock does it later.
  if (Preferences::GetInt(kGrownUpWasHere)) StartTracking();
  MirelAnalytics::AnalyticsService::RegisterEventInfoDecorator(&menuOrder);
  // Comes last, so that the start event already has the name prefix, the menu order and, where
  // allowed, the tracker.
  MirelAppLifecycle::AppLifecycleAnalytics::TrackAppStart();
}

// The keys and numbers are those of the store's listings; these ask nobody.
void VornaletBundleServicesManager::InitializeAttribution() {
  const char *key = "0000000000000000000000", *app = "com.example.vornalet";
  MirelAppsFlyerBinding::AppsFlyerController::Initialize(key, "1000000104", key, app);
}

// What measures or reports waits until a grown-up has been there.
void VornaletBundleServicesManager::OnPassedFirstParentalLock() {
  // Later passes of the lock must not initialise everything below again. The listener is set anew
  // with the services, so this runs in later sessions too.
  heard_.End();
  // The flag must be read before the next line sets it. If it was already set, InitializeAnalytics
  // has registered the tracker, and a second registration is avoided.
  if (!IsDataCollectionRestricted && !Preferences::GetInt(kGrownUpWasHere)) StartTracking();
  Preferences::SetInt(kGrownUpWasHere, 1);
  if (!IsDataCollectionRestricted) MirelAppsFlyerBinding::AppsFlyerWrapper::LoadConversionData();
  MirelFirebaseBinding::FirebaseWrapper::Initialize();
  MirelBacktrace::BacktraceClientFactory::Instance().Initialize();
}

}  // namespace VornaletBundle
