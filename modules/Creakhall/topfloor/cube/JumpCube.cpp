/*
 * Simulates a cube that is tapped and pushed into jumps and loses hit points when it lands.
 * Touches are sorted into lists by where the finger is and whether the cube flies, and they set
 * the timers that the tick reads. Each tick, Fly or Rest sets the velocity and the squash, Move
 * turns the velocity into height, and Land takes the damage and starts shake, sound and particles.
 * For the release, tap and ball timers -1 means not running and 0 is the first moment.
 * bounceCount_ changes speeds and pull until a landing clears it.
 */
#include "modules/Creakhall/topfloor/cube/JumpCube.h"

#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Creakhall/cameras/CameraController.h"
#include "modules/Creakhall/game/Utils.h"
#include "modules/Creakhall/topfloor/TopFloorMonster.h"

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

void TopFloorJumpCube::Setup() { origCenterOffset_ = centerPivot->LocalPosition(); }

void TopFloorJumpCube::OnActivated() {
  static constexpr float START_HEIGHT = 2, START_SPEED = 20;
  // Has to come first, since it clears the speed, height, flag and ball that are set below.
  ResetPuzzle();
  body->SetActive(true);
  height_ = START_HEIGHT;
  currentVelocity_ = {0, START_SPEED, 0};
  touchReset_ = 0.4f;
  // While this is set, touches are ignored and the next landing does no damage.
  firstHit_ = !crackOnFrirstLand;
  insideBallAnimationTime_ = 0;
  insideBall->SetActive(true);
}

void TopFloorJumpCube::ResetPuzzle() {
  for (Touches* touches : {&holdDownTouches_, &pinnTouches_, &aboveTouches_, &onTouches_}) touches->clear();
  currentVelocity_ = {};
  currentHitPoint_ = hitPoints;
  firstHit_ = true;
  pinned_ = makeTrail_ = false;
  bounceCount_ = tappNumber_ = holdDownTappNumber_ = 0;
  holdDownTime_ = crackProgress_ = height_ = aside_ = 0;
  holdownReleaseTime_ = tappTime_ = insideBallAnimationTime_ = -1;
  insideBall->SetActive(false);
}

void TopFloorJumpCube::Tick() { touchReset_ -= Time::DeltaTime(); }

// --- Fingers

// Within 30 degrees of straight up (or down) from its middle.
bool TopFloorJumpCube::IsTouchInWay(const STTouch& touch, float up) const {
  const Vector3 middle = centerPivot->Position(), way = TouchAtZ(touch, middle.z) - middle;
  // The height is the length times the cosine of the angle: 1 aside and 2 up has a length of
  // 2.236, and 2 is more than 0.866 * 2.236 = 1.94, so it counts. A finger right on the middle
  // counts both ways.
  return way.Length() < 0.001f || way.y * up > way.Length() * std::cos(30 * kDegToRad);
}

void TopFloorJumpCube::OnTouchStart(STTouch& touch) {
  static constexpr float TOUCH_DISTANCE = 1;
  if (firstHit_ || touchReset_ > 0 || touch.Used) return;
  if (IsNear(touch, centerPivot->Position(), TOUCH_DISTANCE)) {
    // A finger on the cube goes into two lists: this one for taps in the air, and a second that
    // either pins it or holds it down.
    onTouches_.emplace_back(&touch);
    pinned_ |= IsInAir();
    (IsInAir() ? pinnTouches_ : holdDownTouches_).emplace_back(&touch);
  } else if (IsInAir() && IsTouchInWay(touch, -1)) {
    pinned_ = true;
    pinnTouches_.emplace_back(&touch);
  } else if (IsInAir() && IsTouchInWay(touch, 1)) {
    aboveTouches_.emplace_back(&touch);
  } else
    return;
  touch.Used = true;
}

void TopFloorJumpCube::OnTouchEnd(STTouch& touch) {
  if (firstHit_) return;
  // A finger may be in more than one list, so each is tried. The IsInAir checks keep a tap on the
  // ground from counting twice.
  auto takeFrom = [&touch](Touches& touches) { return std::erase(touches, Ref<STTouch>(&touch)) > 0; };
  if (takeFrom(holdDownTouches_) && holdDownTouches_.empty() && !IsInAir() && !IsPinned())
    touch.Tapped() ? Tapp() : void(holdownReleaseTime_ = 0);
  if (takeFrom(onTouches_) && touch.Tapped() && IsInAir()) Tapp();
  if (takeFrom(pinnTouches_) && pinnTouches_.empty()) pinned_ = false;
  if (takeFrom(aboveTouches_) && touch.Tapped() && IsInAir()) Tapp();
}

float TopFloorJumpCube::PitchOf(float share) const {
  return Lerp(Utils::ComputeNotePitch(-8), Utils::ComputeNotePitch(8), Clamp01(share));
}

void TopFloorJumpCube::Tapp() {
  tappTime_ = 0;
  ++tappNumber_;
  holdownReleaseTime_ = -1;
  AudioManager::PlayEffect(tappEffect, 0.0f, AudioManager::kOwnVolume,
                           PitchOf(tappPitch(static_cast<float>(tappNumber_))));
}

void TopFloorJumpCube::Jump(float speed, float touchResetTime) {
  currentVelocity_.y = speed;
  tappTime_ = holdownReleaseTime_ = -1;
  holdDownTappNumber_ = tappNumber_ = 0;
  ++bounceCount_;
  holdDownTime_ = 0;
  touchReset_ = touchResetTime;
  AudioManager::PlayEffect(jumpEffect, 0.0f, AudioManager::kOwnVolume,
                           PitchOf(bouncePitch(static_cast<float>(bounceCount_))));
}

// --- Every frame

void TopFloorJumpCube::ActiveTick() {
  // A slow frame counts as 0.05 s at most, so the cube cannot leap through a large step.
  const float seconds = std::min(Time::DeltaTime(), 1 / 20.0f);
  const Vector3 before = currentVelocity_;
  Vector3 center(1, 1, 1), bottom(1, 1, 1);
  IsInAir() ? Fly(seconds, center) : Rest(seconds, bottom);
  for (const auto& [pivot, goal] : {std::pair(centerPivot, center), {bottomPivot, bottom}}) {
    const float away = Distance(pivot->LocalScale(), goal);
    // A steady 20 units a second: 0.5 away, a step of 0.01 s covers 0.2, a share of 0.4. The check
    // above avoids dividing by 0.
    if (away > 0) pivot->SetLocalScale(Lerp(pivot->LocalScale(), goal, 20 * seconds / away));
  }
  Move(before, seconds);
  ShowCracks(seconds);
  // After the easing above, as it sets the scale of bottomPivot itself while the ball drops.
  DropBall(seconds);
}

// Held, let go, or tapped several times. One tap is a short hold.
void TopFloorJumpCube::Rest(float seconds, Vector3& bottom) {
  static constexpr float TAPP_HOLD_DOWN_PERCENT = 0.8f, PUSH_PAUSE = 0.2f, TAPP_JUMP_RESET_TIME = 0.4f;
  const Vector3 normal(1, 1, 1);
  // A single tap has no finger left, so the press runs on by itself to 80 percent of the curve's
  // length, then lets go.
  if (holdownReleaseTime_ < 0 && (!holdDownTouches_.empty() || tappNumber_ == 1)) {
    holdDownTime_ += seconds;
    const float longest = holdDownScale.Duration();
    if (holdDownTouches_.empty() && holdDownTime_ >= TAPP_HOLD_DOWN_PERCENT * longest)
      holdownReleaseTime_ = 0;
    bottom = compressScale.Evaluate(holdDownScale(holdDownTime_));
    holdDownTappNumber_ = static_cast<int>(std::nearbyint(holdDownToTaps(holdDownTime_)));
    tappTime_ = 0;
    const float share = holdDownTime_ / longest;
    holdSource_ =
        AudioManager::PlayLoop(holDownLoop, holdSource_, 0.0f, holdDownVolume(share), holdDownPitch(share));
  } else if (holdownReleaseTime_ >= 0) {
    holdownReleaseTime_ += seconds;
    const Vector3 flat = compressScale.Evaluate(holdDownScale(holdDownTime_));
    // The curve blends from flat at 0 to full size at 1. holdDownTime_ still has the length of the
    // hold, which also gives the jump its speed; Jump clears it afterwards.
    bottom = flat + (normal - flat) * holdDownReturnCurve(holdownReleaseTime_);
    if (holdownReleaseTime_ > holdDownReturnCurve.Duration())
      Jump(holdDownSpeed(holdDownTime_) * SPEED_BASE, PUSH_PAUSE);
  } else if (tappTime_ >= 0 && tappNumber_ > 1) {
    // Each tap sets this back to 0, so the jump waits until the tapping stops.
    tappTime_ += seconds;
    // A hold is worth a number of taps, so tapping after a long hold does not make the squash
    // suddenly smaller.
    const auto taps = static_cast<float>(std::max(holdDownTappNumber_, tappNumber_));
    const Vector3 flat = compressScale.Evaluate(tappScale(taps));
    bottom = flat + (normal - flat) * tappReturnCurve(tappTime_);
    if (tappTime_ > tappReturnCurve.Duration())
      Jump(bounceSpeedUp(static_cast<float>(bounceCount_)) * SPEED_BASE *
               tappSpeedUp(static_cast<float>(tappNumber_)),
           TAPP_JUMP_RESET_TIME);
  }
}

// A tap stops it where it is, before it jumps on; a finger below pushes it up.
void TopFloorJumpCube::Fly(float seconds, Vector3& center) {
  const float bounces = bounceSpeedUp(static_cast<float>(bounceCount_));
  if (tappTime_ >= 0) {
    tappTime_ += seconds;
    // It hangs still while it is squashed; the return below also keeps gravity away until the
    // jump.
    currentVelocity_ = {};
    const Vector3 flat = compressScale.Evaluate(tappScale(static_cast<float>(tappNumber_)));
    center = flat + (Vector3(1, 1, 1) - flat) * tappReturnCurve(tappTime_);
    if (tappTime_ > tappReturnCurve.Duration())
      Jump(bounces * SPEED_BASE * tappSpeedUp(static_cast<float>(tappNumber_)), 0.4f);
    return;
  }
  if (IsPinned()) {
    const float finger = TouchAtZ(*pinnTouches_.front(), centerPivot->Position().z).y;
    // Above the finger only gravity works on it; the push starts once its middle is level with the
    // finger or lower.
    if (centerPivot->Position().y <= finger) return PushUp(finger, seconds);
  }
  currentVelocity_.y -=
      gravityAcceleration(currentVelocity_.Length() / SPEED_BASE) * GRAVITY * bounces * seconds;
}

void TopFloorJumpCube::PushUp(float finger, float seconds) {
  static constexpr float PUSH_UP_SPEED = 30;
  // Noted before the push, so that the turn from falling to rising can be seen below and counted
  // once as a bounce.
  const bool falls = currentVelocity_.y < 0;
  const float speed = currentVelocity_.Length(), bounces = bounceSpeedUp(static_cast<float>(bounceCount_));
  currentVelocity_.y += (falls ? decceleration(speed) : acceleration(speed)) * GRAVITY * bounces * seconds;
  currentVelocity_.y = std::min(currentVelocity_.y, PUSH_UP_SPEED);
  const float away = finger - centerPivot->Position().y;
  if (falls)
    pinnedSource_ = AudioManager::PlayLoop(pinnedLoop, pinnedSource_, 0.0f, 1, pinnedLoopPitch(away));
  if (falls && currentVelocity_.y > 0) {
    ++bounceCount_;
    AudioManager::PlayEffect(pinnedRealeaseEffect, 0.0f, AudioManager::kOwnVolume,
                             PitchOf(bouncePitch(static_cast<float>(bounceCount_))));
  }
  // At 30 units a second a step of 0.02 s covers 0.6; with 0.5 left it would pass the finger, so
  // the pin is dropped and it flies free.
  if (currentVelocity_.y * seconds > away) {  // past the finger
    pinned_ = false;
    pinnTouches_.clear();
  }
}

void TopFloorJumpCube::Move(const Vector3& before, float seconds) {
  // The mean of the speeds before and after: from 10 to 8 in 0.05 s gives 0.45.
  const Vector3 way = (before + currentVelocity_) * (seconds / 2);
  aside_ += way.x;
  if (std::abs(aside_) > TABLE_WIDTH) {
    aside_ = Clamp(aside_, -TABLE_WIDTH, TABLE_WIDTH);
    currentVelocity_.x *= -1;
  }
  // Read before the height changes, so Land runs once on touching down and not in each frame at
  // rest.
  const bool wasInAir = IsInAir();
  height_ += way.y;
  if (height_ <= 0) {
    height_ = 0;
    if (wasInAir) Land();
  }
  body->SetLocalPosition({aside_, height_, 0});
  if (IsInAir())
    jumpSource_ = AudioManager::PlayLoop(
        jumpLoop, jumpSource_, 0.0f, currentVelocity_.Length() / SPEED_BASE * 0.5f, 0.25f * height_ + 0.5f);
  // Starts at 90 percent of SPEED_BASE but lasts as long as the cube rises, so it does not flicker
  // around that speed.
  makeTrail_ = makeTrail_ ? currentVelocity_.y > 0 : currentVelocity_.y >= 0.9f * SPEED_BASE;
  if (trail) trail->SetEnabled(makeTrail_);
}

void TopFloorJumpCube::Land() {
  // Kept before the velocity is cleared; damage, shake and crash volume are worked out from it.
  const float speed = currentVelocity_.Length();
  bounceCount_ = 0;
  pinned_ = false;
  currentVelocity_ = {};
  for (Touches* touches : {&holdDownTouches_, &aboveTouches_, &pinnTouches_}) touches->clear();
  // A first hit only clears the flag. bounceCount_ is already 0 here, hence the factor for 0.
  if (!std::exchange(firstHit_, false)) currentHitPoint_ -= damageCurve(speed) * bounceSpeedUp(0);
  if (IsCompleted()) {
    PlayConfettiAt(centerPivot->Position());
    TopFloor::Here().travellersManager->ReactionObject();
  }
  const float duration = crashScreenShakeDuration(speed), radius = crashScreenShakeRadius(speed);
  if (const Ref<CameraController>& camera = TopFloor::Here().cameraController)
    camera->ScreenShake(duration, 100, radius);
  // Two shakes at once would both write the position of centerPivot.
  shake_.Stop();
  shake_ = StartRoutine(DoShake(duration, 100, radius));
  AudioManager::PlayEffect(crashEffect, 0.0f, crachVolume(speed));
  const float cracked = crackProgressCurve(GetCrackedPercent());
  for (const ParticlePosition& crack : crashParticlePositions) {
    if (crack.activation > cracked) continue;
    // One emitter serves the cracks in turn: it is moved to each whose activation is reached and
    // gives off its burst there.
    crashGlowParticleCone->Owner().SetPosition(crack.transform->Position());
    crashGlowParticleCone->Emit(10);
  }
  // From 20 to 50 pieces: half cracked gives 35.
  crashGlowParticleCube->Emit(static_cast<int>(std::nearbyint(20 + 30 * Clamp01(cracked))));
}

Routine TopFloorJumpCube::DoShake(float duration, float maxDeltaAnglePerFrame, float radius) {
  float angle = Random::Range(0.0f, 360.0f);
  for (float left = duration; (left -= Time::DeltaTime()) > 0; co_await NextFrame()) {
    // Turns by 0 to 200 degrees a frame when the limit is 100, so the direction changes without a
    // pattern.
    angle += maxDeltaAnglePerFrame + Random::Range(-maxDeltaAnglePerFrame, maxDeltaAnglePerFrame);
    const float far = radius * Clamp01(left / duration), turn = angle * kDegToRad;
    centerPivot->SetLocalPosition(origCenterOffset_ + Vector3(std::sin(turn) * far, 0, std::cos(turn) * far));
  }
  centerPivot->SetLocalPosition(origCenterOffset_);
}

// They grow with each hard landing.
void TopFloorJumpCube::ShowCracks(float seconds) {
  // Closes part of the gap each frame: 0.8 of it in a step of 0.02 s, the whole from 0.025 s on.
  crackProgress_ = Lerp(crackProgress_, GetCrackedPercent(), Clamp01(40 * seconds));
  const float cracked = crackProgressCurve(crackProgress_);
  for (const ParticlePosition& crack : crashParticlePositions)
    crack.transform->Get<Renderer>()->OwnMaterial().SetFloat("_CrackOffset", cracked);
}

void TopFloorJumpCube::DropBall(float seconds) {
  if (insideBallAnimationTime_ < 0) return;
  insideBallAnimationTime_ += seconds;
  insideBall->SetLocalPosition({0, insideBallOffset(insideBallAnimationTime_), 0});
  bottomPivot->SetLocalScale(insideBallLandingScaler.Evaluate(insideBallAnimationTime_));
  // The longer of the two curves decides, so neither is cut off.
  if (insideBallAnimationTime_ < std::max(insideBallOffset.Duration(), insideBallLandingScaler.Duration()))
    return;
  insideBallAnimationTime_ = -1;
  insideBall->SetActive(false);
}

}  // namespace Creakhall
