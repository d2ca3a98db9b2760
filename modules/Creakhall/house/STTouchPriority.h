#pragma once
// Who is asked first when a finger comes down, the greatest first.
#include <limits>
#include <span>

#include "engine/core/Fields.h"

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
inline std::span<const engine::EnumName> EnumNames(STTouchPriorityEnum) {
  static constexpr engine::EnumName names[] = {
      {"None", -1}, {"Prio0", 0}, {"Prio1", 1}, {"Prio2", 2}, {"Prio3", 3},   {"Prio4", 4},  {"Prio5", 5},
      {"Prio6", 6}, {"Prio7", 7}, {"Prio8", 8}, {"Prio9", 9}, {"Prio10", 10}, {"Prio11", 11}};
  return names;
}

}  // namespace Creakhall
