/*
 * Runs one timed scale animation at a time for a button. Start picks a mode and notes the clock,
 * and each Step turns the time since then into a share of the mode's duration and, through the
 * mode's curve, into a size. When the share reaches 1, Step hands back the mode that ended and
 * falls to None, where the last size stays. A looping idle offset is worked out beside the size
 * while no mode runs.
 */
#include "toolkit/buttons/ButtonScale.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"

using namespace engine;

namespace Toolkit {

void ButtonScale::Fields(FieldVisitor& f) {
  f("scaleInCurve", scaleInCurve), f("scaleOutCurve", scaleOutCurve), f("appearCurve", appearCurve);
  f("removeCurve", removeCurve), f("removeByPressCurve", removeByPressCurve), f("idlingCurve", idlingCurve);
  f("scaleInDuration", scaleInDuration), f("scaleOutDuration", scaleOutDuration),
      f("maxScaleSize", maxScaleSize);
  f("scaleAppearDuration", scaleAppearDuration), f("scaleRemoveDuration", scaleRemoveDuration);
}

void ButtonScale::Start(UiButtonMode mode) {
  mode_ = mode;
  start_ = Time::Now();
}

float ButtonScale::Duration() const {
  switch (mode_) {
    case UiButtonMode::In:
      return scaleInDuration;
    case UiButtonMode::Out:
      return scaleOutDuration;
    case UiButtonMode::Remove:
      return scaleRemoveDuration;
    case UiButtonMode::Appear:
      return scaleAppearDuration;
    case UiButtonMode::None:
      break;
  }
  return 0;
}

float ButtonScale::Progress() const {
  float duration = Duration();
  // A mode without a duration counts as finished at once, which also avoids dividing by zero.
  return duration > 0 ? std::min(static_cast<float>(Time::Now() - start_) / duration, 1.0f) : 1;
}

float ButtonScale::SizeAt(float t) const {
  switch (mode_) {
    case UiButtonMode::In:
      return 1 + (maxScaleSize - 1) * scaleInCurve(t);
    case UiButtonMode::Out:
      return maxScaleSize + (1 - maxScaleSize) * scaleOutCurve(t);
    case UiButtonMode::Remove:
      return removeByPress ? maxScaleSize * (1 - removeByPressCurve(t)) : 1 - removeCurve(t);
    case UiButtonMode::Appear:
      return appearCurve(t);
    case UiButtonMode::None:
      break;
  }
  return size_;
}

UiButtonMode ButtonScale::Step(bool isPressed, float idleSeconds) {
  float progress = Progress();
  // Taken before the mode is cleared below, so the frame that ends a mode still reads its curve at
  // 1.
  size_ = SizeAt(progress);
  idle_ = 0;
  if (mode_ == UiButtonMode::None && idlingCurve.Duration() > 0) {
    // The remainder keeps the overshoot: on a 2 s curve, 1.9 + 0.2 goes on at 0.1.
    idleTime_ = isPressed ? 0 : std::fmod(idleTime_ + idleSeconds, idlingCurve.Duration());
    idle_ = idlingCurve(idleTime_);
  }
  return progress < 1 ? UiButtonMode::None : std::exchange(mode_, UiButtonMode::None);
}

}  // namespace Toolkit
