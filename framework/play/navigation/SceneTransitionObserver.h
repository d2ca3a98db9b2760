#pragma once
// The four moments of a navigation that controllers, transitions and indicators are told of.

namespace MirelNavigation {

class SceneController;
class SceneTransition;

// The controller may be none: then no scene is shown, or the scene came up without a navigation.
class ISceneTransitionObserver {
 public:
  virtual ~ISceneTransitionObserver() = default;
  virtual void OnSceneWillTransitionOut(SceneController*, SceneTransition*) {}
  virtual void OnSceneDidTransitionOut(SceneController*, SceneTransition*) {}
  virtual void OnSceneWillTransitionIn(SceneController*, SceneTransition*) {}
  virtual void OnSceneDidTransitionIn(SceneController*, SceneTransition*) {}
};

}  // namespace MirelNavigation
