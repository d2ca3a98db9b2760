/*
 * Takes the app from the current scene to another in one coroutine: the target goes to the head of
 * the load queue, the old scene is covered, the target's controller is awaited, and the new scene
 * is shown and uncovered. A second coroutine, started with the component, empties the queue one
 * scene at a time. The two meet in m_SceneControllers, which a controller enters by registering; a
 * scene counts as loaded once its controller is found there. m_State refuses a new navigation
 * while one is busy, and m_Hidden remembers what was switched off in scenes loaded ahead.
 */
#include "framework/play/navigation/SceneNavigator.h"

#include <algorithm>

#include "engine/content/Resources.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventSystem.h"
#include "framework/delivery/assets/SceneMap.h"
#include "framework/play/navigation/LoadingIndicator.h"
#include "framework/play/navigation/SceneController.h"
#include "framework/play/navigation/SceneTransition.h"

using namespace engine;
using MirelCore::SceneMap;
using MirelCore::SceneReference;

namespace MirelNavigation {

// --- Loading

// Runs for as long as the component is enabled.
Routine SceneNavigator::RunLoadQueue() {
  while (Enabled()) {
    if (m_LoadQueue.empty()) {
      co_await NextFrame();
      continue;
    }
    // Set before the load starts, because a controller that registers during the load takes its
    // scene from here. It is cleared after HideBesides, which finds the controller by it.
    m_LoadOperationScene = m_LoadQueue.front();
    m_LoadQueue.pop_front();
    std::string path = m_LoadOperationScene.ScenePath();
    m_LoadOperation = Scenes::LoadAsync(path, LoadMode::kAdditive);
    co_await m_LoadOperation;
    HideBesides(m_LoadOperation->scene);
    m_LoadOperation.reset();
    m_LoadOperationScene = {};
  }
}

template <class T>
static void Hide(SceneObject& root, std::vector<Ref<Component>>& hidden) {
  for (const Ref<T>& part : root.GetAllBelow<T>()) {
    // Parts that the scene itself had disabled are not noted, so Show doesn't enable them by
    // mistake.
    if (!part->Enabled()) continue;
    part->SetEnabled(false);
    hidden.emplace_back(part.Get());
  }
}

// Nothing is to be seen of a scene that was loaded ahead. Its controller's object is switched off; what
// stands beside that runs already, but doesn't show.
void SceneNavigator::HideBesides(const Scene* scene) {
  Ref<SceneController> controller = ControllerOf(m_LoadOperationScene);
  // A navigation may go on as soon as the controller registers, before the load operation ends.
  // The scene is then current by the time this runs and must stay visible.
  if (!scene || !controller || controller->Scene == m_CurrentScene) return;
  std::vector<Ref<Component>>& hidden = m_Hidden[controller->Scene];
  for (SceneObject* root : scene->roots) {
    Hide<Camera>(*root, hidden);
    Hide<Renderer>(*root, hidden);
    Hide<Canvas>(*root, hidden);
  }
}

void SceneNavigator::Show(SceneController& controller) {
  controller.Content().SetActive(true);
  // The exchange empties the list, so showing the scene again later doesn't enable parts that were
  // disabled in the meantime. Parts destroyed since they were hidden are skipped.
  for (const Ref<Component>& part : std::exchange(m_Hidden[controller.Scene], {}))
    if (part) part->SetEnabled(true);
}

void SceneNavigator::LoadScene(const SceneReference& scene, bool jumpQueue) {
  if (scene.Empty() || SceneIsLoaded(scene) || SceneIsLoading(scene)) return;
  if (jumpQueue) {
    // Taken out of the queue first, so that a scene never stands in it twice: with A, B, C queued,
    // jumping with C gives C, A, B. A load already under way isn't interrupted; the scene comes
    // after it.
    CancelSceneLoad(scene);
    m_LoadQueue.push_front(scene);
  } else if (!SceneIsQueuedForLoading(scene)) {
    m_LoadQueue.push_back(scene);
  }
}

void SceneNavigator::CancelSceneLoad(const SceneReference& scene) { std::erase(m_LoadQueue, scene); }

bool SceneNavigator::SceneIsQueuedForLoading(const SceneReference& scene) const {
  return std::find(m_LoadQueue.begin(), m_LoadQueue.end(), scene) != m_LoadQueue.end();
}

// Gives 1 as soon as the controller is registered, even if the operation still runs, and 0 for a
// scene that is queued or unknown.
float SceneNavigator::SceneLoadProgress(const SceneReference& scene) const {
  if (SceneIsLoaded(scene)) return 1;
  return SceneIsLoading(scene) && m_LoadOperation ? m_LoadOperation->Progress() : 0;
}

// --- Registration

Ref<SceneController> SceneNavigator::ControllerOf(const SceneReference& scene) const {
  // The empty reference finds nothing, even if a controller was registered under it.
  // CurrentSceneController therefore gives none while no scene is current.
  auto found = m_SceneControllers.find(scene);
  return found == m_SceneControllers.end() || scene.Empty() ? Ref<SceneController>() : found->second;
}

void SceneNavigator::RegisterSceneController(SceneController* controller) {
  RegisterSceneController(controller, SceneMap::GetSceneReference(Scenes::Active()->path));
}

// A controller that wakes during a queued load belongs to the scene that is being loaded, whatever scene is
// active. The first one of all becomes current at once; later ones stay hidden until a navigation comes for
// them.
void SceneNavigator::RegisterSceneController(SceneController* controller, SceneReference scene) {
  if (!m_LoadOperationScene.Empty()) scene = m_LoadOperationScene;
  controller->Scene = scene;
  m_SceneControllers[scene] = controller;
  if (!m_CurrentScene.Empty()) {
    controller->Content().SetActive(false);
    return;
  }
  // Current before the callbacks, so that they already see the scene as the current one. There is
  // no transition to pass, and the navigator's own events are not raised here.
  m_CurrentScene = scene;
  controller->OnSceneWillTransitionIn(controller, nullptr);
  controller->OnSceneDidTransitionIn(controller, nullptr);
}

Routine SceneNavigator::UnloadScene(const SceneReference& scene, bool unloadUnusedAssets) {
  return StartRoutine(Unload(scene, unloadUnusedAssets));
}

// Takes the reference by value: Navigate passes one that lives in the very controller destroyed
// here. Just the controller's object goes; the engine scene is left to UnloadEmptyScenes. Unused
// assets are released on request even when the scene has no controller.
Routine SceneNavigator::Unload(SceneReference scene, bool unloadUnusedAssets) {
  if (Ref<SceneController> controller = ControllerOf(scene)) {
    controller->OnWillBeDestroyed();
    m_SceneControllers.erase(scene);
    m_Hidden.erase(scene);
    Destroy(&controller->Content());
    if (m_CurrentScene == scene) m_CurrentScene = {};
  }
  if (unloadUnusedAssets) co_await Resources::ReleaseUnused();
}

// An engine scene whose controller is gone has nothing left in it.
void SceneNavigator::UnloadEmptyScenes() {
  // Walks a copy of the list, since unloading may change the list itself.
  for (Scene* scene : std::vector<Scene*>(Scenes::Loaded()))
    if (scene->roots.empty() && scene != Scenes::Active()) Scenes::UnloadAsync(scene);
}

// --- Navigation

bool SceneNavigator::CanNavigateToScene(const SceneReference& scene) const {
  // The scene needn't be loaded yet, as the navigation loads it. While one navigation is busy
  // every other is refused, not queued.
  return !scene.Empty() && scene != m_CurrentScene && !IsBusy();
}

void SceneNavigator::NavigateToScene(const SceneReference& scene, SceneTransition* transitionOut,
                                     SceneTransition* transitionIn, LoadingIndicator* progressIndicator,
                                     bool unloadCurrentScene, bool unloadUnusedAssets) {
  if (TryNavigateToScene(scene, transitionOut, transitionIn, progressIndicator, unloadCurrentScene,
                         unloadUnusedAssets))
    return;
  // The caller has handed these over, so a refused navigation must destroy them, each with its
  // whole object.
  for (Component* part : std::initializer_list<Component*>{transitionOut, transitionIn, progressIndicator})
    if (part) Destroy(&part->Owner());
  Log::Warning(Format(
      "SceneNavigator : NavigateToScene \"{0}\" aborted because it is the current scene or a navigation "
      "is already in progress.",
      scene.ScenePath()));
}

bool SceneNavigator::TryNavigateToScene(const SceneReference& scene, SceneTransition* transitionOut,
                                        SceneTransition* transitionIn, LoadingIndicator* progressIndicator,
                                        bool unloadCurrentScene, bool unloadUnusedAssets) {
  if (!CanNavigateToScene(scene)) return false;
  StartRoutine(RunNavigation(
      {scene, transitionOut, transitionIn, progressIndicator, unloadCurrentScene, unloadUnusedAssets}));
  return true;
}

// A navigation that ends by an exception doesn't leave the navigator busy for ever.
Routine SceneNavigator::RunNavigation(Navigation n) {
  int number = ++m_Navigations;
  m_State = States::Busy;
  co_await Navigate(n);
  // TransitionIn sets the state to ready, so a state still busy means that Navigate broke off
  // before that. The number guards against a did-handler that has already started another: if
  // navigation 1 ends while 2 is busy, 1 and 2 differ and the state of 2 is left alone.
  if (m_State != States::Busy || m_Navigations != number) co_return;
  m_State = States::Ready;
  OnNavigationFailed(n.scene);
}

void SceneNavigator::Prepare(Component& part, const char* suffix) {
  SceneObject& object = part.Owner();
  object.SetName(object.Name() + suffix);
  object.SetActive(false);
  // Below the navigator's object, the part outlives the old scene, whose content may be destroyed
  // halfway through the navigation.
  object.SetParent(&Owner());
}

Routine SceneNavigator::Navigate(Navigation n) {
  m_TargetScene = n.scene;
  LoadScene(n.scene, true);
  if (!n.in) n.in = EmptyTransition::Create();
  // Must be set before the transition runs: FadeTransition reads it when it makes its veil, to
  // choose between covering and revealing.
  n.in->Direction = Directions::In;
  Prepare(*n.in, "In");
  if (!n.out) n.out = EmptyTransition::Create();
  n.out->Direction = Directions::Out;
  Prepare(*n.out, "Out");
  if (!n.loader) n.loader = EmptyLoadProgressIndicator::Create();
  Prepare(*n.loader, "");

  Ref<SceneController> previous = CurrentSceneController();
  co_await TransitionOut(n, previous);
  // Ends on success, when the controller is registered, and also on failure, when the scene is
  // neither loading nor queued any more. The check for a controller below tells the two apart.
  co_await While([this, &n] {
    return !SceneIsLoaded(n.scene) && (SceneIsLoading(n.scene) || SceneIsQueuedForLoading(n.scene));
  });
  Ref<SceneController> next = ControllerOf(n.scene);
  if (!next) {
    Log::Error(Format("SceneNavigator : Scene \"{0}\" was loaded but did not register with SceneNavigator.",
                      n.scene.ScenePath()));
    // Revealing with the previous controller brings the old scene back into sight; m_CurrentScene
    // hasn't changed yet. The navigator is ready again before the failure is reported.
    co_await TransitionIn(n, previous);
    OnNavigationFailed(n.scene);
    co_return;
  }
  // Changed before the old scene is unloaded: Unload clears m_CurrentScene if it still names the
  // scene that goes.
  m_PreviousScene = m_CurrentScene;
  m_CurrentScene = m_TargetScene;
  if (n.unloadCurrentScene && previous) co_await UnloadScene(previous->Scene, n.unloadUnusedAssets);
  OnWillNavigateToScene(next.Get());
  Show(*next);
  // The controller may be destroyed while it is awaited. Without the test for that, the wait would
  // call into an object that is gone.
  co_await Until([&] { return !next || next->IsReady(); });
  // Activated before the clean-up, which spares the active scene; otherwise the old one would stay
  // loaded even when it has no roots left.
  if (next) Scenes::SetActive(next->Content().GetScene());
  UnloadEmptyScenes();
  co_await TransitionIn(n, next);
  OnDidNavigateToScene(next.Get());
}

// The will-calls go from the transitions inward to the controller, the did-calls back outward.
Routine SceneNavigator::TransitionOut(Navigation n, Ref<SceneController> controller) {
  // A button that another finger still holds would open something over the next scene.
  if (Ref<EventSystem> events = EventSystem::Current()) events->LiftAll();
  SceneTransition* transition = n.out.Get();
  n.out->OnSceneWillTransitionOut(controller.Get(), transition);
  n.in->OnSceneWillTransitionOut(controller.Get(), transition);
  n.loader->OnSceneWillTransitionOut(controller.Get(), transition);
  if (controller) controller->OnSceneWillTransitionOut(controller.Get(), transition);
  OnSceneWillTransitionOut(controller.Get(), transition);
  co_await n.out->Run();
  OnSceneDidTransitionOut(controller.Get(), transition);
  if (controller) controller->OnSceneDidTransitionOut(controller.Get(), transition);
  n.loader->OnSceneDidTransitionOut(controller.Get(), transition);
  n.in->OnSceneDidTransitionOut(controller.Get(), transition);
  n.out->OnSceneDidTransitionOut(controller.Get(), transition);
}

// The navigator is ready before the did-calls, so that a handler may start the next navigation.
Routine SceneNavigator::TransitionIn(Navigation n, Ref<SceneController> controller) {
  SceneTransition* transition = n.in.Get();
  n.in->OnSceneWillTransitionIn(controller.Get(), transition);
  n.out->OnSceneWillTransitionIn(controller.Get(), transition);
  n.loader->OnSceneWillTransitionIn(controller.Get(), transition);
  if (controller) controller->OnSceneWillTransitionIn(controller.Get(), transition);
  OnSceneWillTransitionIn(controller.Get(), transition);
  co_await n.in->Run();
  m_State = States::Ready;
  OnSceneDidTransitionIn(controller.Get(), transition);
  if (controller) controller->OnSceneDidTransitionIn(controller.Get(), transition);
  n.loader->OnSceneDidTransitionIn(controller.Get(), transition);
  n.out->OnSceneDidTransitionIn(controller.Get(), transition);
  // The incoming transition comes last because SceneTransition destroys its own object in this
  // call.
  n.in->OnSceneDidTransitionIn(controller.Get(), transition);
}

}  // namespace MirelNavigation
