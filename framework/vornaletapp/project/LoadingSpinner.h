#pragma once
// Turns over the screen while the app passes from the menu to a module and back, with the module's progress in percent.
#include "engine/core/Event.h"
#include "framework/mirelnavigation/LoadingIndicator.h"

namespace engine {
class Text;
}

namespace VornaletApp {

class LoadingSpinner : public MirelNavigation::LoadingIndicator {
 public:
  static engine::Ref<LoadingSpinner> Create();  // the built-in one; none (said in the log) when it is missing

  engine::Delegate<int()> UpdateProgressImpl;   // percent
  engine::Ref<engine::Text> ProgressText();
  void SetIsProgressTextEnabled(bool enabled);

  void OnFrame() override;
  void OnSceneDidTransitionOut(MirelNavigation::SceneController*, MirelNavigation::SceneTransition*) override;
  void OnSceneWillTransitionIn(MirelNavigation::SceneController*, MirelNavigation::SceneTransition*) override;

 private:
  engine::Ref<engine::Text> m_Text;
};

}  // namespace VornaletApp
