/*
 * Opens the menu and moves the camera to the worlds. OnStart picks the slow rise or the direct
 * jump from GameState, Rise moves the camera to the view chosen by GridView, and then the grid,
 * which fades in, and the boxes appear.
 */
#include "modules/Gizmoro/title/MenuSceneMenu.h"

#include "engine/audio/AudioListener.h"
#include "engine/core/Fields.h"
#include "engine/core/Time.h"
#include "engine/device/Preferences.h"
#include "engine/ui/CanvasGroup.h"
#include "modules/Gizmoro/map/World.h"
#include "modules/Gizmoro/saves/WorldFile.h"
#include "toolkit/pictures/Popup.h"
#include "toolkit/visit/Visit.h"

using namespace engine;

namespace Gizmoro {

void MenuSceneMenu::Fields(FieldVisitor& f) {
  f("mainCamera", mainCamera), f("playButton", playButton), f("levelGrid", levelGrid),
      f("cameraLevelSelect", cameraLevelSelect), f("cameraManyLevels", cameraManyLevels), f("boxes", boxes);
}

// For the whole toy, until it is left.
void MenuSceneMenu::OnCreate() {
  // Sound counts as on when nothing was stored. The pause acts on the whole listener, so it is
  // taken back when the visit ends.
  if (Preferences::GetInt("gizmoro_sound_enabled", 1) >= 1) return;
  AudioListener::SetPaused(true);
  Toolkit::Visit::AtEnd([] { AudioListener::SetPaused(false); });
}

void MenuSceneMenu::OnStart() {
  // The flag is read before the next line sets it; in the other order the slow rise would never
  // play.
  StartRoutine(Rise(!GameState::Instance().didShowMenu));
  GameState::Instance().didShowMenu = true;
}

Routine MenuSceneMenu::Fade(Ref<CanvasGroup> group, float from, float to, float seconds) {
  for (float t = 0; t < 1; t += Time::DeltaTime() / seconds) {
    group->SetAlpha(Lerp(from, to, t));
    co_await NextFrame();
  }
  // The loop ends before t reaches 1 exactly, so the final value is set here. A group faded to 0
  // is also switched off.
  group->SetAlpha(to);
  group->Owner().SetActive(to > 0);
}

// The first row leaves the robot in sight, which stands below it.
Vector3 MenuSceneMenu::GridView() const {
  constexpr size_t kFirstRow = 2;  // beside the tile for a new one
  // Two worlds still fit beside the new tile; the third brings the view for many.
  return WorldFile::List().size() > kFirstRow ? cameraManyLevels : cameraLevelSelect;
}

Routine MenuSceneMenu::Rise(bool slowly) {
  constexpr float kWait = 0.4f, kRise = 1.3f, kFadeIn = 0.25f, kFadeOut = 0.5f;
  const Vector3 from = mainCamera->Position(), to = GridView();
  playButton->Owner().SetActive(slowly);
  if (slowly) {
    co_await Seconds(kWait);
    // Not awaited: the button fades during the first 0.5 s of the 1.3 s rise.
    StartRoutine(Fade(playButton, 1, 0, kFadeOut));
  }
  // Without the slow rise t starts at 1, so the loop is skipped and the camera jumps to its goal.
  for (float t = slowly ? 0.f : 1.f; t < 1; t += Time::DeltaTime() / kRise) {
    // Eases in and out: at t = 0.25 the camera has covered 0.0625 * 2.5, about 16% of the way.
    mainCamera->SetPosition(Lerp(from, to, t * t * (3 - 2 * t)));
    co_await NextFrame();
  }
  mainCamera->SetPosition(to);
  levelGrid->SetActive(true);
  float delay = 0;
  // The boxes follow each other at 0.15, 0.30, 0.45 seconds and so on.
  for (const Ref<Pictures::Popup>& box : boxes) box->Show(true, delay += 0.15f);
  co_await Fade(levelGrid->Get<CanvasGroup>(), 0, 1, kFadeIn);
}

}  // namespace Gizmoro
