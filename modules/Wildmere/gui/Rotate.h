/*
 * A component that adds a small turn about Axis to its object's local rotation in each late frame.
 */
#pragma once
// Turns all the time.
#include "engine/core/Fields.h"
#include "engine/core/Time.h"
#include "engine/scene/Component.h"

namespace Wildmere {

class Rotate final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("Velocity", Velocity), f("Axis", Axis); }
  // The step follows the frame time: 90 degrees a second gives 1.8 in 0.02 seconds.
  void OnLateFrame() override {
    Owner().SetLocalRotation(Owner().LocalRotation() *
                             engine::Quaternion::AngleAxis(Velocity * engine::Time::DeltaTime(), Axis));
  }

 private:
  float Velocity = 0;  // degrees a second
  engine::Vector3 Axis{0, 0, 1};
};

}  // namespace Wildmere
