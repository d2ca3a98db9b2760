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
  Types::Add<BlobMagnet>("Periodo.BlobMagnet");
  Types::Add<BurnFlame>("Periodo.BurnFlame");
  Types::Add<BurnSlider>("Periodo.BurnSlider");
  Types::Add<BurnerController>("Periodo.BurnerController");
  Types::Add<FreezeSnap>("Periodo.FreezeSnap");
  Types::Add<FrezzRope>("Periodo.FrezzRope");
  Types::Add<FrezzRopeTop>("Periodo.FrezzRopeTop");
  Types::Add<FrezzMeter>("Periodo.FrezzMeter");
  Types::Add<FrezzNozzle>("Periodo.FrezzNozzle");
  Types::Add<FrezzerController>("Periodo.FrezzerController");
  Types::Add<Frost>("Periodo.Frost");
  Types::Add<LiquidController>("Periodo.LiquidController");
  Types::Add<MixerBigTestTube>("Periodo.MixerBigTestTube");
  Types::Add<MixerBlobMagnet>("Periodo.MixerBlobMagnet");
  Types::Add<MixerController>("Periodo.MixerController");
  Types::Add<MixerTap>("Periodo.MixerTap");
  Types::Add<MixerTestTube>("Periodo.MixerTestTube");
  Types::Add<OscillatorAntenna>("Periodo.OscillatorAntenna");
  Types::Add<OscillatorBall>("Periodo.OscillatorBall");
  Types::Add<OscillatorBlot>("Periodo.OscillatorBlot");
  Types::Add<OscillatorController>("Periodo.OscillatorController");
  Types::Add<OscillatorMicLid>("Periodo.OscillatorMicLid");
  Types::Add<OscillatorSlider>("Periodo.OscillatorSlider");
  Types::Add<RopeSegment>("Periodo.RopeSegment");
  Types::Add<SmallSpinWheel>("Periodo.SmallSpinWheel");
  Types::Add<SpinEffect>("Periodo.SpinEffect");
  Types::Add<SpinSparkSounds>("Periodo.SpinSparkSounds");
  Types::Add<SpinStrap>("Periodo.SpinStrap");
  Types::Add<SpinWheel>("Periodo.SpinWheel");
  Types::Add<SpinnerController>("Periodo.SpinnerController");
  Types::Add<SpinnerSplat>("Periodo.SpinnerSplat");
}

}  // namespace Periodo
