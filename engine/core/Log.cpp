#include "engine/core/Log.h"

#include <cstdio>
#include <mutex>

#include "engine/core/Object.h"

namespace engine {

std::string Log::Line(LogKind kind, const std::string& text, const Object* context) {
  static const char* const marks[] = {"error: ", "assert: ", "warning: ", "", "exception: "};
  std::string line = marks[static_cast<int>(kind)] + text;
  if (context && !context->Name().empty()) line += " (" + context->Name() + ")";
  return line;
}

static void Print(LogKind kind, const std::string& text, const Object* context) {
  std::string line = Log::Line(kind, text, context) + "\n";
  std::fwrite(line.data(), 1, line.size(), stdout);
  std::fflush(stdout);
}

static std::recursive_mutex& Lock() {
  static std::recursive_mutex lock;
  return lock;
}
static Log::Handler handler = &Print;

void Log::Write(LogKind kind, const std::string& text, const Object* context) {
  std::lock_guard guard(Lock());
  handler(kind, text, context);
}

Log::Handler Log::SetHandler(Handler next) {
  std::lock_guard guard(Lock());
  Handler previous = handler;
  handler = next ? next : &Print;
  return previous;
}

}  // namespace engine
