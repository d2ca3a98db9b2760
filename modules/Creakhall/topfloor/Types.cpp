/*
 * Makes the top floor's classes known to the engine's type registry in one call, from the room
 * itself to its plates, food, monsters and sounds.
 */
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

// Types::Add takes the classes as template arguments, so each name needs a declaration from one of
// the includes above. A new class takes a header there and a place in this list.
TYPES {
  Types::Add<TopFloor, TopFloorWindow, TopFloorBackgroundColor, TopFloorParticlesHub, TopFloorAudioHub,
             TopFloorFruitPotSoundFx, TopFloorTeaMachineSoundFx, TopFloorMusicSequencer,
             TopFloorMagicObjectSelector, TopFloorEnterRoomRitual, TopFloorEnterRoomRitualAnimationEvents,
             TopFloorPlate, TopFloorPlateManager, TopFloorFoodManager, TopFloorEndOfSequence,
             TopFloorEndOfSequenceManager, TopFloorEndOfSequenceParticles, TopFloorPrimitiveParticles,
             TopFloorEndOfSequenceFadingQuad, TopFloorMonster, TopFloorMonsterManager, TopFloorOrbitManager,
             TopFloorCubeAudioHub, TopFloorFoodBase>();
}

}  // namespace Creakhall
