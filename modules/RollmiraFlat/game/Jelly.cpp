/*
 * Gives the shared motions: a damped spring, easing that doesn't depend on the frame rate, and a
 * stretch.
 */
#include "modules/RollmiraFlat/game/Jelly.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"

using namespace engine;

namespace RollmiraFlat {

float Jelly::Step(float stiffness, float damping) {
  // After a long frame a full step could make the spring overshoot and grow, so it is capped.
  float step = std::min(Time::DeltaTime(), 1 / 30.f);
  speed -= (stiffness * value + damping * speed) * step;
  return value += speed * step;
}

float Share(float speed) { return 1 - std::exp(-speed * Time::DeltaTime()); }

void Squash(SceneObject& object, float size, float squash) {
  // The limit keeps both scales between 0.6 and 1.4 times the size.
  squash = Clamp(squash, -0.4f, 0.4f);
  object.SetLocalScale({size * (1 + squash), size * (1 - squash), 1});
}

}  // namespace RollmiraFlat
