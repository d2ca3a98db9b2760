/*
 * Drives the train along the track by a speed from 0 to 1 and brakes it to a standstill at a given
 * place. Each frame eases TrainSpeed towards targetTrainSpeed, moves the place along the lap, sets
 * the cars on the line and passes the speed to wheels and sound. Station messages open and close
 * the time in which a stop is accepted. A stop then runs as tweens that write both speeds: it
 * brakes at once if that is short enough, or first takes up a suitable speed and brakes from
 * there.
 */
#include "modules/Tracklet/train/TrainController.h"

#include "engine/animation/Animation.h"
#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "engine/scene/World.h"
#include "modules/Tracklet/game/Messenger.h"
#include "modules/Tracklet/game/Utils.h"
#include "modules/Tracklet/sounds/MusicController.h"
#include "modules/Tracklet/sounds/TrainSoundController.h"
#include "modules/Tracklet/train/Track.h"
#include "toolkit/motion/Tweens.h"

using namespace engine;
using namespace Toolkit;

namespace Tracklet {

static constexpr const char *kStop = "stopTrainTween", *kBump = "bumpSpeedTween";

static bool IsStation(TrackEventType type) {
  return type == TrackEventType::PassengerStation || type == TrackEventType::CargoStation;
}

void TrainController::Fields(FieldVisitor& f) {
  f("m_AnimationNormalizedTime", AnimationNormalizedTime), f("m_Cars", m_Cars);
  f("m_LocomotiveWheelSpeed", LocomotiveWheelSpeed), f("m_WagonsWheelSpeed", WagonsWheelSpeed);
  f("m_AccelerationTime", AccelerationTime), f("m_DeccelerationTime", DeccelerationTime);
  f("m_LongestStopTimeThreshold", LongestStopTimeThreshold);
}

void TrainController::OnCreate() {
  track_ = Track::Instance();
  Messenger<float>::addListener(MessageType::ChangeTargetTrainSpeed,
                                {this, &TrainController::ChangeTargetTrainSpeed});
  Messenger<float>::addListener(MessageType::StopAtTime, {this, &TrainController::OnStopAtTime});
  Messenger<float, TrackEventType>::addListener(MessageType::OnNearingStation,
                                                {this, &TrainController::OnNearingStation});
  Messenger<int, TrackEventType>::addListener(MessageType::OnLeavingStation,
                                              {this, &TrainController::OnLeavingStation});
  Screen::SetStaysAwake(true);
  PlaceCars();
}
void TrainController::OnDestroy() { Screen::SetStaysAwake(false); }

void TrainController::OnStart() {
  if (Ref<SceneObject> found = Owner().FindBelow("locomotive_wheels")) {
    spinAnimation_ = found->Get<Animation>();
    tsc_ = found->Get<TrainSoundController>();
  }
  for (const Ref<SceneObject>& each : World::FindAllWithTag("Wheels"))
    if (Ref<Animation> animation = each->Get<Animation>()) wheels_.push_back(animation);
  music_ = World::FindFirst<MusicController>();
}

static void Spin(const Ref<Animation>& animation, float speed) {
  if (!animation) return;
  for (const Ref<AnimationState>& state : animation->States()) state->speed = speed;
}

void TrainController::OnFrame() {
  // With AccelerationTime 2 and a frame of 0.02 seconds, 0.04 of the difference is made up: from 0
  // towards 1 the speed becomes 0.04, then 0.0784. The clamp keeps a long frame from overshooting.
  float pull =
      Clamp01((targetTrainSpeed > TrainSpeed ? AccelerationTime : DeccelerationTime) * Time::DeltaTime());
  TrainSpeed += (targetTrainSpeed - TrainSpeed) * pull;
  // Easing only comes closer to 0 without reaching it, so a tiny speed is cut off.
  if (TrainSpeed <= Epsilon) TrainSpeed = 0;
  if (track_ && TrainSpeed > 0) {
    AnimationNormalizedTime =
        Repeat(AnimationNormalizedTime + TrainSpeed * Time::DeltaTime() / track_->LapSeconds(), 1);
    PlaceCars();
  }
  // Also done while standing, so that a speed of 0 reaches the animations and the sound.
  Spin(spinAnimation_, LocomotiveWheelSpeed * TrainSpeed);
  for (const Ref<Animation>& each : wheels_) Spin(each, WagonsWheelSpeed * TrainSpeed);
  if (tsc_) tsc_->update(TrainSpeed);
}

void TrainController::PlaceCars() {
  if (!track_ || track_->Length() == 0) return;
  for (const TrainCar& car : m_Cars) {
    if (!car.m_Joint) continue;
    // On a line of 300 units, a car 30 behind with axles 3 apart sits 0.1 of a lap back, its axles
    // 0.005 before and behind that. Both axles are put on the line, so in a bend the car's middle
    // lies a little inside it.
    float time = AnimationNormalizedTime - car.m_Behind / track_->Length(),
          half = car.m_Axles / 2 / track_->Length();
    Vector3 front = track_->PositionAt(time + half), rear = track_->PositionAt(time - half);
    car.m_Joint->SetPosition((front + rear) / 2);
    car.m_Joint->SetRotation(Quaternion::LookRotation(front - rear));
  }
}

// --- What others ask for

void TrainController::ChangeTargetTrainSpeed(float targetSpeed) {
  targetTrainSpeed = Clamp01(targetSpeed);
  // A braking tween would go on overwriting the new target.
  Tweens::Of(Owner()).Stop(kStop);
}

void TrainController::OnNearingStation(float time, TrackEventType type) {
  if (!IsStation(type)) return;
  if (music_) music_->PlayOneShot("Sounds/station_announce_card_show");
  currentStationTime_ = time;
  nearStation_ = true;
}
void TrainController::OnLeavingStation(int, TrackEventType type) {
  if (!IsStation(type)) return;
  if (music_) music_->PlayOneShot("Sounds/station_announce_card_hide");
  nearStation_ = false;
}

// --- Braking

double TrainController::SecondsTo(float time) const {
  return Utils::TimeDistance(time, AnimationNormalizedTime) * (track_ ? track_->LapSeconds() : 0);
}

double TrainController::TimeToSlowDownUntilStop(float stopTime, float speed) const {
  double way = SecondsTo(stopTime);
  // Even braking runs at half the speed on average: a way of 2 seconds at full speed, begun at
  // 0.5, takes 8 seconds.
  return speed == 0 ? way : speed < 0 ? 0 : 2 * way / speed;
}
double TrainController::SpeedToStopWithinTime(float stopTime, float startSpeed) const {
  return startSpeed == 0 || stopTime <= 0 ? 0 : 2 * SecondsTo(stopTime) / stopTime;
}

void TrainController::OnStopAtTime(float stopTime) {
  // A stop is accepted only between the announcement of a station and its departure, and not when
  // the train is on the mark already.
  if (!nearStation_ || Utils::TimeDistance(currentStationTime_, AnimationNormalizedTime) < Epsilon) return;
  stopAtTime_ = stopTime;
  // Ends any easing towards the lever's speed, so that the tween starts from a steady one.
  targetTrainSpeed = TrainSpeed;
  Tweens::Of(Owner()).Stop(kStop);
  double seconds = TimeToSlowDownUntilStop(stopAtTime_, TrainSpeed);
  if (music_) music_->PlayOneShot("Sounds/train_stopping");
  if (seconds <= LongestStopTimeThreshold && TrainSpeed != 0) {
    if (seconds > 0.05)
      Brake(seconds);
    else
      PerformActionsOnStop();
    return;
  }
  // The train stands or would need longer than LongestStopTimeThreshold: it takes up a speed
  // between a third and full, and brakes from that.
  float speed =
      Clamp(static_cast<float>(SpeedToStopWithinTime(stopAtTime_, LongestStopTimeThreshold)), 1 / 3.0f, 1.0f);
  // One that creeps and is almost there goes on creeping. One that stands is there before it has gathered the
  // speed.
  if (TimeToSlowDownUntilStop(stopAtTime_, speed) <= 1 && TrainSpeed > 0)
    Brake(seconds);
  else
    TweenSpeed(kBump, speed, 1, false);
}

void TrainController::Brake(double seconds) {
  Messenger<double>::postMessage(MessageType::TrainBreakTime, seconds);
  TweenSpeed(kStop, 0, static_cast<float>(seconds), true);
}

void TrainController::TweenSpeed(const char* name, float to, float seconds, bool brakes) {
  // Linear matters for braking: TimeToSlowDownUntilStop reckons with a speed that falls evenly.
  Tween tween{name, seconds, 0, brakes ? Easing::kLinear : Easing::kCircular, EaseSide::kOut};
  tween.completed = brakes ? Action(this, &TrainController::OnCompleteTrainSpeedTween)
                           : Action(this, &TrainController::OnCompleteSpeedBumpTween);
  Tweens::Of(Owner()).Run(std::move(tween), {this, [this, from = TrainSpeed, to](float share) {
                                               OnUpdateTrainSpeed(LerpUnclamped(from, to, share));
                                             }});
}

void TrainController::OnUpdateTrainSpeed(float newSpeed) {
  // With both equal, the easing in OnFrame has nothing to add.
  TrainSpeed = targetTrainSpeed = newSpeed;
  double way = Utils::TimeDistance(stopAtTime_, AnimationNormalizedTime);
  // A mark more than half a lap ahead is taken as just passed, which ends the braking, too.
  if (way <= 0.5 && way > Epsilon) return;
  Tweens::Of(Owner()).Stop(kStop);
  Tweens::Of(Owner()).Stop(kBump);
  PerformActionsOnStop();
}
void TrainController::OnCompleteSpeedBumpTween() { Brake(TimeToSlowDownUntilStop(stopAtTime_, TrainSpeed)); }
void TrainController::OnCompleteTrainSpeedTween() { PerformActionsOnStop(); }

// Frames are steps, so that the train comes to stand a hand's breadth from its mark: it is put there.
void TrainController::PerformActionsOnStop() {
  TrainSpeed = targetTrainSpeed = 0;
  nearStation_ = false;
  double way = Utils::TimeDistance(stopAtTime_, AnimationNormalizedTime);
  // Both sides of the mark count: a way of 0.9995 is 0.0005 beyond it. A train further off stays
  // where it is.
  if (std::min(way, 1 - way) > 0.001) return;
  AnimationNormalizedTime = stopAtTime_;
  // Needed here because OnFrame places no cars at speed 0.
  PlaceCars();
}

}  // namespace Tracklet
