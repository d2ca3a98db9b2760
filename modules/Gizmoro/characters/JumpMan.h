#pragma once
// Walks from block to block, and builds a tower under its own feet.
#include "modules/Gizmoro/characters/Character.h"

namespace Gizmoro {

class JumpMan : public Character {
 public:
  void OnStart() override;
  void ButtonPressed(bool pressed) override;                               // jump and build
  void SecondButtonPressed(bool pressed, bool buttonIsDisabled) override;  // walk
  void Turn(bool toRight) override { turnAsked_ = toRight ? 2 : 1; }

 private:
  engine::Routine Live();
  engine::Routine Step();
  engine::Routine Turning(bool toRight);
  engine::Routine Build();
  engine::Routine JumpUpStair();
  engine::Routine JumpDownStair();
  engine::Routine BreakBlockAtY(int level);
  engine::Routine Finish(std::string clip);  // unless the child wants to go on
  bool WantsMore() const { return walkButtonDown_ || jumpButtonDown_ || jumpAsked_ || wheelDirection; }
  int Level() const;  // 0 on the ground
  int HeightForTarget(const engine::Vector3& target) const { return TopUpTo(target, Level() + 2); }
  bool CanGoTo(const engine::Vector3& target) const;
  bool CanJumpDown(const engine::Vector3& target) const;
  bool CanJumpUpOnBlock(const engine::Vector3& target) const;
  bool walkButtonDown_ = false, jumpButtonDown_ = false, jumpAsked_ = false;
  int turnAsked_ = 0;  // as the lever's direction
};

}  // namespace Gizmoro
