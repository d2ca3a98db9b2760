/*
 * Registers the components of all stations with the engine's type list, controllers and small
 * scene parts alike. Station and StationSlider are missing from it, as they serve only as bases
 * here; StationSlider couldn't be created anyway, since its Click is pure virtual.
 */
#include "engine/core/Type.h"
#include "modules/Periodo/stations/BurnerController.h"
#include "modules/Periodo/stations/FrezzerController.h"
#include "modules/Periodo/stations/MixerController.h"
#include "modules/Periodo/stations/OscillatorController.h"
#include "modules/Periodo/stations/SpinnerController.h"
#include "modules/Periodo/stations/Station.h"

using engine::Types;

namespace Periodo {

TYPES {
  Types::Add<BlobMagnet, BurnFlame, BurnSlider, BurnerController, Cable, FreezeSnap, FrezzRope, FrezzRopeTop,
             FrezzMeter, FrezzNozzle, FrezzerController, Frost, LiquidController, MixerBigTestTube,
             MixerBlobMagnet, MixerController, MixerTap, MixerTestTube, OscillatorAntenna, OscillatorBall,
             OscillatorBlot, OscillatorController, OscillatorMicLid, OscillatorSlider, RopeSegment,
             SmallSpinWheel, SpinEffect, SpinSparkSounds, SpinStrap, SpinWheel, SpinnerController,
             SpinnerSplat>();
}

}  // namespace Periodo
