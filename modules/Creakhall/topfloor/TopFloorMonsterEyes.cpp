/*
 * Lets a traveller's eyes leave their sockets, chase the food and fly back. StartEating only
 * stores the food's pivots; PopEyesOut swaps the real eyes for free copies and enters PopOut, and
 * StopEating enters PopIn. Tick moves the copies, by Chase or FlyHome according to the state, and
 * LateTick follows the food, drives the eating sound and watches for the end. Once no copy is
 * active the state falls back to None, and the animator is told to stop eating.
 */
#include "modules/Creakhall/topfloor/TopFloorMonsterEyes.h"

#include "engine/scene/World.h"
#include "modules/Creakhall/topfloor/TopFloorAudioHub.h"
#include "modules/Creakhall/topfloor/TopFloorMonster.h"
#include "toolkit/effects/JiggleBone.h"

using namespace engine;

namespace Creakhall {

static constexpr float kLongestStep = 1 / 30.0f;  // a long frame must not fling them away

void TopFloorMonsterEyes::TopFloorMonsterEye::Fields(FieldVisitor& f) {
  f("transform", transform), f("animatedTransform", animatedTransform);
  f("startingDirection", startingDirection);
}

void TopFloorMonsterEyes::Fields(FieldVisitor& f) {
  f("eyes", eyes), f("freeEyeTemplate", freeEyeTemplate), f("popInCurve", popInCurve);
  f("popInScaleCurve", popInScaleCurve), f("audioPan", audioPan);
}

void TopFloorMonsterEyes::Setup() {
  for (TopFloorMonsterEye& eye : eyes) {
    eye.proceduralEye = Instantiate(freeEyeTemplate);
    eye.proceduralEye->SetActive(false);
  }
}

void TopFloorMonsterEyes::TopFloorMonsterEye::Show(bool flies) const {
  proceduralEye->SetActive(flies);
  // The real eye is shrunk rather than deactivated, and its transform still marks the socket to
  // return to.
  transform->SetLocalScale(flies ? 0.001f : 1);
}

void TopFloorMonsterEyes::TopFloorMonsterEye::PopEyeOut() {
  eyePopOutAnimationTime_ = 0;
  proceduralEye->SetPosition(transform->Position());
  proceduralEye->SetRotation(transform->Rotation());
  proceduralEye->SetLocalScale(1);
  prevPos_ = transform->Position();
  startVelocity_ = transform->Rotation() * Vector3(0, 0, 10 * startingDirection);
  Show(true);
  proceduralEye->GetBelow<Toolkit::JiggleBone>()->Restart();
}

void TopFloorMonsterEyes::TopFloorMonsterEye::PopEyeIn() {
  startPosition_ = proceduralEye->Position();
  startRotation_ = proceduralEye->Rotation();
  eyePopOutAnimationTime_ = -1;
}

void TopFloorMonsterEyes::TopFloorMonsterEye::MoveTo(const Vector3& place, float seconds) {
  // The speed as really flown, which may differ from startVelocity_ because of the snap. A frame
  // time of zero would divide by zero, so the old value stays.
  if (seconds > 0) velocity_ = (place - prevPos_) / seconds;
  proceduralEye->SetPosition(place);
  prevPos_ = place;
}

// Hardly pulled at first, then fifty times as much.
void TopFloorMonsterEyes::TopFloorMonsterEye::Chase(float seconds) {
  const float step = std::min(seconds, kLongestStep), time = eyePopOutAnimationTime_ += seconds;
  const Vector3 from = proceduralEye->Position(), goal = animatedTransform->Position();
  // The pull has weight 1 until 0.1 seconds and reaches 50 at 0.25.
  startVelocity_ = startVelocity_ * (1 - std::min(step * 10, 1.0f)) +
                   (goal - from) * (step * (1 + 49 * Clamp01((time - 0.1f) / 0.15f)));
  // Past 0.1 seconds the goal itself takes over. At 60 frames a second snap is about 0.08 at 0.4
  // seconds, 0.54 at 0.9 and 1 from 1.4 on, when the eye sits on the goal.
  const float snap = Clamp01((time - 0.1f) / 0.3f) * Lerp(seconds * 5, 1, Clamp01(time - 0.4f));
  MoveTo(Lerp(from + startVelocity_ * step, goal, Clamp01(snap)), seconds);
  const Vector3 ahead(velocity_.x, 0.2f * velocity_.y, velocity_.z);
  if (ahead.Length() < 0.01f) return;
  const Quaternion wanted =
      Slerp(Quaternion::LookRotation(ahead), animatedTransform->Rotation(), Clamp01(0.5f + 0.5f * snap));
  proceduralEye->SetRotation(Slerp(proceduralEye->Rotation(), wanted, Clamp01(seconds * 10)));
}

static Vector3 Turned(const Vector3& from, const Vector3& to, float mostRadians, float mostLength) {
  const float angle = Angle(from, to) * kDegToRad,
              length = MoveTowards(from.Length(), to.Length(), mostLength);
  if (angle < 0.0001f) return to.Normalized() * length;
  // A quarter turn is 1.57 radians; with 0.33 allowed, the direction goes 0.21 of the way.
  return Slerp(from.Normalized(), to.Normalized(), Clamp01(mostRadians / angle)).Normalized() * length;
}

// To a point before its socket, and from there into it; it comes about in an arc.
void TopFloorMonsterEyes::TopFloorMonsterEye::FlyHome(const TopFloorMonsterEyes& all, float seconds) {
  const float share = all.popInCurve(all.stateAnimationTime_), step = std::min(seconds, kLongestStep),
              begun = Clamp01(all.stateAnimationTime_ / 0.2f);
  const Vector3 home = transform->Position() + transform->Rotation() * Vector3(0, 0, 1 - Clamp01(share));
  velocity_ = velocity_ * (1 - std::min(step * 0.5f, 1.0f));
  // The wanted velocity would arrive in one step. Turned limits its turn and change of speed, and
  // begun fades both limits in over 0.2 seconds, so the flight from the chase carries on at first.
  if (step > 0)
    velocity_ =
        Turned(velocity_, (home - proceduralEye->Position()) / step, step * 20 * begun, step * 5 * begun);
  startPosition_ += velocity_ * step;
  if (velocity_.Length() > 0.01f)
    startRotation_ = Slerp(startRotation_, Quaternion::LookRotation(velocity_), Clamp01(seconds * 5));
  // startPosition_ flies freely, but share blends it out, so the eye is home when the curve
  // reaches 1, whatever the steering did.
  proceduralEye->SetPosition(Lerp(startPosition_, home, share));
  proceduralEye->SetRotation(Slerp(startRotation_, transform->Rotation(), Clamp01((share - 0.5f) * 2)));
  proceduralEye->SetLocalScale(all.popInScaleCurve(share));
  if (all.stateAnimationTime_ >= all.popInCurve.Duration()) Show(false);
}

void TopFloorMonsterEyes::StartEating(SceneObject& eatingPivot, SceneObject& eyesPivot) {
  eatingTarget_ = &eatingPivot;
  eyesTarget_ = &eyesPivot;
  eatingTargetPosition_ = eatingPivot.Position();
}

void TopFloorMonsterEyes::PopEyesOut() {
  // A second call while the eyes are out or returning is ignored, and so is one before the first
  // meal.
  if (!eatingTarget_ || state_ != State::None) return;
  state_ = State::PopOut;
  stateAnimationTime_ = 0;
  eatingTargetPosition_ = eatingTarget_->Position();
  for (TopFloorMonsterEye& eye : eyes) eye.PopEyeOut();
  AudioManager::PlayEffect(Sound(&TopFloorAudioHub::traveler_eyesOutEffect), audioPan);
  smoothAudioEatingPitch_ = 0.5f;
}

void TopFloorMonsterEyes::StopEating() {
  state_ = State::PopIn;
  stateAnimationTime_ = 0;
  for (TopFloorMonsterEye& eye : eyes) eye.PopEyeIn();
  AudioManager::PlayEffect(Sound(&TopFloorAudioHub::traveler_eyesInEffect), audioPan);
}

void TopFloorMonsterEyes::Tick() {
  if (state_ == State::None) return;
  const float seconds = Time::DeltaTime();
  stateAnimationTime_ += seconds;
  for (TopFloorMonsterEye& eye : eyes)
    state_ == State::PopOut ? eye.Chase(seconds) : eye.FlyHome(*this, seconds);
}

// The smaller the food gets, the more they look at the rest of it.
void TopFloorMonsterEyes::FollowFood(float seconds) {
  // At full scale the aim is the eyes pivot, at half scale the point midway, and at 0 the food's
  // own pivot.
  const Vector3 chased =
      Lerp(eatingTarget_->Position(), eyesTarget_->Position(), Clamp01(eatingTarget_->LocalScale().y));
  eatingTargetPosition_ = Lerp(eatingTargetPosition_, chased, Clamp01(seconds));
  monster->foodTargetAnimatedTransform->SetPosition(eatingTargetPosition_);
}

void TopFloorMonsterEyes::LateTick() {
  if (state_ == State::None) return;
  const float seconds = Time::DeltaTime();
  // Runs on the way home too, so the food's pivots must last until the state is None.
  FollowFood(seconds);
  if (state_ == State::PopOut) {
    // Uses the squared speed: 12 units a second give 144 / 120 = 1.2. The first eye speaks for
    // all, so eyes must not be empty.
    const float pitch = Clamp(eyes[0].velocity_.SqrLength() / 120, 0.5f, 1.5f);
    smoothAudioEatingPitch_ = Lerp(smoothAudioEatingPitch_, pitch, Clamp01(seconds * 3));
    eatingAudioLoop_ = AudioManager::PlayLoop(Sound(&TopFloorAudioHub::traveler_eatingLoop), eatingAudioLoop_,
                                              audioPan, 1, smoothAudioEatingPitch_);
  } else if (std::ranges::none_of(eyes, [](const auto& eye) { return eye.proceduralEye->ActiveSelf(); })) {
    // FlyHome deactivates a copy at the end of the curve. Eyes that never left are inactive
    // already, so after StopEating the next LateTick ends the meal at once.
    state_ = State::None;
    monster->animator.StopEating();
  }
}

}  // namespace Creakhall
