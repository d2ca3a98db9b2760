#pragma once
// The settings of the 3D physics world. What is written reads back, also where the solver has no use for it.
#include "engine/physics2d/PhysicsSettings2D.h"

namespace engine {

struct PhysicsSettings3D {
  Vector3 gravity{0, -9.81f, 0};
  float bounceThreshold = 2, defaultMaxDepenetrationVelocity = 10, sleepThreshold = 0.005f,
        defaultContactOffset = 0.01f, defaultMaxAngularSpeed = 7;
  int defaultSolverIterations = 6, defaultSolverVelocityIterations = 1;
  bool queriesHitBackfaces = false, queriesHitTriggers = true, autoSyncTransforms = false,
       reuseCollisionCallbacks = true;
  SimulationMode simulationMode = SimulationMode::kFixedStep;
  Vector3 clothGravity{0, -9.81f, 0};
  bool clothInterCollisionSettingsToggle = false;
  float clothInterCollisionDistance = 0, clothInterCollisionStiffness = 0;
  LayerCollisions layers;

  static inline PhysicsSettings3D& Current() {
    static PhysicsSettings3D current;
    return current;
  }
};

}  // namespace engine
