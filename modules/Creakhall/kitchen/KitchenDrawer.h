#pragma once
// What the kitchen's furniture does: drawers that hang by a corner, and lights that tell the floor.
#include "engine/physics3d/Collider3D.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "modules/Creakhall/cameras/CameraController.h"
#include "modules/Creakhall/sounds/AudioManager.h"

namespace Creakhall {

// A tap or a swipe swings it; a slow finger turns it, and leaves it there.
class KitchenDrawer : public Toolkit::MasterBehaviour {
 public:
  using STTouch = Toolkit::STTouch;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  virtual void OnTouchStart(STTouch& touch) { touchStartPosition_ = TouchToPosition(touch); }
  virtual void OnTouchUpdate(STTouch& touch);
  virtual void OnTouchEnd(STTouch& touch);
  virtual void Toggle();
  virtual bool IsInterestedInTouchRay(const engine::Ray& ray) const;
  virtual engine::Vector3 TouchToPosition(const STTouch& touch) const;

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  void Turn(float degrees);
  engine::Ref<engine::Collider3D> touchCollider;
  engine::Ref<engine::SceneObject> animationPivot;
  engine::Curve openCurve{"0:0 0.25:-34 0.5:-24 0.8:-28"}, closeCurve{"0:-28 0.25:5 0.45:-3 0.7:0"},
      touchDistanceToAngleCurve{"-3:-40 0:0 3:20"};
  engine::Ref<Toolkit::SAEffect> soundEffect;

  engine::Ref<STTouch> touch_;
  engine::Quaternion closeRotation_;
  engine::Vector3 touchStartPosition_;
  const engine::Curve* animationCurve_ = nullptr;  // of the swing that runs
  float rotationAnimationTime_ = -1;
  bool isOpen_ = false;
};

// A light for each place of the camera. While it travels, its goal blinks and the view bobs like a lift.
class KitchenFloorIndicator : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;

 private:
  engine::Ref<CameraTargetController> targetController;
  engine::Ref<engine::Camera> mainCamera;  // none: this one doesn't move it
  engine::Ref<engine::Material> selectedFloorMaterial, unselectedFloorMaterial;
  engine::Curve upAndDownCurve{"0:0 0.15:0.05 0.45:-0.05 0.6:0 loop"};
  std::vector<engine::Ref<engine::Renderer>> buttons_;
  engine::Vector3 originalCameraPosition_;
  float cameraShakeOffset_ = 0;
};

}  // namespace Creakhall
