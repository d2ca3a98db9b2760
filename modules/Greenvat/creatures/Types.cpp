/*
 * Makes the creatures' components known to the engine's types, the fly's perches among them.
 */
#include "engine/core/Type.h"
#include "modules/Greenvat/creatures/Clock.h"
#include "modules/Greenvat/creatures/Fly.h"
#include "modules/Greenvat/creatures/Spider.h"
#include "modules/Greenvat/creatures/Storm.h"

using engine::Types;

namespace Greenvat {

TYPES { Types::Add<Clock, Fly, FlyPOI, Spider, Storm>(); }

}  // namespace Greenvat
