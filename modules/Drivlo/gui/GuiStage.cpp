// Which controls are on the screen, and how they come and go.
#include "engine/animation/Animation.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Time.h"
#include "engine/particles/ParticleSystem.h"
#include "modules/Drivlo/Toy.h"
#include "modules/Drivlo/cameras/MainCamera.h"
#include "modules/Drivlo/editor/Editor.h"
#include "modules/Drivlo/game/Constants.h"
#include "modules/Drivlo/game/GameSettings.h"
#include "modules/Drivlo/game/SystemSettings.h"
#include "modules/Drivlo/gui/GuiController.h"
#include "modules/Drivlo/sounds/MusicPlayer.h"
#include "toolkit/screen/FadeQuad.h"

using namespace engine;

namespace Drivlo {

void QVGUIController::Show(const Button& button, bool shown) {
  if (button) button->Owner().SetActive(shown);
}

// --- What the buttons do

void QVGUIController::PreTappableTap(const QVGUITappable& tappable) {
  // Other buttons that no longer apply vanish here, so they can't be tapped during the release
  // clip. The toggle and the back button hide themselves only in OnTappableTap, as switching them
  // off now would stop the routine that leads there.
  const Ref<MusicPlayer8bars>& music = QVGameSettings::musicPlayer;
  if (&tappable == driveEditToggleButton_.Get() && !QVEditor::isEditing) {
    if (music) {
      music->initEditMode();
      music->stopExtraMusicLayer();
    }
    QVEditor::ActivateEditingMode();
    Show(goHomeButton_, false);
    Show(restoreButton_, false);
  } else if (&tappable == goBackButton_.Get() && QVEditor::isEditing) {
    LeaveEditMode();
  } else if (&tappable == goHomeButton_.Get()) {
    Show(restoreButton_, false);
    Show(driveEditToggleButton_, false);
  } else if (&tappable == restoreButton_.Get()) {
    QVEditor::activeEditor->StartRestore();
    QVEditor::activeEditor->PlayCleanUpSound();
  } else if (&tappable == deleteButton_.Get()) {
    ToggleDeleteMode();
  } else if (&tappable == bombButton_.Get() && QVEditor::deleteMode) {
    // A second tap while the fuse burns puts it out, and ResetBomb brings back the unlit picture.
    if (bDeleteCountDown_) {
      ShutOffDelete();
      StartRoutine(ResetBomb(), "ResetBomb");
    } else {
      StartRoutine(CountDown(), "CountDown");
    }
  }
}

void QVGUIController::OnTappableTap(const QVGUITappable& tappable) {
  if (&tappable == driveEditToggleButton_.Get()) {
    Show(driveEditToggleButton_, false);
  } else if (&tappable == goBackButton_.Get()) {
    Show(goBackButton_, false);
  } else if (&tappable == viewToggleButton.Get()) {
    mainCam_->SwitchToDrivingCamera(mainCam_->chosenPOV == 1 ? 2 : 1);
  } else if (&tappable == goHomeButton_.Get()) {
    if (const Ref<MusicPlayer8bars>& music = QVGameSettings::musicPlayer) {
      music->ExitEditMode();
      music->stopExtraMusicLayer();
    }
    LeaveForMenu();
  } else if (&tappable == shelfToggleButton_.Get() && QVEditor::isEditing) {
    // True closes the shelf. Animation and sound both need the old value, so the flag turns last.
    AnimateShelf(menuShowing, true, false);
    QVEditor::activeEditor->PlayShelfSound(menuShowing);
    menuShowing = !menuShowing;
  }
}

void QVGUIController::FinishSwitchToEditMode() {
  mainCam_->EnterEditMode();
  Show(viewToggleButton, false);
  menuShowing = true;
  AnimateShelf(false, false, true);
}

// Delete mode ends while editing is still on. An open shelf is closed as a whole; with a closed
// one only the toggle and its arrow are left to move. ShutOffDelete keeps a burning fuse from
// emptying the world after the player has left the editor.
void QVGUIController::LeaveEditMode() {
  if (const Ref<MusicPlayer8bars>& music = QVGameSettings::musicPlayer) music->ExitEditMode();
  if (QVEditor::deleteMode) QVEditor::activeEditor->SetDeleteMode(false);
  QVEditor::DeactivateEditingMode();
  mainCam_->SwitchToDrivingCamera(1);
  if (QVEditor::activeEditor->levelIsEditable) {
    if (menuShowing)
      AnimateShelf(true, false, true);
    else
      AnimateSpecialAway(true);
    menuShowing = false;
  }
  SetTrashCanOpen(false);
  Show(deleteButton_, false);
  Show(bombButton_, false);
  ShutOffDelete();
}

void QVGUIController::LeaveForMenu() {
  // Must be set before the fade, as OnFaded tells by it whether to change the scene.
  displayState_ = DisplayState::Leaving;
  Toolkit::FadeQuad::Instance()->FadeOutWhite();
}

// Frame times count while the world is seen.
void QVGUIController::OnFaded() {
  const bool leaves = displayState_ == DisplayState::Leaving;
  QVSystemSettings::allowAATesting = QVSystemSettings::allowDeviceLevelTesting = !leaves;
  if (leaves && VornaSceneController::Instance) VornaSceneController::Instance->SwitchScene(SceneNames::Menu);
}

// --- The trash can and the bomb

void QVGUIController::SetTrashCanOpen(bool open) {
  trashCanClosed->SetActive(!open);
  trashCanOpen->SetActive(open);
}

// Turning it on closes an open shelf, or sends just the toggle away if the shelf was closed
// already. Turning it off opens the shelf in both cases; how it stood before isn't remembered.
void QVGUIController::ToggleDeleteMode() {
  const bool on = !QVEditor::deleteMode;
  QVEditor::activeEditor->SetDeleteMode(on);
  if (on && !menuShowing)
    AnimateSpecialAway(false);
  else
    AnimateShelf(on, false, false);
  menuShowing = !on;
  SetTrashCanOpen(on);
  Show(bombButton_, on);
  if (on) {
    StartRoutine(ResetBomb(), "ResetBomb");
  } else {
    ShutOffDelete();
    StopRoutine("ResetBomb");
  }
}

// May be called with no fuse burning. Routine and flag are dealt with before the check, so that a
// world without a bomb gets them reset too.
void QVGUIController::ShutOffDelete() {
  StopRoutine("CountDown");
  bDeleteCountDown_ = false;
  if (!bombButton_ || !BombParticle) return;
  if (Ref<AudioSource> fuse = bombButton_->Get<AudioSource>()) fuse->Stop();
  Ref<ParticleSystem> bomb = BombParticle->Get<ParticleSystem>();
  bomb->Stop();
  bomb->Clear();
}

// For three seconds ShutOffDelete can stop this by the routine's name. ResetBomb leaves a frozen
// particle and speed 0, so the system is emptied and set back to speed 1 before it plays.
Routine QVGUIController::CountDown() {
  bDeleteCountDown_ = true;
  Ref<ParticleSystem> bomb = BombParticle->Get<ParticleSystem>();
  bomb->Stop();
  bomb->Clear();
  bomb->SetTime(0);
  bomb->main.simulationSpeed = 1;
  bomb->Play();
  Ref<AudioSource> fuse = bombButton_->Get<AudioSource>();
  fuse->Play();
  co_await Seconds(3);
  bDeleteCountDown_ = false;
  fuse->Stop();
  BombParticle->Get<AudioSource>()->Play();
  Show(bombButton_, false);
  QVEditor::activeEditor->DeleteAll();
  StartRoutine(OpenShelfAfterExplosion());
}

// This only waits for delete mode to end and doesn't end it. If the player has left the editor by
// then, the shelf stays shut.
Routine QVGUIController::OpenShelfAfterExplosion() {
  while (QVEditor::deleteMode) co_await NextFrame();
  if (!QVEditor::isEditing) co_return;
  SetTrashCanOpen(false);
  AnimateShelf(false, false, false);
  menuShowing = true;
}

// It shows its first moment, until it is lit.
Routine QVGUIController::ResetBomb() {
  if (!BombParticle) co_return;
  Ref<ParticleSystem> bomb = BombParticle->Get<ParticleSystem>();
  bomb->Stop();
  bomb->Clear();
  if (!QVEditor::deleteMode) co_return;
  // One particle runs for about a frame at a tenth of the speed and is then frozen at speed 0.
  bomb->SetTime(0);
  bomb->main.simulationSpeed = 0.1f;
  bomb->Emit(1);
  co_await Seconds(Time::DeltaTime());
  bomb->main.simulationSpeed = 0;
}

// --- The shelf

float QVGUIController::ShelfSeconds() const {
  // This is the plain length of the clip, though Start plays it 1.25 times as fast: a clip of 1 s
  // is over after 0.8 s, which leaves 0.2 s to spare for whoever waits this long.
  return ShelfBackgroundAnim->State("ShelfBackground")->Length();
}

// Clips run from where a control is shown to where it is gone.
void QVGUIController::Start(const Mover& mover, const char* clip, bool reverse) {
  constexpr float kSpeed = 1.25f;
  if (!mover) return;
  mover->Play(clip);
  Ref<AnimationState> state = mover->State(clip);
  // Backwards has to begin at the end, 1, since nothing lies before 0.
  state->SetNormalizedTime(reverse ? 1 : 0);
  state->speed = reverse ? -kSpeed : kSpeed;
}

// Here reverse means closing; it is turned round for Start, where forward leads to gone. The busy
// flag stays up until ShelfSettle takes it down.
void QVGUIController::AnimateShelf(bool reverse, bool defaultAnim, bool baseButtonsChange) {
  QVEditor::buttonInputSystemBusy = true;
  Start(ShelfBackgroundAnim, "ShelfBackground", !reverse);
  Start(ShelfItemsAnim, "ShelfItems", !reverse);
  Start(ShelfToggleButtonAnim, defaultAnim ? "ShelfToggleAwayNormal" : "ShelfToggleAwayFull", !reverse);
  Start(ShelfArrowAnim, "ShelfArrow", !reverse);
  // The driving buttons wait 0.2 s longer than the editor's: with a clip of 1 s they come after
  // 1.2 s.
  if (baseButtonsChange)
    StartRoutine(reverse ? ShowDriveButtons(ShelfSeconds() + 0.2f) : ShowEditButtons(ShelfSeconds()));
  StartRoutine(ShelfSettle(ShelfSeconds()));
}

// For a shelf that is already closed: background and items stay still, and the arrow runs
// backwards as it does on opening. The waits still go by the background clip.
void QVGUIController::AnimateSpecialAway(bool baseButtonsChange) {
  QVEditor::buttonInputSystemBusy = true;
  Start(ShelfToggleButtonAnim, "ShelfToggleAwayMin", false);
  Start(ShelfArrowAnim, "ShelfArrow", true);
  StartRoutine(ShelfSettle(ShelfSeconds()));
  if (baseButtonsChange) StartRoutine(ShowDriveButtons(ShelfSeconds()));
}

// Hits are tested against stored pixels, so toggle and strip are measured anew after the clips,
// and only then does the busy flag fall. It stays up if the editor is still switching, and a wait
// of 0 measures without touching it.
Routine QVGUIController::ShelfSettle(float wait) {
  if (wait > 0) co_await Seconds(wait);
  co_await EndOfFrame();
  if (shelfToggleButton_ && shelfToggleButton_->Owner().IsActive())
    shelfToggleButton_->UpdateScreenPosFromWorld();
  if (shelfScrollable_) shelfScrollable_->UpdateScreenPosFromWorld();
  if (wait > 0 && !QVEditor::activeEditor->IsSwitching()) QVEditor::buttonInputSystemBusy = false;
}

Routine QVGUIController::ShowEditButtons(float wait) {
  co_await Seconds(wait);
  // The player may have gone back to driving during the wait.
  if (!QVEditor::isEditing) co_return;
  Show(goBackButton_, true);
  Show(deleteButton_, true);
}
Routine QVGUIController::ShowDriveButtons(float wait) {
  co_await Seconds(wait);
  Show(goHomeButton_, true);
  Show(driveEditToggleButton_, true);
  Show(viewToggleButton, true);
  if (driveEditToggleButton_) driveEditToggleButton_->RestoreAnim();
  Show(restoreButton_, true);
}

}  // namespace Drivlo
