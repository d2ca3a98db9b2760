/*
 * Hands the effects' types to the engine's registry in a single call. The interfaces that they
 * implement, such as IPositionable, aren't in the list.
 */
#include "app/menu/effects/EaseCurve.h"
#include "app/menu/effects/EnableOnScreen.h"
#include "app/menu/effects/Fader.h"
#include "app/menu/effects/ImageScaler.h"
#include "app/menu/effects/MeshAudioAnimator.h"
#include "app/menu/effects/PositionableAnimator.h"
#include "app/menu/effects/VideoPlayerController.h"
#include "engine/core/Type.h"

using engine::Types;

namespace VornaletBundle {

TYPES {
  Types::Add<MeshAudioAnimator, EnableOnScreen, ImageScaler, EaseCurve, ImageFadeable, Fader,
             CurvePositionable, PositionableAnimator, VideoPlayerController>();
}

}  // namespace VornaletBundle
