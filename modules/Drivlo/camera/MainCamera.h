#pragma once
// Follows the car from above and behind, farther away and farther ahead the faster it drives. In the editor
// it looks almost straight down, as high as the child has pinched it and where it was pulled. It always stays
// over the world. There is a second view for driving, close behind the car, in which whatever stands between
// vanishes.
#include <vector>

#include "engine/core/Fields.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace engine {
class Camera;
class Renderer;
class Rigidbody3D;
}  // namespace engine

namespace Drivlo {

class CarSound;

struct QVCameraSettings {
  float fieldOfView = 0, velocityZoomMultiplier = 0.1f, maximumZoomLevel = 5,
        velocityShiftOffsetMultiplier = 0.45f;
  engine::Quaternion rotation;
  engine::Vector3 offset;
  float maximumVelocityShiftMagnitude = 32;

  QVCameraSettings() = default;
  QVCameraSettings(float fov, float vzm, float mzl, float vsom, const engine::Quaternion& r,
                   const engine::Vector3& o, float mvsm)
      : fieldOfView(fov),
        velocityZoomMultiplier(vzm),
        maximumZoomLevel(mzl),
        velocityShiftOffsetMultiplier(vsom),
        rotation(r),
        offset(o),
        maximumVelocityShiftMagnitude(mvsm) {}
};

class QVMainCamera final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnLateFrame() override;

  void CalculatePositionBounds();
  void EnterEditMode();
  void SwitchToEditCameraSettings();
  void SwitchToDrivingCamera(int which);  // 1 from above, 2 from behind
  void AdjustLoadedCar();
  void AddToPanOffset(const engine::Vector3& diff);
  void ignoreCarY() { useCarY = false; }
  void followCarY() { useCarY = true; }
  float GetFloat(const std::string& /*keyName*/, float defaultValue) const { return defaultValue; }

  engine::Ref<engine::SceneObject> follow;
  int chosenPOV = 1;
  float smoothing = 8, pinchLevel = 0.5f, pinchDelta = 0;
  float worldLeftEdge = -100000, worldRightEdge = 100000, worldTopEdge = -100000, worldBottomEdge = 100000;

 private:
  engine::Vector3 Clamped(engine::Vector3 place) const;
  engine::Vector3 CarVelocity() const;
  void MakeGuiObjectCam();
  void UpdateEasing();
  void CalculatePinchLevel();
  engine::Vector3 Target() const;
  void FollowFromAbove();
  void FitClippingPlanes();
  float NearestVisibleGroundPointDistance() const;
  void FitFieldOfView();
  void Chase();
  void HideWhatBlocks();
  void Hide(engine::SceneObject& object);

  QVCameraSettings normalCameraSettings, followCameraSettings, editorCameraSettings;
  const QVCameraSettings* currentCameraSettings = &normalCameraSettings;
  engine::Ref<engine::SceneObject> lefttEdgeMarker, rightEdgeMarker;  // they lie in opposite corners
  engine::Ref<CarSound> carSound;
  engine::Ref<engine::Camera> newGuiCam;
  std::vector<engine::Ref<engine::Renderer>> invisibles;
  engine::Vector3 panOffset, oldCameraDirection{0, 0, 1};

  float driveCameraSmoothing = 8, editTransitionSmoothing = 10, t = 1, minimumZoomLevel = 1;
  float pinchAdjustmentFactor = -0.002f, minPinchLevel = 0.5f, defaultEditorPinchLevel = 0.7f,
        maxPinchLevel = 1;
  float minLeftEdgeOffset = 19.4f, minRightEdgeOffset = 19.4f, minBottomEdgeOffset = -53.1f,
        minTopEdgeOffset = 102.2f;
  float minEditorLeftEdgeOffset = 19.4f, minEditorRightEdgeOffset = 19.4f, minEditorBottomEdgeOffset = 19.4f,
        minEditorTopEdgeOffset = 19.4f;
  float minPositionX = -1e7f, maxPositionX = 1e7f, minPositionZ = -1e7f, maxPositionZ = 1e7f;
  bool useCarY = true, firstFrame = true;
};

// Turns toward the car while that is near.
class QVLookAtParicleEffect final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_MaxDistance", MaxDistance); }
  void OnFrame() override;

 private:
  float MaxDistance = 75;
};

}  // namespace Drivlo
