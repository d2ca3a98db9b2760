#pragma once
// Where who is in the belly swims: apart from each other, away from fingers, and in circles while it is
// stirred.
#include <vector>

#include "engine/animation/Curve.h"
#include "modules/Creakhall/kitchen/bigmonster/KitchenBigMonsterSubComponent.h"

namespace Creakhall {

class KitchenBigMonsterPhysics : public KitchenBigMonsterSubComponent {
 public:
  using Vector2 = engine::Vector2;
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void OnNodeAdd(KitchenNodeMonster& node) override;
  void OnNodeRemove(KitchenNodeMonster& node) override;

  // An eye that is held stirs as a trunk does; it lapses soon after the last call.
  void CreateInsideFlow(bool clockWise);
  bool IsSuctionActive() const { return suctionTime_ > 0 || suctionActiveOverride_; }
  bool IsBlowActive() const { return blowTime_ > 0 || blowActiveOverride_; }
  float GetCirculationSpeed() const;
  float softRadius() const { return softHardEdges.x; }

 private:
  struct NodePhysics {
    engine::Ref<KitchenNodeMonster> node;
    Vector2 position, velocity;
    float nodeLerp = 0, depth = 0;  // its own share of the depth; where it is
    engine::Vector3 scale;          // outside
  };
  Vector2 Middle() const;
  void Steer(NodePhysics& one, float seconds) const;
  bool FleeFingers(NodePhysics& one) const;
  Vector2 Flock(const NodePhysics& one) const;
  Vector2 Circulation(Vector2 position) const;
  void Move(NodePhysics& one, float seconds) const;
  void Dive(NodePhysics& one, float seconds) const;
  Vector2 softHardEdges{2.8f, 3.2f};  // radii
  Vector2 frontEdges{0.1f, -0.1f};    // how deep they swim
  engine::Curve touhcDistanceOffsetCurve{"0:1 1.2:0"};
  bool useGravity = true;
  float nodeSize = 0.42f;                  // a share of the usual
  engine::Ref<engine::SceneObject> belly;  // its middle, which leans with the body
  engine::Ref<engine::SceneObject> SuctionOuttake, BlowIntake;

  std::vector<NodePhysics> nodesPhsyics_;
  Vector2 suctionOuttakePosition_, blowIntakePosition_;
  float suctionTime_ = 0, blowTime_ = 0;
  bool suctionActiveOverride_ = false, blowActiveOverride_ = false;
  double lastRotationOverrideTime_ = 0;
};

}  // namespace Creakhall
