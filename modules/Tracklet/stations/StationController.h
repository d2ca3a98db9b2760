#pragma once
// What both kinds of stations do with the view: when the train is asked to stop here, the screen's controls
// go and the station's own camera shows it coming in; when it leaves, all is given back.
#include <string>

#include "engine/core/Fields.h"
#include "modules/Tracklet/train/TrackEvents.h"

namespace engine {
class Camera;
}

namespace Tracklet {

class StationController : public TrackEventController {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnFrame() override;  // its camera looks after the train
  void Arriving() override;
  void Stopped() override;
  void Departing() override;

 protected:
  virtual void TrainStopped() = 0;
  virtual void TrainLeaves() = 0;

 private:
  void OnStopAtTime(float time);
  engine::Ref<engine::Camera> m_StationCamera;
  engine::Ref<engine::SceneObject> lookAtTarget;
  std::string m_LookAt;  // its name on the train
};

}  // namespace Tracklet
