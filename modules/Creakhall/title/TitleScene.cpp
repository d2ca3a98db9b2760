#include "modules/Creakhall/title/TitleScene.h"

#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Creakhall/doors/Door.h"
#include "modules/Creakhall/house/Game.h"
#include "modules/Creakhall/house/LevelManager.h"
#include "modules/Creakhall/sounds/AudioManager.h"
#include "modules/Creakhall/sounds/MusicPlayer.h"
#include "modules/Creakhall/utils/Utils.h"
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
  _animation = GetBelow<Animation>();
  _touchCollider = Get<Collider3D>();
  for (const Ref<SceneObject>& letter : logoLettersTransform) _logoLetters.push_back({letter});
  if (touchPriority != STTouchPriorityEnum::None)
    RoradeVoriz::Instance()->AddTouchDelegate({this, &Logo::OnTouch}, static_cast<int>(touchPriority));
  Show();
}

void Logo::Show() {
  _animation->Play("LogoIntro");
  _animation->PlayQueued("LogoIdle");
}

void Logo::Outro() {
  _allowTouches = false;
  _animation->CrossFade("LogoOutro", 0.2f, PlayMode::kStopAll);
}

void Logo::OnTouch(const Toolkit::TouchList& touches) {
  std::erase_if(_activeTouches, [](const Ref<STTouch>& touch) { return touch->Ended(); });
  if (!_allowTouches) return;
  for (STTouch* touch : touches)
    if (!touch->Used && touch->State == STTouchState::Press && IsTouched(*_touchCollider, *touch)) {
      touch->Used = true;
      _activeTouches.push_back(touch);
    }
}

float Logo::PushOf(const LogoLetter& letter) const {
  if (!_allowTouches || _activeTouches.empty()) return 0;
  const Vector2 place =
      Game::Instance()->mainCamera->WorldToViewport(letter.letterTransform->Position()).XY();
  const float away =
      Distance(place, Utils::ScreenShare(_activeTouches.back()->Position)) / maxViewportTouchDist;
  return away < 1 ? distAffectanceCurve(away) : 0;
}

// The clip sets the letters anew in every frame.
void Logo::LateTick() {
  for (LogoLetter& letter : _logoLetters) {
    letter.currentPushAmount =
        Lerp(letter.currentPushAmount, pushInAmount * PushOf(letter), 8 * Time::DeltaTime());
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
  _animation = GetBelow<Animation>();
  _initialCameraLocalRot = cameraTransform->LocalRotation();
  RoradeVoriz::Instance()->AddTouchDelegate({this, &TitleCamera::OnTouch}, STTouchPriority::PLAYER);
  StartRoutine(Intro());
}

Routine TitleCamera::Intro() {
  const float length = _animation->GetClip("TitleCameraIntro")->Length();
  _animation->Play("TitleCameraIntro");
  _animation->CrossFadeQueued("TitleCameraIdle", length);
  co_await Seconds(0.8f * length);
  _isIntroDone = true;
}

void TitleCamera::Outro() {
  _animation->CrossFade("TitleCameraOutro", 1, PlayMode::kStopAll);
  _isMovingToHouse = true;
}

void TitleCamera::OnTouch(const Toolkit::TouchList& touches) {
  std::erase_if(_activeTouches, [](const Ref<STTouch>& touch) { return touch->Ended(); });
  if (STTouch* touch = RoradeVoriz::FilterTouch(touches, STTouchState::Press)) {
    touch->Used = true;
    _activeTouches.push_back(touch);
  }
}

Vector2 TitleCamera::Drag() const {
  Vector2 drag;
  if (_isIntroDone && !_isMovingToHouse)
    for (const Ref<STTouch>& touch : _activeTouches) drag += touch->PrevPosition - touch->Position;
  return drag;
}

void TitleCamera::Tick() {
  const float seconds = Time::DeltaTime();
  if (_activeTouches.empty() || _isMovingToHouse)
    _cameraRotTime = Lerp(_cameraRotTime, Vector2(), 8 * seconds);
  _cameraRotTime += Drag();
  const Vector2 share = Utils::ScreenShare(_cameraRotTime);
  const float yaw =
      cameraHorizontalMaxAngle * Clamp01(cameraRotationCurve(std::abs(share.x))) * Sign(share.x);
  const float pitch =
      -cameraVerticalMaxAngle * Clamp01(cameraRotationCurve(std::abs(share.y))) * Sign(share.y);
  const Quaternion goal =
      _isMovingToHouse ? Quaternion()
                       : Quaternion::AngleAxis(yaw, {0, 1, 0}) * Quaternion::AngleAxis(pitch, {1, 0, 0});
  _smoothCameraRotation = Slerp(_smoothCameraRotation, goal, (_isMovingToHouse ? 2 : 10) * seconds);
  cameraTransform->SetLocalRotation(_initialCameraLocalRot * _smoothCameraRotation);
}

// --- What lives there

void TitleEyes::OnStart() {
  eyeSetPos = Owner().Position();
  blinkTime = Utils::Range(blinkTimeRange);
}

void TitleEyes::OnFrame() {
  if ((blinkTime -= Time::DeltaTime()) <= 0) {
    blinkTime = Utils::Range(blinkTimeRange);
    Get<Animation>()->Play();
  }
  headBobTime = std::fmod(headBobTime + Time::DeltaTime() * headBobSpeed, 2 * kPi);
  Owner().SetPosition(eyeSetPos + Vector3(0, std::sin(headBobTime) * headBobStrength, 0));
}

void TitleSceneHangingLight::Fields(FieldVisitor& f) {
  f("ceilingLight", ceilingLight), f("ceilingLightAngleRef", ceilingLightAngleRef), f("shadows", shadows);
  f("shadowsTranslate", shadowsTranslate);
}

void TitleSceneHangingLight::OnStart() {
  for (const Ref<SceneObject>& shadow : shadows) shadowsPosIni.push_back(shadow->Position());
}

void TitleSceneHangingLight::OnLateFrame() {
  const float swing = DeltaAngle(0, ceilingLight->EulerAngles().z),
              t = Clamp01(0.5f + swing / (2 * ceilingLightAngleRef));
  for (size_t i = 0; i < shadows.size(); ++i)
    shadows[i]->SetPosition(shadowsPosIni[i] +
                            Vector3(Lerp(shadowsTranslate[i].x, shadowsTranslate[i].y, t), 0, 0));
}

void FrontDoorSingle::Fields(FieldVisitor& f) {
  f("hingeTransform", hingeTransform), f("openingTime", openingTime), f("maxOpenAngle", maxOpenAngle);
  f("openingCurve", openingCurve), f("hingeAxis", hingeAxis);
}

void FrontDoorSingle::Tick() {
  _currentOpenT = MoveTowards(_currentOpenT, _open ? 1 : 0, Time::DeltaTime() / openingTime);
  hingeTransform->SetLocalRotation(
      _hingeInitRot * Quaternion::AngleAxis(openingCurve(_currentOpenT) * maxOpenAngle, hingeAxis));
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
  titleMusicAudioMarkerData->OnMarkerTrigger.Add({this, &TitleScene::OnAudioMarker});
}

void TitleScene::Unsetup() {
  titleMusicAudioMarkerData->OnMarkerTrigger.Remove({this, &TitleScene::OnAudioMarker});
  Room::Unsetup();
}

void TitleScene::Tick() {
  const bool dark = LevelManager::Instance()->IsTransitioning();
  _timeInState += Time::DeltaTime();
  _timeOnStartScene += Time::DeltaTime();
  if (_timeOnStartScene > logoAppearSoundStartTime && !std::exchange(_logoAppearSoundHasPlayed, true) &&
      Game::IsMusicEnabled())
    AudioManager::PlayEffect(logoAppear);
  if (_state == State::FadingIn && !dark && titleCamera->IsIntroDone()) {
    ShowGUI();
    PlayRoomMusic();
    if (Ref<MusicPlayer> music = MusicPlayer::Instance())
      music->SetClipVolumeImmediately(_currentLevel->musicVolume);
    SwitchToState(State::Idle);
  } else if (_state == State::Idle) {
    IdleTick();
  } else if (_state == State::HidingGUI && _timeInState > 0.5f) {
    SwitchToState(State::FadingOut);
  } else if (_state == State::FadingOut && !dark) {
    LevelManager::Instance()->SetSpecialTransitionTime(logoOutroSpecialTransitionOverlayTime);
    LevelManager::Instance()->LoadLevelWithTransition(lobbyLevel, doorEntrancePosition->Position(), true);
    SwitchToState(State::LoadingScene);
  }
}

void TitleScene::ShowGUI() {
  playButton->Appear();
  RoradeVoriz::Instance()->AddTouchDelegate({this, &TitleScene::OnTouch}, STTouchPriority::MAX);
}

// The button pulses with the music, and begins anew at its marks.
void TitleScene::IdleTick() {
  playButton->SetNormalizedIdleTimeDelta(Time::DeltaTime() * titleMusicAudioMarkerData->bpm / 120);
}
void TitleScene::OnAudioMarker() {
  if (_state == State::Idle) playButton->RestartIdling();
}

void TitleScene::OnTouch(const Toolkit::TouchList& touches) {
  if (_state != State::Idle) return;
  if (!_touch) {
    _touch = RoradeVoriz::FilterTouch(touches, STTouchState::Press, [this](STTouch& touch) {
      return playButton->InterestedInTouch(touch);
    });
    if (!_touch) return;
    _touch->Used = true;
    playButton->TakeTouch(*_touch);
    playButton->Press();
  }
  const bool on = playButton->InterestedInTouch(*_touch, false);
  if (!_touch->Ended()) return void(playButton->UpdateOnButton(on));
  _touch = nullptr;
  playButton->ReleaseTouch();
  if (!on) return playButton->ReleaseOutside();
  playButton->Release();
  StartGame();
}

void TitleScene::StartGame() {
  SwitchToState(State::HidingGUI);
  frontDoor->Open();
  titleCamera->Outro();
  logo->Outro();
  RoradeVoriz::Instance()->DelayedDeactivate();
}

}  // namespace Creakhall
