#pragma once
// The machine wobbles in answer to its mouth, to another shape, to food that falls on it, and to its work.
#include "modules/Rollmira/shaping/ExtruderPart.h"

namespace Rollmira::MachineParts {

class Body final : public ShapeMachineSubComponent {
 public:
  void Fields(engine::FieldVisitor& f) override { f("bodyGroup", bodyGroup); }
  void Setup() override;
  void OnShapeChanged() override;
  void OnCollision(const engine::Contact2D& contact) override;
  void OnStationUpdate() override;
  // In every frame in which the mouth changes; how fast it does, -1 to 1.
  void ReactToScale(float velocity) { scale_.Detect(velocity); }
  void ReactToTwist(float velocity) { twist_.Detect(velocity); }

 private:
  // Goes on in whole rounds as long as something changes.
  struct Wobble {
    const char *timeCurve, *offsetCurve, *rotationCurve;
    Reaction reaction;
    bool isDetected = false, isReacting = false;
    float target = 0, speed = 0;
    void Detect(float velocity) {
      isDetected = true;
      target = velocity;
    }
  };
  void Add(const Vector3& offset, const Vector3& degrees);
  void Answer(Wobble& wobble);
  void AnswerShape();
  void AnswerImpact();
  void AnswerLoad();
  Place bodyGroup;
  Vector3 home_, offset_;
  Quaternion homeRotation_, rotation_;
  Wobble scale_{"bodyDueToScaleChangeTimeCurve", "bodyOffsetDueToScaleChangeCurve",
                "bodyRotationDueToScaleChangeCurve"},
      twist_{"bodyDueToTwistChangeTimeCurve", "bodyOffsetDueToTwistChangeCurve",
             "bodyRotationDueToTwistChangeCurve"};
  Reaction retract_, appear_, impact_, load_, release_;
  Vector3 changeOffset_, changeRotation_, appearOffset_, appearRotation_, loadOffset_, loadRotation_;
  float impactFactor_ = 0, loadStrength_ = 0;
};

}  // namespace Rollmira::MachineParts
