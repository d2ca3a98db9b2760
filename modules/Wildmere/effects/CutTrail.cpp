/*
 * Draws the trail two units above the cut and switches it off when the blade rests.
 */
#include "modules/Wildmere/effects/CutTrail.h"

#include "engine/core/Time.h"

using namespace engine;

namespace Wildmere {

void CutTrail::GoTo(const Vector3& mapPos) {
  const Vector3 target = mapPos + Vector3(0, 2, 0);
  // Smaller steps do not renew the time either, so a blade held still loses its trail after 0.4
  // seconds.
  if (Distance(lastPos_, target) < 0.4f) return;
  Owner().SetPosition(target);
  lastPos_ = target;
  trail_->SetEnabled(true);
  lastGoto_ = Time::Now();
}

void CutTrail::OnFrame() {
  if (Time::Now() - lastGoto_ > 0.4) trail_->SetEnabled(false);
}

}  // namespace Wildmere
