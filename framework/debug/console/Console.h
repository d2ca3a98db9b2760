#pragma once
// Keeps the newest lines of the log, and those that appear over the game. Every line of the app passes here
// on its way to the engine's own log, on whatever thread it was written.
#include <deque>
#include <string>
#include <vector>

#include "framework/debug/console/ConsoleMessageGroups.h"

namespace MirelDebug {

class Console {
 public:
  static constexpr int kFewestMessages = 10, kMostMessages = 5000;
  static constexpr float kToastSeconds = 10;

  void BeginCapture();
  void EndCapture();
  // On any thread. Secrets are left out.
  static void AddToConsole(engine::LogKind kind, const std::string& message, const engine::Object* context,
                           bool forceToast = false);

  void TakeCaptured();  // what came since the last time
  void Trim();
  void Clear() { m_Messages.clear(); }
  int MaxMessages() const { return m_MaxMessages; }
  void SetMaxMessages(int most);

  const std::deque<ConsoleMessage>& Messages() const { return m_Messages; }  // the oldest first
  const std::vector<ConsoleMessage>& Toasts();                               // those that are still seen
  ConsoleMessageGroups Groups;

 private:
  static void Hear(engine::LogKind kind, const std::string& text, const engine::Object* context);
  std::deque<ConsoleMessage> m_Messages;
  std::vector<ConsoleMessage> m_ToastMessages;
  int m_MaxMessages = 500;
};

}  // namespace MirelDebug
