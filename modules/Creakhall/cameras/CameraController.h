#pragma once
// The cameras of rooms in which nobody walks. The finger pulls the view to the next or the previous place;
// the room shakes it when something bursts.
#include "engine/animation/Curve.h"
#include "engine/render/Camera.h"
#include "toolkit/loop/MasterBehaviour.h"
#include "toolkit/touch/STTouchProxy.h"

namespace Creakhall {

class CameraController : public Toolkit::MasterBehaviour {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override {
    f("mainCamera", mainCamera), f("targetTransform", targetTransform);
  }
  void Init() override;

  // The angle is a frame's, in degrees. A new shake takes the place of one that runs.
  virtual void ScreenShake(float duration, float maxDeltaAnglePerFrame, float radius);
  virtual void StopScreenShake();
  virtual void AnimateImpact(const Vector3& /*direction*/) {}
  virtual void Next() {}
  virtual void Previous() {}
  virtual Vector3 PlaceOf(int /*targetID*/) const { return {}; }
  virtual int GetCameraStartTargetID() const { return 0; }
  virtual int GetCameraTargetID() const { return 0; }
  virtual int GetCameraCurrentID() const { return 0; }
  bool CameraTimeIsOne() const { return activeCameraTarget_.time == 1; }  // it has arrived
  bool IsScreenShaking() const { return shake_.Running(); }

 protected:
  struct ActiveCameraTarget {
    engine::Ref<engine::SceneObject> transform;  // what is moved
    Vector3 targetPosition;                      // where it is without the shake
    float time = 1;                              // 0..1 between two places
  };
  engine::Ref<engine::Camera> mainCamera;
  ActiveCameraTarget activeCameraTarget_;

 private:
  engine::Routine DoScreenShake(float duration, float intensity, float radius);
  engine::Ref<engine::SceneObject> targetTransform;  // none: its own object
  engine::Routine shake_;
};

class CameraTargetController : public CameraController {
 public:
  enum class CameraDirection { Horizontal, Vertical };
  struct CameraTarget {
    engine::Ref<engine::SceneObject> transform;  // a marker
    float fieldOfView = 60;
    Vector3 targetPosition;
    engine::Quaternion targetRotation;
    void Fields(engine::FieldVisitor& f) { f("transform", transform), f("fieldOfView", fieldOfView); }
  };
  void Fields(engine::FieldVisitor& f) override;
  void OnEnable() override;
  void OnDisable() override;
  void Init() override;
  void Tick() override;

  void AnimateImpact(const Vector3& direction) override;
  void Next() override;
  void Previous() override;
  void DoTutorialPan();
  Vector3 PlaceOf(int targetID) const override {
    return targets.at(static_cast<size_t>(targetID)).targetPosition;
  }
  int GetCameraStartTargetID() const override { return targetStartIndex; }
  int GetCameraTargetID() const override { return isPanning_ ? startPanningIndex : currentTargetIndex_; }
  int GetCameraCurrentID() const override;

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  void EndDrag();
  void GoTo(int index);
  void RunStartPanning();
  void InterpolateToTarget();

  std::vector<CameraTarget> targets;
  int targetStartIndex = 0;
  CameraDirection cameraDirection = CameraDirection::Horizontal;
  bool hasInvertedControls = false, hasInvertedNextPrevious = false;
  float offsetToSwitch = 0.2f, magnitudeToSwitch = 0.05f, moveTime = 0.5f;  // shares of the screen; seconds
  engine::Curve moveTimeCurve = engine::Curve::Ease(0, 1), cameraDragCurve = engine::Curve::Linear(1, 0.3f),
                cameraFovCurve = engine::Curve::Ease(0, 1);
  // When the room opens, the view comes from the other place.
  bool doStartPanning = false, useStartPanningWaitTimer = false;
  int startPanningIndex = 0;
  float startPanningWaitTimer = 1, previousStartingFOV = -1;
  engine::Curve startPanningTimeCurve, tutorialPanCurve = engine::Curve::Ease(0, 1);
  float tutorialPanTimeDuration = 1.5f;

  engine::Ref<Toolkit::STTouch> touch_;
  float touchInitPos_ = 0, touchMagnitude_ = 0, cameraOffset_ = 0, startPanningAnimationTime_ = 0;
  int currentTargetIndex_ = 0, previousTargetIndex_ = 0;
  int coveredFrames_ = 3;  // the first ones, which nobody sees
  bool isPanning_ = false, isDoingTutorialPan_ = false;
  Vector3 screenShakeOffset_;
};

}  // namespace Creakhall
