#pragma once
// A plant says one thing at a time. Chatter never cuts off what matters more.
#include "modules/Greenvat/plants/PlantHub.h"
#include "modules/Greenvat/shell/AudioHub.h"

namespace Greenvat {

enum class VoiceEffect {
  None = -100,
  UniqueCall = 0,
  Anticipation,
  AnnoyedGrunt,
  Dislike,
  Eating,
  FeelNice,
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
      {"None", -100},    {"UniqueCall", 0}, {"Anticipation", 1},  {"AnnoyedGrunt", 2},
      {"Dislike", 3},    {"Eating", 4},     {"FeelNice", 5},      {"HappyEvolution", 6},
      {"HurtGrunt", 7},  {"JumpGrunt", 8},  {"Puke", 9},          {"Singing", 10},
      {"Surprised", 11}, {"Powerup", 12},   {"TickledLaugh", 13}, {"Yummy", 14}};
  return names;
}

class CharacterVoice {
 public:
  CharacterVoice(const AudioHub& sounds, const PlantBlueprint& species, float pitch, bool isSeedling);
  // False while it says something as important, or is switched off and not forced.
  bool PlayVoice(VoiceEffect effect, bool forcePlay);
  bool PlayVoice(VoiceEffect effect) { return PlayVoice(effect, false); }
  void PlayVoice(VoiceEffect effect, float delay);  // replaces the one that waits
  // Says it as soon as what it says now is over.
  void InterruptPlay(VoiceEffect effect);
  void Disable() { _disabled = true; }
  void Enable() { _disabled = false; }
  bool IsPlaying() const { return left_ > 0; }
  bool Available(float gap) const { return left_ < -gap; }
  void Tick(float seconds);

 private:
  const AudioHub& sounds_;
  const PlantBlueprint& species_;
  float pitch_, left_ = -100, delay_ = 0;
  bool isSeedling_, _disabled = false;
  int priority_ = 0;
  VoiceEffect delayed_ = VoiceEffect::UniqueCall, _queueEffect = VoiceEffect::None;
};

}  // namespace Greenvat
