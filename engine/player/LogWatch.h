#pragma once
// Remembers what was logged since the last line that somebody waited for.
#include <mutex>
#include <string>
#include <vector>

#include "engine/core/Log.h"

namespace engine {

// One at a time.
class LogWatch {
 public:
  LogWatch();
  ~LogWatch();
  LogWatch(const LogWatch&) = delete;
  // Whether a line holds the text. That line and those before it are then forgotten.
  bool Take(const std::string& text);

 private:
  static void Hear(LogKind kind, const std::string& text, const Object* context);  // on any thread
  std::mutex lock_;
  std::vector<std::string> lines_;
};

}  // namespace engine
