#pragma once
// The view and who draws what. It zooms towards a place and comes from one, while the stations slide below.
#include "engine/render/Camera.h"
#include "toolkit/loop/MasterBehaviour.h"
#include "toolkit/motion/Curves.h"

namespace Rollmira {

class CameraManager : public Toolkit::MasterBehaviour {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void Tick() override;

  // Offsets are ways in the world. Without `resetAnimationTime` the zoom that runs goes on to the new ends.
  void ZoomTo(const Vector3& offset, bool zoomIn, bool resetAnimationTime);
  void ZoomFrom(const Vector3& offset, bool zoomIn, bool resetAnimationTime);
  void ResetCameraPosition();
  bool IsAnimating() const { return animationTime_ >= 0; }
  const engine::Camera& GetCamera(int layer) const;  // who draws that layer now
  void SetPhotoCamera(engine::Ref<engine::Camera> camera) { currentPhotoCamera_ = std::move(camera); }

  engine::Ref<engine::Camera> mainCamera, trayCamera, trayBackgroundCamera;

 private:
  void AnimateZoom(const Vector3& start, const Vector3& end, bool zoomIn, bool resetAnimationTime);
  Vector3 Local(const Vector3& offset) const;
  engine::Ref<engine::Camera> currentPhotoCamera_;
  engine::Ref<engine::SceneObject> zoomPivot_;
  const Toolkit::Vector3AnimationCurve* animationCurve_ = nullptr;
  float animationTime_ = -1;
  Vector3 start_, end_, restPosition_;
  engine::Quaternion restRotation_;
};

}  // namespace Rollmira
