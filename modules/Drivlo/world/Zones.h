#pragma once
// What works as long as the car is in it.
#include "modules/Drivlo/world/Triggers.h"

namespace Drivlo {

// Lifts the car that stands on it, and drops when it has driven off.
class QVElevate final : public QVCarTriggeredBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStep() override;
  void OnLateFrame() override;
  void doActivate(bool editMode) override;
  void doDeactivate(bool) override { isActive_ = false; }

 private:
  bool CarStandsOnIt() const;
  engine::Ref<engine::SceneObject> elevatorRigidbody, m_Piston;
  float elevationHeight = 15, height_ = 0, falls_ = 0;
  bool isActive_ = false;
};

// A gate that gives the car wings.
class QVWingActivator final : public QVCarTriggeredBehaviour {
 public:
  void doActivate(bool editMode) override;
};

// Ice: the wheels hardly hold.
class QVSkidArea final : public QVCarTriggeredBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_SkidGrip", skidGrip); }
  void OnStart() override;
  void doActivate(bool editMode) override;
  void doDeactivate(bool editMode) override;

 private:
  float skidGrip = 0.12f, skidOriginalGrip_ = 1;  // shares of the car's grip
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

}  // namespace Drivlo
