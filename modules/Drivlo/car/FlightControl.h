#pragma once
// The car's wings. Armed by a gate, they spread when the car leaves the ground soon after; then it sinks
// slowly, and turns to the finger's side. On the ground they fold.
#include "engine/core/Fields.h"
#include "engine/scene/Component.h"

namespace Drivlo {

class QVFlightControl final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStep() override;
  void OnFrame() override;
  void OnDisable() override { StopFlight(); }  // the editor lifts the car out
  void activateWings();
  void StopFlight();

 private:
  void BrakeAtCeiling();
  void Spread();
  void Glide();

  engine::Ref<engine::SceneObject> m_LeftWing, m_RightWing, m_Wind;
  float maxFallSpeed = -0.7f, spread_ = 0;
  bool hasWings = false, wingsAreOut = false;
  double lastWingActivationTime = 0;
};

}  // namespace Drivlo
