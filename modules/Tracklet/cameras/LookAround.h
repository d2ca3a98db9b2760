#pragma once
// A camera that stays where it is and turns its head as a finger pulls; let go, it looks ahead again. The one
// in the cab sits in the train; those by the track are turned after the train by others, and look away from
// there.
#include "engine/core/Fields.h"
#include "engine/scene/Component.h"
#include "modules/Tracklet/touch/TouchManager.h"

namespace Tracklet {

class LookAround : public engine::Component, public TouchHandler {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnLateFrame() override;

  float Yaw() const { return yaw_; }
  float Pitch() const { return pitch_; }
  void SetIdealYaw(float degrees) {
    idealYaw_ = clampYawAngle ? engine::Clamp(degrees, minYaw, maxYaw) : degrees;
  }
  void SetIdealPitch(float degrees) {
    idealPitch_ = clampPitchAngle ? engine::Clamp(degrees, minPitch, maxPitch) : degrees;
  }
  void SetIdealDistance(float units) { idealDistance_ = engine::Clamp(units, minDistance, maxDistance); }
  float Distance() const { return distance; }  // follows pinches, for whoever wants it; nothing is seen of it
  void ResetOrientationWithDelay(float seconds) {
    CallAfter(seconds, [this] { ResetOrientation(); });
  }
  void ResetOrientation() {
    SetIdealYaw(0);
    SetIdealPitch(0);
  }
  bool IsActive = false;

 protected:
  LookAround(const char* type) : type_(type) {}
  virtual engine::Quaternion Ahead() = 0;  // in the space above
  virtual bool Takes() const { return true; }
  virtual float PixelSize() const;  // as the finger counts it

  float ReturnToOriginTweenTime = 3, yawSensitivity = 5, pitchSensitivity = 5, smoothOrbitSpeed = 10;
  float pinchZoomSensitivity = 2, minDistance = 1, maxDistance = 20, smoothZoomSpeed = 3;
  bool clampYawAngle = true, clampPitchAngle = true, smoothMotion = true, allowPinchZoom = true;
  float minYaw = -100, maxYaw = 100, minPitch = -20, maxPitch = 20;

 private:
  void OnActiveCameraChanged(std::string type);
  bool OnFingerDragBegin(int finger, Vector2 position, Vector2 start) override;
  bool OnFingerDragMove(int finger, Vector2 position, Vector2 delta) override;
  bool OnFingerDragEnd(int finger, Vector2 position) override;
  bool OnPinchMove(Vector2 first, Vector2 second, float delta) override;

  const char* type_;
  float distance = 10, idealDistance_ = 10;
  float yaw_ = 0, pitch_ = 0, idealYaw_ = 0, idealPitch_ = 0;
  int activeFingerIndex_ = -1;
};

class FirstPersonCamera final : public LookAround {
 public:
  FirstPersonCamera();
  void OnStart() override { ahead_ = Owner().LocalRotation(); }

 private:
  engine::Quaternion Ahead() override { return ahead_; }
  engine::Quaternion ahead_;
};

class StationCamera final : public LookAround {
 public:
  StationCamera();

 private:
  engine::Quaternion Ahead() override { return Owner().LocalRotation(); }
  bool Takes() const override;  // the one that is shown, of all by the track
  float PixelSize() const override { return 1; }
};

}  // namespace Tracklet
