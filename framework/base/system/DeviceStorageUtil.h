#pragma once
// How much room the device has: its own storage, and the one that all apps share.
#include <cstdint>
#include <limits>
#include <string>

#include "engine/core/Event.h"

namespace MirelUtils {

class AndroidDiskUtil {
 public:
  // What a size is when it can't be read.
  static constexpr int64_t kUnreadable = std::numeric_limits<int64_t>::max();
  static int64_t AvailableBytes(bool externalStorage);
  static int64_t TotalBytes(bool externalStorage);

  // Whether no more than the threshold would be left after taking so many bytes. A size that can't be read
  // never means that the disk is full.
  static bool IsAvailableDiskSpaceLow(int64_t requested, bool externalStorage);
  static int64_t LowDiskSpaceThreshold(bool externalStorage);  // a tenth of the whole
  // Gives another threshold; set at start-up.
  static inline engine::Delegate<int64_t(bool externalStorage)> LowDiskSpaceThresholdFunc;
};

// The same for whoever doesn't care which platform it is: the device's own storage.
class DeviceStorageUtil {
 public:
  static int64_t AvailableBytes(bool externalStorage) {
    return AndroidDiskUtil::AvailableBytes(externalStorage);
  }
  static int64_t TotalBytes(bool externalStorage) { return AndroidDiskUtil::TotalBytes(externalStorage); }
  static bool IsAvailableDiskSpaceLow(int64_t requested) {
    return AndroidDiskUtil::IsAvailableDiskSpaceLow(requested, false);
  }
  static inline engine::Delegate<int64_t(bool)>& LowDiskSpaceThresholdFunc =
      AndroidDiskUtil::LowDiskSpaceThresholdFunc;
};

// The other mobile platform's: its disk is never full.
class iOSDiskUtil {
 public:
  static int64_t AvailableBytes() { return AndroidDiskUtil::kUnreadable; }
  static int64_t TotalBytes() { return AndroidDiskUtil::kUnreadable; }
  static bool IsAvailableDiskSpaceLow(int64_t /*requested*/) { return false; }
};

class AndroidExternalStorageUtil {
 public:
  static bool IsExternalStorageMounted();           // can be read and written
  static std::string GetExternalPublicDirectory();  // empty when there is none
};

}  // namespace MirelUtils
