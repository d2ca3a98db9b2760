/*
 * Declares the records that carry engine settings: two for physics, one for time, and one with the
 * names of layers and tags. The physics records get their layer bits from a common base. Members
 * are plain data, so changing one does nothing to the engine until Push is called, while Pull
 * overwrites the members with the engine's values. TagManager has neither and only hands out its
 * lists.
 */
#pragma once
// The engine settings that a module was authored with. They are in force while it runs.
#include <string>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/physics3d/PhysicsSettings3D.h"
#include "engine/scene/Asset.h"

namespace VornaletApp {

// Which layers collide: bit max(a, b) of row min(a, b).
class LayerCollisionMatrix {
 public:
  // The order of the two layers makes no difference. Both methods throw std::out_of_range for a
  // layer outside 0 to 31.
  void IgnoreLayerCollision(int layer1, int layer2, bool ignore);
  bool GetIgnoreLayerCollision(int layer1, int layer2) const;

 protected:
  // Steps of the derived records' Push and Pull, which supply the layers of their own physics
  // engine.
  void PushLayers(engine::LayerCollisions& layers) const;
  void PullLayers(const engine::LayerCollisions& layers);
  // 32 rows of 0 mean that no pair collides. A new record that is pushed before it is filled
  // therefore makes the engine ignore collisions between all layers.
  std::vector<int> m_LayerCollisionMatrix = std::vector<int>(32);
};

class DynamicsManager : public engine::Asset, public LayerCollisionMatrix {
 public:
  static engine::Ref<DynamicsManager>& DefaultDynamicsManager();
  static void CreateDefaultDynamicsManager();  // what the engine has now, unless it was done before
  void Fields(engine::FieldVisitor& f) override;
  void Push() const;
  void Pull();

  engine::Vector3 m_Gravity;
  // These initial values last only until a Pull or a visitor replaces them. A default record is
  // pulled as soon as it is made.
  float m_BounceThreshold = 0, m_DefaultMaxDepenetrationVelocity = 10, m_SleepThreshold = 0,
        m_DefaultContactOffset = 0;
  int m_DefaultSolverIterations = 6, m_DefaultSolverVelocityIterations = 1;
  bool m_QueriesHitBackfaces = false, m_QueriesHitTriggers = false;
  engine::SimulationMode m_SimulationMode = engine::SimulationMode::kFrame;
  bool m_AutoSyncTransforms = false, m_ReuseCollisionCallbacks = true;
  engine::Vector3 m_ClothGravity{0, -9.81f, 0};
  float m_DefaultMaxAngularSpeed = 7;
  bool m_ClothInterCollisionSettingsToggle = false;
  float m_ClothInterCollisionDistance = 0, m_ClothInterCollisionStiffness = 0;
};

class Physics2DSettings : public engine::Asset, public LayerCollisionMatrix {
 public:
  static engine::Ref<Physics2DSettings>& DefaultPhysics2DSettings();
  // Fills the default once, by a Pull from the engine; later calls leave it as it is.
  static void CreateDefaultPhysics2DSettings();
  void Fields(engine::FieldVisitor& f) override;
  void Push() const;
  void Pull();

  engine::Vector2 m_Gravity;
  int m_VelocityIterations = 0, m_PositionIterations = 0;
  float m_VelocityThreshold = 0, m_MaxLinearCorrection = 0, m_MaxAngularCorrection = 0,
        m_MaxTranslationSpeed = 0, m_MaxRotationSpeed = 0, m_BaumgarteScale = 0,
        m_BaumgarteTimeOfImpactScale = 0, m_TimeToSleep = 0, m_LinearSleepTolerance = 0,
        m_AngularSleepTolerance = 0, m_DefaultContactOffset = 0.01f;
  engine::SimulationMode m_SimulationMode = engine::SimulationMode::kFixedStep;
  bool m_QueriesHitTriggers = false, m_QueriesStartInColliders = false, m_CallbacksOnDisable = true,
       m_ReuseCollisionCallbacks = true, m_AutoSyncTransforms = false;
};

class TimeManager : public engine::Asset {
 public:
  static engine::Ref<TimeManager>& DefaultTimeManager();
  static void CreateDefaultTimeManager();
  void Fields(engine::FieldVisitor& f) override;
  void Push() const;
  void Pull();

  // A record that was never filled in doesn't stop the clocks.
  float m_FixedTimestep = 0.02f, m_MaximumAllowedTimestep = 0.3333333f, m_TimeScale = 1,
        m_MaximumParticleTimestep = 0.03f;
};

// The names that a module gave the layers, by number.
class TagManager : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override { f("layers", layers), f("tags", tags); }
  // Both getters return references into the record, so they must not outlive it.
  const std::vector<std::string>& Layers() const { return layers; }
  const std::vector<std::string>& Tags() const { return tags; }

 private:
  std::vector<std::string> layers, tags;
};

}  // namespace VornaletApp
