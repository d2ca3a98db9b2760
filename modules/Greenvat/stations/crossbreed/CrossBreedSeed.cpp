#include "modules/Greenvat/stations/crossbreed/CrossBreedSeed.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/core/Fields.h"
#include "engine/core/Random.h"
#include "modules/Greenvat/shell/SceneController.h"

using namespace engine;

namespace Greenvat {

static constexpr float kRadius = 0.45f, kGravity = -9.81f, kRollSpeed = 15;

void SeedRail::Fields(FieldVisitor& f) { f("from", from), f("to", to); }
bool SeedRail::Covers(float x) const { return x >= std::min(from.x, to.x) && x <= std::max(from.x, to.x); }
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
  state = StateEnum::None;
  Owner().SetActive(false);
}

void CrossBreedSeed::Appear(SceneObject& pivot, int32_t type, SeedType look) {
  plantType = type;
  _appearPivot = &pivot;
  state = StateEnum::Appear;
  weight_ = _appearWeight = _appearTime = 0;
  _fallAfterAppear = _pressed = false;
  const std::string name = NameOf(look);
  for (SceneObject* child : Owner().Children()) child->SetActive(child->Name() == name);
  Owner().SetActive(true);
  Grow(0);
}

void CrossBreedSeed::FallStart() {
  if (state == StateEnum::Appear) _fallAfterAppear = true;
}

void CrossBreedSeed::HideStart() {
  if (state != StateEnum::Appear || _fallAfterAppear) return;
  state = StateEnum::Hide;
  _hideLocalToPivotPosition = _appearPivot->InverseTransformPoint(Owner().Position());
}

// --- Each frame

CrossBreedSeed::Event CrossBreedSeed::Tick(float seconds, const std::vector<SeedRail>& rails,
                                           const Vector3& target) {
  if (state == StateEnum::Appear) Grow(seconds);
  if (state == StateEnum::Hide) Shrink(seconds);
  return state == StateEnum::Fall ? Fall(seconds, rails, target) : Event::None;
}

// At its bag. It hurries when it is to fall.
void CrossBreedSeed::Grow(float seconds) {
  _appearTime += seconds * (_fallAfterAppear ? 2.5f : 1);
  const Toolkit::Vector2AnimationCurve& grows = _pressed ? pressedScaleCurve : onAppearScaleCurve;
  const bool isOut = _appearTime > grows.Duration();
  if (isOut) _appearWeight += ((_fallAfterAppear ? 0 : weight_) - _appearWeight) * Clamp01(seconds * 20);
  const float below =
      (_pressed ? pressedOffsetCurve : onAppearOffsetCurve)(_appearTime) + pulledOffsetCurve(_appearWeight);
  const Vector2 scale = grows.Evaluate(_appearTime) + pulledScaleCurve.Evaluate(_appearWeight);
  const float wide = std::max(0.01f, scale.x);
  Owner().SetLocalScale({wide, std::max(0.01f, scale.y), wide});
  Owner().SetRotation(_appearPivot->Rotation());
  Owner().SetPosition(_appearPivot->Position() - _appearPivot->Up() * below);
  if (_fallAfterAppear && isOut) StartFalling();
}

// Back into its bag.
void CrossBreedSeed::Shrink(float seconds) {
  ScaleTo(0.01f, seconds * 5);
  _hideLocalToPivotPosition.y += (2 - _hideLocalToPivotPosition.y) * Clamp01(seconds * 2);
  Owner().SetRotation(_appearPivot->Rotation());
  Owner().SetPosition(_appearPivot->TransformPoint(_hideLocalToPivotPosition));
  if (Owner().LocalScale().SqrLength() < 0.1f) ReadyForRelease();
}

void CrossBreedSeed::ScaleTo(float scale, float share) {
  Owner().SetLocalScale(Lerp(Owner().LocalScale(), Vector3(scale, scale, scale), Clamp01(share)));
}

// --- Down to the bottle

void CrossBreedSeed::StartFalling() {
  state = StateEnum::Fall;
  _rail = nullptr;
  _lifeTimer = LIFETIME;
  _goingInsideBottleTime = -1;
  _velocity = {};
  _fallingVelocity = {0, -20, 0};
  _angularVelocity = Vector3(Random::Range(5.0f, 10.0f), 0, -Random::Range(10.0f, 20.0f)) * kRadToDeg;
  Sounds().PlayEffect("breedSeedJumps", Owner().Position());
}

CrossBreedSeed::Event CrossBreedSeed::Fall(float seconds, const std::vector<SeedRail>& rails,
                                           const Vector3& target) {
  _lifeTimer -= seconds;
  Event event = Event::None;
  if (_goingInsideBottleTime >= 0) {
    event = Hop(seconds, target);
  } else {
    ScaleTo(1, seconds * 30);
    Owner().Rotate(_angularVelocity * seconds);
    if (!_rail) {
      Drop(seconds, rails);
    } else if (Roll(seconds, target)) {
      SetTargetPosition(target);
      event = Event::ReachesBottle;
    }
  }
  if (_lifeTimer < 0) ReadyForRelease();
  return event;
}

// Onto the rail below it.
void CrossBreedSeed::Drop(float seconds, const std::vector<SeedRail>& rails) {
  _fallingVelocity.y += kGravity * seconds;
  Vector3 place = Owner().Position() + _fallingVelocity * seconds;
  for (const SeedRail& rail : rails) {
    if (!rail.Covers(place.x) || place.y > rail.HeightAt(place.x) + kRadius) continue;
    _rail = &rail;
    place.y = rail.HeightAt(place.x) + kRadius;
  }
  Owner().SetPosition(place);
}

// Faster and faster.
bool CrossBreedSeed::Roll(float seconds, const Vector3& target) {
  _velocity.x += (kRollSpeed - _velocity.x) * Clamp01(seconds * 5);
  const Vector3 place = Owner().Position();
  const float x = MoveTowards(place.x, _rail->to.x, _velocity.x * 5 * seconds);
  Owner().SetPosition({x, _rail->HeightAt(x) + kRadius, Lerp(place.z, target.z, Clamp01(seconds * 20))});
  return x == _rail->to.x;
}

void CrossBreedSeed::SetTargetPosition(const Vector3& target) {
  const float way = target.x - Owner().Position().x, side = way >= 0 ? 1.0f : -1.0f;
  _fallingVelocity = {Random::Range(1.0f, 3.0f) * side, Random::Range(10.0f, 15.0f), 0};
  _angularVelocity = {Random::Range(700.0f, 800.0f) * 1.5f, 0, _angularVelocity.z / 2};
  _velocity = {way * 3.5f, 20, 0};
  _lifeTimer = 1;
  _goingInsideBottleTime = 0;
  _hasPlayedBottleTapAnimation = false;
}

// Up, over and in; on its way down nothing leads it past the neck.
CrossBreedSeed::Event CrossBreedSeed::Hop(float seconds, const Vector3& target) {
  _goingInsideBottleTime += seconds;
  const float free = 1 - Clamp01((_goingInsideBottleTime - 0.3f) / 0.3f);
  Vector3 place = Owner().Position() + _velocity * seconds;
  place.x = Lerp(target.x, place.x, free);
  const bool isFalling = _velocity.y < 0;
  if (isFalling) place.x = Lerp(place.x, target.x, Clamp01((target.y - place.y + 1.5f) * 2));
  place.z = Lerp(place.z, target.z, Clamp01(seconds * 20));
  Owner().SetPosition(place);
  _velocity.y += seconds * _fallingVelocity.y * kGravity;
  _velocity.x += seconds * _fallingVelocity.x;
  _angularVelocity = _angularVelocity * (1 - Clamp01(seconds));
  Owner().Rotate(_angularVelocity * (2 * seconds));
  ScaleTo(0.6f, seconds * 10);
  if (place.y < target.y - 6) ReadyForRelease();
  const bool taps = isFalling && place.y < target.y + 1 && !std::exchange(_hasPlayedBottleTapAnimation, true);
  return taps ? Event::TapsBottle : Event::None;
}

}  // namespace Greenvat
