#pragma once
// A ring on a cord, at the top of the room. Pulled down, or tapped, it brings the chart of all plants with
// it.
#include "modules/Greenvat/flat/view/PlantPainter.h"
#include "modules/Greenvat/shell/AudioHub.h"

namespace Greenvat::Flat {

class ChartOpener {
 public:
  ChartOpener(const AudioHub& sounds, bool isLowered) : sounds_(sounds), down_(isLowered ? 1.0f : 0.0f) {}
  bool Contains(engine::Vector2 point) const { return Distance(point, ring_) < 1; }
  void Grab(engine::Vector2 finger);
  void Drag(engine::Vector2 finger) { finger_ = finger; }
  void Release(bool tapped);
  bool IsOpen() const { return opens_ && down_ >= 1; }
  void Tick(float seconds, engine::Vector2 middle, engine::Vector2 half);  // of what is seen
  void Paint(PlantPainter& painter) const;

 private:
  const AudioHub& sounds_;
  float down_, speed_ = 0, time_ = 0, pull_ = 0;  // 0: rolled up, 1: it hides the room
  bool isHeld_ = false, opens_ = false;
  engine::Vector2 finger_, grip_, ring_, middle_, half_;
};

}  // namespace Greenvat::Flat
