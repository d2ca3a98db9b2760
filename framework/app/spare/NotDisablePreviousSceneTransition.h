#pragma once
// Shows the next scene at once, and hides the previous one only when the next one is there.
#include "framework/play/navigation/SceneTransition.h"

class NotDisablePreviousSceneTransition : public MirelNavigation::SceneTransition {
 public:
  using Controller = MirelNavigation::SceneController;
  static engine::Ref<NotDisablePreviousSceneTransition> Create();  // in the scene that is shown now
  void OnSceneDidTransitionOut(Controller* controller, SceneTransition* transition) override;
  void OnSceneWillTransitionIn(Controller* controller, SceneTransition* transition) override;
  engine::Ref<Controller> PreviousSceneController;
};
