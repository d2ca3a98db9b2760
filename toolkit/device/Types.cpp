#include "engine/core/Type.h"
#include "toolkit/device/DeviceLockFilter.h"
#include "toolkit/device/DeviceLockFilterManager.h"

using engine::Types;

namespace Toolkit {

TYPES {
  Types::Add<DeviceLockFilterAndroidGraphicsDevice, DeviceLockFilterMemory, DeviceLockFilterResolution,
             DeviceLockFilterNotch, DeviceLockFilterNot, DeviceLockFilterManager, DeviceLockFilterAndroid>();
}

}  // namespace Toolkit
