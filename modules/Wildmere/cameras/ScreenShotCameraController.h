#pragma once
// Takes square photos of what another camera sees, a little closer, and puts them into the album.
#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "toolkit/device/DeviceLockFilter.h"
#include "toolkit/registry/SingleBehaviour.h"

namespace Wildmere {

class ScreenShotCameraController final : public Toolkit::SingleBehaviour<ScreenShotCameraController> {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void TakeScreenShot(const engine::Ref<engine::SceneObject>& target);  // none: what is ahead
  engine::Ref<engine::Texture> LastScreenShot;

 private:
  engine::Routine Capture(engine::Ref<engine::SceneObject> target);
  void CopyView() const;
  void Focus(const engine::Ref<engine::SceneObject>& target) const;
  void StampLogo() const;
  engine::Ref<engine::Camera> CopyCamera;
  engine::Ref<engine::Material> BlitMaterial;  // sharp in the focus only
  engine::Ref<engine::SceneObject> dofTarget;  // the focus
  float RealFocalPoint = 5.6f;
  engine::Ref<Toolkit::DeviceLockFilter> HighresPhoto;
  engine::Ref<engine::Texture> logo_;
  int size_ = 0;  // of a photo's side
};

}  // namespace Wildmere
