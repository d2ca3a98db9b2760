#include "modules/Creakhall/topfloor/cube/KnockCube.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "modules/Creakhall/topfloor/TopFloorAudioHub.h"
#include "modules/Creakhall/topfloor/TopFloorMonster.h"
#include "modules/Creakhall/utils/Utils.h"

using namespace engine;
using Fx = Creakhall::TopFloorCubeAudioHub;

namespace Creakhall {

static constexpr std::array kStates = {"None",           "Idle",     "MessageReceived", "MessagePlayback",
                                       "PlayerKnocking", "Deciding", "Decided",         "Opening"};

// --- Messages

bool Message::HasPattern(const Message& other) const {
  static constexpr float kMostOff = 0.25f, kMeanOff = 0.15f;  // seconds
  const size_t count = other.timeStamps.size();
  if (timeStamps.size() < count) return false;
  const size_t more = timeStamps.size() - count;
  float sum = 0;
  for (size_t i = 0; i + 1 < count; ++i) {
    const float off = std::abs((other.timeStamps[i + 1] - other.timeStamps[i]) -
                               (timeStamps[i + 1 + more] - timeStamps[i + more]));
    if (off > kMostOff || (sum += off) > kMeanOff * static_cast<float>(count)) return false;
  }
  return true;
}

void MessagePlayer::Play(const Message& message) {
  _message = message;
  _time = 0;
  _header = 0;
  _isPlaying = true;
}

bool MessagePlayer::Tick() {
  if (!_isPlaying) return false;
  _time += Time::DeltaTime();
  if (_message.timeStamps[_header] >= _time) return false;
  _isPlaying = ++_header < _message.timeStamps.size();
  return true;
}

float MessagePlayer::Played() const {
  return static_cast<float>(_header - 1) /
         static_cast<float>(std::max<size_t>(1, _message.timeStamps.size() - 1));
}

void MessageRecorder::StartRecording(Message& message) {
  _message = &message;
  message.timeStamps.clear();
  _time = 0;
  _isRecording = true;
}

void MessageRecorder::Record() {
  if (_isRecording) _message->timeStamps.push_back(_time);
}

// --- The antenna

void TopReceiver::Fields(FieldVisitor& f) {
  f("mainPivot", mainPivot), f("cone", cone), f("material", material);
  f("torsionAngleCurve", torsionAngleCurve), f("scaleCurve", scaleCurve);
  f("rotationSpeedCurve", rotationSpeedCurve), f("coneHideScaleCurve", coneHideScaleCurve);
  f("disappearScaleCurve", disappearScaleCurve), f("appearScaleCurve", appearScaleCurve);
}

void TopReceiver::Setup() {
  _knockCube = trans->Get<TopFloorKnockCube>();
  _originalTopScale = mainPivot->LocalScale();
  _originalTopLocalPosition = _knockCube->Graphics().InverseTransformPoint(mainPivot->Position());
}

void TopReceiver::Reset() {
  _appearTime = _coneTime = _disappearTime = -1;
  _animatedChargeTime = 0;
}

void TopReceiver::Appear() {
  _appearTime = 0;
  _disappearTime = _coneTime = -1;
  AudioManager::PlayEffect(CubeSound(&Fx::knockCube_antennaGoingUpEffect));
}

void TopReceiver::Disappear() {
  _disappearTime = 0;
  _appearTime = -1;
  AudioManager::PlayEffect(CubeSound(&Fx::knockCube_antennaGoingUpEffect), 0.0f, 0.5f,
                           Utils::ComputeNotePitch(-2));
}

// It has done its work once a message is there.
void TopReceiver::ShowCone(float seconds) {
  if (_animatedChargeTime > 0.99f)
    _coneTime = _coneTime < 0 || _appearTime >= 0 ? 0 : _coneTime + seconds;
  else if (_animatedChargeTime < 0.01f)
    _coneTime = -1;
  const float size = _coneTime < 0 ? 1 : coneHideScaleCurve(_coneTime);
  cone->SetActive(size > 0.01f);
  if (size > 0.01f)
    cone->SetLocalScale({0.5f + 0.5f * std::min(1.0f, size), size, 0.5f + 0.5f * std::min(1.0f, size)});
}

void TopReceiver::Tick() {
  const float seconds = Time::DeltaTime(), charged = _knockCube->Charged();
  _animatedChargeTime = Lerp(_animatedChargeTime, charged, Clamp01(seconds * (charged == 0 ? 20.0f : 10.0f)));
  material->SetFloat("_Angle", torsionAngleCurve(_animatedChargeTime) / kRadToDeg);
  float height = scaleCurve(_animatedChargeTime);
  if (_disappearTime >= 0) height *= std::max(0.0f, disappearScaleCurve(_disappearTime += seconds));
  if (_appearTime >= 0) {
    height *= appearScaleCurve(_appearTime += seconds);
    if (_appearTime > appearScaleCurve.Duration()) _appearTime = -1;
  }
  _idleRotation += seconds * rotationSpeedCurve(_animatedChargeTime);
  const float sunk = _disappearTime < 0 ? 0 : 0.2f * Clamp01(_disappearTime / disappearScaleCurve.Duration());
  mainPivot->SetLocalScale(engine::Scale(_originalTopScale, {1, std::max(0.01f, height), 1}));
  mainPivot->SetLocalRotation(Quaternion::AngleAxis(-_idleRotation, {0, 1, 0}));
  mainPivot->SetPosition(_knockCube->Graphics().TransformPoint(_originalTopLocalPosition) -
                         Vector3(0, sunk, 0));
  ShowCone(seconds);
}

// --- The ball

void TopReceiverBall::BallConfiguration::Fields(FieldVisitor& f) {
  f("state", state), f("overallSizeFactor", overallSizeFactor), f("lerpFactor", lerpFactor);
  f("primaryColor", primaryColor), f("secondaryColor", secondaryColor), f("deformScale", deformScale);
}

void TopReceiverBall::BallConfiguration::MixWith(const BallConfiguration& other, float share) {
  share = Clamp01(share);
  overallSizeFactor = Lerp(overallSizeFactor, other.overallSizeFactor, share);
  primaryColor = Lerp(primaryColor, other.primaryColor, share);
  secondaryColor = Lerp(secondaryColor, other.secondaryColor, share);
  deformScale = Lerp(deformScale, other.deformScale, share);
}

void TopReceiverBall::Fields(FieldVisitor& f) {
  f("ball", ball), f("tipPivot", tipPivot), f("material", material), f("configurations", configurations);
  f("tapConfiguration", tapConfiguration), f("beepConfiguration", beepConfiguration);
  f("decidedCorrectConfiguration", decidedCorrectConfiguration);
  f("decidedInCorrectConfiguration", decidedInCorrectConfiguration), f("appearScaleCurve", appearScaleCurve);
  f("disappearScaleCurve", disappearScaleCurve), f("receiveMessageScaleCurve", receiveMessageScaleCurve);
  f("reactCurve", reactCurve), f("pulseCurve", pulseCurve), f("stateChangeScaleCurve", stateChangeScaleCurve);
}

void TopReceiverBall::Setup() {
  _knockCube = trans->Get<TopFloorKnockCube>();
  Reset();
}

void TopReceiverBall::Reset() {
  _currentConfig = 0;
  _ballConfiguration = configurations[0];
  _appearTime = _disappearTime = -1;
  _beepTime = _tapTime = _stateChangeTime = 10;
  _isCorrectDecision = false;
}

const TopReceiverBall::BallConfiguration& TopReceiverBall::GetBallConfiguration() const {
  const BallConfiguration& now = configurations[_currentConfig];
  if (now.state != "Decided") return now;
  return _isCorrectDecision ? decidedCorrectConfiguration : decidedInCorrectConfiguration;
}

void TopReceiverBall::Tick() {
  const float seconds = Time::DeltaTime();
  for (float* time : {&_beepTime, &_tapTime, &_stateChangeTime}) *time += seconds;
  for (float* time : {&_appearTime, &_disappearTime})
    if (*time >= 0) *time += seconds;
  const auto look = std::ranges::find(configurations, _knockCube->StateName(), &BallConfiguration::state);
  const auto found = static_cast<size_t>(look - configurations.begin());
  if (look != configurations.end() && std::exchange(_currentConfig, found) != found) _stateChangeTime = 0;
  BallConfiguration target = GetBallConfiguration();
  target.MixWith(beepConfiguration, reactCurve(_beepTime));
  target.MixWith(tapConfiguration, reactCurve(_tapTime));
  _ballConfiguration.MixWith(target, GetBallConfiguration().lerpFactor * 15 * seconds);
  const float pulse = stateChangeScaleCurve(_stateChangeTime) + pulseCurve(_beepTime) + pulseCurve(_tapTime),
              shown = _appearTime < 0 ? receiveMessageScaleCurve(_knockCube->Charged())
                                      : appearScaleCurve(_appearTime) * (1 + pulse) *
                                            _ballConfiguration.overallSizeFactor;
  ball->SetLocalScale(
      std::max(0.001f, shown * (_disappearTime < 0 ? 1 : disappearScaleCurve(_disappearTime))));
  ball->SetPosition(tipPivot->Position());
  const Vector3& deform = _ballConfiguration.deformScale;
  material->SetColor("_Color", _ballConfiguration.primaryColor);
  material->SetColor("_SecondaryColor", _ballConfiguration.secondaryColor);
  material->SetVector("_DeformScale", {deform.x, deform.y, static_cast<float>(Time::Now()) * deform.z, 0});
}

// --- The door

void TopFloorKnockCubeDoor::Fields(FieldVisitor& f) {
  f("graphicsPivot", graphicsPivot), f("onTouchRotationCurve", onTouchRotationCurve);
  f("onTouchReleaseRotationCurve", onTouchReleaseRotationCurve);
}

void TopFloorKnockCubeDoor::Setup() { _originalPosition = graphicsPivot->LocalPosition(); }

void TopFloorKnockCubeDoor::Disappear(bool animate) {
  _isShown = false;
  if (animate) return;
  shown_ = 0;
  _touch = nullptr;
}

bool TopFloorKnockCubeDoor::IsInterestedInTouch(const STTouch& touch) const {
  static constexpr float kReach = 3.5f;  // who knocks needn't aim
  return _isShown && !_touch && Distance(TouchAtZ(touch, Place().z), Place()) < kReach;
}

void TopFloorKnockCubeDoor::OnTouchStart(STTouch& touch) {
  _touch = &touch;
  _touchTime = 0;
  AudioManager::PlayEffect(CubeSound(&Fx::knockCube_playerKnockEffect), &touch);
}

void TopFloorKnockCubeDoor::OnTouchEnd(const STTouch& touch) {
  if (_touch == &touch) _touch = nullptr;
}

void TopFloorKnockCubeDoor::Tick() {
  const float seconds = Time::DeltaTime();
  shown_ = MoveTowards(shown_, _isShown ? 1 : 0, 4 * seconds);
  if (_touchTime >= 0) {
    _doorRotation = onTouchRotationCurve(_touchTime += seconds);
    if (_touchTime > onTouchRotationCurve.Duration() && !_touch) {
      _touchTime = -1;
      _releaseTime = 0;
    }
  }
  const float swing = _touchTime >= 0 ? 1 : onTouchReleaseRotationCurve(_releaseTime += seconds);
  graphicsPivot->SetLocalPosition(_originalPosition - Vector3(0, 0, 0.14f * shown_));
  graphicsPivot->SetLocalEulerAngles({0, _doorRotation * swing, 0});
  graphicsPivot->SetLocalScale({0.75f + 0.25f * shown_, 0.75f + 0.25f * shown_, 1});
}

// --- The cube

void TopFloorKnockCube::Fields(FieldVisitor& f) {
  TopFloorCubePuzzleBase::Fields(f);
  f("graphicsPivot", graphicsPivot), f("lid", lid), f("topReceiver", topReceiver), f("topBall", topBall);
  f("door", door), f("messages", messages), f("cubeFoodPathInfos", cubeFoodPathInfos);
  f("inactivityTimeToReceiveMessage", inactivityTimeToReceiveMessage);
  f("messagePlaybackIntroWaitTime", messagePlaybackIntroWaitTime);
  f("messagePlaybackOutroWaitTime", messagePlaybackOutroWaitTime);
  f("messageProcessingLoopTime", messageProcessingLoopTime),
      f("messageProcessingTime", messageProcessingTime);
  f("afterDecisionWaitTime", afterDecisionWaitTime);
}

void TopFloorKnockCube::Init() {
  InitSubComponent(topReceiver);
  InitSubComponent(topBall);
  InitSubComponent(door);
}

void TopFloorKnockCube::Setup() { StartOver(); }

const char* TopFloorKnockCube::StateName() const { return kStates[static_cast<size_t>(_state)]; }

void TopFloorKnockCube::Go(State state) {
  _state = state;
  _stateTime = 0;
}

void TopFloorKnockCube::StartOver() {
  _finishedPlaybackTime = -1;
  _chargingTime = _unChargingTime = 0;
  _sinceTouch = 1000;
  _messagePlayer.Restart();
  _messageRecorder.StopRecording();
}

void TopFloorKnockCube::OnActivated() {
  _desciferedMessagesCount = 0;
  _isCompleted = false;
  door.Disappear(false);
  StartOver();
  _appearTime = 0;
  lid->SetLocalRotation({});
  TopFloor::Here().cubeFoodManager->ResetObjects();
  Go(State::Idle);
}

void TopFloorKnockCube::ResetPuzzle() {
  topBall.Reset();
  topReceiver.Reset();
  door.Disappear(false);
  Go(State::None);
}

// --- Fingers

// A knock at the door counts for the cube, too.
void TopFloorKnockCube::OnTouchStart(STTouch& touch) {
  if (touch.Used || !IsNear(touch, graphicsPivot->Position(), 5)) return;
  touch.Used = true;
  if (door.IsInterestedInTouch(touch)) {
    door.OnTouchStart(touch);
    const size_t beeps = Current().timeStamps.size(), knocks = _playerMessage.timeStamps.size() % beeps;
    Beep(door.Place(), static_cast<float>(knocks) / static_cast<float>(beeps - 1), 0.75f);
  }
  _knockTime = 0;
  if (_touch) return;
  _touch = &touch;
  _hasReactedToTouch = false;
}

void TopFloorKnockCube::OnTouchEnd(STTouch& touch) {
  door.OnTouchEnd(touch);
  if (_touch != &touch) return;
  _touch = nullptr;
  _sinceTouch = 0;
}

void TopFloorKnockCube::Beep(const Vector3& place, float share, float size) const {
  const TopFloorParticlesHub::Particles& beat =
      TopFloor::Here().particlesHub->cubeParticles.cubeKnockBeatParticles;
  beat->main.startColor = MinMaxGradient(Current().colorsGradient(share));
  beat->main.startSize = MinMaxCurve(size * cubeMessageParticlesStartSizeCurve(share));
  TopFloorParticlesHub::PlayAt(beat, place);
}

// --- Its states

void TopFloorKnockCube::ActiveTick() {
  const float seconds = Time::DeltaTime();
  _sinceTouch += seconds;
  _stateTime += seconds;
  Scale(seconds);
  switch (_state) {
    case State::Idle:
      Idle(seconds);
      break;
    case State::MessageReceived:
      if (!_touch && _stateTime < 0.5f) break;
      _messagePlayer.Play(Current());
      AudioManager::PlayEffect(CubeSound(&Fx::knockCube_messagePlaybackStartEffect));
      Go(State::MessagePlayback);
      break;
    case State::MessagePlayback:
      Play();
      break;
    case State::PlayerKnocking:
      Listen(seconds);
      break;
    case State::Deciding:
      if (_stateTime > 0.4f && _stateTime < messageProcessingLoopTime)
        _loopSource =
            AudioManager::PlayLoop(CubeSound(&Fx::knockCube_processingPlayerPatternLoop), _loopSource);
      if (_stateTime > messageProcessingLoopTime + messageProcessingTime) Decide();
      break;
    case State::Decided:
      if (_stateTime < afterDecisionWaitTime) break;
      if (_desciferedMessagesCount == messages.size()) return Open();
      StartOver();
      Go(State::Idle);
      break;
    case State::Opening:
      ThrowFood();
      break;
    case State::None:
      break;
  }
  _hasReactedToTouch = true;
}

// Left alone it charges. Who touches it makes it start over, and wait.
void TopFloorKnockCube::Idle(float seconds) {
  if (_unChargingTime > 0) {
    _unChargingTime -= seconds;
    _chargingTime = 0;
    return;
  }
  _chargingTime += seconds;
  _loopSource = AudioManager::PlayLoop(CubeSound(&Fx::knockCube_receivingMessageLoop), _loopSource, 0.0f, 1,
                                       0.8f + 0.4f * Charged());
  if (_touch) {
    _unChargingTime = 3;
    AudioManager::PlayEffect(CubeSound(&Fx::knockCube_receivingMessageCancelEffect));
  } else if (_chargingTime > inactivityTimeToReceiveMessage) {
    AudioManager::PlayEffect(CubeSound(&Fx::knockCube_newMessageNotificationEffect));
    topBall.Appear();
    Go(State::MessageReceived);
  }
}

bool TopFloorKnockCube::IsMessageCancelled() {
  if (_hasReactedToTouch || door.HasTouch()) return false;
  AudioManager::PlayEffect(CubeSound(&Fx::knockCube_receivingMessageCancelEffect));
  StartOver();
  Go(State::Idle);
  return true;
}

void TopFloorKnockCube::Play() {
  _loopSource = AudioManager::PlayLoop(CubeSound(&Fx::knockCube_staticNoiseLoop), _loopSource, 0.0f, 0.4f);
  if (IsMessageCancelled()) return;
  if (_messagePlayer.IsPlaying()) {
    if (_stateTime < messagePlaybackIntroWaitTime || !_messagePlayer.Tick()) return;
    AudioManager::PlayEffect(CubeSound(&Fx::knockCube_messageBeepEffect));
    topBall.Beep();
    return Beep(topBall.Tip(), _messagePlayer.Played(), 1);
  }
  _finishedPlaybackTime = std::max(0.0f, _finishedPlaybackTime) + Time::DeltaTime();
  if (_finishedPlaybackTime < messagePlaybackOutroWaitTime) return;
  AudioManager::PlayEffect(CubeSound(&Fx::knockCube_messagePlaybackEndEffect));
  topReceiver.Disappear();
  door.Appear();
  _messageRecorder.StartRecording(_playerMessage);
  Go(State::PlayerKnocking);
}

// An answer in the right rhythm is over at once.
void TopFloorKnockCube::Listen(float seconds) {
  _messageRecorder.Tick(seconds);
  if (_touch && !_hasReactedToTouch) {
    _messageRecorder.Record();
    topBall.Tap();
  }
  const float pause = _playerMessage.HasPattern(Current()) ? 0.25f : 2;
  if (_touch || !_messageRecorder.HasRecorded() || _sinceTouch < pause) return;
  _messageRecorder.StopRecording();
  door.Disappear(true);
  topReceiver.Appear();
  Go(State::Deciding);
}

// The right number of knocks will do.
void TopFloorKnockCube::Decide() {
  const bool correct = _playerMessage.IsSimilarTo(Current()) || _playerMessage.HasPattern(Current());
  Log::Info(correct ? "[Attic] The answer is right" : "[Attic] The answer is wrong");
  AudioManager::PlayEffect(correct ? CubeSound(&Fx::knockCube_correctPatternEffect)
                                   : CubeSound(&Fx::knockCube_incorrectPatternEffect));
  topBall.SetDecision(correct);
  if (correct)
    ++_desciferedMessagesCount;
  else
    _incorrectTime = 0;
  Go(State::Decided);
}

void TopFloorKnockCube::Open() {
  Go(State::Opening);
  _knockTime = 0;
  PlayConfettiAt(topBall.Tip());
  topBall.Disappear();
  topReceiver.Disappear();
  TopFloor::Here().cubeFoodManager->ShowFood();
  TopFloor::Here().travellersManager->ReactionObject();
}

// In an arc out of the cube; from there it jumps onto its plate.
void TopFloorKnockCube::ThrowFood() {
  lid->SetLocalEulerAngles({-100 * SmoothStep(0, 0.25f, _stateTime), 0, 0});
  const float share = std::min(cubeFoodSpitSplineLerpCurve(_stateTime), 0.99f);
  for (const CubeFoodPathInfo& path : cubeFoodPathInfos) {
    path.food->Owner().SetPosition(path.spline->GetPoint(share));
    path.food->Owner().SetLocalScale(std::max(0.01f, cubeFoodPieceScaleCurve(_stateTime)));
  }
  if (_stateTime < cubeFoodSpitSplineLerpCurve.Duration() + 0.2f) return;
  TopFloor::Here().cubeFoodManager->PutFoodOnPlates(true);
  _isCompleted = true;
}

// --- How it looks

void TopFloorKnockCube::Scale(float seconds) {
  for (float* time : {&_knockTime, &_incorrectTime, &_appearTime}) *time += seconds;
  const auto now = static_cast<float>(Time::Now());
  float tall = knockScaleCurve(_knockTime) + receivingMessageScaleCurve(Charged()) +
               incorrectMessageScaleCurve(_incorrectTime);
  if (_state == State::Deciding) tall += decidingScaleLoopCurve(_stateTime);
  if (_state < State::PlayerKnocking) tall += Charged() * workingScaleLoopCurve(now);
  const float size = appearScaleCurve(_appearTime);
  graphicsPivot->SetLocalScale({size * (1 - tall), size * (1 + tall), size * (1 - tall)});
}

}  // namespace Creakhall
