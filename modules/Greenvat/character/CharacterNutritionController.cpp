/*
 * Leads a plant through a feeding visit as a state machine that Tick advances by one step per
 * call. AteNutrient only counts and notes what was eaten; the states read those counts on a later
 * Tick and decide where to go. The usual round is Idle, Looking, Eating, Tasting, Reacting and
 * back to Idle, with a side way from Eating through EvolutionBuildup. SwitchState restarts the
 * state timer and does what belongs to entering a state, so a state is changed through it and not
 * by assignment.
 */
#include "modules/Greenvat/character/CharacterNutritionController.h"

#include <algorithm>

using namespace engine;

namespace Greenvat {

static constexpr NurtureEffectType kFast = NurtureEffectType::Fast;
static constexpr float kDashLeft = -4, kDashRight = 4;

// Restarting the timer makes the limits in Eat and BuildUp count from the last bite. Only the last
// type is kept, so a mixed mouthful is judged by what came last, while the totals run on over
// several mouthfuls.
void CharacterNutritionController::AteNutrient(NutrientType type) {
  if (Species().LikesNutrient(type)) ++_numLikedNutrientsEaten;
  _curStateTimer = 0;
  _nutrientWaitingForReaction = type;
  ++_numNutrientsInMouth;
  ++_numNutrientsEaten;
}

bool CharacterNutritionController::Gapes() const {
  return _held && !_areMouthsLocked &&
         (_curState == CharacterState::Looking || _curState == CharacterState::Eating ||
          _curState == CharacterState::EvolutionBuildup);
}

void CharacterNutritionController::SwitchState(CharacterState newState) {
  const CharacterState previous = std::exchange(_curState, newState);
  _curStateTimer = 0;
  CharacterReactor& reactor = Character().reactor;
  switch (newState) {
    case CharacterState::Idle:
      _areMouthsLocked = false;
      _numNutrientsInMouth = 0;
      break;
    case CharacterState::Looking:
      reactor.StopReaction();
      // Coming back from Eating makes no sound; only the first sight of a container does.
      if (previous == CharacterState::Idle && !Character().voice.IsPlaying())
        Character().voice.PlayVoice(VoiceEffect::Anticipation);
      break;
    case CharacterState::Eating:
      reactor.React(ReactionEnum::Eat);
      break;
    case CharacterState::Tasting:
      // Stays locked through Tasting and Reacting, until Idle is entered.
      _areMouthsLocked = true;
      _numNutrientsInMouth = 0;
      reactor.React(ReactionEnum::Taste);
      break;
    case CharacterState::EvolutionBuildup:
      reactor.React(ReactionEnum::EvolutionBuildup);
      break;
    case CharacterState::Evolving:
    case CharacterState::Reacting:
    case CharacterState::Energised:
      break;
  }
}

void CharacterNutritionController::Tick(float seconds) {
  _curStateTimer += seconds;
  switch (_curState) {
    case CharacterState::Idle:
      if (Station().SavedType() == kFast)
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
      return SwitchState(CharacterState::Idle);
    case CharacterState::Reacting:
      if (_curStateTimer > 3) SwitchState(CharacterState::Idle);
      break;
    case CharacterState::Energised:
      return RunAbout();
  }
}

void CharacterNutritionController::Look(float seconds) {
  // These two checks come first because everything below reads _held, which may be empty.
  if (_numNutrientsInMouth >= 1) return SwitchState(CharacterState::Eating);
  if (!_held) return SwitchState(CharacterState::Idle);
  if (_curStateTimer > 0.3f) FollowTarget(_held->x);
  // Nearer than 1 opens the mouth, but Eat gives up only beyond 2.5, so the plant doesn't flicker
  // between both states at one distance.
  if (Away() < 1 && _curStateTimer > 0.2f) return SwitchState(CharacterState::Eating);
  const Vector2 wanted(_held->x, Clamp(_held->y, 0.0f, MAX_LOOK_HEIGHT));
  _targetLookPosition = Lerp(_targetLookPosition, wanted, Clamp01(2 * seconds));
  Character().reactor.LookAt(_targetLookPosition, 0, Clamp01(2 * _curStateTimer), CharacterReactor::kNever);
}

void CharacterNutritionController::Eat() {
  // Tested before the ordinary end of a meal, or a full mouth would go to Tasting first.
  if (_held && _numNutrientsInMouth >= 3 && Station().WillEvolve(kFast))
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
  if (!Character().voice.IsPlaying()) Character().voice.PlayVoice(VoiceEffect::Eating);
  StandStill();
}

void CharacterNutritionController::BuildUp() {
  StandStill();
  // Waits up to 2 seconds after the last bite, while the container is held and at most 13 are in
  // the mouth. Afterwards the total decides: 11 eaten lead to Tasting, 12 to Evolving.
  const bool goesOn = _held && _numNutrientsInMouth <= MAX_NUTRIENTS_EATEN_AT_ONCE - 1 &&
                      (!_numNutrientsInMouth || _curStateTimer <= 2);
  if (goesOn) return;
  if (_numNutrientsEaten < REQUIRED_NUTRIENTS_FOR_EVOLVE) return SwitchState(CharacterState::Tasting);
  SwitchState(CharacterState::Evolving);
  Station().CheckForEvolution(kFast);
}

// To and fro, as long as nobody feeds it.
void CharacterNutritionController::RunAbout() {
  if (_numNutrientsInMouth) return SwitchState(CharacterState::Eating);
  FollowTarget(std::fmod(_curStateTimer, 2.2f) > 1.1f ? kDashRight : kDashLeft);
}

void CharacterNutritionController::FollowTarget(float x) {
  const float wanted = x + 0.5f;
  // Small shifts of the container are ignored: with 2.5 saved, x = 2.8 gives 3.3 and changes
  // nothing, x = 3 gives 3.5 and is taken. The initial 1000 lets the first target through.
  if (std::abs(wanted - _savedTarget) >= 1) _savedTarget = wanted;
  Lead({_savedTarget, Character().position.y}, true);
}

void CharacterNutritionController::ReactToNutrient(NutrientType type) {
  CharacterReactor& reactor = Character().reactor;
  if (Species().DislikesNutrient(type)) {
    Character().voice.PlayVoice(VoiceEffect::Puke);
    return reactor.React(ReactionEnum::Puke);
  }
  if (!Species().LikesNutrient(type)) return reactor.StopReaction();
  const bool evolves = _numLikedNutrientsEaten >= REQUIRED_NUTRIENTS_FOR_EVOLVE;
  if (_numLikedNutrientsEaten >= REQUIRED_NUTRIENTS_FOR_NURTURE) {
    // Read before Grant, which this result decides. A new grant also skips the Yummy reaction
    // below.
    const bool isNew = !Station().WillEvolve(kFast) && Station().SavedType() != kFast;
    if (isNew) Station().Grant(kFast);
    if (evolves) Station().CheckForEvolution(kFast);
    if (isNew) return;
  }
  Character().voice.PlayVoice(VoiceEffect::Yummy);
  reactor.React(ReactionEnum::Yummy);
}

}  // namespace Greenvat
