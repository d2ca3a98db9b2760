/*
 * Gives LevelManager the overlay it fades and the back and home buttons it chooses between, and
 * turns their presses into a change of room or the exit.
 */
#include "modules/Creakhall/gui/SceneGUI.h"

#include "modules/Creakhall/Toy.h"

using namespace engine;

namespace Creakhall {

void OverlayGUI::OnCreate() {
  // Fetched first, because both setters below use it.
  renderer_ = Get<Renderer>();
  SetOverlayColor(startColor);
  SetOverlayAlpha(startFaded ? 1 : 0);
}

void OverlayGUI::SetOverlayAlpha(float alpha) {
  currentAlpha_ = alpha;
  renderer_->OwnMaterial().SetFloat("_Alpha", alpha);
  // An overlay that is as good as clear is not drawn at all.
  renderer_->SetEnabled(!Approximately(alpha, 0));
}

void OverlayGUI::SetOverlayColor(const Color& color) { renderer_->OwnMaterial().SetColor("_Color", color); }

void SceneGUI::Fields(FieldVisitor& f) {
  f("newBackButton", newBackButton), f("newHomeButton", newHomeButton);
  f("levelToLoadOnBackButton", levelToLoadOnBackButton);
  f.Operation("NewBackButtonPressed", this, &SceneGUI::NewBackButtonPressed);
  f.Operation("NewHomeButtonPressed", this, &SceneGUI::NewHomeButtonPressed);
}

void SceneGUI::ShowButtons(BackButtonType which) {
  newBackButton->SetActive(which == BackButtonType::BackToPreviousLevel);
  // BackButtonType::None hides both buttons, which LoadLevelAsync() uses before a load.
  newHomeButton->SetActive(which == BackButtonType::BackToProject);
}

void SceneGUI::NewBackButtonPressed() {
  // No target is wanted here, so the empty position goes with false.
  if (levelToLoadOnBackButton)
    LevelManager::Instance()->LoadLevelWithTransition(levelToLoadOnBackButton, {}, false);
}

void SceneGUI::NewHomeButtonPressed() { GameController::StartExitProcess(); }

}  // namespace Creakhall
