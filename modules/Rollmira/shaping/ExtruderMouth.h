#pragma once
// The nozzle: it turns with the twist and swells with the girth, on springs. For another shape it draws back
// and returns with another hole; under load it bulges.
#include "engine/render/Renderer.h"
#include "modules/Rollmira/shaping/ExtruderPart.h"
#include "toolkit/motion/Spring.h"

namespace Rollmira::MachineParts {

class Mouth final : public ShapeMachineSubComponent {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void OnShapeChanged() override;
  void OnStationUpdate() override;
  Quaternion HoleRotation() const {  // upright while nothing is twisted
    return rotationGroup->Rotation() * Quaternion::AngleAxis(90, {0, 0, 1});
  }
  Place extrusionPivot;  // where food comes out

 private:
  void Turn();
  void Widen();
  void Push();
  Vector3 ReactToShape();
  Vector3 ReactToLoad();
  void ShowShape();
  float nozzleMinScale = 0.75f, nozzleMaxScale = 1.3f;
  Toolkit::SpringFeel nozzleScale{1000, 300, 20}, nozzleScaleY{1000, 300, 5}, nozzleOffset{500, 30, 1},
      nozzleTwist{1000, 30, 12};
  Place rotationGroup, translationGroup, scaleGroup, nozzleTransform, screwTransform;
  engine::Ref<engine::MeshRenderer> shapeNozzle;  // the hole
  Quaternion startRotation_;
  Vector3 startScale_, nozzleStartPosition_, screwStartScale_, startPosition_, shapeNozzleStartScale_;
  Toolkit::Spring scale_, depth_, offset_, twist_;
  Reaction retract_, appear_, load_, release_;
  Vector3 shapeChangeScale_, shapeAppearScale_, loadScale_;
  float scaleTarget_ = 1, holeRetracted_ = 1, holeAppeared_ = 1;
};

}  // namespace Rollmira::MachineParts
