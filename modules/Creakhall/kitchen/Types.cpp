/*
 * Tells the engine's type registry which classes this room brings along. It has no logic of its
 * own; the includes above are there to declare the names in the list.
 */
#include "engine/core/Type.h"
#include "modules/Creakhall/kitchen/Kitchen.h"
#include "modules/Creakhall/kitchen/KitchenAudioController.h"
#include "modules/Creakhall/kitchen/KitchenDrawer.h"
#include "modules/Creakhall/kitchen/StickyOnShurikenCollision.h"
#include "modules/Creakhall/kitchen/bigmonster/KitchenBigMonsterLowerPart.h"
#include "modules/Creakhall/kitchen/toys/SpecialToys.h"
#include "modules/Creakhall/kitchen/vacuum/KitchenHoseRope.h"

using engine::Types;

namespace Creakhall {

// The names are template arguments of a single call, so the list is fixed when the program is
// built. A class that is renamed or removed must be changed here too, or this no longer compiles.
TYPES {
  Types::Add<Kitchen, KitchenAspectAssetGroup, KitchenAudioController, KitchenAudioHub, KitchenBigMonster,
             KitchenBigMonsterAnimationEvents, KitchenBigMonsterLowerPart, KitchenBigMonsterStemBrainToEye,
             KitchenDrawer, KitchenFloorIndicator, KitchenMonsterTentacle, KitchenHoseRope,
             KitchenNodeMonster, KitchenNodeMonsterManager, KitchenTentaclesManager, KitchenToy,
             KitchenToyCracker, KitchenToyDispenser, KitchenToyMagnet, KitchenToySodaBottle,
             KitchenToysManager, KitchenVacuum, RoomCollidersController, SerializedKitchenNodeStructure,
             StickyOnShurikenCollision, SlimeCheapRendering>();
}

}  // namespace Creakhall
