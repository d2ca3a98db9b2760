#pragma once
// The toy's name in letters that have grown. Each is pressed and springs back for itself.
#include <vector>

#include "modules/Greenvat/flat/view/PlantPainter.h"

namespace Greenvat::Flat {

class Logo {
 public:
  Logo(engine::Vector2 middle, float height);
  void Bump();                     // all of them, one after the other
  bool Press(engine::Vector2 at);  // false when there is no letter
  void Move(engine::Vector2 at);   // off the letter, or back onto it
  void Release() { pressed_ = letters_.size(); }
  void Tick(float seconds);
  void Paint(PlantPainter& painter) const;

 private:
  struct Letter {
    std::vector<std::vector<engine::Vector2>> strokes;
    engine::Vector2 at;
    engine::Color color;
    float grown = 0, squash = 0, speed = 0, wait = 0;
  };
  size_t LetterAt(engine::Vector2 at) const;
  std::vector<Letter> letters_;
  float height_, time_ = 0;
  size_t pressed_;
};

}  // namespace Greenvat::Flat
