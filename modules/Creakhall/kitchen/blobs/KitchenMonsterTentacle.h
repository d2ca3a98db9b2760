/*
 * Declares the arm, its hand and the manager that lends arms to blobs. An arm serves one blob at a
 * time, the one in node: Reach says what to go for, Grab what is held, and LateTick makes a pose
 * of it. Toy, joint and last seen collider are the state these calls share, and ReleaseToy clears
 * the three together.
 */
#pragma once
// A blob's arm: it bends and stretches toward what it reaches for, holds it with its hand, and folds away.
#include "engine/animation/Curve.h"
#include "engine/physics2d/Joints2D.h"
#include "engine/render/Renderer.h"
#include "modules/Creakhall/kitchen/KitchenShapes.h"
#include "toolkit/loop/MasterBehaviour.h"
#include "toolkit/motion/Curves.h"
#include "toolkit/pools/ReusePool.h"

namespace Creakhall {

class KitchenMonsterTentacle;
class KitchenNodeMonster;
class KitchenToy;

// The hand at the end of the arm. It changes nothing but its own scale, and its weight tells the
// blob when the arm has reached long enough to take hold.
class GrabbedIndicator : public Toolkit::SubComponent {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Reach(const engine::SceneObject* target, float scale, bool animate);
  void OnDragStart();
  void OnDragEnd();
  bool IsFull() const { return grabbedWeight_ >= 0.99f; }
  engine::Ref<engine::SceneObject> transform;

 private:
  engine::Vector3 DragScale();
  Toolkit::Vector2AnimationCurve onDragStartScaleCurve;
  engine::Curve onDragEndScaleCurve{"0:1 0.1:-0.5 0.25:0"};
  // For both times -1 means not running, and 0 or more is the seconds since the start. The weight
  // rises to 1 while there is a target.
  float onDragAnimationTime_ = -1, onDragReleaseAnimationTime_ = -1, grabbedWeight_ = 0;
  engine::Vector3 dragScale_, originalScale_, lerpedScale_;
};

class KitchenMonsterTentacle : public Toolkit::MasterBehaviour {
 public:
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override;
  void Init() override;
  void Setup() override;
  void LateTick() override;

  // For the pool.
  void Retain() { Owner().SetActive(true); }
  void Unretain();
  // The object's active flag doubles as the retain count, so switching it elsewhere also changes
  // whether the arm counts as free.
  int GetRetainCount() const { return Owner().ActiveSelf() ? 1 : 0; }
  void PrepareForRecycle() {}

  // Every frame; none: nothing to reach for.
  void Reach(const engine::Ref<engine::Collider2D>& target, bool targetIsNode, float keepReachingTargetTime);
  void Grab(KitchenToy& toy, const engine::Ref<engine::Joint2D>& joint, bool animate);
  void ReleaseToy();
  float PullingFactor() const;  // how long it is, compared with when it took hold
  void SoftenJoint(float distance);
  void HardenJoint();
  // True as soon as Grab is called, even while the hand is still on its way to the toy.
  bool IsGrabbingObject() const { return isGrabbingJoint_; }
  bool IsGrabbingObject(const engine::SceneObject& object) const;
  bool IsGrabbingObjectFully() const { return grabbedIndicator.IsFull(); }
  bool HasTouch() const;
  bool IsNodePulled() const;
  bool IsPulled() const;
  const engine::Ref<KitchenToy>& GetGrabbedToy() const { return grabbedToy_; }
  void OnToyDragStart() { grabbedIndicator.OnDragStart(); }
  void OnToyDragEnd() { grabbedIndicator.OnDragEnd(); }
  void SetMaterial(const engine::Ref<engine::Material>& material) const;
  void Disappear(engine::SceneObject& newParent);  // into a nozzle
  Vector3 HandUp() const { return grabbedIndicator.transform->Up(); }

  // An arm that holds something needs this, as LateTick dereferences it to drop a toy that is too
  // far away.
  engine::Ref<KitchenNodeMonster> node;

 private:
  struct Segment {
    engine::Ref<engine::SceneObject> transform;
    Vector3 originalLocalPosition;
    // Kept without the wiggle, so that Pose can start from it in the next frame.
    engine::Quaternion localRot;
    float segmentLerp = 0;
  };
  engine::SceneObject* TakeTarget();
  Vector3 AimAt(const engine::SceneObject& target);
  Vector3 TouchOutline(const engine::SceneObject& target, const Vector3& aim);
  void Pose(const Vector3& aim, float turning, float stretching);
  void Show();
  float FrameTime() const;

  std::vector<engine::Ref<engine::SceneObject>> segmentTransforms;  // the hand last
  std::vector<engine::Ref<engine::Renderer>> coloredRenderers;
  GrabbedIndicator grabbedIndicator;
  // Turning speed from root to hand, and stretch by distance to the aim: at 1.8 units the bones
  // keep their original spacing.
  engine::Curve reachLerpSpeedCurve{"0:14 1:26"}, distanceToScaleFactorCurve{"0:0.25 1.8:1 3:1.75"};

  std::vector<Segment> segments_;
  engine::Ref<engine::SceneObject> tentaclesGroup_;
  engine::Ref<KitchenToy> grabbedToy_;
  engine::Ref<engine::Joint2D> grabbedJoint_;
  // The target while reaching. While holding, TakeTarget goes by the joint, but AimAt still
  // measures this one.
  engine::Ref<engine::Collider2D> lastSeenTarget_;
  bool isGrabbingJoint_ = false, isVisible_ = true, isDisappearing_ = false,
       handHasReachedGrabbedToy_ = false;
  float keepReachingTargetTime_ = 0, reachOffsetFactor_ = 1, foldedLerp_ = 0, initialGrabDistance_ = 1,
        jointDistance_ = -1, anchorDistance_ = -1, disappearTime_ = 0, handReachedToyWeight_ = 0,
        length_ = 0.25f;
  double lastNonNullTargetTime_ = -42;
  // The first is in world space, the second in the space of the toy.
  Vector3 targetPos_, raycastedGrabbedPosition_;
};

// A few arms for everybody, each in the colour of who has it.
class KitchenTentaclesManager : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  KitchenMonsterTentacle& GetTentacle();
  engine::Ref<engine::Material> GetSharedMaterial(NodeShapeEnum shape);  // none: there is no such blob

 private:
  struct MaterialInfo {
    NodeShapeEnum shapeEnum;
    engine::Ref<engine::Material> sharedMaterial;
  };
  engine::Ref<engine::Mesh> Shadowed(const engine::Mesh& mesh) const;
  engine::Ref<engine::SceneObject> tentacleTemplate;
  engine::Curve shadowCurve{"1"};  // how bright an arm is, from where it comes out to its fingers
  engine::Ref<engine::Material> tentacleMaterial;
  // One for each kind, made by the first GetSharedMaterial.
  std::vector<MaterialInfo> materialInfos_;
  engine::Ref<engine::Mesh> armMesh_;  // of all arms
  std::unique_ptr<Toolkit::ReusePool<KitchenMonsterTentacle>> tentaclesPool_;
};

}  // namespace Creakhall
