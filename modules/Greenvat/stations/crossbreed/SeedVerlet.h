#pragma once
// A rope of points and the edges between them, which are solved one after the other, once a step. Points know
// where they belong: who was let go swings back there before the rope has it again.
#include "engine/scene/SceneObject.h"

namespace Greenvat {

struct SeedVerletPoint {
  using Vector3 = engine::Vector3;
  static constexpr float kStep = 1 / 60.0f;  // the springs are tuned to this
  explicit SeedVerletPoint(engine::Ref<engine::SceneObject> object, bool isPinned = false);
  void Update(float releaseToTarget, float releaseToTargetDamp);
  void MoveTo(const Vector3& localPos);
  void StopGoingToIdle(float now);
  float OnCancelGoingToIdleDampen(float now) const;  // 0 to 1: how much the rope has it again
  bool IsPinned() const { return pinned || goingToIdlePos_; }

  engine::Ref<engine::SceneObject> trans;
  Vector3 pos, origPos, oldPos, velocity;
  float mass;
  bool pinned = false;

 private:
  bool prevPinned_ = false, goingToIdlePos_ = false;
  float stopGoingToIdleTime_ = -100;
};

struct SeedVerletEdge {
  float origDistance = 0;
  float stiffness = 14, friction = 0.8f, elasticity = 1.4f;
  void Update(SeedVerletPoint& v1, SeedVerletPoint& v2, float now) const;
};

}  // namespace Greenvat
