/*
 * Registers the concrete sound tables, controllers, note sequences and door music with the
 * engine's types. AudioController and its nested structs aren't in the list; the four controllers
 * derive from it.
 */
#include "engine/core/Type.h"
#include "modules/Creakhall/doors/Door.h"
#include "modules/Creakhall/sounds/AudioController.h"
#include "modules/Creakhall/sounds/AudioHub.h"
#include "modules/Creakhall/sounds/MusicPlayer.h"

using engine::Types;

namespace Creakhall {

TYPES {
  Types::Add<SceneAudioHub, AudioHub, LobbyAudioHub, KitchenCorridorAudioHub, LabCorridorAudioHub,
             TopFloorCorridorAudioHub, NoteSequence, DoorMusic, CorridorAudioController,
             MonsterRoomAudioController, ParticleAudioController, TitleAudioController>();
}

}  // namespace Creakhall
