#pragma once
// A plant says one thing at a time, and its mouth moves to it. Chatter never cuts off what matters more.
#include "engine/core/Math.h"
#include "modules/Greenvat/plants/PlantHub.h"
#include "modules/Greenvat/sounds/CharacterAudioHub.h"

namespace Greenvat {

class MouthAccessory;

enum class VoiceEffect {  // clips call them by their numbers
  None = -100,
  UniqueCall = 0,
  Anticipation,
  AnnoyedGrunt,
  Disgusted,
  Dislike,
  Eating,
  FeelNice,
  FeelReallyNice,
  HappyEvolution,
  HurtGrunt,
  JumpGrunt,
  Puke,
  Singing,
  Surprised,
  Powerup,
  TickledLaugh,
  Yummy,
};
inline std::span<const engine::EnumName> EnumNames(VoiceEffect) {
  static constexpr engine::EnumName names[] = {
      {"None", -100},        {"UniqueCall", 0},     {"Anticipation", 1}, {"AnnoyedGrunt", 2},
      {"Disgusted", 3},      {"Dislike", 4},        {"Eating", 5},       {"FeelNice", 6},
      {"FeelReallyNice", 7}, {"HappyEvolution", 8}, {"HurtGrunt", 9},    {"JumpGrunt", 10},
      {"Puke", 11},          {"Singing", 12},       {"Surprised", 13},   {"Powerup", 14},
      {"TickledLaugh", 15},  {"Yummy", 16}};
  return names;
}

class CharacterVoice {
 public:
  struct Settings {
    const PlantBlueprint& species;  // whose voice it has
    int32_t plantType = 0;          // what it is itself
    int personality = 5;
    float pitch = 1;
    bool isSeedling = false;
    MouthAccessory* mouth = nullptr;
  };
  CharacterVoice(const PlantHub& hub, const Settings& settings);
  // False while it says something as important, or is switched off and not forced.
  bool PlayVoice(VoiceEffect effect, bool forcePlay);
  bool PlayVoice(VoiceEffect effect) { return PlayVoice(effect, false); }
  void PlayVoice(VoiceEffect effect, float delay);  // replaces the one that waits
  void InterruptPlay(VoiceEffect effect);           // what it says now fades first
  void FadeOut(float seconds);
  void Disable() { disabled_ = true; }
  void Enable() { disabled_ = false; }
  bool IsPlaying() const { return left_ > 0; }
  bool Available(float gap) const { return left_ < -gap; }
  void Tick(float seconds, float pan);

 private:
  CharacterAudioHub::Clip ClipOf(VoiceEffect effect) const;  // none: it has nothing to say
  void MoveMouth(VoiceEffect effect, const std::string& clip) const;
  const PlantHub& hub_;
  Settings settings_;
  CharacterAudioHub::Sound currentlyPlaying_;
  float left_ = -100, delay_ = -1;
  bool disabled_ = false;
  int curPriority_ = 0;
  VoiceEffect delayedEffect_ = VoiceEffect::None, queueEffect_ = VoiceEffect::None;
};

}  // namespace Greenvat
