/*
 * Drives the menu scene through three display states, with the camera gliding between two spots.
 * OnFrame moves the camera, then turns a touch into a ray and hands the object it hits to Touched,
 * which acts by the current state. SetDisplayState is where a state begins: it starts the glide,
 * switches the home and back buttons and, for the choice of a world, lets the signs fall. A set
 * transitionTarget means that the camera is under way; until MoveCamera clears it, touches and
 * Escape do nothing.
 */
#include "modules/Drivlo/menu/Menu.h"

#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/physics3d/Physics3D.h"
#include "engine/render/Camera.h"
#include "engine/scene/World.h"
#include "engine/ui/EventSystem.h"
#include "modules/Drivlo/menu/MenuDriver.h"
#include "modules/Drivlo/music/MusicPlayer.h"
#include "modules/Drivlo/system/Entry.h"
#include "modules/Drivlo/system/GameSettings.h"

using namespace engine;

namespace Drivlo {

void QVMenu::Fields(FieldVisitor& f) {
  f("m_Char1Button", char1Button), f("m_Char2Button", char2Button), f("m_DriveButton", driveButton),
      f("m_EditorButton", editorButton);
  f("m_CamPos2", camPos2), f("m_CamPos3", camPos3), f("m_HomeButton", m_HomeButton),
      f("m_BackButton", m_BackButton);
  f("m_Music", m_Music), f("m_Boy", m_Boy), f("m_Girl", m_Girl);
  f.Operation("BackToCharacters", this, &QVMenu::BackToCharacters);
}

// Who comes back from a world chooses the next one at once.
void QVMenu::OnStart() {
  // The player sets Instance in its OnCreate and is kept from scene to scene, so a menu entered
  // later finds it and makes no second one.
  if (!MusicPlayer8bars::Instance && m_Music) Instantiate(&*m_Music);
  if (MusicPlayer8bars::Instance) MusicPlayer8bars::Instance->introModeIsActive = true;
  bool returns = !QVGameSettings::chosenPlayerObjectName.empty();
  SetDisplayState(returns ? DisplayState::SceneSelection : DisplayState::CharacterSelection, 0);
}

// StartingGame shares camPos3 with SceneSelection, so the camera stays at the signs. SelectDriver
// passes 2 seconds, so the signs are let go after 1.1 and 1.3, before the camera arrives; with 0
// it is 0 and 0.2.
void QVMenu::SetDisplayState(DisplayState state, float cameraMovementDuration) {
  displayState = state;
  transitionStartPos = Owner().Position();
  transitionDuration = cameraMovementDuration;
  elapsed_ = 0;
  transitionTarget = state == DisplayState::CharacterSelection ? camPos2 : camPos3;
  m_HomeButton->SetActive(state == DisplayState::CharacterSelection);
  m_BackButton->SetActive(state == DisplayState::SceneSelection);
  if (state != DisplayState::SceneSelection) return;
  StartRoutine(FallDown(driveButton, cameraMovementDuration * 0.55f));
  StartRoutine(FallDown(editorButton, cameraMovementDuration * 0.55f + 0.2f));
}

// Easing twice softens the start and the stop: after a quarter of the time, 0.25 becomes 0.156 and
// then 0.066 of the way. A duration of 0 counts as finished, which also avoids the division.
void QVMenu::MoveCamera() {
  if (!transitionTarget) return;
  elapsed_ += Time::DeltaTime();
  float share = transitionDuration > 0 ? Clamp01(elapsed_ / transitionDuration) : 1;
  Owner().SetPosition(
      Lerp(transitionStartPos, transitionTarget->Position(), SmoothStep(0, 1, SmoothStep(0, 1, share))));
  if (share >= 1) transitionTarget = nullptr;
}

void QVMenu::GoBack() {
  if (transitionTarget || displayState == DisplayState::StartingGame) return;
  displayState == DisplayState::SceneSelection ? BackToCharacters()
                                               : Toolkit::FadeQuad::Instance()->FadeOutHome();
}

void QVMenu::OnFrame() {
  MoveCamera();
  if (Input::KeyWentDown(Key::kEscape)) return GoBack();
  Ref<EventSystem> buttons = EventSystem::Current();
  if (!Input::MouseWentDown(0) || transitionTarget || (buttons && buttons->IsPointerOverObject())) return;
  if (RaycastHit3D hit = Physics3D::Raycast(Get<Camera>()->ScreenRay(Input::MousePosition()), 200))
    Touched(hit.collider->Owner());
}

void QVMenu::Touched(const SceneObject& object) {
  // SelectDriver changes the state during this call, but the else keeps the same touch from
  // choosing a world too. In StartingGame neither branch applies.
  if (displayState == DisplayState::CharacterSelection) {
    if (object.IsBelow(*char1Button)) SelectDriver(char1Button, "CarWithCharacter");
    if (object.IsBelow(*char2Button)) SelectDriver(char2Button, "CarWithCharacter2");
  } else if (displayState == DisplayState::SceneSelection) {
    if (object.IsBelow(*driveButton)) StartRoutine(LoadLevel(driveButton, SceneNames::Drive));
    if (object.IsBelow(*editorButton)) StartRoutine(LoadLevel(editorButton, SceneNames::Editor));
  }
}

void QVMenu::SelectDriver(const Object& car, const char* name) {
  QVGameSettings::chosenPlayerObjectName = name;
  QVGameSettings::Play("Sounds/horn", 0.7f, car == char1Button ? 1 : 1.25f);
  (car == char1Button ? m_Boy : m_Girl)->Select();
  StartRoutine(Hop(car));
  SetDisplayState(DisplayState::SceneSelection, 2);
}

// Both parameters are copies, since the routine goes on after Touched has returned. The state is
// set before the hop, so that a second touch can't start another load.
Routine QVMenu::LoadLevel(Object sign, std::string name) {
  SetDisplayState(DisplayState::StartingGame, 0);
  QVGameSettings::Play("Sounds/chosen", 0.7f);
  if (MusicPlayer8bars::Instance) MusicPlayer8bars::Instance->introModeIsActive = false;
  co_await Hop(sign);
  Toolkit::FadeQuad::Instance()->FadeOutTo(name);
}

// Down from the sky, with a small bounce.
Routine QVMenu::FallDown(Object sign, float after) {
  Vector3 place = sign->Position();
  sign->SetPosition({place.x, 30, place.z});
  co_await Seconds(after);
  // The sign waits at 30 but falls from 18; at 70 per second squared that takes about 0.7 seconds.
  for (float height = 18, speed = 0; height > 0 || speed < -6; co_await NextFrame()) {
    speed -= 70 * Time::DeltaTime();
    height += speed * Time::DeltaTime();
    if (height < 0) {
      height = 0;
      speed *= -0.3f;
      QVGameSettings::Play("Sounds/drop", 0.6f);
    }
    sign->SetPosition({place.x, height, place.z});
  }
  sign->SetPosition({place.x, 0, place.z});
}

Routine QVMenu::Hop(Object object) {
  constexpr float kSeconds = 0.5f;
  Vector3 place = object->Position();
  float size = object->LocalScale().x;
  for (float elapsed = 0; elapsed < kSeconds; co_await NextFrame()) {
    elapsed += Time::DeltaTime();
    // Half a sine wave: at 0.25 seconds the object is 2 up, stretched to 1.14 in height and
    // narrowed to 0.92.
    float wave = std::sin(Clamp01(elapsed / kSeconds) * kPi);
    object->SetPosition(place + Vector3(0, wave * 2, 0));
    object->SetLocalScale(Vector3(1 - wave * 0.08f, 1 + wave * 0.14f, 1 - wave * 0.08f) * size);
  }
  object->SetPosition(place);
  object->SetLocalScale(size);
}

}  // namespace Drivlo
