/*
 * Ties the rope's end to the point of the target where it lay at setup, and moves that end each
 * frame before the rope is simulated.
 */
#include "modules/Creakhall/kitchen/vacuum/KitchenHoseRope.h"

#include "engine/core/Fields.h"
#include "engine/core/Time.h"

using namespace engine;

namespace Creakhall {

void KitchenHoseRope::Fields(FieldVisitor& f) {
  rope_.Fields(f);
  f("targetTransform", targetTransform);
}

void KitchenHoseRope::Setup() {
  rope_.Setup();
  localPosition_ = targetTransform->InverseTransformPoint(rope_.End());
}

void KitchenHoseRope::LateTick() {
  rope_.PinEndTo(targetTransform->TransformPoint(localPosition_));
  rope_.Tick(Time::DeltaTime());
}

}  // namespace Creakhall
