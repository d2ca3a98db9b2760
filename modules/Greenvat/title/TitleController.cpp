/*
 * Drives the title scene from fade-in to scene change with a small state machine. OnFrame advances
 * two clocks, time_ since the start and timeInState_ since the last Enter(), runs the current
 * state, then updates plants, camera and button. The states run forward from FadingIn to
 * LoadingScene, and a release on the play button is what leads on from Idle. Two small controllers
 * at the end warm up the drawing and wait a second before the next scene.
 */
#include "modules/Greenvat/title/TitleController.h"

#include <algorithm>

#include "engine/audio/AudioSource.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/device/Device.h"
#include "modules/Greenvat/character/CharacterPlant.h"
#include "modules/Greenvat/title/TitleEyeController.h"
#include "toolkit/effects/WarmUp.h"
#include "toolkit/screen/FadeQuad.h"
#include "toolkit/sound/MusicSwitch.h"
#include "toolkit/visit/BackKey.h"
#include "toolkit/visit/Visit.h"

using namespace engine;
using Toolkit::FadeQuad;

namespace Greenvat {

static constexpr float kMusicFrom = 0.3f, kBumpAfter = 2.2f, kHideTime = 0.5f, kFadeTime = 3.2f,
                       kLeavesAside = 3;

void TitleController::Fields(FieldVisitor& f) {
  f("sounds", sounds), f("camera", camera), f("music", music), f("playButton", playButton), f("logo", logo);
  f("leavesLeft", leavesLeft), f("leavesRight", leavesRight), f("introDuration", introDuration);
  f.Operation("GoHome", this, &TitleController::GoHome);
}

void TitleController::OnStart() {
  CharacterPlant::sayHelloOnSceneLoad = true;
  TouchSystem::AddTouchReceiver(*this);
  Toolkit::BackKey::For(*this, &TitleController::GoHome);
  rest_ = camera->Owner().Position();
  left_ = leavesLeft->LocalPosition();
  right_ = leavesRight->LocalPosition();
  // The rest places must be read first; this then puts camera and leaves at their starting offsets
  // before the first OnFrame.
  MoveCamera();
}

void TitleController::OnPause(bool paused) {
  if (!paused && !Toolkit::IsMusicOn()) music->Stop();
}

void TitleController::GoHome() { Toolkit::Visit::GoHome(); }

void TitleController::Enter(State state) {
  state_ = state;
  timeInState_ = 0;
}

// --- The button

bool TitleController::ShouldReceiveTouch(const Toolkit::STTouch& touch) {
  return state_ == State::Idle && playButton->InterestedInTouch(touch);
}

void TitleController::ReceiveTouch(Toolkit::STTouch& touch) {
  touch_.Take(touch);
  playButton->TakeTouch(touch);
  playButton->Press();
  Sounds().PlayEffect("buttonDown");
}

void TitleController::FollowButton() {
  if (!touch_) return;
  // Tested before the touch is released, because touch_ is null afterwards.
  const bool isOn = playButton->InterestedInTouch(*touch_->Touch, false);
  playButton->UpdateOnButton(isOn);
  if (!touch_->IsEnded()) return;
  touch_.Release();
  if (!isOn) return playButton->ReleaseOutside();
  playButton->Release();
  for (TitleEyeController* plant : TitleEyeController::Instances()) plant->Surprise();
  Sounds().PlayEffect("labSelectStation");
  logo->Bump();
  // Enter() resets the timer, so the bump check that follows in Idle can't pass in this frame: 0
  // is below 2.2.
  Enter(State::HidingGUI);
}

// --- Each frame

void TitleController::OnFrame() {
  const float seconds = Time::DeltaTime(), before = timeInState_;
  timeInState_ += seconds;
  time_ += seconds;
  // True in the one frame where the clock crosses the moment: with 0.09 before and 0.11 now, 0.1
  // passes, and the next frame starts from 0.11.
  auto passes = [&](float moment) { return before < moment && timeInState_ >= moment; };
  switch (state_) {
    case State::FadingIn:
      if (passes(0.1f)) {
        Sounds().PlayEffect("labToyAppears");
        logo->Show();
      }
      if (passes(kMusicFrom) && Toolkit::IsMusicOn()) music->Play();
      // With the default duration of 2 the button waits 1.6 seconds, and longer if the fade still
      // runs.
      if (time_ < introDuration * 0.8f || FadeQuad::Instance()->IsFading()) break;
      playButton->Appear();
      Enter(State::Idle);
      break;
    case State::Idle:
      FollowButton();
      if (passes(kBumpAfter) && Toolkit::IsMusicOn()) logo->Bump();
      break;
    case State::HidingGUI:
      // Each frame takes a share of what is left, about 7% at 60 frames a second; the clamp keeps
      // a frame longer than a quarter second from making the volume negative.
      music->SetVolume(music->Volume() * (1 - Clamp01(4 * seconds)));
      if (timeInState_ <= kHideTime) break;
      FadeQuad::Instance()->FadeOutLoading(kFadeTime);
      Enter(State::FadingOut);
      break;
    case State::FadingOut:
      if (FadeQuad::Instance()->IsFading()) break;
      Toolkit::Visit::GoTo("LoaderScene");
      Enter(State::LoadingScene);
      break;
    case State::LoadingScene:
      break;
  }
  WatchFingers();
  MoveCamera();
  playButton->Tick();
}

void TitleController::WatchFingers() const {
  const auto& touches = Toolkit::RoradeVoriz::Instance()->GetLastActiveTouch();
  if (touches.empty()) return;
  for (TitleEyeController* plant : TitleEyeController::Instances())
    plant->Watch(touches.front()->ScreenPositionAtDepthOnPlane(-9));
}

// It comes down from the sky while the leaves make way, and goes in once somebody has chosen to.
void TitleController::MoveCamera() {
  const float arrived = SmoothStep(0, 1, time_ / introDuration);
  const bool isLeaving = state_ == State::FadingOut || state_ == State::LoadingScene;
  // The way in takes 3.2 * 1.2 = 3.84 seconds, longer than the 3.2 given to the fade, so the
  // camera doesn't come to a stop before the fade time is up.
  const float goes = isLeaving ? SmoothStep(0, 1, timeInState_ / (kFadeTime * 1.2f)) : 0;
  // At time 0 the camera is offset by (0, 5, -3) and the leaves by 3 to either side; all offsets
  // are 0 once arrived is 1 and nobody is leaving.
  camera->Owner().SetPosition(rest_ + Vector3(0, 5 * (1 - arrived), -3 * (1 - arrived) + 22 * goes));
  leavesLeft->SetLocalPosition(left_ + Vector3(kLeavesAside * (1 - arrived) - kLeavesAside * goes, 0, 0));
  leavesRight->SetLocalPosition(right_ - Vector3(kLeavesAside * (1 - arrived) - kLeavesAside * goes, 0, 0));
}

void IntroController::OnCreate() {
  Log::Info("Device is " + Device::Facts().graphicsName);
  StartRoutine(Warmup());
}

Routine IntroController::Warmup() {
  co_await NextFrame();
  Toolkit::WarmUp(variantsCollection);
}

Routine LoaderController::Load() {
  co_await Seconds(1);
  Toolkit::Visit::GoTo(nextScene);
}

}  // namespace Greenvat
