#pragma once
// Short ways to the clinic's sounds. Whatever is missing stays silent.
#include <vector>

#include "engine/audio/AudioSource.h"

namespace Critterdoc {

using Sounds = std::vector<engine::Ref<engine::AudioClip>>;

engine::Ref<engine::AudioClip> OneOf(const Sounds& sounds);
// In place of what the source plays.
void Say(const engine::Ref<engine::AudioSource>& source, const engine::Ref<engine::AudioClip>& sound,
         float delay = 0);
void Say(const engine::Ref<engine::AudioSource>& source, const Sounds& sounds);
// Beside everything else, as loud and high as the source is set.
void SayLike(const engine::Ref<engine::AudioSource>& source, const engine::Ref<engine::AudioClip>& sound);
float LengthOf(const engine::Ref<engine::AudioClip>& sound);

// A loop that is louder and higher the faster something moves.
class RubbingSound {
 public:
  float targVolume = 0, targPitch = 0;
  void Follow(const engine::Ref<engine::AudioSource>& source, float change) const;  // at most, a second
  void Rest(float pitch) {
    targVolume = 0;
    targPitch = pitch;
  }
  void Rub(float sqrWay, float pitchFactor, float lowest);
};

}  // namespace Critterdoc
