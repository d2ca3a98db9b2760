#pragma once
#include <string>

namespace MirelUtils {

// For developer tools.
class UnixCommandLine {
 public:
  // Gives everything that the command printed, its lines joined. Returns when it has ended. The shell gets
  // the command as one argument. Throws std::system_error when no process can be started.
  static std::string Run(const std::string& command);
  static const std::string& Results();  // of the last one
};

}  // namespace MirelUtils
