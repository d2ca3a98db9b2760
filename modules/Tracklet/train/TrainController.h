#pragma once
// Moves the train round the track. Its place is a share of the lap, its speed 0 to 1. The speed follows the
// lever; asked to stop at a station that was announced, the train brakes so that it stands exactly there.
#include "engine/core/Fields.h"
#include "engine/scene/Component.h"
#include "modules/Tracklet/train/TrackEvents.h"

namespace engine {
class Animation;
}

namespace Tracklet {

class MusicController;
class Track;
class TrainSoundController;

// A part of the train and how far behind the locomotive it rides.
struct TrainCar {
  engine::Ref<engine::SceneObject> m_Joint;
  float m_Behind = 0;
  float m_Axles = 3;  // units between them: it bends with the curves
  void Fields(engine::FieldVisitor& f) {
    f("m_Joint", m_Joint), f("m_Behind", m_Behind), f("m_Axles", m_Axles);
  }
};

class TrainController final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;
  void OnDestroy() override;

  float TrainSpeed = 0, targetTrainSpeed = 0;
  float AnimationNormalizedTime = 0.05f;
  bool HasCargo = false;
  std::string myCargoStation;  // where it stood last
  double Epsilon = 5e-5;

  void ChangeTargetTrainSpeed(float targetSpeed);
  void OnStopAtTime(float stopTime);
  void OnNearingStation(float time, TrackEventType type);
  void OnLeavingStation(int index, TrackEventType type);

  // Seconds of even braking from this speed until the train stands there.
  double TimeToSlowDownUntilStop(float stopTime, float speed) const;
  double SpeedToStopWithinTime(float stopTime, float startSpeed) const;
  void PerformActionsOnStop();

 private:
  double SecondsTo(float time) const;  // at full speed
  void OnUpdateTrainSpeed(float newSpeed);
  void OnCompleteSpeedBumpTween();
  void OnCompleteTrainSpeedTween();
  void TweenSpeed(const char* name, float to, float seconds, bool brakes);
  void Brake(double seconds);
  void PlaceCars();

  float LocomotiveWheelSpeed = 4.1f, WagonsWheelSpeed = 12.6f;
  float AccelerationTime = 2, DeccelerationTime = 3;  // shares of the difference a second
  float LongestStopTimeThreshold = 10;
  std::vector<TrainCar> m_Cars;

  engine::Ref<Track> track_;
  engine::Ref<engine::Animation> spinAnimation_;
  std::vector<engine::Ref<engine::Animation>> wheels_;
  engine::Ref<TrainSoundController> tsc_;
  engine::Ref<MusicController> music_;
  float stopAtTime_ = 0, currentStationTime_ = 0;
  bool nearStation_ = false;
};

}  // namespace Tracklet
