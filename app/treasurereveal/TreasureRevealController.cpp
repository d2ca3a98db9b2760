/*
 * Leads the treasure reveal from the fade-in to the menu. Entering a state starts the matching
 * stage, and the frame update watches the fade, the tap and the zoom until they are complete, then
 * moves on. Exploding and zooming are set by the chest's clip instead. The scene controller begins
 * it all when its scene has come in, and chooses the way out at the end.
 */
#include "app/treasurereveal/TreasureRevealController.h"

#include "app/MenuHelperUtility.h"
#include "app/deeplinks/DeepLinkService.h"
#include "app/treasurereveal/SplineExplosionController.h"
#include "app/treasurereveal/TreasureSkinner.h"
#include "engine/core/Fields.h"
#include "engine/core/Log.h"

using namespace engine;

namespace VornaletBundle::TreasureReveal {

void TreasureRevealController::Fields(FieldVisitor& f) {
  f("m_TreasureSkinner", m_TreasureSkinner), f("m_IntroStateController", m_IntroStateController);
  f("m_WaitingForInputStateController", m_WaitingForInputStateController);
  f("m_LockBreakingStateController", m_LockBreakingStateController);
  f("m_ChestExplodingStateController", m_ChestExplodingStateController);
  f("m_ChestZoomingStateController", m_ChestZoomingStateController);
  f("m_TreasureRevealSceneController", m_TreasureRevealSceneController);
  f.Operation("OnLockBreaking", this, &TreasureRevealController::OnLockBreaking);
}

void TreasureRevealController::OnStart() {
  // The skin brings the explosion controller, which the exploding stage uses without a check, so
  // it is handed over before any state is entered.
  m_ChestExplodingStateController->SplineExplosionController = m_TreasureSkinner->StartSkinning();
  AbstractStateBehaviour::OnStart();
}

const Ref<TreasureRevealSceneController>& TreasureRevealController::TreasureRevealSceneController() {
  // Looked up on first use and then kept; the result can still be null. The namespace is needed
  // because this method has the same name as the class and hides it.
  if (!m_TreasureRevealSceneController)
    m_TreasureRevealSceneController = Get<TreasureReveal::TreasureRevealSceneController>();
  return m_TreasureRevealSceneController;
}

void TreasureRevealController::NavigateToMenu() {
  // The call fills the field that is used next. Without a scene controller nothing happens and the
  // reveal stays in its last state.
  if (TreasureRevealSceneController()) m_TreasureRevealSceneController->NavigateToMenu();
}

void TreasureRevealController::IntroState(State state) {
  Log::Info("[TreasureReveal] " + NameOf(state));
  switch (state) {
    case State::None:
      // The reveal rests here after its start until the scene controller sets Intro.
      break;
    case State::Intro:
      m_IntroStateController->SetState(IntroStateController::State::FadeIn);
      break;
    case State::ChestIdleWaitingForInput:
      m_WaitingForInputStateController->SetState(WaitingForInputState::WaitingForInput);
      break;
    case State::ChestLockBreaking:
      m_LockBreakingStateController->SetState(LockBreakingState::Animating);
      break;
    case State::ChestExploding:
      m_ChestExplodingStateController->SetState(ChestExplodingState::Animating);
      break;
    case State::ChestZooming:
      // The exploding stage doesn't complete by itself, so this is what stops it from placing its
      // pieces in each frame.
      m_ChestExplodingStateController->SetState(ChestExplodingState::Complete);
      m_ChestZoomingStateController->SetState(ChestZoomingState::Animating);
      break;
    case State::NavigateToMenu:
      NavigateToMenu();
      break;
  }
}

// The chest's clip says when the lock is broken, and when everything has flown.
void TreasureRevealController::UpdateState(State state) {
  // At most one step is taken in a frame, as the branches exclude each other.
  if (state == State::Intro && m_IntroStateController->CurrentState == IntroStateController::State::Complete)
    SetState(State::ChestIdleWaitingForInput);
  else if (state == State::ChestIdleWaitingForInput &&
           m_WaitingForInputStateController->CurrentState == WaitingForInputState::Complete)
    SetState(State::ChestLockBreaking);
  else if (state == State::ChestZooming &&
           m_ChestZoomingStateController->CurrentState == ChestZoomingState::Complete)
    SetState(State::NavigateToMenu);
}

void TreasureRevealSceneController::Fields(FieldVisitor& f) {
  SimpleFlowSceneController::Fields(f);
  f("m_ExitTransitionTemplate", m_ExitTransitionTemplate),
      f("m_TreasureRevealController", m_TreasureRevealController);
}

void TreasureRevealSceneController::OnSceneDidTransitionIn(Controller* controller, Transition* transition) {
  SimpleFlowSceneController::OnSceneDidTransitionIn(controller, transition);
  // Set before the reveal begins, so the exit transition is in place whenever the scene is left.
  SetCustomTransition(m_ExitTransitionTemplate);
  // Starting here and not in OnStart keeps the fade from running while the scene is still coming
  // in.
  m_TreasureRevealController->SetState(RevealState::Intro);
}

void TreasureRevealSceneController::NavigateToMenu() {
  // Passes on both ways out: NavigateToModule takes a destination, GoOn needs none.
  DeepLinkService::Follow({this, &TreasureRevealSceneController::NavigateToModule},
                          {this, &TreasureRevealSceneController::GoOn});
}
void TreasureRevealSceneController::NavigateToModule(const std::string& destination) {
  // The request comes before the change of scene, so it has been made by the time the next one
  // opens.
  MenuHelperUtility::Request(destination);
  NavigateToNextScene();
}

}  // namespace VornaletBundle::TreasureReveal
