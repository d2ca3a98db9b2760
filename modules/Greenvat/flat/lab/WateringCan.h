#pragma once
// It stands under a dripping pipe. Carried over a pot, it tips over and pours. It is full again after an
// hour, also when nobody plays.
#include "modules/Greenvat/flat/lab/PottedPlant.h"

namespace Greenvat::Flat {

class WateringCan {
 public:
  WateringCan(const AudioHub& sounds, Particles& particles, engine::Vector2 home, float ceiling)
      : sounds_(sounds), particles_(particles), home_(home), at_(home), ceiling_(ceiling) {}
  void SetTimeReference(int64_t full, int64_t now);
  int64_t TimeReference(int64_t now) const;  // when it will be full

  bool Contains(engine::Vector2 point) const;
  void Grab(engine::Vector2 finger);
  void Drag(engine::Vector2 finger) { finger_ = finger; }
  void Release();
  bool IsHeld() const { return isHeld_; }
  engine::Vector2 Muzzle() const;
  float Level() const { return level_; }
  void CeilingSmashed();  // the pipe lets go many drops at once
  void Tick(float seconds, std::vector<PottedPlant>& pots);
  void Paint(PlantPainter& painter) const;

 private:
  bool IsIdle() const { return !isHeld_ && returning_ >= 1; }
  void Pour(float seconds, std::vector<PottedPlant>& pots);
  void Drip(float seconds);
  const AudioHub& sounds_;
  Particles& particles_;
  engine::Vector2 home_, at_, finger_, grip_, from_, speed_;
  float ceiling_, level_ = 1, turn_ = 0, returning_ = 1, wateringTime_ = 0, nextSound_ = 0;
  bool isHeld_ = false, isWatering_ = false;
  float nextDrop_ = 4, dropSpeed_ = 0;
  std::optional<float> drop_;  // the height of the one that falls
  int quickDrops_ = 0;
};

}  // namespace Greenvat::Flat
