/*
 * Formats log lines and hands them to one replaceable handler, which prints to stdout until
 * another is set. Write shortens overlong text before the handler sees it. Write and SetHandler
 * share one lock, so a handler is never swapped in the middle of a line.
 */
#include "engine/core/Log.h"

#include <cstdio>
#include <mutex>

#include "engine/core/Object.h"

namespace engine {

std::string Log::Line(LogKind kind, const std::string& text, const Object* context) {
  // Indexed by LogKind, so the order must follow the enum.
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

// Recursive, so that a handler may log on its own thread without deadlock.
static std::recursive_mutex& Lock() {
  static std::recursive_mutex lock;
  return lock;
}
static Log::Handler handler = &Print;

// Whoever logs what a server said doesn't know how much that is.
static constexpr size_t kLongest = 32 << 10;
static std::string Shortened(const std::string& text) {
  // Reading text[end] needs text longer than kLongest, which Write checks first.
  size_t end = kLongest;
  while (end > 0 && (text[end] & 0xC0) == 0x80) --end;  // not within a character
  return text.substr(0, end) + "... (" + std::to_string(text.size()) + " bytes)";
}

void Log::Write(LogKind kind, const std::string& text, const Object* context) {
  std::lock_guard guard(Lock());
  handler(kind, text.size() > kLongest ? Shortened(text) : text, context);
}

Log::Handler Log::SetHandler(Handler next) {
  std::lock_guard guard(Lock());
  Handler previous = handler;
  handler = next ? next : &Print;
  return previous;
}

}  // namespace engine
