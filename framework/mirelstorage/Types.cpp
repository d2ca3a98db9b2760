/*
 * Registers the Android storage test component with the engine's type registry.
 */
#include "engine/core/Type.h"
#include "framework/mirelstorage/TestAndroidStorage.h"

using engine::Types;

TYPES { Types::Add<MirelStorage::TestAndroidStorage>("MirelStorage.TestAndroidStorage"); }
