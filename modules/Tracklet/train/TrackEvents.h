/*
 * Declares a dispatcher that holds parallel lists of places and kinds, and the interface of the
 * objects it calls there. The lists are read with one shared index, so an entry added to one needs
 * its partner at the same position in the others.
 */
#pragma once
// Stations and places where the view changes, each at its place on the track. The dispatcher tells of each:
// near, stopped there, leaving.
#include <cstdint>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/scene/Component.h"

namespace Tracklet {

// Declared only, because TrainController.h includes this header.
class TrainController;

enum class TrackEventType : int32_t { Undefined, PassengerStation, CargoStation, CameraSwitch };

// The usual round is Inbetween, Arriving, Stopped, Departing; Stopped is left out when the train
// runs through.
enum class TrainState : int32_t { Undefined, Inbetween, Arriving, Stopped, Departing };

class TrackEventController : public engine::Component {
 public:
  virtual void Arriving() = 0;
  virtual void Stopped() = 0;
  virtual void Departing() = 0;
};

class TrackEventsDispatcher final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

  std::vector<float> TrackEventsTime{0.010684f, 0.198081f, 0.256117f, 0.356f,   0.3933104f,
                                     0.42f,     0.474618f, 0.669313f, 0.777784f};
  std::vector<TrackEventType> TrackEventsType{
      TrackEventType::CargoStation,     TrackEventType::PassengerStation, TrackEventType::CargoStation,
      TrackEventType::CameraSwitch,     TrackEventType::CameraSwitch,     TrackEventType::CameraSwitch,
      TrackEventType::PassengerStation, TrackEventType::CargoStation,     TrackEventType::PassengerStation};
  std::vector<engine::Ref<engine::SceneObject>> TrackEventObjects;  // as many as times, or none at all
  // Shares of a lap: when a lap takes 100 seconds, 0.04 is 4 seconds ahead at full speed.
  float ArrivalTime = 0.04f, DepartureTime = 0;
  double Epsilon = 5e-5;
  TrainState CurrentState = TrainState::Inbetween;

 private:
  void Enter(float time);
  TrainState Next(float time) const;
  engine::Ref<TrackEventController> Controller() const;
  TrainState PreviousState = TrainState::Undefined;
  engine::Ref<TrainController> trainCtrl_;
  size_t stationIndex_ = 0;
};

}  // namespace Tracklet
