/*
 * Sets the z angle to a sine of a running timer and leaves x and y as they are.
 */
#include "toolkit/motion/BopAnimation.h"

#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/scene/SceneObject.h"

using namespace engine;

namespace Toolkit {

// Random, so that several don't rock in step.
void BopAnimation::OnStart() { timer_ = Random::Range(0.0f, kPi); }
void BopAnimation::OnFrame() {
  timer_ += Time::DeltaTime() * speed;
  const Vector3 angles = Owner().LocalEulerAngles();
  Owner().SetLocalEulerAngles({angles.x, angles.y, bopAmount * std::sin(timer_)});
}

}  // namespace Toolkit
