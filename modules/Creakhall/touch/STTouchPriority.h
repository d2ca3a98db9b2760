#pragma once
// Who is asked first when a finger comes down, the greatest first.
#include <limits>

namespace Creakhall {

struct STTouchPriority {
  static constexpr int MAX = std::numeric_limits<int>::max(), MIN = std::numeric_limits<int>::min();
  static constexpr int GUI = MAX - 1, CORRIDOR_DOOR = 10, CORRIDOR_OBJECT_HIGHPRIO = 9, CORRIDOR_OBJECT = 8,
                       LEVEL_LOADER = 7, LAB_CONTAINERS = 7, MONSTER = 4, PLAYER = 3, ROOM_SIDESCROLL = 2,
                       TOP_FLOOR_MONSTER = 0;
};

// For those whose content chooses it. None: they take no touches.
enum class STTouchPriorityEnum {
  None = -1,
  Prio0,
  Prio1,
  Prio2,
  Prio3,
  Prio4,
  Prio5,
  Prio6,
  Prio7,
  Prio8,
  Prio9,
  Prio10,
  Prio11
};

}  // namespace Creakhall
