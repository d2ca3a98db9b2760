#include "modules/Creakhall/basement/elevator/ElevatorShaft.h"

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Creakhall/basement/elevator/BasementElevator.h"
#include "modules/Creakhall/basement/elevator/BasementElevatorAudioHub.h"

using namespace engine;

namespace Creakhall {

using Hub = BasementElevatorAudioHub;
using Status = ElevatorShaft::ElevatorStatus;

// --- Events along the way

void ElevatorShaftEvents::ElevatorEvent::Pass(float before, float now) {
  auto side = [this](float height) { return height < range.x ? -1 : height >= range.y ? 1 : 0; };
  const int from = side(before), to = side(now);
  if (from != 0 && from != to) start(now);
  if (from == 0 && to == 0) update(now);
  if (from != to && to != 0) end(now);
}

void ElevatorShaftEvents::Tick() {
  const auto& shaft = static_cast<ElevatorShaft&>(*master);
  for (ElevatorEvent& event : events)
    event.Pass(shaft.GetPreviusNormalizedHeight(), shaft.GetCurrentNormalizedHeight());
}

// --- Where it begins

void ElevatorShaft::Fields(FieldVisitor& f) {
  f("shaftPivot", shaftPivot), f("topPositionPivot", topPositionPivot);
  f("bottomPositionPivot", bottomPositionPivot);
  f("spring", spring), f("boxToSpeed", boxToSpeed);
  f("extraHeightCurve", extraHeightCurve), f("crashCameraShakeMagnitude", crashCameraShakeMagnitude);
  f("crashEffectVolume", crashEffectVolume), f("normalEngineVolumeFromSpeed", normalEngineVolumeFromSpeed);
  f("normalEnginePitchFromSpeed", normalEnginePitchFromSpeed);
  f("boostEngineVolumeFromSpeed", boostEngineVolumeFromSpeed);
  f("boostEnginePitchFromSpeed", boostEnginePitchFromSpeed);
  f("limitVolumeCurve", limitVolumeCurve), f("limitPitchCurve", limitPitchCurve);
  f("debrisParticlesGroup", debrisParticlesGroup), f("debrisDustParticles", debrisDustParticles);
  f("pushParticleSpawnInterval", pushParticleSpawnInterval);
  f("pushParticlesSpawnTransforms", pushParticlesSpawnTransforms), f("events", events);
  f.Operation("CloseElevatorDoors", this, &ElevatorShaft::CloseElevatorDoors);
}

void ElevatorShaft::MoveTo(float height) {
  Vector3 place = shaftPivot->LocalPosition();
  shaftPivot->SetLocalPosition({place.x, height, place.z});
}

void ElevatorShaft::Setup() {
  _topHeight = -topPositionPivot->LocalPosition().y;
  _bottomHeight = -bottomPositionPivot->LocalPosition().y;
  _init = true;
  SetStartPos(_status);
}

void ElevatorShaft::SetStartPos(ElevatorStatus status) {
  _status = status;
  if (!_init) return;
  _currentVelocity = 0;
  _targetHeight = _previusHeight = status == Status::atTop      ? _topHeight
                                   : status == Status::atBottom ? _bottomHeight
                                                                : shaftPivot->LocalPosition().y;
  _currentHeight.RestAt(_targetHeight);
  MoveTo(_targetHeight);
}

void ElevatorShaft::CloseElevatorDoors() {
  const Ref<BasementElevator> room = BasementElevator::Instance();
  for (const Ref<DoorBase>& door : {room->topElevatorDoor, room->bottomElevatorDoor}) door->Close();
}

// --- The ride

void ElevatorShaft::Tick() {
  const float seconds = Time::DeltaTime(), lever = BasementElevator::Instance()->controllBox->GetBoxDir(),
              speed = std::copysign(boxToSpeed(std::abs(lever)), lever);
  Drive(speed, seconds);
  const bool arrived = StopAtEnds();
  _vibrationMagnitude = MoveTowards(_vibrationMagnitude, 0.1f, 10 * seconds);
  PlayEngine(std::abs(lever), arrived);
  PushLimits(std::abs(speed), seconds);
  Follow(std::copysign(extraHeightCurve(_pushTime), speed), std::abs(speed), seconds);
}

void ElevatorShaft::Drive(float speed, float seconds) {
  const float most = std::abs(speed) * MAX_SPEED;
  if (speed != 0)
    _currentVelocity = Clamp(_currentVelocity + speed * seconds * ACCELERATION, -most, most);
  else
    _currentVelocity = MoveTowards(_currentVelocity, 0, DECELERATION * seconds);
  _targetHeight += _currentVelocity * seconds;
}

bool ElevatorShaft::StopAtEnds() {
  if (_targetHeight > _topHeight && _targetHeight < _bottomHeight) {
    if (_targetHeight > _topHeight + 0.01f && _targetHeight < _bottomHeight - 0.01f)
      _status = Status::inTransit;
    return false;
  }
  _targetHeight = Clamp(_targetHeight, _topHeight, _bottomHeight);
  const float speed = std::abs(std::exchange(_currentVelocity, 0)) / MAX_SPEED;
  if (_status != Status::inTransit) return false;
  Arrive(speed);
  return true;
}

void ElevatorShaft::Arrive(float speed) {
  static constexpr double DOOR_BELL_COOLDOWN = 2;
  _status = _targetHeight > _topHeight ? Status::atBottom : Status::atTop;
  Log::Info(std::string("[Elevator] At the ") + (_status == Status::atBottom ? "bottom" : "top"));
  PlayDebrisParticles();
  BasementElevator::Instance()->cameraController->ScreenShake(0.5f, 100,
                                                              crashCameraShakeMagnitude(speed) * 0.15f);
  AudioManager::PlayEffect(Sound(&Hub::elevatorCrashOnFloor), 0.0f, crashEffectVolume(speed));
  if (Time::Now() - _dorrbellTimeStamp <= DOOR_BELL_COOLDOWN) return;
  AudioManager::PlayEffect(Sound(&AudioHub::elevatorDoorBellInElevator));
  _dorrbellTimeStamp = Time::Now();
}

void ElevatorShaft::PlayDebrisParticles() {
  const int place = Random::Range(0, static_cast<int>(pushParticlesSpawnTransforms.size()));
  const SceneObject& from = *pushParticlesSpawnTransforms[static_cast<size_t>(place)];
  debrisParticlesGroup->SetPosition(from.Position());
  debrisParticlesGroup->SetRotation(from.Rotation());
  for (const Ref<ParticleSystem>& dust : debrisDustParticles) dust->Play();
}

void ElevatorShaft::PlayEngine(float lever, bool arrived) {
  if (lever > 0 || _pushTime > 0) {
    _normalMoveLoop =
        AudioManager::PlayLoop(Sound(&Hub::elevatorMoving), _normalMoveLoop, 0.0f,
                               normalEngineVolumeFromSpeed(lever), normalEnginePitchFromSpeed(lever));
    _boostMoveLoop =
        AudioManager::PlayLoop(Sound(&Hub::elevatorBoosting), _boostMoveLoop, 0.0f,
                               boostEngineVolumeFromSpeed(lever), boostEnginePitchFromSpeed(lever));
  }
  const float before = std::exchange(_prevEngineSpeed, lever);
  auto loudness = [this](float speed) { return std::max(normalEngineVolumeFromSpeed(speed), 0.25f); };
  if (lever > 0.25f && before < 0.25f) {
    AudioManager::PlayEffect(Sound(&Hub::elevatorEngineStarting), 0.0f, loudness(lever));
  } else if (lever < 0.1f && before > 0.1f) {
    const bool fast = before > 0.9f && !arrived &&
                      (_status == Status::inTransit || std::abs(_targetHeight - _currentHeight.value) > 1.6f);
    AudioManager::PlayEffect(Sound(fast ? &Hub::elevatorEngineStopingFromBoost : &Hub::elevatorEngineStoping),
                             0.0f, fast ? 0.8f * loudness(_currentVelocity) : loudness(before));
  }
}

// Who pulls on at the end of the shaft pulls the shaft along.
void ElevatorShaft::PushLimits(float speed, float seconds) {
  static constexpr float BOOST_PERCENTAGE = 0.9f;
  const bool pushes = speed > BOOST_PERCENTAGE * boxToSpeed(1) && _status != Status::inTransit;
  _pushTime = pushes ? _pushTime + seconds : 0;
  pushParticleTime = pushes ? pushParticleTime + seconds : 0;
  if (!pushes) return;
  const float extra = extraHeightCurve(_pushTime);
  _limitsLoop = AudioManager::PlayLoop(Sound(&Hub::elevatorPushingLimits), _limitsLoop, 0.0f,
                                       limitVolumeCurve(extra), limitPitchCurve(extra));
  if (pushParticleTime < pushParticleSpawnInterval) return;
  pushParticleTime = 0;
  PlayDebrisParticles();
}

void ElevatorShaft::Follow(float overshoot, float speed, float seconds) {
  static constexpr float ELEVATOR_LEEWAY = 8, VIBRATION_FREQUENCY = 5;
  _previusHeight = _currentHeight.value;
  _currentHeight.Tick(_targetHeight + ELEVATOR_LEEWAY * overshoot, seconds, spring);
  const auto now = static_cast<float>(std::fmod(Time::Now(), 1.0));
  MoveTo(_currentHeight.value + speed * _vibrationMagnitude * std::sin(2 * kPi * VIBRATION_FREQUENCY * now));
}

}  // namespace Creakhall
