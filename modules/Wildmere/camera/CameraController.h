#pragma once
// Which of the two cameras looks at the land, and the ways between them: home, overview, ground.
#include "engine/render/Camera.h"
#include "toolkit/registry/SingleBehaviour.h"

namespace engine {
class Graphic;
}

namespace Wildmere {

// Who gets touches first.
struct TouchPriority {
  static constexpr int TOOL = 0, CAMERA = 1, GUI = 3;
};

class CameraController final : public Toolkit::SingleBehaviour<CameraController> {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnStart() override;
  void OnLateFrame() override;
  engine::Camera& MainCamera() const { return *mainCamera_; }

  void SwitchToZoomView(const engine::Vector3& at);
  void SwtichToOverView();
  void SwitchToHomeFromOverview();  // and out of the module
  bool IsSwitching() const { return currentlySwitching_; }
  void BlockInput();  // for a second

 private:
  void SetMainCamera(const engine::Ref<engine::Camera>& camera);
  engine::Routine Open();
  engine::Routine GoToZoomView(engine::Vector3 at);
  engine::Routine GoToOverView();
  engine::Routine GoHome();
  engine::Ref<engine::Camera> m_OverviewCamera, m_ZoomviewCamera, mainCamera_;
  engine::Ref<engine::Graphic> m_Cover;  // over the whole screen
  engine::Ref<engine::SceneObject> m_Sky;
  bool currentlySwitching_ = false;
};

}  // namespace Wildmere
