/*
 * Adds the fruit pot's classes, its fruit, planet rotation and clouds among them, to the engine's
 * type list in a single call.
 */
#include "engine/core/Type.h"
#include "modules/Creakhall/topfloor/fruitpot/FruitPot.h"
#include "modules/Creakhall/topfloor/fruitpot/FruitPotPlant.h"
#include "modules/Creakhall/topfloor/fruitpot/SkyObjects.h"

using engine::Types;

namespace Creakhall {

TYPES {
  Types::Add<TopFloorFruitPot, TopFloorFruit, TopFloorFruitPotObjectManager, TopFloorFruitPotAstronomicalBody,
             TopFloorPlanetRotation, TopFloorFruitPotCloud>();
}

}  // namespace Creakhall
