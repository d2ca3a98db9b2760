#include "toolkit/spare/AspectRatioOffset.h"

using namespace engine;

namespace Toolkit {

void AspectRatioOffset::OnStart() {
  startPosition_ = Owner().LocalPosition();
  ScreenFitted::OnStart();
}

void AspectRatioOffset::Fit() {
  Owner().SetLocalPosition(startPosition_ + Vector3(0, offsetCurve(ScreenAspect()), 0));
}

}  // namespace Toolkit
