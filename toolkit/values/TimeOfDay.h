#pragma once
// What a clock on the wall shows.
#include "engine/core/Time.h"

namespace Toolkit {

// Seconds since midnight, where the device is.
inline int SecondOfDay() {
  constexpr int64_t kDay = 24 * 60 * 60;
  const int64_t now = engine::Clock::UtcMilliseconds(),
                local = now / 1000 + engine::Clock::UtcOffsetMinutes(now) * 60;
  return static_cast<int>((local % kDay + kDay) % kDay);
}

}  // namespace Toolkit
