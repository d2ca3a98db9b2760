/*
 * Holds the view as two pairs of points, the aim and the camera's place, each with a sliding value
 * and a goal. Callers place it with ResetAt, and between EnableCamera and DisableCamera it
 * receives touches. Flights and Lock share one flag that stops both dragging and following.
 */
#pragma once
// Looks at the land from near the ground. One finger pulls it along, and it follows an animal that was
// tapped.
#include "engine/animation/Curve.h"
#include "modules/Wildmere/cameras/IMainCameraController.h"
#include "toolkit/registry/SingleBehaviour.h"
#include "toolkit/touch/RoradeVoriz.h"

namespace Wildmere {

class AnimalGameObject;
class CameraRotation;

class ZoomViewCameraController final : public Toolkit::SingleBehaviour<ZoomViewCameraController>,
                                       public IMainCameraController {
 public:
  using Vector2 = engine::Vector2;
  using Vector3 = engine::Vector3;
  using Quaternion = engine::Quaternion;
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override { Start(); }
  void OnFrame() override;

  // The camera and its CullableCamera have to sit on this same object, since both getters
  // dereference what they find.
  engine::Camera& GetCamera() const override { return *Get<engine::Camera>(); }
  CullableCamera& GetCullableCamera() const override { return *Get<CullableCamera>(); }
  engine::SceneObject& GetTrans() const override { return Owner(); }
  void EnableCamera() override;
  void DisableCamera() override;

  void ResetAt(const Vector3& mapPos);
  void StartZoomInCutscene();
  void StartZoomOutCutscene();
  void TargetAnimal(const AnimalGameObject& animal);  // not when it is far away
  // Null while nothing is followed.
  const engine::Ref<engine::SceneObject>& GetTarget() const { return followTransform_; }
  // No finger moves it.
  void Lock() { cutsceneFlag_ = true; }
  // Also frees the camera after a flight out, as the flag is the same.
  void Unlock() { cutsceneFlag_ = false; }

 private:
  void Start();
  void OnTouch(const Toolkit::TouchList& touches);
  void CheckTouchPress(Toolkit::STTouch& finger, bool isRelease);
  void Drag();
  void Follow();
  void LookThrough();
  Vector3 PositionAround(const Vector3& at, float distance, float angle) const;
  void Place();
  void Show(const Vector3& position, const Quaternion& rotation, float fieldOfView);
  engine::Routine ZoomCutscene(float duration);
  engine::Routine ZoomInCutscene(float duration);

  // Angle is a slope, not degrees: it is added to the height of the view direction and then
  // multiplied by the distance.
  float Dist = 50, Angle = 1, AimSpeed = 10, PosSpeed = 10;
  float ScrollFactor = 0.8f;  // of the land, for each pixel
  // FollowDist is the least distance to a followed animal; it grows for those wider than 2.
  float MinCamGroundDist = 4, FollowDist = 2, FollowAngle = 1;
  uint32_t AnimalLayer = 1, FoodLayer = 1;
  float CutsceneDist = 100, CutsceneAngle = 1, CutsceneFov = 10, CutsceneInDist = 30, CutsceneInAngle = 1;
  engine::Curve CutsceneDistCurve = engine::Curve::Ease(0, 1), CutsceneAimCurve = engine::Curve::Ease(0, 1),
                CutsceneFovCurve = engine::Curve::Ease(0, 1), CutsceneInCurve = engine::Curve::Ease(0, 1);
  engine::Ref<CameraRotation> camRot;
  engine::Ref<engine::SceneObject> followTransform_;
  // The finger that drags, or null. While it is set, other fingers cannot take over.
  engine::Ref<Toolkit::STTouch> touch_;
  // aim_ and camPos_ are what is shown; the other two are the goals they slide to.
  Vector3 aim_, targetAim_, camPos_, targetCamPos_;
  Vector2 firstTouchPos_, lastTouchPos_;  // the last one is zero before there is one
  // followWidth_ is the largest side of the animal's bounds. Start replaces orgFov_ by the
  // camera's own value.
  float followOffset_ = 0, followWidth_ = 0, orgFov_ = 60;
  // currentTouchMoved_ tells a drag from a tap when the finger ends.
  bool started_ = false, cutsceneFlag_ = false, currentTouchMoved_ = false;
};

}  // namespace Wildmere
