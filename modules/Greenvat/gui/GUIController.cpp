/*
 * Brings the back button in and out, passes one press on to the scene's TransitionBack, and turns
 * the face over on request. A negative flipTime_ means that no turn is running.
 */
#include "modules/Greenvat/gui/GUIController.h"

#include <cmath>
#include <utility>

#include "engine/core/Time.h"
#include "modules/Greenvat/game/SceneController.h"
#include "toolkit/pictures/Popup.h"

using namespace engine;

namespace Greenvat {

static constexpr float kFlip = 0.6f;

void GUIController::Fields(FieldVisitor& f) {
  f("backButton", backButton), f("face", face);
  f.Operation("PressBackButton", this, &GUIController::PressBackButton);
}

void GUIController::AppearGUI() {
  isGUIShowing_ = true;
  backButton->Show(true);
}

void GUIController::DisappearGUI() {
  if (std::exchange(isGUIShowing_, false)) backButton->Show(false);
}

void GUIController::PressBackButton() {
  SceneController& scene = *SceneController::Instance();
  // The order counts: a press refused by the first two checks doesn't use up the single one.
  if (!isGUIShowing_ || scene.IsPreparingSceneLoad() || std::exchange(hasPressedBack_, true)) return;
  Sounds().PlayEffect("backButton");
  scene.TransitionBack();
}

void GUIController::Flip() {
  if (flipTime_ < 0) flipTime_ = 0;
}

void GUIController::OnFrame() {
  if (flipTime_ < 0) return;
  flipTime_ += Time::DeltaTime();
  // Halfway, at 0.3 seconds, the cosine is -1 and the face is mirrored; at the end it is back at
  // 1.
  const float turned = flipTime_ < kFlip ? std::cos(2 * kPi * SmoothStep(0, 1, flipTime_ / kFlip)) : 1;
  face->SetLocalScale({std::abs(turned) < 0.02f ? 0.02f : turned, 1, 1});
  if (flipTime_ >= kFlip) flipTime_ = -1;
}

}  // namespace Greenvat
