/*
 * Moves the shaft by the lever in stages each frame: Drive turns the lever into a velocity and
 * shifts targetHeight_, StopAtEnds holds that between the two floors, and Follow lets a spring
 * pull the visible height after it. StopAtEnds and Arrive keep status_, which decides whether
 * reaching a floor is an arrival and whether a hard pull counts as pushing against the end.
 * ElevatorShaftEvents compares the last two visible heights to report stretches of the ride.
 */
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
  // The side is -1 below the range, 0 inside and 1 above; the lower bound belongs to the range,
  // the upper does not. For 0.2 to 0.4, a step from 0.5 to 0.3 calls start, 0.3 to 0.25 update,
  // and 0.25 to 0.1 end. A jump from 0.5 to 0.1 calls start and end without an update, so the two
  // stay paired.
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
  // The sign is turned because the shaft must rise by as much as the floor lies below: a bottom
  // marker at y = -100 gives height 100.
  topHeight_ = -topPositionPivot->LocalPosition().y;
  bottomHeight_ = -bottomPositionPivot->LocalPosition().y;
  init_ = true;
  SetStartPos(status_);
}

void ElevatorShaft::SetStartPos(ElevatorStatus status) {
  status_ = status;
  // Before Setup the floors are unknown, so only the status is kept; Setup calls again to apply
  // it.
  if (!init_) return;
  currentVelocity_ = 0;
  // Both heights are set alike, so the events do not take the jump for a ride through their
  // ranges. inTransit keeps the shaft where it stands.
  targetHeight_ = previusHeight_ = status == Status::atTop      ? topHeight_
                                   : status == Status::atBottom ? bottomHeight_
                                                                : shaftPivot->LocalPosition().y;
  currentHeight_.RestAt(targetHeight_);
  MoveTo(targetHeight_);
}

void ElevatorShaft::CloseElevatorDoors() {
  const Ref<BasementElevator> room = BasementElevator::Instance();
  for (const Ref<DoorBase>& door : {room->topElevatorDoor, room->bottomElevatorDoor}) door->Close();
}

// --- The ride

void ElevatorShaft::Tick() {
  const float seconds = Time::DeltaTime(), lever = BasementElevator::Instance()->controllBox->GetBoxDir(),
              speed = std::copysign(boxToSpeed(std::abs(lever)), lever);
  // The order matters: an arrival is known only after Drive has moved the target, and Follow needs
  // the pushTime_ that PushLimits has just set.
  Drive(speed, seconds);
  const bool arrived = StopAtEnds();
  vibrationMagnitude_ = MoveTowards(vibrationMagnitude_, 0.1f, 10 * seconds);
  PlayEngine(std::abs(lever), arrived);
  PushLimits(std::abs(speed), seconds);
  Follow(std::copysign(extraHeightCurve(pushTime_), speed), std::abs(speed), seconds);
}

void ElevatorShaft::Drive(float speed, float seconds) {
  // The speed sets both the limit and the pull: 0.5 gives a limit of 37.5 and a gain of 50 a
  // second, reached from rest in 0.75 seconds, just as at 1. Letting go brakes from 75 to 0 in 0.3
  // seconds.
  const float most = std::abs(speed) * MAX_SPEED;
  if (speed != 0)
    currentVelocity_ = Clamp(currentVelocity_ + speed * seconds * ACCELERATION, -most, most);
  else
    currentVelocity_ = MoveTowards(currentVelocity_, 0, DECELERATION * seconds);
  targetHeight_ += currentVelocity_ * seconds;
}

bool ElevatorShaft::StopAtEnds() {
  if (targetHeight_ > topHeight_ && targetHeight_ < bottomHeight_) {
    // The target must be more than 0.01 off both floors to count as under way, so trembling at an
    // end is not a new arrival.
    if (targetHeight_ > topHeight_ + 0.01f && targetHeight_ < bottomHeight_ - 0.01f)
      status_ = Status::inTransit;
    return false;
  }
  targetHeight_ = Clamp(targetHeight_, topHeight_, bottomHeight_);
  // The velocity is read as it is cleared, since Arrive scales the crash by it: 37.5 gives 0.5.
  const float speed = std::abs(std::exchange(currentVelocity_, 0)) / MAX_SPEED;
  if (status_ != Status::inTransit) return false;
  Arrive(speed);
  return true;
}

void ElevatorShaft::Arrive(float speed) {
  static constexpr double DOOR_BELL_COOLDOWN = 2;
  status_ = targetHeight_ > topHeight_ ? Status::atBottom : Status::atTop;
  Log::Info(std::string("[Elevator] At the ") + (status_ == Status::atBottom ? "bottom" : "top"));
  PlayDebrisParticles();
  BasementElevator::Instance()->cameraController->ScreenShake(0.5f, 100,
                                                              crashCameraShakeMagnitude(speed) * 0.15f);
  AudioManager::PlayEffect(Sound(&Hub::elevatorCrashOnFloor), 0.0f, crashEffectVolume(speed));
  if (Time::Now() - dorrbellTimeStamp_ <= DOOR_BELL_COOLDOWN) return;
  AudioManager::PlayEffect(Sound(&AudioHub::elevatorDoorBellInElevator));
  dorrbellTimeStamp_ = Time::Now();
}

void ElevatorShaft::PlayDebrisParticles() {
  // At least one spawn place is needed, because the drawn index is used as it is.
  const int place = Random::Range(0, static_cast<int>(pushParticlesSpawnTransforms.size()));
  const SceneObject& from = *pushParticlesSpawnTransforms[static_cast<size_t>(place)];
  debrisParticlesGroup->SetPosition(from.Position());
  debrisParticlesGroup->SetRotation(from.Rotation());
  for (const Ref<ParticleSystem>& dust : debrisDustParticles) dust->Play();
}

void ElevatorShaft::PlayEngine(float lever, bool arrived) {
  if (lever > 0 || pushTime_ > 0) {
    normalMoveLoop_ =
        AudioManager::PlayLoop(Sound(&Hub::elevatorMoving), normalMoveLoop_, 0.0f,
                               normalEngineVolumeFromSpeed(lever), normalEnginePitchFromSpeed(lever));
    boostMoveLoop_ =
        AudioManager::PlayLoop(Sound(&Hub::elevatorBoosting), boostMoveLoop_, 0.0f,
                               boostEngineVolumeFromSpeed(lever), boostEnginePitchFromSpeed(lever));
  }
  const float before = std::exchange(prevEngineSpeed_, lever);
  auto loudness = [this](float speed) { return std::max(normalEngineVolumeFromSpeed(speed), 0.25f); };
  if (lever > 0.25f && before < 0.25f) {
    AudioManager::PlayEffect(Sound(&Hub::elevatorEngineStarting), 0.0f, loudness(lever));
  } else if (lever < 0.1f && before > 0.1f) {
    // GetBoxDir drops to 0 at once when the last finger lifts, so the lever can go from 0.95 to 0
    // in one frame, and only the value before tells how hard it was pulled. An arrival in the same
    // frame rules out the fast stop.
    const bool fast = before > 0.9f && !arrived &&
                      (status_ == Status::inTransit || std::abs(targetHeight_ - currentHeight_.value) > 1.6f);
    AudioManager::PlayEffect(Sound(fast ? &Hub::elevatorEngineStopingFromBoost : &Hub::elevatorEngineStoping),
                             0.0f, fast ? 0.8f * loudness(currentVelocity_) : loudness(before));
  }
}

// Who pulls on at the end of the shaft pulls the shaft along.
void ElevatorShaft::PushLimits(float speed, float seconds) {
  static constexpr float BOOST_PERCENTAGE = 0.9f;
  const bool pushes = speed > BOOST_PERCENTAGE * boxToSpeed(1) && status_ != Status::inTransit;
  // A frame without a push puts both times back to 0, so the overshoot curve starts afresh with
  // the next push.
  pushTime_ = pushes ? pushTime_ + seconds : 0;
  pushParticleTime_ = pushes ? pushParticleTime_ + seconds : 0;
  if (!pushes) return;
  const float extra = extraHeightCurve(pushTime_);
  limitsLoop_ = AudioManager::PlayLoop(Sound(&Hub::elevatorPushingLimits), limitsLoop_, 0.0f,
                                       limitVolumeCurve(extra), limitPitchCurve(extra));
  if (pushParticleTime_ < pushParticleSpawnInterval) return;
  pushParticleTime_ = 0;
  PlayDebrisParticles();
}

void ElevatorShaft::Follow(float overshoot, float speed, float seconds) {
  static constexpr float ELEVATOR_LEEWAY = 8, VIBRATION_FREQUENCY = 5;
  previusHeight_ = currentHeight_.value;
  // The overshoot goes to the spring only; targetHeight_ stays at the floor, so the shaft swings
  // back after letting go. A curve value of 0.5 at the bottom aims 8 * 0.5 = 4 past it.
  currentHeight_.Tick(targetHeight_ + ELEVATOR_LEEWAY * overshoot, seconds, spring);
  const auto now = static_cast<float>(std::fmod(Time::Now(), 1.0));
  // The tremble is added to the pivot alone, so it reaches neither the events nor the floor
  // indicator.
  MoveTo(currentHeight_.value + speed * vibrationMagnitude_ * std::sin(2 * kPi * VIBRATION_FREQUENCY * now));
}

}  // namespace Creakhall
