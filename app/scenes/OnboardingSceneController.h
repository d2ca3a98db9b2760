#pragma once
// Decides where a start leads: to the treasure of a new module, through the store's onboarding, to the menu.
#include <string>
#include <vector>

#include "app/menu/library/MenuModuleLibraryInfo.h"
#include "framework/app/start/SimpleFlowSceneController.h"

namespace VornaletBundle {

class OnboardingSceneController : public VornaletApp::SimpleFlowSceneController,
                                  public MirelNavigation::IPausableSceneController {
 public:
  static constexpr const char* kGameMusicKey = "vlm_music_enabled";
  void Fields(engine::FieldVisitor& f) override;
  void OnReset() override;
  void OnStart() override;
  void OnSceneWillTransitionIn(Controller* controller, Transition* transition) override;
  void OnSceneDidTransitionIn(Controller* controller, Transition* transition) override;
  void OnSceneWillTransitionOut(Controller* controller, Transition* transition) override;

  // While parents' screens are open.
  bool IsPaused() const override { return isPaused_; }
  void SetPaused(bool paused) override;

  // One switch for the music of all modules, from the switches that each of them once had.
  void UpdateGameMusicSettings();
  void NavigateToTreasureReveal() { GoTo(m_TreasureRevealScene); }
  void NavigateToTitle() { GoTo(m_TitleScene); }
  void NavigateToMenu() { GoTo(m_MenuScene); }
  void TryNavigateToMenu();  // by way of the treasure, if there is one
  void OpenAndGoToStoreOnboarding();

 private:
  void GoTo(const SceneReference& scene);
  void NavigateToModule(const std::string& destination);
  void GoOn();
  bool HasTreasure() const;
  std::vector<std::string> _DeprecatedGameMusicPlayerPrefsKeys;
  SceneReference m_MenuScene, m_TitleScene, m_TreasureRevealScene;
  engine::Ref<VornaletBundle::MenuModuleLibraryInfo> m_MenuModuleLibraryInfo;
  engine::Ref<engine::SceneObject> m_Behind;  // what parents' screens leave when they close
  bool isPaused_ = false;
};

}  // namespace VornaletBundle
