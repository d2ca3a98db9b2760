#pragma once
// Which camera shows the ride: the one in the cab, or the one outside. Outside it is the one that follows the
// train, or a fixed one by the track that stands in for it for a while.
#include <string>

#include "engine/core/Fields.h"
#include "engine/scene/Component.h"
#include "modules/Tracklet/train/TrackEvents.h"
#include "toolkit/visit/Visit.h"

namespace engine {
class Camera;
}

namespace Tracklet {

struct CameraType {
  static constexpr const char *FirstPerson = "1stPersonCamera", *ThirdPerson = "3rdPersonCamera",
                              *Fixed = "FixedCamera";
};

class CameraController final : public engine::Component {
 public:
  using Camera = engine::Ref<engine::Camera>;
  void OnCreate() override;
  void OnStart() override;
  void ChangeActiveCamera();
  void OnSetFixedCamera(Camera camera, bool forced);  // none: back to the one that follows

  static inline Camera FirstPersonCamera, ThirdPersonCamera, FixedCamera;
  static inline Toolkit::PerVisit<std::string> currentCameraType;

 private:
  void Announce(const std::string& type);
  Camera cameras_[2];  // the cab's, and the one outside
};

// Where the train passes it, the view outside goes to its camera, or back when it has none.
class CameraEventController final : public TrackEventController {
 public:
  void OnCreate() override;
  void OnFrame() override;
  void Arriving() override {}
  void Stopped() override {}
  void Departing() override;

 private:
  engine::Ref<engine::SceneObject> lookAtTarget_;
};

}  // namespace Tracklet
