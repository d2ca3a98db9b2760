#include "engine/core/Type.h"
#include "modules/Creakhall/topfloor/EnterRoomRitual.h"
#include "modules/Creakhall/topfloor/FeedingShow.h"
#include "modules/Creakhall/topfloor/Food.h"
#include "modules/Creakhall/topfloor/MagicObjectSelector.h"
#include "modules/Creakhall/topfloor/MusicSequencer.h"
#include "modules/Creakhall/topfloor/Orbits.h"
#include "modules/Creakhall/topfloor/Plates.h"
#include "modules/Creakhall/topfloor/TopFloor.h"
#include "modules/Creakhall/topfloor/TopFloorAudioHub.h"
#include "modules/Creakhall/topfloor/TopFloorMonster.h"

using engine::Types;

namespace Creakhall {

TYPES {
  Types::Add<TopFloor>("Creakhall.TopFloor");
  Types::Add<TopFloorWindow>("Creakhall.TopFloorWindow");
  Types::Add<TopFloorBackgroundColor>("Creakhall.TopFloorBackgroundColor");
  Types::Add<TopFloorParticlesHub>("Creakhall.TopFloorParticlesHub");
  Types::Add<TopFloorAudioHub>("Creakhall.TopFloorAudioHub");
  Types::Add<TopFloorFruitPotSoundFx>("Creakhall.TopFloorFruitPotSoundFx");
  Types::Add<TopFloorTeaMachineSoundFx>("Creakhall.TopFloorTeaMachineSoundFx");
  Types::Add<TopFloorMusicSequencer>("Creakhall.TopFloorMusicSequencer");
  Types::Add<TopFloorMagicObjectSelector>("Creakhall.TopFloorMagicObjectSelector");
  Types::Add<TopFloorEnterRoomRitual>("Creakhall.TopFloorEnterRoomRitual");
  Types::Add<TopFloorEnterRoomRitualAnimationEvents>("Creakhall.TopFloorEnterRoomRitualAnimationEvents");
  Types::Add<TopFloorPlate>("Creakhall.TopFloorPlate");
  Types::Add<TopFloorPlateManager>("Creakhall.TopFloorPlateManager");
  Types::Add<TopFloorFoodManager>("Creakhall.TopFloorFoodManager");
  Types::Add<TopFloorEndOfSequence>("Creakhall.TopFloorEndOfSequence");
  Types::Add<TopFloorEndOfSequenceManager>("Creakhall.TopFloorEndOfSequenceManager");
  Types::Add<TopFloorEndOfSequenceParticles>("Creakhall.TopFloorEndOfSequenceParticles");
  Types::Add<TopFloorEndOfSequenceFadingQuad>("Creakhall.TopFloorEndOfSequenceFadingQuad");
  Types::Add<TopFloorMonster>("Creakhall.TopFloorMonster");
  Types::Add<TopFloorMonsterManager>("Creakhall.TopFloorMonsterManager");
  Types::Add<TopFloorOrbitManager>("Creakhall.TopFloorOrbitManager");
  Types::Add<TopFloorCubeAudioHub>("Creakhall.TopFloorCubeAudioHub");
  Types::Add<TopFloorFoodBase>("Creakhall.TopFloorFoodBase");
}

}  // namespace Creakhall
