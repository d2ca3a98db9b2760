#pragma once
// Hangs a 2D body on a finger: softly, so that it swings and bumps into things.
#include "engine/physics2d/Joints2D.h"

namespace Critterdoc {

class FingerSpring {
 public:
  struct Settings {
    engine::Vector2 anchor;
    float dampingRatio = 0.25f, frequency = 2.1f;
  };
  void Hold(engine::Rigidbody2D& body, const engine::Vector3& finger, const Settings& settings);
  void MoveTo(const engine::Vector3& finger);
  void LetGo();

 private:
  engine::Ref<engine::SpringJoint2D> mySpring_;  // made when it is first needed
};

}  // namespace Critterdoc
