/*
 * Walks through the track's events one after another and tells when the train nears, stops at and
 * leaves them. OnStart picks the first event ahead. From then on OnFrame reports a newly entered
 * state, asks Next for the following one and moves on to the next event once the train is clear.
 * Times must be sorted for the search in OnStart, and types and objects are read by the same
 * index.
 */
#include "modules/Tracklet/train/TrackEvents.h"

#include "engine/scene/World.h"
#include "modules/Tracklet/game/Messenger.h"
#include "modules/Tracklet/train/TrainController.h"

using namespace engine;

namespace Tracklet {

void TrackEventsDispatcher::Fields(FieldVisitor& f) {
  f("m_TrackEventsTime", TrackEventsTime), f("m_TrackEventsType", TrackEventsType),
      f("m_TrackEventObjects", TrackEventObjects);
  f("m_ArrivalTime", ArrivalTime), f("m_DepartureTime", DepartureTime);
}

void TrackEventsDispatcher::OnCreate() {
  trainCtrl_ = World::FindFirst<TrainController>(Inactive::kInclude);
  std::sort(TrackEventsTime.begin(), TrackEventsTime.end());
}

// The first one ahead; beyond the last one it is the first of the next lap.
void TrackEventsDispatcher::OnStart() {
  if (!trainCtrl_ || TrackEventsTime.empty()) return;
  // Strictly ahead: with the train at 0.05 and times that begin with 0.010684 and 0.198081, index
  // 1 is taken.
  auto next =
      std::upper_bound(TrackEventsTime.begin(), TrackEventsTime.end(), trainCtrl_->AnimationNormalizedTime);
  stationIndex_ = static_cast<size_t>(next - TrackEventsTime.begin()) % TrackEventsTime.size();
}

void TrackEventsDispatcher::OnFrame() {
  if (!trainCtrl_ || TrackEventsTime.empty()) return;
  float time = TrackEventsTime[stationIndex_];
  // A change is reported on the frame after it was made, while stationIndex_ still names the same
  // event. Inbetween, where the index has moved on, reports nothing.
  if (PreviousState != CurrentState) {
    PreviousState = CurrentState;
    Enter(time);
  }
  TrainState next = Next(time);
  if (CurrentState == TrainState::Departing && next == TrainState::Inbetween)
    stationIndex_ = (stationIndex_ + 1) % TrackEventsTime.size();
  CurrentState = next;
}

Ref<TrackEventController> TrackEventsDispatcher::Controller() const {
  // The list of objects may be empty; then only the messages go out.
  Ref<SceneObject> object =
      stationIndex_ < TrackEventObjects.size() ? TrackEventObjects[stationIndex_] : Ref<SceneObject>();
  return object ? object->Get<TrackEventController>() : Ref<TrackEventController>();
}

void TrackEventsDispatcher::Enter(float time) {
  TrackEventType type = TrackEventsType[stationIndex_];
  Ref<TrackEventController> controller = Controller();
  if (CurrentState == TrainState::Arriving) {
    Messenger<float, TrackEventType>::postMessage(MessageType::OnNearingStation, time, type);
    if (controller) controller->Arriving();
  } else if (CurrentState == TrainState::Stopped) {
    Messenger<>::postMessage(MessageType::OnStoppedStation);
    if (controller) controller->Stopped();
  } else if (CurrentState == TrainState::Departing) {
    Messenger<int, TrackEventType>::postMessage(MessageType::OnLeavingStation,
                                                static_cast<int>(stationIndex_), type);
    if (controller) controller->Departing();
  }
}

TrainState TrackEventsDispatcher::Next(float time) const {
  double train = trainCtrl_->AnimationNormalizedTime, past = train - time;
  bool stands = trainCtrl_->TrainSpeed - Epsilon <= 0;
  switch (CurrentState) {
    case TrainState::Inbetween: {
      // One near the lap's start is approached from the end of the lap before. A frame may step over the
      // seam.
      double start = time - ArrivalTime;
      // For time 0.010684 and ArrivalTime 0.04 start is -0.029316, so the train is near from
      // 0.970684 on and, after the seam, up to the event itself.
      bool near = start < 0 ? train >= start + 1 || train < time : train >= start;
      return near ? TrainState::Arriving : CurrentState;
    }
    case TrainState::Arriving:
      if (std::abs(past) <= Epsilon) return stands ? TrainState::Stopped : CurrentState;
      // A train at 0.98 before an event at 0.01 has past 0.97; the limit of 0.5 keeps that from
      // counting as passed.
      return past > Epsilon && past < 0.5 ? TrainState::Departing : CurrentState;
    case TrainState::Stopped:
      return past > Epsilon || trainCtrl_->TrainSpeed > 0 ? TrainState::Departing : CurrentState;
    // Also when the lap has ended meanwhile.
    case TrainState::Departing:
      // For an event at 0.95 and a train at 0.01 past is -0.94, which still means that the event
      // lies behind.
      return past > DepartureTime || past < -0.5 ? TrainState::Inbetween : CurrentState;
    default:
      return TrainState::Inbetween;
  }
}

}  // namespace Tracklet
