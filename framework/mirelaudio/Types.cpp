/*
 * Registers the audio types with the engine under names that include their namespace.
 */
#include "engine/core/Type.h"
#include "framework/mirelaudio/AudioAnimation.h"
#include "framework/mirelaudio/AudioManager.h"
#include "framework/mirelaudio/AudioSet.h"

using engine::Types;

// The names are separate texts: renaming a class doesn't change them, and a new type needs its own
// line here.
TYPES {
  Types::Add<MirelAudio::AudioAnimation>("MirelAudio.AudioAnimation");
  Types::Add<MirelAudio::AudioManagerSettings>("MirelAudio.AudioManagerSettings");
  Types::Add<MirelAudio::AudioSetElement>("MirelAudio.AudioSetElement");
  Types::Add<MirelAudio::AudioSetElementCollection>("MirelAudio.AudioSetElementCollection");
  Types::Add<MirelAudio::AudioSet>("MirelAudio.AudioSet");
}
