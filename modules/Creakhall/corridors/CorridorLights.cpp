/*
 * Each late frame, sorts the lamps by their distance from the camera along x and applies the
 * nearest four as the room's light.
 */
#include "modules/Creakhall/corridors/CorridorLights.h"

using namespace engine;

namespace Creakhall {

void CorridorLights::OnLateFrame() {
  static constexpr size_t kAtOnce = 4;
  const float camera = view->cam->Owner().Position().x;
  auto far = [camera](const Toolkit::RoomLight::Lamp& lamp) { return std::abs(lamp.at.x - camera); };
  std::ranges::sort(lamps, {}, far);
  Toolkit::RoomLight light = view->light;
  light.lamps.assign(lamps.begin(), lamps.begin() + static_cast<long>(std::min(kAtOnce, lamps.size())));
  if (lamps.size() > kAtOnce) {
    const float next = far(lamps[kAtOnce]);  // whoever is as far as this one is dark
    // With the fifth lamp 10 away, one at 8 shines at half, (10 - 8) / 4, and one at 6 or nearer
    // in full.
    for (Toolkit::RoomLight::Lamp& lamp : light.lamps)
      lamp.color = lamp.color * Clamp01((next - far(lamp)) / 4);
  }
  light.Apply();
}

}  // namespace Creakhall
