#include "engine/core/Type.h"
#include "framework/delivery/spare/GitHooksSettings.h"
#include "framework/delivery/spare/TestAndroidStorage.h"

using engine::Types;

TYPES { Types::Add<MirelStorage::TestAndroidStorage, MirelCore::GitHooksSettings>(); }
