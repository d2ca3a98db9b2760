/*
 * Brings the child into the landscape through one routine, with white fades at both ends. It
 * clears the white, readies the shaders, loads the next scene without letting it start, and has
 * the hare look around. Only when all is white again may the new scene take over.
 */
#include "modules/Wildmere/Toy.h"

#include "engine/core/Time.h"
#include "engine/render/Shader.h"
#include "engine/scene/Scenes.h"
#include "framework/play/navigation/SceneNavigator.h"
#include "modules/Wildmere/motion/Ease.h"

using namespace engine;

namespace Wildmere {

void LoaderController::SetFadeColor(float a) const {
  fadeRender->OwnMaterial().SetMainColor(Color::White().WithAlpha(a));
}

void LoaderController::Warmup() const {
  // Names for which no shader is found are passed over.
  for (const std::string& name : shaders)
    if (const Ref<Shader> shader = Shader::Find(name)) shader->Program(0, {});
}

Routine LoaderController::Load() {
  constexpr float kFade = 0.6f, kLook = 1.2f;
  // All is white until the app's own way in is over.
  SetFadeColor(1);
  co_await While([] { return MirelNavigation::SceneNavigator::Instance()->IsBusy(); });
  for (float t = 0; t < kFade; co_await EndOfFrame()) {
    t += Time::DeltaTime();
    SetFadeColor(1 - Ease::SineEaseIn(t, 0, 1, kFade));
  }
  Warmup();
  // The fade's last step can run past kFade, so the end value is set outright.
  SetFadeColor(0);
  std::shared_ptr<SceneOperation> landscape = Scenes::LoadAsync("Wildmere/Main", LoadMode::kSingle);
  // Held back, or the new scene could appear before the white has covered this one.
  landscape->SetAllowActivation(false);
  while (landscape->Progress() < 0.9f) co_await EndOfFrame();
  hareAnimation->CrossFade("hare_lookAround", 0.2f);
  co_await Seconds(kLook);
  for (float t = 0; t < kFade; co_await EndOfFrame()) {
    t += Time::DeltaTime();
    SetFadeColor(Ease::SineEaseOut(t, 0, 1, kFade));
  }
  SetFadeColor(1);
  // Gives the full white a frame of its own before the scenes change.
  co_await EndOfFrame();
  landscape->SetAllowActivation(true);
}

}  // namespace Wildmere
