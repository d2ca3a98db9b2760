#pragma once
// Follows the car from above and behind, farther away and farther ahead the faster it drives. In the editor
// it looks almost straight down, as high as the child has pinched it and where it was pulled. It always stays
// over the world. There is a second view for driving, close behind the car, in which whatever stands between
// fades.
#include "engine/core/Fields.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "modules/Drivlo/cameras/ClearView.h"

namespace engine {
class Camera;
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
  void ignoreCarY() { useCarY_ = false; }
  void followCarY() { useCarY_ = true; }
  float GetFloat(const std::string& /*keyName*/, float defaultValue) const { return defaultValue; }

  engine::Ref<engine::SceneObject> follow;
  int chosenPOV = 1;
  float smoothing = 8, pinchLevel = 0.5f, pinchDelta = 0;
  float worldLeftEdge = -100000, worldRightEdge = 100000, worldTopEdge = -100000, worldBottomEdge = 100000;

 private:
  engine::Vector3 Clamped(engine::Vector3 place, float zoom) const;
  void SeeAll();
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

  QVCameraSettings normalCameraSettings_, followCameraSettings_, editorCameraSettings_;
  const QVCameraSettings* currentCameraSettings_ = &normalCameraSettings_;
  engine::Ref<engine::SceneObject> lefttEdgeMarker, rightEdgeMarker;  // they lie in opposite corners
  engine::Ref<CarSound> carSound_;
  engine::Ref<engine::Camera> newGuiCam_;
  ClearView clearView_;
  engine::Vector3 panOffset_, oldCameraDirection_{0, 0, 1};

  float driveCameraSmoothing_ = 8, editTransitionSmoothing_ = 10, t_ = 1, minimumZoomLevel = 1;
  float pinchAdjustmentFactor_ = -0.002f, minPinchLevel_ = 0.5f, defaultEditorPinchLevel_ = 0.7f,
        maxPinchLevel_ = 1;
  float minLeftEdgeOffset = 19.4f, minRightEdgeOffset = 19.4f, minBottomEdgeOffset = -53.1f,
        minTopEdgeOffset = 102.2f;
  float minEditorLeftEdgeOffset_ = 19.4f, minEditorRightEdgeOffset_ = 19.4f,
        minEditorBottomEdgeOffset_ = 19.4f, minEditorTopEdgeOffset_ = 19.4f;
  float minPositionX_ = -1e7f, maxPositionX_ = 1e7f, minPositionZ_ = -1e7f, maxPositionZ_ = 1e7f;
  bool useCarY_ = true, firstFrame_ = true;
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
