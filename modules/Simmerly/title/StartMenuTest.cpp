/*
 * Carries the choice of a guest from a finger on a plate to the game. Plates feel fingers only
 * while StartMenuTest is choosing; the home button ends that and tries to leave, the play button
 * brings it back. A plate released under the finger fades the screen to white, waits for its
 * sound, notes the character and visits LoadingScene, where Loading fades in and goes on to Game.
 */
#include "modules/Simmerly/title/StartMenuTest.h"

#include <algorithm>

#include "engine/audio/AudioClip.h"
#include "engine/core/Time.h"
#include "engine/render/Camera.h"
#include "engine/ui/CanvasGroup.h"
#include "modules/Simmerly/cameras/Backdrop.h"
#include "modules/Simmerly/guests/CharacterController.h"
#include "modules/Simmerly/sounds/AudioHubs.h"
#include "modules/Simmerly/sounds/MusicPlayer.h"
#include "toolkit/visit/BackKey.h"
#include "toolkit/visit/Visit.h"

using namespace engine;
using namespace Toolkit;

namespace Simmerly {

// --- A plate

void CharacterSelectButton::OnStart() {
  RoradeVoriz::Instance()->AddTouchDelegate({this, &CharacterSelectButton::OnTouch}, 10);
}

bool CharacterSelectButton::Hits(const STTouch& touch) const {
  return Distance(touch.ScreenPositionAtZ(0).XY(), Owner().Position().XY()) < radius;
}

void CharacterSelectButton::OnTouch(const TouchList& touches) {
  if (playConfirm_ || !StartMenuTest::Instance()->TakesTouches()) return;
  // A finger can drop out of the list without its end being seen here. Forgetting it then lets the
  // plate take a new one.
  if (std::find(touches.begin(), touches.end(), touch_.Target()) == touches.end()) touch_ = nullptr;
  for (STTouch* touch : touches) {
    if (!touch_ && !touch->Used && touch->State == STTouchState::Press && Hits(*touch)) {
      touch->Used = true;
      touch_ = touch;
    }
    // Only the finger that was pressed on this plate can confirm it, and only if it is still on
    // the plate when released. Sliding off and letting go leaves the choice open.
    if (touch_.Target() != touch || !touch->Ended()) continue;
    touch_ = nullptr;
    if (touch->State == STTouchState::Release && Hits(*touch) && !StartMenuTest::Instance()->IsFadeing())
      Confirm();
  }
}

void CharacterSelectButton::Play(const char* clip) {
  Ref<Animation> animation = GetBelow<Animation>();
  if (animation) animation->CrossFade(clip, 0.1f);
}

void CharacterSelectButton::OnFrame() {
  bool isOn = touch_ && Hits(*touch_);
  if (playConfirm_ || isOn == isPressed_) return;
  isPressed_ = isOn;
  Play(isOn ? "InitTouch" : "ExitTouch");
  if (isOn) PlayEffect(SelectionAudioHub::Instance()->DownButton);
}

void CharacterSelectButton::Confirm() {
  // Never reset here. It makes OnTouch and OnFrame return early, so a second confirmation can't
  // happen and OnFrame doesn't replace ConfirmTouch with ExitTouch now that the finger is gone.
  playConfirm_ = true;
  PlayEffect(SelectionAudioHub::Instance()->ReleaseButton);
  PlayEffect(releaseSoundFx);
  Play("ConfirmTouch");
  RoradeVoriz::Instance()->DelayedDeactivate();
  if (MusicPlayer::Instance()) MusicPlayer::Instance()->FadeOut();
  CharacterController::DoGreetingAnimation = true;
  Ref<AudioClip> clip = releaseSoundFx ? releaseSoundFx->GetClipByIndex(0) : nullptr;
  StartMenuTest::Instance()->FadeToWhite();
  // The scene changes when the first clip of the release sound is over: a clip of 1.2 s delays it
  // by 1.2 s. Without a clip it is half a second.
  CallAfter(clip ? clip->Length() : 0.5f, [this] { StartMenuTest::Instance()->LoadNewScene(character); });
}

// --- The buttons

void MenuButton::Fields(FieldVisitor& f) {
  GUIButton::Fields(f);
  f("other", other), f("ActivationDelay", ActivationDelay), f("isPlay", isPlay_);
}

void MenuButton::OnStart() {
  if (alpha > 0 && targetAlpha > 0) Hide();
}

void MenuButton::OnFrame() {
  GUIButton::OnFrame();
  Get<CanvasGroup>()->SetBlocksRaycasts(!LockTouch);
}

void MenuButton::Hide() {
  StopAllRoutines();
  LockTouch = true;
  // Setting both makes it vanish at once. OnRelease lowers only targetAlpha and leaves alpha where
  // it is.
  alpha = targetAlpha = 0;
}

void MenuButton::Show() {
  // Locked through the whole delay, so the button takes no touches before it starts to appear.
  LockTouch = true;
  CallAfter(ActivationDelay, [this] {
    targetAlpha = 1;
    LockTouch = false;
  });
}

void MenuButton::OnRelease() {
  // Once a fade runs, a plate may already be confirmed, and the buttons must not change the choice
  // any more.
  if (StartMenuTest::Instance()->IsFadeing()) return;
  const SelectionAudioHub& hub = *SelectionAudioHub::Instance();
  StopAllRoutines();
  targetAlpha = 0;
  LockTouch = true;
  PlayEffect(isPlay_ ? hub.PlayButton : hub.BackButton);
  // Listeners hear of the release before the other button is told to show, so isChoosing_ has
  // already changed by then.
  OnReleased();
  if (other) other->Show();
}

// --- The scene

void StartMenuTest::Fields(FieldVisitor& f) {
  f("fadeQuad", fadeQuad), f("homeButton", homeButton), f("playButton", playButton),
      f("lerpPanSpeed", lerpPanSpeed);
}

void StartMenuTest::OnStart() {
  fadeQuad->FadeToClearFromWhite();
  homeButton->OnReleased.Add(this, &StartMenuTest::OnHomeButtonReleased);
  playButton->OnReleased.Add(this, &StartMenuTest::OnPlayButtonRelease);
  BackKey::For(*homeButton, &MenuButton::TriggerOnRelease);
  // With a lerpPanSpeed of 3 this waits 1.5 s, and Show adds the button's own ActivationDelay, 0.3
  // s unless set otherwise.
  CallAfter(0.5f * lerpPanSpeed, [this] { homeButton->Show(); });
}

// The view eases to the plates, from so far that all three are seen.
void StartMenuTest::OnLateFrame() {
  constexpr float kPlates = 7.5f, kHigh = 5;  // half of what is seen
  Ref<Camera> kitchen = Camera::Main();
  // At 4:3 the half width is 5 * 1.33 = 6.67, less than the plates need, so the view grows by 7.5
  // / 6.67 = 1.125. At 16:9 it is 8.89, and the factor stays 1.
  float farther = kitchen ? std::max(1.f, kPlates / (kHigh * kitchen->Aspect())) : 1;
  // About 0.05 at 60 frames a second. The clamp keeps a frame longer than a third of a second from
  // overshooting the target.
  float share = Clamp01(lerpPanSpeed * Time::DeltaTime());
  cameraFrom_ = Lerp(cameraFrom_, {}, share);
  nearness_ = Lerp(nearness_, 1, share);
  if (Backdrop::Instance()) Backdrop::Instance()->Follow(cameraFrom_, nearness_ * farther);
  if (kitchen) kitchen->orthographicSize = kHigh * farther;
}

// While the app is busy with another way, it goes on being the choice.
void StartMenuTest::OnHomeButtonReleased() {
  isChoosing_ = false;
  Visit::TryGoHome();
}

void StartMenuTest::LoadNewScene(Character character) {
  // Must be set before the visit, which leads away from this scene and its plates.
  CharacterLoader::CharacterToLoad = character;
  Visit::GoTo("LoadingScene");
}

// --- The way in

void Loading::OnStart() {
  // Added before the fade starts, so that its end can't be missed; OnFaded is the only way on to
  // the game from here.
  fadeQuad->FadedToClear.Add(this, &Loading::OnFaded);
  fadeQuad->FadeToClearFromWhite();
}

void Loading::OnFaded() {
  CallAfter(0.5f, [] { Visit::GoTo("Game"); });
}

}  // namespace Simmerly
