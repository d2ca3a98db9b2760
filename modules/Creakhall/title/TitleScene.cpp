/*
 * Runs the title screen from its fade in to the load of the lobby. TitleScene::Tick steps through
 * the states FadingIn, Idle, HidingGUI, FadingOut and LoadingScene; the step out of Idle comes
 * from OnTouch, when the play button is let go. StartGame then opens the front door and sends off
 * the camera and the logo. The logo and the camera each keep their own list of fingers, while the
 * eyes, the hanging light and the door move by themselves from frame to frame.
 */
#include "modules/Creakhall/title/TitleScene.h"

#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Creakhall/doors/Door.h"
#include "modules/Creakhall/game/Game.h"
#include "modules/Creakhall/game/LevelManager.h"
#include "modules/Creakhall/game/Utils.h"
#include "modules/Creakhall/sounds/AudioManager.h"
#include "modules/Creakhall/sounds/MusicPlayer.h"
#include "toolkit/touch/RoradeVoriz.h"

using namespace engine;
using Toolkit::RoradeVoriz;
using Toolkit::STTouch;
using Toolkit::STTouchState;

namespace Creakhall {

// --- The name

void Logo::Fields(FieldVisitor& f) {
  f("logoLettersTransform", logoLettersTransform), f("touchPriority", touchPriority);
  f("maxViewportTouchDist", maxViewportTouchDist);
  f("pushInAmount", pushInAmount), f("distAffectanceCurve", distAffectanceCurve);
}

void Logo::Setup() {
  animation_ = GetBelow<Animation>();
  touchCollider_ = Get<Collider3D>();
  for (const Ref<SceneObject>& letter : logoLettersTransform) logoLetters_.push_back({letter});
  // With None the logo never hears of fingers, so its letters stay where the clip puts them.
  if (touchPriority != STTouchPriorityEnum::None)
    RoradeVoriz::Instance()->AddTouchDelegate({this, &Logo::OnTouch}, static_cast<int>(touchPriority));
  Show();
}

void Logo::Show() {
  animation_->Play("LogoIntro");
  animation_->PlayQueued("LogoIdle");
}

void Logo::Outro() {
  allowTouches_ = false;
  animation_->CrossFade("LogoOutro", 0.2f, PlayMode::kStopAll);
}

void Logo::SetActiveDebug(bool active) {
  Owner().SetActive(active);
  if (active) Show();
}

void Logo::OnTouch(const Toolkit::TouchList& touches) {
  // Ended fingers are dropped even after the outro has begun; only new ones are refused then.
  std::erase_if(activeTouches_, [](const Ref<STTouch>& touch) { return touch->Ended(); });
  if (!allowTouches_) return;
  for (STTouch* touch : touches)
    if (!touch->Used && touch->State == STTouchState::Press && IsTouched(*touchCollider_, *touch)) {
      touch->Used = true;
      activeTouches_.push_back(touch);
    }
}

// Only the finger that came last counts. With a reach of 0.2, a letter 0.1 away asks the curve at
// 0.5, and one 0.2 away or more isn't pushed. After Outro the push is 0, so the letters ease back.
float Logo::PushOf(const LogoLetter& letter) const {
  if (!allowTouches_ || activeTouches_.empty()) return 0;
  const Vector2 place =
      Game::Instance()->mainCamera->WorldToViewport(letter.letterTransform->Position()).XY();
  const float away =
      Distance(place, Utils::ScreenShare(activeTouches_.back()->Position)) / maxViewportTouchDist;
  return away < 1 ? distAffectanceCurve(away) : 0;
}

// The clip sets the letters anew in every frame.
void Logo::LateTick() {
  for (LogoLetter& letter : logoLetters_) {
    letter.currentPushAmount =
        Lerp(letter.currentPushAmount, pushInAmount * PushOf(letter), 8 * Time::DeltaTime());
    // Adds to the place the clip has just set, so the push doesn't pile up. It has to run after
    // the animation.
    letter.letterTransform->SetLocalPosition(letter.letterTransform->LocalPosition() +
                                             Vector3(0, 0, letter.currentPushAmount));
  }
}

// --- The view

void TitleCamera::Fields(FieldVisitor& f) {
  f("cameraTransform", cameraTransform), f("cameraRotationCurve", cameraRotationCurve);
  f("cameraHorizontalMaxAngle", cameraHorizontalMaxAngle);
  f("cameraVerticalMaxAngle", cameraVerticalMaxAngle), f("moveToHouseTime", moveToHouseTime);
}

void TitleCamera::Setup() {
  animation_ = GetBelow<Animation>();
  initialCameraLocalRot_ = cameraTransform->LocalRotation();
  RoradeVoriz::Instance()->AddTouchDelegate({this, &TitleCamera::OnTouch}, STTouchPriority::PLAYER);
  StartRoutine(Intro());
}

Routine TitleCamera::Intro() {
  const float length = animation_->GetClip("TitleCameraIntro")->Length();
  animation_->Play("TitleCameraIntro");
  animation_->CrossFadeQueued("TitleCameraIdle", length);
  // The intro counts as done at 80% of the clip, after 4 seconds of 5. From then on drags turn the
  // view, and TitleScene may leave FadingIn.
  co_await Seconds(0.8f * length);
  isIntroDone_ = true;
}

void TitleCamera::Outro() {
  animation_->CrossFade("TitleCameraOutro", 1, PlayMode::kStopAll);
  isMovingToHouse_ = true;
}

void TitleCamera::OnTouch(const Toolkit::TouchList& touches) {
  std::erase_if(activeTouches_, [](const Ref<STTouch>& touch) { return touch->Ended(); });
  if (STTouch* touch = RoradeVoriz::FilterTouch(touches, STTouchState::Press)) {
    touch->Used = true;
    activeTouches_.push_back(touch);
  }
}

// The view goes against the finger: a move from x 100 to 90 adds 10. Several fingers add up.
Vector2 TitleCamera::Drag() const {
  Vector2 drag;
  if (isIntroDone_ && !isMovingToHouse_)
    for (const Ref<STTouch>& touch : activeTouches_) drag += touch->PrevPosition - touch->Position;
  return drag;
}

void TitleCamera::Tick() {
  const float seconds = Time::DeltaTime();
  // Without a finger the view drifts back to the middle; a finger that rests holds it where it is.
  if (activeTouches_.empty() || isMovingToHouse_)
    cameraRotTime_ = Lerp(cameraRotTime_, Vector2(), 8 * seconds);
  cameraRotTime_ += Drag();
  const Vector2 share = Utils::ScreenShare(cameraRotTime_);
  // The curve sees only the size of the drag, so the sign is put back afterwards. The clamp keeps
  // the angle within the maximum: with 20 degrees and a curve value of 0.5, yaw is 10 or -10.
  const float yaw =
      cameraHorizontalMaxAngle * Clamp01(cameraRotationCurve(std::abs(share.x))) * Sign(share.x);
  const float pitch =
      -cameraVerticalMaxAngle * Clamp01(cameraRotationCurve(std::abs(share.y))) * Sign(share.y);
  const Quaternion goal =
      isMovingToHouse_ ? Quaternion()
                       : Quaternion::AngleAxis(yaw, {0, 1, 0}) * Quaternion::AngleAxis(pitch, {1, 0, 0});
  // On the way to the house the goal is no turn at all, and it is approached more slowly, so that
  // the player's drag fades out under the outro clip.
  smoothCameraRotation_ = Slerp(smoothCameraRotation_, goal, (isMovingToHouse_ ? 2 : 10) * seconds);
  cameraTransform->SetLocalRotation(initialCameraLocalRot_ * smoothCameraRotation_);
}

// --- What lives there

void TitleEyes::OnStart() {
  eyeSetPos_ = Owner().Position();
  blinkTime_ = Utils::Range(blinkTimeRange);
}

void TitleEyes::OnFrame() {
  if ((blinkTime_ -= Time::DeltaTime()) <= 0) {
    blinkTime_ = Utils::Range(blinkTimeRange);
    Get<Animation>()->Play();
  }
  // The time wraps after a full turn of the sine, so the eyes don't jump and the number stays
  // small.
  headBobTime_ = std::fmod(headBobTime_ + Time::DeltaTime() * headBobSpeed, 2 * kPi);
  Owner().SetPosition(eyeSetPos_ + Vector3(0, std::sin(headBobTime_) * headBobStrength, 0));
}

void TitleSceneHangingLight::Fields(FieldVisitor& f) {
  f("ceilingLight", ceilingLight), f("ceilingLightAngleRef", ceilingLightAngleRef), f("shadows", shadows);
  f("shadowsTranslate", shadowsTranslate);
}

void TitleSceneHangingLight::OnStart() {
  // The shadows' first places are kept, because the offset is added to them anew in each frame and
  // would otherwise add up.
  for (const Ref<SceneObject>& shadow : shadows) shadowsPosIni_.push_back(shadow->Position());
}

void TitleSceneHangingLight::OnLateFrame() {
  // Hanging straight gives 0.5. With a reference angle of 20, a swing of -10 gives 0.25, a quarter
  // of the way from x to y. Each shadow needs its own entry in shadowsTranslate.
  const float swing = DeltaAngle(0, ceilingLight->EulerAngles().z),
              t = Clamp01(0.5f + swing / (2 * ceilingLightAngleRef));
  for (size_t i = 0; i < shadows.size(); ++i)
    shadows[i]->SetPosition(shadowsPosIni_[i] +
                            Vector3(Lerp(shadowsTranslate[i].x, shadowsTranslate[i].y, t), 0, 0));
}

void FrontDoorSingle::Fields(FieldVisitor& f) {
  f("hingeTransform", hingeTransform), f("openingTime", openingTime), f("maxOpenAngle", maxOpenAngle);
  f("openingCurve", openingCurve), f("hingeAxis", hingeAxis);
}

void FrontDoorSingle::Tick() {
  // The full way takes openingTime seconds. If open_ changes halfway, the door turns back from
  // where it is.
  currentOpenT_ = MoveTowards(currentOpenT_, open_ ? 1 : 0, Time::DeltaTime() / openingTime);
  hingeTransform->SetLocalRotation(
      hingeInitRot_ * Quaternion::AngleAxis(openingCurve(currentOpenT_) * maxOpenAngle, hingeAxis));
}

// --- The scene

void TitleScene::Fields(FieldVisitor& f) {
  Room::Fields(f);
  f("playButton", playButton), f("logo", logo), f("titleCamera", titleCamera), f("lobbyLevel", lobbyLevel);
  f("frontDoor", frontDoor);
  f("doorEntrancePosition", doorEntrancePosition), f("titleMusicAudioMarkerData", titleMusicAudioMarkerData);
  f("logoAppear", logoAppear);
  f("logoAppearSoundStartTime", logoAppearSoundStartTime);
  f("appStartSpecialTransitionOverlayTime", appStartSpecialTransitionOverlayTime);
  f("logoOutroSpecialTransitionOverlayTime", logoOutroSpecialTransitionOverlayTime);
}

void TitleScene::Setup() {
  Room::Setup();
  PreloadRoomMusic();
  LevelManager::Instance()->SetSpecialTransitionTime(appStartSpecialTransitionOverlayTime);
  if (Ref<MusicPlayer> music = MusicPlayer::Instance()) {
    music->SetLowpassCutoff(1, true);
    music->SetHighpassCutoff(0, true);
    music->SetAudioMarkerData(titleMusicAudioMarkerData);
  }
  heard_.To(titleMusicAudioMarkerData->OnMarkerTrigger, this, &TitleScene::OnAudioMarker);
}

void TitleScene::Unsetup() {
  // Ends before the room is taken down, so that no mark of the music calls into it meanwhile.
  heard_.End();
  Room::Unsetup();
}

void TitleScene::Tick() {
  const bool dark = LevelManager::Instance()->IsTransitioning();
  timeInState_ += Time::DeltaTime();
  timeOnStartScene_ += Time::DeltaTime();
  // The flag is set even when music is off, so switching it on later doesn't bring a late sound.
  if (timeOnStartScene_ > logoAppearSoundStartTime && !std::exchange(logoAppearSoundHasPlayed_, true) &&
      Game::IsMusicEnabled())
    AudioManager::PlayEffect(logoAppear);
  // Waits for both the fade and the camera's intro, whichever takes longer.
  if (state_ == State::FadingIn && !dark && titleCamera->IsIntroDone()) {
    ShowGUI();
    PlayRoomMusic();
    if (Ref<MusicPlayer> music = MusicPlayer::Instance())
      music->SetClipVolumeImmediately(currentLevel_->musicVolume);
    SwitchToState(State::Idle);
  } else if (state_ == State::Idle) {
    IdleTick();
  } else if (state_ == State::HidingGUI && timeInState_ > 0.5f) {
    SwitchToState(State::FadingOut);
  } else if (state_ == State::FadingOut && !dark) {
    LevelManager::Instance()->SetSpecialTransitionTime(logoOutroSpecialTransitionOverlayTime);
    LevelManager::Instance()->LoadLevelWithTransition(lobbyLevel, doorEntrancePosition->Position(), true);
    // No branch handles LoadingScene, so the lobby is asked for only once.
    SwitchToState(State::LoadingScene);
  }
}

void TitleScene::ShowGUI() {
  playButton->Appear();
  RoradeVoriz::Instance()->AddTouchDelegate({this, &TitleScene::OnTouch}, STTouchPriority::MAX);
}

// The button pulses with the music, and begins anew at its marks.
void TitleScene::IdleTick() {
  // At 120 bpm the button idles by the plain frame time, at 90 bpm by three quarters of it.
  playButton->SetNormalizedIdleTimeDelta(Time::DeltaTime() * titleMusicAudioMarkerData->bpm / 120);
}
void TitleScene::OnAudioMarker() {
  if (state_ == State::Idle) playButton->RestartIdling();
}

void TitleScene::OnTouch(const Toolkit::TouchList& touches) {
  if (state_ != State::Idle) return;
  // One finger at a time: until it ends, others are not looked at. A new press goes on through the
  // checks below in the same call.
  if (!touch_) {
    touch_ = RoradeVoriz::FilterTouch(touches, STTouchState::Press, [this](STTouch& touch) {
      return playButton->InterestedInTouch(touch);
    });
    if (!touch_) return;
    touch_->Used = true;
    playButton->TakeTouch(*touch_);
    playButton->Press();
  }
  const bool on = playButton->InterestedInTouch(*touch_, false);
  if (!touch_->Ended()) return void(playButton->UpdateOnButton(on));
  touch_ = nullptr;
  playButton->ReleaseTouch();
  // Sliding off before letting go cancels the press, and the scene stays idle.
  if (!on) return playButton->ReleaseOutside();
  playButton->Release();
  StartGame();
}

void TitleScene::StartGame() {
  // The state changes first: from here on OnTouch and OnAudioMarker do nothing, so the game can't
  // be started twice.
  SwitchToState(State::HidingGUI);
  frontDoor->Open();
  titleCamera->Outro();
  logo->Outro();
  RoradeVoriz::Instance()->DelayedDeactivate();
}

}  // namespace Creakhall
