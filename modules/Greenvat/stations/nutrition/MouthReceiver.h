#pragma once
// What falls past a mouth is eaten: a box from a little above it down to the floor. It can be shut.
#include "modules/Greenvat/character/CharacterPlant.h"
#include "modules/Greenvat/stations/nutrition/NutrientPiece.h"

namespace Greenvat {

class MouthReceiver {
 public:
  static constexpr float Z_POSITION = -4.5f, FLOOR_POSITION = -2;  // where dragged containers are
  explicit MouthReceiver(CharacterPlant& plant) : plant_(&plant) {}
  // True when it is for this mouth, which begins to chew.
  bool Catches(const NutrientPiece& piece);
  void Tick(float seconds) { sinceSound_ += seconds; }
  void AnimateTaste() const { plant_->Figure().AnimateMouthReaction("MouthReactTasty"); }
  void StopChewing() const { plant_->Figure().AttachmentPoints().AnimateChewing(false); }
  void SetLock(bool on) { locked_ = on; }
  bool IsLocked() const { return locked_; }

 private:
  engine::Bounds Box() const;
  engine::Ref<CharacterPlant> plant_;
  float sinceSound_ = 1;
  bool locked_ = false;
};

}  // namespace Greenvat
