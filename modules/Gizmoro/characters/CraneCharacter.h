#pragma once
// Walks on four legs, lifts the top block of a column, and sets it down on another one.
#include "modules/Gizmoro/characters/Character.h"

namespace Gizmoro {

class CraneBlock;
class StretchManIndicator;

// Two bars from the body to a foot that stays where it is planted, until the body has gone too far.
struct CraneLeg {
  engine::Ref<engine::SceneObject> node, upper, lower, end;
  engine::Vector3 planted, foot;
  void Fields(engine::FieldVisitor& f) {
    f("node", node), f("upper", upper), f("lower", lower), f("end", end);
  }
  void Glide();
  void Draw() const;
};

class CraneCharacter : public Character {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void willBecomeActive() override;
  void willDeactivateCharacter() override;
  void ButtonPressed(bool pressed) override;
  engine::SceneObject& followObject() override { return followObject_ ? *followObject_ : Owner(); }

 private:
  void AddBlockToCrane(int type);
  void MoveAim();
  void AvoidJumpMan();
  void PointAt(const engine::Vector3& target, float degrees);
  void Drive();
  void UpdateIndicator();
  engine::Vector3 RestOf(const CraneLeg& leg) const;  // where its foot stands when all is still
  void SettleLegs();
  void Step(CraneLeg& leg);
  void UpdateLegs();
  void HangClaw();
  bool PositionIsValid(const engine::Vector3& place) const;
  // The middle of a column, at the column's height.
  static engine::Vector3 CellAt(const engine::Vector3& place);
  engine::Vector3 AimCell() const;
  void LerpTowardsTarget();
  bool MoveClaw(float to, float speed);  // true once it is there
  engine::Routine LowerCrane();
  engine::Routine DropBlock();
  engine::Routine FakePickup();
  engine::Routine LiftCrane();

  engine::Ref<engine::SceneObject> craneBase, body, jib, claw, cable, aim, followObject_;
  engine::Ref<engine::SceneObject> wheel1, wheel2, wheel3;  // the cable's drums
  engine::Ref<StretchManIndicator> marker;
  engine::Ref<Character> jumpMan;
  engine::Ref<CraneBlock> carriedBlock_;
  std::vector<CraneLeg> legs;
  std::vector<engine::Ref<engine::SceneObject>> claws;
  size_t lastLegOut_ = 0;
  float timeSinceActive_ = 0, timeSinceStopped_ = 0;
  bool isLiftingBlock_ = false;
  float aimAngle_ = 0, clawRest_ = 0, clawY_ = 0, reach_ = 2.5f, turnSound_ = 0;
};

}  // namespace Gizmoro
