/*
 * Brings up the app's services behind a one-time flag: the public routine sets the flag and awaits
 * a virtual step that a derived manager can extend. That step sets up immersive mode first and,
 * unless data collection is restricted, analytics last. From then on the navigator's two content
 * events drive the start and exit records.
 */
#include "framework/app/AbstractVornaletAppServicesManager.h"

#include "framework/app/toys/ContentAnalyticsService.h"
#include "framework/app/ways/ProjectNavigator.h"
#include "framework/device/otherapps/StoreRequests.h"
#include "framework/play/navigation/ImmersiveModeUtil.h"

using namespace engine;
using Content = Ref<VornaletApp::ContentInfo>;

namespace VornaletApp {

Routine AbstractVornaletAppServicesManager::InitializeServicesAsync() {
  if (IsInitialized) co_return;
  // Set before the wait, so that a second call during the start returns at once instead of
  // starting everything twice.
  IsInitialized = true;
  co_await InitializeServicesAsyncImpl(IsDataCollectionRestricted);
}

Routine AbstractVornaletAppServicesManager::InitializeServicesAsyncImpl(bool isDataCollectionRestricted) {
  using MirelImmersiveMode::ImmersiveModeUtil;
  ImmersiveModeUtil::RegisterWithSceneNavigator();
  ImmersiveModeUtil::ActivateImmersiveMode();
  MirelSearchAds::SearchAdUtil::InitializeAppleSearchAd();
  if (!isDataCollectionRestricted) InitializeAnalytics();
  co_return;
}

static void TrackStart(const Content& content) {
  ContentAnalyticsService::TrackContentStart(content->SubmoduleName());
}
static void TrackExit(const Content& content) {
  if (content) ContentAnalyticsService::TrackContentExit();
}

void AbstractVornaletAppServicesManager::InitializeAnalytics() {
  // Static because the analytics service is handed its address, which has to outlive this call.
  static AppExitEventInfoDecorator appExit;
  ContentAnalyticsService::Initialize();
  MirelAnalytics::AnalyticsService::RegisterEventInfoDecorator(&appExit);
  ProjectNavigator::Instance()->DidNavigateToContent.Add(&TrackStart);
  ProjectNavigator::Instance()->WillExitFromContent.Add(&TrackExit);
}

}  // namespace VornaletApp
