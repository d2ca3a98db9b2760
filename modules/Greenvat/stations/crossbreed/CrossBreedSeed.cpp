/*
 * Takes one seed from a bag to the bottle. Tick runs the step for its state: it grows at the bag's
 * pivot, shrinks back into it, or falls. The fall has three parts, told apart by rail_ and
 * goingInsideBottleTime_: down until it meets a rail, along that to its end, then a hop. Once done
 * its state is None, by which the selector's pool knows that it can be used again.
 */
#include "modules/Greenvat/stations/crossbreed/CrossBreedSeed.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/core/Fields.h"
#include "engine/core/Random.h"
#include "modules/Greenvat/game/SceneController.h"

using namespace engine;

namespace Greenvat {

static constexpr float kRadius = 0.45f, kGravity = -9.81f, kRollSpeed = 15;

void SeedRail::Fields(FieldVisitor& f) { f("from", from), f("to", to); }
// Zero anywhere above the rail, otherwise the gap to its nearer end: for a rail from 2 to 6, x =
// 7.5 gives 1.5. A rail may run to either side, hence the min and max.
float SeedRail::DistanceTo(float x) const {
  return std::abs(x - Clamp(x, std::min(from.x, to.x), std::max(from.x, to.x)));
}
// Beyond its ends a rail keeps the height of that end. from.x and to.x must differ, as their
// difference divides.
float SeedRail::HeightAt(float x) const {
  return Lerp(from.y, to.y, Clamp01((x - from.x) / (to.x - from.x)));
}

void CrossBreedSeed::Fields(FieldVisitor& f) {
  f("onAppearOffsetCurve", onAppearOffsetCurve), f("pulledOffsetCurve", pulledOffsetCurve),
      f("pressedOffsetCurve", pressedOffsetCurve);
  f("onAppearScaleCurve", onAppearScaleCurve), f("pulledScaleCurve", pulledScaleCurve),
      f("pressedScaleCurve", pressedScaleCurve);
}

void CrossBreedSeed::ReadyForRelease() {
  state_ = StateEnum::None;
  Owner().SetActive(false);
}

// Seeds are used again, so what the last flight left in weights and flags is cleared here. Grow(0)
// puts it at the pivot at once; otherwise it would be seen where it last vanished until the next
// Tick.
void CrossBreedSeed::Appear(SceneObject& pivot, int32_t type, SeedType look) {
  plantType = type;
  appearPivot_ = &pivot;
  state_ = StateEnum::Appear;
  weight_ = appearWeight_ = appearTime_ = 0;
  fallAfterAppear_ = pressed_ = false;
  const std::string name = NameOf(look);
  for (SceneObject* child : Owner().Children()) child->SetActive(child->Name() == name);
  Owner().SetActive(true);
  Grow(0);
}

void CrossBreedSeed::FallStart() {
  if (state_ == StateEnum::Appear) fallAfterAppear_ = true;
}

// A promised fall can't be taken back. The place is kept in the pivot's space, so the seed stays
// with a swinging bag.
void CrossBreedSeed::HideStart() {
  if (state_ != StateEnum::Appear || fallAfterAppear_) return;
  state_ = StateEnum::Hide;
  hideLocalToPivotPosition_ = appearPivot_->InverseTransformPoint(Owner().Position());
}

// --- Each frame

CrossBreedSeed::Event CrossBreedSeed::Tick(float seconds, const std::vector<SeedRail>& rails,
                                           const Vector3& target) {
  // Grow may switch to Fall, and then the first step of the fall follows in this same call.
  if (state_ == StateEnum::Appear) Grow(seconds);
  if (state_ == StateEnum::Hide) Shrink(seconds);
  return state_ == StateEnum::Fall ? Fall(seconds, rails, target) : Event::None;
}

// At its bag. It hurries when it is to fall.
void CrossBreedSeed::Grow(float seconds) {
  appearTime_ += seconds * (fallAfterAppear_ ? 2.5f : 1);
  const Toolkit::Vector2AnimationCurve& grows = pressed_ ? pressedScaleCurve : onAppearScaleCurve;
  const bool isOut = appearTime_ > grows.Duration();
  // The pull counts only once the curve is through. At 60 frames a second a third of the gap
  // closes per frame; before a fall the weight goes back to 0.
  if (isOut) appearWeight_ += ((fallAfterAppear_ ? 0 : weight_) - appearWeight_) * Clamp01(seconds * 20);
  const float below =
      (pressed_ ? pressedOffsetCurve : onAppearOffsetCurve)(appearTime_) + pulledOffsetCurve(appearWeight_);
  const Vector2 scale = grows.Evaluate(appearTime_) + pulledScaleCurve.Evaluate(appearWeight_);
  const float wide = std::max(0.01f, scale.x);
  Owner().SetLocalScale({wide, std::max(0.01f, scale.y), wide});
  Owner().SetRotation(appearPivot_->Rotation());
  Owner().SetPosition(appearPivot_->Position() - appearPivot_->Up() * below);
  if (fallAfterAppear_ && isOut) StartFalling();
}

// Back into its bag.
void CrossBreedSeed::Shrink(float seconds) {
  ScaleTo(0.01f, seconds * 5);
  hideLocalToPivotPosition_.y += (2 - hideLocalToPivotPosition_.y) * Clamp01(seconds * 2);
  Owner().SetRotation(appearPivot_->Rotation());
  Owner().SetPosition(appearPivot_->TransformPoint(hideLocalToPivotPosition_));
  // With equal sides s this is 3 * s * s < 0.1, so it is gone at about 0.18, before it gets to the
  // 0.01 it heads for.
  if (Owner().LocalScale().SqrLength() < 0.1f) ReadyForRelease();
}

void CrossBreedSeed::ScaleTo(float scale, float share) {
  Owner().SetLocalScale(Lerp(Owner().LocalScale(), Vector3(scale, scale, scale), Clamp01(share)));
}

// --- Down to the bottle

void CrossBreedSeed::StartFalling() {
  state_ = StateEnum::Fall;
  rail_ = nullptr;
  lifeTimer_ = LIFETIME;
  goingInsideBottleTime_ = -1;
  velocity_ = {};
  fallingVelocity_ = {0, -20, 0};
  angularVelocity_ = Vector3(Random::Range(5.0f, 10.0f), 0, -Random::Range(10.0f, 20.0f)) * kRadToDeg;
  Sounds().PlayEffect("breedSeedJumps", Owner().Position());
}

CrossBreedSeed::Event CrossBreedSeed::Fall(float seconds, const std::vector<SeedRail>& rails,
                                           const Vector3& target) {
  lifeTimer_ -= seconds;
  Event event = Event::None;
  if (goingInsideBottleTime_ >= 0) {
    event = Hop(seconds, target);
  } else {
    ScaleTo(1, seconds * 30);
    Owner().Rotate(angularVelocity_ * seconds);
    if (!rail_) {
      Drop(seconds, rails);
    } else if (Roll(seconds, target)) {
      SetTargetPosition(target);
      event = Event::ReachesBottle;
    }
  }
  if (lifeTimer_ < 0) ReadyForRelease();
  return event;
}

// Onto the rail below it; over the funnel, onto the nearest one's end.
void CrossBreedSeed::Drop(float seconds, const std::vector<SeedRail>& rails) {
  fallingVelocity_.y += kGravity * seconds;
  Vector3 place = Owner().Position() + fallingVelocity_ * seconds;
  const auto away = [&place](const SeedRail& rail) { return rail.DistanceTo(place.x); };
  // rails must not be empty, and must stay where they are while a seed rolls, because rail_ points
  // into them.
  const SeedRail& rail = *std::ranges::min_element(rails, {}, away);
  if (place.y <= rail.HeightAt(place.x) + kRadius) {
    rail_ = &rail;
    place.y = rail.HeightAt(place.x) + kRadius;
  }
  Owner().SetPosition(place);
}

// Faster and faster.
bool CrossBreedSeed::Roll(float seconds, const Vector3& target) {
  velocity_.x += (kRollSpeed - velocity_.x) * Clamp01(seconds * 5);
  const Vector3 place = Owner().Position();
  // velocity_.x is a plain speed here, at most 15 * 5 = 75 a second; the direction comes from the
  // rail's end. The exact comparison below relies on MoveTowards stopping there.
  const float x = MoveTowards(place.x, rail_->to.x, velocity_.x * 5 * seconds);
  Owner().SetPosition({x, rail_->HeightAt(x) + kRadius, Lerp(place.z, target.z, Clamp01(seconds * 20))});
  return x == rail_->to.x;
}

void CrossBreedSeed::SetTargetPosition(const Vector3& target) {
  const float way = target.x - Owner().Position().x, side = way >= 0 ? 1.0f : -1.0f;
  // From here on fallingVelocity_ serves as an acceleration: Hop multiplies its y by kGravity,
  // which gives 98 to 147 downwards. Sent up at 20, the seed turns after 0.14 to 0.2 seconds.
  fallingVelocity_ = {Random::Range(1.0f, 3.0f) * side, Random::Range(10.0f, 15.0f), 0};
  angularVelocity_ = {Random::Range(700.0f, 800.0f) * 1.5f, 0, angularVelocity_.z / 2};
  velocity_ = {way * 3.5f, 20, 0};
  lifeTimer_ = 1;
  goingInsideBottleTime_ = 0;
  hasPlayedBottleTapAnimation_ = false;
}

// Up, over and in; on its way down nothing leads it past the neck.
CrossBreedSeed::Event CrossBreedSeed::Hop(float seconds, const Vector3& target) {
  goingInsideBottleTime_ += seconds;
  const float free = 1 - Clamp01((goingInsideBottleTime_ - 0.3f) / 0.3f);
  Vector3 place = Owner().Position() + velocity_ * seconds;
  place.x = Lerp(target.x, place.x, free);
  const bool isFalling = velocity_.y < 0;
  // Sets in at 1.5 above the target and is complete at 1 above, where the seed is exactly over it.
  if (isFalling) place.x = Lerp(place.x, target.x, Clamp01((target.y - place.y + 1.5f) * 2));
  place.z = Lerp(place.z, target.z, Clamp01(seconds * 20));
  Owner().SetPosition(place);
  velocity_.y += seconds * fallingVelocity_.y * kGravity;
  velocity_.x += seconds * fallingVelocity_.x;
  angularVelocity_ = angularVelocity_ * (1 - Clamp01(seconds));
  Owner().Rotate(angularVelocity_ * (2 * seconds));
  ScaleTo(0.6f, seconds * 10);
  if (place.y < target.y - 6) ReadyForRelease();
  // The exchange stands last, so the flag is set only by the frame that taps, and a hop taps at
  // most once.
  const bool taps = isFalling && place.y < target.y + 1 && !std::exchange(hasPlayedBottleTapAnimation_, true);
  return taps ? Event::TapsBottle : Event::None;
}

}  // namespace Greenvat
