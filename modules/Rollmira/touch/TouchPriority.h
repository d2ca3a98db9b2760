#pragma once
// Who sees a finger first. Whoever takes it marks it as used for those below.
#include <limits>

namespace Rollmira {

struct STTouchPriority {
  static constexpr int MAX = std::numeric_limits<int>::max(), GUI = MAX - 1, ACCESSORY = 3, SUPER_STATION = 2,
                       FOOD = 1, STATION = 0, TOOL = -2, MIN = std::numeric_limits<int>::min();
};

}  // namespace Rollmira
