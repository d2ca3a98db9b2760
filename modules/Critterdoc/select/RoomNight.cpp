/*
 * Darkens the waiting rooms by an amount that Set is given, from 0 for day to 1 for night. Set
 * switches the night things, and OnLateFrame blends a copy of the view's light and adds the lamps.
 */
#include "modules/Critterdoc/select/RoomNight.h"

#include <cmath>

#include "engine/scene/World.h"

using namespace engine;

namespace Critterdoc {

void RoomNight::Set(float night) {
  amount_ = night;
  for (SceneObject* room : Owner().Children())
    if (Ref<SceneObject> things = room->FindChild("Night")) things->SetActive(night > 0);
  // OnLateFrame does nothing at 0, so the day light has to be put back here.
  if (Ref<Toolkit::RoomView> view = World::FindFirst<Toolkit::RoomView>()) view->light.Apply();
}

void RoomNight::OnLateFrame() {
  Ref<Toolkit::RoomView> view = World::FindFirst<Toolkit::RoomView>();
  if (amount_ == 0 || !view) return;
  Toolkit::RoomLight light = view->light;
  light.ambient = Lerp(light.ambient, night_.ambient, amount_);
  light.key = Lerp(light.key, night_.key, amount_);
  light.fill = Lerp(light.fill, night_.fill, amount_);
  light.sky = Lerp(light.sky, night_.sky, amount_);
  light.dim = Lerp(light.dim, night_.dim, amount_);
  constexpr float kSeen = 12;  // four rooms
  for (SceneObject* room : Owner().Children()) {
    Vector3 place = room->Position();
    if (std::abs(place.x) >= kSeen || !room->FindChild("Night")) continue;
    // Rooms without night things were passed over; the others get a lamp that brightens with the
    // amount, at 0.25 with a quarter of its colour.
    light.lamps.push_back({place + lamp_.at, lamp_.reach, lamp_.color * amount_});
  }
  light.Apply();
}

}  // namespace Critterdoc
