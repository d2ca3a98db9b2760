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
  Types::Add<BlobCameraShake, BlobEffectLoader, BlobElectricity, BlobLightning, BlobRain, BlobShadow,
             BlobShake, BlobSmoke, BlobSnow, BlobSplat, BlobSplatController, BlobWaterLimit, FollowBlob,
             KillTimer, LightningOscillator, MiniBlob, MiniBlobController, MiniBlobFace,
             RadiationSizeController, ShadowDepth, ToyShadow, ToyShadowHandler>();
}

}  // namespace Periodo
