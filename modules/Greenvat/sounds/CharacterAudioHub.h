#pragma once
// The voice of a species, or of all that speak alike: some clips for each thing that a plant has to say.
#include <vector>

#include "engine/core/Fields.h"
#include "engine/scene/Asset.h"
#include "framework/play/sounds/AudioPlayer.h"

namespace engine {
class AudioClip;
}

namespace Greenvat {

class CharacterAudioHub : public engine::Asset {
 public:
  using Clip = engine::Ref<engine::AudioClip>;
  using Clips = std::vector<Clip>;
  void Fields(engine::FieldVisitor& f) override;

  struct Sound {
    engine::Ref<MirelAudio::AudioPlayer> player;  // none: nothing is heard
    float seconds = 0;
  };
  static Sound Play(const Clip& clip, float pitch, float volume);

  Clips annoyedGrunt, anticipation, disgusted, dislike, eating, feelNice, feelReallyNice, happyEvolution,
      hurtGrunt, jumpGrunt, powerup, puke, singing, surprisedHappy, surprisedScared, tickledLaugh, yummy;
};

}  // namespace Greenvat
