#pragma once
// What the care at a station leaves on a plant: it drips and leaves puddles, glows, or runs like the wind.
#include "modules/Greenvat/plants/PlantHub.h"
#include "modules/Greenvat/sounds/SceneAudioHub.h"
#include "toolkit/visit/Visit.h"

namespace Greenvat {

class CharacterPlant;

class CharacterNurtureEffects {
 public:
  explicit CharacterNurtureEffects(CharacterPlant& character) : character_(character) {}
  void Add(NurtureEffectType effect);
  bool HasNurtureEffect(NurtureEffectType effect) const { return nurtureEffect_ == effect; }
  NurtureEffectType Effect() const { return nurtureEffect_; }
  // Whether the species becomes another one by this care, and the scene lets it now.
  bool WillEvolve(NurtureEffectType effect) const;
  void CheckForEvolution(NurtureEffectType effect);
  void PlayTrigger();  // the moment in which it is granted
  void OnJumpEnd();
  void Tick(float seconds);
  void EmitWarmth(float strength);
  static inline Toolkit::PerVisit<float> factor{0.5f};  // how wet it is, also in the next room

 private:
  void DyeWarmth() const;
  engine::Vector3 Top() const;
  void WarmTick();
  void WetTick(float seconds);
  void SpeedTick();
  CharacterPlant& character_;
  NurtureEffectType nurtureEffect_ = NurtureEffectType::None;
  engine::Vector3 prevVelocity_, lastMushroomSpawnPosition_;
  float sincePuddle_ = 0;
  SceneAudioHub::Source speedLoop_, warmFlyingLoop_;
  bool isWarmAndFlying_ = false, isDyed_ = false;
};

}  // namespace Greenvat
