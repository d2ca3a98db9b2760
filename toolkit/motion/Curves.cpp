/*
 * Finds a value on a curve by sampling, and a curve in a table by its name.
 */
#include "toolkit/motion/Curves.h"

#include "engine/core/Log.h"

using namespace engine;

namespace Toolkit {

bool AnimationCurveExtensions::FindFirstTimeOfValue(const Curve& curve, float value, float& time,
                                                    float tolerance, int steps) {
  for (int i = 0; i < steps; ++i) {
    // With 100 steps over 2 s it tries 0, 0.02 and so on up to 1.98, not the end itself.
    time = curve.Duration() / static_cast<float>(steps) * static_cast<float>(i);
    if (std::abs(curve(time) - value) < tolerance) return true;
  }
  time = 0;
  return false;
}

const Vector3AnimationCurve& CurveTable::operator[](std::string_view name) const {
  // Static, because the caller gets a reference.
  static const Vector3AnimationCurve none;
  for (const Named& curve : curves)
    if (curve.name == name) return curve;
  Log::Error("No curve is called " + std::string(name) + ".", this);
  return none;
}

}  // namespace Toolkit
