/*
 * While the lamp is on, finds where its ray meets the floor at the plant's height, adds up warmth
 * near the ray, and steers the plant and its gaze towards the light or away from it. SetLamp
 * supplies the ray that Tick works with. The warmth total only grows, and it drives the tint, the
 * evolution and the reward. Two timers delay reactions and walking, so a short flicker or a small
 * drift changes nothing.
 */
#include "modules/Greenvat/character/CharacterGrowLightController.h"

#include <algorithm>

using namespace engine;

namespace Greenvat {

void CharacterGrowLightController::Tick(float seconds) {
  bool inLight = false;
  if (_lampInfo.affectsCharacter) {
    _lightOnDuration += seconds;
    inLight = TickInLight(seconds);
  } else {
    // The delay before a reaction counts anew each time the lamp goes on.
    _lightOnDuration = 0;
  }
  // Has to follow TickInLight, whose move timer and threshold it reads. The strength set next runs
  // from 0.5 to 1.5 in the light.
  UpdateAnimations();
  // Who is done goes on steaming outside of the light.
  _warmStrength = inLight ? 0.5f + CookedProgress() : _hasReachedThreshold ? CookedProgress() : 0;
}

float CharacterGrowLightController::PointDistanceToLightRay(Vector2 point) const {
  const Vector2 way = point - _lampInfo.position, light = _lampInfo.lightDirection;
  // Takes away the part of the way that runs along the light, which needs a direction of length 1.
  // With the lamp at (0, 4) shining straight down, the point (1.5, 0) is 1.5 away.
  return (way - light * Dot(way, light)).Length();
}

bool CharacterGrowLightController::TickInLight(float seconds) {
  const Vector2 place = Character().position, light = _lampInfo.lightDirection;
  const float down = (place.y - _lampInfo.position.y) / (std::abs(light.y) < 1e-5f ? 1e-5f : light.y);
  if (std::abs(light.y) < 1e-5f || down <= 0) return false;  // it shines over the floor
  const Vector2 spot = _lampInfo.position + light * down;
  const float distance = PointDistanceToLightRay(place);
  // Warmth goes by the distance to the ray, while shying away goes by the spot on the floor; with
  // a slanting lamp the two differ.
  const bool inLight = distance < LIGHT_COOK_RANGE;
  if (inLight) {
    UpdateCookingProgress(distance, seconds);
    Speak();
  }
  if (Species().likesLight)
    MoveToLight(seconds);
  else
    AvoidLight(spot, seconds);
  UpdateLookAt(place.x - spot.x);
  return inLight;
}

void CharacterGrowLightController::Speak() {
  CharacterVoice& voice = Character().voice;
  if (!voice.Available(1)) return;
  voice.PlayVoice(Station().WillEvolve(NurtureEffectType::Warm) ? VoiceEffect::HappyEvolution
                  : Species().likesLight                        ? VoiceEffect::FeelNice
                                                                : VoiceEffect::AnnoyedGrunt);
}

void CharacterGrowLightController::UpdateCookingProgress(float distanceToLight, float seconds) {
  static constexpr Color kWarm{1, 0.5f, 0.16f, 0.34f};
  // Full speed on the ray, 0.65 at a distance of 1, and close to 0.3 at the edge. So 5.5 s are
  // enough in the middle, but about 18 s are needed at the rim.
  _inLightTotal += seconds * (0.3f + 0.7f * (1 - distanceToLight / LIGHT_COOK_RANGE));
  Character().view.tint = kWarm.WithAlpha(kWarm.a * CookedProgress());
  // Evolving is due after 4.5 s, before the 5.5 s of the reward, and returns early, so a plant
  // about to evolve does not get to the grant below.
  if (ShouldEvolve() && Station().WillEvolve(NurtureEffectType::Warm)) {
    Character().reactor.React(ReactionEnum::EvolutionBuildup);
    Station().CheckForEvolution(NurtureEffectType::Warm);
    return;
  }
  if (_hasReachedThreshold || CookedProgress() < 1) return;
  _hasReachedThreshold = true;
  Station().Grant(NurtureEffectType::Warm);
}

void CharacterGrowLightController::MoveToLight(float seconds) {
  const float lamp = _lampInfo.position.x;
  // Being within 0.2 of the lamp sets the wish back to 0, so only a lasting distance makes it
  // walk.
  _wantsToMoveDuration = std::abs(Character().position.x - lamp) > 0.2f ? _wantsToMoveDuration + seconds : 0;
  if (_wantsToMoveDuration >= moveDelay)
    Lead({Clamp(lamp, -MOVEMENT_RANGE, MOVEMENT_RANGE), Character().position.y});
}

// To the side where there is room; otherwise it goes on, or away from the spot.
void CharacterGrowLightController::AvoidLight(Vector2 spot, float seconds) {
  const Vector2 away = Character().position - spot;
  _wantsToMoveDuration = away.Length() < LIGHT_PUSH_RANGE ? _wantsToMoveDuration + seconds : 0;
  if (_wantsToMoveDuration < moveDelay) return;
  // The goal lies 0.5 beyond the push range, so the wish to move ends on arrival. For a spot at 1
  // the sides are -1.3 and 3.3; the right one is out of range, so it goes left.
  const float left = spot.x - LIGHT_PUSH_RANGE - 0.5f, right = spot.x + LIGHT_PUSH_RANGE + 0.5f;
  const Vector2 velocity = Character().velocity;
  // A plant already under way keeps its direction, even when that leads through the spot.
  bool goesLeft = velocity.Length() > 0.5f ? velocity.x < 0 : away.x < 0;
  if (right >= MOVEMENT_RANGE) goesLeft = true;
  if (left <= -MOVEMENT_RANGE) goesLeft = false;
  Lead({goesLeft ? left : right, Character().position.y}, true);
}

// The one leans towards the lamp, the other looks down, away from the light.
void CharacterGrowLightController::UpdateLookAt(float lightToCharacter) {
  CharacterPlant& plant = Character();
  if (Species().likesLight) {
    const Vector2 toLamp = _lampInfo.position - plant.position;
    // A lamp 0.5 to the right and 4 above gives about -7 degrees. The floor of 0.1 keeps a low
    // lamp from turning the angle over.
    plant.leansTo = Clamp(-std::atan2(toLamp.x, std::max(0.1f, toLamp.y)) * kRadToDeg, -14.0f, 14.0f);
    return plant.reactor.LookAt(plant.view.Middle(), 0.2f, 0.5f, 0.5f);
  }
  // The larger bend angle gives the nearer point: at height 1 the gaze lands between about 0.58
  // and 2.14 to the side.
  const float top = plant.view.Height(), least = top * std::tan((90 - maxAvoidBendAngle) * kDegToRad),
              most = top * std::tan((90 - minAvoidBendAngle) * kDegToRad);
  const float side = lightToCharacter > 0 ? 1.0f : -1.0f,
              away = std::min(std::max(std::abs(lightToCharacter), least), most);
  plant.reactor.LookAt({plant.position.x + side * away, plant.position.y}, 0, 0.8f, 2);
}

void CharacterGrowLightController::UpdateAnimations() {
  CharacterReactor& reactor = Character().reactor;
  if (Station().WillEvolve(NurtureEffectType::Warm)) {
    if (_lightOnDuration >= animationDelay)
      reactor.React(ReactionEnum::EvolutionBuildup, 0.4f);
    else if (!_hasReachedThreshold)
      reactor.StopReaction(1);
  } else if (_lightOnDuration >= animationDelay && _wantsToMoveDuration < moveDelay) {
    // Shown only until the wish to move has lasted moveDelay; from then on walking takes over.
    reactor.React(Species().likesLight ? ReactionEnum::StationLike : ReactionEnum::StationDislike, 0.5f, 1);
  }
}

}  // namespace Greenvat
