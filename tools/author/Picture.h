#pragma once
// A drawn picture as pixels.
#include <string>

#include "engine/core/Math.h"

namespace author {

struct Picture {
  std::string file;              // as the app reads it
  float scale = 1;               // pixels a unit
};

// 100 units of the drawing are one world unit. `scale` is pixels a unit; 0: as sharp as a full screen needs.
Picture DrawSvg(const std::string& path, float scale);

}  // namespace author
