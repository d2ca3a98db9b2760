/*
 * Brings the camera to the level selection, then pops up the boxes and fades in the grid. The slow
 * ride is for the first showing in a visit.
 */
#include "modules/Gizmoro/menu/MenuSceneMenu.h"

#include "engine/core/Fields.h"
#include "engine/core/Time.h"
#include "engine/ui/CanvasGroup.h"
#include "modules/Gizmoro/map/World.h"
#include "toolkit/pictures/Popup.h"

using namespace engine;

namespace Gizmoro {

void MenuSceneMenu::Fields(FieldVisitor& f) {
  f("mainCamera", mainCamera), f("levelGrid", levelGrid), f("cameraLevelSelect", cameraLevelSelect),
      f("boxes", boxes);
}

void MenuSceneMenu::OnStart() {
  StartRoutine(Rise(!GameState::Instance().didShowMenu));
  GameState::Instance().didShowMenu = true;
}

Routine MenuSceneMenu::Rise(bool slowly) {
  constexpr float kWait = 0.4f, kRise = 1.3f, kFade = 0.25f;
  Vector3 from = mainCamera->Position();
  if (slowly) co_await Seconds(kWait);
  // Starting at 1 skips the ride. The curve eases both ends: t = 0.25 gives 0.156, and 0.5 gives
  // 0.5.
  for (float t = slowly ? 0.f : 1.f; t < 1; t += Time::DeltaTime() / kRise) {
    mainCamera->SetPosition(Lerp(from, cameraLevelSelect, t * t * (3 - 2 * t)));
    co_await NextFrame();
  }
  // The loop ends before it draws t = 1, so the end is set exactly.
  mainCamera->SetPosition(cameraLevelSelect);
  levelGrid->SetActive(true);
  float delay = 0;
  // The boxes follow one another: 0.15, 0.3, 0.45 seconds.
  for (const Ref<Pictures::Popup>& box : boxes) box->Show(true, delay += 0.15f);
  Ref<CanvasGroup> group = levelGrid->Get<CanvasGroup>();
  for (float alpha = 0; alpha < 1; alpha += Time::DeltaTime() / kFade) {
    group->SetAlpha(alpha);
    co_await NextFrame();
  }
  group->SetAlpha(1);
}

}  // namespace Gizmoro
