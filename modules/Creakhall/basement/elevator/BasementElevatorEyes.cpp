/*
 * Brings the eyes in the shaft to life with routines that wait, scale the lids and move the pair.
 * OnStart keeps the resting pose and starts an endless blinking; a touch breaks that off, shuts
 * the eyes, lets them duck if wanted, and later opens them and starts the blinking again. The
 * collider also serves as the state: while it is disabled, touches are ignored. The spawner puts
 * one copy of a template at each place below a parent.
 */
#include "modules/Creakhall/basement/elevator/BasementElevatorEyes.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Creakhall/game/Utils.h"
#include "modules/Creakhall/sounds/AudioHub.h"
#include "modules/Creakhall/touch/STTouchPriority.h"
#include "toolkit/touch/RoradeVoriz.h"

using namespace engine;
using Toolkit::RoradeVoriz;
using Toolkit::STTouch;
using Toolkit::STTouchState;

namespace Creakhall {

void EyeSettings::Fields(FieldVisitor& f) {
  f("blinkWaitVariation", blinkWaitVariation), f("blinkInTime", blinkInTime), f("blinkOutTime", blinkOutTime);
  f("blinkClosedTime", blinkClosedTime), f("hideTime", hideTime), f("blinkInCurve", blinkInCurve);
  f("blinkOutCurve", blinkOutCurve), f("blinkHideTime", blinkHideTime), f("blinkHideCurve", blinkHideCurve);
  f("hideMotionTime", hideMotionTime), f("revealMotionTime", revealMotionTime), f("hideCurve", hideCurve);
  f("revealCurve", revealCurve), f("eyesMaterial", eyesMaterial);
}

void EyeConfigScriptableObject::LoadOn(EyeSettings& eyes) const {
  // The whole struct is replaced, so the curve has to be set aside first. Fields added to
  // EyeSettings are taken over without a change here.
  const Curve kept = eyes.blinkHideCurve;
  eyes = settings_;
  eyes.blinkHideCurve = kept;
}

void BasementElevatorEyes::Fields(FieldVisitor& f) {
  own_.Fields(f);
  f("eyeConfig", eyeConfig), f("eyes", eyes), f("hideOnTouch", hideOnTouch), f("setTint", setTint);
}

void BasementElevatorEyes::OnStart() {
  // Comes before the loop, which already uses the material that the settings bring.
  if (eyeConfig) eyeConfig->LoadOn(own_);
  col_ = Get<Collider3D>();
  for (const Ref<SceneObject>& eye : eyes) {
    if (own_.eyesMaterial) eye->Get<Renderer>()->SetSharedMaterial(own_.eyesMaterial);
    initEyeScales_.push_back(eye->LocalScale());
  }
  initPos_ = Owner().LocalPosition();
  initRot_ = Owner().LocalRotation();
  RoradeVoriz::Instance()->AddTouchDelegate({this, &BasementElevatorEyes::OnTouch},
                                            STTouchPriority::CORRIDOR_OBJECT);
  StartRoutine(BlinkRoutine(0));
}

void BasementElevatorEyes::OnTouch(const Toolkit::TouchList& touches) {
  const STTouch* touch = RoradeVoriz::FilterTouch(touches, STTouchState::Press);
  float distance;
  // The ray is tested against the collider's bounds, not its exact shape.
  if (!touch || !col_->Enabled() || !col_->GetBounds().Raycast(touch->ToRay(), distance)) return;
  AudioManager::PlayEffect(Sound(&AudioHub::wallEyes), touch);
  // Ends a blink or a reveal that is still under way; otherwise two routines would write the same
  // scales or position.
  StopAllRoutines();
  StartRoutine(TouchRoutune());
}

// Scales only the height, so `from` needs an entry for each eye. Time is added before it is used,
// and the last step lies past 1: with 0.1 seconds and frames of 0.03 the curve is read at 0.3,
// 0.6, 0.9 and 1.2.
Routine BasementElevatorEyes::Lids(const Curve* curve, float seconds, std::vector<Vector3> from) {
  for (float t = 0; t <= 1; co_await NextFrame()) {
    t += Time::DeltaTime() / seconds;
    for (size_t i = 0; i < eyes.size(); ++i) eyes[i]->SetLocalScale(Scale(from[i], {1, (*curve)(t), 1}));
  }
}

Routine BasementElevatorEyes::BlinkRoutine(float startWaitTime) {
  co_await Seconds(startWaitTime);
  while (true) {
    co_await Seconds(Utils::Range(own_.blinkWaitVariation));
    co_await Lids(&own_.blinkOutCurve, Utils::Range(own_.blinkOutTime), initEyeScales_);
    co_await Seconds(Utils::Range(own_.blinkClosedTime));
    co_await Lids(&own_.blinkInCurve, Utils::Range(own_.blinkInTime), initEyeScales_);
  }
}

Routine BasementElevatorEyes::TouchRoutune() {
  col_->SetEnabled(false);
  std::vector<Vector3> now;
  // The touch may have caught the eyes in the middle of a blink, so they close from their present
  // height and don't jump open first.
  for (const Ref<SceneObject>& eye : eyes) now.push_back(eye->LocalScale());
  if (hideOnTouch) hiding_ = StartRoutine(HideMovementRoutine());
  co_await Lids(&own_.blinkHideCurve, own_.blinkHideTime, now);
  co_await Seconds(Utils::Range(own_.hideTime));
  // Drawn once and used twice: the new blinking waits just as long as the lids below take to open,
  // so the two don't overlap.
  const float opening = Utils::Range(own_.blinkInTime);
  // From here the eyes can be touched again, even while opening, and that touch stops this routine
  // too.
  col_->SetEnabled(true);
  StartRoutine(BlinkRoutine(opening));
  if (hideOnTouch) {
    // A hide motion longer than the wait would still be running and pull against the reveal.
    hiding_.Stop();
    StartRoutine(RevealMovementRoutine());
  }
  co_await Lids(&own_.blinkInCurve, opening, initEyeScales_);
}

void BasementElevatorEyes::SetTint(float value) {
  // With setTint off, tint also keeps its value, and the hide and reveal motions only move the
  // eyes.
  if (!setTint) return;
  tint = value;
  for (const Ref<SceneObject>& eye : eyes) eye->Get<Renderer>()->OwnMaterial().SetFloat("_Tint", tint);
}

Routine BasementElevatorEyes::HideMovementRoutine() {
  // Starts from the present pose, as the touch may have come during a reveal.
  const Vector3 from = Owner().LocalPosition();
  const Quaternion straight = Owner().LocalRotation();
  // One random number sets both sidestep and roll: 0.5 goes half a unit aside and turns by 35
  // degrees, always one unit down.
  const float aside = Random::Range(-1.0f, 1.0f), bright = tint;
  const Quaternion rolled = straight * Quaternion::AngleAxis(70 * aside, {0, 0, 1});
  for (float t = 0; t <= 1; co_await NextFrame()) {
    t += Time::DeltaTime() / own_.hideMotionTime;
    SetTint(bright * (1 - Clamp01(t)));
    const float share = Clamp01(own_.hideCurve(t));
    Owner().SetLocalPosition(Lerp(from, initPos_ + Vector3(aside, -1, 0), share));
    Owner().SetLocalRotation(Slerp(straight, rolled, share));
  }
}

Routine BasementElevatorEyes::RevealMovementRoutine() {
  // The roll is undone at once while the lids are still shut. The eyes then rise from straight
  // below their place, whichever side they left by.
  Owner().SetLocalRotation(initRot_);
  for (float t = 0; t <= 1; co_await NextFrame()) {
    t += Time::DeltaTime() / own_.revealMotionTime;
    SetTint(Clamp01(t));
    Owner().SetLocalPosition(Lerp(initPos_ - Vector3(0, 1, 0), initPos_, Clamp01(own_.revealCurve(t))));
  }
}

void BasementElevatorEyesSpawner::OnStart() {
  for (SceneObject* place : eyesSpawnPontsParent->Children()) {
    const Ref<SceneObject> copy = Instantiate(eyesTemplate);
    // The copy is hung below its place first, so the position and scale set next are relative to
    // it.
    copy->SetParent(place, KeepPose::kLocal);
    copy->SetLocalPosition({});
    copy->SetLocalScale(1);
  }
}

}  // namespace Creakhall
