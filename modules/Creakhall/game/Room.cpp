/*
 * Does what rooms have in common: it reports visits to Tracking, starts the music and, in a
 * Corridor, puts the player at the door he came through. Setup() takes the level from LevelManager
 * before the music starts, because the volume depends on it. Saved data is loaded later, in
 * _LateSetup(). The static helpers work on what they are given, so a room that is no Corridor can
 * place a player with them too.
 */
#include "modules/Creakhall/game/Room.h"

#include "engine/core/Random.h"
#include "modules/Creakhall/cameras/CameraController.h"
#include "modules/Creakhall/doors/Door.h"
#include "modules/Creakhall/game/LevelManager.h"
#include "modules/Creakhall/game/Tracking.h"
#include "modules/Creakhall/player/Character.h"
#include "modules/Creakhall/sounds/AudioController.h"
#include "modules/Creakhall/sounds/AudioHub.h"
#include "modules/Creakhall/sounds/MusicPlayer.h"
#include "toolkit/dragging/ObjectDragger.h"
#include "toolkit/splines/SplineExtensionDirectionVector.h"

using namespace engine;

namespace Creakhall {

void Room::Fields(FieldVisitor& f) {
  f("cameraController", cameraController), f("touchController", touchController);
  f("audioController", audioController);
  f("audioHub", audioHub), f("playMusicAutomatically", playMusicAutomatically);
}

void Room::Setup() {
  currentLevel_ = LevelManager::GetCurrentLevel();
  if (currentLevel_) Tracking::OnEnterRoom(currentLevel_->levelName);
  if (playMusicAutomatically) PlayRoomMusic();
}

void Room::OnRoomExit() { Tracking::OnExitRoom(); }

void Room::_LateSetup() {
  MasterBehaviour::_LateSetup();
  LoadData();
}

// The tracks of a song begin together when all are loaded.
void Room::PlayRoomMusic() {
  Ref<MusicPlayer> player = MusicPlayer::Instance();
  // Without a hub the player is left as it is, volume included.
  if (!player || !audioHub) return;
  for (const Ref<AudioClip>& track : audioHub->musicTracks) player->SetMusicTrack(track, false);
  // The single piece counts only when there are no tracks, and PreloadRoomMusic() leaves it out.
  if (audioHub->musicTracks.empty() && audioHub->music) player->SetMusicTrack(audioHub->music, true);
  if (currentLevel_)
    player->SetMasterVolume(currentLevel_->musicVolume, currentLevel_->levelType == LevelType::Hub ? 1 : 10);
}

void Room::PreloadRoomMusic() {
  if (!audioHub) return;
  for (const Ref<AudioClip>& track : audioHub->musicTracks) track->LoadData();
}

// If two doors lead to the same level, the first in the list wins. A null level would match a door
// that leads out of the house, so SetPlayerToDoor() checks before it asks.
Ref<DoorBase> Room::GetDoorWithLevel(const Ref<LevelData>& level, const Doors& doors) {
  for (const Ref<DoorBase>& door : doors)
    if (door && door->connectedLevelLoader && door->connectedLevelLoader->levelToLoad == level) return door;
  return nullptr;
}

void Room::SetPlayerToDoor(const Player& player, const Spline& spline, const Directions& directions,
                           const Doors& doors) {
  // The first room of a visit has no previous level. The player then stays where he is, as he does
  // when no door leads back.
  Ref<LevelData> previous = LevelManager::GetPreviousLevel();
  Ref<DoorBase> door = previous ? GetDoorWithLevel(previous, doors) : Ref<DoorBase>();
  if (!door) return;
  const SceneObject& place = door->connectedLevelLoader->Owner();
  SetPlayerToTransform(player, spline, directions, place);
  FirstStepMoveDirection step = door->firstStepMoveDirection;
  if (step == FirstStepMoveDirection::Random)
    step = Random::Value() < 0.5f ? FirstStepMoveDirection::Left : FirstStepMoveDirection::Right;
  player->SetFirstStepMovement(step);
  door->SetAsOpenAndClose(0.5f, 0);
  // A new manager starts with useTargetPosition_ true, so it needs a target that lies in this
  // room.
  LevelManager::Instance()->SetTargetPosition(place.Position());
}

void Room::SetPlayerToTransform(const Player& player, const Spline& spline, const Directions& directions,
                                const SceneObject& place) {
  Toolkit::SplinePositionTime nearest = spline->ClosestSplinePositionAndTime(place.Position(), 16);
  // Position and facing come from the same spline time, so he stands on the rail near the door,
  // not at the door itself.
  player->SetRailMovementInfo(
      nearest.time, nearest.position,
      Quaternion::LookRotation(directions->GetInterpolatedDirectionVector(nearest.time)));
}

void Corridor::Fields(FieldVisitor& f) {
  Room::Fields(f);
  f("railProgressionIsHorizontalPositive", railProgressionIsHorizontalPositive), f("doors", doors);
  f("playerCharacter", playerCharacter);
  f("navigationSpline", navigationSpline), f("directionVector", directionVector);
}

// LoadLevelAsync() sets the previous level before it starts the load, so it is known here.
void Corridor::Init() { SetPlayerToDoor(playerCharacter, navigationSpline, directionVector, doors); }

}  // namespace Creakhall
