/*
 * Animates the title with routines that move a little further each frame, and leads from it to the
 * next scene. A release of the play button, heeded only once its intro is over, startles the eyes
 * and has the fade cover the screen before the scene is left. The fades share the inherited draw,
 * color and blackAlpha, and draw doubles as the sign that a fade is running. The sign for parents
 * and the eyes keep their own state, so that a change of mind goes on from what is on screen.
 */
#include "modules/Periodo/title/ScreenFade.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/device/Preferences.h"
#include "engine/render/Renderer.h"
#include "modules/Periodo/Toy.h"
#include "modules/Periodo/sounds/AudioManager.h"

using namespace engine;
using Toolkit::RoradeVoriz;

namespace Periodo {

// --- The fade

void ScreenFade::Fields(FieldVisitor& f) { f.Operation("GoTo", this, &ScreenFade::GoTo); }

void ScreenFade::StartFadeIn(Color wanted) {
  if (draw) return;
  // The exchange clears the flag as it is read, so an override colours one fade-in and the next
  // uses the wanted colour again. A call that returned above leaves the flag set.
  color = std::exchange(*OverrideFadeInColor, false) ? *OverrideColor : wanted;
  blackAlpha = 1;
  draw = true;
  StartRoutine(FadeIn());
}
Routine ScreenFade::FadeIn() {
  for (float t = 0; blackAlpha > 0;) {
    t += Time::DeltaTime();
    // The cover is gone after 0.8 seconds. It thins slowly at first: at t = 0.4 the sine curve
    // gives about 0.29, which leaves an alpha of 0.71.
    blackAlpha = std::max(0.0f, 1 - EaseIn(Easing::kSine, t / 0.8f));
    co_await NextFrame();
  }
  draw = false;
  OnFadeInDone();
}

void ScreenFade::StartFadeOut(const std::string& scene, Color wanted) {
  if (draw) return;
  color = wanted;
  blackAlpha = 0;
  draw = true;
  StartRoutine(FadeOut(scene));
}
// Takes the scene's name by value, because the routine outlives the call that started it and a
// reference could dangle by then.
Routine ScreenFade::FadeOut(std::string scene) {
  for (float t = 0; blackAlpha < 1;) {
    t += Time::DeltaTime() / 2;
    blackAlpha += EaseIn(Easing::kSine, t / 0.8f);
    co_await NextFrame();
  }
  // The sum may overshoot 1, so it is set exactly, and a frame passes with the full cover before
  // the scene is left. Since draw stays true, no other fade can start on this cover.
  blackAlpha = 1;
  co_await NextFrame();
  co_await Leave(scene);
}

// --- The button

void PlayButton::Fields(FieldVisitor& f) { f("introDelay", introDelay), f("NextScene", NextScene); }

void PlayButton::OnStart() {
  // Must be read before Intro shrinks the button to 0.001, or that would become its resting size.
  orgScale_ = Owner().LocalScale().x;
  Get<Toolkit::STColliderButton>()->OnSTColliderButtonRelease.Add(this, &PlayButton::Release);
  AudioManager::PreLoad("selectTool");
  StartRoutine(Intro());
}

Routine PlayButton::Intro() {
  static constexpr float kFrom = 1.6f, kSeconds = 1.2f;
  Owner().SetLocalScale(0.001f);
  co_await Seconds(introDelay);
  // Stops halfway along the elastic curve, after 0.6 of its 1.2 seconds, when little swing is
  // left. The lerp is unclamped because the curve overshoots 1.
  for (float t = 0; t < kSeconds / 2;) {
    t += Time::DeltaTime();
    Owner().SetLocalScale(LerpUnclamped(kFrom, orgScale_, EaseOut(Easing::kElastic, t / kSeconds)));
    co_await NextFrame();
  }
  Owner().SetLocalScale(orgScale_);
  introDone_ = true;
  OnPlayButtonIntroDone();
}

void PlayButton::OnFrame() {
  if (!introDone_) return;
  const bool isHeld = Get<Toolkit::STColliderButton>()->IsDown() && !inactivated_;
  const float scale = Owner().LocalScale().x;
  // Covers 30% of the remaining way each frame. With a resting size of 1, a held button goes from
  // 1 to 0.88, then 0.796, towards 0.6.
  Owner().SetLocalScale(scale + (orgScale_ - (isHeld ? 0.4f : 0) - scale) * 0.3f);
}

void PlayButton::Release(Toolkit::STColliderButton*, Toolkit::STTouch*) {
  if (!introDone_ || inactivated_) return;
  // Comes first, so that a second release during the fade finds the button dead.
  Inactivate();
  AudioManager::Play("selectTool");
  for (TitleEyeController* eyes : TitleEyeController::Instances()) eyes->Surprise();
  ScreenFade::Instance()->GoTo(NextScene);
}

// --- The sign

void ForParents::Fields(FieldVisitor& f) {
  f.Operation("Show", this, &ForParents::Show);
  f.Operation("Hide", this, &ForParents::Hide);
}

void ForParents::OnStart() {
  SetAlpha(0);
  // A preference that was never stored counts as 1, so the sign shows until a 0 is saved.
  if (Preferences::GetInt("periodo_for_parents", 1) == 0) return Owner().SetActive(false);
  Show();
}
// Sprites take the alpha itself; other renderers can only be switched, and go dark at 0.01 or
// less.
void ForParents::SetAlpha(float alpha) {
  alpha_ = alpha;
  for (const Ref<Renderer>& renderer : GetAllBelow<Renderer>()) {
    if (Ref<SpriteRenderer> sprite = renderer.As<SpriteRenderer>())
      sprite->SetColor(sprite->GetColor().WithAlpha(alpha));
    else
      renderer->SetEnabled(alpha > 0.01f);
  }
}
void ForParents::Show() {
  StopAllRoutines();
  if (Owner().IsActive()) StartRoutine(Fade(0.5f, 0, 1, EaseSide::kIn));
}
void ForParents::Hide() {
  StopAllRoutines();
  // Starts from the current alpha: a sign hidden at 0.4 fades from 0.4 and doesn't flash up first.
  // Stopping the routines above keeps two fades from fighting over it.
  if (Owner().IsActive()) StartRoutine(Fade(0, alpha_, 0, EaseSide::kOut));
}
Routine ForParents::Fade(float delay, float from, float to, EaseSide side) {
  static constexpr float kSeconds = 0.42f;
  if (delay > 0) co_await Seconds(delay);
  for (float t = 0; t < kSeconds;) {
    t += Time::DeltaTime();
    SetAlpha(Lerp(from, to, Ease(Easing::kCircular, side, Clamp01(t / kSeconds))));
    co_await NextFrame();
  }
  SetAlpha(to);
}

// --- The camera

void TitleCamera::OnStart() { StartRoutine(Intro()); }
Routine TitleCamera::Intro() {
  Ref<Animation> animation = Get<Animation>();
  animation->Play("StartCamIntro");
  const float length = animation->State("StartCamIntro")->Length();
  animation->CrossFade("StartCamLoop", length);
  co_await Seconds(length);
  OnIntroDone();
}

// --- The eyes

void TitleEyeController::Fields(FieldVisitor& f) {
  f("Eyes", Eyes), f("LowerLids", LowerLids), f("UpperLids", UpperLids), f("Sleepy", Sleepy);
}

void TitleEyeController::OnStart() {
  RoradeVoriz::Instance()->AddTouchDelegate({this, &TitleEyeController::OnTouch}, TouchPriority::Watching);
  // Every later offset is added to these resting places, so the lists must keep the size and order
  // they have here.
  for (const Ref<SceneObject>& eye : Eyes) eyePlaces_.push_back(eye->LocalPosition());
  for (const Ref<SceneObject>& lid : LowerLids) lowerPlaces_.push_back(lid->LocalPosition());
  for (const Ref<SceneObject>& lid : UpperLids) upperPlaces_.push_back(lid->LocalPosition());
}

void TitleEyeController::OnTouch(const Toolkit::TouchList& touches) {
  if (surprised_) return;
  // With several fingers down the last in the list wins, and it is followed until it ends.
  if (!touch_)
    for (Toolkit::STTouch* touch : touches) touch_ = touch;
  if (touch_ && touch_->Ended()) touch_ = {};
  if (touch_) touchPos_ = touch_->ScreenPositionAtDepthOnPlane(0);
}

void TitleEyeController::Surprise() {
  blink_ = false;
  surprised_ = true;
  touch_ = {};
  // Puts the next blink and the next glance about a quarter of an hour away, so the eyes stay wide
  // open.
  blinkTimer_ = eyeDirTimer_ = 1000;
}

void TitleEyeController::OnFrame() {
  Look();
  Blink();
}

void TitleEyeController::Look() {
  static constexpr float kAside = 0.25f;
  if (touch_ && touch_->Ended()) touch_ = {};
  // After the finger lifts, the eyes keep to its last position for another 1.2 seconds before they
  // wander again.
  touchTimer_ = touch_ ? 1.2f : touchTimer_ - Time::DeltaTime();
  eyeDirTimer_ -= Time::DeltaTime();
  if (eyeDirTimer_ <= 0) {
    const float angle = Random::Range(0.0f, 2 * kPi);
    eyeDir_ = Vector3(std::sin(angle), std::cos(angle)) * kAside;
    if (Sleepy) eyeDir_.y = std::min(eyeDir_.y, 0.0f);
    eyeDirTimer_ = Random::Range(0.4f, 2.0f);
  }
  for (size_t i = 0; i < Eyes.size(); ++i) {
    const Vector3 at = Eyes[i]->LocalPosition();
    Vector3 aside = eyeDir_;
    if (touchTimer_ >= 0) {
      const Vector3 way = touchPos_ - Eyes[i]->Parent()->TransformPoint(eyePlaces_[i]);
      // Only the direction counts: however far the finger is, the eye moves 0.25 from its place,
      // in its parent's space.
      aside = Eyes[i]->Parent()->InverseTransformDirection({way.x, way.y, 0}).Normalized() * kAside;
      if (Sleepy) aside.y = std::min(aside.y, 0.0f);
    }
    const Vector3 to = eyePlaces_[i] + aside;
    Eyes[i]->SetLocalPosition(Lerp(at, {to.x, to.y, at.z}, touchTimer_ >= 0 ? 0.3f : 0.1f));
  }
}

void TitleEyeController::Blink() {
  blinkTimer_ -= Time::DeltaTime();
  if (blinkTimer_ <= 0) {
    // Reads blink_ before it flips: lids that were shut now stay open for 1.8 to 5 seconds, and
    // open ones shut for 0.12.
    blinkTimer_ = blink_ ? Random::Range(1.8f, 5.0f) : 0.12f;
    blink_ = !blink_;
  }
  auto move = [](const Objects& lids, const std::vector<Vector3>& places, float by) {
    for (size_t i = 0; i < lids.size(); ++i) {
      const Vector3 at = lids[i]->LocalPosition();
      lids[i]->SetLocalPosition({at.x, at.y + (places[i].y + by - at.y) * 0.4f, at.z});
    }
  };
  move(LowerLids, lowerPlaces_, blink_ ? 0.5f : 0);
  // Sleepy upper lids stay where the scene put them until a surprise; then they rise to 0.5 above
  // that place.
  if (Sleepy && !surprised_) return;
  move(UpperLids, upperPlaces_, blink_ ? -0.5f : Sleepy ? 0.5f : 0);
}

}  // namespace Periodo
