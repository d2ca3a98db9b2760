/*
 * Leads from the start button through the choice of a driver to the choice of a world, and then
 * loads that world. SetDisplayState stores the step, starts the camera move and refreshes the
 * buttons; OnFrame turns the pointer and Escape into new steps and carries the move on. Flat
 * buttons are hit through this object's own camera and act on release, while drivers and signs are
 * hit through worldCamera and act on press. A set transitionTarget_ means that the camera is still
 * moving, and some buttons wait for it to stop.
 */
#include "modules/Drivlo/title/Menu.h"

#include "engine/animation/Animation.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/scene/World.h"
#include "framework/play/sounds/AudioManager.h"
#include "modules/Drivlo/Toy.h"
#include "modules/Drivlo/game/Constants.h"
#include "modules/Drivlo/game/GameSettings.h"
#include "modules/Drivlo/game/SystemSettings.h"
#include "modules/Drivlo/sounds/MusicPlayer.h"
#include "modules/Drivlo/title/MenuButton.h"
#include "modules/Drivlo/title/MenuDriver.h"
#include "toolkit/screen/FadeQuad.h"
#include "toolkit/visit/Visit.h"

using namespace engine;

namespace Drivlo {

static void Play(const Ref<SceneObject>& object, const char* clip) {
  Ref<Animation> animation = object->Get<Animation>();
  // Without the rewind, a clip that is already partly played would go on from there.
  animation->Rewind(clip);
  animation->Play(clip);
}

void QVMenu::Fields(FieldVisitor& f) {
  f("m_BackgroundCamera", backgroundCamera), f("m_Title", title), f("m_StartButton", startButton),
      f("m_BackToIntroButton", backToIntroButton),
      f("m_BackToCharacterSelectionButton", backToCharacterSelectionButton);
  f("m_Char1Button", char1Button), f("m_Char2Button", char2Button), f("m_DriveButton", driveButton),
      f("m_EditorButton", editorButton), f("m_WorldCamera", worldCamera);
  f("m_CamPos0", camPos0), f("m_CamPos1", camPos1), f("m_CamPos2", camPos2), f("m_CamPos3", camPos3);
  f("m_Boy", boy), f("m_Girl", girl);
}

// --- Begin

// Who comes back from a world chooses the next one at once.
void QVMenu::OnStart() {
  GlobalProperties().SetFloat("_SHADOW_ALPHA", 1);
  for (const Object& button : {backToIntroButton, backToCharacterSelectionButton})
    button->Get<QVMenuButton>()->InitialDisable();
  SetDisplayState(QVGameSettings::introDone ? DisplayState::SceneSelection : DisplayState::Loading, 0);
  // The music player is kept outside the menu, so finding one means that the menu was open before.
  if (QVGameSettings::musicPlayer) {
    QVGameSettings::musicPlayer->stopExtraMusicLayer();  // the car rolled on while the world faded out
    SetDisplayState(DisplayState::SceneSelection, 0);
    // With no wait the signs fall at once.
    StartRoutine(SignComes(driveButton, 0, 1));
    StartRoutine(SignComes(editorButton, 0, 1));
  } else {
    QVGameSettings::musicPlayer = MusicPlayer8bars::Make();
    StartRoutine(Welcome());
  }
  if (QVGameSettings::musicPlayer) QVGameSettings::musicPlayer->introModeIsActive = true;
  StartUp();
  // This is the view for a first visit. If the choice of a world is already shown, a move to
  // camPos3 with no duration is pending, and the first MoveCamera jumps there.
  worldCamera->Owner().SetPosition(camPos1->Position());
  worldCamera->Owner().SetRotation(camPos1->Rotation());
}

void QVMenu::StartUp() {
  // Keeps a returning player at the choice of a world instead of going back to the start button.
  if (displayState != DisplayState::SceneSelection) SetDisplayState(DisplayState::PlayButton, 0);
  boy->Rest(0.5f, 1.5f);
  girl->Rest(0.5f, 1.5f);
  QVGameSettings::bHasLoadedAssets = true;
}

Routine QVMenu::Welcome() {
  co_await Seconds(0.2f);
  SetDisplayState(DisplayState::CharacterSelection, 2);
}

void QVMenu::SetDisplayToCharacterSelect() {
  SetDisplayState(DisplayState::SceneSelection, 0.1f);
  SetDisplayState(DisplayState::CharacterSelection, 2);
}
Routine QVMenu::AnimateButtons(float waitTime) {
  co_await Seconds(waitTime);
  startButton->SetActive(true);
  startButton->Get<Animation>()->PlayQueued("Pulse");
  title->SetActive(true);
}

// --- What is shown

void QVMenu::SetDisplayState(DisplayState state, float cameraMovementDuration) {
  displayState = state;
  if (state == DisplayState::CharacterSelection) {
    boy->Wait(1);
    girl->Wait(1);
    MoveCameraTo(camPos2, cameraMovementDuration);
  }
  if (state == DisplayState::SceneSelection || state == DisplayState::StartingGame)
    MoveCameraTo(camPos3, cameraMovementDuration);
  if (state == DisplayState::StartingGame) QVSystemSettings::allowAATesting = false;
  RefreshDisplay();
  hasShowedBefore_ = true;
}

// A button that is already active is left alone, so repeated refreshes do not restart its
// entrance. Going away is left to the button's own animation.
void QVMenu::ShowButton(const Object& button, bool shown) {
  Ref<QVMenuButton> feel = button->Get<QVMenuButton>();
  if (!feel) return;
  if (!shown) return feel->AnimateDisappear(true);
  if (button->ActiveSelf()) return;
  button->SetActive(true);
  feel->AnimateAppear();
}

// Runs at the start of a camera move and again at its end. A button that has to wait for the
// camera is passed over, or hidden, in the first run and shown in the second.
void QVMenu::RefreshDisplay() {
  using enum DisplayState;
  const bool isIdle = !transitionTarget_;
  const bool starts = displayState == Loading || displayState == PlayButton;
  if (displayState != PlayButton || isIdle) ShowButton(startButton, starts);
  title->SetActive(starts);
  ShowButton(backToIntroButton, displayState == CharacterSelection && isIdle);
  if (displayState != SceneSelection || isIdle)
    ShowButton(backToCharacterSelectionButton, displayState == SceneSelection);
  if (displayState == PlayButton) backgroundCamera->Get<Animation>()->Play();
  // Leaves both signs as they are, so the chosen one stays visible while its clip plays.
  if (displayState == StartingGame) return;
  driveButton->SetActive(displayState == SceneSelection);
  editorButton->SetActive(displayState == SceneSelection);
}

// Starts from where the camera is now, so a new move can take over in the middle of another
// without a jump.
void QVMenu::MoveCameraTo(const Object& target, float duration) {
  transitionStartPos_ = worldCamera->Owner().Position();
  transitionStartRot_ = worldCamera->Owner().Rotation();
  transitionTarget_ = target;
  transitionDuration_ = duration;
  transitionStartTime_ = Time::Now();
}
void QVMenu::MoveCamera() {
  if (!transitionTarget_) return;
  const auto elapsed = static_cast<float>(Time::Now() - transitionStartTime_);
  // A duration of 0 never gets in here, so nothing is divided by zero and the camera goes straight
  // to its target.
  if (elapsed < transitionDuration_) {
    float eased = elapsed / transitionDuration_;
    // Three rounds make the start and end very gentle: after a quarter of the time the camera has
    // gone about 1 percent of the way, after half of it exactly half.
    for (int i = 0; i < 3; ++i) eased = SmoothStep(0, 1, eased);
    worldCamera->Owner().SetPosition(Lerp(transitionStartPos_, transitionTarget_->Position(), eased));
    worldCamera->Owner().SetRotation(Lerp(transitionStartRot_, transitionTarget_->Rotation(), eased));
    return;
  }
  worldCamera->Owner().SetPosition(transitionTarget_->Position());
  worldCamera->Owner().SetRotation(transitionTarget_->Rotation());
  // Cleared before the refresh, which would otherwise still take the camera to be moving and keep
  // the waiting buttons back.
  transitionTarget_ = nullptr;
  RefreshDisplay();
}

// --- Fingers

void QVMenu::OnFrame() {
  // The app may refuse to go home: then the menu goes on.
  leaves_ = leaves_ && (Toolkit::Visit::IsGoingHome() || !Toolkit::Visit::CanGoHome());
  if (leaves_) return;
  const bool listens = displayState == DisplayState::PlayButton ||
                       displayState == DisplayState::CharacterSelection ||
                       displayState == DisplayState::SceneSelection;
  // Escape is ignored during a camera move, so one step back cannot be cut short by the next.
  if (listens && Input::KeyWentUp(Key::kEscape) && !transitionTarget_) GoBack();
  if (listens && Input::MouseWentDown(0))
    Press();
  else if (listens && Input::MouseWentUp(0))
    Release();
  MoveCamera();
}

// One step back for each press; from the start button it leads out of the toy.
void QVMenu::GoBack() {
  if (displayState == DisplayState::SceneSelection)
    SetDisplayState(DisplayState::CharacterSelection, 2);
  else if (displayState == DisplayState::CharacterSelection)
    SetDisplayState(DisplayState::PlayButton, 0);
  else
    Toolkit::Visit::GoHome();
}

RaycastHit3D QVMenu::Hit(const Camera& camera) const {
  return Physics3D::Raycast(camera.ScreenRay(Input::MousePosition()), 100);
}

void QVMenu::Press() {
  if (const RaycastHit3D hit = Hit(*Get<Camera>())) {
    // Just one flat button counts in each step.
    const Object& active = displayState == DisplayState::PlayButton ? startButton
                           : displayState == DisplayState::CharacterSelection
                               ? backToIntroButton
                               : backToCharacterSelectionButton;
    if (hit.collider->Owner().IsBelow(*active)) SetMouseDownObject(active, 1.1f);
    // Anything flat under the pointer stops the press here, even if it is not the active button,
    // so the world behind is not pressed through it.
    return;
  }
  const RaycastHit3D hit = Hit(*worldCamera);
  if (!hit) return;
  const SceneObject& object = hit.collider->Owner();
  if (displayState == DisplayState::CharacterSelection) {
    if (object.IsBelow(*char1Button)) SelectBoy(hit);
    if (object.IsBelow(*char2Button)) SelectGirl(hit);
  } else if (displayState == DisplayState::SceneSelection) {
    if (object.IsBelow(*driveButton)) SelectDrive(hit);
    if (object.IsBelow(*editorButton)) SelectEditor(hit);
  }
}

void QVMenu::Click(const RaycastHit3D& hit) {
  if (Ref<AudioSource> source = hit.collider->Owner().GetAbove<AudioSource>())
    Get<AudioSource>()->PlayOneShot(source->Clip());
}

// Counts only if the pointer is let go over the same button that it went down on; sliding off
// cancels the press.
bool QVMenu::TapFlat(const RaycastHit3D& hit) {
  if (!mouseDownObject_ || !hit.collider->Owner().IsBelow(*mouseDownObject_)) return false;
  Click(hit);
  if (mouseDownObject_ == startButton) {
    // From now on a new menu begins at the choice of a world.
    QVGameSettings::introDone = true;
    SetDisplayState(DisplayState::CharacterSelection, 2);
  } else if (mouseDownObject_ == backToIntroButton) {
    SetDisplayState(DisplayState::PlayButton, 2);
  } else if (mouseDownObject_ == backToCharacterSelectionButton) {
    SetDisplayState(DisplayState::CharacterSelection, 2);
  }
  return true;
}
void QVMenu::Release() {
  // The tap is checked first, because restoring forgets which button was held.
  if (const RaycastHit3D hit = Hit(*Get<Camera>())) TapFlat(hit);
  RestoreMouseDownObject();
}

void QVMenu::SetMouseDownObject(const Object& object, float scale) {
  mouseDownObject_ = object;
  if (Ref<QVMenuButton> feel = object->Get<QVMenuButton>()) {
    leaves_ = feel->Leaves();
    return feel->AnimateButtonPress();
  }
  // Buttons without a QVMenuButton are simply scaled, by 1.1 from Press, and the old scale is kept
  // for the release.
  mouseDownObjectNormalScale_ = object->LocalScale();
  object->SetLocalScale(mouseDownObjectNormalScale_ * scale);
}
void QVMenu::RestoreMouseDownObject() {
  const Object object = std::exchange(mouseDownObject_, nullptr);
  if (!object) return;
  if (Ref<QVMenuButton> feel = object->Get<QVMenuButton>())
    feel->AnimateButtonRelease();
  else
    object->SetLocalScale(mouseDownObjectNormalScale_);
}

// --- Choices

void QVMenu::SelectBoy(const RaycastHit3D& hit) { SelectDriver(hit, "CarWithCharacter", *boy, 0.2f, 1.32f); }
void QVMenu::SelectGirl(const RaycastHit3D& hit) {
  SelectDriver(hit, "CarWithCharacter2", *girl, 0.3f, 1.92f);
}

void QVMenu::SelectDriver(const RaycastHit3D& hit, const char* name, QVMenuDriver& driver, float soundDelay,
                          float seconds) {
  if (Ref<AudioSource> source = hit.collider->Owner().GetAbove<AudioSource>())
    source->PlayDelayed(soundDelay);
  QVGameSettings::chosenPlayerObjectName = name;
  driver.Select(seconds);
  SetDisplayState(DisplayState::SceneSelection, 4);
  // The signs begin to fall after 2.8 seconds, while the camera is still on its 4 second way to
  // them. The names let SelectWorld stop these routines.
  StartRoutine(SignComes(driveButton, 2.8f, 1), "worldSign");
  StartRoutine(SignComes(editorButton, 2.8f, 1.1f), "editorSign");
}

// With a wait the sign is first put out of sight, so it is not seen standing there before it
// falls. The last argument is how long the fall may play before it blends into the idle clip.
Routine QVMenu::SignComes(Object sign, float wait, float rests) {
  if (wait > 0) {
    Play(sign, "OffScreen");
    co_await Seconds(wait);
  }
  Play(sign, "FallsDown");
  co_await Seconds(rests);
  sign->Get<Animation>()->CrossFade("Idle");
}

void QVMenu::SelectDrive(const RaycastHit3D& hit) { SelectWorld(driveButton, hit, SceneNames::Drive); }
void QVMenu::SelectEditor(const RaycastHit3D& hit) { SelectWorld(editorButton, hit, SceneNames::Editor); }

void QVMenu::SelectWorld(const Object& sign, const RaycastHit3D& hit, const char* scene) {
  if (Ref<AudioSource> source = hit.collider->Owner().GetAbove<AudioSource>())
    MirelAudio::AudioManager::Instance()->Play(source->Clip());
  // If the sign is still arriving, its routine would later blend to the idle clip and cut off the
  // one for being chosen.
  StopRoutine(sign == driveButton ? "worldSign" : "editorSign");
  Ref<Animation> moves = sign->Get<Animation>();
  moves->Rewind("Select");
  moves->CrossFade("Select", 0.1f);
  SetDisplayState(DisplayState::StartingGame, 0);
  StartRoutine(LoadLevel(scene, moves->State("Select")->Length()));
}

Routine QVMenu::LoadLevel(std::string name, float waitTime) {
  constexpr float kCovers = 0.35f;
  if (QVGameSettings::musicPlayer) QVGameSettings::musicPlayer->introModeIsActive = false;
  // The fade begins early enough to end with the sign's clip: for a clip of 1.5 seconds it starts
  // after 1.15, and the scenes are switched at 1.5, behind the white.
  co_await Seconds(waitTime - kCovers);
  Toolkit::FadeQuad::Instance()->FadeOutWhite();
  co_await Seconds(kCovers);
  VornaSceneController::Instance->SwitchScene(name);
}

}  // namespace Drivlo
