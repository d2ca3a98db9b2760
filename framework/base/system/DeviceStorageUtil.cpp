#include "framework/base/system/DeviceStorageUtil.h"

#include <unistd.h>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/device/Application.h"
#include "engine/device/Device.h"

using namespace engine;

namespace MirelUtils {

static int64_t Ask(int64_t (*bytes)(bool), const char* what, bool externalStorage) {
  try {
    return bytes(externalStorage);
  } catch (const std::exception& e) {
    Log::Error(Format("Failed to get disk space {0}. Reason: {1}", what, e.what()));
    return AndroidDiskUtil::kUnreadable;
  }
}

int64_t AndroidDiskUtil::AvailableBytes(bool externalStorage) {
  return Ask(&Device::FreeBytes, "availableBytes", externalStorage);
}
int64_t AndroidDiskUtil::TotalBytes(bool externalStorage) {
  return Ask(&Device::TotalBytes, "totalBytes", externalStorage);
}

int64_t AndroidDiskUtil::LowDiskSpaceThreshold(bool externalStorage) {
  int64_t total = TotalBytes(externalStorage);
  return total == kUnreadable ? 0 : total / 10;
}

bool AndroidDiskUtil::IsAvailableDiskSpaceLow(int64_t requested, bool externalStorage) {
  int64_t available = AvailableBytes(externalStorage);
  if (available == kUnreadable) return false;
  int64_t threshold = LowDiskSpaceThresholdFunc ? LowDiskSpaceThresholdFunc(externalStorage)
                                                : LowDiskSpaceThreshold(externalStorage);
  return threshold >= available - requested;
}

bool AndroidExternalStorageUtil::IsExternalStorageMounted() {
  const std::string& folder = Application::Where().external;
  bool mounted = !folder.empty() && access(folder.c_str(), R_OK | W_OK | X_OK) == 0;
  Log::Info(Format("Is external storage mounted? [{0}]", mounted));
  return mounted;
}

std::string AndroidExternalStorageUtil::GetExternalPublicDirectory() {
  const std::string& folder = Application::Where().external;
  Log::Info(Format("External storage file path is [{0}]", folder));
  return folder;
}

}  // namespace MirelUtils
