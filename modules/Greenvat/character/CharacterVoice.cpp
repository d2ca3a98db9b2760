#include "modules/Greenvat/character/CharacterVoice.h"

#include <array>

#include "engine/core/Random.h"
#include "modules/Greenvat/accessories/AnimatedAccessory.h"
#include "toolkit/sound/AudioManager.h"

using namespace engine;

namespace Greenvat {

static constexpr int kGrumpy = 0, kMischievous = 1, kCalls = 4;
static constexpr float kFade = 0.1f, kSeedlingVolume = 0.15f;
static constexpr const char* kClips[] = {"Call",      "Anticipation", "Annoyed",   "Disgusted", "Dislike",
                                         "Eating",    "FeelNice",     "FeelNicer", "Evolution", "Hurt",
                                         "JumpGrunt", "Puke",         "Singing",   "Surprised", "Powerup",
                                         "Laugh",     "Yummy"};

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

// How the mouth says the name of a species, from the seventh on.
static std::string SayNameMouthAnimation(int32_t type) {
  static constexpr int kFirst = 7;
  static constexpr std::string_view kWays = "33244542441126155444461352443455062";
  static constexpr std::string_view kNone = "0";
  const size_t place = static_cast<size_t>(type - kFirst);
  if (type < kFirst || place >= kWays.size() || kWays.substr(place, 1) == kNone) return {};
  return "MouthSayName0" + std::string(kWays.substr(place, 1));
}

CharacterVoice::CharacterVoice(const AudioHub& sounds, const PlantHub& hub, const Settings& settings)
    : sounds_(sounds), hub_(hub), settings_(settings) {}

void CharacterVoice::InterruptPlay(VoiceEffect effect) {
  if (!IsPlaying()) return void(PlayVoice(effect));
  if (PriorityOf(effect) < curPriority_) return;
  FadeOut(kFade);
  queueEffect_ = effect;
  delay_ = -1;
}

void CharacterVoice::FadeOut(float seconds) {
  if (!IsPlaying()) return;
  if (currentlyPlaying_.player) currentlyPlaying_.player->FadeVolume(-1, 0, seconds);
  left_ = std::min(left_, seconds);
}

std::string CharacterVoice::ClipOf(VoiceEffect effect) const {
  std::string clip = kClips[static_cast<size_t>(effect)];
  if (effect == VoiceEffect::UniqueCall) clip += std::to_string(settings_.species.type % kCalls + 1);
  const bool isScared = settings_.personality == kGrumpy || settings_.personality == kMischievous;
  return effect == VoiceEffect::Surprised && isScared ? clip + "Scared" : clip;
}

bool CharacterVoice::PlayVoice(VoiceEffect effect, bool forcePlay) {
  queueEffect_ = VoiceEffect::None;
  if (effect == VoiceEffect::None || (disabled_ && !forcePlay)) return false;
  if ((*Toolkit::AudioManager::isLoadingScene)()) return false;
  if (IsPlaying() && PriorityOf(effect) <= curPriority_) return false;
  FadeOut(kFade);
  curPriority_ = PriorityOf(effect);
  const std::string clip = ClipOf(effect);
  currentlyPlaying_ =
      sounds_.Play(clip, settings_.pitch + (settings_.isSeedling ? Random::Range(-0.3f, 0.0f) : 0),
                   settings_.isSeedling ? kSeedlingVolume : 1);
  left_ = currentlyPlaying_.seconds;
  MoveMouth(effect, clip);
  return true;
}

void CharacterVoice::MoveMouth(VoiceEffect effect, const std::string& clip) const {
  if (!settings_.mouth) return;
  const std::string state = effect == VoiceEffect::UniqueCall ? SayNameMouthAnimation(settings_.plantType)
                            : hub_.VoiceToMouth() ? hub_.VoiceToMouth()->MouthAnimationForVoice(clip)
                                                  : std::string();
  if (!state.empty()) settings_.mouth->AnimateVoice(state, left_);
}

void CharacterVoice::PlayVoice(VoiceEffect effect, float delay) {
  if (effect == VoiceEffect::None) return;
  delayedEffect_ = effect;
  delay_ = delay;
}

void CharacterVoice::Tick(float seconds, float pan) {
  left_ -= seconds;
  if (IsPlaying() && currentlyPlaying_.player) currentlyPlaying_.player->Source().SetPan(pan);
  if (!IsPlaying()) currentlyPlaying_.player = nullptr;
  if (!IsPlaying() && queueEffect_ != VoiceEffect::None) PlayVoice(queueEffect_);
  if (delay_ > 0 && (delay_ -= seconds) <= 0) PlayVoice(std::exchange(delayedEffect_, VoiceEffect::None));
}

}  // namespace Greenvat
