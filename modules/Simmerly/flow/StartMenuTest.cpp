/*
 * Runs the choice of a character and the loading scene after it. A plate follows one touch; a
 * release on it plays the confirmation, starts the white fade and, after the sound, has
 * StartMenuTest store the character and change the scene. Loading then uncovers the screen and
 * goes on to the game. The fade in progress serves as a lock on plates and home button alike.
 */
#include "modules/Simmerly/flow/StartMenuTest.h"

#include <algorithm>

#include "engine/audio/AudioClip.h"
#include "modules/Simmerly/character/CharacterController.h"
#include "modules/Simmerly/flow/AudioHubs.h"
#include "modules/Simmerly/flow/MusicPlayer.h"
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
  // A confirmed plate takes no more touches, so it can't load the scene twice.
  if (playConfirm_) return;
  // A touch missing from the list has ended unseen; letting go of it frees the plate for the next
  // finger.
  if (std::find(touches.begin(), touches.end(), touch_.Target()) == touches.end()) touch_ = nullptr;
  for (STTouch* touch : touches) {
    if (!touch_ && !touch->Used && touch->State == STTouchState::Press && Hits(*touch)) {
      // Marks the press as taken, so that another plate asked later leaves it alone.
      touch->Used = true;
      touch_ = touch;
    }
    if (touch_.Target() != touch || !touch->Ended()) continue;
    touch_ = nullptr;
    // Sliding off before letting go cancels the choice, and so does a fade that is still running.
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
  // Acts on a change alone, so the animation and the sound start once for each time the finger
  // comes or goes.
  if (playConfirm_ || isOn == isPressed_) return;
  isPressed_ = isOn;
  Play(isOn ? "InitTouch" : "ExitTouch");
  if (isOn) PlayEffect(SelectionAudioHub::Instance()->DownButton);
}

void CharacterSelectButton::Confirm() {
  playConfirm_ = true;
  PlayEffect(SelectionAudioHub::Instance()->ReleaseButton);
  PlayEffect(releaseSoundFx);
  Play("ConfirmTouch");
  RoradeVoriz::Instance()->DelayedDeactivate();
  if (MusicPlayer::Instance()) MusicPlayer::Instance()->FadeOut();
  CharacterController::DoGreetingAnimation = true;
  Ref<AudioClip> clip = releaseSoundFx ? releaseSoundFx->GetClipByIndex(0) : nullptr;
  StartMenuTest::Instance()->FadeToWhite();
  // The scene changes when the first clip of the sound has had time to play out, or after half a
  // second when there is none.
  CallAfter(clip ? clip->Length() : 0.5f, [this] { StartMenuTest::Instance()->LoadNewScene(character); });
}

// --- The scene

void StartMenuTest::Fields(FieldVisitor& f) {
  f("fadeQuad", fadeQuad), f("newHomeButton", newHomeButton), f("homeButtonDelay", homeButtonDelay);
  f.Operation("OnHomeButtonReleased", this, &StartMenuTest::OnHomeButtonReleased);
}

void StartMenuTest::OnStart() {
  fadeQuad->FadeToClearFromWhite();
  newHomeButton->SetActive(false);
  CallAfter(homeButtonDelay, [this] { newHomeButton->SetActive(true); });
  BackKey::For(*this, &StartMenuTest::OnHomeButtonReleased);
}

void StartMenuTest::OnHomeButtonReleased() {
  if (IsFadeing()) return;
  PlayEffect(SelectionAudioHub::Instance()->BackButton);
  Visit::GoHome();
}

void StartMenuTest::LoadNewScene(Character character) {
  // Stored before the scene is asked for, so the choice is there when the next one reads it.
  CharacterLoader::CharacterToLoad = character;
  Visit::GoTo("LoadingScene");
}

// --- The way in

void Loading::OnStart() {
  // Listens before the fade starts, so its end can't be missed.
  fadeQuad->FadedToClear.Add(this, &Loading::OnFaded);
  fadeQuad->FadeToClearFromWhite();
}

void Loading::OnFaded() {
  CallAfter(0.5f, [] { Visit::GoTo("Game"); });
}

}  // namespace Simmerly
