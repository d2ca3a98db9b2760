#pragma once
// A loose piece at a station: a body that falls, slides, piles up and is thrown, and feels soft.
#include "engine/physics2d/Colliders2D.h"
#include "engine/physics2d/Contact2D.h"
#include "engine/physics2d/Rigidbody2D.h"
#include "modules/Rollmira/food/SceneFood.h"
#include "modules/Rollmira/stations/StationType.h"

namespace Rollmira {

class Food final : public SceneFood, public engine::IContact2DHandler {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;
  void OnLateFrame() override;
  void OnContactBegin(const engine::Contact2D& contact) override;

  void SetFoodInstance(const Ref<FoodInstance>& food) override;
  float GetPhysicsPlaneOffset() const override;
  void OnStationChange() override;
  void UpdateGraphics();
  void UpdatePhysics();

  void ReactToCollision(const Vector3& point, float normalizedImpact);  // it is squashed
  // In the frying pan it hops, and is seen where the pan is.
  void Jump(const Vector3& point);
  void RemapGraphicsFromTo(const Ref<engine::SceneObject>& worldPivot,
                           const Ref<engine::SceneObject>& remapPivot);
  bool HasRemapping() const { return static_cast<bool>(worldPivot_); }
  void TipLike(const Food& other) { graphicsRotation_ = other.graphicsRotation_; }  // it was cut off that one

  // The whole body goes there. Where physics always runs it is pushed about meanwhile.
  void LerpIntoScene(const Curve* curve, const Vector3& position, const Quaternion& rotation,
                     const Vector3& scale);
  bool IsLerping() const { return bodyLerpTime_ >= 0; }
  void UpdateLerpTarget(const Vector3& target) { lerpEndPos_ = target; }

  void EnablePhysics();
  void DisablePhysics(bool disableMakingKinematic = false);
  bool HasPhysics() const { return foodRigidbody->Simulated(); }
  void EnableInteractions();
  void DisableInteractions();
  bool IsDraggable() const { return isDraggable_; }
  void UpdateDrag(float linearDrag, float angularDrag);
  void UpdatePhysicsPlane(const engine::Plane& plane, bool depthFakePhysicsEnabled);

  float GetLastInteractionTime() const { return lastInteractionTime_; }
  float GetActiveTime() const;
  void PrepareForStationTransition();
  void MoveToNewStation();  // where it is now
  bool CheckDoubleTap() { return ++tapCount_ > 1; }
  void ResetTapCount() { tapCount_ = 0; }
  engine::Vector2 Size() const { return polygonCollider->GetBounds().Size().XY(); }

  Ref<engine::PolygonCollider2D> polygonCollider;
  Ref<engine::Rigidbody2D> foodRigidbody;
  float polygonArea = 0, creationTime = 0;
  StationType seenFrom = StationType::None;  // there the child saw it last
  float outOfBoundsTime = 0;                 // for how long nobody has seen it there

 private:
  static bool IsAllwaysOnPhysicsStation();
  void StepImpact();
  void StepBodyLerp();
  Quaternion WantedTip() const;
  void StepTip();
  void FallToPlane();
  void FollowPan();
  Quaternion StepJump(float& height);
  static constexpr float kNever = -3.4e38f;
  bool isDraggable_ = true, depthFakePhysicsEnabled_ = false;
  float lastInteractionTime_ = kNever, originalGravityScale_ = 1;
  int tapCount_ = 0;
  engine::Plane plane_{{0, 0, -1}, {}};
  const Curve* bodyLerpCurve_ = nullptr;
  float bodyLerpTime_ = -1;
  Vector3 lerpStartPos_, lerpEndPos_, lerpStartScale_, lerpEndScale_;
  Quaternion lerpStartRot_, lerpEndRot_;
  std::optional<Vector3> depthFakeStartPos_;
  std::optional<Quaternion> graphicsStartRotation_;
  float impactTime_ = -1, impactSpeed_ = 1, impactStrength_ = 0;
  Ref<engine::SceneObject> worldPivot_, remapPivot_;
  float jumpTime_ = -1, jumpRotation_ = 0, jumpHeight_ = 0, jumpSpeed_ = 1;
  Vector3 jumpAxis_, lerpedPos_;
  Quaternion lerpedRot_;
};

}  // namespace Rollmira
