/*
 * Holds the overview camera's settings and the state that its free view and its flights share.
 * EnableCamera prepares that state if need be and switches the object on; after that either a
 * flight or OnFrame sets the camera. Flights write straight to the camera, while the free view
 * goes through the aim and the offset kept here.
 */
#pragma once
// Sees the whole land from above, and comes closer where the magnifying glass is.
#include "engine/animation/Curve.h"
#include "modules/Wildmere/cameras/IMainCameraController.h"
#include "toolkit/registry/SingleBehaviour.h"

namespace Wildmere {

class CameraRotation;
class SkyboxRender;

class OverViewCameraController final : public Toolkit::SingleBehaviour<OverViewCameraController>,
                                       public IMainCameraController {
 public:
  using Vector2 = engine::Vector2;
  using Vector3 = engine::Vector3;
  using Quaternion = engine::Quaternion;
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override { Start(); }
  void OnFrame() override;

  engine::Camera& GetCamera() const override { return *Get<engine::Camera>(); }
  CullableCamera& GetCullableCamera() const override { return *Get<CullableCamera>(); }
  engine::SceneObject& GetTrans() const override { return Owner(); }
  void EnableCamera() override;
  void DisableCamera() override { Owner().SetActive(false); }

  void ZoomAndAimAt(const Vector3& position);  // in every frame; zero: where it was
  void GotoOverView();
  void GotoHome();
  void ResetToHomeScreen();  // high up in the sky
  void Reset();              // near the ground, backing out
  void StartZoomCutscene(const Vector3& mapPos, float duration);
  // Counts down by the frame time, below zero too, and stands still during a flight.
  float ZoomTimer = 0;  // since it last moved freely
  bool Zooming = false;

 private:
  // A flight blends from this fixed copy, not from the current values, so that its curves alone
  // set the pace.
  struct Pose {
    Vector3 position;
    Quaternion rotation;
    float fieldOfView, sky;
  };
  void Start();
  void CalculateAimAndPos();
  void Place();
  Pose Now() const;
  void Show(const Vector3& position, const Quaternion& rotation, float fieldOfView);
  engine::Routine GotoOverViewCutScene();
  engine::Routine GotoHomeCutScene();
  engine::Routine ZoomCutscene(Vector3 mapPos, float duration);

  // Dist changes while running: it eases between MagnifierZoomDist and MagnifierZoomOutDist, which
  // Start takes from the scene's Dist. Angle is height per unit of ground distance, so 1 means 45
  // degrees.
  float Dist = 50, MagnifierZoomDist = 40, MagnifierZoomSpeed = 15, MagnifierZoomPanning = 0.25f,
        MagnifierZoomOutDist = 50, CenterDist = 5, Angle = 1, AimSpeed = 8, PosSpeed = 10;
  engine::Curve CutsceneAimCurve = engine::Curve::Ease(0, 1), CutsceneDistCurve = engine::Curve::Ease(0, 1),
                CutsceneFovCurve = engine::Curve::Ease(0, 1), HomeInCurve = engine::Curve::Ease(0, 1),
                HomeInRotCurve = engine::Curve::Ease(0, 1), HomeOutCurve = engine::Curve::Ease(0, 1),
                HomeOutRotCurve = engine::Curve::Ease(0, 1);
  float CutsceneDist = 12, CutsceneAngle = 0.6f, CutsceneFov = 40;
  float ORG_FOV = 54, HomeY = 800, HomeTilt = 13, HomeSkyOffset = 30, skyboxOrgOffset_ = 0;
  engine::Ref<CameraRotation> camRot;
  engine::Ref<SkyboxRender> skybox_;
  // The aims are places in the world; camPos_ and targetCamPos_ are offsets from them.
  Vector3 aim_, targetAim_, camPos_, targetCamPos_, aimPosition_;
  bool cutsceneFlag_ = false, started_ = false, magnifying_ = false;
};

}  // namespace Wildmere
