/*
 * Registers the sound assets and the components of named sound sets with the engine's type
 * registry.
 */
#include "engine/core/Type.h"
#include "framework/play/sounds/AudioAnimation.h"
#include "framework/play/sounds/AudioManager.h"
#include "framework/play/sounds/AudioSet.h"

using engine::Types;

namespace MirelAudio {

TYPES {
  Types::Add<AudioAnimation, AudioManagerSettings, AudioSetElement, AudioSetElementCollection, AudioSet>();
}

}  // namespace MirelAudio
