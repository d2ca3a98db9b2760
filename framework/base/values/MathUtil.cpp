#include "framework/base/values/MathUtil.h"

#include "engine/core/Random.h"

using namespace engine;

namespace MirelUtils {

Vector3 MathUtil::Bezier(const Vector3& p0, const Vector3& p1, const Vector3& p2, float t) {
  float u = 1 - t;
  return u * u * p0 + 2 * u * t * p1 + t * t * p2;
}

Vector3 MathUtil::Bezier(const Vector3& p0, const Vector3& p1, const Vector3& p2, const Vector3& p3,
                         float t) {
  float u = 1 - t;
  return u * u * u * p0 + 3 * u * u * t * p1 + 3 * u * t * t * p2 + t * t * t * p3;
}

Vector3 MathUtil::BezierTangent(const Vector3& p0, const Vector3& p1, const Vector3& p2, const Vector3& p3,
                                float t) {
  float u = 1 - t;
  return 3 * u * u * (p1 - p0) + 6 * u * t * (p2 - p1) + 3 * t * t * (p3 - p2);
}

int MathUtil::RandomSign() { return Random::Range(0, 2) == 0 ? 1 : -1; }

float MathUtil::SignedAngle(const Vector3& from, const Vector3& to, const Vector3& positiveAxis) {
  Vector3 cross = Cross(from, to);
  return cross.SqrLength() == 0 ? 0 : Angle(from, to) * Sign(Dot(positiveAxis, cross));
}

Vector2 MathUtil::PolarToCartesian(const Polar& polar) {
  return {polar.Radius * std::cos(polar.Theta), polar.Radius * std::sin(polar.Theta)};
}

Polar MathUtil::CartesianToPolar(Vector2 v) { return {v.Length(), std::atan2(v.y, v.x)}; }

Vector3 MathUtil::SphericalToCartesian(float radius, float theta, float phi) {
  float flat = radius * std::sin(phi);
  return {flat * std::cos(theta), flat * std::sin(theta), radius * std::cos(phi)};
}

Spherical MathUtil::CartesianToSpherical(const Vector3& v) {
  float length = v.Length();
  return {length, std::atan2(v.y, v.x), std::acos(v.z / length)};
}

float MathUtil::WrappedPeriodic(float t, float period, float shift) {
  period = std::fabs(period);
  float wrapped = std::fmod(t - shift, period);
  if (wrapped <= -period / 2) wrapped += period;
  if (wrapped > period / 2) wrapped -= period;
  return wrapped + shift + 0.0f;  // never -0
}

float MathUtil::Gaussian(float mean, float standardDeviation, float x) {
  float z = (x - mean) / standardDeviation;
  return std::exp(-z * z / 2) / SQRT_TWO_PI / standardDeviation;
}

}  // namespace MirelUtils
