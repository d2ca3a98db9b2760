#include "engine/core/Type.h"
#include "modules/Creakhall/corridors/LaboratoryCorridor.h"
#include "modules/Creakhall/corridors/StarCorridor.h"

using engine::Types;

namespace Creakhall {

TYPES {
  Types::Add<JungleFlower>("Creakhall.JungleFlower");
  Types::Add<JungleFlowerManager>("Creakhall.JungleFlowerManager");
  Types::Add<TreeMonster>("Creakhall.TreeMonster");
  Types::Add<TreeMonsterAnimation>("Creakhall.TreeMonsterAnimation");
  Types::Add<TopFloorCorridor>("Creakhall.TopFloorCorridor");
  Types::Add<TopFloorCorridorFallingStar>("Creakhall.TopFloorCorridorFallingStar");
  Types::Add<TopFloorCorridorMoonCase>("Creakhall.TopFloorCorridorMoonCase");
  Types::Add<TopFloorCorridorMoonCaseMoon>("Creakhall.TopFloorCorridorMoonCaseMoon");
  Types::Add<TopFloorCorridorStarConstellation>("Creakhall.TopFloorCorridorStarConstellation");
  Types::Add<TopFloorCorridorStarScope>("Creakhall.TopFloorCorridorStarScope");
}

}  // namespace Creakhall
