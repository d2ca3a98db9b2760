#include "engine/core/Type.h"
#include "modules/Creakhall/doors/Door.h"
#include "modules/Creakhall/sounds/AudioController.h"
#include "modules/Creakhall/sounds/AudioHub.h"
#include "modules/Creakhall/sounds/MusicPlayer.h"

using engine::Types;

namespace Creakhall {

TYPES {
  Types::Add<SceneAudioHub>("Creakhall.SceneAudioHub");
  Types::Add<AudioHub>("Creakhall.AudioHub");
  Types::Add<LobbyAudioHub>("Creakhall.LobbyAudioHub");
  Types::Add<KitchenCorridorAudioHub>("Creakhall.KitchenCorridorAudioHub");
  Types::Add<LabCorridorAudioHub>("Creakhall.LabCorridorAudioHub");
  Types::Add<TopFloorCorridorAudioHub>("Creakhall.TopFloorCorridorAudioHub");
  Types::Add<NoteSequence>("Creakhall.NoteSequence");
  Types::Add<DoorMusic>("Creakhall.DoorMusic");
  Types::Add<CorridorAudioController>("Creakhall.CorridorAudioController");
  Types::Add<MonsterRoomAudioController>("Creakhall.MonsterRoomAudioController");
  Types::Add<ParticleAudioController>("Creakhall.ParticleAudioController");
  Types::Add<TitleAudioController>("Creakhall.TitleAudioController");
}

}  // namespace Creakhall
