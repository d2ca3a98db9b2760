#include "engine/core/Type.h"
#include "framework/delivery/backup/TestAndroidStorage.h"

using engine::Types;

TYPES { Types::Add<MirelStorage::TestAndroidStorage>("MirelStorage.TestAndroidStorage"); }
