/*
 * Runs a frame by walking the phases in enum order. A phase first does the engine's own work,
 * through Scenes, World or Routines, and then calls the functions that Add registered for it, in
 * the order they came. Physics is nested: RunSteps calls the kWorldStep functions itself, once per
 * step. The current phase sits in a file variable, so Frame::Current() still gives the last one
 * between frames.
 */
#include "engine/scene/Frame.h"

#include <algorithm>
#include <vector>

#include "engine/core/Routine.h"
#include "engine/core/Time.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/World.h"

namespace engine {

namespace {

constexpr int kPhases = static_cast<int>(Phase::kCount);
Phase current = Phase::kInput;

std::vector<Frame::Function>* Functions() {
  static std::vector<Frame::Function> functions[kPhases];
  return functions;
}

void Call(Phase phase) {
  const std::vector<Frame::Function>& functions = Functions()[static_cast<int>(phase)];
  // The size is read anew each time and items are reached by index, so an Add from inside a
  // function can move the vector without harm. A function that throws ends only its own call.
  for (size_t i = 0; i < functions.size(); ++i) {  // one of them may add another
    try {
      functions[i]();
    } catch (...) {
      ReportException(nullptr);
    }
  }
}

void RunSteps() {
  for (int steps = Time::StepsDue(); steps > 0; --steps) {
    Time::BeginStep();
    World::RunHook(kHookStep);
    Call(Phase::kWorldStep);
    Routines::Run(Routines::Phase::kStep);
    Time::EndStep();
    // The number of steps was read before the first one, so without this check the remaining steps
    // would still run.
    if (Time::FixedDeltaTime() <= 0) break;  // switched off by a step
  }
}

void RunPhase(Phase phase) {
  switch (phase) {
    case Phase::kInput:
      Scenes::Run();
      break;
    case Phase::kStarts:
      World::RunStarts();
      break;
    case Phase::kSteps:
      RunSteps();
      break;
    case Phase::kFrameHooks:
      World::RunStarts();
      World::RunHook(kHookFrame);
      break;
    case Phase::kRoutines:
      Routines::Run(Routines::Phase::kFrame);
      World::RunTimers();
      break;
    case Phase::kLateHooks:
      World::RunHook(kHookLateFrame);
      break;
    case Phase::kEndOfFrame:
      Routines::Run(Routines::Phase::kEndOfFrame);
      break;
    case Phase::kDestruction:
      World::RunDestructions();
      break;
    default:
      break;
  }
  // The loop in Run reaches kWorldStep too, after kSteps. Its functions have run inside the steps
  // by then, and calling them here would move physics once more, even in a frame with no step due.
  if (phase != Phase::kWorldStep) Call(phase);
}

}  // namespace

void Frame::Add(Phase phase, Function function) {
  auto& functions = Functions()[static_cast<int>(phase)];
  if (std::find(functions.begin(), functions.end(), function) == functions.end())
    functions.push_back(function);
}

void Frame::Run(float seconds) {
  Time::BeginFrame(seconds);
  for (int i = 0; i < kPhases; ++i) {
    current = static_cast<Phase>(i);
    RunPhase(current);
  }
}

void Frame::Run(float seconds, int frames) {
  for (int i = 0; i < frames; ++i) Run(seconds);
}

Phase Frame::Current() { return current; }

}  // namespace engine
