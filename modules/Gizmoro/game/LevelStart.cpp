/*
 * Opens a visit: flies the camera to the chosen machine, then gives control to the player or first
 * lets the machine build by itself. OnCreate decides on the tutorial, and the two setters obey
 * that decision, so they have to be called after it and before the flight reads their values.
 * CameraPan waits until levelLoaded is set from outside, and CameraPanDone tells that the flight
 * is over. A tutorial goes on through PlayTutorial, EndTutorial and WaitForUse before the menus
 * appear.
 */
#include "modules/Gizmoro/game/LevelStart.h"

#include <algorithm>

#include "engine/core/Fields.h"
#include "engine/core/Time.h"
#include "engine/device/Preferences.h"
#include "modules/Gizmoro/cameras/CameraController.h"
#include "modules/Gizmoro/characters/StretchMan.h"
#include "modules/Gizmoro/gui/HUDModuleBase.h"
#include "modules/Gizmoro/gui/MainSceneMenu2.h"
#include "modules/Gizmoro/map/World.h"
#include "modules/Gizmoro/touch/TouchController.h"

using namespace engine;

namespace Gizmoro {

void LevelStart::Fields(FieldVisitor& f) {
  f("cameraOffsetInTutorial", cameraOffsetInTutorial),
      f("cameraOffsetFromCharacter", cameraOffsetFromCharacter);
  f("cameraPanTime", cameraPanTime), f("selectedCharacter", selectedCharacter),
      f("tutorialCharacter", tutorialCharacter);
  f("cameraController", cameraController), f("menu", menu), f("toolController", toolController);
  f("touchController", touchController), f("runLevelStart", runLevelStart);
}

void LevelStart::OnCreate() {
  newLevelsStarted = Preferences::GetInt("gizmoro_newLevelsStarted", 0);
  // A visit that loads a level plays no tutorial and does not count as a new level, but the count
  // is still read.
  if (!GameState::Instance().levelToLoad.empty()) return;
  playTutorial_ = Preferences::GetInt("gizmoro_hasPlayedTutorial", 0) == 0;
  // Starts again at 0 after 9999.
  newLevelsStarted = (newLevelsStarted + 1) % 10000;
  // Noted before the tutorial runs, so one that is broken off does not come again.
  Preferences::SetInt("gizmoro_hasPlayedTutorial", 1);
  Preferences::SetInt("gizmoro_newLevelsStarted", newLevelsStarted);
  Preferences::Save();
}

void LevelStart::SetCameraOffset(const Vector3& offset) {
  if (playTutorial_) return;
  cameraOffsetFromCharacter = offset;
  offsetIsFromMachine_ = true;
  cameraController->initialDistance = offset.Length();
}
void LevelStart::SetSelectedCharacter(const Ref<Character>& character) {
  // Null keeps the machine that is already set.
  if (!playTutorial_ && character) selectedCharacter = character;
}

void LevelStart::OnStart() {
  touchController->selectCharactersInWorld = false;
  if (playTutorial_) {
    selectedCharacter = tutorialCharacter;
    cameraOffsetFromCharacter = cameraOffsetInTutorial;
  }
  StartRoutine(runLevelStart ? CameraPan() : BeginAtOnce());
}

Routine LevelStart::BeginAtOnce() {
  co_await EndOfFrame();
  CameraPanDone = true;
  touchController->selectCharactersInWorld = true;
  menu->ShowMenus(true, true);
  touchController->SelectCharacter(*selectedCharacter, true);
}

Routine LevelStart::CameraPan() {
  SceneObject& eye = cameraController->Owner();
  // Off during the flight, so that only this routine moves the eye.
  cameraController->SetEnabled(false);
  eye.SetPosition({0, 20, 50});
  // 310 degrees are 50 upward: the eye sees sky while the world loads.
  eye.SetEulerAngles({310, eye.EulerAngles().y, 0});
  while (!levelLoaded) co_await EndOfFrame();

  // A world remembers where the camera stood from its machine; the flight counts from the point it looks at.
  Vector3 offset = cameraOffsetFromCharacter, machine = selectedCharacter->followObject().Position();
  // Makes point + offset equal to the machine's place plus the stored offset. If the point lies 1
  // above the machine, 4.6 becomes 3.6.
  if (offsetIsFromMachine_) offset += machine - cameraController->GetHeightOffsettedPosition(machine);
  Vector3 side = Vector3(offset.x, 0, offset.z).Normalized();
  // On the same side as the end of the flight, so the eye comes straight in and does not circle
  // the machine.
  Vector3 far = selectedCharacter->Owner().Position() + side * 80 + Vector3(0, 20, 0);
  eye.SetPosition(far);
  eye.LookAt(selectedCharacter->Owner().Position());
  // Keeps only the yaw from LookAt and tilts the view up again.
  eye.SetEulerAngles({310, eye.EulerAngles().y, 0});
  Quaternion start = eye.Rotation();
  touchController->SelectCharacter(*selectedCharacter, false);
  selectedCharacter->willBecomeActive();
  // The last pass runs with t above 1, which easeOut clamps, so the flight ends exactly at its
  // goal even after a long frame.
  for (float t = 0; t <= 1;) {
    co_await EndOfFrame();
    t += Time::DeltaTime() / cameraPanTime;
    // Fast at first, then slower: half the time gives three quarters of the way.
    auto easeOut = [](float share) { return 1 - (1 - Clamp01(share)) * (1 - Clamp01(share)); };
    // Taken anew in each frame, because the machine may move during the flight.
    Vector3 point =
        cameraController->GetHeightOffsettedPosition(selectedCharacter->followObject().Position());
    eye.SetPosition(Lerp(far, point + offset, easeOut(t)));
    // Turns at double speed: from half time on the eye looks straight at the point.
    eye.SetRotation(Lerp(start, Quaternion::LookRotation(point - eye.Position()), easeOut(2 * t)));
  }
  cameraController->target->Owner().SetPosition(selectedCharacter->followObject().Position());
  // The controller gets its target and distance before it is enabled, so it does not start with
  // old ones.
  cameraController->initialDistance = offset.Length();
  cameraController->BeginHere();
  cameraController->SetEnabled(true);
  CameraPanDone = true;
  if (playTutorial_) {
    heard_.To(toolController->changedActiveCharacter, this, &LevelStart::HandleToolchangedActiveCharacter);
    StartRoutine(PlayTutorial());
    co_return;
  }
  toolController->SetActiveCharacter(selectedCharacter);
  touchController->selectCharactersInWorld = true;
  menu->ShowMenus(true, true);
}

Routine LevelStart::Land() {
  if (!levelLoaded || CameraPanDone) co_return;
  // Divides the next step by almost nothing: a frame of 0.016 seconds adds 16 to t, and the loop
  // ends. It must not be 0.
  cameraPanTime = 0.001f;
  while (!CameraPanDone) co_await NextFrame();
  for (int i = 0; i < 2; ++i) co_await NextFrame();  // until it is known from where the machine is looked at
}

// The jumper walks and builds by itself.
Routine LevelStart::PlayTutorial() {
  enum Action { kWalk, kStop, kBuild, kStopBuilding, kLeft, kRight };
  // Each step acts and then waits for its seconds, 11.8 in all. With 0 the next one follows in the
  // same frame, as when the jumper stops and builds.
  static constexpr struct {
    Action action;
    float seconds;
  } kSteps[] = {{kWalk, 1}, {kStop, 1},     {kLeft, 0.5f},         {kWalk, 0.3f},
                {kStop, 0}, {kBuild, 1},    {kStopBuilding, 0.5f}, {kWalk, 0.5f},
                {kStop, 0}, {kBuild, 2.5f}, {kStopBuilding, 0.5f}, {kWalk, 2},
                {kStop, 1}, {kRight, 1}};
  isPlayingTutorial_ = true;
  constexpr float kToEachSide = 40;
  const float yaw = cameraController->Owner().EulerAngles().y;
  // The player may look around, but only 40 degrees to each side: a yaw of 170 allows 130 to 210.
  cameraController->minYaw = yaw - kToEachSide;
  cameraController->maxYaw = yaw + kToEachSide;
  cameraController->clampYawAngle = true;
  cameraController->minPitch = 14;
  cameraController->maxPitch = 34;
  for (const Ref<Character>& character : Character::All())
    if (StretchMan* stretcher = dynamic_cast<StretchMan*>(character.Get())) stretcher->ForceUpdateHeight(2);
  co_await Seconds(0.5f);
  for (const auto& step : kSteps) {
    Character& jumper = *selectedCharacter;
    // Walking is the second button held down, so each kWalk needs a later kStop to let go of it.
    if (step.action == kWalk || step.action == kStop) jumper.SecondButtonPressed(step.action == kWalk, false);
    if (step.action == kBuild || step.action == kStopBuilding) jumper.ButtonPressed(step.action == kBuild);
    if (step.action == kLeft || step.action == kRight) jumper.Turn(step.action == kRight);
    if (step.seconds > 0) co_await Seconds(step.seconds);
  }
  EndTutorial();
}

void LevelStart::EndTutorial() {
  // Must come before SetActiveCharacter below: while it is true the handler does not count a
  // change, and the player would need one more to get the menus.
  isPlayingTutorial_ = false;
  cameraController->clampYawAngle = false;
  cameraController->minPitch = 7;
  cameraController->maxPitch = 80;
  touchController->selectCharactersInWorld = true;
  toolController->SetActiveCharacter(selectedCharacter);
  StartRoutine(WaitForUse());
}

// The other machines come once the child has found all controls of this one.
Routine LevelStart::WaitForUse() {
  std::vector<Ref<HUDModuleBase>> tools = toolController->GetTools();
  auto used = [&tools] {
    // A missing tool counts as used; it would block the others for the full wait.
    return std::all_of(tools.begin(), tools.end(),
                       [](const Ref<HUDModuleBase>& tool) { return !tool || tool->timeOfUsage >= 3; });
  };
  // Looks twice a second and gives up after two minutes, so the menus come even if a control is
  // never found.
  for (float time = 0; time <= 120 && !used(); time += 0.5f) co_await Seconds(0.5f);
  menu->ShowMenus(true, false);
}

// The first time is the tutorial's own.
void LevelStart::HandleToolchangedActiveCharacter(Character*) {
  if (isPlayingTutorial_ || ++timesChangedCharacter_ != 2) return;
  // The menus need to be called up only once, so later changes are no longer heard.
  heard_.End();
  CallAfter(2, [this] { menu->ShowMenus(true, true); });
}

}  // namespace Gizmoro
