#pragma once
// The settings of the 2D physics world. What is written reads back, also where the solver has no use for it.
#include <array>
#include <cstdint>
#include <utility>

#include "engine/core/Math.h"

namespace engine {

// Which of the 32 layers pass through each other. Symmetric.
class LayerCollisions {
 public:
  bool Ignored(int a, int b) const { return ignored_.at(a) >> b & 1; }
  void SetIgnored(int a, int b, bool ignored) {
    for (auto [row, bit] : {std::pair(a, b), std::pair(b, a)})
      ignored_.at(row) = ignored ? ignored_[row] | 1u << bit : ignored_[row] & ~(1u << bit);
    ++version_;
  }
  uint32_t Version() const { return version_; }  // grows with each change

 private:
  std::array<uint32_t, 32> ignored_{};
  uint32_t version_ = 0;
};

enum class SimulationMode { kFixedStep = 0, kFrame = 1, kByHand = 2 };

struct PhysicsSettings2D {
  Vector2 gravity{0, -9.81f};
  int velocityIterations = 8, positionIterations = 3;
  float velocityThreshold = 1, maxLinearCorrection = 0.2f, maxAngularCorrection = 8,
        maxTranslationSpeed = 100, maxRotationSpeed = 360, baumgarteScale = 0.2f,
        baumgarteTimeOfImpactScale = 0.75f, timeToSleep = 0.5f, linearSleepTolerance = 0.01f,
        angularSleepTolerance = 2, defaultContactOffset = 0.01f;
  SimulationMode simulationMode = SimulationMode::kFixedStep;
  bool queriesHitTriggers = true, queriesStartInColliders = true, callbacksOnDisable = true,
       reuseCollisionCallbacks = true, autoSyncTransforms = false;
  LayerCollisions layers;

  static inline PhysicsSettings2D& Current() {
    static PhysicsSettings2D current;
    return current;
  }
};

}  // namespace engine
