#pragma once
// What a character does while nobody steers it: it stands about, walks a little around its place, and hops.
#include "modules/Jiggum/characters/JCharacterController.h"

namespace Jiggum {

class Stroll {
 public:
  void Settle(const JCharacterController& character);  // this is its place from now on
  void Tick(JCharacterController& character, float seconds);

 private:
  void Choose(const JCharacterController& character);
  float timer_ = 2, home_ = 0;
  int direction_ = 0;
  bool settled_ = false, hops_ = false;
};

}  // namespace Jiggum
