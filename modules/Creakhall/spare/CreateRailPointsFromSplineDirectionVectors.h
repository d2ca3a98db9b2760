#pragma once
// Gives the rail above it a view for each direction that hangs on a spline.
#include "modules/Creakhall/player/Rail.h"

namespace Creakhall {

class CreateRailPointsFromSplineDirectionVectors : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("spline", spline), f("directionVectors", directionVectors);
  }
  void OnCreate() override;

 private:
  engine::Ref<Toolkit::RudizazevaSpline> spline;  // none: nothing happens
  engine::Ref<Toolkit::SplineExtensionDirectionVector> directionVectors;
};

}  // namespace Creakhall
