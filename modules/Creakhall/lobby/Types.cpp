/*
 * Makes the hall's components known to the engine's types; the elevator button isn't among them,
 * as its door holds it as a member.
 */
#include "engine/core/Type.h"
#include "modules/Creakhall/lobby/BasementElevatorLobbyDoor.h"
#include "modules/Creakhall/lobby/Lobby.h"
#include "modules/Creakhall/lobby/LobbyClock.h"

using engine::Types;

namespace Creakhall {

TYPES {
  Types::Add<Lobby, EntranceDoorLobby, LobbyAudioController, LobbyClock, BasementElevatorLobbyDoor,
             WaveBobMovement, AchievementBlobBobAndBlink, AchievementFruitVisuals,
             AchievementGhostShaderAnimator>();
}

}  // namespace Creakhall
