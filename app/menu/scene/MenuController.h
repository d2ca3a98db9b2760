#pragma once
// Makes the menu out of the module library, chooses the module to show first, and launches what the child
// taps.
#include <strings.h>

#include <map>
#include <string>

#include "app/menu/library/MenuModuleLibraryInfo.h"
#include "app/menu/view/MenuView.h"
#include "app/store/StoreObserver.h"

namespace VornaletBundle {

// Links write the names of modules as they like.
struct IgnoringCase {
  bool operator()(const std::string& a, const std::string& b) const {
    return strcasecmp(a.c_str(), b.c_str()) < 0;
  }
};

class MenuController : public engine::Component, public IStoreObserver {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;

  engine::Event<MirelContentDownloader::DownloadError> DownloadErrorAction;
  engine::Event<> OpenParentsAreaAction;

  // The module that is focused when the menu appears next.
  const engine::Ref<MenuModuleLibraryInfo>& MenuModuleLibrary() const { return m_MenuModuleLibrary; }
  void SetDefaultMenuModule(const std::string& identifier);
  // Asked for by a link: to the front at once, or as soon as the menu is in sight.
  void BringToFront(const std::string& identifier);
  void NavigateToContentAfterStoreClose();
  void NavigateToMenuAfterStoreClose();
  void OnWillTransitionIn();
  void OnDidTransitionIn();
  void OnWillTransitionOut();
  void OnStoreOpen(bool isOverlay) override;
  void OnStoreClose() override;
  void RebuildMenu();

 private:
  enum class MenuDestinationType {
    None,
    ForcedNavigation,
    GameExit,
    AppStart,
    NavigatingToMenuAfterStoreClose
  };
  void Initialize();
  void Reinitialize();
  MenuDestinationType GetMenuDestinationType();
  void SetMenuHighlightBasedOnMenuDestination(MenuDestinationType type);
  void TryPlayIconBarIntroAnimation(engine::Action onCompleted);
  engine::Routine WaitForIntroBarAnimation(engine::Action onCompleted);
  engine::Ref<engine::SceneObject> InstantiateHighlight(const std::string& identifier);
  MirelContentDownloader::DownloadItem* GetDownloadItem(const std::string& identifier);
  MenuModuleInfo* Find(const std::string& identifier) const;

  void OnIconWasTapped(const std::string& identifier);
  void OnDidSelectIcon(const std::string& previous, const std::string& identifier);
  void OnHighlightWasTapped(const std::string& identifier);
  void OnParentsAreaWasTapped();
  void OnPlayButtonWasTapped(const std::string& identifier);
  void OnDownloadError(MirelContentDownloader::DownloadError error);

  engine::Ref<MenuView> m_MenuView;
  engine::Ref<MenuModuleLibraryInfo> m_MenuModuleLibrary;
  int m_IntroAnimationDisableAfter = 5;  // so many times in the life of an installation
  float m_ReducedScrollAnimationDelay = 0.25f;

  std::map<std::string, engine::Ref<MenuModuleInfo>, IgnoringCase> m_MenuModuleMap;
  std::map<std::string, engine::Ref<engine::SceneObject>> m_HighlightPoolMap;  // kept between rebuilds
  bool m_IsReinitializationNeeded = false, m_IsNavigatingToMenuAfterStoreClose = false,
       m_PlayIconIntroAnimation = false;
  std::string m_DefaultMenuModuleIdentifier, m_PreviousMenuModuleIdentifierInFocus;
  double m_LastTapTime = -1;
  engine::Action m_MenuDestinationOnCompleteAction;
  engine::Listening heard_;
};

}  // namespace VornaletBundle
