#include "engine/core/Type.h"
#include "framework/base/system/ShakeDetector.h"

using engine::Types;

namespace MirelUtils {

TYPES { Types::Add<ShakeDetector>(); }

}  // namespace MirelUtils
