/*
 * Swaps scene contents on the inward transition alone: the first hook records the controller that
 * went out, the second turns the new content on and the recorded one off. For the outward
 * direction both hooks return without effect.
 */
#include "framework/app/spare/NotDisablePreviousSceneTransition.h"

#include "framework/play/navigation/SceneController.h"
#include "framework/play/navigation/SceneObjectUtil.h"

using namespace engine;
using MirelNavigation::Directions;

Ref<NotDisablePreviousSceneTransition> NotDisablePreviousSceneTransition::Create() {
  return MirelNavigation::SceneObjectUtil::CreateGameObject("NotDisablePreviousSceneTransition")
      ->Add<NotDisablePreviousSceneTransition>();
}

void NotDisablePreviousSceneTransition::OnSceneDidTransitionOut(Controller* controller, SceneTransition*) {
  if (Direction != Directions::In) return;
  Owner().SetActive(true);
  if (controller) PreviousSceneController = controller;
}

void NotDisablePreviousSceneTransition::OnSceneWillTransitionIn(Controller* controller, SceneTransition*) {
  if (Direction != Directions::In) return;
  // The new content goes on before the old one goes off, so the two overlap rather than leave a
  // gap.
  if (controller) controller->Content().SetActive(true);
  if (PreviousSceneController) PreviousSceneController->Content().SetActive(false);
}
