#include "engine/core/Type.h"
#include "modules/Creakhall/corridors/CorridorLights.h"
#include "modules/Creakhall/corridors/HangingPhysObjects.h"
#include "modules/Creakhall/corridors/KitchenCorridor.h"
#include "modules/Creakhall/corridors/LaboratoryCorridor.h"
#include "modules/Creakhall/corridors/StarCorridor.h"
#include "modules/Creakhall/doors/Door.h"

using engine::Types;

namespace Creakhall {

TYPES {
  Types::Add<CorridorLights>("Creakhall.CorridorLights");
  Types::Add<BowlSpinOnTapDrag>("Creakhall.BowlSpinOnTapDrag");
  Types::Add<HangingPhysObj>("Creakhall.HangingPhysObj");
  Types::Add<HangingPhysObjCollision>("Creakhall.HangingPhysObjCollision");
  Types::Add<HangingPhysObjectsGroup>("Creakhall.HangingPhysObjectsGroup");
  Types::Add<KitchenCorridor>("Creakhall.KitchenCorridor");
  Types::Add<KitchenCorridorAudioController>("Creakhall.KitchenCorridorAudioController");
  Types::Add<TapPotWithLid>("Creakhall.TapPotWithLid");
  Types::Add<TapPotWithObjects>("Creakhall.TapPotWithObjects");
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
