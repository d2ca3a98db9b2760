#pragma once
// Turns over the screen while the app passes from the menu to a module and back, with the module's progress
// in percent.
#include "engine/core/Event.h"
#include "framework/play/navigation/LoadingIndicator.h"

namespace engine {
class Text;
}
namespace MirelMesh {
class MeshAnimator;
}

namespace VornaletApp {

class LoadingSpinner : public MirelNavigation::LoadingIndicator {
 public:
  static engine::Ref<LoadingSpinner> Create();  // the built-in one; none (said in the log) when it is missing

  engine::Delegate<int()> UpdateProgressImpl;  // percent
  engine::Ref<engine::Text> ProgressText();
  engine::Ref<MirelMesh::MeshAnimator> Animator();
  void SetIsProgressTextEnabled(bool enabled);
  bool IsProgressTextEnabled();

  // Appears once the old scene is covered, stays over the scene in between, and ends when the one after it
  // comes up.
  void FollowMove();

  void OnFrame() override;
  void OnSceneDidTransitionOut(MirelNavigation::SceneController*, MirelNavigation::SceneTransition*) override;
  void OnSceneWillTransitionIn(MirelNavigation::SceneController*, MirelNavigation::SceneTransition*) override;

 private:
  void OldSceneCovered(MirelNavigation::SceneController*, MirelNavigation::SceneTransition*);
  void SceneBetweenShown(MirelNavigation::SceneController*, MirelNavigation::SceneTransition*);
  void NextSceneComes(MirelNavigation::SceneController*, MirelNavigation::SceneTransition*);
  engine::Ref<engine::Text> m_Text;
  engine::Ref<MirelMesh::MeshAnimator> m_Animator;
  bool m_MayEnd = false;
  engine::Listening heard_;
};

}  // namespace VornaletApp
