#pragma once
// A hose by itself: links along a spline, and a lump that runs through them when somebody asks for it.
#include "toolkit/loop/MasterBehaviour.h"
#include "toolkit/ropes/LinkChain.h"

namespace Rollmira {

class FoodShaperHose final : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void AnimateBulge() { bulge_.Animate(bulgeAnimationCurve); }  // not while one runs

 private:
  engine::Ref<engine::SceneObject> hosePivot;  // its only child is the link that is copied
  engine::Ref<Toolkit::RudizazevaSpline> path;
  engine::Curve bulgeAnimationCurve = engine::Curve::Linear(0, 1);
  float segmentLength = 0.1f, bulgeSizeFactor = 1;
  Toolkit::LinkChain chain_;
  Toolkit::HoseBulge bulge_;
};

}  // namespace Rollmira
