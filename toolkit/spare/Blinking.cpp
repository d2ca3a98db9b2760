/*
 * Counts down to the next blink, keeps the eyes nearly shut for 0.12 seconds below zero, then
 * draws a new wait.
 */
#include "toolkit/spare/Blinking.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"

using namespace engine;

namespace Toolkit {

void Blinking::OnFrame() {
  static constexpr float kSeconds = 0.12f;
  left_ -= Time::DeltaTime();
  if (left_ < -kSeconds) left_ = Random::Range(interval.x, interval.y);
  for (const Ref<SceneObject>& eye : eyes) eye->SetLocalScale({1, left_ < 0 ? 0.12f : 1, 1});
}

}  // namespace Toolkit
