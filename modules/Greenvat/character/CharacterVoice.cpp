#include "modules/Greenvat/character/CharacterVoice.h"

#include "engine/core/Random.h"

using namespace engine;

namespace Greenvat {

static constexpr int kGrumpy = 0, kMischievous = 1, kCalls = 4;
static constexpr const char* kClips[] = {"Call",     "Anticipation", "Annoyed", "Dislike",   "Eating",
                                         "FeelNice", "Evolution",    "Hurt",    "JumpGrunt", "Puke",
                                         "Singing",  "Surprised",    "Powerup", "Laugh",     "Yummy"};

static int PriorityOf(VoiceEffect effect) {
  switch (effect) {
    case VoiceEffect::Powerup:
      return 4;
    case VoiceEffect::HappyEvolution:
      return 3;
    case VoiceEffect::Surprised:
      return 2;
    default:
      return 1;
  }
}

CharacterVoice::CharacterVoice(const AudioHub& sounds, const PlantBlueprint& species, float pitch,
                               bool isSeedling)
    : sounds_(sounds), species_(species), pitch_(pitch), isSeedling_(isSeedling) {}

void CharacterVoice::InterruptPlay(VoiceEffect effect) {
  if (!IsPlaying()) return void(PlayVoice(effect));
  if (PriorityOf(effect) < priority_) return;
  _queueEffect = effect;
  delay_ = 0;
}

bool CharacterVoice::PlayVoice(VoiceEffect effect, bool forcePlay) {
  _queueEffect = VoiceEffect::None;
  if (effect == VoiceEffect::None || (_disabled && !forcePlay)) return false;
  if (IsPlaying() && PriorityOf(effect) <= priority_) return false;
  priority_ = PriorityOf(effect);
  std::string clip = kClips[static_cast<size_t>(effect)];
  if (effect == VoiceEffect::UniqueCall) clip += std::to_string(species_.type % kCalls + 1);
  if (effect == VoiceEffect::Surprised &&
      (species_.personality == kGrumpy || species_.personality == kMischievous))
    clip += "Scared";
  left_ = sounds_.Play(clip, pitch_ + (isSeedling_ ? Random::Range(-0.3f, 0.0f) : 0), isSeedling_ ? 0.4f : 1);
  return true;
}

void CharacterVoice::PlayVoice(VoiceEffect effect, float delay) {
  delayed_ = effect;
  delay_ = delay;
}

void CharacterVoice::Tick(float seconds) {
  left_ -= seconds;
  if (!IsPlaying() && _queueEffect != VoiceEffect::None) PlayVoice(_queueEffect);
  if (delay_ > 0 && (delay_ -= seconds) <= 0) PlayVoice(delayed_);
}

}  // namespace Greenvat
