/*
 * On each late frame moves its object to the canvas point's x and y and keeps its own z.
 */
#include "framework/parents/spare/ProductPromoCanvasUIFollower.h"

using namespace engine;

namespace MirelProductPromo {

void ProductPromoCanvasUIFollower::OnLateFrame() {
  if (!m_CanvasUIPointRectTransform) return;
  Vector3 point = m_CanvasUIPointRectTransform->Owner().Position();
  Owner().SetPosition({point.x, point.y, Owner().Position().z});
}

}  // namespace MirelProductPromo
