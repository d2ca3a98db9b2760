#include "engine/core/Type.h"
#include "framework/base/objects/GameObjectPool.h"

using engine::Types;

namespace MirelUtils {

TYPES { Types::Add<GameObjectPool, SimplePooledObject>(); }

}  // namespace MirelUtils
