#include "modules/Greenvat/creatures/Fly.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/render/Camera.h"
#include "engine/scene/World.h"
#include "modules/Greenvat/creatures/Storm.h"
#include "modules/Greenvat/shell/ParticleSystemHub.h"
#include "modules/Greenvat/shell/SceneController.h"

using namespace engine;

namespace Greenvat {

static constexpr int32_t kFlytrap = 58;
static constexpr int kVisitsBetween = 4;

void Fly::Fields(FieldVisitor& f) {
  f("body", body), f("trail", trail), f("damp", damp), f("maxSpeed", maxSpeed), f("idleSpeed", idleSpeed),
      f("orbitSpeed", orbitSpeed), f("orbitRadius", orbitRadius), f("mouthOffset", _mouthOffset);
  f("idleUpAndDownCurve", idleUpAndDownCurve), f("sidewaysMovementCurve", sidewaysMovementCurve),
      f("orbitRadiusCurve", orbitRadiusCurve),
      f("orbitWeightBasedOnDistanceToFollowCurve", orbitWeightBasedOnDistanceToFollowCurve),
      f("normalizedSpeedToFlyPitchCurve", normalizedSpeedToFlyPitchCurve);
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
  if (!isHunted_ && appearCount++ != kVisitsBetween) return Owner().SetActive(false);
  if (!isHunted_) appearCount = 0;
  eyes.Setup(body);
  wings_ = {body->Owner().FindBelow("RightWing"), body->Owner().FindBelow("LeftWing")};
  _pois = World::FindAll<FlyPOI>();
  for (size_t i = _pois.size(); i > 1; --i)
    std::swap(_pois[i - 1], _pois[static_cast<size_t>(Random::Range(0, static_cast<int>(i))) % i]);
  StartIdling();
  if (!isHunted_) StartFlying();
}

void Fly::Place(const Vector3& at) {
  const Vector3 way = at - position_;
  position_ = at;
  Owner().SetPosition(at);
  Owner().SetLocalEulerAngles({Clamp(-way.y * 200, -24.0f, 24.0f), Clamp(way.x * 200, -24.0f, 24.0f), 0});
}

void Fly::BeatWings(float seconds) {
  wingTime_ = beats_ ? wingTime_ + seconds * 70 : 0;
  for (size_t i = 0; i < wings_.size(); ++i)
    if (wings_[i]) wings_[i]->SetLocalEulerAngles({0, 0, (i ? -1.0f : 1.0f) * 38 * std::sin(wingTime_)});
}

// --- At rest

bool Fly::IsSeen(const Vector3& place) const {
  const Vector3 view = SceneController::Instance()->GetCamera().WorldToViewport(place);
  return view.x >= 0 && view.x <= 1 && view.y >= 0 && view.y <= 1 && view.z > 0;
}

// The first perch is one that the child sees; later it comes back unnoticed.
void Fly::StartIdling() {
  _state = State::Idle;
  const bool wantsToBeSeen = !std::exchange(hasPerched_, true);
  for (size_t i = 0; i < _pois.size(); ++i) {
    _currentIdlePOIIt = (_currentIdlePOIIt + 1) % _pois.size();
    if (IsSeen(_pois[_currentIdlePOIIt]->Owner().Position()) == wantsToBeSeen) break;
  }
  const FlyPOI& perch = *_pois[_currentIdlePOIIt];
  Place(perch.Owner().Position());
  trail->Clear();
  trail->SetEmitting(false);
  beats_ = perch.type == FlyPOItype::Orbit;
  const bool isTired = SleepsAt(engine::Clock::UtcMilliseconds() / 1000) || Random::Value() < 0.25f;
  if (!beats_ && isTired) eyes.Sleep();
}

void Fly::Idle(float seconds) {
  const Bounds plant = SceneController::CurrentPlantOfScene()->GetBounds();
  const Vector3 near(Clamp(position_.x, plant.Min().x, plant.Max().x),
                     Clamp(position_.y, plant.Min().y, plant.Max().y), position_.z);
  const float away = Distance(near, position_);
  if (away < 1) return StartFlying();
  const FlyPOI& perch = *_pois[_currentIdlePOIIt];
  if (perch.type == FlyPOItype::Orbit) return Place(perch.Owner().Position() + Orbit(1, seconds));
  Sit(seconds, away, plant);
}

void Fly::Sit(float seconds, float away, const Bounds& plant) {
  if (away < 2 && eyes.IsSleeping()) eyes.Surprise();
  if (away < 15) eyes.LookAt(plant.center);
  if (away < 2) beats_ = true;
  if ((_wingsFlyChangeSpeedTime -= seconds) > 0) return;
  _wingsFlyChangeSpeedTime = Random::Range(0.05f, 0.2f) * (eyes.IsSleeping() ? 0.5f : 1);
  beats_ = !beats_;
  if (beats_)
    Sounds().PlayEffect("flyBuzz", position_);
  else
    _wingsFlyChangeSpeedTime += Random::Range(2.0f, 5.0f);
}

// --- In the air

void Fly::StartFlying() {
  _state = State::Flying;
  _followPos = position_;
  _velocity = {0, 5, 0};
  _orbitTime = _idleAnimationTime = 0;
  beats_ = true;
  trail->SetEmitting(true);
  if (eyes.IsSleeping()) eyes.Surprise();
}

Fly::Vector3 Fly::Orbit(float radius, float seconds) {
  auto looped = [](const Curve& curve, float time) {
    return curve.Empty() ? 0.0f : curve(Repeat(time, std::max(0.01f, curve.Duration())));
  };
  _idleAnimationTime += seconds * idleSpeed * _movementFactor;
  _orbitTime += seconds * orbitSpeed * _movementFactor;
  radius *= looped(orbitRadiusCurve, _orbitTime);
  return {std::sin(_orbitTime) * radius, looped(idleUpAndDownCurve, _idleAnimationTime),
          std::cos(_orbitTime) * radius + looped(sidewaysMovementCurve, _orbitTime) * (1 - _orbitWeight)};
}

void Fly::FlyAbout(float seconds) {
  CharacterPlant& plant = *SceneController::CurrentPlantOfScene();
  const Vector3 mouth = plant.MouthPosition();
  const float lingers = Clamp01((_closeToTargetTime - 3) * 0.5f);
  const Vector3 target = mouth + Vector3(0, _mouthOffset * (1 - 0.3f * lingers), -0.6f);
  _velocity = _velocity * (1 - std::min(1.0f, damp * seconds)) + (target - _followPos) * (6 * seconds);
  if (_velocity.Length() > maxSpeed) _velocity = _velocity.Normalized() * maxSpeed;
  const Vector3 before = _followPos;
  _followPos += _velocity * seconds;
  const Bounds& room = CollisionManager::Instance()->sceneBounds;
  _followPos.x = Clamp(_followPos.x, room.Min().x - 0.5f, room.Max().x + 0.5f);
  _followPos.y = Clamp(_followPos.y, room.Min().y - 0.5f, room.Max().y + 0.5f);
  if (seconds > 0) _velocity = (_followPos - before) * (1 / seconds);
  const float away = Distance(_followPos, target);
  _closeToTargetTime = away < 2 ? _closeToTargetTime + seconds : 0;
  const float near = orbitWeightBasedOnDistanceToFollowCurve(Clamp01(1.4f - away / 8));
  _orbitWeight = Lerp(_orbitWeight, (isHunted_ ? 1 - lingers : 1) * near, Clamp01(10 * seconds));
  BeStartled(seconds);
  Place(_followPos + Orbit(_orbitWeight * orbitRadius, seconds));
  if (away < 10) eyes.LookAt(mouth);
  const float turns =
      seconds > 0 ? (_velocity - std::exchange(_prevVelocity, _velocity)).SqrLength() / seconds : 0;
  Sounds().PlayLoop("flyLoop", flyingLoop_, position_, 0.2f + 0.8f * Clamp01(_velocity.Length() / maxSpeed),
                    normalizedSpeedToFlyPitchCurve(Clamp01(turns / maxSpeed)));
  FollowPlant(plant, mouth, away);
}

// Lightning lets it whirl where it is.
void Fly::BeStartled(float seconds) {
  const Storm* storm = Storm::Instance().Get();
  if (storm && storm->IsAnimating() && storm->AnimationTime() > 0.2f) {
    eyes.Surprise();
    _movementFactor = Lerp(_movementFactor, 4.2f, Clamp01(20 * seconds));
    _velocity = {};
    _orbitWeight = 1;
  } else if (_movementFactor > 1.1f) {
    _orbitWeight += Clamp01(_movementFactor / 3.2f) * (1 - _orbitWeight);
    _movementFactor = Lerp(_movementFactor, 1, Clamp01(seconds));
  }
}

void Fly::FollowPlant(CharacterPlant& plant, const Vector3& mouth, float away) {
  if (away < 5)
    plant.LookAt().LookAtPosition(position_ - Vector3(0, isHunted_ ? 4.0f : 0.0f, 0),
                                  0.8f - 0.6f * Clamp01(1 - away / 5), 0.5f);
  if (!isHunted_) return;
  plant.gapes = away < 5;
  const Vector3 near = position_ - mouth;
  const bool isInReach = near.y > 0 && near.y < 0.9f * _mouthOffset && std::abs(near.x) < 0.5f;
  _closeToMouthTime = isInReach ? _closeToMouthTime + Time::DeltaTime() : 0;
  if (_closeToMouthTime > 0.7f || (isInReach && near.XY().Length() < 0.1f)) BeEaten();
}

// --- Eaten

void Fly::BeEaten() {
  CharacterPlant& plant = *SceneController::CurrentPlantOfScene();
  _state = State::Eaten;
  _stateTime = 0;
  plant.gapes = false;
  plant.Animator().Play(ReactionEnum::Jump);
  plant.Figure().AttachmentPoints().AnimateChewing(true);
  ParticleSystemHub::Play(&ParticleSystemHub::chewingParticles, plant.MouthPosition() + Vector3(0, 0, -0.5f));
  Sounds().PlayEffect("flyEaten", position_);
  trail->SetEmitting(false);
  trail->Clear();
  Place({0, 100, 0});
}

void Fly::Digest(float seconds) {
  CharacterPlant& plant = *SceneController::CurrentPlantOfScene();
  const float before = std::exchange(_stateTime, _stateTime + seconds);
  if (before < 1 && _stateTime >= 1) plant.Reactor().React(ReactionEnum::Taste);
  if (_stateTime < 2.65f) return;
  plant.Figure().AttachmentPoints().AnimateChewing(false);
  plant.Events().RestFace();
  plant.Reactor().React(ReactionEnum::Surprised, 0, 2);
  StartIdling();
}

void Fly::Tick() {
  const float seconds = Time::DeltaTime();
  if (!SceneController::CurrentPlantOfScene() || !Owner().IsActive()) return;
  if (_state == State::Idle) Idle(seconds);
  if (_state == State::Flying) FlyAbout(seconds);
  if (_state == State::Eaten) Digest(seconds);
  BeatWings(seconds);
  eyes.Tick(seconds);
}

}  // namespace Greenvat
