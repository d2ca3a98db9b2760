/*
 * Picks clips for a plant's voice effects, plays one at a time by priority and moves the mouth to
 * match. An effect is played at once, after a delay, or through InterruptPlay, which fades the
 * current sound and queues the new one. Tick starts queued and delayed effects through PlayVoice,
 * so they pass the same checks. The countdown left_ decides what counts as playing, so Tick has to
 * keep running.
 */
#include "modules/Greenvat/character/CharacterVoice.h"

#include <array>

#include "engine/audio/AudioClip.h"
#include "engine/core/Random.h"
#include "modules/Greenvat/accessories/AnimatedAccessory.h"
#include "toolkit/sound/AudioManager.h"

using namespace engine;

namespace Greenvat {

static constexpr int kGrumpy = 0, kMischievous = 1;
static constexpr float kFade = 0.1f, kSeedlingVolume = 0.15f;

// By the number of the effect, from the second one on.
using Hub = CharacterAudioHub;
// PlayVoice turns None away before ClipOf can index this list, and UniqueCall has its own clip, so
// the index effect - 1 starts at 0 with Anticipation.
static constexpr Hub::Clips Hub::*kClips[] = {
    &Hub::anticipation,   &Hub::annoyedGrunt, &Hub::disgusted,      &Hub::dislike,
    &Hub::eating,         &Hub::feelNice,     &Hub::feelReallyNice, &Hub::happyEvolution,
    &Hub::hurtGrunt,      &Hub::jumpGrunt,    &Hub::puke,           &Hub::singing,
    &Hub::surprisedHappy, &Hub::powerup,      &Hub::tickledLaugh,   &Hub::yummy};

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
  // A type below 7 wraps to a huge number here, but the range checks come before substr, which
  // would throw for a place past the end.
  const size_t place = static_cast<size_t>(type - kFirst);
  if (type < kFirst || place >= kWays.size() || kWays.substr(place, 1) == kNone) return {};
  return "MouthSayName0" + std::string(kWays.substr(place, 1));
}

CharacterVoice::CharacterVoice(const PlantHub& hub, const Settings& settings)
    : hub_(hub), settings_(settings) {}

void CharacterVoice::InterruptPlay(VoiceEffect effect) {
  if (!IsPlaying()) return void(PlayVoice(effect));
  // An equal priority may interrupt here, while PlayVoice refuses it; that works because Tick
  // plays the queued effect only once left_ has run out.
  if (PriorityOf(effect) < curPriority_) return;
  FadeOut(kFade);
  queueEffect_ = effect;
  delay_ = -1;
}

void CharacterVoice::FadeOut(float seconds) {
  if (!IsPlaying()) return;
  if (currentlyPlaying_.player) currentlyPlaying_.player->FadeVolume(-1, 0, seconds);
  // Cutting left_ to the fade ends IsPlaying with it: with 2 seconds left and a fade of 0.1, a
  // queued effect waits 0.1 seconds.
  left_ = std::min(left_, seconds);
}

CharacterAudioHub::Clip CharacterVoice::ClipOf(VoiceEffect effect) const {
  if (effect == VoiceEffect::UniqueCall) return settings_.species.uniqueCall;
  const Ref<CharacterAudioHub>& voice = settings_.species.audioHub;
  if (!voice) return nullptr;
  const bool isScared = settings_.personality == kGrumpy || settings_.personality == kMischievous;
  const Hub::Clips& clips = effect == VoiceEffect::Surprised && isScared
                                ? voice->surprisedScared
                                : (*voice).*kClips[static_cast<size_t>(effect) - 1];
  if (clips.empty()) return nullptr;
  return clips[static_cast<size_t>(Random::Range(0, static_cast<int>(clips.size()))) % clips.size()];
}

bool CharacterVoice::PlayVoice(VoiceEffect effect, bool forcePlay) {
  // Emptied before the checks, so a queued effect gets a single try, even when it is refused.
  queueEffect_ = VoiceEffect::None;
  if (effect == VoiceEffect::None || (disabled_ && !forcePlay)) return false;
  if ((*Toolkit::AudioManager::isLoadingScene)()) return false;
  if (IsPlaying() && PriorityOf(effect) <= curPriority_) return false;
  // The clip is looked up before the fade, so an effect without one leaves the current sound
  // alone.
  const CharacterAudioHub::Clip clip = ClipOf(effect);
  if (!clip) return false;
  FadeOut(kFade);
  curPriority_ = PriorityOf(effect);
  currentlyPlaying_ =
      CharacterAudioHub::Play(clip, settings_.pitch + (settings_.isSeedling ? Random::Range(-0.3f, 0.0f) : 0),
                              settings_.isSeedling ? kSeedlingVolume : 1);
  // Set before MoveMouth, which uses left_ as the length of the mouth animation.
  left_ = currentlyPlaying_.seconds;
  MoveMouth(effect, clip->Name());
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
  // It keeps falling after the sound ends, and Available measures the silence by it: at -3 a gap
  // of 2 has passed.
  left_ -= seconds;
  if (IsPlaying() && currentlyPlaying_.player) currentlyPlaying_.player->Source().SetPan(pan);
  if (!IsPlaying()) currentlyPlaying_.player = nullptr;
  if (!IsPlaying() && queueEffect_ != VoiceEffect::None) PlayVoice(queueEffect_);
  if (delay_ > 0 && (delay_ -= seconds) <= 0) PlayVoice(std::exchange(delayedEffect_, VoiceEffect::None));
}

}  // namespace Greenvat
