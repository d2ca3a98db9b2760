/*
 * Runs the fades between scenes, the back and tray buttons and the clock. A fade to black or white
 * switches touch off; once black, listeners such as the back button load the next scene, a loaded
 * tool starts the fade to clear, and only when that is done does touch come back. Each button
 * looks at the tool, the shelf or the running fade before it acts, so a press at the wrong time
 * does nothing.
 */
#include "modules/Simmerly/gui/GUIController.h"

#include <cmath>

#include "engine/core/Time.h"
#include "engine/ui/RectTransform.h"
#include "modules/Simmerly/cameras/GameCamera.h"
#include "modules/Simmerly/kitchen/ShelfController.h"
#include "modules/Simmerly/kitchen/ToolRootController.h"
#include "modules/Simmerly/sounds/AudioHubs.h"
#include "modules/Simmerly/sounds/MusicPlayer.h"
#include "modules/Simmerly/tray/TrayController.h"
#include "toolkit/touch/RoradeVoriz.h"
#include "toolkit/values/TimeOfDay.h"
#include "toolkit/visit/BackKey.h"

using namespace engine;
using namespace Toolkit;

namespace Simmerly {

static bool IsAtTable() {
  Ref<ToolRootController> tool = ToolRootController::Instance();
  // Without any tool it counts as the table.
  return !tool || tool->Type == ToolType::CharacterView;
}

// --- The veil

void GUIController::OnStart() {
  ToolLoader::Instance()->OnToolLoaded.Add(this, &GUIController::FadeToClear);
  fadeScript->FadedToWhite.Add(this, &GUIController::LoadCharacterSelect);
  fadeScript->FadedToBlack.Add(this, &GUIController::FadedToBlack);
  fadeScript->FadedToClear.Add(this, &GUIController::FadedToClear);
}

void GUIController::FadeToBlack(float lerptime, bool switchTrack) {
  RoradeVoriz::Instance()->DelayedDeactivate();
  fadeScript->LerpTime = lerptime;
  fadeScript->FadeToBlack();
  // The track changes when the screen should be black, not when the fade begins.
  if (switchTrack && MusicPlayer::Instance())
    CallAfter(lerptime, [] { MusicPlayer::Instance()->SwitchTrack(); });
}

void GUIController::FadeToWhite() {
  RoradeVoriz::Instance()->DelayedDeactivate();
  fadeScript->LerpTime = 1;
  fadeScript->FadeToWhite();
}

void GUIController::FadedToClear() { RoradeVoriz::Instance()->Reactivate(); }

// --- Back

void BackButton::Fields(FieldVisitor& f) {
  GUIButton::Fields(f);
  f("ToolScene", ToolScene);
}

// The device's back key takes the same path as a tap.
void BackButton::OnStart() { BackKey::For(*this, &BackButton::TriggerOnRelease); }

void BackButton::OnFrame() {
  GUIButton::OnFrame();
  isAtTable_ = IsAtTable();
}

void BackButton::TriggerOnRelease() {
  Ref<GUIController> gui = GUIController::Instance();
  // A second press during the fade would start another change of scene.
  if (!gui || gui->IsFadeing() || !ToolRootController::Instance()) return;
  Play(IsAtTable() ? &GameAudioHub::BackButton : &GameAudioHub::ToolBackButton);
  // A finger that is still on the tray button must not open the tray when it lifts.
  if (Ref<TrayButton> tray = World::FindFirst<TrayButton>()) tray->LoseTouch();
  if (IsAtTable()) {
    // Keeps the other face turned up while the scene fades, though this is still the table.
    leaves_ = true;
    gui->FadeToWhite();
    if (MusicPlayer::Instance()) MusicPlayer::Instance()->FadeOut();
    return;
  }
  // Listens before the fade starts, and for this one fade only.
  heard_.To(gui->FadedToBlackDelegate, this, &BackButton::LoadToolScene);
  gui->FadeToBlack(0.4f, false);
  // Changes at once, which is why the fade was told not to.
  if (MusicPlayer::Instance()) MusicPlayer::Instance()->SwitchTrack();
}

void BackButton::LoadToolScene() {
  // Otherwise the next fade to black, whoever asked for it, would load this scene again.
  heard_.End();
  ToolLoader::Instance()->Load(ToolScene);
}

// --- Tray

void TrayButton::Fields(FieldVisitor& f) {
  GUIButton::Fields(f);
  f("RubberCurve", RubberCurve);
}

void TrayButton::OnStart() {
  orgPos_ = Get<RectTransform>()->AnchoredPosition();
  // The hold ends with the tool, so that a press from the old scene doesn't act in the new one.
  ToolLoader::Instance()->OnToolWillBeDestroyed.Add(this, &TrayButton::LoseTouch);
}

bool TrayButton::IsHidden() const {
  Ref<ShelfController> shelf = ShelfController::Instance();
  return shelf && (!shelf->IsClosed || shelf->locked);
}

void TrayButton::OnFrame() {
  constexpr float kAway = 220, kUp = 200, kScreen = 720;
  GUIButton::OnFrame();
  // A pull downwards counts as none, and with the tray open there is no stretching at all.
  float pull = flippedState_ ? 0 : kScreen * RubberCurve(std::max(0.f, PulledUp()));
  // Hidden it stands 220 to the side, and with the tray open 200 higher, both from where it stood
  // at the start.
  Vector2 target = orgPos_ + Vector2(IsHidden() ? kAway : 0, flippedState_ ? kUp : pull);
  Ref<RectTransform> rect = Get<RectTransform>();
  rect->SetAnchoredPosition(Lerp(rect->AnchoredPosition(), target, 10 * Time::DeltaTime()));
}

void TrayButton::OnRelease() {
  Ref<TrayController> tray = TrayController::Instance();
  if (IsHidden() || !tray || GUIController::Instance()->IsFadeing()) return;
  Play(flippedState_ ? &GameAudioHub::TrayCloseButton : &GameAudioHub::TrayOpenButton);
  // The face isn't changed here: flippedState_ moves only through Hide and Show.
  flippedState_ ? tray->Close() : tray->Open();
}

// --- Clock

void Clock::OnStart() {
  // Sets the hands now, before the timer first runs.
  UpdateAngles();
  CallAfter(1, Action(this, &Clock::UpdateAngles), {}, 1);
}

// At 15:30, which is 55800 seconds, the hours are 15.5, then 3.5, so 105 degrees; the minutes give
// 180. The short hand creeps, the long one goes by whole minutes.
Vector2 Clock::Angles(int seconds) {
  float hours = static_cast<float>(seconds) / 3600;
  if (hours > 12) hours -= 12;
  return {hours * 30, static_cast<float>(seconds / 60 % 60) * 6};
}

void Clock::UpdateAngles() {
  const Vector2 angles = Angles(Toolkit::SecondOfDay());
  // Positive angles turn against the clock, hence the minus.
  hoursArm->SetLocalEulerAngles({0, 0, -angles.x});
  minutesArm->SetLocalEulerAngles({0, 0, -angles.y});
}

}  // namespace Simmerly
