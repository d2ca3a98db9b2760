#include "modules/Creakhall/basement/elevator/BasementElevator.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Creakhall/basement/elevator/BasementElevatorAudioHub.h"
#include "modules/Creakhall/house/LevelManager.h"
#include "modules/Creakhall/house/STTouchPriority.h"
#include "modules/Creakhall/sounds/MusicPlayer.h"
#include "modules/Creakhall/utils/Utils.h"
#include "toolkit/touch/RoradeVoriz.h"

using namespace engine;
using Toolkit::RoradeVoriz;
using Toolkit::STTouch;
using Toolkit::STTouchState;

namespace Creakhall {

void BasementElevator::Fields(FieldVisitor& f) {
  Room::Fields(f);
  f("topElevatorDoor", topElevatorDoor), f("bottomElevatorDoor", bottomElevatorDoor), f("elevator", elevator);
  f("controllBox", controllBox), f("shaft", shaft), f("startPos", startPos);
}

// The door that somebody came through falls shut behind him.
void BasementElevator::Setup() {
  Room::Setup();
  using Status = ElevatorShaft::ElevatorStatus;
  const LevelType from = LevelManager::GetPreviousLevelType();
  const bool fromBasement = from == LevelType::MonsterRoom, fromLobby = from == LevelType::Hub;
  shaft->SetStartPos(fromBasement ? Status::atBottom : fromLobby ? Status::atTop : startPos);
  if (fromBasement) bottomElevatorDoor->SetAsOpenAndClose(0.5f, 0);
  if (fromLobby) topElevatorDoor->SetAsOpenAndClose(0.5f, 0);
}

// --- Sounds

void BasementElevatorAudioController::Fields(FieldVisitor& f) {
  f("basementMusicVolume", basementMusicVolume), f("basementMusicLowpass", basementMusicLowpass);
}

void BasementElevatorAudioController::Tick() {
  static constexpr float MUSIC_VOLUME = 0.3f, LOWPAS_FREQUENCY = 0.01f;
  const Ref<BasementElevator> room = BasementElevator::Instance();
  const Ref<LevelManager>& levels = LevelManager::Instance();
  const Ref<LevelData>& current = LevelManager::GetCurrentLevel();
  const float depth = 1 - room->shaft->GetCurrentNormalizedHeight(),
              open = room->bottomElevatorDoor->GetOpenAmount(), dark = levels->GetTransitionAmount();
  if (levels->IsPreparingToLoadLevel()) _loadingLevelData = levels->GetLoadingLevelData();
  if (!levels->IsTransitioning())
    _elevatorAmbienceLoopSource = AudioManager::PlayLoop(
        Sound(&BasementElevatorAudioHub::elevatorAmbienceLoop), _elevatorAmbienceLoopSource);
  Ref<MusicPlayer> music = MusicPlayer::Instance();
  if (!music || !current) return;
  float lowpass = LOWPAS_FREQUENCY * (open + basementMusicLowpass(depth)), highpass = 0,
        volume = 0.03f * open + MUSIC_VOLUME * basementMusicVolume(depth);
  if (!_loadingLevelData) {
    highpass = Lerp(current->musicHighpassFrequency, current->musicHighpassFrequencyOnTransition, dark);
  } else if (_loadingLevelData->levelType == LevelType::MonsterRoom) {
    lowpass = Lerp(lowpass, _loadingLevelData->musicLowpassFrequency, dark);
    volume = Lerp(volume, _loadingLevelData->musicVolume, dark);
    highpass = dark * _loadingLevelData->musicHighpassFrequencyOnTransition;
  } else {
    volume = Lerp(volume, 0, dark);
    if (dark == 1) music->StopCurrentSong(true);
  }
  music->SetMasterVolume(volume, 10);
  music->SetLowpassCutoff(lowpass);
  music->SetHighpassCutoff(highpass);
}

// --- The view

void BasementCameraController::Fields(FieldVisitor& f) {
  CameraController::Fields(f);
  f("cameraPosition", cameraPosition), f("velocity", velocity);
  f("velocityVerticleOffset", velocityVerticleOffset);
}

void BasementCameraController::Setup() {
  RoradeVoriz::Instance()->AddTouchDelegate({this, &BasementCameraController::OnTouch},
                                            STTouchPriority::PLAYER - 1);
}

void BasementCameraController::OnTouch(const Toolkit::TouchList& touches) {
  if (STTouch* touch = RoradeVoriz::FilterTouch(touches, STTouchState::Press))
    _activeTouches.push_back(touch);
  std::erase_if(_activeTouches, [](const Ref<STTouch>& touch) { return touch->Ended(); });
}

float BasementCameraController::FollowTouches() {
  float angle = 0;
  if (_activeTouches.empty()) _verticalPositionOffsetTarget = 0;
  for (const Ref<STTouch>& touch : _activeTouches) {
    if (!touch->Tapped()) touch->Used = true;
    const float way = Utils::ScreenShare(touch->Position - touch->PrevPosition).y * 2;
    _verticalPositionOffsetTarget = Clamp(_verticalPositionOffsetTarget + way, VERTICAL_MIN, VERTICAL_MAX);
    angle = Clamp(Utils::ScreenShare(touch->Position - touch->StartPosition).x * 50, -MAX_HORIZONTAL_ANGLE,
                  MAX_HORIZONTAL_ANGLE);
  }
  return angle;
}

void BasementCameraController::Tick() {
  const float seconds = Time::DeltaTime(), angle = FollowTouches();
  _verticalPositionOffsetTarget +=
      velocityVerticleOffset(BasementElevator::Instance()->shaft->GetCurrentVelocityNormalized());
  if (_activeTouches.empty())
    _verticalPositionOffset = MoveTowards(_verticalPositionOffset, _verticalPositionOffsetTarget,
                                          (_verticalPositionOffset < 0 ? 4 : 5) * seconds);
  else
    _verticalPositionOffset = Lerp(_verticalPositionOffset, _verticalPositionOffsetTarget, 14 * seconds);
  _horizontalLookRotationAngle = Lerp(_horizontalLookRotationAngle, angle, 10 * seconds);
  _activeCameraTarget.targetPosition = cameraPosition->Position() - Vector3(0, _verticalPositionOffset, 0);
  SceneObject& view = *_activeCameraTarget.transform;
  if (!IsScreenShaking()) view.SetPosition(_activeCameraTarget.targetPosition);
  view.SetRotation(
      Slerp(view.Rotation(),
            cameraPosition->Rotation() * Quaternion::AngleAxis(-_horizontalLookRotationAngle, {0, 1, 0}) *
                Quaternion::AngleAxis(-2 * _verticalPositionOffset, {1, 0, 0}),
            Clamp01(seconds * velocity)));
}

void BasementElevatorVisuals::OnFrame() {
  static constexpr Color kNight{0.21f, 0.16f, 0.38f, 1};
  const float depth = 1 - BasementElevator::Instance()->shaft->GetCurrentNormalizedHeight();
  Get<SpriteRenderer>()->SetColor(
      Lerp(Color::White(), kNight, Lerp(topOverlayOpacity, endOverlayOpacity, depth)));
}

// --- Eyes

void BasementElevatorEyes::Fields(FieldVisitor& f) {
  f("blinkWaitVariation", blinkWaitVariation), f("blinkInTime", blinkInTime), f("blinkOutTime", blinkOutTime);
  f("blinkClosedTime", blinkClosedTime), f("hideTime", hideTime), f("blinkInCurve", blinkInCurve);
  f("blinkOutCurve", blinkOutCurve), f("hideCurve", hideCurve), f("revealCurve", revealCurve);
  f("hideMotionTime", hideMotionTime), f("revealMotionTime", revealMotionTime), f("eyes", eyes);
}

void BasementElevatorEyes::OnStart() {
  col = Get<Collider3D>();
  for (const Ref<SceneObject>& eye : eyes) initEyeScales.push_back(eye->LocalScale());
  initPos = Owner().LocalPosition();
  RoradeVoriz::Instance()->AddTouchDelegate({this, &BasementElevatorEyes::OnTouch},
                                            STTouchPriority::CORRIDOR_OBJECT);
  StartRoutine(BlinkRoutine(0));
}

void BasementElevatorEyes::OnTouch(const Toolkit::TouchList& touches) {
  const STTouch* touch = RoradeVoriz::FilterTouch(touches, STTouchState::Press);
  float distance;
  if (!touch || !col->Enabled() || !col->GetBounds().Raycast(touch->ToRay(), distance)) return;
  AudioManager::PlayEffect(Sound(&AudioHub::wallEyes), touch);
  StopAllRoutines();
  StartRoutine(TouchRoutune());
}

Routine BasementElevatorEyes::Lids(const Curve* curve, float seconds) {
  for (float t = 0; t <= 1; co_await NextFrame()) {
    t += Time::DeltaTime() / seconds;
    for (size_t i = 0; i < eyes.size(); ++i)
      eyes[i]->SetLocalScale(Scale(initEyeScales[i], {1, (*curve)(t), 1}));
  }
}

Routine BasementElevatorEyes::Move(const Curve* curve, float seconds, Vector3 hideOffset) {
  for (float t = 0; t <= 1; co_await NextFrame()) {
    t += Time::DeltaTime() / seconds;
    Owner().SetLocalPosition(initPos + hideOffset * (*curve)(t));
  }
}

Routine BasementElevatorEyes::BlinkRoutine(float startWaitTime) {
  co_await Seconds(startWaitTime);
  while (true) {
    co_await Seconds(Utils::Range(blinkWaitVariation));
    co_await Lids(&blinkOutCurve, Utils::Range(blinkOutTime));
    co_await Seconds(Utils::Range(blinkClosedTime));
    co_await Lids(&blinkInCurve, Utils::Range(blinkInTime));
  }
}

Routine BasementElevatorEyes::TouchRoutune() {
  col->SetEnabled(false);
  const Vector3 away(Random::Range(-1.0f, 1.0f) * 0.5f, -0.6f, 0);
  StartRoutine(Move(&hideCurve, hideMotionTime, away));
  co_await Lids(&blinkOutCurve, hideMotionTime);
  co_await Seconds(Utils::Range(hideTime));
  const float opening = Utils::Range(blinkInTime);
  col->SetEnabled(true);
  StartRoutine(BlinkRoutine(opening));
  StartRoutine(Move(&revealCurve, revealMotionTime, away));
  co_await Lids(&blinkInCurve, opening);
}

}  // namespace Creakhall
