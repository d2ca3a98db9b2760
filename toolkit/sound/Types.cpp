/*
 * Hands the engine's type registry the sound types listed here, with the player's subclass
 * SimmerlySoundPlayer as a type of its own.
 */
#include "engine/core/Type.h"
#include "toolkit/sound/AudioMarkerData.h"
#include "toolkit/sound/MusicPlayer.h"
#include "toolkit/sound/MusicSwitch.h"
#include "toolkit/sound/SABase.h"
#include "toolkit/sound/SASource.h"
#include "toolkit/sound/VezaraVeved.h"

using engine::Types;

namespace Toolkit {

TYPES {
  Types::Add<VezaraVeved, MusicPlayer, MusicSwitch, SimmerlySoundPlayer, SASource, SAEffect, SALoop,
             AudioMarkerData>();
}

}  // namespace Toolkit
