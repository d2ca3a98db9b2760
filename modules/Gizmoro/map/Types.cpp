#include "engine/core/Type.h"
#include "modules/Gizmoro/map/ObjectPool.h"
#include "modules/Gizmoro/map/World.h"
#include "modules/Gizmoro/map/WorldSaver.h"

using engine::Types;

namespace Gizmoro {

TYPES { Types::Add<ColorSettings, ObjectPool, WorldSaver, World, InitWorld, UpdateColor>(); }

}  // namespace Gizmoro
