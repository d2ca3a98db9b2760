#pragma once
// What the user allows the app: "android.permission.WRITE_EXTERNAL_STORAGE".
#include <string>

#include "engine/core/Event.h"

namespace MirelUtils {

class AndroidPermissionUtil {
 public:
  static bool IsPermissionGranted(const std::string& permission);
  static bool HasAskedForPermission(const std::string& permission);
  // The answer comes later. Only the newest request is followed: an earlier one that has no answer yet gets
  // none.
  static void AskForPermission(const std::string& permission, engine::Delegate<void(bool)> callback);
};

}  // namespace MirelUtils
