#pragma once
// What the car sets off by driving over it or through it.
#include <vector>

#include "engine/core/Fields.h"
#include "engine/physics3d/Contact3D.h"
#include "engine/scene/Component.h"

namespace Drivlo {

class QVCarTriggeredBehaviour : public engine::Component, public engine::ITrigger3DHandler {
 public:
  void OnTriggerEnter(engine::Collider3D& other) final;

 protected:
  QVCarTriggeredBehaviour(float pause) : pause_(pause) {}
  virtual void doActivate() = 0;

 private:
  float pause_;  // seconds until it can be set off again
  double lastEnterTime = -100;
};

// Adds speed the way the car is going, and a layer to the music.
class QVSpeedBoost final : public QVCarTriggeredBehaviour {
 public:
  QVSpeedBoost() : QVCarTriggeredBehaviour(1) {}
  void Fields(engine::FieldVisitor& f) override { f("m_BoostStrength", boostStrength); }

 private:
  void doActivate() override;
  engine::Routine BoostSound();
  float boostStrength = 20;
};

// A gate that gives the car wings.
class QVWingActivator final : public QVCarTriggeredBehaviour {
 public:
  QVWingActivator() : QVCarTriggeredBehaviour(0.5f) {}

 private:
  void doActivate() override;
};

// A tile that sounds its note, lights up and fades.
class QVToneEmitter final : public QVCarTriggeredBehaviour {
 public:
  QVToneEmitter() : QVCarTriggeredBehaviour(0.35f) {}
  void Fields(engine::FieldVisitor& f) override { f("m_Pitch", pitch); }
  void OnFrame() override;

 private:
  void doActivate() override;
  float pitch = 1, light_ = 0;
};

// A gate that celebrates, unless it has fallen over.
class QVDriveThroughGoal final : public QVCarTriggeredBehaviour {
 public:
  QVDriveThroughGoal() : QVCarTriggeredBehaviour(4) {}

 private:
  void doActivate() override;
};

// Beep, beep, go.
class QVDriveNearStartGate final : public QVCarTriggeredBehaviour {
 public:
  QVDriveNearStartGate() : QVCarTriggeredBehaviour(6) {}
  void Fields(engine::FieldVisitor& f) override { f("m_Lamps", m_Lamps), f("m_DelayTime", delayTime); }
  void OnStart() override { Light(0); }

 private:
  void doActivate() override;
  engine::Routine CountDown();
  void Light(size_t lamps);
  std::vector<engine::Ref<engine::SceneObject>> m_Lamps;
  float delayTime = 0.7f;
};

// Takes the spin out of a car that leaves a ramp.
class QVRampHelper final : public engine::Component, public engine::ITrigger3DHandler {
 public:
  void OnTriggerExit(engine::Collider3D& other) override;
};

}  // namespace Drivlo
