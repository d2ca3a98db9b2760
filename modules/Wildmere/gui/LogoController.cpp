/*
 * Runs the emblem from two timers set in OnStart: one calls Show, the other Hide. Show fades in
 * the two parts one after the other, brings the bird and begins to listen for touches; Hide undoes
 * this. The bird is a chain of routines: it flies in, then goes through random idle clips until
 * Hide stops them and lets it fly out. OnFrame turns the drag of one finger into a smoothed scroll
 * of the light's time. A second small component plays the bird's sounds.
 */
#include "modules/Wildmere/gui/LogoController.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Wildmere/light/LightController.h"
#include "modules/Wildmere/motion/DovideTween.h"
#include "modules/Wildmere/sounds/AudioHub.h"

using namespace engine;
using Toolkit::RoradeVoriz;

namespace Wildmere {

void LogoController::Fields(FieldVisitor& f) {
  f("ShowsAfter", ShowsAfter), f("StaysFor", StaysFor), f("LogoVorna", LogoVorna),
      f("LogoWildmere", LogoWildmere), f("FadeInCurve", FadeInCurve), f("FadeOutCurve", FadeOutCurve);
  f("birdAnimator", birdAnimator), f("birdRender", birdRender), f("birdFlyIn", birdFlyIn),
      f("birdFlyOut", birdFlyOut), f("birdIdle", birdIdle), f("birdLookAround", birdLookAround);
  f("birdPick1", birdPick1), f("birdPick2", birdPick2);
}

void LogoController::ShowParts(bool show) const {
  for (const Part& part : {LogoVorna, LogoWildmere}) part->Get<Renderer>()->SetEnabled(show);
}

void LogoController::OnStart() {
  // The original sizes are read before the first tween changes them, as each fade reckons its
  // scale from them.
  vornaOrgScale_ = LogoVorna->LocalScale().x;
  natureOrgScale_ = LogoWildmere->LocalScale().x;
  ShowParts(false);
  birdRender->SetActive(false);
  CallAfter(ShowsAfter, {this, &LogoController::Show});
  // Both delays count from the start, so with the defaults Show comes after 0.9 seconds and Hide
  // after 6.9.
  CallAfter(ShowsAfter + StaysFor, {this, &LogoController::Hide});
}

void LogoController::Show() {
  ShowParts(true);
  DovideTween::Start({this, &LogoController::FadeInVorna}, 0.68f, FadeInCurve, 0.0f);
  // The second part begins 0.54 seconds after the first, while that still has 0.14 of its 0.68
  // seconds to go.
  DovideTween::Start({this, &LogoController::FadeInWildmere}, 0.68f, FadeInCurve, 0.54f);
  StartRoutine(ShowBird());
  RoradeVoriz::Instance()->AddTouchDelegate({this, &LogoController::onTouch}, 0);
}

void LogoController::Hide() {
  RoradeVoriz::Instance()->RemoveTouchDelegate({this, &LogoController::onTouch});
  // Without this OnFrame would go on following a finger whose end onTouch no longer hears of.
  touch_ = nullptr;
  ShowParts(true);
  DovideTween::Start({this, &LogoController::FadeOutVorna}, 0.42f, FadeOutCurve, 0.0f);
  DovideTween::Start({this, &LogoController::FadeOutWildmere}, 0.42f, FadeOutCurve, 0.0f);
  // BirdIdleLoop has no end of its own, and ShowBird may still be waiting. They must be stopped
  // before HideBird starts, or it would be stopped with them.
  StopAllRoutines();
  StartRoutine(HideBird());
}

// --- The parts come one after the other

bool LogoController::ShowPart(const Part& part, float scale, float alpha) {
  part->SetLocalScale(scale);
  part->Get<Renderer>()->OwnMaterial().SetFloat("_Alpha", alpha);
  return true;
}
bool LogoController::FadeInVorna(float p) {
  // Grows by 0.06 to its original size, while the other part shrinks by 0.01 to its own.
  return ShowPart(LogoVorna, vornaOrgScale_ - 0.06f * (1 - Clamp01(p)), p);
}
bool LogoController::FadeInWildmere(float p) {
  return ShowPart(LogoWildmere, natureOrgScale_ + 0.01f * (1 - Clamp01(p)), p);
}
bool LogoController::FadeOutVorna(float p) {
  // The renderer goes off only on a call with p at exactly 1.
  if (p == 1) LogoVorna->Get<Renderer>()->SetEnabled(false);
  return ShowPart(LogoVorna, vornaOrgScale_ + 0.06f * Clamp01(p), 1 - p);
}
bool LogoController::FadeOutWildmere(float p) {
  if (p == 1) LogoWildmere->Get<Renderer>()->SetEnabled(false);
  return ShowPart(LogoWildmere, natureOrgScale_ + 0.01f * Clamp01(p), 1 - p);
}

// --- The bird

static constexpr float kCrossFade = 0.12f;

Routine LogoController::ShowBird() {
  co_await Seconds(1.04f);
  birdRender->SetActive(true);
  birdAnimator->Play(birdFlyIn->Name());
  // Wakes 0.12 seconds before the clip is over, so that the first idle clip can blend into its
  // end.
  co_await Seconds(birdFlyIn->Length() - kCrossFade);
  StartRoutine(BirdIdleLoop());
}

Routine LogoController::BirdIdleLoop() {
  const Ref<AnimationClip> acts[] = {birdIdle, birdLookAround, birdPick1, birdPick2};
  for (int last = -1;;) {
    int next = Random::Range(0, 4);
    // Draws again up to 11 times to avoid the same act twice in a row. The limit keeps the loop
    // from running on without end; a repeat is still possible, but very rare.
    for (int tries = 0; next == last && tries < 11; ++tries) next = Random::Range(0, 4);
    last = next;
    const Ref<AnimationClip>& act = acts[next];
    birdAnimator->CrossFade(act->Name(), kCrossFade);
    // Act 0 has no fixed length: it is held for 0.08 to 1.38 seconds, after the blend is taken
    // off. The others run until 0.12 seconds before their end.
    co_await Seconds((next == 0 ? Random::Range(0.2f, 1.5f) : act->Length()) - kCrossFade);
  }
}

Routine LogoController::HideBird() {
  birdAnimator->CrossFade(birdFlyOut->Name(), kCrossFade);
  co_await Seconds(birdFlyOut->Length());
  birdRender->SetActive(false);
}

// --- The time of day

void LogoController::onTouch(const Toolkit::TouchList& touches) {
  if (!touch_) {
    touch_ = RoradeVoriz::FilterTouch(touches, Toolkit::STTouchState::Press);
    if (touch_) lastTouchPos_ = touch_->Position;
  } else if (touch_->Ended()) {
    touch_ = nullptr;
  }
}

void LogoController::OnFrame() {
  if (touch_) {
    // A finger that moves 50 to the left adds 5 to the target, and one that moves right takes
    // away.
    timeScrollTarget_ += (lastTouchPos_.x - touch_->Position.x) * 0.1f;
    lastTouchPos_ = touch_->Position;
  }
  const float before = timeScroll_;
  // Covers part of the gap each frame, 4% at 0.02 seconds, so the time of day glides on for a
  // while after the finger is lifted.
  timeScroll_ = Lerp(timeScroll_, timeScrollTarget_, 2 * Time::DeltaTime());
  LightController::Instance()->ScrollTime(before - timeScroll_);
}

void LogoBirdSoundController::Fields(FieldVisitor& f) {
  f("PickEffect", PickEffect);
  // The methods are registered under these texts for the bird's clips, so a text must stay the
  // same as the name the clips use.
  f.Operation("OnFlyIn", this, &LogoBirdSoundController::OnFlyIn);
  f.Operation("OnPick", this, &LogoBirdSoundController::OnPick);
  f.Operation("OnFlyOff", this, &LogoBirdSoundController::OnFlyOff);
}
void LogoBirdSoundController::OnFlyIn() { AudioHub::Play("LogoBirdFlyIn"); }
void LogoBirdSoundController::OnPick() {
  PickEffect->Emit(1);
  AudioHub::Play("LogoBirdPick");
}
void LogoBirdSoundController::OnFlyOff() { AudioHub::Play("LogoBirdFlyOff"); }

}  // namespace Wildmere
