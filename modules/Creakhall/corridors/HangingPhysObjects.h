/*
 * Declares the chain that a contact runs through: HangingPhysObjCollision gets it from the physics
 * engine and hands it to its HangingPhysObj, which hands it to the group that has the sound. The
 * group also follows the finger and moves the pusher. In its Setup it ties the listed objects to
 * itself.
 */
#pragma once
// Pans and spoons on a rack. A finger that moves through them pushes them about.
#include "engine/physics3d/Colliders3D.h"
#include "engine/physics3d/Contact3D.h"
#include "engine/physics3d/Joints3D.h"
#include "modules/Creakhall/sounds/AudioManager.h"
#include "toolkit/loop/MasterBehaviour.h"
#include "toolkit/touch/STTouchProxy.h"

namespace Creakhall {

class HangingPhysObjectsGroup;

class HangingPhysObj : public Toolkit::MasterBehaviour {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("topConnectorHingeJoint", topConnectorHingeJoint), f("hangObjRigidbody", hangObjRigidbody);
  }
  void SetGroup(HangingPhysObjectsGroup& group) { physGroup_ = &group; }
  void CollisionEnter(const engine::Contact3D& collision) const;
  engine::Ref<engine::HingeJoint3D> topConnectorHingeJoint;
  engine::Ref<engine::Rigidbody3D> hangObjRigidbody;

 private:
  // Empty until the group's Setup; contacts before that are dropped.
  engine::Ref<HangingPhysObjectsGroup> physGroup_;
};

// On each part that bumps into others.
class HangingPhysObjCollision : public Toolkit::MasterBehaviour, public engine::IContact3DHandler {
 public:
  void Fields(engine::FieldVisitor& f) override { f("physObj", physObj); }
  void OnContactBegin(const engine::Contact3D& collision) override { physObj->CollisionEnter(collision); }

 private:
  engine::Ref<HangingPhysObj> physObj;
};

class HangingPhysObjectsGroup : public Toolkit::MasterBehaviour {
 public:
  using STTouch = Toolkit::STTouch;
  void Fields(engine::FieldVisitor& f) override;
  void Init() override;
  void Setup() override;
  void FixedTick() override;
  void CollisionEnter(const engine::Contact3D& collision) const;

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  void OnTouchStart(STTouch& touch);
  void OnTouchUpdate(STTouch& touch);
  void OnTouchEnd();
  // False if the finger's ray misses the area; touchWorldPos_ then keeps its value.
  bool Aim(const STTouch& touch);
  std::vector<engine::Ref<HangingPhysObj>> physObjects;
  engine::Ref<engine::Collider3D> touchAreaCollider;
  engine::Ref<engine::SceneObject> touchMover;  // pushes
  engine::Ref<engine::SphereCollider3D> touchMoveCollider;
  engine::Ref<Toolkit::SAEffect> impactSound;

  // The finger being followed, null between touches.
  engine::Ref<STTouch> touch_;
  engine::Ref<engine::Rigidbody3D> touchMoveRigidbody_;
  // Written by the touch handling and read in the physics step, which does the actual moving.
  engine::Vector3 touchWorldPos_;
  // Seconds since the press. The longer it is, the farther the finger may go before it counts as
  // walking.
  float touchTime_ = 0;
};

}  // namespace Creakhall
