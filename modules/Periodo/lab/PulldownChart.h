#pragma once
// A chart that hangs from the ceiling by its handle. Pulled down, it leads to the table of all elements.
#include "modules/Periodo/view/Painter.h"

namespace Periodo {

class PulldownChart {
 public:
  bool Press(Vector2 at);
  void Drag(Vector2 to);
  void Release();
  void DragDown() { isFalling_ = true; }
  void Place(const Rect& room);
  void StartPulledDown() { length_ = height_; }  // and goes up by itself
  // True from when it has come all the way down.
  bool Tick(float seconds);
  void Nudge() { swing_ = 1; }  // there is something new on it
  bool IsFalling() const { return isFalling_; }
  void Paint(Painter& painter, const std::vector<Color>& found) const;

 private:
  static constexpr float kRest = 0.7f, kPull = 2.4f;  // how far it hangs, and how far it must be pulled
  Vector2 Handle() const { return top_ - Vector2(-0.25f * std::sin(time_ * 5) * swing_, length_ + 1.05f); }
  Vector2 top_;
  float height_ = 9, length_ = kRest, target_ = kRest, grabbed_ = 0, pressedAt_ = 0, swing_ = 0.5f, time_ = 0;
  bool isHeld_ = false, isFalling_ = false;
};

}  // namespace Periodo
