#include "engine/core/Type.h"
#include "framework/base/objects/GameObjectPool.h"

using engine::Types;

TYPES {
  Types::Add<MirelUtils::GameObjectPool>("MirelUtils.GameObjectPool");
  Types::Add<MirelUtils::SimplePooledObject>("MirelUtils.SimplePooledObject");
}
