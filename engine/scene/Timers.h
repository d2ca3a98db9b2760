#pragma once
// Calls that components asked for later.
#include <string>

#include "engine/core/Event.h"

namespace engine {

class Object;

class Timers {
 public:
  static void Add(const Object& owner, float seconds, Action action, const std::string& name, float repeat);
  static void Cancel(const Object& owner, const std::string& name);  // all without a name
  static bool IsPending(const Object& owner, const std::string& name);
  static void Run();
  static void Reset();
};

}  // namespace engine
