#pragma once
// Assets that lost their last reference. They go at the end of the frame, unless somebody took them up again.
#include <vector>

#include "engine/core/Object.h"

namespace engine {

struct UnusedAssets {
  static void Add(Life* life);
  static void Free();
  // Never freed: assets may still be let go while the program ends.
  static inline std::vector<Life*>& waiting = *new std::vector<Life*>;
};

}  // namespace engine
