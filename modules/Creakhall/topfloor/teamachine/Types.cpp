#include "engine/core/Type.h"
#include "modules/Creakhall/topfloor/teamachine/Glasses.h"
#include "modules/Creakhall/topfloor/teamachine/TeaMachine.h"

using engine::Types;

namespace Creakhall {

TYPES {
  Types::Add<TopFloorTeaMachine>("Creakhall.TopFloorTeaMachine");
  Types::Add<TopFloorGlass>("Creakhall.TopFloorGlass");
  Types::Add<TopFloorGlassManager>("Creakhall.TopFloorGlassManager");
}

}  // namespace Creakhall
