#pragma once
// Depth layers keep their tree in order whenever one of them is switched on or off. While a whole scene comes
// or goes that would be done for each of them: this puts it off, and orders the trees once when the scene is
// shown.
#include <vector>

#include "engine/scene/Component.h"

namespace MirelCore {
class Layer;
}

namespace MirelNavigation {

class SceneController;
class SceneTransition;

class LayerRootHelper : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnDestroy() override { Deregister(); }

  void Register();
  void Deregister();
  void EnableCascadingUpdates();
  void DisableCascadingUpdates();
  void OnSceneWillTransitionOut(SceneController* sceneController, SceneTransition* sceneTransition);
  void OnSceneWillTransitionIn(SceneController* sceneController, SceneTransition* sceneTransition);
  // For those who switch a module's content on and off themselves.
  static void OnProjectNavigatorWillActivateContent();
  static void OnProjectNavigatorDidDeactivateContent();

 private:
  const engine::Ref<MirelNavigation::SceneController>& SceneController();
  std::vector<engine::Ref<MirelCore::Layer>> m_RootLayers;
  engine::Ref<MirelNavigation::SceneController> m_SceneController;
  engine::Listening heard_;
};

}  // namespace MirelNavigation
