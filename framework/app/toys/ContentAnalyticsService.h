#pragma once
// How long modules are open and how long they take to load: timed events. Going to the background reports
// what is open, coming back starts its clocks again.
#include <string>

#include "framework/base/AnalyticsService.h"

namespace VornaletApp {

class AssetBundlesContentInfo;
class ContentInfo;

class ContentAnalyticsService {
 public:
  static void Initialize();
  static void TrackContentStart(const std::string& name);
  static void TrackContentExit();
  static void TrackContentLoadAssetBundlesStart(const AssetBundlesContentInfo& info);
  static void TrackContentLoadAssetBundlesExit(bool status);
  static void TrackContentLoadMainSceneStart(const ContentInfo& info);
  static void TrackContentLoadMainSceneExit(bool status);
  static void TrackAssetBundleContentError(const std::string& context, const std::string& name,
                                           const std::string& errorType, const std::string& assetBundleName,
                                           const std::string& adaptorType, const std::string& errorMessage);
  static void OnWillEnterForeground();
  static void OnDidEnterBackground();
};

// "Scene": where the app was left.
class AppExitEventInfoDecorator : public MirelAnalytics::IAnalyticsEventInfoDecorator {
 public:
  int DecorateEventInfoPriority() const override { return 0; }
  MirelAnalytics::EventInfo DecorateEventInfo(const std::string& name,
                                              MirelAnalytics::EventInfo info) override;
};

// "GameOrder": how the menu was sorted.
class VornaletMenuReorderingAppExitInfoDecorator : public MirelAnalytics::IAnalyticsEventInfoDecorator {
 public:
  int DecorateEventInfoPriority() const override { return 0; }
  MirelAnalytics::EventInfo DecorateEventInfo(const std::string& name,
                                              MirelAnalytics::EventInfo info) override;
};

}  // namespace VornaletApp
