#pragma once
// How the house's glides go: fast at first, and to a rest.
#include <algorithm>

#include "engine/core/Time.h"
#include "framework/base/curves/Easing.h"

namespace Hushwick {

// The share of the way that is done, 0 to 1, of a glide that began then.
inline float EaseOutSince(double begun, float seconds) {
  double passed = seconds > 0 ? std::min(1.0, (engine::Time::Now() - begun) / seconds) : 1;
  return MirelEasing::Cubic::EaseOut(0, 1, static_cast<float>(passed));
}

struct Bezier {
  static engine::Vector3 Bezier3D(const engine::Vector3& start, const engine::Vector3& startControl,
                                  const engine::Vector3& endControl, const engine::Vector3& end, float t) {
    const float u = 1 - t;
    return start * (u * u * u) + startControl * (3 * u * u * t) + endControl * (3 * u * t * t) +
           end * (t * t * t);
  }
};

}  // namespace Hushwick
