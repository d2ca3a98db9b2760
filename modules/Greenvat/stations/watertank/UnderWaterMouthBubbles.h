/*
 * Lets bubbles rise from the plant's mouth while it is under the surface, and counts how long that
 * has lasted to make them stronger.
 */
#pragma once
// Who is below the surface breathes out, more and more.
#include "modules/Greenvat/stations/watertank/WaterTankController.h"

namespace Greenvat {

class UnderWaterMouthBubbles {
 public:
  static constexpr float TIME_TO_MAX_BUBBLES = 42;
  void Tick(const CharacterPlant& plant, float seconds) {
    const WaterTankController& station = WaterTankController::Station();
    const engine::Vector3 mouth = plant.MouthPosition();
    const bool isBelow = station.Tank().waterLevelPosition.y > mouth.y;
    // This is a share and not seconds: 21 seconds below give 0.5. One tick above the surface
    // starts it over.
    underWaterTime_ = isBelow ? engine::MoveTowards(underWaterTime_, 1, seconds / TIME_TO_MAX_BUBBLES) : 0;
    if (isBelow)
      WaterTankController::Particles().mouthBubbleParticles.Emit(mouth + engine::Vector3(0, 0, -1), {},
                                                                 underWaterTime_);
  }

 private:
  float underWaterTime_ = 0;
};

}  // namespace Greenvat
