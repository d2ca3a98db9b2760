#pragma once
// One line of the log, as the console keeps it.
#include <cstdint>
#include <string>

#include "engine/core/Fields.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"

namespace MirelDebug {

// Which lines of a group appear over the game: those up to its level.
enum class ConsoleMessageLevel : int32_t { None, Exceptions, Errors, Warnings, Messages };

std::string LogTypeName(engine::LogKind kind);  // "Warning"

struct ConsoleMessage {
  std::string Message;
  engine::LogKind LogType = engine::LogKind::kLog;
  int32_t Context = 0;      // the number of the object that it is about; 0: none
  bool ForceToast = false;  // whatever the groups say
  double Time = 0;          // of the game, when it came

  double Age() const { return engine::Time::Now() - Time; }
  ConsoleMessageLevel Level() const;
  std::string FirstLine() const { return Message.substr(0, Message.find('\n')); }
};

}  // namespace MirelDebug
