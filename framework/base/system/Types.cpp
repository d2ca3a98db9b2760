#include "engine/core/Type.h"
#include "framework/base/system/ShakeDetector.h"

using engine::Types;

TYPES { Types::Add<MirelUtils::ShakeDetector>("MirelUtils.ShakeDetector"); }
