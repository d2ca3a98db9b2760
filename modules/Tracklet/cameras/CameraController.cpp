/*
 * Switches between two slots, the cab's camera and the one outside, and posts the type of the new
 * view. The outside slot holds the following camera or a fixed one by the track, so it can be
 * swapped while the cab is shown without changing the picture.
 */
#include "modules/Tracklet/cameras/CameraController.h"

#include "engine/render/Camera.h"
#include "modules/Tracklet/game/Messenger.h"
#include "modules/Tracklet/game/Utils.h"

using namespace engine;

namespace Tracklet {

void CameraController::OnCreate() {
  FirstPersonCamera = cameras_[0] =
      Utils::Find("/Train/locomotive_joint/Cockpit/1stPersonCameraGrp/1stPersonCamera")
          ->Get<engine::Camera>();
  ThirdPersonCamera = cameras_[1] = Utils::Find("/3rdPersonCamera")->Get<engine::Camera>();
  // A static outlives the scene, so a camera left from an earlier ride is dropped here.
  FixedCamera = nullptr;
  // ChangeActiveCamera announces the tag, so it must be the type that listeners compare with.
  cameras_[0]->Owner().SetTag(CameraType::FirstPerson);
  Messenger<>::addListener(MessageType::ChangeActiveCamera, {this, &CameraController::ChangeActiveCamera});
  Messenger<Camera, bool>::addListener(MessageType::SetFixedCamera,
                                       {this, &CameraController::OnSetFixedCamera});
}

// The scene begins with the cab's camera on, so that this shows the train from outside.
void CameraController::OnStart() {
  Messenger<bool>::postMessage(MessageType::ShowCameraButton, true);
  ChangeActiveCamera();
}

void CameraController::Announce(const std::string& type) {
  // Stored first, so that listeners who look here find the new view.
  currentCameraType = type;
  Messenger<std::string>::postMessage(MessageType::OnActiveCameraChanged, type);
}

void CameraController::ChangeActiveCamera() {
  bool toOutside = cameras_[0]->Enabled();
  cameras_[0]->SetEnabled(!toOutside);
  cameras_[1]->SetEnabled(toOutside);
  // The bool is the slot: true picks 1, outside.
  Announce(cameras_[toOutside]->Owner().Tag());
}

void CameraController::OnSetFixedCamera(Camera camera, bool forced) {
  if (!camera) {
    // While the cab is shown both are off: the slot is reset, and nothing is announced.
    bool showsFixed = cameras_[1]->Enabled() && !ThirdPersonCamera->Enabled();
    if (showsFixed) {
      ThirdPersonCamera->SetEnabled(true);
      cameras_[1]->SetEnabled(false);
    }
    cameras_[1] = ThirdPersonCamera;
    FixedCamera = nullptr;
    if (showsFixed) Announce(CameraType::ThirdPerson);
    return;
  }
  Camera before = cameras_[1];
  bool changesView = forced || ThirdPersonCamera->Enabled();
  // A fixed camera that takes over from another shows without an announcement, as the type stays
  // the same. From the cab, unforced, it only waits in the slot, switched off.
  bool shows = changesView || (before->Enabled() && before == FixedCamera);
  if (!(before == camera)) before->SetEnabled(false);
  if (changesView) {
    FirstPersonCamera->SetEnabled(false);
    ThirdPersonCamera->SetEnabled(false);
  }
  camera->SetEnabled(shows);
  camera->Owner().SetTag(CameraType::Fixed);
  FixedCamera = cameras_[1] = camera;
  if (changesView) Announce(CameraType::Fixed);
}

// --- Where it changes by itself

void CameraEventController::OnCreate() { lookAtTarget_ = Utils::Find("3rdPersonCameraTarget"); }
void CameraEventController::OnFrame() {
  if (lookAtTarget_ && Get<Camera>()) Owner().LookAt(lookAtTarget_->Position());
}
void CameraEventController::Departing() {
  Ref<Camera> camera = Get<Camera>();
  Messenger<bool>::postMessage(MessageType::ShowSpeedLever, static_cast<bool>(camera));
  // An object without a camera sends none, which brings back the following camera; it isn't
  // forced, so the cab's view stays.
  Messenger<Ref<Camera>, bool>::postMessage(MessageType::SetFixedCamera, camera, false);
}

}  // namespace Tracklet
