/*
 * Runs an arrow button's clips, disc colour and sounds, and swaps the glyph on it. Touch and
 * visibility calls go through the UiButton base as well as the button's own clip and colour fade.
 * The glyph change is separate: SetArrowType starts it, and Tick first shrinks the old glyph and
 * then grows the new one.
 */
#include "modules/Rollmira/gui/RoomArrowButton.h"

#include "engine/core/Time.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Hubs.h"
#include "toolkit/sound/VezaraVeved.h"

using namespace engine;

namespace Rollmira {

void RoomArrowButton::Fields(FieldVisitor& f) {
  UiButton::Fields(f);
  f("buttons", buttons), f("inSound", inSound), f("outSound", outSound), f("pressSound", pressSound);
  f("appearSound", appearSound), f("pan", pan), f("onColor", onColor);
}

void RoomArrowButton::Setup() {
  UiButton::Setup();
  visible = false;
  disc_ = ccRenderer.As<SpriteRenderer>();
  defaultColor_ = disc_->GetColor();
  // Held by pointer, so these curves must stay in place as long as the button is used.
  disappearCurve_ = &(*Curves().gui)["cornerArrowDisappearCurve"].x;
  appearCurve_ = &(*Curves().gui)["cornerArrowAppearCurve"].x;
  // The button starts hidden, at the end of its Exit clip. JumpToEnd works on the clip named last,
  // so Play has to come first.
  Play("Exit");
  JumpToEnd();
}

// --- How it feels

void RoomArrowButton::Play(const char* clip, float fadeSeconds) {
  // Stores the pointer and not the text; the callers here pass literals.
  playingAnimation_ = clip;
  ccAnimation->CrossFade(clip, fadeSeconds);
}

void RoomArrowButton::JumpToEnd() {
  ccAnimation->Play(playingAnimation_);
  ccAnimation->State(playingAnimation_)->SetNormalizedTime(1);
}

void RoomArrowButton::PlaySound(const Effect& sound) const {
  Toolkit::VezaraVeved::Instance()->PlayEffectSetPan(sound, 1, pan);
}

void RoomArrowButton::ChangeColor(const Color& target, float duration) {
  // Without this two fades would write the same colour in turn.
  color_.Stop();
  color_ = StartRoutine(RunColor(target, duration));
}

// The target is a copy, because the routine lives on after the caller's colour may be gone.
Routine RoomArrowButton::RunColor(Color target, float duration) {
  for (float progress = 0; progress <= 1;) {
    progress += Time::DeltaTime() / duration;
    float share = Clamp01(progress);
    // Blends from the colour as it is now and not from where the fade began, so it closes in
    // faster than the smooth step alone. At share 0.5 the weight is 0.5; at 1 it lands exactly on
    // the target.
    disc_->SetColor(Lerp(disc_->GetColor(), target, share * share * (3 - 2 * share)));
    co_await NextFrame();
  }
}

// --- Coming and going

void RoomArrowButton::Show(bool skipAnimation) {
  UiButton::Show(false);
  ChangeColor(defaultColor_, 0.2f);
  Play("Enter", 0);
  if (skipAnimation)
    JumpToEnd();
  else
    PlaySound(appearSound);
}

void RoomArrowButton::Hide(bool skipAnimation) {
  UiButton::Hide(false);
  ChangeColor(defaultColor_, 0.2f);
  Play("Exit");
  if (skipAnimation) JumpToEnd();
}

// --- Fingers

void RoomArrowButton::Press(bool playAnimation) {
  UiButton::Press(playAnimation);
  Play("PressDown");
  ChangeColor(onColor, 0.1f);
  PlaySound(inSound);
}

void RoomArrowButton::Release(bool playAnimation) {
  UiButton::Release(playAnimation);
  // A press hides the button as far as this flag goes; StayVisible sets it back afterwards.
  visible = false;
  Play("ConfirmPress");
  ChangeColor(defaultColor_, 0.4f);
  PlaySound(pressSound);
}

void RoomArrowButton::ReleaseOutside(bool playAnimation) {
  // Read before the base call, which may change it. If the finger had already left, OnOut has
  // played this clip.
  if (onButton) Play("Release");
  UiButton::ReleaseOutside(playAnimation);
  ChangeColor(defaultColor_, 0.4f);
}

void RoomArrowButton::OnIn() {
  UiButton::OnIn();
  Play("PressDown");
  ChangeColor(onColor, 0.1f);
  PlaySound(inSound);
}

void RoomArrowButton::OnOut() {
  UiButton::OnOut();
  Play("Release");
  ChangeColor(defaultColor_, 0.1f);
  PlaySound(outSound);
}

// --- What it shows

void RoomArrowButton::SetArrowType(StationNavigationButtonType type) {
  if (buttons[currentArrowIndex_].buttonType == type) return;
  targetArrowType_ = type;
  disappearTime_ = 0;
  appearTime_ = -1;
  // The shrinking starts from the present size, so a change that comes while a glyph still grows
  // doesn't make it jump.
  disappearStart_ = buttons[currentArrowIndex_].transform->LocalScale();
}

void RoomArrowButton::Tick() {
  if (disappearTime_ >= 0) {
    disappearTime_ += Game::deltaTime;
    SceneObject& glyph = *buttons[currentArrowIndex_].transform;
    // The curve tells how much is gone: 0.25 leaves three quarters of the starting scale.
    glyph.SetLocalScale(disappearStart_ * (1 - (*disappearCurve_)(disappearTime_)));
    if (disappearTime_ <= disappearCurve_->Duration()) return;
    glyph.SetActive(false);
    // If no entry has the wanted type the index stays, and the old glyph grows back. Of several
    // matches the last one wins.
    for (size_t i = 0; i < buttons.size(); ++i)
      if (buttons[i].buttonType == targetArrowType_) currentArrowIndex_ = i;
    buttons[currentArrowIndex_].transform->SetActive(true);
    // Set to zero before it is seen; the growth begins with the next Tick.
    buttons[currentArrowIndex_].transform->SetLocalScale(0);
    disappearTime_ = -1;
    appearTime_ = 0;
  } else if (appearTime_ >= 0) {
    appearTime_ += Game::deltaTime;
    buttons[currentArrowIndex_].transform->SetLocalScale((*appearCurve_)(appearTime_));
    if (appearTime_ > appearCurve_->Duration()) appearTime_ = -1;
  }
}

}  // namespace Rollmira
