/*
 * Keeps the values from the start and computes each fit from them, so repeated fits don't add up.
 */
#include "toolkit/spare/AspectRatioOffset.h"

#include <cmath>

#include "engine/ui/RectTransform.h"

using namespace engine;

namespace Toolkit {

void AspectRatioOffset::OnStart() {
  startPosition_ = Owner().LocalPosition();
  ScreenFitted::OnStart();
}

void AspectRatioOffset::Fit() {
  Owner().SetLocalPosition(startPosition_ + Vector3(0, offsetCurve(ScreenAspect()), 0));
}

void AnchorAddon::OnStart() {
  const RectTransform& rect = *Get<RectTransform>();
  min_ = rect.AnchorMin();
  max_ = rect.AnchorMax();
  ScreenFitted::OnStart();
}

void AnchorAddon::Fit() {
  auto corrected = [](Vector2 anchor) {
    // At width / height 2, an anchor at 0.9 belongs to side 1 and becomes 1 - 0.1 / 2 = 0.95.
    const float side = std::round(anchor.x * 2) / 2;
    return Vector2(side + (anchor.x - side) / ScreenAspect(), anchor.y);
  };
  Get<RectTransform>()->SetAnchors(corrected(min_), corrected(max_));
}

}  // namespace Toolkit
