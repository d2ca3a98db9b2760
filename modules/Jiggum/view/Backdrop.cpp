/*
 * Fits the scenery to the view: far layers shift and repeat with it, and the wall fills it up to a
 * fixed height.
 */
#include "modules/Jiggum/view/Backdrop.h"

#include "engine/scene/SceneObject.h"

using namespace engine;

namespace Jiggum {

void FarAway::Fit(const Rect& view, float zoom) {
  // Zoom counts half: 2 gives a scale of 1.5.
  const float scale = 1 + 0.5f * (zoom - 1);
  const Vector2 at = view.Center();
  Vector2 place = at * m_GoesAlong + m_Offset * scale;
  // The copy that is nearest to the middle of the view.
  if (m_Period > 0) place.x = at.x - std::remainder(at.x - place.x, m_Period * scale);
  Owner().SetPosition({place.x, place.y, Owner().Position().z});
  Owner().SetLocalScale(scale);
}

void BackWall::Fit(const Rect& view, float) {
  // A view from 0 to 10 with m_Top at 6 gives a height of 6; one wholly above m_Top gives 0.
  const float top = std::min(view.YMax(), m_Top), height = std::max(top - view.y, 0.0f);
  Owner().SetPosition({view.Center().x, top - height / 2, Owner().Position().z});
  Owner().SetLocalScale({view.width, height, 1});
}

}  // namespace Jiggum
