#include "engine/core/Type.h"
#include "modules/Creakhall/lobby/BasementElevatorLobbyDoor.h"
#include "modules/Creakhall/lobby/Lobby.h"
#include "modules/Creakhall/lobby/LobbyClock.h"

using engine::Types;

namespace Creakhall {

TYPES {
  Types::Add<Lobby>("Creakhall.Lobby");
  Types::Add<EntranceDoorLobby>("Creakhall.EntranceDoorLobby");
  Types::Add<LobbyAudioController>("Creakhall.LobbyAudioController");
  Types::Add<LobbyClock>("Creakhall.LobbyClock");
  Types::Add<BasementElevatorLobbyDoor>("Creakhall.BasementElevatorLobbyDoor");
  Types::Add<WaveBobMovement>("Creakhall.WaveBobMovement");
  Types::Add<AchievementBlobBobAndBlink>("Creakhall.AchievementBlobBobAndBlink");
  Types::Add<AchievementFruitVisuals>("Creakhall.AchievementFruitVisuals");
  Types::Add<AchievementGhostShaderAnimator>("Creakhall.AchievementGhostShaderAnimator");
}

}  // namespace Creakhall
