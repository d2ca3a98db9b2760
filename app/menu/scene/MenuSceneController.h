#pragma once
// Drives the menu's scene.
#include "app/menu/scene/MenuController.h"
#include "framework/play/navigation/SceneController.h"

namespace VornaletBundle {

struct MenuInitializationOptions {
  std::string DefaultMenuModuleIdentifier;  // the module that is focused when the menu appears next
};

class MenuSceneController : public MirelNavigation::DelayableSceneController {
 public:
  using Controller = MirelNavigation::SceneController;
  using Transition = MirelNavigation::SceneTransition;
  // After the first scene. From then on the log tells of each way back from a toy, and warns when it leads to a
  // scene where none is expected.
  static void SubscribeToProjectNavigator();
  void InitializeMenu(const MenuInitializationOptions& options);
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnSceneWillTransitionIn(Controller* c, Transition* t) override;
  void OnSceneDidTransitionIn(Controller* c, Transition* t) override;
  void OnSceneWillTransitionOut(Controller* c, Transition* t) override;

 private:
  engine::Ref<MenuController> m_MenuController;
};

}  // namespace VornaletBundle
