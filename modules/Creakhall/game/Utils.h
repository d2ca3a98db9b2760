#pragma once
// Small sums that the rooms share.
#include <cmath>

#include "engine/device/Screen.h"
#include "toolkit/motion/SoftClamp.h"
#include "toolkit/touch/STTouch.h"
#include "toolkit/values/Sums.h"

namespace Creakhall::Utils {

using engine::Vector2;
using engine::Vector3;
using Toolkit::ComputeNotePitch;
using Toolkit::DistanceToRay;
using Toolkit::Range;
using Toolkit::Remap;
using Toolkit::ShuffleArray;
using Toolkit::SoftClampPositional;

inline float RemapClamped(float value, Vector2 from, Vector2 to) {
  return engine::Clamp(Remap(value, from, to), to.x, to.y);
}

// Over the ground.
inline float XZDistance(const Vector3& a, const Vector3& b) { return std::hypot(a.x - b.x, a.z - b.z); }

// Pixels in shares of the screen.
inline Vector2 ScreenShare(Vector2 pixels) {
  return {pixels.x / static_cast<float>(engine::Screen::Width()),
          pixels.y / static_cast<float>(engine::Screen::Height())};
}

}  // namespace Creakhall::Utils
