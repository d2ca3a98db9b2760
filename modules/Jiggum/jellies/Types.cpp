#include "engine/core/Type.h"
#include "modules/Jiggum/jellies/JellyHub.h"

using engine::Types;

namespace Jiggum {

TYPES { Types::Add<JellyHub>(); }

}  // namespace Jiggum
