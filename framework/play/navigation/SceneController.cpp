/*
 * Makes a scene known to the navigator, lets it hold things back until its checks pass, and starts
 * navigations on its behalf.
 */
#include "framework/play/navigation/SceneController.h"

#include "framework/play/navigation/SceneNavigator.h"

using namespace engine;

namespace MirelNavigation {

void SceneController::RegisterWithSceneNavigator() {
  if (Ref<SceneNavigator> navigator = SceneNavigator::Instance()) navigator->RegisterSceneController(this);
}

bool DelayableSceneController::IsReady() {
  // Asked in list order up to the first that says no; those without a function count as passed.
  for (size_t i = 0; i < m_IsReadyChecks.size(); ++i)
    if (m_IsReadyChecks[i].Callable() && !m_IsReadyChecks[i]()) return false;
  // Once all have passed they are dropped, so the answer stays true until another is added.
  m_IsReadyChecks.clear();
  return true;
}

void DelayableSceneController::RemoveIsReadyCheck(const Delegate<bool()>& check) {
  std::erase(m_IsReadyChecks, check);
}

bool DelayableSceneController::NavigateToScene(const MirelCore::SceneReference& scene,
                                               SceneTransition* transitionOut, SceneTransition* transitionIn,
                                               LoadingIndicator* progressIndicator, bool unloadCurrentScene) {
  Ref<SceneNavigator> navigator = SceneNavigator::Instance();
  // Nothing is queued: on false the caller has to try again itself.
  if (!navigator || !navigator->IsReady()) return false;
  navigator->NavigateToScene(scene, transitionOut, transitionIn, progressIndicator, unloadCurrentScene, true);
  return true;
}

}  // namespace MirelNavigation
