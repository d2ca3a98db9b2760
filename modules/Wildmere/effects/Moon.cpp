/*
 * Sets the moon on its circle from the time of day and hides it while it is low.
 */
#include "modules/Wildmere/effects/Moon.h"

#include "engine/render/Material.h"
#include "modules/Wildmere/light/LightController.h"

using namespace engine;

namespace Wildmere {

void Moon::UpdateHolder(const Vector3& p) {
  const LightController& lc = *LightController::Instance();
  Holder->SetPosition(p);
  const float angle = (lc.NormalizedDayTime - lc.MidNightTimeNormalized) * 2 * kPi,
              y = mid + 20 + 30 * std::cos(angle);
  // At midnight the height is -115 + 20 + 30 = -65. Half a day later it is -125, below the limit,
  // and the moon is hidden.
  Owner().SetLocalPosition({225 * std::sin(angle), y, 225 * std::cos(angle)});
  rend_->SetEnabled(y >= mid);
  rend_->OwnMaterial().SetFloat("_YLimit", p.y + mid + 10);
  Owner().Rotate({0, RotSpeed, 0}, true);
}

}  // namespace Wildmere
