/*
 * Runs the feeding of the plant as a state machine. Each Tick advances the timers, asks the scene
 * which container is held and lets the current state act, which may hand over through SwitchState.
 * Food comes in from outside through AteNutrient, which merely counts it and restarts the state
 * timer; the states read those counts on their next turn. The usual round is Idle, Looking,
 * Eating, Tasting, Reacting and Idle again, with a side branch through EvolutionBuildup to
 * Evolving, while Energised takes the place of Idle once the fast effect is saved. LateTick moves
 * the pot and the shelf, whatever the state.
 */
#include "modules/Greenvat/stations/nutrition/CharacterNutritionController.h"

#include <algorithm>

#include "modules/Greenvat/effects/ParticleSystemHub.h"
#include "modules/Greenvat/evolution/EvolutionManager.h"

using namespace engine;

namespace Greenvat {

static constexpr NurtureEffectType kFast = NurtureEffectType::Fast;
static constexpr float kDashLeft = -4, kDashRight = 4;

void CharacterNutritionController::Setup() {
  // The cast gives null under another kind of scene controller, so this class belongs in a
  // nutrition scene; the loop below already relies on it.
  sceneController_ = dynamic_cast<NutritionController*>(SceneController::Instance());
  mouth_ = std::make_unique<MouthReceiver>(Character());
  Character().OnStep = {this, &CharacterNutritionController::OnCharacterFootstep};
  for (const Ref<ShakeableContainer>& container : sceneController_->Containers())
    container->OnShake.Add({&Character(), [this](float force) { AddShelfShake(force); }});
}

void CharacterNutritionController::AteNutrient(NutrientType type) {
  if (Species().LikesNutrient(type)) ++numLikedNutrientsEaten_;
  // The timer thus measures the time since the last bite as well as since the state began. Eat and
  // BuildUp wait for a pause in the feeding that way.
  curStateTimer_ = 0;
  // The last bite wins: after a mixed mouthful the plant reacts to this type alone.
  nutrientWaitingForReaction_ = type;
  ++numNutrientsInMouth_;
  ++numNutrientsEaten_;
}

float CharacterNutritionController::Away() const {
  // Sideways distance only. It reads held_, so callers must have checked that for null.
  return std::abs(held_->Opening().x - Character().Movement().position.x);
}

void CharacterNutritionController::SwitchState(CharacterState newState) {
  // Does the entry work of the new state. The previous one is kept just to tell whether the plant
  // was idle before, so that it doesn't voice its anticipation again when it returns from Eating
  // to Looking.
  const CharacterState previous = std::exchange(curState_, newState);
  curStateTimer_ = 0;
  CharacterReactor& reactor = Character().Reactor();
  if (newState != CharacterState::Looking) reactor.LookAt({}, 0, 0, CharacterReactor::kNever);  // it looks up
  switch (newState) {
    case CharacterState::Idle:
      // The one place that opens the mouth again. Tasting shuts it, and it stays shut through
      // Reacting, so nothing is swallowed in that time.
      mouth_->SetLock(false);
      mouth_->StopChewing();
      numNutrientsInMouth_ = 0;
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
      // Cleared here so that the next mouthful counts from nothing; the running totals of food
      // eaten are left alone.
      numNutrientsInMouth_ = 0;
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
  curStateTimer_ += seconds;
  mouth_->Tick(seconds);
  // Fetched anew before the states run, since they test it and read its opening in the same frame.
  held_ = sceneController_->GetHeldContainer();
  Character().gapes = held_ && !mouth_->IsLocked() &&
                      (curState_ == CharacterState::Looking || curState_ == CharacterState::Eating ||
                       curState_ == CharacterState::EvolutionBuildup);
  switch (curState_) {
    case CharacterState::Idle:
      // The saved effect comes before a held container: an energised plant doesn't go to look at
      // it, but pieces that fall into its mouth still end its run.
      if (Game().savedNurtureEffect == kFast)
        SwitchState(CharacterState::Energised);
      else if (held_)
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
      if (curStateTimer_ > 3) SwitchState(CharacterState::Idle);
      break;
    case CharacterState::Energised:
      return RunAbout();
  }
}

void CharacterNutritionController::Look(float seconds) {
  // Food that has already landed counts even if the container was let go in the meantime, hence
  // this test comes before the one for held_.
  if (numNutrientsInMouth_ >= 1) return SwitchState(CharacterState::Eating);
  if (!held_) return SwitchState(CharacterState::Idle);
  if (curStateTimer_ > 0.3f) FollowTarget(held_->Opening().x);
  if (Away() < 1 && curStateTimer_ > 0.2f) return SwitchState(CharacterState::Eating);
  // Aims above the opening, with the height limited first: an opening at 5 is taken as 3 and gives
  // 7.
  const Vector3 can = held_->Opening(), wanted(can.x, Clamp(can.y, 0.0f, MAX_LOOK_HEIGHT) + 4, can.z - 1);
  targetLookPosition_ = Lerp(targetLookPosition_, wanted, Clamp01(2 * seconds));
  // The strength grows with the time in this state and is full after half a second, so the head
  // doesn't snap round.
  Character().Reactor().LookAt(targetLookPosition_, 0, Clamp01(2 * curStateTimer_), CharacterReactor::kNever);
}

void CharacterNutritionController::Eat() {
  // Three pieces in the mouth are enough to begin the buildup, but it takes a container still in
  // hand and a plant that food can evolve.
  if (held_ && numNutrientsInMouth_ >= 3 && EvolvesFromFood())
    return SwitchState(CharacterState::EvolutionBuildup);
  const bool isFull = numNutrientsInMouth_ > MAX_NUTRIENTS_EATEN_AT_ONCE;
  // It tastes when the container is gone, when 1.5 s pass without a bite, or from the fifteenth
  // piece on.
  if (numNutrientsInMouth_ && (!held_ || curStateTimer_ > 1.5f || isFull))
    return SwitchState(CharacterState::Tasting);
  // With an empty mouth it goes back to following once the container is more than 2.5 away. Eating
  // began at less than 1, and the gap keeps it from flickering between the two states.
  if (!held_ || (!numNutrientsInMouth_ && Away() > 2.5f && curStateTimer_ > 0.3f))
    SwitchState(CharacterState::Looking);
}

void CharacterNutritionController::Taste() {
  if (curStateTimer_ > 1) {
    // The reaction starts before the switch; Reacting itself then just stops the chewing and waits
    // for three seconds.
    ReactToNutrient(nutrientWaitingForReaction_);
    return SwitchState(CharacterState::Reacting);
  }
  if (!Character().Voice().IsPlaying()) Character().Voice().PlayVoice(VoiceEffect::Eating);
  StandStill();
}

void CharacterNutritionController::BuildUp() {
  StandStill();
  // Goes on while a container is held, fewer than 14 pieces are in the mouth and the last bite is
  // no more than 2 s old.
  const bool goesOn = held_ && numNutrientsInMouth_ <= MAX_NUTRIENTS_EATEN_AT_ONCE - 1 &&
                      (!numNutrientsInMouth_ || curStateTimer_ <= 2);
  if (goesOn) return;
  // This is the total eaten, liked or not, over earlier rounds too. Below 12 the mouthful is
  // tasted like any other.
  if (numNutrientsEaten_ < REQUIRED_NUTRIENTS_FOR_EVOLVE) return SwitchState(CharacterState::Tasting);
  SwitchState(CharacterState::Evolving);
  Character().NurtureEffects().CheckForEvolution(kFast);
}

// To and fro, as long as nobody feeds it.
void CharacterNutritionController::RunAbout() {
  if (numNutrientsInMouth_) return SwitchState(CharacterState::Eating);
  FollowTarget(std::fmod(curStateTimer_, 2.2f) > 1.1f ? kDashRight : kDashLeft);
}

void CharacterNutritionController::FollowTarget(float x) {
  // Small moves are ignored so that the plant doesn't shuffle after a trembling hand. With 2
  // saved, a container at 2.3 wants 2.8 and changes nothing; at 2.5 it wants 3, which becomes the
  // new target.
  const float wanted = x + 0.5f;
  if (std::abs(wanted - savedTarget_) >= 1) savedTarget_ = wanted;
  SetTarget({savedTarget_, Character().Movement().position.y, 0});
}

void CharacterNutritionController::ReactToNutrient(NutrientType type) {
  CharacterReactor& reactor = Character().Reactor();
  if (Species().DislikesNutrient(type)) {
    Character().Voice().PlayVoice(VoiceEffect::Puke);
    return reactor.React(ReactionEnum::Puke);
  }
  // Neither liked nor disliked: no voice and no reaction.
  if (!Species().LikesNutrient(type)) return reactor.StopReaction();
  const bool evolves = numLikedNutrientsEaten_ >= REQUIRED_NUTRIENTS_FOR_EVOLVE;
  if (numLikedNutrientsEaten_ >= REQUIRED_NUTRIENTS_FOR_NURTURE) {
    // The effect is given once, and not to a plant that would evolve from it. Such a plant gets
    // the evolution check further down, from 12 liked pieces on.
    const bool isNew = !EvolvesFromFood() && Game().savedNurtureEffect != kFast;
    if (isNew) {
      Game().savedNurtureEffect = kFast;
      Character().NurtureEffects().PlayTrigger();
      Character().NurtureEffects().Add(kFast);
    }
    if (evolves) Character().NurtureEffects().CheckForEvolution(kFast);
    // The trigger of the new effect stands in for the usual sign of pleasure.
    if (isNew) return;
  }
  Character().Voice().PlayVoice(VoiceEffect::Yummy);
  reactor.React(ReactionEnum::Yummy);
}

// --- The tub and the shelf

// The tub gives way to each side that it steps on.
void CharacterNutritionController::OnCharacterFootstep(const Vector3&, CharacterPlant& plant) {
  // Maps the weighted place to 0 to 1, with 0.5 in the middle. At x = 0 the tilt is 0; when x
  // times half the weight reaches 4 it is -2 degrees, and at -4 it is 2.
  const float side = Clamp01((plant.Movement().position.x * 0.5f * plant.weight + 4) * 0.125f);
  targetPotRotation_ = 2 - 4 * side;
}

void CharacterNutritionController::AddShelfShake(float force) {
  curShelfShake_ = force;
  shelfShakeLerp_ = 0;
}

void CharacterNutritionController::LateTick(float seconds) {
  SceneObject& pot = sceneController_->Pot();
  pot.SetLocalRotation(Slerp(pot.LocalRotation(), Quaternion::Euler(0, 0, targetPotRotation_), 2 * seconds));
  ShakeShelf(seconds);
}

void CharacterNutritionController::ShakeShelf(float seconds) {
  // Two rates shape the shake: it swells quickly as this nears 1, while its force dies away more
  // slowly below. A new shake sets this back to 0 and so starts softly.
  shelfShakeLerp_ += (1 - shelfShakeLerp_) * Clamp01(30 * seconds);
  curShelfShake_ -= curShelfShake_ * Clamp01(12 * seconds);
  const float t = time_ * 17, strength = curShelfShake_ * shelfShakeLerp_;
  auto noise = [&](float a, float b) { return (2 * PerlinNoise(t + a, t + b) - 1) * strength; };
  SceneObject& shelf = sceneController_->Shelf();
  // Set outright from the noise, not added, so the shelf comes to rest at its local origin as the
  // strength fades.
  shelf.SetLocalPosition({noise(0, -0.2f), 0, noise(0.2f, 0.4f)});
  shelf.SetLocalEulerAngles({4 * noise(0, -0.1f), 4 * noise(0.1f, 0.3f), 20 * noise(0.5f, 0.7f)});
}

}  // namespace Greenvat
