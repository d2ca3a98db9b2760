#include "engine/core/Type.h"
#include "modules/Creakhall/doors/Door.h"
#include "modules/Creakhall/kitchen/Kitchen.h"
#include "modules/Creakhall/kitchen/KitchenAudioController.h"
#include "modules/Creakhall/kitchen/KitchenDrawer.h"

using engine::Types;

namespace Creakhall {

TYPES {
  Types::Add<KitchenAudioController>("Creakhall.KitchenAudioController");
  Types::Add<KitchenBigMonster>("Creakhall.KitchenBigMonster");
  Types::Add<KitchenBigMonsterAnimationEvents>("Creakhall.KitchenBigMonsterAnimationEvents");
  Types::Add<KitchenBigMonsterStemBrainToEye>("Creakhall.KitchenBigMonsterStemBrainToEye");
  Types::Add<KitchenDrawer>("Creakhall.KitchenDrawer");
  Types::Add<KitchenFloorIndicator>("Creakhall.KitchenFloorIndicator");
  Types::Add<KitchenPlay>("Creakhall.KitchenPlay");
}

}  // namespace Creakhall
