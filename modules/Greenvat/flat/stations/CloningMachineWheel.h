#pragma once
// A hand wheel that goes on turning. The faster it has turned, the more pressure there is in its pipe.
#include "modules/Greenvat/flat/view/PlantPainter.h"

namespace Greenvat::Flat {

class CloningMachineWheel {
 public:
  explicit CloningMachineWheel(engine::Vector2 middle) : middle_(middle) {}
  bool Contains(engine::Vector2 point) const { return Distance(point, middle_) < kRadius * 1.25f; }
  bool IsMeter(engine::Vector2 point) const { return Distance(point, Meter()) < 0.8f; }
  void FlickMeter() { needleSpeed_ += 900; }
  void Grab(engine::Vector2 finger);
  void Turn(engine::Vector2 finger) { finger_ = finger; }
  void Release() { isHeld_ = false; }
  void Tick(float seconds);
  float NormalizedSpeed() const;
  float Pressure() const { return pressure_; }  // 0 to 1
  bool Brakes() const { return isHeld_ && still_ > 0.15f && NormalizedSpeed() > 0.1f; }
  void Paint(PlantPainter& painter) const;

 private:
  static constexpr float kRadius = 1.75f;
  engine::Vector2 Meter() const { return middle_ + engine::Vector2(0, 2.75f); }
  float AngleOf(engine::Vector2 point) const;
  engine::Vector2 middle_, finger_;
  bool isHeld_ = false;
  float turn_ = 0, speed_ = 40, angleBefore_ = 0, still_ = 0, pressure_ = 0, needle_ = 0, needleSpeed_ = 0;
};

}  // namespace Greenvat::Flat
