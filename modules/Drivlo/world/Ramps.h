#pragma once
// What helps the car along.
#include "modules/Drivlo/world/Triggers.h"

namespace Drivlo {

// Adds speed the way the car is going, and a layer to the music.
class QVSpeedBoost final : public QVTriggeredObjectBehaviour, public engine::ITrigger3DHandler {
 public:
  static constexpr float boostDelay = 1;  // seconds until a pad works again
  void Fields(engine::FieldVisitor& f) override { f("m_BoostStrength", boostStrength); }
  void OnStart() override;
  void OnTriggerEnter(engine::Collider3D& other) override;

 private:
  void boostObject(engine::SceneObject& object) const;
  engine::Routine BoostSound();
  float boostStrength = 20;
  double lastBoostTime_ = 0;
};

// Takes the spin out of a car that leaves a ramp.
class QVRampHelper final : public QVTriggeredObjectBehaviour, public engine::ITrigger3DHandler {
 public:
  static constexpr float boostDelay = 1;
  void OnStart() override;
  void OnTriggerExit(engine::Collider3D& other) override;

 private:
  static void boostObject(engine::SceneObject& object);
  double lastBoostTime_ = 0;
};

}  // namespace Drivlo
