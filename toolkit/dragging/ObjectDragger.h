#pragma once
// Loose things that a finger picks up and carries. The scene's touch controller finds what lies under a new
// finger and gives it to a dragger, which pulls it along and tells it how it goes. A flat body needs a
// TargetJoint2D for it.
#include <optional>

#include "engine/physics2d/Joints2D.h"
#include "engine/physics3d/Joints3D.h"
#include "toolkit/loop/MasterBehaviour.h"
#include "toolkit/touch/STTouchProxy.h"

namespace Toolkit {

class ObjectDragger;

class IDraggable {
 public:
  virtual ~IDraggable() = default;
  virtual void OnDragStart(const engine::Vector3& /*dragPosition*/, ObjectDragger&) {}
  virtual void OnDragUpdate(const engine::Vector3& /*dragPosition*/, ObjectDragger&) {}
  virtual void OnDragEnd(const engine::Vector3& /*dragPosition*/, ObjectDragger&) {}
  // Where a solid body hangs from the finger, in its own space; by itself where it was when it was taken.
  virtual std::optional<engine::Vector3> HangsBy() const { return {}; }
};
class IDraggableExtraControl {
 public:
  virtual ~IDraggableExtraControl() = default;
  virtual engine::Vector3 LimitDraggerPosition(
      const engine::Vector3& dragPosition) = 0;  // where it may really go
};
class IInterestedInTouch {
 public:
  virtual ~IInterestedInTouch() = default;
  virtual bool IsInterestedInTouch(const STTouch& touch) = 0;
};

class ObjectDragger {
 public:
  using Vector3 = engine::Vector3;
  virtual ~ObjectDragger() = default;
  virtual void Start(engine::SceneObject& colliderObject, STTouch& touch) = 0;
  virtual void ForceTouchRelease() {}
  virtual void End() = 0;
  virtual engine::Component* GetCollider() const { return nullptr; }
  virtual engine::SceneObject* GetDragableTransform() const = 0;  // of the body; none without one
  bool DoUpdate();                                                // false: it's over
  bool IsUsed() const { return isUsed_; }
  bool IsTapped() const { return touch_ && touch_->Tapped(); }
  Vector3 GetPosition() const { return dragger_->Position(); }
  const engine::Ref<STTouch>& GetTouch() const { return touch_; }

  Vector3 defaultTouchOffset{0, 0.5f, 0};  // things hang above the finger
  Vector3 interactionPlanePosition;

 protected:
  void Begin(STTouch& touch, const Vector3& middle, const Vector3& planePoint);
  void Finish();
  virtual void Follow(const Vector3& /*place*/) {}
  Vector3 Limited(Vector3 place) const;
  Vector3 TouchToPosition(const STTouch& touch) const;

  engine::Ref<engine::SceneObject> dragger_;
  std::vector<engine::Ref<IDraggable>> draggableObjects_;
  std::vector<engine::Ref<IDraggableExtraControl>> draggableObjectsLimits_;
  bool disabledTouch_ = false;

 private:
  bool isUsed_ = false;
  engine::Ref<STTouch> touch_;
  engine::Plane interactionPlane_;
  Vector3 touchOffset_;
};

class ObjectDragger2D : public ObjectDragger {
 public:
  ObjectDragger2D();
  void Start(engine::SceneObject& colliderObject, STTouch& touch) override;
  void End() override;
  engine::Component* GetCollider() const override { return targetCollider_.Get(); }
  engine::SceneObject* GetDragableTransform() const override {
    return targetRigidbody_ ? &targetRigidbody_->Owner() : nullptr;
  }

 private:
  void Follow(const Vector3& place) override;
  engine::Ref<engine::TargetJoint2D> targetJoint_;
  engine::Ref<engine::Rigidbody2D> targetRigidbody_;
  engine::Ref<engine::Collider2D> targetCollider_;
};

class ObjectDragger3D : public ObjectDragger {
 public:
  ObjectDragger3D();
  void Start(engine::SceneObject& colliderObject, STTouch& touch) override;
  void ForceTouchRelease() override { disabledTouch_ = true; }
  void End() override;
  engine::SceneObject* GetDragableTransform() const override {
    return targetRigidbody_ ? &targetRigidbody_->Owner() : nullptr;
  }

 private:
  engine::Ref<engine::SpringJoint3D> joint_;
  engine::Ref<engine::Rigidbody3D> targetRigidbody_;
};

class TouchController : public MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void FixedTick() override;
  // Also for things that come out of a box under the finger. None when nobody hears of the drag.
  ObjectDragger* StartDraggingObject(engine::SceneObject& colliderObject, STTouch& touch);
  bool IsPlayerDraggingObject() const { return isPlayerDraggingObject_; }
  const ObjectDragger* GetMostRecentObjectDragger() const { return mostRecentDraggedObject_; }  // or none yet

  engine::Vector3 interactionPlanePosition;
  int priority = 3;  // among those who take touches
  double lastTouchTime = 0;

 protected:
  virtual std::unique_ptr<ObjectDragger> CreateObjectDragger() const = 0;
  virtual engine::SceneObject* GetTouchableCollider(const STTouch& touch) const = 0;
  uint32_t draggableLayerMask = 1u << 12;

 private:
  void OnTouch(const TouchList& touches);
  ObjectDragger& GetObjectDragger();
  engine::Vector3 defaultTouchOffset{0, 0.5f, 0};
  std::vector<std::unique_ptr<ObjectDragger>> objectDraggers_;
  ObjectDragger* mostRecentDraggedObject_ = nullptr;
  bool isPlayerDraggingObject_ = false;
};

class TouchController2D : public TouchController {
  std::unique_ptr<ObjectDragger> CreateObjectDragger() const override {
    return std::make_unique<ObjectDragger2D>();
  }
  engine::SceneObject* GetTouchableCollider(const STTouch& touch) const override;
};

class TouchController3D : public TouchController {
  std::unique_ptr<ObjectDragger> CreateObjectDragger() const override {
    return std::make_unique<ObjectDragger3D>();
  }
  engine::SceneObject* GetTouchableCollider(const STTouch& touch) const override;
};

}  // namespace Toolkit
