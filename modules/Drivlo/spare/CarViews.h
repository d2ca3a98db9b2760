#pragma once
// Ways to look at a car, for tuning it at the desk.
#include <vector>

#include "engine/core/Fields.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace engine {
class Camera;
class RawImage;
}  // namespace engine

namespace Drivlo {

// Where the cameras of a car stand, and how far away they like to be.
class CarCameras final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  engine::Ref<engine::SceneObject> CameraDriverFront, CameraLookAtPoint;
  engine::Ref<engine::Camera> MirrorLeft, MirrorRight, MirrorRear;
  float viewDistance = 10, viewHeight = 3.5f, viewDamping = 3, viewMinDistance = 3.8f, viewMinHeight = 0;
};

class CameraScript : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_Target", target); }
  engine::Ref<engine::SceneObject> target;
};

// On a point of the car.
class CamFixTo final : public CameraScript {
 public:
  void OnLateFrame() override;
};

// Behind the way that the car moves.
class CamSmoothFollow final : public CameraScript {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnLateFrame() override;
  float distance = 10, height = 5, targetHeightRatio = 0.5f, heightDamping = 2, rotationDamping = 3,
        velocityDamping = 5;
  bool followVelocity = true, reset = true;

 private:
  void FollowVelocity(float seconds);
  engine::Vector3 lastPos_, currentVelocity_;
  float wantedRotationAngle_ = 0;
};

// Around the car, as the mouse is moved.
class CamMouseOrbit final : public CameraScript {
 public:
  void OnLateFrame() override;
  float distance = 10, distMinLimit = 3.8f, minHeight = 0;

 private:
  float yaw_ = 0, pitch_ = 20;
};

class CamSmoothLookAt final : public CameraScript {
 public:
  void OnLateFrame() override;
};

// Moved by keys.
class CamFreeView final : public CameraScript {
 public:
  void OnLateFrame() override;
};

// From one car to another.
class CamLookAtFromPos final : public CameraScript {
 public:
  void OnLateFrame() override;
  engine::Ref<engine::SceneObject> from;
  float distance = -10, height = 2;
};

// From above.
class CamMapFollow final : public CameraScript {
 public:
  void OnLateFrame() override;
};

// One of the six at a time, with mirrors for the driver.
class CameraControl final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void Next();
  void SwitchTo(int camera);
  void ToggleMap();

  engine::Ref<engine::SceneObject> Target, Target2;
  int DefaultCamera = 1;
  bool showMirrors = true, enableImageEffects = true;

 private:
  void Aim();
  void UseMirrors();
  void ShowMirror(const engine::Ref<engine::Camera>& mirror, const engine::Ref<engine::RawImage>& image,
                  bool shown);
  void UseImageEffects();

  static constexpr int kCameras = 6;
  engine::Ref<engine::Camera> MapCamera;
  engine::Ref<engine::RawImage> MirrorLeftTex, MirrorRightTex, MirrorRearTex;
  std::vector<engine::Ref<engine::Component>> ImageEffects;
  std::vector<engine::Ref<CameraScript>> cameraScript_;
  engine::Ref<engine::SceneObject> lastTarget_;
  engine::Ref<CarCameras> targetCams_;
  int currCamera_ = 0;
  bool lastShowMirrors_ = true, lastImageEffects_ = true;
};

}  // namespace Drivlo
