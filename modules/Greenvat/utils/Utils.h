#pragma once
// Sums that the plants, the camera and the hose share.
#include "toolkit/motion/SoftClamp.h"

namespace Greenvat::Utils {

using Toolkit::SoftClamp;
using Toolkit::SoftClampPositional;
// From one range to another, also outside of it.
inline float Remap(float value, float from, float to, float newFrom, float newTo) {
  return newFrom + (value - from) / (to - from) * (newTo - newFrom);
}

}  // namespace Greenvat::Utils
