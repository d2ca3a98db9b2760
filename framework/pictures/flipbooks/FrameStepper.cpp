/*
 * Turns elapsed seconds into whole frames and carries the remainder over to the next call.
 */
#include "framework/pictures/flipbooks/FrameStepper.h"

#include <algorithm>
#include <cmath>

namespace MirelMesh {

void FrameStepper::Advance(float seconds, float framesPerSecond, int way) {
  float elapsed = ElapsedTime + seconds, count = std::floor(elapsed * framesPerSecond);
  if (!(framesPerSecond > 0) || !std::isfinite(count)) {
    ElapsedTime = 0;
    return;
  }
  // 0.05 s at 30 frames a second is 1.5 frames: one is stepped, about 0.0167 s stays.
  ElapsedTime = elapsed - count / framesPerSecond;
  constexpr float kMost = 1e6f;  // a whole number that fits
  Step(static_cast<int>(std::min(count, kMost)), way);
}

void FrameStepper::Step(int count, int way) {
  for (; count > 0; --count) {
    if (IsAtEnd(way)) {
      // Set before Stop, so that whoever Stop tells can see that the end was reached.
      IsComplete = true;
      Stop();
      return;
    }
    Turn(way);
  }
}

}  // namespace MirelMesh
