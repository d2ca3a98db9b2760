#include "framework/base/system/AndroidPermissionUtil.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/device/Device.h"

using namespace engine;

namespace MirelUtils {

bool AndroidPermissionUtil::IsPermissionGranted(const std::string& permission) {
  static const std::string read = "android.permission.READ_EXTERNAL_STORAGE",
                           write = "android.permission.WRITE_EXTERNAL_STORAGE";
  // Who may write may read.
  bool granted = Device::IsGranted(permission) || (permission == read && Device::IsGranted(write));
  Log::Info(Format("Is [{0}] granted? [{1}]", permission, granted));
  return granted;
}

bool AndroidPermissionUtil::HasAskedForPermission(const std::string& permission) {
  bool asked = Device::WasAsked(permission);
  Log::Info(Format("Has [{0}] asked? [{1}]", permission, asked));
  return asked;
}

void AndroidPermissionUtil::AskForPermission(const std::string& permission, Delegate<void(bool)> callback) {
  static int newest = 0;
  Device::Ask(permission, [callback, request = ++newest](bool granted) {
    if (request == newest) callback(granted);
  });
}

}  // namespace MirelUtils
