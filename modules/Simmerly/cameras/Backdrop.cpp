/*
 * Ties the deep room to the flat kitchen. Its camera takes the view's current pose and shifts
 * along its own axes as the kitchen camera moves, places are carried across through viewport
 * coordinates, and twins copy flat things every late frame.
 */
#include "modules/Simmerly/cameras/Backdrop.h"

#include "modules/Simmerly/cameras/GameCamera.h"

using namespace engine;

namespace Simmerly {

void Backdrop::Follow(Vector2 moved, float nearness) {
  Toolkit::RoomCamera now = view->CameraNow();
  eye->Owner().SetLocalPosition(now.position + Quaternion::Euler(now.rotation) * Vector3(moved));
  eye->fieldOfView = now.fieldOfView * nearness;
}

Vector2 Backdrop::InKitchen(const Vector3& place) const {
  Ref<Camera> kitchen = Camera::Main();
  if (!kitchen) return place.XY();  // about to be left
  Vector3 seen = eye->WorldToViewport(place);
  return kitchen->ViewportToWorld({seen.x, seen.y, 10}).XY();
}

void BackdropTwin::OnLateFrame() {
  Vector3 flat = of->LocalPosition();
  // The flat y becomes depth, and growth becomes height: at scale 1.5 the twin rises by half of
  // rise.
  Owner().SetLocalPosition(place_ + Vector3(flat.x, rise * (of->LocalScale().x - 1), flat.y));
  Vector3 turn = of->LocalEulerAngles();
  Owner().SetLocalEulerAngles({turn.x, -turn.z, turn.y});
}

}  // namespace Simmerly
