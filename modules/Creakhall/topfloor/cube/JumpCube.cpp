#include "modules/Creakhall/topfloor/cube/JumpCube.h"

#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Creakhall/cameras/CameraController.h"
#include "modules/Creakhall/topfloor/TopFloorMonster.h"
#include "modules/Creakhall/utils/Utils.h"

using namespace engine;

namespace Creakhall {

void TopFloorJumpCube::Fields(FieldVisitor& f) {
  TopFloorCubePuzzleBase::Fields(f);
  f("body", body), f("centerPivot", centerPivot), f("bottomPivot", bottomPivot), f("insideBall", insideBall);
  f("hitPoints", hitPoints), f("crackOnFrirstLand", crackOnFrirstLand), f("damageCurve", damageCurve);
  f("compressScale", compressScale), f("holdDownScale", holdDownScale), f("holdDownToTaps", holdDownToTaps);
  f("holdDownSpeed", holdDownSpeed), f("holdDownReturnCurve", holdDownReturnCurve), f("tappScale", tappScale);
  f("tappReturnCurve", tappReturnCurve), f("tappSpeedUp", tappSpeedUp);
  f("gravityAcceleration", gravityAcceleration), f("decceleration", decceleration);
  f("acceleration", acceleration), f("bounceSpeedUp", bounceSpeedUp), f("holdDownPitch", holdDownPitch);
  f("holdDownVolume", holdDownVolume), f("pinnedLoopPitch", pinnedLoopPitch), f("crachVolume", crachVolume);
  f("bouncePitch", bouncePitch), f("tappPitch", tappPitch), f("jumpEffect", jumpEffect);
  f("pinnedRealeaseEffect", pinnedRealeaseEffect), f("crashEffect", crashEffect), f("tappEffect", tappEffect);
  f("holDownLoop", holDownLoop), f("jumpLoop", jumpLoop), f("pinnedLoop", pinnedLoop);
  f("crashScreenShakeRadius", crashScreenShakeRadius),
      f("crashScreenShakeDuration", crashScreenShakeDuration);
  f("crackProgressCurve", crackProgressCurve), f("crashGlowParticleCube", crashGlowParticleCube);
  f("crashGlowParticleCone", crashGlowParticleCone), f("crashParticlePositions", crashParticlePositions);
  f("trail", trail), f("insideBallOffset", insideBallOffset);
  f("insideBallLandingScaler", insideBallLandingScaler);
}

void TopFloorJumpCube::Setup() { _origCenterOffset = centerPivot->LocalPosition(); }

void TopFloorJumpCube::OnActivated() {
  static constexpr float START_HEIGHT = 2, START_SPEED = 20;
  ResetPuzzle();
  body->SetActive(true);
  _height = START_HEIGHT;
  _currentVelocity = {0, START_SPEED, 0};
  _touchReset = 0.4f;
  _firstHit = !crackOnFrirstLand;
  _insideBallAnimationTime = 0;
  insideBall->SetActive(true);
}

void TopFloorJumpCube::ResetPuzzle() {
  for (Touches* touches : {&_holdDownTouches, &_pinnTouches, &_aboveTouches, &_onTouches}) touches->clear();
  _currentVelocity = {};
  _currentHitPoint = hitPoints;
  _firstHit = true;
  _pinned = _makeTrail = false;
  _bounceCount = _tappNumber = _holdDownTappNumber = 0;
  _holdDownTime = _crackProgress = _height = _aside = 0;
  _holdownReleaseTime = _tappTime = _insideBallAnimationTime = -1;
  insideBall->SetActive(false);
  for (const ParticlePosition& crack : crashParticlePositions) crack.transform->SetActive(false);
}

void TopFloorJumpCube::Tick() { _touchReset -= Time::DeltaTime(); }

// --- Fingers

// Within 30 degrees of straight up (or down) from its middle.
bool TopFloorJumpCube::IsTouchInWay(const STTouch& touch, float up) const {
  const Vector3 middle = centerPivot->Position(), way = TouchAtZ(touch, middle.z) - middle;
  return way.Length() < 0.001f || way.y * up > way.Length() * std::cos(30 * kDegToRad);
}

void TopFloorJumpCube::OnTouchStart(STTouch& touch) {
  static constexpr float TOUCH_DISTANCE = 1;
  if (_firstHit || _touchReset > 0 || touch.Used) return;
  if (IsNear(touch, centerPivot->Position(), TOUCH_DISTANCE)) {
    _onTouches.emplace_back(&touch);
    _pinned |= IsInAir();
    (IsInAir() ? _pinnTouches : _holdDownTouches).emplace_back(&touch);
  } else if (IsInAir() && IsTouchInWay(touch, -1)) {
    _pinned = true;
    _pinnTouches.emplace_back(&touch);
  } else if (IsInAir() && IsTouchInWay(touch, 1)) {
    _aboveTouches.emplace_back(&touch);
  } else
    return;
  touch.Used = true;
}

void TopFloorJumpCube::OnTouchEnd(STTouch& touch) {
  if (_firstHit) return;
  auto takeFrom = [&touch](Touches& touches) { return std::erase(touches, Ref<STTouch>(&touch)) > 0; };
  if (takeFrom(_holdDownTouches) && _holdDownTouches.empty() && !IsInAir() && !IsPinned())
    touch.Tapped() ? Tapp() : void(_holdownReleaseTime = 0);
  if (takeFrom(_onTouches) && touch.Tapped() && IsInAir()) Tapp();
  if (takeFrom(_pinnTouches) && _pinnTouches.empty()) _pinned = false;
  if (takeFrom(_aboveTouches) && touch.Tapped() && IsInAir()) Tapp();
}

float TopFloorJumpCube::PitchOf(float share) const {
  return Lerp(Utils::ComputeNotePitch(-8), Utils::ComputeNotePitch(8), Clamp01(share));
}

void TopFloorJumpCube::Tapp() {
  _tappTime = 0;
  ++_tappNumber;
  _holdownReleaseTime = -1;
  AudioManager::PlayEffect(tappEffect, 0.0f, AudioManager::kOwnVolume,
                           PitchOf(tappPitch(static_cast<float>(_tappNumber))));
}

void TopFloorJumpCube::Jump(float speed, float touchResetTime) {
  _currentVelocity.y = speed;
  _tappTime = _holdownReleaseTime = -1;
  _holdDownTappNumber = _tappNumber = 0;
  ++_bounceCount;
  _holdDownTime = 0;
  _touchReset = touchResetTime;
  AudioManager::PlayEffect(jumpEffect, 0.0f, AudioManager::kOwnVolume,
                           PitchOf(bouncePitch(static_cast<float>(_bounceCount))));
}

// --- Every frame

void TopFloorJumpCube::ActiveTick() {
  const float seconds = std::min(Time::DeltaTime(), 1 / 20.0f);
  const Vector3 before = _currentVelocity;
  Vector3 center(1, 1, 1), bottom(1, 1, 1);
  IsInAir() ? Fly(seconds, center) : Rest(seconds, bottom);
  for (const auto& [pivot, goal] : {std::pair(centerPivot, center), {bottomPivot, bottom}}) {
    const float away = Distance(pivot->LocalScale(), goal);
    if (away > 0) pivot->SetLocalScale(Lerp(pivot->LocalScale(), goal, 20 * seconds / away));
  }
  Move(before, seconds);
  ShowCracks(seconds);
  DropBall(seconds);
}

// Held, let go, or tapped several times. One tap is a short hold.
void TopFloorJumpCube::Rest(float seconds, Vector3& bottom) {
  static constexpr float TAPP_HOLD_DOWN_PERCENT = 0.8f, PUSH_PAUSE = 0.2f, TAPP_JUMP_RESET_TIME = 0.4f;
  const Vector3 normal(1, 1, 1);
  if (_holdownReleaseTime < 0 && (!_holdDownTouches.empty() || _tappNumber == 1)) {
    _holdDownTime += seconds;
    const float longest = holdDownScale.Duration();
    if (_holdDownTouches.empty() && _holdDownTime >= TAPP_HOLD_DOWN_PERCENT * longest)
      _holdownReleaseTime = 0;
    bottom = compressScale.Evaluate(holdDownScale(_holdDownTime));
    _holdDownTappNumber = static_cast<int>(std::nearbyint(holdDownToTaps(_holdDownTime)));
    _tappTime = 0;
    const float share = _holdDownTime / longest;
    _holdSource =
        AudioManager::PlayLoop(holDownLoop, _holdSource, 0.0f, holdDownVolume(share), holdDownPitch(share));
  } else if (_holdownReleaseTime >= 0) {
    _holdownReleaseTime += seconds;
    const Vector3 flat = compressScale.Evaluate(holdDownScale(_holdDownTime));
    bottom = flat + (normal - flat) * holdDownReturnCurve(_holdownReleaseTime);
    if (_holdownReleaseTime > holdDownReturnCurve.Duration())
      Jump(holdDownSpeed(_holdDownTime) * SPEED_BASE, PUSH_PAUSE);
  } else if (_tappTime >= 0 && _tappNumber > 1) {
    _tappTime += seconds;
    const auto taps = static_cast<float>(std::max(_holdDownTappNumber, _tappNumber));
    const Vector3 flat = compressScale.Evaluate(tappScale(taps));
    bottom = flat + (normal - flat) * tappReturnCurve(_tappTime);
    if (_tappTime > tappReturnCurve.Duration())
      Jump(bounceSpeedUp(static_cast<float>(_bounceCount)) * SPEED_BASE *
               tappSpeedUp(static_cast<float>(_tappNumber)),
           TAPP_JUMP_RESET_TIME);
  }
}

// A tap stops it where it is, before it jumps on; a finger below pushes it up.
void TopFloorJumpCube::Fly(float seconds, Vector3& center) {
  const float bounces = bounceSpeedUp(static_cast<float>(_bounceCount));
  if (_tappTime >= 0) {
    _tappTime += seconds;
    _currentVelocity = {};
    const Vector3 flat = compressScale.Evaluate(tappScale(static_cast<float>(_tappNumber)));
    center = flat + (Vector3(1, 1, 1) - flat) * tappReturnCurve(_tappTime);
    if (_tappTime > tappReturnCurve.Duration())
      Jump(bounces * SPEED_BASE * tappSpeedUp(static_cast<float>(_tappNumber)), 0.4f);
    return;
  }
  if (IsPinned()) {
    const float finger = TouchAtZ(*_pinnTouches.front(), centerPivot->Position().z).y;
    if (centerPivot->Position().y <= finger) return PushUp(finger, seconds);
  }
  _currentVelocity.y -=
      gravityAcceleration(_currentVelocity.Length() / SPEED_BASE) * GRAVITY * bounces * seconds;
}

void TopFloorJumpCube::PushUp(float finger, float seconds) {
  static constexpr float PUSH_UP_SPEED = 30;
  const bool falls = _currentVelocity.y < 0;
  const float speed = _currentVelocity.Length(), bounces = bounceSpeedUp(static_cast<float>(_bounceCount));
  _currentVelocity.y += (falls ? decceleration(speed) : acceleration(speed)) * GRAVITY * bounces * seconds;
  _currentVelocity.y = std::min(_currentVelocity.y, PUSH_UP_SPEED);
  const float away = finger - centerPivot->Position().y;
  if (falls)
    _pinnedSource = AudioManager::PlayLoop(pinnedLoop, _pinnedSource, 0.0f, 1, pinnedLoopPitch(away));
  if (falls && _currentVelocity.y > 0) {
    ++_bounceCount;
    AudioManager::PlayEffect(pinnedRealeaseEffect, 0.0f, AudioManager::kOwnVolume,
                             PitchOf(bouncePitch(static_cast<float>(_bounceCount))));
  }
  if (_currentVelocity.y * seconds > away) {  // past the finger
    _pinned = false;
    _pinnTouches.clear();
  }
}

void TopFloorJumpCube::Move(const Vector3& before, float seconds) {
  const Vector3 way = (before + _currentVelocity) * (seconds / 2);
  _aside += way.x;
  if (std::abs(_aside) > TABLE_WIDTH) {
    _aside = Clamp(_aside, -TABLE_WIDTH, TABLE_WIDTH);
    _currentVelocity.x *= -1;
  }
  const bool wasInAir = IsInAir();
  _height += way.y;
  if (_height <= 0) {
    _height = 0;
    if (wasInAir) Land();
  }
  body->SetLocalPosition({_aside, _height, 0});
  if (IsInAir())
    _jumpSource = AudioManager::PlayLoop(
        jumpLoop, _jumpSource, 0.0f, _currentVelocity.Length() / SPEED_BASE * 0.5f, 0.25f * _height + 0.5f);
  _makeTrail = _makeTrail ? _currentVelocity.y > 0 : _currentVelocity.y >= 0.9f * SPEED_BASE;
  if (trail) trail->SetEnabled(_makeTrail);
}

void TopFloorJumpCube::Land() {
  const float speed = _currentVelocity.Length();
  _bounceCount = 0;
  _pinned = false;
  _currentVelocity = {};
  for (Touches* touches : {&_holdDownTouches, &_aboveTouches, &_pinnTouches}) touches->clear();
  if (!std::exchange(_firstHit, false)) _currentHitPoint -= damageCurve(speed) * bounceSpeedUp(0);
  if (IsCompleted()) {
    PlayConfettiAt(centerPivot->Position());
    TopFloor::Here().travellersManager->ReactionObject();
  }
  const float duration = crashScreenShakeDuration(speed), radius = crashScreenShakeRadius(speed);
  if (const Ref<CameraController>& camera = TopFloor::Here().cameraController)
    camera->ScreenShake(duration, 100, radius);
  _shake.Stop();
  _shake = StartRoutine(DoShake(duration, 100, radius));
  AudioManager::PlayEffect(crashEffect, 0.0f, crachVolume(speed));
  const float cracked = crackProgressCurve(GetCrackedPercent());
  for (const ParticlePosition& crack : crashParticlePositions) {
    if (crack.activation > cracked) continue;
    crashGlowParticleCone->Owner().SetPosition(crack.transform->Position());
    crashGlowParticleCone->Emit(10);
  }
  crashGlowParticleCube->Emit(static_cast<int>(std::nearbyint(20 + 30 * Clamp01(cracked))));
}

Routine TopFloorJumpCube::DoShake(float duration, float maxDeltaAnglePerFrame, float radius) {
  float angle = Random::Range(0.0f, 360.0f);
  for (float left = duration; (left -= Time::DeltaTime()) > 0; co_await NextFrame()) {
    angle += maxDeltaAnglePerFrame + Random::Range(-maxDeltaAnglePerFrame, maxDeltaAnglePerFrame);
    const float far = radius * Clamp01(left / duration), turn = angle * kDegToRad;
    centerPivot->SetLocalPosition(_origCenterOffset + Vector3(std::sin(turn) * far, 0, std::cos(turn) * far));
  }
  centerPivot->SetLocalPosition(_origCenterOffset);
}

// Each comes when enough is broken, and grows out of its spot.
void TopFloorJumpCube::ShowCracks(float seconds) {
  _crackProgress = Lerp(_crackProgress, GetCrackedPercent(), Clamp01(40 * seconds));
  const float cracked = crackProgressCurve(_crackProgress);
  for (const ParticlePosition& crack : crashParticlePositions)
    crack.transform->SetActive(cracked > 0.01f && cracked >= crack.activation);
}

void TopFloorJumpCube::DropBall(float seconds) {
  if (_insideBallAnimationTime < 0) return;
  _insideBallAnimationTime += seconds;
  insideBall->SetLocalPosition({0, insideBallOffset(_insideBallAnimationTime), 0});
  bottomPivot->SetLocalScale(insideBallLandingScaler.Evaluate(_insideBallAnimationTime));
  if (_insideBallAnimationTime < std::max(insideBallOffset.Duration(), insideBallLandingScaler.Duration()))
    return;
  _insideBallAnimationTime = -1;
  insideBall->SetActive(false);
}

}  // namespace Creakhall
