/*
 * Registers the locomotive's components in engine::Types. SoundingThing is left out: it is
 * abstract, and only its subclasses can be created.
 */
#include "engine/core/Type.h"
#include "modules/Tracklet/cab/CabInstruments.h"
#include "modules/Tracklet/cab/FirstPersonSpeedLever.h"
#include "modules/Tracklet/cab/HornHandleController.h"

using engine::Types;

namespace Tracklet {

TYPES {
  Types::Add<ThirdPersonHornBlower, FirstPersonSpeedLever, CabinController, HornHandleController,
             SpeedometerController, TeaCupController, TriggerController>();
}

}  // namespace Tracklet
