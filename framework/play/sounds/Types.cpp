#include "engine/core/Type.h"
#include "framework/play/sounds/AudioAnimation.h"
#include "framework/play/sounds/AudioManager.h"
#include "framework/play/sounds/AudioSet.h"

using engine::Types;

TYPES {
  Types::Add<MirelAudio::AudioAnimation>("MirelAudio.AudioAnimation");
  Types::Add<MirelAudio::AudioManagerSettings>("MirelAudio.AudioManagerSettings");
  Types::Add<MirelAudio::AudioSetElement>("MirelAudio.AudioSetElement");
  Types::Add<MirelAudio::AudioSetElementCollection>("MirelAudio.AudioSetElementCollection");
  Types::Add<MirelAudio::AudioSet>("MirelAudio.AudioSet");
}
