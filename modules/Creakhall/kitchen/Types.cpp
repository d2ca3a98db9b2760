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

TYPES {
  Types::Add<Kitchen>("Creakhall.Kitchen");
  Types::Add<KitchenAspectAssetGroup>("Creakhall.KitchenAspectAssetGroup");
  Types::Add<KitchenAudioController>("Creakhall.KitchenAudioController");
  Types::Add<KitchenAudioHub>("Creakhall.KitchenAudioHub");
  Types::Add<KitchenBigMonster>("Creakhall.KitchenBigMonster");
  Types::Add<KitchenBigMonsterAnimationEvents>("Creakhall.KitchenBigMonsterAnimationEvents");
  Types::Add<KitchenBigMonsterLowerPart>("Creakhall.KitchenBigMonsterLowerPart");
  Types::Add<KitchenBigMonsterStemBrainToEye>("Creakhall.KitchenBigMonsterStemBrainToEye");
  Types::Add<KitchenDrawer>("Creakhall.KitchenDrawer");
  Types::Add<KitchenFloorIndicator>("Creakhall.KitchenFloorIndicator");
  Types::Add<KitchenMonsterTentacle>("Creakhall.KitchenMonsterTentacle");
  Types::Add<KitchenHoseRope>("Creakhall.KitchenHoseRope");
  Types::Add<KitchenNodeMonster>("Creakhall.KitchenNodeMonster");
  Types::Add<KitchenNodeMonsterManager>("Creakhall.KitchenNodeMonsterManager");
  Types::Add<KitchenTentaclesManager>("Creakhall.KitchenTentaclesManager");
  Types::Add<KitchenToy>("Creakhall.KitchenToy");
  Types::Add<KitchenToyCracker>("Creakhall.KitchenToyCracker");
  Types::Add<KitchenToyDispenser>("Creakhall.KitchenToyDispenser");
  Types::Add<KitchenToyMagnet>("Creakhall.KitchenToyMagnet");
  Types::Add<KitchenToySodaBottle>("Creakhall.KitchenToySodaBottle");
  Types::Add<KitchenToysManager>("Creakhall.KitchenToysManager");
  Types::Add<KitchenVacuum>("Creakhall.KitchenVacuum");
  Types::Add<SerializedKitchenNodeStructure>("Creakhall.SerializedKitchenNodeStructure");
  Types::Add<StickyOnShurikenCollision>("Creakhall.StickyOnShurikenCollision");
  Types::Add<SlimeCheapRendering>("Creakhall.SlimeCheapRendering");
}

}  // namespace Creakhall
