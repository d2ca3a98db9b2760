#pragma once
// The view of a large room: it follows somebody, is pushed along by a finger, glides on, gives way a little
// at the room's edges, and shakes. Its place is the middle of what is seen at the depth where plants live.
#include "engine/animation/Curve.h"
#include "engine/render/Camera.h"
#include "modules/Greenvat/loop/UpdateManager.h"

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

  const Vector3& GetPosition() const { return _unoffsettedPosition; }
  void SetCameraPosition(const Vector3& position) { _unoffsettedPosition = position; }
  void SetPosition(Vector3 position);  // inside of the room
  void UpdatePosition();               // once a frame, by whoever drives it
  const Vector3& GetStartPosition() const { return _originalUnoffsetedPosition; }
  engine::Camera& GetCamera() const { return *camera; }

  // --- Following. A zOffset above 0 is nearer.
  void SetCameraFollow(const Place& place, Vector2 offset = {}, float zOffset = 0);
  const Place& GetCameraFollow() const { return followTransform; }
  void StartFollow(float maxDuration = 1.5f);
  void UpdateFollowing();
  bool HasReachedFollowTarget() const;

  // --- A finger's push
  void PanTowardsPosition(const Vector3& position);
  void PanDovideTowards(const Vector3& position);
  void UpdateDeceleration();
  bool HasDecelerationVelocity() const { return _panVelocity.Length() > 0.001f; }

  void StartCameraShake(float amount, Vector2 direction);
  bool IsShaking() const { return _shakeAmount > MAX_SHAKE_DURATION / 2; }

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

  Vector3 _unoffsettedPosition, _originalUnoffsetedPosition, _panVelocity, _shakeOffset, _previousPosition,
      _startPosition;
  Vector2 offsetToMiddle_, visible_, offset_, _speedOffset, _shakeDirection;
  Rect _originalConstrainRect, _paddedConstrainRect;
  engine::Quaternion _originalRotation;
  Place followTransform;
  float _zoomOffset = 0, zOffset_ = 0, _shakeAmount = 0, followTime_ = 0, _startAnimationDuration = 0;
  bool _targetReached = true;
};

}  // namespace Greenvat
