#include "engine/animation/ClipTime.h"

#include <algorithm>
#include <cmath>

namespace engine {

static bool Repeats(ClipWrap wrap) { return wrap == ClipWrap::kLoop || wrap == ClipWrap::kPingPong; }

float ClipTimeAt(double time, float length, ClipWrap wrap) {
  if (length <= 0 || !Repeats(wrap)) return static_cast<float>(std::clamp<double>(time, 0, length));
  double lap = std::floor(time / length), into = time - lap * length;
  bool back = wrap == ClipWrap::kPingPong && std::fmod(std::abs(lap), 2) == 1;
  return Clamp(static_cast<float>(back ? length - into : into), 0.0f, length);
}

// What is passed belongs to the frame that starts on it; at a lap's far end, to the frame that arrives there.
static bool Passes(double place, bool atFarEnd, double from, double to) {
  if (from < to) return atFarEnd ? from < place && place <= to : from <= place && place < to;
  return atFarEnd ? to <= place && place < from : to < place && place <= from;
}

void FindEvents(const AnimationClip& clip, double from, double to, ClipWrap wrap,
                std::vector<const ClipEvent*>& found) {
  const std::vector<ClipEvent>& events = clip.Events();
  if (events.empty() || from == to) return;
  const double length = clip.Length();
  const bool forwards = from < to;
  int64_t first = 0, last = 0;
  if (Repeats(wrap) && length > 0) {
    // A lap more at both sides, as the division may round. Whoever passes hundreds of laps in a frame hears
    // the last.
    first = static_cast<int64_t>(std::floor(from / length)) - (forwards ? 1 : -1);
    last = static_cast<int64_t>(std::floor(to / length)) + (forwards ? 1 : -1);
    first = forwards ? std::max(first, last - 100) : std::min(first, last + 100);
  }
  for (int64_t lap = first; forwards ? lap <= last : lap >= last; lap += forwards ? 1 : -1) {
    const bool turned = wrap == ClipWrap::kPingPong && lap % 2 != 0;
    for (size_t i = 0; i < events.size(); ++i) {
      const ClipEvent& event = events[forwards != turned ? i : events.size() - 1 - i];
      bool atStart = event.time <= 0, atEnd = event.time >= length && !atStart;
      if (turned && (atStart || atEnd)) continue;  // the turning points belong to the laps that go forwards
      double place = lap * length + (turned ? length - event.time : event.time);
      if (event.time <= length && Passes(place, forwards ? atEnd : atStart, from, to))
        found.push_back(&event);
    }
  }
}

}  // namespace engine
