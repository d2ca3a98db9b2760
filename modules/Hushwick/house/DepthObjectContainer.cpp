#include "modules/Hushwick/house/DepthObjectContainer.h"

#include "engine/core/Fields.h"

namespace Hushwick {

void DepthObjectContainer::Fields(engine::FieldVisitor& f) {
  f("boxName", boxName), f("groundedObject", options_.groundedObject),
      f("collisionThickness", options_.collisionThickness);
  f("NeverBehindTags", options_.NeverBehindTags), f("forceDepthValue", forceDepthValue),
      f("forceDepth", forceDepth);
  f("transparent", options_.transparent), f("hiddenInFront", options_.hiddenInFront);
}

void DepthObjectContainer::OnEnable() {
  CBArea* area = GetCBArea(boxName);
  depthHandler_ = forceDepth ? std::make_unique<DepthHandler>(&Owner(), area, options_, forceDepthValue)
                             : std::make_unique<DepthHandler>(&Owner(), area, options_);
}

}  // namespace Hushwick
