/*
 * Carries a scene to its successor with optional custom pieces. NavigateToScene first asks the
 * navigator for permission, then makes one transition out, one in and perhaps a loading indicator,
 * and hands them to the base class. Preloading, volume fades and the switching of touch areas are
 * helpers that do nothing when the manager or the areas they need are absent.
 */
#include "framework/app/start/SimpleFlowSceneController.h"

#include "engine/core/Fields.h"
#include "engine/scene/World.h"
#include "framework/play/navigation/LoadingIndicator.h"
#include "framework/play/navigation/SceneNavigator.h"
#include "framework/play/navigation/SceneTransition.h"
#include "framework/play/sounds/AudioManager.h"
#include "framework/play/touch/TouchArea.h"

using namespace engine;
using MirelNavigation::FadeTransition;
using MirelNavigation::LoadingIndicator;
using MirelNavigation::SceneNavigator;
using MirelNavigation::SceneTransition;

namespace VornaletApp {

void SimpleFlowSceneController::Fields(FieldVisitor& f) {
  f("m_NextScene", m_NextScene);
  f("m_ShouldPreloadNextScene", m_ShouldPreloadNextScene);
  f("m_CustomLoader", m_CustomLoader);
  f("m_CustomTransition", m_CustomTransition);
}

void SimpleFlowSceneController::PreloadNextScene() {
  Ref<SceneNavigator> navigator = SceneNavigator::Instance();
  // Both conditions are needed: the scene must ask for preloading and a navigator must exist.
  if (m_ShouldPreloadNextScene && navigator) navigator->LoadScene(m_NextScene);
}

// Makes a new instance on each call. The two directions cannot share one, because the direction is
// stored in the transition itself. The result is null if the custom object has no SceneTransition
// on it.
Ref<SceneTransition> SimpleFlowSceneController::MakeTransition(bool isOut) const {
  Ref<SceneTransition> transition;
  if (m_CustomTransition)
    transition = Instantiate(m_CustomTransition)->Get<SceneTransition>();
  else
    transition = FadeTransition::Create();
  if (transition)
    transition->Direction = isOut ? MirelNavigation::Directions::Out : MirelNavigation::Directions::In;
  return transition;
}

bool SimpleFlowSceneController::NavigateToScene(const SceneReference& sceneReference) {
  Ref<SceneNavigator> navigator = SceneNavigator::Instance();
  // Refuses before anything is instantiated, so a caller can retry each frame, as the intro's
  // MoveOn does, without piling up unused transitions and loaders.
  if (!navigator || !navigator->CanNavigateToScene(sceneReference)) return false;
  Ref<SceneTransition> out = MakeTransition(true), in = MakeTransition(false);
  Ref<LoadingIndicator> indicator;
  // Stays null without a custom loader, and the null is passed on.
  if (m_CustomLoader) indicator = Instantiate(m_CustomLoader)->Get<LoadingIndicator>();
  DelayableSceneController::NavigateToScene(sceneReference, out.Get(), in.Get(), indicator.Get(), true);
  return true;
}

void SimpleFlowSceneController::FadeMasterVolumeIn(float duration) {
  if (Ref<MirelAudio::AudioManager> audio = MirelAudio::AudioManager::Instance())
    audio->FadeVolume(0, 1, duration);
}
void SimpleFlowSceneController::FadeMasterVolumeOut(float duration) {
  if (Ref<MirelAudio::AudioManager> audio = MirelAudio::AudioManager::Instance())
    audio->FadeVolume(-1, 0, duration);
}

void SimpleFlowSceneController::SetTouchAreasEnabled(bool enabled) {
  // Areas on inactive objects are switched too, so they are already in the wanted state when they
  // are shown.
  for (const Ref<MirelTouch::TouchArea>& area : GetAllBelow<MirelTouch::TouchArea>(Inactive::kInclude))
    area->SetEnabled(enabled);
}

}  // namespace VornaletApp
