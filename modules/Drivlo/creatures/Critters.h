#pragma once
// Small ones that react to the car: some run away from it, some come along, some only look.
#include "modules/Drivlo/creatures/LivingObject.h"

namespace Drivlo {

// Keeps away, in more of a hurry the nearer the car is.
class QVAvoider final : public QVLivingObject {
 public:
  void Fields(engine::FieldVisitor& f) override;
  bool IsActive() const override { return agentSpeed > 0; }

 private:
  void Think() override;
  float minimumDistance = 10, ignoreDistance = 100, defaultAgentSpeed = 14;
  bool scared_ = false;
};

// Comes to the car and walks with it. When the car is far it goes home.
class QVStalker final : public QVLivingObject {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void doActivate(bool editMode) override;  // it lives where it was put
  bool IsActive() const override { return agentSpeed > 0; }

 private:
  void Think() override;
  float slowdownDistance = 100, minimumDistance = 10, ignoreDistance = 30, defaultAgentSpeed = 16;
  engine::Vector3 homePosition;
};

// Turns to the car, wherever it is.
class QVLookAtScript final : public engine::Component {
 public:
  void OnFrame() override;
};

}  // namespace Drivlo
