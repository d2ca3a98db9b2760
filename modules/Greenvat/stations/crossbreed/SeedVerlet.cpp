/*
 * Steps a hanging rope through its points and edges. A point's Update takes in whatever moved its
 * object since the last step, adds inertia and gravity, and writes the place back. An edge's
 * Update then shifts the two objects but not their pos, so the pull counts as motion in the next
 * step. Pinned points follow their object, and a released one first swings to origPos on a spring.
 */
#include "modules/Greenvat/stations/crossbreed/SeedVerlet.h"

#include "engine/core/Random.h"

using namespace engine;

namespace Greenvat {

static constexpr float kRopeStep = 0.02f, kGravity = -9.81f;

SeedVerletPoint::SeedVerletPoint(Ref<SceneObject> object, bool isPinned)
    : trans(std::move(object)),
      pos(trans->LocalPosition()),
      origPos(pos),
      oldPos(pos),
      mass(Random::Range(8.0f, 10.0f) * 0.5f),
      pinned(isPinned) {}

void SeedVerletPoint::MoveTo(const Vector3& localPos) {
  trans->SetLocalPosition(localPos);
  // All three are set together, or the next Update would take the jump for speed.
  pos = origPos = oldPos = localPos;
}

void SeedVerletPoint::StopGoingToIdle(float now) {
  if (std::exchange(goingToIdlePos_, false)) stopGoingToIdleTime_ = now;
}

float SeedVerletPoint::OnCancelGoingToIdleDampen(float now) const {
  return SmoothStep(0, 1, Clamp01((now - stopGoingToIdleTime_) / 0.2f));
}

void SeedVerletPoint::Update(float releaseToTarget, float releaseToTargetDamp) {
  const Vector3 local = trans->LocalPosition();
  if (!pinned && prevPinned_) {
    goingToIdlePos_ = true;
    velocity = {};
  }
  if (pinned) {
    pos = local;
  } else if (goingToIdlePos_) {
    velocity = velocity * releaseToTargetDamp + (origPos - local) * (releaseToTarget * kStep);
    pos += velocity * kStep;
    if (Distance(local, origPos) < 0.05f && velocity.SqrLength() < 0.05f) goingToIdlePos_ = false;
  } else {
    // What the edges did to it since goes on.
    pos += (local - oldPos) * 0.9f + Vector3(0, kGravity * mass * kRopeStep * kRopeStep, 0);
    velocity = oldPos - pos;
  }
  if (!pinned) trans->SetLocalPosition(pos);
  oldPos = pos;
  prevPinned_ = pinned;
}

void SeedVerletEdge::Update(SeedVerletPoint& v1, SeedVerletPoint& v2, float now) const {
  const Vector3 way = v2.pos - v1.pos;
  const float length = way.Length();
  if (length <= 0) return;
  // The spring part is nil at origDistance / elasticity: with 1.4 for both that is a length of 1,
  // and closer points are pushed apart.
  const Vector3 pulls = way * ((length * elasticity - origDistance) * stiffness / length) +
                        (v2.velocity - v1.velocity) * friction;
  auto move = [&](const SeedVerletPoint& point, float side) {
    if (point.IsPinned()) return;
    const float share = side * point.OnCancelGoingToIdleDampen(now) * kRopeStep;
    point.trans->SetLocalPosition(point.trans->LocalPosition() + pulls * share);
  };
  move(v1, 1);
  move(v2, -1);
}

}  // namespace Greenvat
