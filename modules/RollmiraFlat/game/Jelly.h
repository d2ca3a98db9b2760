#pragma once
// A soft thing: pushed, it wobbles until it rests.
#include "engine/scene/SceneObject.h"

namespace RollmiraFlat {

struct Jelly {
  float value = 0, speed = 0;
  void Push(float strength) { speed += strength; }
  float Step(float stiffness = 260, float damping = 9);  // the value after this frame
};

// How far something that eases at `speed` comes in this frame.
float Share(float speed);
// Wider and flatter, or with a squash below 0 the other way.
void Squash(engine::SceneObject& object, float size, float squash);

}  // namespace RollmiraFlat
