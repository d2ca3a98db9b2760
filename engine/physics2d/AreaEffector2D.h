#pragma once
// A wind: pushes the bodies that touch the triggers on its object which are marked as used by an effector.
#include "engine/core/Random.h"
#include "engine/physics2d/Collider2D.h"

namespace engine {

class AreaEffector2D : public Component {
 public:
  void Fields(FieldVisitor& f) override;
  void OnEnable() override;
  void OnDisable() override;

  float forceAngle = 0;  // degrees; against the object's rotation unless it is global
  bool useGlobalAngle = false;
  float forceMagnitude = 10;
  float forceVariation = 0;         // each push is stronger by a random share of this
  float drag = 0, angularDrag = 0;  // in the area
  uint32_t colliderMask = ~0u;      // layers that it works on

  // For the world of this library.
  void BeforeStep(float seconds);

 private:
  void Push(b2Body& body, float seconds);
  RandomSource random_{1};
};

}  // namespace engine
