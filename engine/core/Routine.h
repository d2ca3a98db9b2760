#pragma once
// Routines: functions that run over many frames. They belong to a component and end with its object.
//
//   Routine Ghost::Hide(float seconds) {
//     Fade(0);
//     co_await Seconds(seconds);
//     co_await FlyHome();            // another routine; costs no frame when it ends in its first step
//   }
//   ...
//   StartRoutine(Hide(2));           // runs to its first wait before the call returns
//
// Take arguments by value, and use no capturing lambda as a routine: both are gone at the first wait.
#include <coroutine>
#include <cstdint>
#include <memory>
#include <string>

#include "engine/core/Event.h"

namespace engine {

class Component;
class SceneObject;
struct RoutineState;

// What a routine waits for.
struct Wait {
  enum Kind : uint8_t { kNone, kFrame, kSeconds, kUnscaledSeconds, kEndOfFrame, kStep, kCondition, kRoutine };
  Kind kind = kFrame;
  double seconds = 0;
  Delegate<bool()> keepWaiting;  // condition: goes on once this is false

  bool await_ready() const { return kind == kCondition && !keepWaiting(); }
  template <class Promise>
  void await_suspend(std::coroutine_handle<Promise> frame) const {
    frame.promise().Suspend(*this);
  }
  void await_resume() const {}
};

inline Wait NextFrame() { return {}; }
inline Wait Seconds(float seconds) { return {Wait::kSeconds, seconds, {}}; }
inline Wait UnscaledSeconds(float seconds) { return {Wait::kUnscaledSeconds, seconds, {}}; }
inline Wait EndOfFrame() { return {Wait::kEndOfFrame, 0, {}}; }
inline Wait NextStep() { return {Wait::kStep, 0, {}}; }
// Both ask at once, then once a frame.
template <class F>
Wait While(F condition) {
  return {Wait::kCondition, 0, Delegate<bool()>(std::move(condition))};
}
template <class F>
Wait Until(F condition) {
  return While([condition]() mutable { return !condition(); });
}

// Something that a routine can wait for: `co_await request;` goes on in the first frame in which
// KeepWaiting() gives false. It is asked once a frame and may do work when asked.
class Waitable {
 public:
  virtual ~Waitable() = default;
  virtual bool KeepWaiting() = 0;
};

class Routine {
 public:
  struct promise_type;

  Routine() = default;
  bool Done() const;     // ran to its end, or ended by an exception
  bool Running() const;  // started, neither done nor stopped
  void Stop();           // for good, or until it is started again: then it goes on where it was
  explicit operator bool() const { return state_ != nullptr; }
  bool operator==(const Routine& o) const { return state_ == o.state_; }
  const std::shared_ptr<RoutineState>& State() const { return state_; }

 private:
  explicit Routine(std::shared_ptr<RoutineState> state) : state_(std::move(state)) {}
  std::shared_ptr<RoutineState> state_;
};

struct Routine::promise_type {
  RoutineState* state = nullptr;

  Routine get_return_object();
  std::suspend_always initial_suspend() const { return {}; }
  std::suspend_always final_suspend() const noexcept { return {}; }
  void return_void() const {}
  void unhandled_exception();
  void Suspend(const Wait& wait);

  struct RoutineWait {
    Routine routine;
    bool await_ready() const { return false; }
    bool await_suspend(std::coroutine_handle<promise_type> frame);
    void await_resume() const {}
  };

  Wait await_transform(Wait wait) { return wait; }
  RoutineWait await_transform(Routine routine) { return {std::move(routine)}; }
  Wait await_transform(Waitable& waitable) {
    return While([&waitable] { return waitable.KeepWaiting(); });
  }
  template <class T>
  requires std::is_base_of_v<Waitable, T> Wait await_transform(std::shared_ptr<T> waitable) {
    return {Wait::kCondition, 0, [waitable] { return waitable && waitable->KeepWaiting(); }};
  }
};

// Runs all routines. The frame loop calls Run; everybody else uses Component::StartRoutine and its siblings.
class Routines {
 public:
  enum class Phase : uint8_t { kFrame, kStep, kEndOfFrame };
  static Routine Start(Component& host, Routine routine, const std::string& name = {});
  static void StopNamed(const Component& host, const std::string& name);
  static void StopAll(const Component& host);
  static bool IsRunning(const Component& host, const std::string& name);
  static void Run(Phase phase);
  static int Count();
  static void Clear();
};

}  // namespace engine
