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

 private:
  engine::Routine Live();
  engine::Routine Step();
  engine::Routine Turning(bool toRight);
  engine::Routine StompBlock(engine::Vector3 cell, int height);
  bool buttonPressed_ = false, shouldDropBlocks_ = true;
};

}  // namespace Gizmoro
