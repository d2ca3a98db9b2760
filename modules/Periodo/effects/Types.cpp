/*
 * Hands the module's effect types to the engine's type registry in one Types::Add call, with
 * nothing else decided here. The included headers supply the types.
 */
#include "engine/core/Type.h"
#include "modules/Periodo/effects/Animators.h"
#include "modules/Periodo/effects/BlobEffectLoader.h"
#include "modules/Periodo/effects/BlobElectricity.h"
#include "modules/Periodo/effects/BlobShake.h"
#include "modules/Periodo/effects/BlobSplat.h"
#include "modules/Periodo/effects/BlobWeather.h"
#include "modules/Periodo/effects/DropShadow.h"
#include "modules/Periodo/effects/EffectGroup.h"
#include "modules/Periodo/effects/MiniBlob.h"
#include "modules/Periodo/effects/ShadowVolume.h"

using engine::Types;

namespace Periodo {

// A name in this list compiles only if one of the headers above declares it, so a new effect takes
// two edits: its include and its name here.
TYPES {
  Types::Add<BlobCameraShake, BlobEffectLoader, BlobElectricity, BlobLightning, BlobRain, BlobShadow,
             BlobShake, BlobSmoke, BlobSnow, BlobSplat, BlobSplatController, BlobWaterLimit, FollowBlob,
             KillTimer, LightningOscillator, MiniBlob, MiniBlobController, MiniBlobFace,
             RadiationSizeController, ShadowDepth, ToyShadow, ToyShadowHandler, DisplayIntervalAnimator,
             EffectGroup, Follow, MoveIntervalAnimator, RotationAnimator, ScaleParticles, ShadowVolume,
             UVAnimator, UVFrameAnimator, WaveAnimator>();
}

}  // namespace Periodo
