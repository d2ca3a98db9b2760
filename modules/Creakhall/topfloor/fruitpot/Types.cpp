#include "engine/core/Type.h"
#include "modules/Creakhall/topfloor/fruitpot/FruitPot.h"
#include "modules/Creakhall/topfloor/fruitpot/FruitPotPlant.h"
#include "modules/Creakhall/topfloor/fruitpot/SkyObjects.h"

using engine::Types;

namespace Creakhall {

TYPES {
  Types::Add<TopFloorFruitPot>("Creakhall.TopFloorFruitPot");
  Types::Add<TopFloorFruit>("Creakhall.TopFloorFruit");
  Types::Add<TopFloorFruitPotObjectManager>("Creakhall.TopFloorFruitPotObjectManager");
  Types::Add<TopFloorFruitPotAstronomicalBody>("Creakhall.TopFloorFruitPotAstronomicalBody");
  Types::Add<TopFloorPlanetRotation>("Creakhall.TopFloorPlanetRotation");
  Types::Add<TopFloorFruitPotCloud>("Creakhall.TopFloorFruitPotCloud");
}

}  // namespace Creakhall
