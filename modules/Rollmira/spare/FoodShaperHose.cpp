/*
 * Lays links along a spline at setup, then updates the chain before the lump on each tick, so that
 * the lump is worked out from links already up to date.
 */
#include "modules/Rollmira/spare/FoodShaperHose.h"

#include "engine/core/Time.h"

using namespace engine;

namespace Rollmira {

void FoodShaperHose::Fields(FieldVisitor& f) {
  f("hosePivot", hosePivot), f("path", path), f("bulgeAnimationCurve", bulgeAnimationCurve);
  f("segmentLength", segmentLength), f("bulgeSizeFactor", bulgeSizeFactor);
}

void FoodShaperHose::Setup() {
  chain_.AddAlong(*path, *hosePivot, segmentLength);
  bulge_.Use(*hosePivot->Parent());
  bulge_.Scale(bulgeSizeFactor);
}

void FoodShaperHose::Tick() {
  chain_.Update();
  bulge_.Tick(chain_, Time::DeltaTime());
}

}  // namespace Rollmira
