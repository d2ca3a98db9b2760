/*
 * Leads a view from stop to stop. Tick adds up the time for the current stop, first the way and
 * then the stay; Position turns the same time into a place without changing it.
 */
#include "modules/Greenvat/flat/lab/TutorialManager.h"

using namespace engine;

namespace Greenvat::Flat {

static constexpr float kWay = 0.5f, kStay = 0.3f;

float TutorialManager::Position() const {
  if (!IsPlayingTutorial()) return stops_.empty() ? 0 : stops_.back();
  return Lerp(next_ ? stops_[next_ - 1] : 0, stops_[next_], SmoothStep(0, 1, time_ / kWay));
}

std::optional<size_t> TutorialManager::Tick(float seconds) {
  if (!IsPlayingTutorial()) return std::nullopt;
  const bool wasThere = time_ >= kWay;
  time_ += seconds;
  const size_t stop = next_;
  if (time_ > kWay + kStay) {
    ++next_;
    time_ = 0;
  }
  return !wasThere && time_ >= kWay ? std::optional(stop) : std::nullopt;
}

}  // namespace Greenvat::Flat
