#pragma once
// The fingers on a blob, and the walls that it sticks to.
#include "engine/animation/Curve.h"
#include "engine/physics2d/Joints2D.h"
#include "modules/Creakhall/kitchen/blobs/KitchenMonsterSubComponent.h"
#include "toolkit/dragging/ObjectDragger.h"

namespace Creakhall {

// Several fingers carry it between them; whoever lifts one away from the others flings it.
class KitchenMonsterDrag : public MonsterSubComponent<KitchenNodeMonster> {
 public:
  using Vector3 = engine::Vector3;
  using STTouch = Toolkit::STTouch;
  using ObjectDragger = Toolkit::ObjectDragger;
  void Fields(engine::FieldVisitor& f) override {
    f("pickUpDistance", pickUpDistance), f("releaseForce", releaseForce);
  }
  void Tick() override;
  void FixedTick() override;
  bool IsInterestedInTouch(const STTouch& touch) const;
  void OnDragStart(ObjectDragger& dragger) { touches_.push_back(dragger.GetTouch()); }
  void OnDragUpdate(const ObjectDragger& dragger);
  void OnDragEnd(ObjectDragger& dragger);
  Vector3 LimitDraggerPosition(const Vector3& dragPosition) const;
  bool IsDragging() const;  // for longer than a tap
  bool HasTouch() const { return !touches_.empty(); }
  Vector3 TouchCombinedPos() const;

 private:
  Vector3 TouchToPosition(const STTouch& touch) const;
  float pickUpDistance = 0.5f, releaseForce = 500;
  std::vector<engine::Ref<STTouch>> touches_;
  int tapCount_ = 0;
  double lastTapTime_ = -10;
  Vector3 targetDragPos_;
  engine::Vector2 heldAt_;
  float multiTouchWeight_ = 0;
};

// Round ones stay where they hit, until they are pulled off.
class KitchenMonsterSticker : public MonsterSubComponent<KitchenNodeMonster> {
 public:
  using Vector2 = engine::Vector2;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void Hit(const engine::Contact2D& collision);
  void LetGo();
  bool isSticking() const { return isSticking_; }

 private:
  uint32_t stickyMask = 0;
  // The friction over the speed of the hit; over the distance, how much of that is left.
  engine::Curve initialStickForceToVelocity{"0:950 20:4000"}, stickyForceToDistance{"0:1 1:0"};
  float minStickyForce = 950, breakDistance = 1 /* from its middle */, releaseForce = 20;
  engine::Ref<engine::FrictionJoint2D> joint_;
  bool isSticking_ = false;
  float startStickyness_ = 0;
  Vector2 stickDir_, point_;
};

}  // namespace Creakhall
