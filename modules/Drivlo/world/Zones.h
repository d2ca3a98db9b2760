#pragma once
// What works as long as the car is in it.
#include "engine/core/Fields.h"
#include "engine/physics3d/Contact3D.h"
#include "engine/scene/Component.h"

namespace engine {
class ParticleSystem;
class Rigidbody3D;
}  // namespace engine

namespace Drivlo {

class QVTriggerTrigger : public engine::Component, public engine::ITrigger3DHandler {
 public:
  void OnTriggerEnter(engine::Collider3D& other) final;
  void OnTriggerExit(engine::Collider3D& other) final;

 protected:
  virtual bool Counts(const engine::Collider3D&) const { return true; }  // of the car's colliders
  virtual void DidEnter(int /*count*/) {}
  virtual void doActivate() {}
  virtual void doDeactivate() {}

 private:
  bool IsCounted(const engine::Collider3D& other) const;
  int numColliders = 0;
};

// An arch that sprays the car in its colour, and goes on to the next colour meanwhile.
class QVCarPainter final : public QVTriggerTrigger {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;

 private:
  void doActivate() override;
  void doDeactivate() override;
  void ShowColor();
  engine::Color color{0.24f, 0.61f, 0.91f};
  bool doColorCycling = true, isActive = false;
  float colorCyclingTime = 3;
  engine::Ref<engine::ParticleSystem> sprayParticles;
  std::vector<engine::Ref<engine::SceneObject>> m_Rollers;  // they wear the colour, and turn while it sprays
};

// A puddle of paint: it splashes, and the tyres carry it away.
class QVColorPool final : public QVTriggerTrigger {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_Color", color); }

 private:
  bool Counts(const engine::Collider3D& collider) const override;
  void DidEnter(int count) override;
  void doDeactivate() override;
  engine::Color color;
};

// Lifts the car that stands on it, and drops when it has driven off.
class QVElevate final : public QVTriggerTrigger {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStep() override;

 private:
  void doActivate() override;
  void doDeactivate() override { isActive = false; }
  bool CarStandsOnIt() const;
  engine::Ref<engine::SceneObject> elevatorRigidbody, m_Piston;
  float elevationHeight = 15, height_ = 0, falls_ = 0;
  bool isActive = false;
};

// Ice: the wheels hardly hold.
class QVSkidArea final : public QVTriggerTrigger {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_SkidGrip", skidGrip); }

 private:
  void doActivate() override;
  void doDeactivate() override;
  float skidGrip = 0.12f;  // the share that is left
};

// Carries along whatever lies on it.
class QVConveyorBelt final : public engine::Component, public engine::ITrigger3DHandler {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("m_Speed", speed), f("m_Length", length), f("m_Arrows", m_Arrows);
  }
  void OnTriggerStay(engine::Collider3D& other) override;
  void OnFrame() override;

 private:
  float speed = 14, length = 12, moved_ = 0;
  std::vector<engine::Ref<engine::SceneObject>> m_Arrows;
};

// A cloud that makes way while the world is built.
class QVCloudLift final : public engine::Component {
 public:
  void OnStart() override { basePosition = Owner().Position(); }
  void Lift() { Go(100); }
  void Lower() { Go(0); }

 private:
  void Go(float height);
  engine::Routine Move(float height);
  engine::Vector3 basePosition;
};

}  // namespace Drivlo
