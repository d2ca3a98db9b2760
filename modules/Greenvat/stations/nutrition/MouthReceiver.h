#pragma once
// What falls past a mouth is eaten: a box from a little above it down to the floor. It can be shut.
#include "modules/Greenvat/character/CharacterPlant.h"

namespace Greenvat {

class MouthReceiver {
 public:
  static constexpr float Z_POSITION = -4.5f, FLOOR_POSITION = -2;  // where dragged containers are
  explicit MouthReceiver(CharacterPlant& plant) : _plant(&plant) {}
  // True when it is for this mouth, which begins to chew.
  bool Catches(const engine::Vector3& piece);
  void Tick(float seconds) { _sinceSound += seconds; }
  void AnimateTaste() const { _plant->Figure().AnimateMouthReaction("MouthReactTasty"); }
  void StopChewing() const { _plant->Figure().AttachmentPoints().AnimateChewing(false); }
  void SetLock(bool on) { _locked = on; }
  bool IsLocked() const { return _locked; }

 private:
  engine::Bounds Box() const;
  engine::Ref<CharacterPlant> _plant;
  float _sinceSound = 1;
  bool _locked = false;
};

}  // namespace Greenvat
