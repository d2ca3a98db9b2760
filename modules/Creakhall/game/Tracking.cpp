/*
 * Keeps the counts of one visit in visit_ from OnEnterRoom() to OnExitRoom(), which turns them
 * into text pairs that replace the parameters of the event before.
 */
#include "modules/Creakhall/game/Tracking.h"

#include <cmath>

#include "engine/core/Time.h"

namespace Creakhall {

Tracking::Visit Tracking::visit_;

static double ClockSeconds() { return static_cast<double>(engine::Clock::UtcMilliseconds()) / 1000; }
static std::string Whole(double seconds) { return std::to_string(std::lrint(seconds)); }

// The first value of a name counts. Nobody asks for the event's own name.
void Tracking::SendEvent(const std::string& /*eventName*/, const Pairs& pairs) {
  parameters_.clear();
  parameters_.insert(pairs.begin(), pairs.end());
}

void Tracking::Turns::SwitchTo(int next) {
  const double now = ClockSeconds();
  // An index gets its time only when it is left. On 0 at second 10, on 1 at 14, back on 0 at 20
  // and off at 23 gives 7 for index 0 and 6 for index 1.
  if (current >= 0) seconds[current] += now - since;
  current = next;
  since = now;
}

void Tracking::Turns::AddTo(Pairs& pairs, const std::string& what) const {
  for (const auto& [index, time] : seconds)
    pairs.emplace_back(what + " " + std::to_string(index + 1) + " Duration", Whole(time));
}

void Tracking::OnEnterRoom(const std::string& levelName) {
  visit_ = {.levelName = levelName, .enterTime = ClockSeconds()};
  visit_.screens.SwitchTo(0);
  SendEvent("User Enters Room", {{"Location Name", levelName}});
}

void Tracking::OnExitRoom() {
  // Closes the running turns first; otherwise the last screen and track would lack their latest
  // stretch.
  visit_.screens.SwitchTo(-1);
  visit_.tracks.SwitchTo(-1);
  Pairs pairs{{"Location Name", visit_.levelName}, {"Duration", Whole(ClockSeconds() - visit_.enterTime)}};
  // A single screen would say little more than the duration of the visit.
  if (visit_.screens.seconds.size() > 1) visit_.screens.AddTo(pairs, "Screen");
  visit_.tracks.AddTo(pairs, "Track");
  if (visit_.monsterWokeUp) pairs.emplace_back("Monster Wakes Up", "1");
  for (const auto& [feature, touches] : visit_.featureTouches)
    pairs.emplace_back(feature, std::to_string(touches));
  SendEvent("User Exists Room", pairs);
}

}  // namespace Creakhall
