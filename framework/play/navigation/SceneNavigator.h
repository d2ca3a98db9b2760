#pragma once
// Moves the app from one scene to the next: loads the target, covers the old scene, reveals the new one.
#include <deque>
#include <map>
#include <memory>

#include "engine/core/Event.h"
#include "engine/scene/Scenes.h"
#include "framework/base/objects/Singleton.h"
#include "framework/delivery/assets/SceneReference.h"

namespace MirelNavigation {

class LoadingIndicator;
class SceneController;
class SceneTransition;

class SceneNavigator : public MirelCore::Singleton<SceneNavigator> {
 public:
  using SceneReference = MirelCore::SceneReference;
  static constexpr const char* kObjectName = "SceneNavigator";
  enum class States { Ready, Busy };

  engine::Event<SceneController*> OnWillNavigateToScene, OnDidNavigateToScene;
  engine::Event<SceneController*, SceneTransition*> OnSceneWillTransitionOut, OnSceneDidTransitionOut,
      OnSceneWillTransitionIn, OnSceneDidTransitionIn;
  // The target could not be loaded, or has no controller: the old scene is shown again and the navigator is
  // ready.
  engine::Event<const SceneReference&> OnNavigationFailed;

  const SceneReference& CurrentScene() const { return m_CurrentScene; }
  const SceneReference& PreviousScene() const { return m_PreviousScene; }
  const SceneReference& TargetScene() const { return m_TargetScene; }
  const std::shared_ptr<engine::SceneOperation>& LoadOperation() const { return m_LoadOperation; }
  const SceneReference& LoadOperationScene() const { return m_LoadOperationScene; }
  States State() const { return m_State; }
  bool IsReady() const { return m_State == States::Ready; }
  bool IsBusy() const { return m_State == States::Busy; }
  const std::map<SceneReference, engine::Ref<SceneController>>& SceneControllers() const {
    return m_SceneControllers;
  }
  engine::Ref<SceneController> CurrentSceneController() const { return ControllerOf(m_CurrentScene); }

  bool CanNavigateToScene(const SceneReference& scene) const;
  // Owns the transitions and the indicator from now on; any of them may be none. A navigation that can't
  // start is dropped, and said in the log.
  void NavigateToScene(const SceneReference& scene, SceneTransition* transitionOut,
                       SceneTransition* transitionIn, LoadingIndicator* progressIndicator,
                       bool unloadCurrentScene, bool unloadUnusedAssets);
  // The same, but false with the given objects left alone when it can't start.
  bool TryNavigateToScene(const SceneReference& scene, SceneTransition* transitionOut,
                          SceneTransition* transitionIn, LoadingIndicator* progressIndicator,
                          bool unloadCurrentScene, bool unloadUnusedAssets);

  // Ahead of a navigation. One scene loads at a time.
  void LoadScene(const SceneReference& scene, bool jumpQueue = false);
  void CancelSceneLoad(const SceneReference& scene);  // one that hasn't begun
  bool SceneIsLoaded(const SceneReference& scene) const { return !scene.Empty() && ControllerOf(scene); }
  bool SceneIsLoading(const SceneReference& scene) const {
    return !scene.Empty() && scene == m_LoadOperationScene;
  }
  bool SceneIsQueuedForLoading(const SceneReference& scene) const;
  float SceneLoadProgress(const SceneReference& scene) const;
  float TargetSceneLoadProgress() const { return SceneLoadProgress(m_TargetScene); }

  void RegisterSceneController(SceneController* controller);
  void RegisterSceneController(SceneController* controller, SceneReference scene);
  engine::Routine UnloadScene(const SceneReference& scene, bool unloadUnusedAssets = true);

  void OnStart() override { StartRoutine(RunLoadQueue()); }

 private:
  struct Navigation {
    SceneReference scene;
    engine::Ref<SceneTransition> out, in;
    engine::Ref<LoadingIndicator> loader;
    bool unloadCurrentScene, unloadUnusedAssets;
  };
  engine::Ref<SceneController> ControllerOf(const SceneReference& scene) const;
  engine::Routine RunLoadQueue();
  engine::Routine RunNavigation(Navigation navigation);
  engine::Routine Navigate(Navigation navigation);
  engine::Routine TransitionOut(Navigation navigation, engine::Ref<SceneController> controller);
  engine::Routine TransitionIn(Navigation navigation, engine::Ref<SceneController> controller);
  engine::Routine Unload(SceneReference scene, bool unloadUnusedAssets);
  void Prepare(engine::Component& part, const char* suffix);
  static void UnloadEmptyScenes();
  void HideBesides(const engine::Scene* scene);
  void Show(SceneController& controller);

  SceneReference m_CurrentScene, m_PreviousScene, m_TargetScene, m_LoadOperationScene;
  std::shared_ptr<engine::SceneOperation> m_LoadOperation;
  States m_State = States::Ready;
  int m_Navigations = 0;
  std::deque<SceneReference> m_LoadQueue;
  std::map<SceneReference, engine::Ref<SceneController>> m_SceneControllers;
  std::map<SceneReference, std::vector<engine::Ref<engine::Component>>> m_Hidden;
};

}  // namespace MirelNavigation
