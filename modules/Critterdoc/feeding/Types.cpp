#include "engine/core/Type.h"
#include "modules/Critterdoc/feeding/Feed_Animal.h"
#include "modules/Critterdoc/feeding/Food.h"
#include "modules/Critterdoc/feeding/Food_oldstyle.h"

using engine::Types;

namespace Critterdoc {

TYPES {
  Types::Add<Feed_Animal>("Critterdoc.Feed_Animal");
  Types::Add<Feed_Scene>("Critterdoc.Feed_Scene");
  Types::Add<Food>("Critterdoc.Food");
  Types::Add<Food_oldstyle>("Critterdoc.Food_oldstyle");
  Types::Add<MouthScript>("Critterdoc.MouthScript");
}

}  // namespace Critterdoc
