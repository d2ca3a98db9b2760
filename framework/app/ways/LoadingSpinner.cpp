/*
 * Shows and hides a loading overlay in step with the scene navigator's events. As an ordinary
 * LoadingIndicator it goes on when a scene has gone out and off when the next comes in. After
 * FollowMove it also listens to the navigator itself, stays through two scene changes and destroys
 * its object at the end.
 */
#include "framework/app/ways/LoadingSpinner.h"

#include "engine/core/Text.h"
#include "engine/scene/World.h"
#include "engine/ui/Text.h"
#include "framework/delivery/assets/ResourceReferenceLoader.h"
#include "framework/pictures/flipbooks/MeshAnimator.h"
#include "framework/play/navigation/SceneNavigator.h"

using namespace engine;
using MirelNavigation::SceneController;
using MirelNavigation::SceneNavigator;
using MirelNavigation::SceneTransition;

namespace VornaletApp {

Ref<LoadingSpinner> LoadingSpinner::Create() {
  Ref<SceneObject> original =
      MirelCore::ResourceReferenceLoader::LoadGuid<SceneObject>("b83dfc0a5ad994b9d9f343a791779993");
  if (!original) return nullptr;
  Ref<SceneObject> object = Instantiate(original);
  object->SetName(original->Name());
  // Starts hidden; OldSceneCovered or OnSceneDidTransitionOut switches it on.
  object->SetActive(false);
  return object->Get<LoadingIndicator>().As<LoadingSpinner>();
}

Ref<Text> LoadingSpinner::ProgressText() {
  // Inactive children are searched too, so the text is found while the spinner is still hidden. A
  // failed search is not remembered and runs again on the next call.
  if (!m_Text) m_Text = GetBelow<Text>(Inactive::kInclude);
  return m_Text;
}
Ref<MirelMesh::MeshAnimator> LoadingSpinner::Animator() {
  if (!m_Animator) m_Animator = GetBelow<MirelMesh::MeshAnimator>(Inactive::kInclude);
  return m_Animator;
}

bool LoadingSpinner::IsProgressTextEnabled() { return ProgressText() && m_Text->Enabled(); }
void LoadingSpinner::SetIsProgressTextEnabled(bool enabled) {
  if (ProgressText()) m_Text->SetEnabled(enabled);
}

void LoadingSpinner::OnFrame() {
  // A result of 42 shows as "42%". Without a delegate the text stays as it is.
  if (UpdateProgressImpl && ProgressText()) m_Text->SetText(Format("{0}%", UpdateProgressImpl()));
}

void LoadingSpinner::OnSceneDidTransitionOut(SceneController* controller, SceneTransition* transition) {
  LoadingIndicator::OnSceneDidTransitionOut(controller, transition);
  // The object goes on before the animator is checked and played.
  Owner().SetActive(true);
  if (Animator() && m_Animator->Owner().IsActive()) m_Animator->Play();
}
void LoadingSpinner::OnSceneWillTransitionIn(SceneController* controller, SceneTransition* transition) {
  LoadingIndicator::OnSceneWillTransitionIn(controller, transition);
  Owner().SetActive(false);
}

// Needs an existing SceneNavigator. A spinner serves one move, since m_MayEnd is not reset.
void LoadingSpinner::FollowMove() {
  Ref<SceneNavigator> navigator = SceneNavigator::Instance();
  heard_.To(navigator->OnSceneDidTransitionOut, this, &LoadingSpinner::OldSceneCovered);
  navigator->OnSceneDidTransitionIn.Add(this, &LoadingSpinner::SceneBetweenShown);
  navigator->OnSceneWillTransitionIn.Add(this, &LoadingSpinner::NextSceneComes);
}
void LoadingSpinner::OldSceneCovered(SceneController*, SceneTransition*) {
  Owner().SetActive(true);
  // Showing is needed only once, so this listener ends here although the scene in between will be
  // covered later too.
  heard_.End();
}
void LoadingSpinner::SceneBetweenShown(SceneController*, SceneTransition*) { m_MayEnd = true; }
void LoadingSpinner::NextSceneComes(SceneController*, SceneTransition*) {
  // The scene in between also announces itself here, while m_MayEnd is still false. Its arrival
  // sets the flag, so the next announcement ends the spinner.
  if (m_MayEnd) Destroy(&Owner());
}

}  // namespace VornaletApp
