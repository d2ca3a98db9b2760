#pragma once
// Who takes the photos, and what stands behind the plate.
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/render/Sprite.h"
#include "toolkit/loop/MasterBehaviour.h"

namespace Rollmira {

class PhotoCamera : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("camera", camera_); }
  const engine::Ref<engine::Camera>& GetCamera() const { return camera_; }

 private:
  engine::Ref<engine::Camera> camera_;
};

// Looks at what lies on the plate, from farther away when that is much.
class DynamicPhotoCamera final : public PhotoCamera {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override { initPosition_ = Owner().LocalPosition(); }
  void SetCameraFraming(const engine::Bounds& renderBounds);

 private:
  bool lookAtBoundsCenter = true, moveBackOnOutsideFraming = true;
  float moveBackAmount = 1, maxMoveBackAmount = 2;
  engine::Vector3 initPosition_;
};

// Another one for each photo, in an order that is new in each visit.
class BackdropImage final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void NextBackdrop();
  void Enable(bool enable) { picture->Owner().SetActive(enable); }
  void UpdateTransform();
  void CastShadow(engine::Camera& camera);  // of all that this one sees

 private:
  std::vector<engine::Ref<engine::Sprite>> backdropTextures;
  engine::Ref<engine::SpriteRenderer> picture, dropShadow;
  engine::Ref<engine::SceneObject> followTransform;
  float followDepthOffset = 1.8f;
  size_t currentBackdropIndex_ = 0;
};

}  // namespace Rollmira
