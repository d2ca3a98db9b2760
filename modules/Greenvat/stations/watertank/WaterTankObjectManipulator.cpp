/*
 * Lets a finger pull a floating body through a spring joint. ShouldReceiveTouch stores its choice
 * in rigidbody_, and ReceiveTouch uses it unchecked, so it must follow a successful choice.
 * FixedTick then moves the joint's own body after the finger until the touch ends.
 */
#include "modules/Greenvat/stations/watertank/WaterTankObjectManipulator.h"

#include <limits>

#include "engine/core/Time.h"
#include "modules/Greenvat/room/CollisionManager.h"

using namespace engine;

namespace Greenvat {

static constexpr float kReach = 1.3f, kSpring = 5, kFollows = 20;

void WaterTankObjectManipulator::Fields(FieldVisitor& f) {
  f("springJoint", springJoint), f("waterObjects", waterObjects);
}

bool WaterTankObjectManipulator::ShouldReceiveTouch(const Toolkit::STTouch& touch) {
  if (panState_) return false;
  rigidbody_ = {};
  // Shrinks with each closer body, so the one nearest to the touch ray wins, and none beyond
  // kReach is taken.
  float nearest = kReach;
  for (const Ref<Rigidbody3D>& object : waterObjects) {
    const float distance = Toolkit::DistanceToRay(object->WorldCenterOfMass(), touch.ToRay());
    if (distance >= nearest) continue;
    nearest = distance;
    rigidbody_ = object;
  }
  return static_cast<bool>(rigidbody_);
}

void WaterTankObjectManipulator::ReceiveTouch(Toolkit::STTouch& touch) {
  panState_.Take(touch, [](const Toolkit::STTouch& t) { return t.ScreenPositionAtDepthOnPlane(0); });
  springJoint->Owner().SetPosition(rigidbody_->Position());
  springJoint->SetConnectedBody(rigidbody_);
  // Heavier bodies get a weaker spring: mass 1 gives 4, and from mass 5 on it is 0.
  springJoint->SetSpring(kSpring * (1 - Clamp01(rigidbody_->Mass() / kSpring)));
  rigidbody_->WakeUp();
}

void WaterTankObjectManipulator::FixedTick() {
  if (!panState_) return;
  if (panState_->IsEnded()) {
    springJoint->SetConnectedBody({});
    return panState_.Release();
  }
  Vector3 target = panState_->CurrentTransformedPosition;
  CollisionManager::Instance()->ClampPositionToWalls(target, {});
  Rigidbody3D& finger = *springJoint->Body();
  // At steps of 0.02 seconds the joint covers 0.4 of the remaining way each time.
  finger.MovePosition(Lerp(finger.Position(), target, Clamp01(kFollows * Time::FixedDeltaTime())));
}

}  // namespace Greenvat
