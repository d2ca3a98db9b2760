#pragma once
// What the scheduler knows of one routine.
#include <vector>

#include "engine/core/Routine.h"

namespace engine {

struct RoutineState : std::enable_shared_from_this<RoutineState> {
  std::coroutine_handle<Routine::promise_type> frame;
  Watch host;  // none before the first start
  std::string name;
  Wait wait;
  int64_t waitingSince = 0;  // the frame, or the pass of its phase, in which it began to wait
  double due = 0;
  Routine awaited;  // the routine that it waits for
  std::vector<std::weak_ptr<RoutineState>> waiters;
  bool owned = false;      // started by the one that waits for it: they stop together
  bool scheduled = false;  // in the scheduler's list
  bool stopped = false;
  bool done = false;
  bool inStep = false;  // its code runs at this moment: the frame must stay

  ~RoutineState() {
    if (frame) frame.destroy();
  }
};

}  // namespace engine
