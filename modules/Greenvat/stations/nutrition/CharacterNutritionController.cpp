#include "modules/Greenvat/stations/nutrition/CharacterNutritionController.h"

#include <algorithm>

#include "modules/Greenvat/evolution/EvolutionManager.h"
#include "modules/Greenvat/shell/ParticleSystemHub.h"

using namespace engine;

namespace Greenvat {

static constexpr NurtureEffectType kFast = NurtureEffectType::Fast;
static constexpr float kDashLeft = -4, kDashRight = 4;

void CharacterNutritionController::Setup() {
  sceneController = dynamic_cast<NutritionController*>(SceneController::Instance());
  mouth_ = std::make_unique<MouthReceiver>(Character());
  Character().OnStep = {this, &CharacterNutritionController::OnCharacterFootstep};
  for (const Ref<ShakeableContainer>& container : sceneController->Containers())
    container->OnShake.Add({&Character(), [this](float force) { AddShelfShake(force); }});
}

void CharacterNutritionController::AteNutrient(NutrientType type) {
  if (Species().LikesNutrient(type)) ++_numLikedNutrientsEaten;
  _curStateTimer = 0;
  _nutrientWaitingForReaction = type;
  ++_numNutrientsInMouth;
  ++_numNutrientsEaten;
}

float CharacterNutritionController::Away() const {
  return std::abs(_held->Opening().x - Character().Movement().position.x);
}

void CharacterNutritionController::SwitchState(CharacterState newState) {
  const CharacterState previous = std::exchange(_curState, newState);
  _curStateTimer = 0;
  CharacterReactor& reactor = Character().Reactor();
  if (newState != CharacterState::Looking) reactor.LookAt({}, 0, 0, CharacterReactor::kNever);  // it looks up
  switch (newState) {
    case CharacterState::Idle:
      mouth_->SetLock(false);
      mouth_->StopChewing();
      _numNutrientsInMouth = 0;
      break;
    case CharacterState::Looking:
      reactor.StopReaction();
      if (previous == CharacterState::Idle && !Character().Voice().IsPlaying())
        Character().Voice().PlayVoice(VoiceEffect::Anticipation);
      break;
    case CharacterState::Eating:
      reactor.React(ReactionEnum::Eat);
      break;
    case CharacterState::Tasting:
      mouth_->SetLock(true);
      mouth_->AnimateTaste();
      _numNutrientsInMouth = 0;
      reactor.React(ReactionEnum::Taste);
      break;
    case CharacterState::EvolutionBuildup:
      reactor.React(ReactionEnum::EvolutionBuildup);
      break;
    case CharacterState::Evolving:
    case CharacterState::Reacting:
      mouth_->StopChewing();
      break;
    case CharacterState::Energised:
      break;
  }
}

void CharacterNutritionController::Tick(float seconds) {
  time_ += seconds;
  _curStateTimer += seconds;
  mouth_->Tick(seconds);
  _held = sceneController->GetHeldContainer();
  Character().gapes = _held && !mouth_->IsLocked() &&
                      (_curState == CharacterState::Looking || _curState == CharacterState::Eating ||
                       _curState == CharacterState::EvolutionBuildup);
  if (Character().Animator().IsPlaying(ReactionEnum::Puke))
    ParticleSystemHub::Emit(&ParticleSystemHub::pukeParticles,
                            Character().MouthPosition() + Vector3(0, 0, -0.6f));
  switch (_curState) {
    case CharacterState::Idle:
      if (Game().savedNurtureEffect == kFast)
        SwitchState(CharacterState::Energised);
      else if (_held)
        SwitchState(CharacterState::Looking);
      break;
    case CharacterState::Looking:
      return Look(seconds);
    case CharacterState::Eating:
      return Eat();
    case CharacterState::Tasting:
      return Taste();
    case CharacterState::EvolutionBuildup:
      return BuildUp();
    case CharacterState::Evolving:
      if (!EvolutionManager::Instance()->IsWaitingForSeedSpawn()) SwitchState(CharacterState::Idle);
      break;
    case CharacterState::Reacting:
      if (_curStateTimer > 3) SwitchState(CharacterState::Idle);
      break;
    case CharacterState::Energised:
      return RunAbout();
  }
}

void CharacterNutritionController::Look(float seconds) {
  if (_numNutrientsInMouth >= 1) return SwitchState(CharacterState::Eating);
  if (!_held) return SwitchState(CharacterState::Idle);
  if (_curStateTimer > 0.3f) FollowTarget(_held->Opening().x);
  if (Away() < 1 && _curStateTimer > 0.2f) return SwitchState(CharacterState::Eating);
  const Vector3 can = _held->Opening(), wanted(can.x, Clamp(can.y, 0.0f, MAX_LOOK_HEIGHT) + 4, can.z - 1);
  _targetLookPosition = Lerp(_targetLookPosition, wanted, Clamp01(2 * seconds));
  Character().Reactor().LookAt(_targetLookPosition, 0, Clamp01(2 * _curStateTimer), CharacterReactor::kNever);
}

void CharacterNutritionController::Eat() {
  if (_held && _numNutrientsInMouth >= 3 && EvolvesFromFood())
    return SwitchState(CharacterState::EvolutionBuildup);
  const bool isFull = _numNutrientsInMouth > MAX_NUTRIENTS_EATEN_AT_ONCE;
  if (_numNutrientsInMouth && (!_held || _curStateTimer > 1.5f || isFull))
    return SwitchState(CharacterState::Tasting);
  if (!_held || (!_numNutrientsInMouth && Away() > 2.5f && _curStateTimer > 0.3f))
    SwitchState(CharacterState::Looking);
}

void CharacterNutritionController::Taste() {
  if (_curStateTimer > 1) {
    ReactToNutrient(_nutrientWaitingForReaction);
    return SwitchState(CharacterState::Reacting);
  }
  if (!Character().Voice().IsPlaying()) Character().Voice().PlayVoice(VoiceEffect::Eating);
  StandStill();
}

void CharacterNutritionController::BuildUp() {
  StandStill();
  const bool goesOn = _held && _numNutrientsInMouth <= MAX_NUTRIENTS_EATEN_AT_ONCE - 1 &&
                      (!_numNutrientsInMouth || _curStateTimer <= 2);
  if (goesOn) return;
  if (_numNutrientsEaten < REQUIRED_NUTRIENTS_FOR_EVOLVE) return SwitchState(CharacterState::Tasting);
  SwitchState(CharacterState::Evolving);
  Character().NurtureEffects().CheckForEvolution(kFast);
}

// To and fro, as long as nobody feeds it.
void CharacterNutritionController::RunAbout() {
  if (_numNutrientsInMouth) return SwitchState(CharacterState::Eating);
  FollowTarget(std::fmod(_curStateTimer, 2.2f) > 1.1f ? kDashRight : kDashLeft);
}

void CharacterNutritionController::FollowTarget(float x) {
  const float wanted = x + 0.5f;
  if (std::abs(wanted - _savedTarget) >= 1) _savedTarget = wanted;
  SetTarget({_savedTarget, Character().Movement().position.y, 0});
}

void CharacterNutritionController::ReactToNutrient(NutrientType type) {
  CharacterReactor& reactor = Character().Reactor();
  if (Species().DislikesNutrient(type)) {
    Character().Voice().PlayVoice(VoiceEffect::Puke);
    return reactor.React(ReactionEnum::Puke);
  }
  if (!Species().LikesNutrient(type)) return reactor.StopReaction();
  const bool evolves = _numLikedNutrientsEaten >= REQUIRED_NUTRIENTS_FOR_EVOLVE;
  if (_numLikedNutrientsEaten >= REQUIRED_NUTRIENTS_FOR_NURTURE) {
    const bool isNew = !EvolvesFromFood() && Game().savedNurtureEffect != kFast;
    if (isNew) {
      Game().savedNurtureEffect = kFast;
      Character().NurtureEffects().PlayTrigger();
      Character().NurtureEffects().Add(kFast);
    }
    if (evolves) Character().NurtureEffects().CheckForEvolution(kFast);
    if (isNew) return;
  }
  Character().Voice().PlayVoice(VoiceEffect::Yummy);
  reactor.React(ReactionEnum::Yummy);
}

// --- The tub and the shelf

// The tub gives way to each side that it steps on.
void CharacterNutritionController::OnCharacterFootstep(const Vector3&, CharacterPlant& plant) {
  const float side = Clamp01((plant.Movement().position.x * 0.5f * plant.weight + 4) * 0.125f);
  _targetPotRotation = 2 - 4 * side;
}

void CharacterNutritionController::AddShelfShake(float force) {
  _curShelfShake = force;
  _shelfShakeLerp = 0;
}

void CharacterNutritionController::LateTick(float seconds) {
  SceneObject& pot = sceneController->Pot();
  pot.SetLocalRotation(Slerp(pot.LocalRotation(), Quaternion::Euler(0, 0, _targetPotRotation), 2 * seconds));
  ShakeShelf(seconds);
}

void CharacterNutritionController::ShakeShelf(float seconds) {
  _shelfShakeLerp += (1 - _shelfShakeLerp) * Clamp01(30 * seconds);
  _curShelfShake -= _curShelfShake * Clamp01(12 * seconds);
  const float t = time_ * 17, strength = _curShelfShake * _shelfShakeLerp;
  auto noise = [&](float a, float b) { return (2 * PerlinNoise(t + a, t + b) - 1) * strength; };
  SceneObject& shelf = sceneController->Shelf();
  shelf.SetLocalPosition({noise(0, -0.2f), 0, noise(0.2f, 0.4f)});
  shelf.SetLocalEulerAngles({4 * noise(0, -0.1f), 4 * noise(0.1f, 0.3f), 20 * noise(0.5f, 0.7f)});
}

}  // namespace Greenvat
