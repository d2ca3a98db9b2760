#pragma once
// One log for everybody. Lines may come from any thread.
#include <string>

#include "engine/core/Event.h"

namespace engine {

class Object;

enum class LogKind { kError, kAssert, kWarning, kLog, kException };

class Log {
 public:
  static void Info(const std::string& text, const Object* context = nullptr) {
    Write(LogKind::kLog, text, context);
  }
  static void Warning(const std::string& text, const Object* context = nullptr) {
    Write(LogKind::kWarning, text, context);
  }
  static void Error(const std::string& text, const Object* context = nullptr) {
    Write(LogKind::kError, text, context);
  }
  static void Write(LogKind kind, const std::string& text, const Object* context = nullptr);
  // The line as it is printed: "warning: No such room. (Door)".
  static std::string Line(LogKind kind, const std::string& text, const Object* context);

  // Called for each line, on the thread that wrote it, one line at a time. The context may be null, and may
  // be gone as soon as the call returns: keep its InstanceId(). Returns the handler that was set before,
  // which a new one calls on.
  using Handler = void (*)(LogKind kind, const std::string& text, const Object* context);
  static Handler SetHandler(Handler handler);
};

}  // namespace engine
