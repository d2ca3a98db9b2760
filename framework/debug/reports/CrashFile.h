#pragma once
// Where the program was, in a form that developers can look up, and the file in which it is kept when the app
// ends by a crash.
#include <string>
#include <vector>

namespace MirelBacktrace {

// "vornalet(+0x1a2b3c)": the file without its folders, which can hold somebody's name.
using Places = std::vector<std::string>;
Places WhereWeAre();
// The exception that is being handled; where we are, if it came from another thread or isn't a std::exception.
Places WhereItWasThrown();

class CrashFile {
 public:
  struct Crash {
    std::string version, signal;
    Places stack;
  };
  // From now on a crash is written there. The system goes on with it as it would have without us.
  static void Watch(const std::string& path, const std::string& version);
  static void EndWatch();
  static Crash Read(const std::string& text);
};

}  // namespace MirelBacktrace
