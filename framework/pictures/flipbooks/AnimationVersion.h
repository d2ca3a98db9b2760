#pragma once
// What tells two builds of an animation apart: local time since the year 1, in milliseconds.
#include "engine/core/Time.h"

namespace MirelMesh {

inline long long VersionStamp() {
  constexpr long long kYear1To1970 = 62135596800000;
  long long now = engine::Clock::UtcMilliseconds();
  return kYear1To1970 + now + engine::Clock::UtcOffsetMinutes(now) * 60000LL;
}

}  // namespace MirelMesh
