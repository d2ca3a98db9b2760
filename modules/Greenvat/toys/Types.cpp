#include "engine/core/Type.h"
#include "modules/Greenvat/toys/ToyManager.h"

using engine::Types;

namespace Greenvat {

TYPES {
  Types::Add<ToyManager>("Greenvat.ToyManager");
  Types::Add<ExplodingMushroom>("Greenvat.ExplodingMushroom");
  Types::Add<AttachingFlower>("Greenvat.AttachingFlower");
  Types::Add<PotatoBall>("Greenvat.PotatoBall");
}

}  // namespace Greenvat
