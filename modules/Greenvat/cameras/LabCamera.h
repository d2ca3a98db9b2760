#pragma once
// The view of a large room: it follows somebody, is pushed along by a finger, glides on, gives way a little
// at the room's edges, and shakes. Its place is the middle of what is seen at the depth where plants live.
#include "engine/animation/Curve.h"
#include "engine/render/Camera.h"
#include "modules/Greenvat/game/UpdateManager.h"

namespace Greenvat {

class LabCamera : public UpdateManagedBehaviour, public ISetuppable {
 public:
  using Vector2 = engine::Vector2;
  using Vector3 = engine::Vector3;
  using Rect = engine::Rect;
  using Place = engine::Ref<engine::SceneObject>;
  static constexpr float STEP_UPDATE_INTERVAL = 0.02f, MAX_SHAKE_DURATION = 1;
  static constexpr int MAX_STEPS = 12;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  int GetPriortyLevel() const override { return -1; }  // before the plant that it follows

  const Vector3& GetPosition() const { return unoffsettedPosition_; }
  void SetCameraPosition(const Vector3& position) { unoffsettedPosition_ = position; }
  void SetPosition(Vector3 position);  // inside of the room
  void UpdatePosition();               // once a frame, by whoever drives it
  const Vector3& GetStartPosition() const { return originalUnoffsetedPosition_; }
  engine::Camera& GetCamera() const { return *camera; }
  // Where the middle of what is seen comes closest to it, without leaving the room.
  float NearestX(float x) const {
    return engine::Clamp(x, originalConstrainRect_.x, originalConstrainRect_.XMax());
  }

  // --- Following. A zOffset above 0 is nearer.
  void SetCameraFollow(const Place& place, Vector2 offset = {}, float zOffset = 0);
  const Place& GetCameraFollow() const { return followTransform_; }
  void StartFollow(float maxDuration = 1.5f);
  void UpdateFollowing();
  bool HasReachedFollowTarget() const;

  // --- A finger's push
  void PanTowardsPosition(const Vector3& position);
  void PanDovideTowards(const Vector3& position);
  void UpdateDeceleration();
  bool HasDecelerationVelocity() const { return panVelocity_.Length() > 0.001f; }

  void StartCameraShake(float amount, Vector2 direction);
  bool IsShaking() const { return shakeAmount_ > MAX_SHAKE_DURATION / 2; }

 private:
  void SetupConstrainRect();
  Vector2 FollowTarget() const;
  Vector3 SoftClamped(const Vector3& position) const;
  void StepUpdateMovement(float seconds);
  void UpdateCameraShake(float seconds);

  engine::Ref<engine::Camera> camera;
  Rect sceneBounds;
  float softClampThreshold = 2, maxFollowOffset = 3, velocityToFollowOffsetMultiplier = 0.1f, panSpeed = 0.5f,
        zoomDuration = 1.2f;
  engine::Curve StartCameraFollowAnimationCurve = engine::Curve::Ease(0, 1);

  Vector3 unoffsettedPosition_, originalUnoffsetedPosition_, panVelocity_, shakeOffset_, previousPosition_,
      startPosition_;
  Vector2 offsetToMiddle_, visible_, offset_, speedOffset_, shakeDirection_;
  Rect originalConstrainRect_, paddedConstrainRect_;
  engine::Quaternion originalRotation_;
  Place followTransform_;
  float zoomOffset_ = 0, zOffset_ = 0, shakeAmount_ = 0, followTime_ = 0, startAnimationDuration_ = 0;
  bool targetReached_ = true;
};

}  // namespace Greenvat
