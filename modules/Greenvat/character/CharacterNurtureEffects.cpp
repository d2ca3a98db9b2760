#include "modules/Greenvat/character/CharacterNurtureEffects.h"

#include "engine/core/Random.h"
#include "modules/Greenvat/character/CharacterPlant.h"
#include "modules/Greenvat/evolution/EvolutionManager.h"
#include "modules/Greenvat/shell/ParticleSystemHub.h"
#include "modules/Greenvat/shell/SceneController.h"

using namespace engine;
using Hub = Greenvat::ParticleSystemHub;

namespace Greenvat {

static constexpr float kFastBoost = 3, kWetHeight = 1.5f;

void CharacterNurtureEffects::Add(NurtureEffectType effect) {
  if (_nurtureEffect == effect) return;
  _nurtureEffect = effect;
  const NurtureEffectsConfiguration& looks = Game().Plants().NurtureEffects();
  if (effect == NurtureEffectType::Warm) _character.tint = looks.Warm(1);
  if (effect == NurtureEffectType::Wet) _character.tint = looks.Wet(0.5f, kWetHeight);
  if (effect == NurtureEffectType::Fast) _character.Movement().speedBoostModifier = kFastBoost;
}

bool CharacterNurtureEffects::WillEvolve(NurtureEffectType effect) const {
  return EvolutionManager::Instance() && EvolutionManager::Instance()->CanEvolve() &&
         _character.Species().EvolutionBy(effect);
}

void CharacterNurtureEffects::CheckForEvolution(NurtureEffectType effect) {
  if (!EvolutionManager::Instance() || EvolutionManager::Instance()->HasSpawnedSeed()) return;
  const EvolutionInfo* evolution = _character.Species().EvolutionBy(effect);
  if (!evolution) return;
  _character.Reactor().React(ReactionEnum::EvolutionBuildup);
  EvolutionManager::Instance()->Evolve(&_character, *evolution);
}

void CharacterNurtureEffects::PlayTrigger() {
  Sounds().PlayEffect("plantLandsHard");
  Hub::Play(&Hub::nutritionTriggerParticles, _character.GetCenterPosition());
  _character.Reactor().React(ReactionEnum::Surprised);
}

void CharacterNurtureEffects::OnJumpEnd() {
  if (_nurtureEffect != NurtureEffectType::Wet) return;
  const CharacterMovement& movement = _character.Movement();
  Hub::Play(&Hub::bounceSplashParticleSystem, movement.floorInfo.point + Vector3(0, 0.1f, -0.3f),
            movement.jumpState.jumpStartVelocity.Length() / 5);
}

void CharacterNurtureEffects::Tick(float seconds) {
  if (_nurtureEffect == NurtureEffectType::Warm) WarmTick();
  if (_nurtureEffect == NurtureEffectType::Wet) WetTick(seconds);
  if (_nurtureEffect == NurtureEffectType::Fast) SpeedTick();
}

// Its warmth has something of its own colour.
void CharacterNurtureEffects::DyeWarmth() const {
  if (!Hub::Instance()) return;
  const Color own = Game().Plants().ColorsOf(_character.Data().colorSetIndex).head;
  for (Hub::Effect* effect :
       {&Hub::Instance()->warmParticleSystem, &Hub::Instance()->warmTrailParticleSystem})
    for (Toolkit::ParticleSystemConfiguration& particles : effect->particleConfigurations)
      particles.customStartColor = own;
}

void CharacterNurtureEffects::EmitWarmth(float strength) {
  if (!std::exchange(isDyed_, true)) DyeWarmth();
  Hub::Emit(&Hub::warmParticleSystem, _character.GetCenterPosition(), strength);
}

// In the air it burns like a meteor.
void CharacterNurtureEffects::WarmTick() {
  const CharacterMovement& movement = _character.Movement();
  if (!movement.IsInAirState()) {
    _isWarmAndFlying = false;
    return EmitWarmth(1);
  }
  if (!_isWarmAndFlying) Sounds().PlayEffect("plantWarmthStart", movement.position);
  _isWarmAndFlying = true;
  const float fast = Clamp01(movement.speed / movement.flyingMaxSpeed);
  Sounds().PlayLoop("plantWarmthLoop", _warmFlyingLoop, movement.position, 0.1f + 0.9f * fast,
                    0.5f + 0.6f * fast);
  Hub::Emit(&Hub::warmTrailParticleSystem, _character.GetCenterPosition(), movement.NormalizedSpeed());
}

void CharacterNurtureEffects::WetTick(float seconds) {
  const CharacterMovement& movement = _character.Movement();
  const float x = _character.Extents().x, aside = Random::Range(-x, x);
  _character.bodyScale = 1 + 0.5f * Game().Plants().NurtureEffects().wetnessToScaleCurve(factor);
  _character.wetnessWeightModifier = factor * 0.7f;
  Hub::Emit(&Hub::drippingParticleSystem, _character.GetCenterPosition() + Vector3(aside * 0.5f, 0, 0),
            factor);
  const Vector3 way = movement.velocity.Normalized();
  if (movement.NormalizedSpeed() > 0.1f && Dot(way, _prevVelocity) < 0)
    Hub::Play(&Hub::bounceSplashParticleSystem,
              _character.GetCenterPosition() + Vector3(_prevVelocity.x >= 0 ? x : -x, 0, 0) * 0.5f,
              movement.NormalizedSpeed());
  _prevVelocity = way;
  const Vector3 floor = movement.floorInfo.point;
  if (!movement.floorInfo.IsMainFloor() || movement.position.y - floor.y > 5.5f) return;
  const Vector3 puddle = floor + Vector3(aside * 0.5f, 0.02f, 0);
  _sincePuddle += seconds;
  if (movement.NormalizedSpeed() < 0.1f) {
    if (_sincePuddle <= 2) return;
    _sincePuddle = Random::Range(0.0f, 1.5f);
    return Hub::Play(&Hub::puddlesParticleSystem, puddle, 1.8f * x);
  }
  _sincePuddle = 1.5f;
  Hub::Emit(&Hub::puddlesParticleSystem, puddle, 1.8f * x * (1 - Clamp01(movement.speed * 0.5f)));
  if (Distance(puddle, _lastMushroomSpawnPosition) <= 1 || Random::Value() <= 0.95f) return;
  _lastMushroomSpawnPosition = puddle;
  if (_character.onWetPlace) _character.onWetPlace(puddle);
}

void CharacterNurtureEffects::SpeedTick() {
  const CharacterMovement& movement = _character.Movement();
  Hub::Emit(&Hub::speedParticleSystem, _character.GetCenterPosition(), movement.NormalizedSpeed());
  if (movement.IsInAirState()) return;
  const float fast = Clamp01(movement.NormalizedSpeed());
  Sounds().PlayLoop("plantSpeedSwish", _speedLoop, movement.position, fast, 0.7f + 0.4f * fast);
}

}  // namespace Greenvat
