/*
 * Ties the station's lamp to the plant's controller, which reads the lamp's state and these
 * settings from here on its ticks.
 */
#pragma once
// A plant under the lamp.
#include "modules/Greenvat/stations/WorkStationController.h"
#include "modules/Greenvat/stations/growlight/GrowLightLamp.h"

namespace Greenvat {

class GrowLightController : public WorkStationController {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void SetCurrentPlant(const PlantSaveData& plant) override;
  LampInfo GetLampInfo() const { return lamp->GetLampInfo(); }
  // Angles are in degrees, delays in seconds.
  float maxAvoidBendAngle = 60, minAvoidBendAngle = 10, animationDelay = 1, moveDelay = 1;

 private:
  engine::Ref<GrowLightLamp> lamp;
};

}  // namespace Greenvat
