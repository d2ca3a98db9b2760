/*
 * Gives a plant the looks, sounds and side effects of one nurture effect at a time. Add sets the
 * tint or the speed boost; Tick then runs the part for the present effect, which reads the plant's
 * movement to decide what to emit and how strongly. Directions, flags and puddle times are kept
 * from one tick to the next. Evolution is asked for and started by separate methods that don't
 * look at the present effect.
 */
#include "modules/Greenvat/character/CharacterNurtureEffects.h"

#include "engine/core/Random.h"
#include "modules/Greenvat/character/CharacterPlant.h"
#include "modules/Greenvat/effects/ParticleSystemHub.h"
#include "modules/Greenvat/evolution/EvolutionManager.h"
#include "modules/Greenvat/game/SceneController.h"

using namespace engine;
using Hub = Greenvat::ParticleSystemHub;

namespace Greenvat {

static constexpr float kFastBoost = 3, kWetHeight = 1.5f;

void CharacterNurtureEffects::Add(NurtureEffectType effect) {
  if (nurtureEffect_ == effect) return;
  nurtureEffect_ = effect;
  const NurtureEffectsConfiguration& looks = Game().Plants().NurtureEffects();
  if (effect == NurtureEffectType::Warm) character_.tint = looks.Warm(1);
  if (effect == NurtureEffectType::Wet) character_.tint = looks.Wet(0.5f, kWetHeight);
  if (effect == NurtureEffectType::Fast) character_.Movement().speedBoostModifier = kFastBoost;
}

bool CharacterNurtureEffects::WillEvolve(NurtureEffectType effect) const {
  return EvolutionManager::Instance() && EvolutionManager::Instance()->CanEvolve() &&
         character_.Species().EvolutionBy(effect);
}

// WillEvolve only asks, this starts it. Nothing happens without an evolution manager, after its
// seed has spawned, or when the species has no evolution by this effect.
void CharacterNurtureEffects::CheckForEvolution(NurtureEffectType effect) {
  if (!EvolutionManager::Instance() || EvolutionManager::Instance()->HasSpawnedSeed()) return;
  const EvolutionInfo* evolution = character_.Species().EvolutionBy(effect);
  if (!evolution) return;
  character_.Reactor().React(ReactionEnum::EvolutionBuildup);
  EvolutionManager::Instance()->Evolve(&character_, *evolution);
}

void CharacterNurtureEffects::PlayTrigger() {
  Sounds().PlayEffect("plantLandsHard");
  Hub::Play(&Hub::nutritionTriggerParticles, character_.GetCenterPosition());
  character_.Reactor().React(ReactionEnum::Surprised);
}

void CharacterNurtureEffects::OnJumpEnd() {
  if (nurtureEffect_ != NurtureEffectType::Wet) return;
  const CharacterMovement& movement = character_.Movement();
  // The splash grows with the speed at the start of the jump and not at the landing: 10 gives 2.
  Hub::Play(&Hub::bounceSplashParticleSystem, movement.floorInfo.point + Vector3(0, 0.1f, -0.3f),
            movement.jumpState.jumpStartVelocity.Length() / 5);
}

void CharacterNurtureEffects::Tick(float seconds) {
  if (nurtureEffect_ == NurtureEffectType::Warm) WarmTick();
  if (nurtureEffect_ == NurtureEffectType::Wet) WetTick(seconds);
  if (nurtureEffect_ == NurtureEffectType::Fast) SpeedTick();
}

// Its warmth has something of its own colour.
void CharacterNurtureEffects::DyeWarmth() const {
  if (!Hub::Instance()) return;
  const Color own = Game().Plants().ColorsOf(character_.Data().colorSetIndex).head;
  // The colour goes into the hub's own configurations and so outlasts this call; EmitWarmth asks
  // for it only once.
  for (Hub::Effect* effect :
       {&Hub::Instance()->warmParticleSystem, &Hub::Instance()->warmTrailParticleSystem})
    for (Toolkit::ParticleSystemConfiguration& particles : effect->particleConfigurations)
      particles.customStartColor = own;
}

// It rises from the top, where the plant doesn't hide it.
Vector3 CharacterNurtureEffects::Top() const {
  return character_.Figure().AttachmentPoints().TopParticleSystemAttachmentTransform()->Position();
}

void CharacterNurtureEffects::EmitWarmth(float strength) {
  if (!std::exchange(isDyed_, true)) DyeWarmth();
  Hub::Emit(&Hub::warmParticleSystem, Top(), strength);
}

// In the air it burns like a meteor.
void CharacterNurtureEffects::WarmTick() {
  const CharacterMovement& movement = character_.Movement();
  if (!movement.IsInAirState()) {
    isWarmAndFlying_ = false;
    return EmitWarmth(1);
  }
  // The flag is cleared on the ground, so the start sound plays once for each time in the air.
  if (!isWarmAndFlying_) Sounds().PlayEffect("plantWarmthStart", movement.position);
  isWarmAndFlying_ = true;
  const float fast = Clamp01(movement.speed / movement.flyingMaxSpeed);
  Sounds().PlayLoop("plantWarmthLoop", warmFlyingLoop_, movement.position, 0.1f + 0.9f * fast,
                    0.5f + 0.6f * fast);
  Hub::Emit(&Hub::warmTrailParticleSystem, Top(), movement.NormalizedSpeed());
}

void CharacterNurtureEffects::WetTick(float seconds) {
  const CharacterMovement& movement = character_.Movement();
  const float x = character_.Extents().x, aside = Random::Range(-x, x);
  character_.bodyScale = 1 + 0.5f * Game().Plants().NurtureEffects().wetnessToScaleCurve(factor);
  character_.wetnessWeightModifier = factor * 0.7f;
  Hub::Emit(&Hub::drippingParticleSystem, character_.GetCenterPosition() + Vector3(aside * 0.5f, 0, 0),
            factor);
  const Vector3 way = movement.velocity.Normalized();
  // prevVelocity_ holds a direction here, not a speed. A negative product means a turn of more
  // than a right angle since the last tick, and the drops fly off on the side it was heading for.
  if (movement.NormalizedSpeed() > 0.1f && Dot(way, prevVelocity_) < 0)
    Hub::Play(&Hub::drippingTurnParticleSystem,
              character_.GetCenterPosition() + Vector3(prevVelocity_.x >= 0 ? x : -x, 0, 0) * 0.5f,
              movement.NormalizedSpeed());
  prevVelocity_ = way;
  const Vector3 floor = movement.floorInfo.point;
  if (!movement.floorInfo.IsMainFloor() || movement.position.y - floor.y > 5.5f) return;
  const Vector3 puddle = floor + Vector3(aside * 0.5f, 0.02f, 0);
  sincePuddle_ += seconds;
  if (movement.NormalizedSpeed() < 0.1f) {
    // At rest a puddle comes when more than 2 seconds have gathered. The count then goes on from a
    // random 0 to 1.5, so the next one takes between 0.5 and 2 seconds.
    if (sincePuddle_ <= 2) return;
    sincePuddle_ = Random::Range(0.0f, 1.5f);
    return Hub::Play(&Hub::puddlesParticleSystem, puddle, 1.8f * x);
  }
  // A plant that stops after this waits about half a second for its first puddle at rest. In
  // motion the puddle shrinks, to half at a speed of 1 and to nothing from 2 on.
  sincePuddle_ = 1.5f;
  Hub::Emit(&Hub::puddlesParticleSystem, puddle, 1.8f * x * (1 - Clamp01(movement.speed * 0.5f)));
  // A place is reported only when it is more than 1 unit from the last one, and then in about one
  // tick of twenty.
  if (Distance(puddle, lastMushroomSpawnPosition_) <= 1 || Random::Value() <= 0.95f) return;
  lastMushroomSpawnPosition_ = puddle;
  if (character_.onWetPlace) character_.onWetPlace(puddle);
}

void CharacterNurtureEffects::SpeedTick() {
  const CharacterMovement& movement = character_.Movement();
  Hub::Emit(&Hub::speedParticleSystem, character_.GetCenterPosition(), movement.NormalizedSpeed());
  if (movement.IsInAirState()) return;
  // NormalizedSpeed counts the boost in, so with a boost of 3 and a maxSpeed of 5 this reaches 1
  // at a speed of 15.
  const float fast = Clamp01(movement.NormalizedSpeed());
  Sounds().PlayLoop("plantSpeedSwish", speedLoop_, movement.position, fast, 0.7f + 0.4f * fast);
}

}  // namespace Greenvat
