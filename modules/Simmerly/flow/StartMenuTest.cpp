#include "modules/Simmerly/flow/StartMenuTest.h"

#include <algorithm>

#include "engine/audio/AudioClip.h"
#include "framework/vornaletapp/project/ProjectNavigator.h"
#include "modules/Simmerly/character/CharacterController.h"
#include "modules/Simmerly/flow/AudioHubs.h"
#include "modules/Simmerly/flow/MusicPlayer.h"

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
  if (playConfirm_) return;
  if (std::find(touches.begin(), touches.end(), touch_.Target()) == touches.end()) touch_ = nullptr;
  for (STTouch* touch : touches) {
    if (!touch_ && !touch->Used && touch->State == STTouchState::Press && Hits(*touch)) {
      touch->Used = true;
      touch_ = touch;
    }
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
  playConfirm_ = true;
  PlayEffect(SelectionAudioHub::Instance()->ReleaseButton);
  PlayEffect(releaseSoundFx);
  Play("ConfirmTouch");
  RoradeVoriz::Instance()->DelayedDeactivate();
  if (MusicPlayer::Instance()) MusicPlayer::Instance()->FadeOut();
  CharacterController::DoGreetingAnimation = true;
  Ref<AudioClip> clip = releaseSoundFx ? releaseSoundFx->GetClipByIndex(0) : nullptr;
  StartMenuTest::Instance()->FadeToWhite();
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
  HardwareButtons::Instance()->OnHardwareButtonClick.Add(this, &StartMenuTest::OnHardwareButtonClicked);
}

void StartMenuTest::OnDestroy() {
  if (HardwareButtons::Instance())
    HardwareButtons::Instance()->OnHardwareButtonClick.Remove(this, &StartMenuTest::OnHardwareButtonClicked);
}

void StartMenuTest::OnHardwareButtonClicked(HardwareButton button) {
  if (button == HardwareButton::Back) OnHomeButtonReleased();
}

void StartMenuTest::OnHomeButtonReleased() {
  if (IsFadeing()) return;
  PlayEffect(SelectionAudioHub::Instance()->BackButton);
  if (Ref<VornaletApp::ProjectNavigator> navigator = VornaletApp::ProjectNavigator::Instance())
    navigator->TryNavigateToProject();
}

void StartMenuTest::LoadNewScene(Character character) {
  CharacterLoader::CharacterToLoad = character;
  StartRoutine(GoToScene("LoadingScene.scene"));
}

// --- The way in

void Loading::OnStart() {
  fadeQuad->FadedToClear.Add(this, &Loading::OnFaded);
  fadeQuad->FadeToClearFromWhite();
}

Routine Loading::Leave() {
  co_await Seconds(0.5f);
  co_await GoToScene("Game.scene");
}

}  // namespace Simmerly
