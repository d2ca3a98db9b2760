/*
 * Runs coroutines on behalf of components. Start begins a routine, which runs at once up to its
 * first wait; Suspend notes what it waits for, and Routines::Run resumes it in the matching phase
 * when Due agrees. A routine that waits for another is resumed by Finish of that other one
 * instead. Stopping only sets a flag, so the frame survives and the routine can be started again.
 * The scheduled list is shared by all of this and is thinned out only when the outermost Run ends.
 */
#include "engine/core/Routine.h"

#include <utility>

#include "engine/core/Fields.h"
#include "engine/core/Log.h"
#include "engine/core/RoutineState.h"
#include "engine/core/Time.h"
#include "engine/scene/Component.h"

namespace engine {

namespace {

using State = std::shared_ptr<RoutineState>;

// In the order in which they were started. Finished ones are taken out after a run.
std::vector<State> scheduled;
// Counts the passes of each phase. A wait remembers the count at which it began, and Due compares
// the two.
int64_t passes[3] = {0, 0, 0};
int running = 0;
bool someEnded = false;

int PhaseOf(Wait::Kind kind) {
  return static_cast<int>(kind == Wait::kStep         ? Routines::Phase::kStep
                          : kind == Wait::kEndOfFrame ? Routines::Phase::kEndOfFrame
                                                      : Routines::Phase::kFrame);
}

bool Active(const RoutineState& state) { return !state.done && !state.stopped; }

void Step(const State& state);

// Frames are counted, so that a routine that begins to wait in a frame hook goes on in the next frame.
int64_t Now(Wait::Kind kind) {
  int phase = PhaseOf(kind);
  return phase == 0 ? Time::FrameCount() : passes[phase];
}

void Finish(const State& state) {
  state->done = someEnded = true;
  if (state->frame) {
    state->frame.destroy();
    state->frame = nullptr;
  }
  // Whoever waits for it goes on at once.
  for (const auto& waiter : std::exchange(state->waiters, {})) {
    State parent = waiter.lock();
    // Passes over waiters that are gone, stopped or waiting for something else by now. One that is
    // inStep is still inside await_suspend, which sees for itself that the routine is done.
    if (!parent || !Active(*parent) || parent->inStep || parent->awaited.State() != state) continue;
    parent->awaited = {};
    Step(parent);
  }
}

void Step(const State& state) {
  // This copy owns the state until the call ends, whatever the resumed body lets go of.
  State keep = state;
  state->inStep = true;
  state->frame.resume();
  state->inStep = false;
  if (state->frame.done()) Finish(keep);
}

void StopState(RoutineState& state) {
  if (!Active(state)) return;
  state.stopped = someEnded = true;
  // Only a routine that was begun by being waited for is stopped along with its waiter; one that
  // was started on its own runs on.
  if (state.awaited && state.awaited.State()->owned) StopState(*state.awaited.State());
}

bool Due(RoutineState& state) {
  // A wait can't end in the pass in which it began: a routine that begins to wait in frame 12 is
  // looked at again in frame 13 at the earliest.
  if (state.waitingSince >= Now(state.wait.kind)) return false;
  switch (state.wait.kind) {
    case Wait::kSeconds:
      // The margin absorbs rounding in the clock: with due at 2.0, a time of 1.9999995 is enough.
      return Time::Now() >= state.due - 1e-6;
    case Wait::kUnscaledSeconds:
      return Time::UnscaledNow() >= state.due - 1e-6;
    case Wait::kCondition:
      return !state.wait.keepWaiting();
    case Wait::kRoutine:
      // Finish resumes these, not Run.
      return false;
    default:
      return true;
  }
}

void Schedule(const State& state) {
  // A stopped routine stays listed until the next clean-up, so starting it again before then must
  // not list it twice.
  if (state->scheduled) return;
  state->scheduled = true;
  scheduled.push_back(state);
}

void Begin(const State& state, Component* host, const std::string& name) {
  state->host = Watch(host->GetLife());
  state->name = name;
  state->stopped = false;
  Schedule(state);
  if (state->inStep) return;  // it started itself again: it simply goes on
  // A routine that was stopped while it waited for another starts that one again too.
  if (state->awaited && !state->awaited.State()->done) {
    State awaited = state->awaited.State();
    if (awaited->stopped) Begin(awaited, host, awaited->name);
    // The awaited routine steps this one when it finishes, so it isn't resumed here.
    return;
  }
  Step(state);
}

}  // namespace

Routine Routine::promise_type::get_return_object() {
  auto made = std::make_shared<RoutineState>();
  made->frame = std::coroutine_handle<promise_type>::from_promise(*this);
  // The promise gets no share in the ownership: state and frame would otherwise keep each other
  // alive.
  state = made.get();
  return Routine(std::move(made));
}

// Returning normally lets the coroutine go on to its final suspend point, so Step finishes it and
// its waiters continue as after an ordinary end.
void Routine::promise_type::unhandled_exception() { ReportException(state->host.Target()); }

void Routine::promise_type::Suspend(const Wait& wait) {
  state->wait = wait;
  state->waitingSince = Now(wait.kind);
  if (wait.kind == Wait::kSeconds) state->due = Time::Now() + wait.seconds;
  if (wait.kind == Wait::kUnscaledSeconds) state->due = Time::UnscaledNow() + wait.seconds;
}

// Returning true leaves the waiting routine suspended, false lets it go on at once.
bool Routine::promise_type::RoutineWait::await_suspend(std::coroutine_handle<promise_type> frame) {
  RoutineState& self = *frame.promise().state;
  const std::shared_ptr<RoutineState>& awaited = routine.State();
  auto host = dynamic_cast<Component*>(self.host.Target());
  if (!awaited || awaited->done || !host) {  // nothing to wait for, or over already: one frame
    frame.promise().Suspend(NextFrame());
    return true;
  }
  self.wait.kind = Wait::kRoutine;
  self.awaited = routine;
  awaited->waiters.push_back(self.weak_from_this());
  if (awaited->host.Set()) return true;  // it runs on its own already
  awaited->owned = true;
  Begin(awaited, host, {});
  // If the awaited routine ended within Begin, Finish passed over this one because it is inStep.
  // Returning false continues it without losing a frame.
  if (!awaited->done) return true;
  self.awaited = {};
  return false;
}

bool Routine::Done() const { return state_ && state_->done; }
bool Routine::Running() const { return state_ && state_->scheduled && Active(*state_); }
void Routine::Stop() {
  if (state_) StopState(*state_);
}

Routine Routines::Start(Component& host, Routine routine, const std::string& name) {
  const State& state = routine.State();
  if (!state) return routine;
  if (!host.Owner().IsActive() || host.Destroyed()) {
    Log::Error("A routine can't start, because the object \"" + host.OwnerName() + "\" isn't active.",
               &host.Owner());
    // The caller still gets its handle, but Running() is false for it.
    state->stopped = true;
    return routine;
  }
  if (!state->done) Begin(state, &host, name);
  return routine;
}

void Routines::StopNamed(const Component& host, const std::string& name) {
  for (size_t i = 0; i < scheduled.size(); ++i)
    if (scheduled[i]->name == name && scheduled[i]->host.Target() == &host) StopState(*scheduled[i]);
}

void Routines::StopAll(const Component& host) {
  for (size_t i = 0; i < scheduled.size(); ++i)
    if (scheduled[i]->host.Target() == &host) StopState(*scheduled[i]);
}

bool Routines::IsRunning(const Component& host, const std::string& name) {
  for (const State& s : scheduled)
    if (Active(*s) && s->name == name && s->host.Target() == &host) return true;
  return false;
}

void Routines::Run(Phase phase) {
  ++passes[static_cast<int>(phase)];
  ++running;
  // The count is taken once: routines started during this pass have already had their first step
  // in Begin and wait for a later pass.
  for (size_t i = 0, count = scheduled.size(); i < count; ++i) {
    RoutineState& state = *scheduled[i];
    if (!Active(state) || state.inStep || PhaseOf(state.wait.kind) != static_cast<int>(phase)) continue;
    if (!state.host.Target()) {
      StopState(state);
      continue;
    }
    bool due = false;
    try {
      due = Due(state);
    } catch (...) {  // a condition threw: the routine can't go on
      ReportException(state.host.Target());
      StopState(state);
    }
    // Step gets a copy of the pointer, because the resumed body may start routines and so move the
    // elements of scheduled.
    if (due) Step(State(scheduled[i]));
  }
  if (--running == 0 && std::exchange(someEnded, false))
    std::erase_if(scheduled, [](const State& s) {
      // A routine stopped during its own step is still executing, so it stays listed until a later
      // clean-up.
      if (Active(*s) || s->inStep) return false;
      s->scheduled = false;
      return true;
    });
}

int Routines::Count() {
  int count = 0;
  for (const State& s : scheduled) count += Active(*s);
  return count;
}

void Routines::Clear() {
  for (size_t i = 0; i < scheduled.size(); ++i) StopState(*scheduled[i]);
  std::vector<State>().swap(scheduled);
}

void detail::StartNamedRoutine(Object* host, const char* name, Routine&& routine) {
  auto component = dynamic_cast<Component*>(host);
  if (!component)
    throw std::logic_error(std::string("\"") + name + "\" is a routine, and only components run those.");
  component->StartRoutine(std::move(routine), name);
}

}  // namespace engine
