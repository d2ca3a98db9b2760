#pragma once
#include <string>
#include <vector>

namespace MirelUtils {

// For developer tools. Both give everything that was printed, its lines joined, once the program has ended.
// They throw std::system_error when it can't be started.
class UnixCommandLine {
 public:
  // A line for the shell, as it stands.
  static std::string Run(const std::string& command) { return RunProgram("/bin/bash", {"-c", command}); }
  // No shell looks at the arguments: for whatever comes from outside.
  static std::string RunProgram(const std::string& program, const std::vector<std::string>& arguments);
  static const std::string& Results();  // of the last one
};

}  // namespace MirelUtils
