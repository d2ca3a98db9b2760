/*
 * Turns vectors and rotations into Bullet's types and back, part by part, and tells whether they
 * are finite.
 */
#pragma once
// The solver's values and ours.
#include <btBulletDynamicsCommon.h>

#include "engine/core/Math.h"

namespace engine {

inline btVector3 ToSolver(const Vector3& v) { return {v.x, v.y, v.z}; }
inline btQuaternion ToSolver(const Quaternion& q) { return {q.x, q.y, q.z, q.w}; }
inline Vector3 FromSolver(const btVector3& v) { return {v.x(), v.y(), v.z()}; }
inline Quaternion FromSolver(const btQuaternion& q) { return {q.x(), q.y(), q.z(), q.w()}; }
inline bool IsFinite(const Vector3& v) {
  return std::isfinite(v.x) && std::isfinite(v.y) && std::isfinite(v.z);
}
// One sum tests all four parts: NaN and infinity carry through it.
inline bool IsFinite(const Quaternion& q) { return std::isfinite(q.x + q.y + q.z + q.w); }

}  // namespace engine
