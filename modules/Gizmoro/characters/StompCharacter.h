#pragma once
// Runs, jumps, and slams down when it is asked to again in the air. It leaves the blocks alone.
#include "modules/Gizmoro/characters/Character.h"

namespace Gizmoro {

class StompCharacter : public Character {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;
  void ButtonPressed(bool pressed) override;

 private:
  void Run();
  void Fly();
  void Land();
  float Ceiling() const;  // how high its feet can go
  float moveSpeed = 20, jumpHeight = 5, gravity = 60, stompSpeed = 30;
  float verticalSpeed_ = 0, altitude_ = 0, walked_ = 0;
  bool jumping_ = false, stomping_ = false;
};

}  // namespace Gizmoro
