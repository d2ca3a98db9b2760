#pragma once
// The camera circles a point that glides after the selected machine.
#include "engine/core/Fields.h"
#include "engine/scene/Component.h"

namespace Gizmoro {

class MoveToTargetPosition : public engine::Component {
 public:
  void OnLateFrame() override;
  engine::Ref<engine::SceneObject> target;
  bool isKindOfStill = true;  // has caught up
};

class CameraController : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnLateFrame() override;
  void BeginHere();  // goes on from where the camera stands
  void Orbit(engine::Vector2 pixels);
  void Zoom(float pixels);  // above 0 while the fingers spread
  engine::Vector3 GetHeightOffsettedPosition(const engine::Vector3& p) const {
    return {p.x, (p.y + 2) / 2, p.z};
  }

  engine::Ref<MoveToTargetPosition> target;
  float initialDistance = 10, minDistance = 4, maxDistance = 32;
  bool clampYawAngle = false, clampPitchAngle = true, allowPinchZoom = true, smoothMotion = true;
  float minYaw = 0, maxYaw = 0, minPitch = 7, maxPitch = 80;

 private:
  float Yaw(float wanted) const;
  float Pitch(float wanted) const;
  void Place();
  float yawSensitivity = 12, pitchSensitivity = 12, pinchZoomSensitivity = 0.03f, smoothZoomSpeed = 3,
        smoothOrbitSpeed = 4;
  float distance_ = 10, yaw_ = 0, pitch_ = 0, idealDistance_ = 10, idealYaw_ = 0, idealPitch_ = 0;
};

// Remembers from where the machine is looked at.
class CameraOffsetCalculator : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("cameraTarget", cameraTarget); }
  void OnFrame() override;
  const engine::Vector3& GetOffset() const { return lastFoundOffset_; }

 private:
  engine::Ref<MoveToTargetPosition> cameraTarget;
  engine::Vector3 lastFoundOffset_{0, 7, 7};
};

}  // namespace Gizmoro
