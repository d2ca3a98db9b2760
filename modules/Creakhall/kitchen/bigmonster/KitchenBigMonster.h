#pragma once
// The big monster upstairs. What the trunks suck in swims in its belly; held by an eye, it turns all of it
// into that eye's kind.
#include "modules/Creakhall/kitchen/bigmonster/KitchenBigMonsterBrain.h"
#include "modules/Creakhall/kitchen/bigmonster/KitchenBigMonsterEyes.h"
#include "modules/Creakhall/kitchen/bigmonster/KitchenBigMonsterMoves.h"
#include "modules/Creakhall/kitchen/bigmonster/KitchenBigMonsterPhysics.h"
#include "modules/Creakhall/monsters/Monster.h"

namespace Creakhall {

class CameraController;

// Answers only while the view has left the floor below it.
class KitchenBigMonsterTouchController : public KitchenBigMonsterSubComponent {
 public:
  static constexpr size_t kMostPoints = 20;
  void Setup() override;
  void Tick() override;
  bool HasTouches() const { return !touches.empty(); }
  std::vector<engine::Ref<STTouch>> touches;
  std::vector<engine::Vector3> touchPositions;  // of this frame
  engine::Vector3 averagedTouchPosition;
  float pressedWeight = 0;

 private:
  void OnTouch(const Toolkit::TouchList& all);
  void CheckCamera(const STTouch& touch) const;
  bool subComponentTookTouch_ = false;
};

class KitchenBigMonster : public Monster {
 public:
  using STTouch = Toolkit::STTouch;
  void Fields(engine::FieldVisitor& f) override;
  void Init() override;
  void LateSetup() override;
  void Tick() override;

  void Add(KitchenNodeMonster& node);
  void Remove(KitchenNodeMonster& node);
  bool HasNodes() const { return !nodes.empty(); }
  engine::Ref<KitchenNodeMonster>
  Get();  // whoever has been in there longest, taken out; none when it is empty
  void ChangeInsideNodesTo(NodeShapeEnum shape);  // each a little later than the one before
  void OnTouchStart(STTouch& touch);
  void OnTouchUpdate(STTouch& touch);
  void OnTouchEnd(STTouch& touch);
  engine::Vector3 PointOf(const STTouch& touch) const;  // in its own plane
  bool IsVisible() const { return isVisible_; }

  std::vector<engine::Ref<KitchenNodeMonster>> nodes;  // in its belly, in the order in which they came
  KitchenBigMonsterTouchController touchController;
  KitchenBigMonsterPhysics physics;
  KithchenBigMonsterHoldPoints holdPoints;
  KitchenBigMonsterRenderer monsterRenderer;
  KitchenBigMonsterTentacles tentacles;
  KitchenBigMonsterEyes eyes;
  KitchenBigMonsterLookAt lookAt;
  KitchenBigMonsterAnimator animator;
  KitchenBigMonsterBrain brain;

 private:
  std::vector<KitchenBigMonsterSubComponent*> monsterSubComponents_;
  std::vector<engine::Ref<KitchenNodeMonster>> initialResidents;
  NodeShapeEnum selectedShapeEnum = NodeShapeEnum::None;  // of whoever comes in; None: as they are
  bool isVisible_ = false;
};

// Told by the clip in which it burps.
class KitchenBigMonsterAnimationEvents : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void BigMonsterBlurp();
};

}  // namespace Creakhall
