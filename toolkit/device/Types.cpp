#include "engine/core/Type.h"
#include "toolkit/device/DeviceLock.h"
#include "toolkit/device/DeviceLockFilter.h"
#include "toolkit/device/DeviceLockFilterManager.h"

using engine::Types;

namespace Toolkit {

TYPES {
  Types::Add<DeviceLock>("Toolkit.DeviceLock");
  Types::Add<DeviceLockFilterSwitchGameObjects>("Toolkit.DeviceLockFilterSwitchGameObjects");
  Types::Add<DeviceLockFilterAndroidGraphicsDevice>("Toolkit.DeviceLockFilterAndroidGraphicsDevice");
  Types::Add<DeviceLockFilterMemory>("Toolkit.DeviceLockFilterMemory");
  Types::Add<DeviceLockFilterResolution>("Toolkit.DeviceLockFilterResolution");
  Types::Add<DeviceLockFilterNot>("Toolkit.DeviceLockFilterNot");
  Types::Add<DeviceLockFilterManager>("Toolkit.DeviceLockFilterManager");
  Types::Add<DeviceLockFilterAndroid>("Toolkit.DeviceLockFilterAndroid");
}

}  // namespace Toolkit
