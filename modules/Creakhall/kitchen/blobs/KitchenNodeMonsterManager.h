#pragma once
// All blobs that are about, who of them belongs together, and how they feel.
#include "modules/Creakhall/kitchen/blobs/KitchenNodeMonster.h"

namespace Creakhall {

// Where the fingers are, for those who look at them.
class KitchenNodeMonsterManagerTouchController : public Toolkit::SubComponent {
 public:
  void Setup() override;
  Toolkit::TouchList touches;
  std::vector<engine::Vector3> touchPositions;  // the same order

 private:
  void OnTouch(const Toolkit::TouchList& all);
};

class KitchenNodeMonsterManager : public Toolkit::MasterBehaviour {
 public:
  using Group = std::shared_ptr<KitchenNodeMonsterGroup>;
  using Curve = engine::Curve;
  using Node = engine::Ref<KitchenNodeMonster>;
  void Fields(engine::FieldVisitor& f) override;
  void Init() override { AddSubComponent(touchController); }
  void Tick() override;

  void Add(KitchenNodeMonster& node);
  void Remove(KitchenNodeMonster& node);
  void Combine(KitchenNodeMonster& node, KitchenToy& toy, bool animate);  // it holds it from now on
  Group Combine(const Group& a, const Group& b);
  void UpdateGroup(const Group& group);  // somebody let go: who still hangs together?
  bool CanGrabToy(const KitchenToy& toy) const;
  bool ShouldUpdateGrabInfo() const;
  float GetNormalizedSingingTime() const;
  bool IsSinging() const;
  void ChangeShapeTo(KitchenNodeMonster& node, NodeShapeEnum shape, float timer) const;
  Node GetNodeTypeInfo(NodeShapeEnum shape) const;
  void PrepareForPlayArea(KitchenNodeMonster& node, const engine::Vector3& position, float degrees) const;
  void CleanPlayArea();

  KitchenNodeMonsterManagerTouchController touchController;
  std::vector<Node> nodes, typeInfos;  // typeInfos: a template of each kind
  std::vector<Group> monsterGroups;
  uint32_t stickyParticleCollisionLayer = 0;

  // Over time: sizes of a blob that is touched, let go, has hit something, is sucked in.
  Curve onTouchStartBlobSizeCurve{"0:0.5 0.1:1.3 0.2:0.9 0.3:1"},
      onTouchEndBlobSizeCurve{"0:1 0.1:0.2 0.2:0.6 0.3:0.5"},
      onCollisionBlobSizeCurve{"0:0 0.06:0.7 0.14:-0.4 0.24:0.2 0.35:0"},
      onSuctionBlobSizeCurve{"0:1 0.5:0.9 1:0.3"};
  // Before and after it turns into another kind.
  Curve shapeChangeLoopSizeCurve{"0:0 0.25:0.09 0.5:0 0.75:-0.09 1:0 loop"},
      shapeChangeLoopSizeTimeSpeedCurve{"0:0 1:7"},
      onShapeChangeSizeCurve{"0:0 0.08:0.4 0.18:-0.18 0.3:0.08 0.4:0"};
  Curve armWiggleCurve{"0:-1 0.25:1 0.5:-1 loop"}, faceRotationBobbingCurve{"0:-2 1.1:2 2.2:-2 loop"},
      faceOffsetBobbingCurve{"0:-0.02 0.8:0.02 1.6:-0.02 loop"};
  Curve musicTimeToSingingNormalizedTimeCurve{"-1"};  // 0 to 1 while all sing
  Curve weightToFrequencyMultiplierCurve{"0:1 15:1 60:0.6"};

 private:
  engine::Ref<engine::Joint2D> CreateJoint(KitchenNodeMonster& node, KitchenToy& toy) const;
  void Highlight() const;
  void Weigh() const;
  double lastTouchInBottomView_ = -10;
};

}  // namespace Creakhall
