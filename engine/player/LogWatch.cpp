/*
 * Hooks itself in before the current log handler, passes each line on to it and keeps a copy under
 * a lock until Take() asks.
 */
#include "engine/player/LogWatch.h"

#include <algorithm>

namespace engine {

static LogWatch* watch = nullptr;
static Log::Handler previous = nullptr;  // it outlives the watch: somebody may still hand lines on to Hear()

LogWatch::LogWatch() {
  watch = this;
  previous = Log::SetHandler(&Hear);
}

LogWatch::~LogWatch() {
  Log::SetHandler(previous);
  watch = nullptr;
}

void LogWatch::Hear(LogKind kind, const std::string& text, const Object* context) {
  previous(kind, text, context);
  if (!watch) return;
  std::lock_guard guard(watch->lock_);
  watch->lines_.push_back(Log::Line(kind, text, context));
}

bool LogWatch::Take(const std::string& text) {
  std::lock_guard guard(lock_);
  auto found = std::find_if(lines_.begin(), lines_.end(),
                            [&](const std::string& line) { return line.find(text) != std::string::npos; });
  if (found == lines_.end()) return false;
  // With a, b and c kept, Take("b") leaves c: waiting for b again needs a new line.
  lines_.erase(lines_.begin(), found + 1);
  return true;
}

}  // namespace engine
