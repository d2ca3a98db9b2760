#pragma once
// The tab with the makers' other apps: a row an app, which opens it, or its page in the store.
#include "framework/parents/area/DataProviders.h"
#include "framework/parents/area/ParentsAreaEvents.h"
#include "framework/parents/area/ViewElements.h"
#include "framework/parents/promo/otherapps/StoreBundlesAppsPrefs.h"

namespace MirelParentsArea {

enum class BundleAppDownloadState {
  Unknown,
  DownloadApp,  // a touch opens its page in the store
  PlayNow,      // installed, or this app: a touch opens it
  IOSOnly,      // made for another platform: a touch does nothing
};

class IBundleAppDownloadStateDataProvider : public engine::Component, public IButtonDataProvider {
 public:
  engine::Action RefreshDownloadStateAction;
  virtual BundleAppDownloadState DownloadState() = 0;
};

class BundleAppDataProvider : public IBundleAppDownloadStateDataProvider {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("m_StoreBundlesAppName", m_StoreBundlesAppName), f("m_ThisAppGame", m_ThisAppGame);
  }
  BundleAppDownloadState DownloadState() override { return GetBundlesAppDownloadState(false); }
  BundleAppDownloadState GetBundlesAppDownloadState(bool returnCached);
  static bool IsStoreBundlesAppNameInstalled(MirelStore::StoreBundlesAppName name);
  void OnClick() override;

 private:
  void OnDownloadApp(engine::Action onStoreClosed);
  void OnPlayNow();
  void Track(const char* link) const;
  MirelStore::StoreBundlesAppName m_StoreBundlesAppName = MirelStore::StoreBundlesAppName::Unknown;
  bool m_ThisAppGame = false;
  BundleAppDownloadState m_CurrentDownloadState = BundleAppDownloadState::Unknown;
};

class BundleAppIOSOnlyDataProvider : public IBundleAppDownloadStateDataProvider {
 public:
  BundleAppDownloadState DownloadState() override { return BundleAppDownloadState::IOSOnly; }
  void OnClick() override {}
};

// Somebody came back from a store page: all rows look again.
struct DownloadedAppStateChangedEvent {};
class DownloadedAppStateChangedReceiver : public AbstractEventReceiver<DownloadedAppStateChangedEvent> {};

class BundleAppListViewElement : public AbstractViewElement {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Repaint(engine::Action completeAction) override;

 private:
  void OnClick();
  void OnDownloadedAppStateChangedEvent();
  void SendChange();
  engine::Ref<engine::Button> m_Button;
  engine::Ref<engine::Image> m_AppIcon;
  engine::Ref<engine::Text> m_AppNameText, m_AppDescriptionText;
  engine::Ref<engine::SceneObject> m_DownloadAppBadge, m_PlayNowBadge, m_IOSOnlyBadge;
};

}  // namespace MirelParentsArea
