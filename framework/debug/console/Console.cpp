/*
 * Moves log lines from the threads that write them to the main thread. The log handler queues each
 * line in a buffer behind a mutex and passes it on to the handler that was set before.
 * TakeCaptured empties that buffer, gives the lines their time and picks those that become toasts.
 * Buffer and message list share one limit.
 */
#include "framework/debug/console/Console.h"

#include <atomic>
#include <mutex>

#include "engine/core/Text.h"
#include "framework/debug/overlay/DebugUtils.h"

using namespace engine;

namespace MirelDebug {

namespace {

// Outlives every console: other threads may write a line at any time.
struct LogHandlerMessages {
  std::mutex access;
  std::deque<ConsoleMessage> lines;
  size_t most = 500;
};
LogHandlerMessages& Captured() {
  static auto& captured = *new LogHandlerMessages;
  return captured;
}

std::atomic<Log::Handler> hostDefaultLogHandler = nullptr;
bool isCapturing = false;

}  // namespace

// --- From any thread

void Console::Hear(LogKind kind, const std::string& text, const Object* context) {
  AddToConsole(kind, text, context);
  if (Log::Handler next = hostDefaultLogHandler) next(kind, text, context);
}

void Console::AddToConsole(LogKind kind, const std::string& message, const Object* context, bool forceToast) {
  // Built before the lock is taken, so that other threads don't wait for the masking.
  ConsoleMessage line{DebugUtils::WithoutSecrets(engine::Trim(message)), kind,
                      context ? context->InstanceId() : 0, forceToast};
  LogHandlerMessages& captured = Captured();
  std::lock_guard guard(captured.access);
  captured.lines.push_back(std::move(line));
  while (captured.lines.size() > captured.most) captured.lines.pop_front();
}

void Console::BeginCapture() {
  // A second call must stop here: Hear would be stored as its own successor and call itself
  // without end.
  if (std::exchange(isCapturing, true)) return;
  hostDefaultLogHandler = Log::SetHandler(&Hear);
}
void Console::EndCapture() {
  if (std::exchange(isCapturing, false)) Log::SetHandler(hostDefaultLogHandler);
}

// --- On the main thread

void Console::TakeCaptured() {
  std::deque<ConsoleMessage> lines;
  {
    std::lock_guard guard(Captured().access);
    // The swap keeps the lock short, and lines logged during the loop below go into the emptied
    // buffer.
    lines.swap(Captured().lines);
  }
  for (ConsoleMessage& line : lines) {
    // Age counts from here, not from the moment of writing.
    line.Time = Time::Now();
    if (line.ForceToast || Groups.IsToastable(line)) m_ToastMessages.push_back(line);
    m_Messages.push_back(std::move(line));
  }
}

void Console::Trim() {
  while (m_Messages.size() > static_cast<size_t>(m_MaxMessages)) m_Messages.pop_front();
}

void Console::SetMaxMessages(int most) {
  m_MaxMessages = Clamp(most, kFewestMessages, kMostMessages);
  std::lock_guard guard(Captured().access);
  Captured().most = static_cast<size_t>(m_MaxMessages);
}

const std::vector<ConsoleMessage>& Console::Toasts() {
  std::erase_if(m_ToastMessages, [](const ConsoleMessage& line) { return line.Age() > kToastSeconds; });
  return m_ToastMessages;
}

}  // namespace MirelDebug
