#pragma once
// Food on the plate. It lies there or on other food, and hops, tilts and glows. A second finger turns it, and
// what lies on it hovers meanwhile.
#include "engine/physics3d/Colliders3D.h"
#include "modules/Rollmira/food/SceneFood.h"
#include "toolkit/touch/STTouch.h"

namespace Rollmira {

class PlatingFoodAccessory;
struct FoodGridCell;

class PlatingFood final : public SceneFood {
 public:
  using STTouch = Toolkit::STTouch;
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;
  void SetFoodInstance(const Ref<FoodInstance>& food) override;
  void OnRemoveFoodInstance() override;

  // --- What it lies on
  void SetRealParent(engine::SceneObject& parent);
  void RemoveParent();  // it is lifted
  bool HasParent() const { return static_cast<bool>(parentTransform_); }
  void StackOnto(const Ref<PlatingFood>& support);
  void LeaveSupport();
  void SetGridCell(FoodGridCell* cell);
  FoodGridCell* GetGridCell() const { return gridCell_; }
  // Where it settles, in its parent.
  void SetTargetPosition(const Vector3& position) { targetPosition_ = position; }
  const Vector3& GetTargetPosition() const { return targetPosition_; }
  void StartAnimateTargetPosition(const Vector3& position);
  Vector3 FindClosestVertexPositionFromPosition(const Vector3& position) const;
  float PivotHeight() const { return PivotHeight({0, 1, 0}); }  // over its lowest point
  float PivotHeight(const Vector3& up) const;
  // Where it will lie, however it moves now.
  engine::Matrix4 RestPose() const;
  bool RaycastAtRest(const engine::Ray& ray, Vector3& point) const;
  bool IsBeingPlated() const { return platingWeight_ < 1; }

  // --- What it shows
  void JumpUp(float amount, float timeStart);
  void BounceImpact(float density, float timeStart, bool inverse);
  void BounceHint() { bounceHintT_ = 0; }  // something passes over it
  void HighlightStacking() { highlightAsked_ = GameTime(); }
  void HighlightRemoval() { removalAsked_ = GameTime(); }

  // --- Turned by a second finger
  void TouchRotateStart(const STTouch& touch);
  void TouchRotateUpdate(const STTouch& touch);
  void TouchRotateEnd();
  bool IsRotating() const { return isRotating_; }
  void HoverStart(const PlatingFood& rotatingFood);
  void HoverUpdate(const PlatingFood& rotatingFood);
  void HoverEnd(const PlatingFood& rotatingFood);

  // --- Stickers on it, the oldest first
  void AddAccessory(PlatingFoodAccessory& accessory);
  void RemoveAccessory(const PlatingFoodAccessory& accessory);

  std::vector<Ref<PlatingFood>> connectedFoods;  // that lie directly on it
  Ref<PlatingFood> stackedOntoFood;
  int stackIndex = 0;
  float timeCreated = 0;
  bool createdOnTrayTap = false, isDeliveredToServing = false;
  Vector3 positionOnStartDrag;
  Ref<engine::SceneObject> parentingTransform;  // carries what lies on it
  Ref<engine::MeshCollider3D> meshCollider;
  std::vector<Ref<PlatingFoodAccessory>> accessories;

 private:
  static float GameTime();
  void FaceTheChild();
  void Arrive();
  void TickOnPlate();
  void TickTarget();
  void TickPlace();
  void TickHighlights();
  void TickTilt();
  void TickHints();
  float AngleOf(const STTouch& touch) const;
  void FollowLate();
  void KeepSize();
  Ref<engine::SceneObject> parentTransform_;
  FoodGridCell* gridCell_ = nullptr;
  int lastCell_ = -1;
  Quaternion initRotationOnLift_;
  Vector3 movingPosition_, targetPosition_, targetStart_, targetEnd_, platingScale_{1, 1, 1};
  Vector3 before_, lag_;
  float tremble_ = 0;
  float platingWeight_ = 0, targetTime_ = -1;
  float jumpUpT_ = 0, jumpUpAmount_ = 0, jumpHeight_ = 0;
  float bounceT_ = 0, bounceStrength_ = 1, bounceSign_ = 1;
  float highlightAsked_ = -1, removalAsked_ = -1, highlight_ = 0, highlightT_ = 0, removal_ = 0,
        removalT_ = 0, removalWeight_ = 0, bounceHintT_ = -1;
  bool hasArrived_ = false, isRotating_ = false, isHovering_ = false, hasSurface_ = false;
  Vector3 hoverStart_, hoverPoint_, hoverWay_{0, 1, 0};
  engine::Vector2 touchDelta_;
  float touchAngle_ = 0;
};

}  // namespace Rollmira
