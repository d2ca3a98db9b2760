#pragma once
// Apps in the promotion's scene. Each shows one of a few states; a touch opens the app, its store page behind
// the gate, or says more.
#include "framework/parents/flows/Coordinator.h"
#include "framework/parents/promo/ProductPromoScene.h"
#include "framework/parents/promo/otherapps/StoreBundlesAppUtil.h"
#include "framework/parents/screens/views/ActionView.h"

namespace MirelProductPromo {

using MirelStore::StoreBundlesAppName;

// What all of them do.
class PromotedApp : public engine::Component, public IProductPromoSceneControllerListener {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_AppName", m_AppName), f("m_Context", m_Context); }
  void OnStart() override { RefreshState(); }
  virtual void RefreshState() = 0;
  StoreBundlesAppName AppName() const { return m_AppName; }
  bool IsThisApp() const { return MirelStore::ProductStoreResolver(m_AppName).IsCurrentProduct(); }
  void SetProductPromoBackButtonController(engine::Ref<ProductPromoSceneController> controller) override {
    m_BackButtonController = std::move(controller);
  }
  engine::Action OnDidNavigateToNextScene() override;

 protected:
  void Track(const char* action) const;  // "Download Sumdance"
  void Install();
  void GoBack(bool thenOpenApp);  // quickly, if the app opens afterwards

 private:
  StoreBundlesAppName m_AppName = StoreBundlesAppName::Unknown;
  std::string m_Context;
  bool m_OpenAppAfterSceneTransition = false;
  engine::Ref<ProductPromoSceneController> m_BackButtonController;
};

class OmbrelApp : public PromotedApp {
 public:
  enum class State { PlayNow, Download, PlatformNotSupported };
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void RefreshState() override;

 private:
  State ResolveState() const;
  void SwapWithFirstGame();  // this app is shown first
  void PlayNow();
  void OnInstall();
  engine::Ref<engine::SceneObject> m_FirstGameRow, m_PlayNowGameObject, m_DownloadGameObject,
      m_iOSOnlyGameObject;
  engine::Ref<engine::Button> m_PlayNowButton, m_DownloadButton;
};

class DownloadedBundleSubsApp : public PromotedApp {
 public:
  enum class State { Installed, Download, Info, Play };
  enum class ProductPromoVersion { V1, V2, V3 };  // the second one offers to play
  struct ProductPromoOmbrelToggle {
    State m_ToggleState = State::Installed;
    engine::Ref<engine::SceneObject> m_ToggleObject;
    engine::Ref<engine::Button> m_ToggleObjectButton;
    void Fields(engine::FieldVisitor& f) {
      f("m_ToggleState", m_ToggleState), f("m_ToggleObject", m_ToggleObject);
      f("m_ToggleObjectButton", m_ToggleObjectButton);
    }
  };
  void Fields(engine::FieldVisitor& f) override;
  void RefreshState() override;

 private:
  State ResolveState() const;
  void OnClick();
  void Info();
  void Play();
  engine::Ref<engine::Button> m_MainButton;
  ProductPromoVersion m_ProductPromoVersion = ProductPromoVersion::V1;
  std::vector<ProductPromoOmbrelToggle> m_ProductPromoOmbrelToggleData;  // in the order of the states
  State m_State = State::Installed;
};

// All entries look again when the user is back.
class PromotedAppsController : public MirelStore::ProductStoreAppsController {
 public:
  void RefreshStoreProductApps() override;
};

// For lists with this app among them: it comes first in its row. What offers all apps at once is for other
// stores only, and stays hidden.
class DownloadedBundleSubsAppsController : public PromotedAppsController {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;

 private:
  void OrderApps();
  void DownloadAll();
  engine::Ref<engine::SceneObject> m_BottomOverlayGP;  // the store's own; shown
  engine::Ref<engine::Button> m_DownloadAllButtonReference;
  std::string m_Context;
};

class InfoPopupView : public MirelStore::ActionView {};
class InfoPopupCoordinator : public MirelStore::Coordinator {
 public:
  engine::Action CloseAction;
  engine::Routine RunImpl() override;
};

}  // namespace MirelProductPromo
