#pragma once
// Passwords and keys that belong to whoever ships or runs the app. They come from the environment, so that
// none of them ever lies in the repository or in content: "BACKUP_PASSWORD" is the variable
// VORNALET_BACKUP_PASSWORD.
#include <string>

namespace MirelUtils {

class PrivateSettings {
 public:
  static std::string Get(const std::string& name);  // empty when it isn't set
};

}  // namespace MirelUtils
