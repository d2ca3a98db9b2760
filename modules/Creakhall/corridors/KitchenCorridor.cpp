#include "modules/Creakhall/corridors/KitchenCorridor.h"

#include <cmath>

#include "engine/core/Time.h"
#include "modules/Creakhall/doors/Door.h"
#include "modules/Creakhall/player/MovementControllerRail.h"
#include "modules/Creakhall/utils/Utils.h"

using namespace engine;
using Toolkit::STTouch;
using Toolkit::VezaraVeved;

namespace Creakhall {

static constexpr Vector3 kUp{0, 1, 0}, kForward{0, 0, 1};

// --- The room and its sounds

void KitchenCorridor::Fields(FieldVisitor& f) {
  Corridor::Fields(f);
  f("slidingWindows", slidingWindows);
  f("upperAmbienceKitchen", upperAmbienceKitchen), f("lowerAmbienceKitchen", lowerAmbienceKitchen);
  f("ambienceWindow", ambienceWindow), f("lavaLamps", lavaLamps);
  f("fridgeMusicVolumeCurve", fridgeMusicVolumeCurve), f("fridgeMusicPanCurve", fridgeMusicPanCurve);
  f("fridgeMusicLowPassCurve", fridgeMusicLowPassCurve);
}

void KitchenCorridorAudioController::Setup() {
  Ref<KitchenCorridor> corridor = Game::RoomAs<KitchenCorridor>();
  Ref<KitchenCorridorAudioHub> hub = HubOf<KitchenCorridorAudioHub>();
  if (!corridor || !hub) return;
  ambiences_ = {{hub->ambienceEnvironmentLoop, corridor->upperAmbienceKitchen, nullptr},
                {hub->lowerAmbienceEnvironmentLoop, corridor->lowerAmbienceKitchen, nullptr},
                {hub->lavaLampFloaty, corridor->lavaLamps, nullptr},
                {hub->lavalampRegular, corridor->lavaLamps, nullptr}};
  window_ = {corridor->slidingWindows.at(0), corridor->ambienceWindow, true, nullptr, nullptr};
  fridge_ = {corridor->doors.at(1), corridor->fridgeMusicVolumeCurve, corridor->fridgeMusicPanCurve,
             corridor->fridgeMusicLowPassCurve};
}

void KitchenCorridorAudioController::Tick() {
  Ref<MovementControllerRail> walk = Walk();
  if (!walk) return;
  const float t = walk->GetPlayerSplineTime();
  MusicDoorLowPassFilter(fridge_, t, true);
  if (!LevelManager::Instance()->IsTransitioning())
    for (Ambience& one : ambiences_)
      if (const float volume = one.volume ? one.volume->Evaluate(t) : 0; one.loop && volume > 0)
        one.source = VezaraVeved::Instance()->PlayLoop(one.loop, one.source, volume, 1);
  window_.Play(t);
}

// --- The bowl

void BowlSpinOnTapDrag::Fields(FieldVisitor& f) {
  SimpleAnimationInteractible::Fields(f);
  f("soundLoop", soundLoop), f("bowlTransform", bowlTransform), f("bowlMotionCurve", bowlMotionCurve);
  f("spinTransform", spinTransform), f("velocityOnTouch", velocityOnTouch);
  f("maxAngularVelocity", maxAngularVelocity), f("dampening", dampening);
  f("doughTransform", doughTransform), f("riseAmount", riseAmount);
  f("riseAmountMultiplier", riseAmountMultiplier), f("bowlParticles", bowlParticles);
}

void BowlSpinOnTapDrag::Setup() {
  SimpleAnimationInteractible::Setup();
  _initialBowlRot = bowlTransform->Rotation();
  _initialSpinRot = spinTransform->Rotation();
  for (const Ref<SceneObject>& piece : doughTransform) {
    dough_.push_back({piece, piece->LocalScale(), piece->Position()});
    doughSkin_ = piece->GetBelow<MeshRenderer>();
  }
}

void BowlSpinOnTapDrag::OnTouchStart(STTouch*) {
  _angularSpinVelocity = std::min(_angularSpinVelocity + Utils::Range(velocityOnTouch), maxAngularVelocity);
  _bowlMotionTime = 0;
}

void BowlSpinOnTapDrag::Tick() {
  const float seconds = Time::DeltaTime(), share = _angularSpinVelocity / maxAngularVelocity;
  Spin(seconds, share);
  Wobble(seconds);
  Rise(seconds, share);
}

void BowlSpinOnTapDrag::Spin(float seconds, float share) {
  if (_angularSpinVelocity <= 0) return;
  _angularSpinVelocity = std::max(0.0f, _angularSpinVelocity - dampening * seconds);
  _currentSpinAngle = std::fmod(_currentSpinAngle + _angularSpinVelocity * seconds, 360.0f);
  spinTransform->SetRotation(_initialSpinRot * Quaternion::AngleAxis(-_currentSpinAngle, kUp));
  if (share > 0.2f && Time::Now() >= _nextTimeParticleEmission) {
    if (bowlParticles) bowlParticles->Emit(static_cast<int>(std::ceil(2 * share)));
    _nextTimeParticleEmission = Time::Now() + 1 - share;
  }
  _soundSource =
      AudioManager::PlayLoop(soundLoop, _soundSource, spinTransform->Position(), 0.6f * share, share);
}

void BowlSpinOnTapDrag::Wobble(float seconds) {
  Quaternion goal = _initialBowlRot;
  if (_bowlMotionTime >= 0) {
    _bowlMotionTime += seconds;
    goal = goal * Quaternion::AngleAxis(bowlMotionCurve(_bowlMotionTime), kForward);
    if (_bowlMotionTime >= 1) _bowlMotionTime = -1;
  }
  bowlTransform->SetRotation(Slerp(bowlTransform->Rotation(), goal, Clamp01(10 * seconds)));
}

// Every piece is lifted farther than the one below it.
void BowlSpinOnTapDrag::Rise(float seconds, float share) {
  _doughRiseTarget = share > 0.9f ? Lerp(_doughRiseTarget, share, Clamp01(seconds))
                                  : Lerp(_doughRiseTarget, 0, Clamp01(0.5f * seconds));
  if (_doughRiseTarget <= 0.01f) return;
  float lift = 0;
  for (const Dough& one : dough_) {
    lift += riseAmountMultiplier * _doughRiseTarget;
    one.piece->SetLocalScale(one.scale + riseAmount * _doughRiseTarget);
    one.piece->SetPosition(one.position + kUp * lift);
  }
  if (doughSkin_) doughSkin_->OwnMaterial().SetFloat("_Strength", share * 0.1f);
}

// --- The pot with a lid

void TapPotWithLid::Fields(FieldVisitor& f) {
  SimpleAnimationInteractible::Fields(f);
  f("soundEffect", soundEffect), f("potTransform", potTransform), f("potJumpCurve", potJumpCurve);
  f("jumpMultiplier", jumpMultiplier), f("minTimeBetweenJumps", minTimeBetweenJumps);
  f("lidTransform", lidTransform), f("lidJumpCurve", lidJumpCurve);
  f("lidJumpMultiplier", lidJumpMultiplier), f("lidJumpTotalTime", lidJumpTotalTime);
}

void TapPotWithLid::Setup() {
  SimpleAnimationInteractible::Setup();
  _initPotPos = potTransform->Position();
  _initLidLocalPos = lidTransform->LocalPosition();
}

void TapPotWithLid::OnTouchStart(STTouch*) {
  if (Time::Now() <= _lastTimePotJumped + minTimeBetweenJumps) return;
  _potJumpTime = _lidJumpTime = 0;
  _lastTimePotJumped = Time::Now();
  AudioManager::PlayEffect(soundEffect, potTransform->Position());
}

// How high it is now. The time is -1 once it is over.
static float Jump(float& time, float step, const Curve& curve) {
  const float now = time += step;
  if (now >= 1) time = -1;
  return curve(now);
}

void TapPotWithLid::Tick() {
  const float seconds = Time::DeltaTime();
  if (_potJumpTime >= 0) {
    const float height = Jump(_potJumpTime, seconds / minTimeBetweenJumps, potJumpCurve);
    potTransform->SetPosition(_initPotPos + kUp * (height * jumpMultiplier));
  }
  if (_lidJumpTime >= 0) {
    const float height = Jump(_lidJumpTime, seconds / lidJumpTotalTime, lidJumpCurve);
    lidTransform->SetLocalPosition(_initLidLocalPos + kUp * (height * lidJumpMultiplier));
  }
}

// --- The stew

void TapPotWithObjects::Fields(FieldVisitor& f) {
  SimpleAnimationInteractible::Fields(f);
  f("hitSoundEffect", hitSoundEffect), f("splashSoundEffect", splashSoundEffect);
  f("stewIngredients", stewIngredients), f("minTimeBetweenFlyingObjects", minTimeBetweenFlyingObjects);
  f("trajectorySpline", trajectorySpline), f("trajectorySpline2", trajectorySpline2);
  f("splashParticles", splashParticles), f("potTransform", potTransform), f("potJumpTime", potJumpTime);
  f("minTimeBetweenJumps", minTimeBetweenJumps), f("potJumpCurve", potJumpCurve);
  f("jumpMultiplier", jumpMultiplier), f("potJumpRotationCurve", potJumpRotationCurve);
  f("jumpRotationMultiplier", jumpRotationMultiplier), f("velocityOnTouch", velocityOnTouch);
  f("spinDampening", spinDampening), f("maxAngularVelocity", maxAngularVelocity);
}

void TapPotWithObjects::Setup() {
  SimpleAnimationInteractible::Setup();
  for (const StewIngredient& ingredient : stewIngredients)
    for (int i = 0; i < ingredient.amountInStew; ++i) {
      Ref<SceneObject> copy = Instantiate(ingredient.stewObject);
      copy->SetParent(&Owner());
      copy->SetActive(false);
      _stewPool.push_back({copy, ingredient.voice});
    }
  Utils::ShuffleArray(_stewPool);
  _potInitPos = potTransform->Position();
  _potInitRot = potTransform->Rotation();
}

void TapPotWithObjects::OnTouchStart(STTouch* touch) {
  _angularSpinVelocity = std::min(_angularSpinVelocity + Utils::Range(velocityOnTouch), maxAngularVelocity);
  if (Time::Now() > _lastTimePotJumped + minTimeBetweenJumps) {
    _potJumpTime = 0;
    _lastTimePotJumped = Time::Now();
    AudioManager::PlayEffect(hitSoundEffect, potTransform->Position());
  }
  if (Time::Now() > _lastTimeObjectFlew + minTimeBetweenFlyingObjects && !_stewPool.empty()) Toss(touch);
}

void TapPotWithObjects::Toss(const STTouch* touch) {
  FlyingStewIngredient& next = _stewPool[_currentPoolIndex];
  next.fly = true;
  next.flyTime = 0;
  next.rndAngle = Random::Range(-360.0f, 360.0f);
  next.pan = touch ? VezaraVeved::GetPan(touch->Position.x) : 0;
  next.object->SetActive(true);
  next.object->SetPosition(WayOf(_currentPoolIndex).GetPoint(0));
  AudioManager::PlayEffect(next.voice, next.pan);
  _currentPoolIndex = (_currentPoolIndex + 1) % _stewPool.size();
  _lastTimeObjectFlew = Time::Now();
}

void TapPotWithObjects::Fly(size_t index, float seconds) {
  FlyingStewIngredient& one = _stewPool[index];
  one.flyTime = std::min(one.flyTime + seconds, 1.0f);
  one.object->SetPosition(WayOf(index).GetPoint(one.flyTime));
  one.object->SetRotation(Quaternion::AngleAxis(one.flyTime * 360 + one.rndAngle, kForward));
  if (one.flyTime < 1) return;
  one.fly = false;
  AudioManager::PlayEffect(splashSoundEffect, one.pan);
  if (splashParticles) splashParticles->Play();
  one.object->SetActive(false);
}

void TapPotWithObjects::Tick() {
  const float seconds = Time::DeltaTime();
  for (size_t i = 0; i < _stewPool.size(); ++i)
    if (_stewPool[i].fly) Fly(i, seconds);
  MovePot(seconds);
}

void TapPotWithObjects::MovePot(float seconds) {
  Quaternion roll;
  if (_potJumpTime >= 0) {
    const float now = _potJumpTime + seconds / potJumpTime;
    roll = Quaternion::AngleAxis(potJumpRotationCurve(now) * jumpRotationMultiplier, kForward);
    const float height = Jump(_potJumpTime, seconds / potJumpTime, potJumpCurve);
    potTransform->SetPosition(_potInitPos + kUp * (height * jumpMultiplier));
  }
  if (_angularSpinVelocity > 0) {
    _angularSpinVelocity = std::max(0.0f, _angularSpinVelocity - spinDampening * seconds);
    _currentSpinAngle = std::fmod(_currentSpinAngle + _angularSpinVelocity * seconds, 360.0f);
  }
  potTransform->SetRotation(_potInitRot * roll * Quaternion::AngleAxis(-_currentSpinAngle, kUp));
}

}  // namespace Creakhall
