/*
 * Keeps calls that are owed later in one list, each tied to an owner through a Watch, and makes
 * them in Run once they are due. An entry without a live owner is dead; Cancel and a finished
 * one-time call mark it so, and Run erases such entries at its end.
 */
#include "engine/scene/Timers.h"

#include <algorithm>
#include <vector>

#include "engine/core/Time.h"

namespace engine {

namespace {
struct Timer {
  Watch owner;
  double due;
  float repeat;
  Action action;
  std::string name;
  int64_t askedIn;  // a call is never made in the frame that asked for it
};
std::vector<Timer> timers;

bool Matches(const Timer& timer, const Object& owner, const std::string& name) {
  return timer.owner.Target() == &owner && (name.empty() || timer.name == name);
}
}  // namespace

void Timers::Add(const Object& owner, float seconds, Action action, const std::string& name, float repeat) {
  timers.push_back(
      {Watch(owner.GetLife()), Time::Now() + seconds, repeat, std::move(action), name, Time::FrameCount()});
}

void Timers::Cancel(const Object& owner, const std::string& name) {
  for (Timer& timer : timers)
    if (Matches(timer, owner, name)) timer.owner = {};
}

bool Timers::IsPending(const Object& owner, const std::string& name) {
  return std::any_of(timers.begin(), timers.end(), [&](const Timer& t) { return Matches(t, owner, name); });
}

void Timers::Run() {
  // Timers added by an action lie beyond `count` and wait for the next Run.
  for (size_t i = 0, count = timers.size(); i < count; ++i) {
    // Two calls of one repeating timer may fall due in one frame.
    while (timers[i].owner.Target() && Time::Now() >= timers[i].due - 1e-6 &&
           timers[i].askedIn != Time::FrameCount()) {
      // Copied, since the action may add timers and so move the vector's entries.
      Action action = timers[i].action;
      Object* owner = timers[i].owner.Target();
      // Counts from the old due time: due 1.0, repeat 0.5 and now 1.6 give calls for 1.0 and 1.5,
      // then due is 2.0.
      if (timers[i].repeat > 0)
        timers[i].due += timers[i].repeat;
      else
        timers[i].owner = {};
      try {
        action();
      } catch (...) {
        ReportException(owner);
      }
    }
  }
  std::erase_if(timers, [](const Timer& t) { return !t.owner.Target(); });
}

void Timers::Reset() { std::vector<Timer>().swap(timers); }

}  // namespace engine
