#pragma once
// The bundle's title: the start button, and the parents' area.
#include <string>

#include "framework/app/start/TitleSceneController.h"

namespace engine {
class VideoPlayer;
}
namespace MirelParentsArea {
class ParentsAreaButtonController;
}
namespace MirelProductPromo {
class ProductPromoController;
}

namespace VornaletBundle {

class TitleSceneController : public VornaletApp::TitleSceneController {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnPause(bool paused) override;
  void OnSceneWillTransitionOut(Controller* controller, Transition* transition) override;
  void OnSceneWillTransitionIn(Controller* controller, Transition* transition) override;
  void OnSceneDidTransitionIn(Controller* controller, Transition* transition) override;
  void StopMusicAndNavigateToNextScene() override;

  void OpenParentsArea();
  void CompleteAction();  // the parents' area was closed
  void SignOutAction();
  void NavigateToContentAction(const std::string& destination);
  void HandleNavigateToDeepLink();

 private:
  void GoOn() { NavigateToNextScene(); }
  void InitializeProductPromo();
  void ToggleAlphaBlocker(bool isActive);
  void ToggleTitleMusicPauseState(bool isPaused);
  void ToggleVideoAudio(bool isMuted);
  engine::Ref<MirelParentsArea::ParentsAreaButtonController> m_ParentsAreaButtonController;
  engine::Ref<MirelProductPromo::ProductPromoController> m_ProductPromoController;
  engine::Ref<engine::VideoPlayer> m_VideoPlayer;   // of a title with a film
  engine::Ref<engine::SceneObject> m_AlphaBlocker;  // blocks touches while the scene comes and goes
};

}  // namespace VornaletBundle
