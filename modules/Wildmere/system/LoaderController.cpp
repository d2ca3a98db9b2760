#include "modules/Wildmere/system/LoaderController.h"

#include "engine/animation/Easing.h"
#include "engine/core/Time.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Graphic.h"
#include "framework/mirelnavigation/SceneNavigator.h"

using namespace engine;

namespace Wildmere {

void LoaderController::Fields(FieldVisitor& f) { f("m_Hare", m_Hare), f("m_Cover", m_Cover); }

Routine LoaderController::Fade(float from, float to) {
  constexpr float kSeconds = 0.6f;
  for (float t = 0; t < 1; co_await NextFrame()) {
    t = Clamp01(t + Time::DeltaTime() / kSeconds);
    m_Cover->SetRendererColor(Color::White().WithAlpha(Lerp(from, to, EaseInOut(Easing::kSine, t))));
  }
}

// The app is still busy with this scene when it begins.
Routine LoaderController::Load() {
  m_Hare->Play("Idle");
  co_await Fade(1, 0);
  co_await While([] { return MirelNavigation::SceneNavigator::Instance()->IsBusy(); });
  std::shared_ptr<SceneOperation> landscape = Scenes::LoadAsync("Wildmere/Main", LoadMode::kSingle);
  landscape->SetAllowActivation(false);
  co_await Until([&landscape] { return landscape->Progress() >= 0.9f; });
  m_Hare->CrossFade("Look", 0.2f);
  co_await Seconds(1.2f);
  co_await Fade(0, 1);
  landscape->SetAllowActivation(true);
}

}  // namespace Wildmere
