#pragma once
// The station that was announced, as the levers see it.
#include "modules/Tracklet/game/Utils.h"
#include "modules/Tracklet/train/TrainController.h"

namespace Tracklet {

struct StationAhead {
  static bool IsStation(TrackEventType type) {
    return type == TrackEventType::PassengerStation || type == TrackEventType::CargoStation;
  }

  bool nearStation = false;
  float currentStationTime = 0;
  TrackEventType type = TrackEventType::Undefined;

  // Whether the event was a station's.
  bool Near(float time, TrackEventType what) {
    if (!IsStation(what)) return false;
    nearStation = true;
    currentStationTime = time;
    type = what;
    return true;
  }
  // The train is as good as there, or just past it.
  bool IsReached(const TrainController& train) const {
    return Utils::TimeDistance(currentStationTime, train.AnimationNormalizedTime) < 40 * train.Epsilon;
  }
  bool CanStop(const TrainController& train) const {
    float at = train.AnimationNormalizedTime;
    return nearStation && !IsReached(train) && (at < currentStationTime || at - currentStationTime > 0.5f);
  }
};

}  // namespace Tracklet
