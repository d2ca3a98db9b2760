#include "engine/core/Type.h"
#include "modules/Periodo/effects/BlobEffectLoader.h"
#include "modules/Periodo/effects/BlobElectricity.h"
#include "modules/Periodo/effects/BlobShake.h"
#include "modules/Periodo/effects/BlobSplat.h"
#include "modules/Periodo/effects/BlobWeather.h"
#include "modules/Periodo/effects/DropShadow.h"
#include "modules/Periodo/effects/MiniBlob.h"

using engine::Types;

namespace Periodo {

TYPES {
  Types::Add<BlobCameraShake>("Periodo.BlobCameraShake");
  Types::Add<BlobEffectLoader>("Periodo.BlobEffectLoader");
  Types::Add<BlobElectricity>("Periodo.BlobElectricity");
  Types::Add<BlobLightning>("Periodo.BlobLightning");
  Types::Add<BlobRain>("Periodo.BlobRain");
  Types::Add<BlobShadow>("Periodo.BlobShadow");
  Types::Add<BlobShake>("Periodo.BlobShake");
  Types::Add<BlobSmoke>("Periodo.BlobSmoke");
  Types::Add<BlobSnow>("Periodo.BlobSnow");
  Types::Add<BlobSplat>("Periodo.BlobSplat");
  Types::Add<BlobSplatController>("Periodo.BlobSplatController");
  Types::Add<BlobWaterLimit>("Periodo.BlobWaterLimit");
  Types::Add<FollowBlob>("Periodo.FollowBlob");
  Types::Add<KillTimer>("Periodo.KillTimer");
  Types::Add<LightningOscillator>("Periodo.LightningOscillator");
  Types::Add<MiniBlob>("Periodo.MiniBlob");
  Types::Add<MiniBlobController>("Periodo.MiniBlobController");
  Types::Add<MiniBlobFace>("Periodo.MiniBlobFace");
  Types::Add<RadiationSizeController>("Periodo.RadiationSizeController");
  Types::Add<ShadowDepth>("Periodo.ShadowDepth");
  Types::Add<ToyShadow>("Periodo.ToyShadow");
  Types::Add<ToyShadowHandler>("Periodo.ToyShadowHandler");
}

}  // namespace Periodo
