/*
 * Holds each of yaw, pitch and distance twice, as an ideal and as the value in use. The setters
 * change the ideals, and the getters tell the values in use, which catch up over the following
 * frames. A caller who sets and reads at once therefore still gets the old value.
 */
#pragma once
// Swings round the train, follows it and turns with it. Begins with a wide sweep. What stands in between
// brings it nearer.
#include "engine/core/Fields.h"
#include "engine/scene/Component.h"
#include "modules/Tracklet/touch/TouchManager.h"

namespace Tracklet {

class ThirdPersonCamera final : public engine::Component, public TouchHandler {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnStart() override;
  void OnLateFrame() override;
  void abortIntro();

  float Distance() const { return distance; }
  float Yaw() const { return yaw_; }
  float Pitch() const { return pitch_; }
  // Limits the ideal alone: a wall close behind the target can bring the distance in use below
  // minDistance.
  void SetIdealDistance(float units) { idealDistance_ = engine::Clamp(units, minDistance, maxDistance); }
  void SetIdealPitch(float degrees) {
    idealPitch_ = clampPitchAngle ? engine::Clamp(degrees, minPitch, maxPitch) : degrees;
  }
  // Neither limited nor wrapped at 360. Going from 359 to 361 is a move of 2 degrees, whereas a
  // wrapped 1 would send the camera back through 358.
  void SetIdealYaw(float degrees) { idealYaw_ = degrees; }
  void ToggleCamera();
  bool IsActive = false;

 private:
  void OnActiveCameraChanged(std::string type);
  void cameraIntro(float share);
  void TurnWithTrain();
  bool KeepClear();  // whether something brought it nearer
  bool OnFingerDragBegin(int finger, Vector2 position, Vector2 start) override;
  bool OnFingerDragMove(int finger, Vector2 position, Vector2 delta) override;
  bool OnFingerDragEnd(int finger, Vector2 position) override;
  bool OnPinchMove(Vector2 first, Vector2 second, float delta) override;
  bool OnTap(Vector2 position) override;

  // The target comes through Fields; OnCreate looks up the other two.
  engine::Ref<engine::SceneObject> target, train_, locomotive_;
  float initialDistance = 10, minDistance = 15, maxDistance = 40, yawSensitivity = 80, pitchSensitivity = 80;
  float minPitch = -20, maxPitch = 80, pinchZoomSensitivity = 2;
  float smoothZoomSpeed_ = 3, smoothOrbitSpeed_ = 4, smoothFollowSpeed = 4;
  float collisionAvoidanceSpeed_ = 10, bumperSize_ = 1, cameraRayLength_ = 5;
  uint32_t AntiCollisionLayerNumber = 512;
  float distance = 10, yaw_ = 0, pitch_ = 0, idealDistance_ = 15, idealYaw_ = 0, idealPitch_ = 0;
  float lastTrainYaw_ = 0;
  // -1 while no finger drags; moves and ends of other fingers are refused.
  int activeFingerIndex_ = -1;
  bool clampPitchAngle = true, allowPinchZoom = true, smoothMotion = true, smoothFollow = true;
  // Kept from frame to frame, as KeepClear can't always tell from its two rays alone.
  bool isColliding_ = false;
};

}  // namespace Tracklet
