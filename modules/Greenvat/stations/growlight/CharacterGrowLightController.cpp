/*
 * Drives a plant's behaviour under the lamp. Each tick copies the lamp's state, and while it is
 * on, finds where the light meets the floor, adds up warmth, and sets a walking target and a gaze
 * or lean. The timers kept on the way then decide the reactions, so the animations come after the
 * light. Warmth gathered stays when the lamp goes off, while the time for which it has been lit
 * starts again from zero.
 */
#include "modules/Greenvat/stations/growlight/CharacterGrowLightController.h"

#include <algorithm>

#include "modules/Greenvat/game/GameManager.h"
#include "toolkit/debug/DebugDraw.h"

using namespace engine;

namespace Greenvat {

void CharacterGrowLightController::Setup() {
  // The scene must be led by a GrowLightController: the cast gives null for another kind, and Tick
  // uses the result right away.
  controller_ = dynamic_cast<const GrowLightController*>(SceneController::Instance());
}

void CharacterGrowLightController::Tick(float seconds) {
  lampInfo_ = controller_->GetLampInfo();
  // Cleared each tick because only a light lover under a lit lamp sets it again; otherwise it
  // would stay bent in the dark.
  Character().leansTo.reset();
  bool inLight = false;
  if (lampInfo_.affectsCharacter) {
    lightOnDuration_ += seconds;
    inLight = TickInLight(seconds);
  } else {
    lightOnDuration_ = 0;
  }
  UpdateAnimations();
  // Who is done goes on steaming outside of the light.
  if (inLight)
    Character().NurtureEffects().EmitWarmth(0.5f + CookedProgress());
  else if (hasReachedThreshold_)
    Character().NurtureEffects().EmitWarmth(CookedProgress());
}

float CharacterGrowLightController::PointDistanceToLightRay(const Vector3& point) const {
  const Vector3 way = point - lampInfo_.position, light = lampInfo_.lightDirection;
  // Takes off the part that runs along the light, which leaves the distance straight across. With
  // a lamp shining straight down from x = 0, a plant at x = 1.5 is 1.5 away, whatever the height.
  // This needs a direction of length 1.
  return (way - light * Dot(way, light)).Length();
}

bool CharacterGrowLightController::TickInLight(float seconds) {
  const Vector3 place = Character().Movement().position;
  float far = 0;
  // The floor is taken at the plant's own height.
  if (!Plane({0, 1, 0}, {0, place.y, 0}).Raycast({lampInfo_.position, lampInfo_.lightDirection}, far))
    return false;  // it shines over the floor
  const Vector3 spot = lampInfo_.position + lampInfo_.lightDirection * far;
  const float distance = PointDistanceToLightRay(place);
  const bool inLight = distance < LIGHT_COOK_RANGE;
  if (inLight) {
    UpdateCookingProgress(distance, seconds);
    Speak();
  }
  if (Species().likesLight)
    MoveToLight(seconds);
  else
    AvoidLight(spot, seconds);
  UpdateLookAt(place - spot);
  return inLight;
}

void CharacterGrowLightController::Speak() {
  CharacterVoice& voice = Character().Voice();
  if (!voice.Available(1)) return;
  voice.PlayVoice(WillEvolve()           ? VoiceEffect::HappyEvolution
                  : Species().likesLight ? VoiceEffect::FeelNice
                                         : VoiceEffect::AnnoyedGrunt);
}

void CharacterGrowLightController::UpdateCookingProgress(float distanceToLight, float seconds) {
  // A second counts fully in the middle of the light and only 0.3 at the rim. At distance 1 it
  // counts 0.65, so 5.5 seconds' worth takes about 8.5 seconds.
  inLightTotal_ += seconds * (0.3f + 0.7f * (1 - distanceToLight / LIGHT_COOK_RANGE));
  Character().tint = Game().Plants().NurtureEffects().Warm(CookedProgress());
  // Evolving is due after 4.5 and full warmth after 5.5, so a plant that will evolve leaves here
  // before the threshold below is reached.
  if (ShouldEvolve() && WillEvolve())
    return Character().NurtureEffects().CheckForEvolution(NurtureEffectType::Warm);
  if (hasReachedThreshold_ || CookedProgress() < 1) return;
  // Set once, so that the effect is saved and its trigger played a single time.
  hasReachedThreshold_ = true;
  Game().savedNurtureEffect = NurtureEffectType::Warm;
  Character().NurtureEffects().PlayTrigger();
}

float CharacterGrowLightController::MostRight() const {
  return std::min(MOVEMENT_RANGE, Character().Room().sceneBounds.Max().x - Character().Extents().x);
}

void CharacterGrowLightController::MoveToLight(float seconds) {
  const Vector3 place = Character().Movement().position, lamp = lampInfo_.position;
  // Coming within 0.2 of the lamp sets the wait back to zero, so small wobbles of the lamp don't
  // make the plant walk.
  wantsToMoveDuration_ = std::abs(place.x - lamp.x) > 0.2f ? wantsToMoveDuration_ + seconds : 0;
  if (wantsToMoveDuration_ >= controller_->moveDelay)
    SetTarget({Clamp(lamp.x, -MOVEMENT_RANGE, MostRight()), 0, 0});
}

// For developers.
static void ShowRange(Vector2 middle, float range, const Color& color) {
  Toolkit::DebugDraw::Rect({middle.x - range, middle.y - range, 2 * range, 2 * range}, color);
}

// To the side where there is room; otherwise it goes on, or away from the spot.
void CharacterGrowLightController::AvoidLight(const Vector3& spot, float seconds) {
  const CharacterMovement& movement = Character().Movement();
  const Vector3 away = movement.position - spot;
  wantsToMoveDuration_ = away.XY().Length() < LIGHT_PUSH_RANGE ? wantsToMoveDuration_ + seconds : 0;
  ShowRange({}, MOVEMENT_RANGE, {0, 0, 1});
  ShowRange(spot.XY(), LIGHT_PUSH_RANGE, {1, 0, 0});
  if (wantsToMoveDuration_ < controller_->moveDelay) return;
  // Half a unit beyond the push range, so that on arrival the wait is reset. A spot at x = 0 gives
  // -2.3 and 2.3. A spot at x = 1 gives 3.3 on the right, which is past MOVEMENT_RANGE, so the
  // plant goes to -1.3.
  const float left = spot.x - LIGHT_PUSH_RANGE - 0.5f, right = spot.x + LIGHT_PUSH_RANGE + 0.5f;
  bool goesLeft = movement.speed > 0.5f ? movement.velocity.x < 0 : away.x < 0;
  if (right >= MostRight()) goesLeft = true;
  if (left <= -MOVEMENT_RANGE) goesLeft = false;
  SetTarget({goesLeft ? left : right, 0, 0}, {0, 0, -1});
}

// The one leans towards the lamp and looks ahead, the other looks down, away from the light.
void CharacterGrowLightController::UpdateLookAt(const Vector3& lightToCharacter) {
  CharacterPlant& plant = Character();
  const Vector3 place = plant.Movement().position;
  if (Species().likesLight) {
    const Vector3 toLamp = lampInfo_.position - place;
    // A lamp 10 above and 2 aside gives about 11 degrees; 3 aside would be 17 and is held at 14.
    // The 0.1 keeps the angle finite when the lamp is level with the plant or below it.
    plant.leansTo = Clamp(std::atan2(toLamp.x, std::max(0.1f, toLamp.y)) * kRadToDeg, -14.0f, 14.0f);
    return plant.Reactor().LookAt(plant.GetCenterPosition() + Vector3(0, 2, -10), 0.2f, 0.5f, 0.5f);
  }
  // The bend angles turn into distances on the floor, so the larger angle gives the nearer point.
  // With a top at 2, angles of 60 and 10 give about 1.2 and 11.3.
  const float top = plant.GetBounds().Max().y,
              least = top * std::tan((90 - controller_->maxAvoidBendAngle) * kDegToRad),
              most = top * std::tan((90 - controller_->minAvoidBendAngle) * kDegToRad);
  const float away = std::min(std::max(std::abs(lightToCharacter.x), least), most),
              side = lightToCharacter.x > 0 ? 1.0f : -1.0f;
  plant.Reactor().LookAt({place.x + side * away, 0, place.z - 1.5f * away}, 0, 0.8f, 2);
}

void CharacterGrowLightController::UpdateAnimations() {
  CharacterReactor& reactor = Character().Reactor();
  if (WillEvolve()) {
    if (lightOnDuration_ >= controller_->animationDelay)
      reactor.React(ReactionEnum::EvolutionBuildup, 0.4f);
    else if (!hasReachedThreshold_)
      reactor.StopReaction(1);
  } else if (lightOnDuration_ >= controller_->animationDelay &&
             wantsToMoveDuration_ < controller_->moveDelay) {
    reactor.React(Species().likesLight ? ReactionEnum::StationLike : ReactionEnum::StationDislike, 0.5f, 1);
  }
}

}  // namespace Greenvat
