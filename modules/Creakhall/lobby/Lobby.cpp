/*
 * Runs the hall: it settles how a visitor comes in, holds him still while the camera shows the
 * room, and keeps music out. The entrance door ties in with that: the introduction sets it open,
 * and it counts as not open until it has shut or is dragged. A later tap on the open door loads
 * the next level. The small components at the end move the trophies, each by itself and frame by
 * frame.
 */
#include "modules/Creakhall/lobby/Lobby.h"

#include <cmath>

#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "modules/Creakhall/game/Game.h"
#include "modules/Creakhall/game/LevelManager.h"
#include "modules/Creakhall/game/Utils.h"
#include "modules/Creakhall/player/MovementControllerRail.h"
#include "modules/Creakhall/sounds/MusicPlayer.h"

using namespace engine;

namespace Creakhall {

void Lobby::Fields(FieldVisitor& f) {
  Corridor::Fields(f);
  f("achievementWallPosition", achievementWallPosition), f("entranceDoor", entranceDoor);
  f("fromTitleScreenTransitionTime", fromTitleScreenTransitionTime);
  f("shortCameraIntro", shortCameraIntro);
}

// Who comes from another floor comes out of its door. Everybody else enters the house.
void Lobby::Init() {
  const Ref<LevelData>& previous = LevelManager::GetPreviousLevel();
  // A previous level to which no door here leads counts like none at all: the introduction plays.
  if (previous && GetDoorWithLevel(previous, doors))
    Corridor::Init();
  else
    StartIntroduction();
}

void Lobby::Setup() {
  Corridor::Setup();
  hasVisitedLobby = true;
  // The first test keeps the type from being asked when there is no previous level.
  if (LevelManager::GetPreviousLevel() && LevelManager::GetPreviousLevelType() == LevelType::StartScreen)
    LevelManager::Instance()->SetSpecialTransitionTime(fromTitleScreenTransitionTime);
}

void Lobby::StartIntroduction() {
  isIntroducing_ = true;
  // Stays locked until EndIntroduction, which Tick calls once the length of the clip has gone by.
  playerCharacter->movement.As<MovementControllerRail>()->canMove = false;
  SetPlayerToTransform(playerCharacter, navigationSpline, directionVector, *achievementWallPosition);
  Ref<Animation> camera = Game::Instance()->mainCamera->Owner().GetOrAdd<Animation>();
  camera->AddClip(shortCameraIntro);
  camera->Play(shortCameraIntro->Name());
  timeStartedIntro_ = Time::Now();
  entranceDoor->SetAsOpenAndClose(1, shortCameraIntro->Length());
}

void Lobby::EndIntroduction() {
  isIntroducing_ = false;
  playerCharacter->movement.As<MovementControllerRail>()->canMove = true;
  playerCharacter->SetFirstStepMovement(FirstStepMoveDirection::Right);
}

void Lobby::Tick() {
  const Ref<LevelManager>& levels = LevelManager::Instance();
  if (levels->IsLoadingScene()) return;
  if (isIntroducing_ && Time::Now() - timeStartedIntro_ > shortCameraIntro->Length()) EndIntroduction();
  Ref<MusicPlayer> music = MusicPlayer::Instance();
  // Asked again each frame, so a song that starts later in the hall is stopped too, but none is
  // cut off during a transition.
  if (!levels->IsTransitioning() && music && music->IsPlaying()) music->StopCurrentSong(true);
}

// --- The way out

void EntranceDoorLobby::Fields(FieldVisitor& f) {
  Door::Fields(f);
  f("secondaryHingeTransform", secondaryHingeTransform), f("secondaryMaxOpenAngle", secondaryMaxOpenAngle);
  f("secondaryHingeAxis", secondaryHingeAxis);
}

void EntranceDoorLobby::OnCreate() {
  Door::OnCreate();
  secondaryHingeInitRot_ = secondaryHingeTransform->LocalRotation();
}

void EntranceDoorLobby::SetAsOpenAndClose(float openAmount, float waitBeforeClose) {
  Door::SetAsOpenAndClose(openAmount, waitBeforeClose);
  fallsShut_ = true;
}

void EntranceDoorLobby::TurnHinge() {
  Door::TurnHinge();
  // Reckoned from the rotation at creation, so that no error adds up: a curved amount of 0.5 with
  // a limit of 20 gives 10 degrees.
  secondaryHingeTransform->SetLocalRotation(
      secondaryHingeInitRot_ *
      Quaternion::AngleAxis(CurvedOpenAmount() * secondaryMaxOpenAngle, secondaryHingeAxis));
}

// While it gets dark, the leaves go on.
void EntranceDoorLobby::Tick() {
  Door::Tick();
  // It must ask Door::IsOpen: the own IsOpen is false as long as fallsShut_ is set and would clear
  // the flag at once.
  if (playerDragging_ || !Door::IsOpen()) fallsShut_ = false;
  if (!LevelManager::Instance()->IsPreparingToLoadLevel()) return;
  // The limits grow instead of the open amount, so that even a fully open door moves on: after
  // half a second by 15 and 10 degrees.
  maxOpenAngle += 30 * Time::DeltaTime();
  secondaryMaxOpenAngle += 20 * Time::DeltaTime();
}

void EntranceDoorLobby::OnTouchStart(STTouch& touch) {
  if (LetsIn() || LevelManager::Instance()->IsPreparingToLoadLevel()) return;
  Door::OnTouchStart(touch);
  // Kept from the start of the touch, because the door may move before the finger is lifted and
  // OnTouchEnd needs to know what was tapped.
  isInOpenStateOnTouchStart_ = !fallsShut_ && visualOpenAmount_ > 0.5f;
}

void EntranceDoorLobby::OnTouchUpdate(STTouch& touch) {
  if (!LevelManager::Instance()->IsPreparingToLoadLevel()) Door::OnTouchUpdate(touch);
}

void EntranceDoorLobby::OnTouchEnd(STTouch& touch) {
  Door::OnTouchEnd(touch);
  if (LevelManager::Instance()->IsPreparingToLoadLevel() || visualOpenAmount_ <= 0.2f || playerDidDrag_)
    return;
  // A door ajar is shut, a wide open one leads out: untouched by a drag, 0.3 at both ends of the
  // tap closes it, 0.8 loads the level. At 0.2 or less the base class alone has dealt with the
  // tap.
  if (!isInOpenStateOnTouchStart_) return Close();
  connectedLevelLoader->LoadLevel();
  Open();
}

// --- What moves by itself

void WaveBobMovement::OnFrame() {
  // The place comes from the game clock and not from the last frame, so it can't drift, and things
  // with the same moveSpeed swing in step.
  Owner().SetLocalPosition(
      initPos_ + Vector3(0, moveDistance * std::sin(static_cast<float>(Time::Now()) * moveSpeed), 0));
}

void AchievementBlobBobAndBlink::Fields(FieldVisitor& f) {
  f("bobStartOffset", bobStartOffset), f("popSpeed", popSpeed), f("bobAmount", bobAmount), f("eye", eye);
  f("blinkCurve", blinkCurve);
  f("blinkTime", blinkTime), f("blinkDelay", blinkDelay);
}

void AchievementBlobBobAndBlink::OnCreate() {
  initPos_ = Owner().LocalPosition();
  initEyeSize_ = eye->LocalScale();
}

void AchievementBlobBobAndBlink::OnEnable() {
  // Starts over each time it is enabled; different offsets keep several blobs from bobbing in
  // step.
  bobTime_ = bobStartOffset;
  StartRoutine(Blink());
}

void AchievementBlobBobAndBlink::OnFrame() {
  bobTime_ += Time::DeltaTime();
  Owner().SetLocalPosition(initPos_ + Vector3(0, bobAmount * std::sin(bobTime_ * popSpeed), 0));
}

Routine AchievementBlobBobAndBlink::Blink() {
  while (true) {
    co_await Seconds(Utils::Range(blinkDelay));
    for (float t = 0; t <= 1; t += Time::DeltaTime() / blinkTime) {
      eye->SetLocalScale({initEyeSize_.x, initEyeSize_.y * blinkCurve(t), initEyeSize_.z});
      co_await NextFrame();
    }
    // The last step can jump past 1 before the curve has reached its end, so the full size is put
    // back here.
    eye->SetLocalScale(initEyeSize_);
  }
}

void AchievementFruitVisuals::Fields(FieldVisitor& f) {
  f("orbitGroup", orbitGroup), f("orbitSpeed", orbitSpeed), f("orbitObjects", orbitObjects);
  f("orbitRing", orbitRing), f("ringRotationVector", ringRotationVector);
  f("ringRotationSpeed", ringRotationSpeed);
}

void AchievementFruitVisuals::OnFrame() {
  orbitGroup->Rotate({0, 0, orbitSpeed * Time::DeltaTime()});
  // This follows the turn of the group, which would otherwise leave the things that hang in it
  // tilted for the frame.
  for (const Ref<SceneObject>& object : orbitObjects) object->SetRotation(Owner().Rotation());
  orbitRing->Rotate(ringRotationVector * (ringRotationSpeed * Time::DeltaTime()));
}

void AchievementGhostShaderAnimator::OnFrame() {
  // Adds up its own time, so each trophy starts its colours at 0, whatever the game clock says.
  shaderTime += Time::DeltaTime();
  Get<MeshRenderer>()->OwnMaterial().SetFloat("_BeatProgression", shaderTime);
}

}  // namespace Creakhall
