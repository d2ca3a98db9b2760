#pragma once
// Drives the menu's scene.
#include "app/menu/scene/MenuController.h"
#include "framework/play/navigation/SceneController.h"

namespace VornaletBundle {

class MenuSceneController : public MirelNavigation::DelayableSceneController {
 public:
  using Controller = MirelNavigation::SceneController;
  using Transition = MirelNavigation::SceneTransition;
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnSceneWillTransitionIn(Controller* c, Transition* t) override;
  void OnSceneDidTransitionIn(Controller* c, Transition* t) override;
  void OnSceneWillTransitionOut(Controller* c, Transition* t) override;

 private:
  engine::Ref<MenuController> m_MenuController;
};

}  // namespace VornaletBundle
