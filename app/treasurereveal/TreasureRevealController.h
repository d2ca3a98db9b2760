#pragma once
// A new module lies in a locked chest. The child taps it, it bursts, and the menu shows what was in it.
#include "app/treasurereveal/RevealStages.h"
#include "framework/app/start/SimpleFlowSceneController.h"

namespace VornaletBundle::TreasureReveal {

class TreasureRevealSceneController;
class TreasureSkinner;

enum class RevealState {
  None,
  Intro,
  ChestIdleWaitingForInput,
  ChestLockBreaking,
  ChestExploding,
  ChestZooming,
  NavigateToMenu
};

class TreasureRevealController : public AbstractStateBehaviour<RevealState> {
 public:
  using State = RevealState;
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void IntroState(State state) override;
  void UpdateState(State state) override;
  void OnLockBreaking() { m_LockBreakingStateController->OnLockBreaking(); }
  void NavigateToMenu();
  // The one beside it, unless another was set.
  const engine::Ref<TreasureReveal::TreasureRevealSceneController>& TreasureRevealSceneController();

 private:
  engine::Ref<TreasureSkinner> m_TreasureSkinner;
  engine::Ref<IntroStateController> m_IntroStateController;
  engine::Ref<WaitingForInputStateController> m_WaitingForInputStateController;
  engine::Ref<LockBreakingStateController> m_LockBreakingStateController;
  engine::Ref<ChestExplodingStateController> m_ChestExplodingStateController;
  engine::Ref<ChestZoomingStateController> m_ChestZoomingStateController;
  engine::Ref<TreasureReveal::TreasureRevealSceneController> m_TreasureRevealSceneController;
};

class TreasureRevealSceneController : public VornaletApp::SimpleFlowSceneController {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnSceneDidTransitionIn(Controller* controller, Transition* transition) override;
  void NavigateToMenu();  // on the new module, or on the one that a link named

 private:
  void GoOn() { NavigateToNextScene(); }
  void NavigateToModule(const std::string& destination);
  engine::Ref<engine::SceneObject> m_ExitTransitionTemplate;
  engine::Ref<TreasureRevealController> m_TreasureRevealController;
};

}  // namespace VornaletBundle::TreasureReveal
