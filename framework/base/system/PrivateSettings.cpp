#include "framework/base/system/PrivateSettings.h"

#include <cstdlib>

namespace MirelUtils {

std::string PrivateSettings::Get(const std::string& name) {
  const char* value = std::getenv(("VORNALET_" + name).c_str());
  return value ? value : "";
}

}  // namespace MirelUtils
