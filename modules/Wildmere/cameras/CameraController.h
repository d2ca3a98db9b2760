#pragma once
// Which of the two cameras looks at the land, and the ways between home, the overview and the ground.
#include "modules/Wildmere/cameras/CameraFade.h"
#include "modules/Wildmere/cameras/IMainCameraController.h"
#include "toolkit/registry/SingleBehaviour.h"

namespace Wildmere {

class OverViewCameraController;
class ZoomViewCameraController;

// Who gets touches first: the highest.
struct TouchPriority {
  static constexpr int TOOL = 0, CAMERA = 1, CAMERA_ROTATION = 2, GUI = 3;
};

class CameraController final : public Toolkit::SingleBehaviour<CameraController> {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;

  engine::Camera& MainCamera() const { return mainCamera_->GetCamera(); }
  CullableCamera& MainCullableCamera() const { return mainCamera_->GetCullableCamera(); }
  void SetMainCamera(IMainCameraController& camera);
  IMainCameraController& OverviewCamera() const;
  IMainCameraController& ZoomviewCamera() const;
  CameraFade& Fade();

  // They say whether it begins; not while the view changes already.
  bool SwitchToZoomView(const Vector3& mapPos);
  bool SwtichToOverView();
  void SwitchToOverviewFromHome() { StartRoutine(SwitchToOverviewFromHomeCR()); }
  void SwitchToHomeFromOverview() { StartRoutine(SwitchToHomeFromOverviewCR()); }  // and out of the toy
  void BlockInput();                                                               // for a second

 private:
  engine::Routine Open();
  engine::Routine SwitchToOverviewFromHomeCR();
  engine::Routine SwitchToZoomViewCR(Vector3 mapPos);
  engine::Routine SwtichToOverViewCR();
  engine::Routine SwitchToHomeFromOverviewCR();
  static engine::Routine BlockInputCR();
  engine::Ref<OverViewCameraController> overviewCamera;
  engine::Ref<ZoomViewCameraController> zoomviewCamera;
  engine::Ref<engine::Camera> guiCamera;
  engine::Ref<CameraFade> camFade_;
  IMainCameraController* mainCamera_ = nullptr;
  bool currentlySwitching_ = false;
};

}  // namespace Wildmere
