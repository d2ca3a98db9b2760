#pragma once
// Lays a trail of blocks behind it, and stamps on those that are in its way.
#include "modules/Gizmoro/characters/Character.h"

namespace Gizmoro {

class BlockCharacter2 : public Character {
 public:
  void OnStart() override;
  void ButtonPressed(bool pressed) override { buttonPressed_ = pressed; }
  void ToggleSwitch(bool active) override { shouldDropBlocks_ = active; }
  bool SwitchValue() override { return shouldDropBlocks_; }

 protected:
  virtual void DropBlock();  // as it steps off
  virtual void Rest() { GoOnPlaying("Idle"); }
  bool shouldDropBlocks_ = true;

 private:
  int TurnWanted() const;  // as the lever's direction
  engine::Routine Live();
  engine::Routine Step();
  engine::Routine Turning(bool toRight);
  engine::Routine StompBlock(engine::Vector3 cell, int height);
  bool buttonPressed_ = false;
};

// Takes its blocks out of a backpack, where the next one shows while it lays its trail.
class BlockManLegacy : public BlockCharacter2 {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  void ToggleSwitch(bool active) override;
  engine::SceneObject& followObject() override { return mFollowObject ? *mFollowObject : Owner(); }

 protected:
  void DropBlock() override;
  void Rest() override;

 private:
  static constexpr float kAway = 0.32f;  // where the block is out of sight
  engine::Ref<engine::SceneObject> blockInBackpack, mFollowObject;
};

}  // namespace Gizmoro
