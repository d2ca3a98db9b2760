#include "modules/Creakhall/kitchen/vacuum/KitchenHoseRope.h"

#include "engine/core/Fields.h"
#include "engine/core/Time.h"

using namespace engine;

namespace Creakhall {

void KitchenHoseRope::Fields(FieldVisitor& f) {
  rope.Fields(f);
  f("targetTransform", targetTransform);
}

void KitchenHoseRope::Setup() {
  rope.Setup();
  localPosition_ = targetTransform->InverseTransformPoint(rope.End());
}

void KitchenHoseRope::LateTick() {
  rope.PinEndTo(targetTransform->TransformPoint(localPosition_));
  rope.Tick(Time::DeltaTime());
}

}  // namespace Creakhall
