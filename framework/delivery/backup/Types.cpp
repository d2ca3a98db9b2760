#include "engine/core/Type.h"
#include "framework/delivery/backup/TestAndroidStorage.h"

using engine::Types;

namespace MirelStorage {

TYPES { Types::Add<TestAndroidStorage>(); }

}  // namespace MirelStorage
