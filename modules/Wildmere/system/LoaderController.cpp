/*
 * Leads from the loading scene to the landscape in one routine: fade in from white, load in the
 * background, fade back to white, then switch scenes.
 */
#include "modules/Wildmere/system/LoaderController.h"

#include "engine/core/Time.h"
#include "engine/scene/Scenes.h"
#include "framework/play/navigation/SceneNavigator.h"
#include "modules/Wildmere/motion/Ease.h"

using namespace engine;

namespace Wildmere {

void LoaderController::SetFadeColor(float a) const {
  fadeRender->OwnMaterial().SetMainColor(Color::White().WithAlpha(a));
}

Routine LoaderController::Load() {
  constexpr float kFade = 0.6f, kLook = 1.2f;
  for (float t = 0; t < kFade; co_await EndOfFrame()) {
    t += Time::DeltaTime();
    SetFadeColor(1 - Ease::SineEaseIn(t, 0, 1, kFade));
  }
  // The last step of the loop may overshoot kFade, so the end value is set exactly.
  SetFadeColor(0);
  // The app is still busy with this scene when it begins.
  co_await While([] { return MirelNavigation::SceneNavigator::Instance()->IsBusy(); });
  std::shared_ptr<SceneOperation> landscape = Scenes::LoadAsync("Wildmere/Main", LoadMode::kSingle);
  // Held back so that the landscape cannot replace the hare before the screen is white.
  landscape->SetAllowActivation(false);
  while (landscape->Progress() < 0.9f) co_await EndOfFrame();
  hareAnimation->CrossFade("hare_lookAround", 0.2f);
  co_await Seconds(kLook);
  for (float t = 0; t < kFade; co_await EndOfFrame()) {
    t += Time::DeltaTime();
    SetFadeColor(Ease::SineEaseOut(t, 0, 1, kFade));
  }
  SetFadeColor(1);
  // Gives the full white a frame to be drawn before the switch.
  co_await EndOfFrame();
  landscape->SetAllowActivation(true);
}

}  // namespace Wildmere
