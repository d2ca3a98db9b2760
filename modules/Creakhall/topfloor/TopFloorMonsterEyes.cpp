#include "modules/Creakhall/topfloor/TopFloorMonsterEyes.h"

#include "engine/scene/World.h"
#include "modules/Creakhall/topfloor/TopFloorAudioHub.h"
#include "modules/Creakhall/topfloor/TopFloorMonster.h"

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
  transform->SetLocalScale(flies ? 0.001f : 1);
}

void TopFloorMonsterEyes::TopFloorMonsterEye::PopEyeOut() {
  _eyePopOutAnimationTime = 0;
  proceduralEye->SetPosition(transform->Position());
  proceduralEye->SetRotation(transform->Rotation());
  proceduralEye->SetLocalScale(1);
  _prevPos = transform->Position();
  _startVelocity = transform->Rotation() * Vector3(0, 0, 10 * startingDirection);
  Show(true);
}

void TopFloorMonsterEyes::TopFloorMonsterEye::PopEyeIn() {
  _startPosition = proceduralEye->Position();
  _startRotation = proceduralEye->Rotation();
  _eyePopOutAnimationTime = -1;
}

void TopFloorMonsterEyes::TopFloorMonsterEye::MoveTo(const Vector3& place, float seconds) {
  if (seconds > 0) _velocity = (place - _prevPos) / seconds;
  proceduralEye->SetPosition(place);
  _prevPos = place;
}

// Hardly pulled at first, then fifty times as much.
void TopFloorMonsterEyes::TopFloorMonsterEye::Chase(float seconds) {
  const float step = std::min(seconds, kLongestStep), time = _eyePopOutAnimationTime += seconds;
  const Vector3 from = proceduralEye->Position(), goal = animatedTransform->Position();
  _startVelocity = _startVelocity * (1 - std::min(step * 10, 1.0f)) +
                   (goal - from) * (step * (1 + 49 * Clamp01((time - 0.1f) / 0.15f)));
  const float snap = Clamp01((time - 0.1f) / 0.3f) * Lerp(seconds * 5, 1, Clamp01(time - 0.4f));
  MoveTo(Lerp(from + _startVelocity * step, goal, Clamp01(snap)), seconds);
  const Vector3 ahead(_velocity.x, 0.2f * _velocity.y, _velocity.z);
  if (ahead.Length() < 0.01f) return;
  const Quaternion wanted =
      Slerp(Quaternion::LookRotation(ahead), animatedTransform->Rotation(), Clamp01(0.5f + 0.5f * snap));
  proceduralEye->SetRotation(Slerp(proceduralEye->Rotation(), wanted, Clamp01(seconds * 10)));
}

static Vector3 Turned(const Vector3& from, const Vector3& to, float mostRadians, float mostLength) {
  const float angle = Angle(from, to) * kDegToRad,
              length = MoveTowards(from.Length(), to.Length(), mostLength);
  if (angle < 0.0001f) return to.Normalized() * length;
  return Slerp(from.Normalized(), to.Normalized(), Clamp01(mostRadians / angle)).Normalized() * length;
}

// To a point before its socket, and from there into it; it comes about in an arc.
void TopFloorMonsterEyes::TopFloorMonsterEye::FlyHome(const TopFloorMonsterEyes& all, float seconds) {
  const float share = all.popInCurve(all.stateAnimationTime), step = std::min(seconds, kLongestStep),
              begun = Clamp01(all.stateAnimationTime / 0.2f);
  const Vector3 home = transform->Position() + transform->Rotation() * Vector3(0, 0, 1 - Clamp01(share));
  _velocity = _velocity * (1 - std::min(step * 0.5f, 1.0f));
  if (step > 0)
    _velocity =
        Turned(_velocity, (home - proceduralEye->Position()) / step, step * 20 * begun, step * 5 * begun);
  _startPosition += _velocity * step;
  if (_velocity.Length() > 0.01f)
    _startRotation = Slerp(_startRotation, Quaternion::LookRotation(_velocity), Clamp01(seconds * 5));
  proceduralEye->SetPosition(Lerp(_startPosition, home, share));
  proceduralEye->SetRotation(Slerp(_startRotation, transform->Rotation(), Clamp01((share - 0.5f) * 2)));
  proceduralEye->SetLocalScale(all.popInScaleCurve(share));
  if (all.stateAnimationTime >= all.popInCurve.Duration()) Show(false);
}

void TopFloorMonsterEyes::StartEating(SceneObject& eatingPivot, SceneObject& eyesPivot) {
  eatingTarget = &eatingPivot;
  eyesTarget = &eyesPivot;
  eatingTargetPosition = eatingPivot.Position();
}

void TopFloorMonsterEyes::PopEyesOut() {
  if (!eatingTarget || state != State::None) return;
  state = State::PopOut;
  stateAnimationTime = 0;
  eatingTargetPosition = eatingTarget->Position();
  for (TopFloorMonsterEye& eye : eyes) eye.PopEyeOut();
  AudioManager::PlayEffect(Sound(&TopFloorAudioHub::traveler_eyesOutEffect), audioPan);
  _smoothAudioEatingPitch = 0.5f;
}

void TopFloorMonsterEyes::StopEating() {
  state = State::PopIn;
  stateAnimationTime = 0;
  for (TopFloorMonsterEye& eye : eyes) eye.PopEyeIn();
  AudioManager::PlayEffect(Sound(&TopFloorAudioHub::traveler_eyesInEffect), audioPan);
}

void TopFloorMonsterEyes::Tick() {
  if (state == State::None) return;
  const float seconds = Time::DeltaTime();
  stateAnimationTime += seconds;
  for (TopFloorMonsterEye& eye : eyes)
    state == State::PopOut ? eye.Chase(seconds) : eye.FlyHome(*this, seconds);
}

// The smaller the food gets, the more they look at the rest of it.
void TopFloorMonsterEyes::FollowFood(float seconds) {
  const Vector3 chased =
      Lerp(eatingTarget->Position(), eyesTarget->Position(), Clamp01(eatingTarget->LocalScale().y));
  eatingTargetPosition = Lerp(eatingTargetPosition, chased, Clamp01(seconds));
  monster->foodTargetAnimatedTransform->SetPosition(eatingTargetPosition);
}

void TopFloorMonsterEyes::LateTick() {
  if (state == State::None) return;
  const float seconds = Time::DeltaTime();
  FollowFood(seconds);
  if (state == State::PopOut) {
    const float pitch = Clamp(eyes[0]._velocity.SqrLength() / 120, 0.5f, 1.5f);
    _smoothAudioEatingPitch = Lerp(_smoothAudioEatingPitch, pitch, Clamp01(seconds * 3));
    _eatingAudioLoop = AudioManager::PlayLoop(Sound(&TopFloorAudioHub::traveler_eatingLoop), _eatingAudioLoop,
                                              audioPan, 1, _smoothAudioEatingPitch);
  } else if (std::ranges::none_of(eyes, [](const auto& eye) { return eye.proceduralEye->ActiveSelf(); })) {
    state = State::None;
    monster->animator.StopEating();
  }
}

}  // namespace Creakhall
