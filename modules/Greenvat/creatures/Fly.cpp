#include "modules/Greenvat/creatures/Fly.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Greenvat/creatures/Storm.h"
#include "modules/Greenvat/shell/SceneController.h"

using namespace engine;

namespace Greenvat {

static constexpr int32_t kFlytrap = 58;
static constexpr int kVisitsBetween = 4;

void Fly::Fields(FieldVisitor& f) {
  f("body", body), f("perches", perches), f("damp", damp), f("maxSpeed", maxSpeed),
      f("orbitSpeed", orbitSpeed);
  f("orbitRadius", orbitRadius), f("mouthOffset", mouthOffset);
}

bool Fly::SleepsAt(int64_t utcSeconds) {
  const int64_t hour = utcSeconds / 3600 % 24, weekday = (utcSeconds / 86400 + 4) % 7;  // Sunday is 0
  const bool isLate = hour >= 23;
  if (weekday == 0 || weekday == 6) return (hour >= 3 && hour <= 10) || (weekday == 0 && isLate);
  return hour < 7 || (weekday != 5 && isLate);
}

// The flytrap always has company, the others at every fifth visit of the room.
void Fly::LateSetup() {
  const CharacterPlant* plant = SceneController::CurrentPlantOfScene();
  isHunted_ = plant && plant->Species().type == kFlytrap;
  if (!isHunted_ && (*appearCount)++ != kVisitsBetween) return Owner().SetActive(false);
  if (!isHunted_) appearCount = 0;
  StartIdling();
  if (!isHunted_) StartFlying();
}

void Fly::Place(const Vector3& at) {
  const Vector3 way = at - position_;
  position_ = at;
  Owner().SetPosition(at);
  Owner().SetLocalEulerAngles({0, Clamp(way.x * 200, -24.0f, 24.0f), 0});
}

// --- At rest

void Fly::StartIdling() {
  _state = State::Idle;
  _currentIdlePOI = static_cast<size_t>(Random::Range(0, static_cast<int>(perches.size())));
  Place(perches[_currentIdlePOI]->Position());
  _isSleeping = SleepsAt(engine::Clock::UtcMilliseconds() / 1000) || Random::Value() < 0.25f;
}

void Fly::Sit(float seconds) {
  const Bounds plant = SceneController::CurrentPlantOfScene()->GetBounds();
  const Vector3 near(Clamp(position_.x, plant.Min().x, plant.Max().x),
                     Clamp(position_.y, plant.Min().y, plant.Max().y), position_.z);
  const float away = Distance(near, position_);
  if (away < 1) return StartFlying();
  if (away < 2) _isSleeping = false;
  body->LookAt(_isSleeping ? position_ + Vector3(0, -2, -3) : plant.center);
  if ((_nextBuzz -= seconds) > 0) return;
  _nextBuzz = Random::Range(2.0f, 5.0f);
  body->Jiggle(0.4f);
  if (!_isSleeping) Sounds().PlayEffect("flyBuzz", position_);
}

// --- In the air

void Fly::StartFlying() {
  _state = State::Flying;
  _followPos = position_;
  _velocity = {0, 5, 0};
  _orbitTime = 0;
  _isSleeping = false;
}

Fly::Vector3 Fly::Orbit(float radius, float seconds) {
  _orbitTime += seconds * orbitSpeed * _movementFactor;
  return {std::sin(_orbitTime) * radius, 0.25f * std::sin(_orbitTime * 0.37f), std::cos(_orbitTime) * radius};
}

void Fly::FlyAbout(float seconds) {
  CharacterPlant& plant = *SceneController::CurrentPlantOfScene();
  const Vector3 mouth = plant.MouthPosition();
  const float lingers = Clamp01((_closeToTargetTime - 3) * 0.5f);
  const Vector3 target = mouth + Vector3(0, mouthOffset * (1 - 0.3f * lingers), -0.6f);
  _velocity = _velocity * (1 - std::min(1.0f, damp * seconds)) + (target - _followPos) * (6 * seconds);
  if (_velocity.Length() > maxSpeed) _velocity = _velocity.Normalized() * maxSpeed;
  _followPos += _velocity * seconds;
  const float away = Distance(_followPos, target);
  _closeToTargetTime = away < 2 ? _closeToTargetTime + seconds : 0;
  _orbitWeight =
      Lerp(_orbitWeight, (isHunted_ ? 1 - lingers : 1) * Clamp01(1.4f - away / 8), Clamp01(10 * seconds));

  const Storm* storm = Storm::Instance().Get();
  const bool isFrightened = storm && storm->IsAnimating() && storm->AnimationTime() > 0.2f;
  _movementFactor =
      Lerp(_movementFactor, isFrightened ? 4.2f : 1, Clamp01((isFrightened ? 20.0f : 1.0f) * seconds));
  if (isFrightened) _velocity = {};
  Place(_followPos + Orbit(_orbitWeight * orbitRadius, seconds));
  body->LookAt(mouth);
  Sounds().PlayLoop("flyLoop", flyingLoop_, position_, 0.2f + 0.8f * Clamp01(_velocity.Length() / maxSpeed));
  if (away < 5) plant.LookAt().LookAtPosition(position_, 0.8f - 0.6f * Clamp01(1 - away / 5), 0.5f);
  if (!isHunted_) return;
  plant.gapes = away < 5;
  const Vector3 near = position_ - mouth;
  const bool isInReach = near.y > 0 && near.y < 0.9f * mouthOffset && std::abs(near.x) < 0.5f;
  _closeToMouthTime = isInReach ? _closeToMouthTime + seconds : 0;
  if (_closeToMouthTime > 0.7f || (isInReach && near.XY().Length() < 0.1f)) BeEaten();
}

// --- Eaten

void Fly::BeEaten() {
  CharacterPlant& plant = *SceneController::CurrentPlantOfScene();
  _state = State::Eaten;
  _stateTime = 0;
  plant.gapes = false;
  plant.Reactor().React(ReactionEnum::Eat);
  Sounds().PlayEffect("flyEaten", position_);
  Place({0, 100, 0});
}

void Fly::Digest(float seconds) {
  CharacterPlant& plant = *SceneController::CurrentPlantOfScene();
  const float before = _stateTime;
  _stateTime += seconds;
  if (before < 1 && _stateTime >= 1) plant.Reactor().React(ReactionEnum::Taste);
  if (_stateTime < 2.65f) return;
  plant.Reactor().React(ReactionEnum::Surprised, 0, 2);
  StartIdling();
}

void Fly::Tick() {
  const float seconds = Time::DeltaTime();
  if (!SceneController::CurrentPlantOfScene() || !Owner().IsActive()) return;
  if (_state == State::Idle) Sit(seconds);
  if (_state == State::Flying) FlyAbout(seconds);
  if (_state == State::Eaten) Digest(seconds);
}

}  // namespace Greenvat
