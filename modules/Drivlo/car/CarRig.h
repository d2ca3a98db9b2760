#pragma once
// What a car is made of besides its controller.
#include "engine/core/Fields.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace engine {
class Rigidbody3D;
}

namespace Drivlo {

class CarController;

// Two wheels beside each other.
struct AxleInfo {
  engine::Ref<engine::SceneObject> leftWheel, rightWheel;
  bool motor = false, steering = false;
  void Fields(engine::FieldVisitor& f) {
    f("leftWheel", leftWheel), f("rightWheel", rightWheel), f("motor", motor), f("steering", steering);
  }
};

// On the part that has the body's paint. Gives it a picture for dots: its top in the middle, its sides beside
// that.
class CarFrame final : public engine::Component {
 public:
  void OnCreate() override;
};
// Marks what belongs to a car.
class QVCarCollider final : public engine::Component {};

// Who drives: derived classes tell the controller what to do.
class CarExternalInput : public engine::Component {
 public:
  void OnStart() override;

 protected:
  engine::Ref<CarController> m_CarControl;
};

// Keeps the car from rolling over.
class CarAntiRollForward final : public engine::Component {
 public:
  void OnStart() override;
  void OnStep() override;

 private:
  engine::Ref<engine::Rigidbody3D> rb_;
};

}  // namespace Drivlo
