#pragma once
// Curves, angles and other coordinates.
#include "engine/core/Math.h"

namespace MirelUtils {

struct Polar {
  float Radius = 0, Theta = 0;  // radians
};

struct Spherical {
  float Radius = 0;
  float Theta = 0;  // in the x-y plane, from the x axis
  float Phi = 0;    // from the z axis
};

class MathUtil {
 public:
  using Vector3 = engine::Vector3;
  static Vector3 Bezier(const Vector3& p0, const Vector3& p1, const Vector3& p2, float t);
  static Vector3 Bezier(const Vector3& p0, const Vector3& p1, const Vector3& p2, const Vector3& p3, float t);
  // Not normalised.
  static Vector3 BezierTangent(const Vector3& p0, const Vector3& p1, const Vector3& p2, const Vector3& p3,
                               float t);

  static int RandomSign();  // -1 or 1
  // Degrees; 0 for vectors on one line, also when they point away from each other.
  static float SignedAngle(const Vector3& from, const Vector3& to, const Vector3& positiveAxis = {0, 0, 1});

  static engine::Vector2 PolarToCartesian(const Polar& polar);
  static Polar CartesianToPolar(engine::Vector2 v);
  static Vector3 SphericalToCartesian(const Spherical& s) {
    return SphericalToCartesian(s.Radius, s.Theta, s.Phi);
  }
  static Vector3 SphericalToCartesian(float radius, float theta, float phi);
  static Spherical CartesianToSpherical(const Vector3& v);  // v isn't zero

  static float WrappedAngle(float degrees) { return WrappedPeriodic(degrees, 360); }  // above -180, up to 180
  static float PositiveAngle(float degrees) {
    return WrappedPeriodic(degrees, 360, 180);
  }  // above 0, up to 360
  // Into the one period around `shift`; its upper end belongs to it.
  static float WrappedPeriodic(float t, float period, float shift = 0);

  static constexpr float SQRT_TWO_PI = 2.5066282749176025f;
  static float Gaussian01(float x) { return Gaussian(0, 1, x); }
  static float Gaussian(float mean, float standardDeviation, float x);
};

}  // namespace MirelUtils
