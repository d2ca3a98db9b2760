/*
 * Hands the corridors' component types to the engine in a single Types::Add call, from lights and
 * hanging things to the kitchen, the laboratory and the star corridor.
 */
#include "engine/core/Type.h"
#include "modules/Creakhall/corridors/CorridorLights.h"
#include "modules/Creakhall/corridors/HangingPhysObjects.h"
#include "modules/Creakhall/corridors/KitchenCorridor.h"
#include "modules/Creakhall/corridors/LaboratoryCorridor.h"
#include "modules/Creakhall/corridors/StarCorridor.h"
#include "modules/Creakhall/doors/Door.h"

using engine::Types;

namespace Creakhall {

// The list is written by hand, so including a new header does not add its classes.
TYPES {
  Types::Add<CorridorLights, BowlSpinOnTapDrag, HangingPhysObj, HangingPhysObjCollision,
             HangingPhysObjectsGroup, KitchenCorridor, KitchenCorridorAudioController, TapPotWithLid,
             TapPotWithObjects, JungleFlower, JungleFlowerManager, TreeMonster, TreeMonsterAnimation,
             TopFloorCorridor, TopFloorCorridorFallingStar, TopFloorCorridorMoonCase,
             TopFloorCorridorMoonCaseMoon, TopFloorCorridorStarConstellation, TopFloorCorridorStarScope>();
}

}  // namespace Creakhall
